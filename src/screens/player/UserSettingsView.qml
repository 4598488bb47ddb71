import QtQuick

View {
    id: view

    component Setting: Item {
        property alias icon: medal.icon
        property alias text: label.text
        property alias on: toggle.on
        default property alias content: extra.data

        signal toggled

        width: parent.width
        height: 48

        Medal {
            id: medal

            anchors.verticalCenter: parent.verticalCenter
            border.width: 0
            tint: toggle.on ? Theme.go : Theme.idle
        }
        Title {
            id: label

            x: 52
            anchors.verticalCenter: parent.verticalCenter
        }
        Item {
            id: extra

            x: Math.min(label.x + label.width + 8, toggle.x - width + 4)
            width: 44
            height: parent.height
        }
        Toggle {
            id: toggle

            anchors.right: parent.right
            anchors.verticalCenter: parent.verticalCenter
            onToggled: parent.toggled()
        }
    }
    component Way: SlabButton {
        width: (parent.width - Theme.gap) / 2
        height: 50
        wide: true
        tint: Theme.map
    }

    Popup {
        title: Texts.of("UserProfile.UserSection.SettingsButton")
        icon: "cog"
        tint: Theme.map
        onClosed: view.vm.OnExitButtonPressed()

        Setting { icon: "sound-on"; text: "Sounds"; on: view.vm.SoundFxOn; onToggled: view.vm.OnSoundFXSwitchPressed() }
        Setting { icon: "musical-notes"; text: "Music"; on: view.vm.MusicOn; onToggled: view.vm.OnMusicSwitchPressed() }
        Setting {
            icon: "treasure-map"
            text: Texts.of("UserSettings.Info.MapExtras.Title")
            on: view.vm.MapExtraOn
            onToggled: view.vm.OnMapExtrasSwitchPressed()

            Medal {
                anchors.centerIn: parent
                width: 30
                height: 30
                icon: "help"
                tint: Theme.map
            }
            Touch {
                anchors.fill: parent
                onTapped: view.vm.OnMapExtrasInfoButtonClicked()
            }
        }
        Flow {
            width: parent.width
            spacing: Theme.gap

            Way { text: "Move base"; tint: Theme.build; onClicked: view.vm.OnMoveHomeBaseButtonClicked() }
            Way { text: "My cards"; tint: Theme.build; onClicked: view.vm.OnManageCardsButtonPressed() }
            Way { text: "Terms"; onClicked: view.vm.OnTermsOfServicePressed() }
            Way { text: "Privacy"; onClicked: view.vm.OnPrivacyPolicyPressed() }
            Way { text: Texts.of("UserProfile.UserSection.CreditsButton"); onClicked: view.vm.OnCreditsButtonPressed() }
            Way { text: "Log out"; tint: Theme.battle; onClicked: view.vm.OnLogoutButtonPressed() }
        }
        GameText {
            width: parent.width
            height: 32
            horizontalAlignment: Text.AlignHCenter
            verticalAlignment: Text.AlignVCenter
            opacity: 0.6
            font.pixelSize: 14
            text: "Version " + view.vm.VersionNumber

            Touch {
                anchors.fill: parent
                anchors.margins: -6
                onTapped: view.vm.OnVersionNumberPressed()
            }
        }
    }
}

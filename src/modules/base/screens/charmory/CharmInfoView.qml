import QtQuick

View {
    id: view

    Popup {
        title: view.vm.ResearchName
        onClosed: view.vm.OnExitButtonPressed()

        SpriteImage {
            anchors.horizontalCenter: parent.horizontalCenter
            width: 96
            height: 96
            by: "ResearchEnumToResearchSprite"
            value: view.vm.ResearchType
            gray: view.vm.HasRequirement

            Rays { z: -1; visible: view.vm.IsResearched; anchors.centerIn: parent; width: 150; height: 150 }
        }
        GameText {
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            text: view.vm.ResearchDescription
        }
        Title {
            visible: view.vm.IsResearched
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            color: Theme.gain
            text: "Learned"
        }
        GameText {
            visible: view.vm.HasRequirement
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            strong: true
            color: Theme.refusal
            text: view.vm.RequirementText
        }
        CharmCost {
            visible: view.vm.HasRequirement
            anchors.horizontalCenter: parent.horizontalCenter
            vm: view.vm
        }
        TimerCard {
            visible: view.vm.IsSelectedResearchRunning
            width: parent.width
            text: "Ready in " + end.text
            value: view.vm.ResearchTime > 0 ? 1 - end.secondsLeft / view.vm.ResearchTime : 0
        }
        Countdown { id: end; vm: view.vm; running: view.isShown && view.vm.IsSelectedResearchRunning }
        SlabButton {
            visible: view.vm.ShouldShowResearchButton
            width: parent.width
            wide: true
            icon: view.vm.IsStarting ? "hourglass" : "spell-book"
            tint: Theme.magic
            text: "Learn"
            usable: view.vm.CanStartResearch && !view.vm.IsStarting
            onClicked: view.vm.OnStartResearchButtonPressed()
            onRefused: view.vm.OnStartResearchButtonPressed()
            price: CharmCost { vm: view.vm }
        }
    }
}

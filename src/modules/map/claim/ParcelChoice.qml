import QtQuick
import Game.Engine

// The lower edge of the screen while the player chooses a parcel: what to do, and the buttons for it.
SafeZone {
    id: root

    required property var vm
    property bool canBuild: vm.SelectedLand
    property bool cancelable: true
    property string hereText: vm.ParcelSpawnTypeText // once a parcel is chosen
    property string waitText: Texts.of("LandClaim.Waiting")
    property string buildText: Texts.of("LandClaim.Build")
    property string buildIcon: "hammer-nails"
    property alias price: build.price

    signal built

    // An answer that takes this long keeps nobody here.
    property bool _mayLeave: true
    readonly property bool _isBuilding: vm.IsBuilding
    on_IsBuildingChanged: _mayLeave = !_isBuilding
    Timer {
        interval: 8000
        running: root.vm.IsBuilding
        onTriggered: root._mayLeave = true
    }

    readonly property string _markup: {
        if (vm.IsBuilding) return waitText;
        if (!vm.HasOpenedLandClaimParcelMap) return Texts.of("LandClaim.Looking");
        if (!vm.CanSeeClaimableLand) return Texts.of("NoLandAvailable");
        return vm.SelectedLand ? hereText : Texts.of(vm.IsForOutpost ? "LandClaim.ChooseForOutpost" : "LandClaim.Choose");
    }

    AndroidBackButtonHandler {
        visible: root.cancelable
        removeOnInvoke: false
        onBackButtonFire: if (root._mayLeave) root.vm.OnCancelButtonPressed()
    }
    Panel {
        id: panel

        anchors.horizontalCenter: parent.horizontalCenter
        anchors.bottom: parent.bottom
        anchors.bottomMargin: Theme.margin
        width: Math.min(parent.width - 2 * Theme.margin, 460)
        height: column.height + 2 * padding

        Column {
            id: column

            width: parent.width
            spacing: Theme.gap

            MarkupText {
                width: parent.width
                horizontalAlignment: Text.AlignHCenter
                wrapMode: Text.WordWrap
                strong: true
                markup: root._markup
            }
            Row {
                visible: root._mayLeave && (root.cancelable || !root.vm.IsBuilding)
                anchors.horizontalCenter: parent.horizontalCenter
                spacing: Theme.gap

                SlabButton {
                    visible: root.cancelable
                    anchors.verticalCenter: parent.verticalCenter
                    tint: root.vm.IsBuilding ? Theme.go : Theme.battle
                    text: Texts.of(root.vm.IsBuilding ? "Continue" : "Cancel")
                    onClicked: root.vm.OnCancelButtonPressed()
                }
                SlabButton {
                    id: build

                    visible: !root.vm.IsBuilding
                    width: Math.max(implicitWidth, Math.min(190, column.width - (root.cancelable ? 120 + Theme.gap : 0)))
                    tint: Theme.build
                    wide: true
                    pays: true
                    icon: root.buildIcon
                    text: root.buildText
                    usable: root.canBuild
                    onClicked: root.built()
                }
            }
        }
    }
}

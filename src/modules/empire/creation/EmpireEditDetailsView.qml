import QtQuick

// The form behind "found an empire" and "change it".
Item {
    id: view

    required property var vm

    Flickable {
        id: page

        anchors.fill: parent
        anchors.bottomMargin: create.height + Theme.gap
        clip: true
        contentHeight: column.height
        boundsBehavior: Flickable.DragAndOvershootBounds

        ScrollFade { of: page }
        Column {
            id: column

            width: parent.width
            spacing: Theme.gap

            Item {
                anchors.horizontalCenter: parent.horizontalCenter
                width: 116
                height: 112

                SpriteImage {
                    anchors.fill: parent
                    by: "IntToEmpireSpritePicAdapter"
                    value: view.vm.FlagID
                }
                Medal {
                    anchors.right: parent.right
                    anchors.bottom: parent.bottom
                    width: 40
                    height: 40
                    icon: "pencil"
                    tint: Theme.map
                }
                Touch { anchors.fill: parent; onTapped: view.vm.OnEditPressed() }
            }
            InputField {
                width: parent.width
                text: view.vm.InputEmpireName
                placeholder: "The name of your empire"
                onEdited: text => view.vm.InputEmpireName = text
            }
            EmpireCreationArrowFieldView { width: parent.width; label: "Who may join"; vm: view.vm.ArrowEntryInviteType }
            EmpireCreationArrowFieldView { width: parent.width; label: "Great Hall"; vm: view.vm.ArrowEntryGreatHallLevel }
            EmpireCreationArrowFieldView { visible: view.vm.IsInEmpire; width: parent.width; label: "Crowns"; vm: view.vm.ArrowEntryCrownCount }
            MarkupText {
                visible: !view.vm.IsInEmpire
                width: parent.width
                horizontalAlignment: Text.AlignHCenter
                markup: view.vm.EmpireRegion
            }
        }
    }
    SlabButton {
        id: create

        anchors.horizontalCenter: parent.horizontalCenter
        anchors.bottom: parent.bottom
        width: Math.min(parent.width, 280)
        wide: true
        usable: view.vm.IsFilled && !view.vm.IsSaving
        text: view.vm.IsInEmpire ? "Save" : "Create it"
        price: PriceTag { icon: "rune-stone"; tint: Theme.runes; text: view.vm.CreateButtonRuneCost }
        onClicked: view.vm.OnCreateButtonPressed()
    }
}

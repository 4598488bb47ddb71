import QtQuick

// The pictures with which the story begins.
View {
    id: view

    readonly property int page: view.vm.ShouldShowFirstScreen ? 1 : view.vm.ShouldShowSecondScreen ? 2
                              : view.vm.ShouldShowThirdScreen ? 3 : view.vm.ShouldShowFourthScreen ? 4 : 0

    Repeater {
        model: ["valley", "camp", "home", "elder"]
        delegate: Image {
            required property string modelData
            required property int index

            anchors.fill: parent
            source: "qrc:/sprites/scene/" + modelData + ".jpg"
            fillMode: Image.PreserveAspectCrop
            visible: opacity > 0
            opacity: view.page === index + 1 ? 1 : 0
            Behavior on opacity { NumberAnimation { duration: Theme.slow } }
        }
    }
}

import QtQuick

View {
    id: view

    property int rings: 0

    exit: PauseAnimation { duration: 20 }
    implicitHeight: 80
    implicitWidth: 120

    Text {
        objectName: "time"
        text: view.vm.Text + " " + view.vm.Zone
    }
    Image {
        objectName: "hand"
        asynchronous: true
        source: "qrc:/icons/info.svg"
    }
    Views {
        objectName: "part"
        viewModels: [view.vm.Alarm]
    }
    Views {
        objectName: "parts"
        viewModels: view.vm.Parts
    }
    Column {
        objectName: "rows"

        Repeater {
            model: view.vm.Alarms
            Text {
                required property var row
                text: row.Hours + " of " + view.vm.Alarms.count
            }
        }
    }
    Connections {
        target: view.vm
        function onTriggerRing() { view.rings += 1; }
    }
}

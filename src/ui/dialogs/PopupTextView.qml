import QtQuick

Item {
    id: view

    required property var vm

    Rectangle {
        id: bar

        // It keeps its height, unless it would cover a page: then it stands just above that, beside the page's picture
        // if two lines are enough there.
        readonly property real middle: Math.max((1 - view.vm.Position) * parent.height, PageEdge.below(0, parent.width) + 26)
        readonly property Item page: isTight(PageEdge.highest) ? PageEdge.front : PageEdge.highest
        readonly property real begins: page ? PageEdge.edgeOf(page) : 0
        readonly property bool above: page !== null && middle + 26 > begins
        readonly property bool tight: above && isTight(page)
        readonly property bool meetsPicture: page !== null && middle + 26 > begins - (page.pictureHeight || 0)
        readonly property real picture: meetsPicture && page.pictureWidth || 0
        readonly property real atRight: meetsPicture && page.pictureAtRight || 0
        readonly property int edge: tight ? 20 : 36 // beside its words
        readonly property real widest: parent.width - atRight - (tight ? Theme.margin : 2 * Theme.margin) - edge
        readonly property real beside: label.implicitWidth < 1.8 * (widest - picture) ? picture : 0
        // Red is to be read on ink.
        readonly property color tint: view.vm.TextColor.r > 0.7 && view.vm.TextColor.g < 0.3 ? "#ff9a90" : Qt.alpha(view.vm.TextColor, 1)

        // No room for two lines between it and what the player owns.
        function isTight(page) {
            return page !== null && PageEdge.edgeOf(page) - (page.rises || 0) < 120;
        }

        visible: view.vm.IsActive
        x: beside + (parent.width - beside - atRight - width) / 2
        y: above ? Math.max(10, begins - (page.rises || 0) - height - 6) : middle - height / 2
        width: Math.min(label.implicitWidth, widest - beside) + edge
        height: label.height + (above ? 12 : 20)
        radius: 12
        color: Theme.bar
        border.color: "#66ffffff"
        border.width: 1
        opacity: view.vm.TextColor.a

        MarkupText {
            id: label

            anchors.centerIn: parent
            width: parent.width - bar.edge
            horizontalAlignment: Text.AlignHCenter
            strong: true
            font.pixelSize: view.width >= 400 || !bar.above ? 18 : bar.tight ? 13 : 15
            lineHeight: 0.85
            color: bar.tint
            style: Text.Outline
            styleColor: Qt.alpha(view.vm.OutlineColor, 0.6)
            onPaper: false
            markup: view.vm.Text
        }
        NumberAnimation { id: pop; target: bar; property: "scale"; from: 0.8; to: 1; duration: Theme.calm; easing.type: Easing.OutBack }
    }
    Binding { target: PageEdge; property: "hasText"; value: bar.visible && bar.above }
    Binding { target: PageEdge; property: "textHeight"; value: PageEdge.hasText && bar.page === PageEdge.highest ? bar.height + 4 : 0 }
    Connections {
        target: view.vm
        function onTriggerOnTextChangedTrigger() { pop.restart(); }
    }
}

import QtQuick

// A slab button that says what it costs.
SlabButton {
    id: root

    pays: true

    property int price
    property int item // its type

    Rectangle {
        anchors.horizontalCenter: parent.horizontalCenter
        y: -12
        width: tag.width + 14
        height: 26
        radius: 13
        color: Theme.paper
        border.color: Theme.ink
        border.width: 2

        PriceTag {
            id: tag

            anchors.centerIn: parent
            scale: 0.8
            icon: ({ 2: "log", 3: "stone-block", 101: "rune-stone" })[root.item] || "two-coins"
            tint: Theme.resource(root.item)
            text: Adapters.IntToCondensedNumberString(root.price)
        }
    }
}

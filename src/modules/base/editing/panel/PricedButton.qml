import QtQuick

// A slab button that says what it costs, if it costs anything.
SlabButton {
    id: root

    pays: true

    property int price
    property int item // its type

    PriceTag {
        visible: root.price > 0
        anchors.horizontalCenter: parent.horizontalCenter
        y: -14
        z: 11 // before the ring of an arrow
        border.color: Theme.ink
        border.width: 2
        icon: ({ 2: "log", 3: "stone-block", 101: "rune-stone" })[root.item] || "two-coins"
        tint: Theme.resource(root.item)
        text: Adapters.IntToCondensedNumberString(root.price)
    }
}

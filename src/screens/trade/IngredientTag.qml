import QtQuick

// Something that a trade takes.
PriceTag {
    required property var ingredient // its kind, what it takes, and what the player has

    by: "ItemToResourceSprite"
    value: ingredient[0]
    text: Adapters.IntToCondensedNumberString(ingredient[1])
    owned: Theme.isResource(ingredient[0]) ? -1 : ingredient[2]
    affordable: ingredient[2] >= ingredient[1]
}

import QtQuick

// Something that a trade takes.
PriceTag {
    required property var ingredient // its Type, the Count that it takes, and the player's OwnedCount

    by: "ItemToResourceSprite"
    value: ingredient.Type
    text: Adapters.IntToCondensedNumberString(ingredient.Count)
    owned: Theme.isResource(ingredient.Type) ? -1 : ingredient.OwnedCount
    affordable: ingredient.OwnedCount >= ingredient.Count
}

#pragma once

#include "engine/views/ViewModel.h"
#include "ui/OwnedRows.h"

namespace Palvo::inline Api::inline Poco {
struct LootCrateTypeSettings;
}

namespace Palvo {

// What a chest may hold: a resource, or cards of a rarity.
class ChanceEntryViewModel final : public ViewModel {
    Q_OBJECT
    Q_PROPERTY(int ItemType MEMBER ItemType CONSTANT)       // 0 for cards
    Q_PROPERTY(int Rarity MEMBER Rarity CONSTANT)           // an ItemRarityTypeEnum, 0 for a resource
    Q_PROPERTY(float RollChance MEMBER RollChance CONSTANT) // from 0 to 1
    Q_PROPERTY(QString RangeText MEMBER RangeText CONSTANT) // how much of it
public:
    int ItemType = 0, Rarity = 0;
    float RollChance = 0;
    QString RangeText;
};

// The odds of a chest at the player's level.
class InAppPurchaseShopPopupRollRatesViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, IsActive, false)
    QUIET_PROPERTY(int, ChestType, 0)
    QUIET_PROPERTY(int, GreatHallLevel, 0)
    OWNED_ROWS(ChanceEntryViewModel, ChanceEntries) // those that there is a chance of
public:
    void SetupFromLootCrateTypeSettings(const LootCrateTypeSettings& settings);
    Q_INVOKABLE void OnCloseButtonClicked() { SetIsActive(false); }

    static QString CreateRangeString(float a, float b) { return Number(a) + "-" + Number(b); }
    static QString CreateXRangeString(float a, float b) { return "x" + Number(a) + "-x" + Number(b); }

private:
    static QString Number(float value) { return QString::number(value, 'g', 7); }
};

} // namespace Palvo

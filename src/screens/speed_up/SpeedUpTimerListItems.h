#pragma once

#include "api/records/inventory/InventoryItem.h"
#include "core/Ref.h"
#include "engine/views/ViewModel.h"
#include "screens/speed_up/ISpeedUpService.h"

namespace Palvo::inline Api::inline Poco {
struct InventoryItemStats;
}

namespace Palvo {

class IPlayerInventory;
class ITextProvider;

// An item that takes time off, on the speed-up screen.
class SpeedUpTimerListItemViewModelBase : public ViewModel {
    Q_OBJECT
    COMPUTED(int, ItemType)
    COMPUTED(QString, TimeText)
    COMPUTED(QString, TitleText)
    COMPUTED(QString, DetailText)
public:
    Event<const std::exception_ptr&> OnFailed; // what was shown already is taken back

    InventoryItemTypeEnum Type() const { return _itemType; }

protected:
    // The building is empty for the troops in training.
    SpeedUpTimerListItemViewModelBase(InventoryItemTypeEnum itemType, Ref<ParcelBuilding> building,
                                      ISpeedUpService& speedUpService, ITextProvider& textProvider);
    ISpeedUpService::Answer SpeedUp(bool isPurchasableForSingleUse);

private:
    const InventoryItemTypeEnum _itemType;
    const Ref<ParcelBuilding> _building;
    ISpeedUpService& _speedUpService;
    QString _timeText;
};

// One that the player owns.
class SpeedUpTimerListItemViewModel final : public SpeedUpTimerListItemViewModelBase {
    Q_OBJECT
    COMPUTED(int, OwnedAmount) // without those in use
public:
    SpeedUpTimerListItemViewModel(const InventoryItem& item, Ref<ParcelBuilding> building,
                                  ISpeedUpService& speedUpService, ITextProvider& textProvider,
                                  IPlayerInventory& playerInventory);
    Q_INVOKABLE void OnUseButtonClicked();
    Event<> OnUsedUp;

private:
    void SetCount(int count);
    void CountAgain();

    IPlayerInventory& _playerInventory;
    int _count;
    int _optimisticOwnedCountMinus = 0;
};

// One that the player buys and uses at once.
class SpeedUpTimerRuneListItemViewModel final : public SpeedUpTimerListItemViewModelBase {
    Q_OBJECT
    COMPUTED(int, Price) // in runes
public:
    SpeedUpTimerRuneListItemViewModel(Ref<InventoryItemStats> item, Ref<ParcelBuilding> building,
                                      ISpeedUpService& speedUpService, ITextProvider& textProvider);
    Q_INVOKABLE void OnBuyAndUseButtonClicked();

private:
    const Ref<InventoryItemStats> _item;
};

} // namespace Palvo

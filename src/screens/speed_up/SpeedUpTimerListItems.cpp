#include "screens/speed_up/SpeedUpTimerListItems.h"

#include "api/records/inventory/Inventory.h"
#include "core/Log.h"
#include "foundation/contracts/ApiExceptions.h"
#include "foundation/contracts/ITextProvider.h"
#include "stores/Lists.h"
#include "stores/inventory/IPlayerInventory.h"
#include "ui/Texts.h"

namespace Palvo {
namespace {

const char* FallbackTime(InventoryItemTypeEnum type) {
    static constexpr const char* times[] = {"1 minute", "5 minutes", "15 minutes",
                                            "1 hour",   "8 hours",   "1 day"};
    const auto index = size_t(int(type) - int(InventoryItemTypeEnum::SpeedupTimerCommon));
    return index < std::size(times) ? times[index] : "";
}

} // namespace

SpeedUpTimerListItemViewModelBase::SpeedUpTimerListItemViewModelBase(InventoryItemTypeEnum itemType,
                                                                     Ref<ParcelBuilding> building,
                                                                     ISpeedUpService& speedUpService,
                                                                     ITextProvider& textProvider)
    : _itemType(itemType), _building(std::move(building)), _speedUpService(speedUpService) {
    GetTextOr(textProvider, this, "ItemTypeEnum." + std::to_string(int(itemType)) + ".amount",
              std::string(FallbackTime(itemType)))
        .Then(this, [this](const std::string& text) {
            _timeText = QString::fromStdString(text);
            for (const char* name : {"TimeText", "TitleText", "DetailText"}) OnPropertyChanged(name);
        });
}

int SpeedUpTimerListItemViewModelBase::GetItemType() const { return int(_itemType); }
QString SpeedUpTimerListItemViewModelBase::GetTimeText() const { return _timeText; }
QString SpeedUpTimerListItemViewModelBase::GetTitleText() const {
    return QString(_timeText + " speed up").toUpper();
}
QString SpeedUpTimerListItemViewModelBase::GetDetailText() const {
    return "Reduces timer by " + _timeText + " when used.";
}

ISpeedUpService::Answer SpeedUpTimerListItemViewModelBase::SpeedUp(bool isPurchasableForSingleUse) {
    const auto answer =
        _building ? _speedUpService.SpeedUpBuildingUpgrade(isPurchasableForSingleUse, _building, _itemType)
                  : _speedUpService.SpeedUpRecruitment(isPurchasableForSingleUse, _itemType);
    answer.Catch(this, [this](const std::exception_ptr& error) {
        if (RefusalIn(error) || MayBeDone(error)) OnFailed.Raise(error); // else it was not even sent
    });
    return answer;
}

SpeedUpTimerListItemViewModel::SpeedUpTimerListItemViewModel(const InventoryItem& item,
                                                             Ref<ParcelBuilding> building,
                                                             ISpeedUpService& speedUpService,
                                                             ITextProvider& textProvider,
                                                             IPlayerInventory& playerInventory)
    : SpeedUpTimerListItemViewModelBase(item.ItemType, std::move(building), speedUpService, textProvider),
      _playerInventory(playerInventory), _count(int(item.Count)) {
    // One may have been used after all.
    playerInventory.OnInventoryItemsChanged.Subscribe(this, [this](const std::vector<InventoryItem>& items) {
        const InventoryItem* owned = FindBy(items, &InventoryItem::ItemType, Type());
        if (!_optimisticOwnedCountMinus) SetCount(owned ? int(owned->Count) : 0);
    });
}

void SpeedUpTimerListItemViewModel::SetCount(int count) {
    _count = count;
    OnPropertyChanged("OwnedAmount");
    if (_count == 0) OnUsedUp.Raise();
}

int SpeedUpTimerListItemViewModel::GetOwnedAmount() const { return _count - _optimisticOwnedCountMinus; }

void SpeedUpTimerListItemViewModel::OnUseButtonClicked() {
    ++_optimisticOwnedCountMinus;
    OnPropertyChanged("OwnedAmount");
    SpeedUp(false).Then(
        this,
        [this] {
            --_count;
            --_optimisticOwnedCountMinus;
            CountAgain();
        },
        [this](const std::exception_ptr&) {
            --_optimisticOwnedCountMinus;
            CountAgain();
        });
}

void SpeedUpTimerListItemViewModel::CountAgain() {
    OnPropertyChanged("OwnedAmount");
    if (_count == 0) return OnUsedUp.Raise();
    _playerInventory.GetInventoryItem(Type())
        .Then(this, [this](const InventoryItem& item) { SetCount(int(item.Count)); })
        .Catch(this, [](const std::exception&) {});
}

SpeedUpTimerRuneListItemViewModel::SpeedUpTimerRuneListItemViewModel(Ref<InventoryItemStats> item,
                                                                     Ref<ParcelBuilding> building,
                                                                     ISpeedUpService& speedUpService,
                                                                     ITextProvider& textProvider)
    : SpeedUpTimerListItemViewModelBase(item->ItemType, std::move(building), speedUpService, textProvider),
      _item(std::move(item)) {}

int SpeedUpTimerRuneListItemViewModel::GetPrice() const {
    const Resource* runes = FindBy(_item->SingleUseCost, &Resource::ResourceType, ResourceItemTypeEnum::Rune);
    return runes ? runes->ResourceValue : 0;
}

void SpeedUpTimerRuneListItemViewModel::OnBuyAndUseButtonClicked() {
    SpeedUp(true).Catch(this, [](const std::exception_ptr& error) { // the service tells of missing runes
        Log::Trace(FullText(error), "SpeedUpTimerRuneListItemViewModel.OnBuyAndUseButtonClicked()");
    });
}

} // namespace Palvo

#include "moc_SpeedUpTimerListItems.cpp"

#include "modules/map/outlaw/OutlawTradeViewModel.h"

#include "api/records/map/MapBuildings.h"
#include "api/records/map/MapEntity.h"
#include "core/Log.h"
#include "modules/map/MappingState.h"
#include "screens/army/Armory.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/map/IOutlawTradeService.h"
#include "ui/ErrorNotices.h"

#include <algorithm>

namespace Palvo {

OutlawTradeCardViewModel::OutlawTradeCardViewModel(const Ref<OutlawShopItem>& item)
    : _valueItemType(int(item->ItemType)), _valueItemCount(std::max(1, item->ItemCount)), _item(item),
      _cost(IngredientsOf(item->ItemCost, item->ResourceCost)) {}

void OutlawTradeCardViewModel::Refresh(const Armory& armory) {
    QVariantList ingredients;
    for (const Ingredient& part : _cost)
        ingredients.push_back(
            QVariantList{int(part.Type), part.Count, TradeAmountViewModel::OwnedOf(part.Type, armory)});
    SetTradeIngredients(ingredients);
    SetCanCraft(TradeAmountViewModel::MostOf(_cost, armory) > 0);
}

OutlawTradeViewModel::OutlawTradeViewModel(const Needs& needs)
    : _needs(needs), _amount(MakeOwned<TradeAmountViewModel>(needs.Armory, needs.Notices)),
      _bonus(MakeOwned<TradeBonusViewModel>(needs.Bonus)) {
    SetItemInfoSubviewModel(&needs.ItemInfo);
    SetTradeSelectionViewModel(_amount.get());
    SetOutlawAdPopupViewModel(_bonus.get());
    needs.Armory.OnChanged.Subscribe(this, &OutlawTradeViewModel::Refresh);
    _amount->OnTrade.Subscribe(this, &OutlawTradeViewModel::Trade);
}

void OutlawTradeViewModel::Setup(const MapEntity& outlaw) {
    _visit.Renew();
    _outlaw = std::make_shared<MapEntity>(outlaw);
    _amount->SetIsActive(false);
    _bonus->SetIsAdPopupVisible(false);
    Show({});
    SetIsLoading(true);
    _needs.Bonus.Inventory.GetInventoryItems(); // which lets it look for changes
    _needs.Trades
        .GetShopItems(uint32_t(outlaw.Location.X), uint32_t(outlaw.Location.Y), int32_t(outlaw.ParcelId),
                      outlaw.EntityId)
        .Then(&_visit, [this](const std::vector<Ref<OutlawShopItem>>& items) { Show(items); })
        .Catch(&_visit,
               [](const std::exception& error) { Log::Exception(error, "OutlawTradeViewModel.Setup()"); })
        .Then(&_visit, [this] { SetIsLoading(false); });
}

void OutlawTradeViewModel::Show(const std::vector<Ref<OutlawShopItem>>& items) {
    OwnedRows<OutlawTradeCardViewModel>::List cards;
    for (const Ref<OutlawShopItem>& item : items) {
        if (!item || item->ItemType == ItemTypeEnum::None) continue;
        cards.push_back(MakeOwned<OutlawTradeCardViewModel>(item));
        cards.back()->OnChosen.Subscribe(this, [this](OutlawTradeCardViewModel& card) { Choose(card); });
        cards.back()->OnExplained.Subscribe(this, [this](OutlawTradeCardViewModel& card) {
            _needs.ItemInfo.Show(card.Item().ItemType, 0, false);
        });
    }
    OutlawTradeShopItems().Set(std::move(cards));
    Refresh();
}

void OutlawTradeViewModel::Refresh() {
    QVariantList ingredients;
    std::vector<ItemTypeEnum> known;
    for (const auto& card : OutlawTradeShopItems()) {
        card->Refresh(_needs.Armory);
        for (const Ingredient& part : card->Cost()) {
            if (std::ranges::count(known, part.Type)) continue;
            known.push_back(part.Type);
            ingredients.push_back(
                QVariantList{int(part.Type), TradeAmountViewModel::OwnedOf(part.Type, _needs.Armory)});
        }
    }
    SetPlayerAvailableTradeIngredients(ingredients);
}

void OutlawTradeViewModel::Choose(OutlawTradeCardViewModel& card) {
    if (!card.GetCanCraft())
        return _needs.Notices.Show("OutlawTrade.NotEnoughIngredients",
                                   "Not enough ingredients to trade for this item!");
    _chosen = std::make_shared<OutlawShopItem>(card.Item());
    _amount->Choose(_chosen->ItemType, card.Cost());
}

void OutlawTradeViewModel::Trade() {
    const int amount = _amount->GetAmountToTrade();
    const int brought = amount * std::max(1, _chosen->ItemCount);
    _amount->SetIsSending(true);
    _needs.Trades
        .OutlawTrade(int32_t(_outlaw->Location.X), int32_t(_outlaw->Location.Y), int32_t(_outlaw->ParcelId),
                     _outlaw->EntityId, *_chosen, amount)
        .Then(&_visit,
              [this, brought, item = _chosen->ItemType](const Ref<OutlawPurchase>& purchase) {
                  _amount->SetIsActive(false);
                  Show(purchase->ShopItems);
                  TradeBonusViewModel::RegisterAd bonus;
                  if (!purchase->TransactionId.empty())
                      bonus = [this, id = purchase->TransactionId] { return _needs.Trades.GetBonus(id); };
                  _bonus->Show(item, brought, std::move(bonus));
              })
        .Catch(&_visit,
               [this](const std::exception_ptr& error) {
                   Log::Exception(error,
                                  "OutlawTradeAmountSelectionViewModel.OnTradeButtonPressed() - Failed");
                   _needs.Notices.ShowReason(error);
               })
        .Finally(this, [this] { _amount->SetIsSending(false); });
}

void OutlawTradeViewModel::OnClosed() {
    _amount->SetIsActive(false);
    _bonus->SetIsAdPopupVisible(false);
    _needs.ItemInfo.SetIsActive(false);
}

void OutlawTradeViewModel::OnCloseButtonPressed() { _needs.Signal.Fire(MappingState::Default); }

} // namespace Palvo

#include "moc_OutlawTradeViewModel.cpp"

#include "screens/trade/TradeAmountViewModel.h"

#include "api/records/inventory/InventoryItem.h"
#include "api/records/inventory/Resource.h"
#include "screens/army/Armory.h"
#include "ui/ErrorNotices.h"

#include <algorithm>

namespace Palvo {

std::vector<Ingredient> IngredientsOf(const std::vector<InventoryItem>& items,
                                      const std::vector<Resource>& resources) {
    std::vector<Ingredient> all;
    for (const InventoryItem& item : items) all.push_back({ItemTypeEnum(item.ItemType), int(item.Count)});
    for (const Resource& resource : resources)
        all.push_back({ItemTypeEnum(resource.ResourceType), resource.ResourceValue});
    return all;
}

TradeAmountViewModel::TradeAmountViewModel(Palvo::Armory& armory, ErrorNotices& notices)
    : _armory(armory), _notices(notices) {
    armory.OnChanged.Subscribe(this, &TradeAmountViewModel::Refresh);
}

int TradeAmountViewModel::OwnedOf(ItemTypeEnum type, const Palvo::Armory& armory) {
    const Resource* resource = armory.ResourceOf(ResourceItemTypeEnum(type));
    return resource ? std::max(0, resource->ResourceValue) : armory.CountOf(InventoryItemTypeEnum(type));
}

// Nothing is had for nothing.
int TradeAmountViewModel::MostOf(const std::vector<Ingredient>& cost, const Palvo::Armory& armory) {
    int most = cost.empty() ? 0 : INT32_MAX;
    for (const Ingredient& part : cost)
        most = part.Count > 0 ? std::min(most, OwnedOf(part.Type, armory) / part.Count) : 0;
    return most;
}

void TradeAmountViewModel::Choose(ItemTypeEnum item, std::vector<Ingredient> cost) {
    _cost = std::move(cost);
    SetItemType(int(item));
    SetAmountToTrade(1);
    Refresh();
    SetIsActive(true);
}

void TradeAmountViewModel::Refresh() {
    SetAmountToTrade(std::max(1, std::min(GetAmountToTrade(), MostOf(_cost, _armory))));
    QVariantList ingredients;
    for (const Ingredient& part : _cost)
        ingredients.push_back(
            QVariantList{int(part.Type), part.Count * GetAmountToTrade(), OwnedOf(part.Type, _armory)});
    SetTradeIngredients(ingredients);
}

void TradeAmountViewModel::OnIncrementAmountButtonPressed() {
    if (GetAmountToTrade() >= MostOf(_cost, _armory))
        return _notices.Show("OutlawTrade.CannotCraftMore",
                             "Not enough ingredients to craft more of this item!");
    SetAmountToTrade(GetAmountToTrade() + 1);
    Refresh();
}

void TradeAmountViewModel::OnDecrementAmountButtonPressed() {
    if (GetAmountToTrade() <= 1) return;
    SetAmountToTrade(GetAmountToTrade() - 1);
    Refresh();
}

void TradeAmountViewModel::OnTradeButtonPressed() {
    if (GetIsActive() && !GetIsSending() && MostOf(_cost, _armory) >= GetAmountToTrade()) OnTrade.Raise();
}

} // namespace Palvo

#include "moc_TradeAmountViewModel.cpp"

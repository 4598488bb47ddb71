#include "screens/trade/TradeAmountViewModel.h"

#include "api/records/inventory/InventoryItem.h"
#include "api/records/inventory/Resource.h"
#include "screens/army/Armory.h"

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

TradeAmountViewModel::TradeAmountViewModel(Palvo::Armory& armory) : _armory(armory) {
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

void TradeAmountViewModel::Choose(ItemTypeEnum item, std::vector<Ingredient> cost, int count) {
    _cost = std::move(cost);
    SetItemCount(std::max(1, count));
    SetItemType(int(item));
    SetAmountToTrade(1);
    Refresh();
    SetIsActive(true);
}

void TradeAmountViewModel::Refresh() {
    const int most = MostOf(_cost, _armory);
    SetCanTrade(most > 0);
    SetAmountToTrade(std::max(1, std::min(GetAmountToTrade(), most)));
    QVariantList ingredients;
    for (const Ingredient& part : _cost)
        ingredients.push_back(QVariantMap{{"Type", int(part.Type)},
                                          {"Count", part.Count * GetAmountToTrade()},
                                          {"OwnedCount", OwnedOf(part.Type, _armory)}});
    SetTradeIngredients(ingredients);
}

void TradeAmountViewModel::OnIncrementAmountButtonPressed() {
    if (GetAmountToTrade() >= MostOf(_cost, _armory)) return OnNoMore.Raise();
    SetAmountToTrade(GetAmountToTrade() + 1);
    Refresh();
}

void TradeAmountViewModel::OnDecrementAmountButtonPressed() {
    if (GetAmountToTrade() <= 1) return;
    SetAmountToTrade(GetAmountToTrade() - 1);
    Refresh();
}

void TradeAmountViewModel::OnTradeButtonPressed() {
    if (GetIsActive() && !GetIsSending()) (GetCanTrade() ? OnTrade : OnNoMore).Raise();
}

} // namespace Palvo

#include "moc_TradeAmountViewModel.cpp"

#pragma once

#include "core/Signal.h"
#include "engine/views/ViewModel.h"

#include <QVariantList>

#include <cstdint>
#include <vector>

namespace Palvo::inline Api::inline Poco {
struct InventoryItem;
struct Resource;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo::inline Communication::inline Protobuf {
enum class ItemTypeEnum : int32_t;
}

namespace Palvo {

class Armory;

// What one of something costs: items and resources, each by the number of its kind.
struct Ingredient {
    ItemTypeEnum Type{};
    int Count = 0;
};
std::vector<Ingredient> IngredientsOf(const std::vector<InventoryItem>& items,
                                      const std::vector<Resource>& resources);

// How many of something the player trades or makes, as far as the ingredients last.
class TradeAmountViewModel : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, IsActive, false)
    QUIET_PROPERTY(int, ItemType, 0)
    QUIET_PROPERTY(int, ItemCount, 1) // that one trade brings
    QUIET_PROPERTY(int, AmountToTrade, 1)
    QUIET_PROPERTY(QVariantList, TradeIngredients) // see IngredientTag.qml
    QUIET_PROPERTY(bool, CanTrade, false)          // the ingredients last for this amount
    QUIET_PROPERTY(bool, IsSending, false)
public:
    explicit TradeAmountViewModel(Palvo::Armory& armory);

    Event<> OnTrade;  // the player has agreed
    Event<> OnNoMore; // ... or wants more of it than the ingredients last for

    // How often the player can pay.
    static int MostOf(const std::vector<Ingredient>& cost, const Palvo::Armory& armory);
    static int OwnedOf(ItemTypeEnum type, const Palvo::Armory& armory);
    void Choose(ItemTypeEnum item, std::vector<Ingredient> cost, int count = 1);

    Q_INVOKABLE void OnIncrementAmountButtonPressed();
    Q_INVOKABLE void OnDecrementAmountButtonPressed();
    Q_INVOKABLE void OnSelectionExitButtonPressed() { SetIsActive(false); }
    Q_INVOKABLE void OnTradeButtonPressed();

private:
    void Refresh();

    Palvo::Armory& _armory;
    std::vector<Ingredient> _cost;
};

} // namespace Palvo

#pragma once

#include "core/Container.h"
#include "core/Ref.h"
#include "engine/views/ViewModel.h"
#include "screens/inventory/PlayerInventoryEntryInfoPopupViewModel.h"
#include "screens/trade/TradeAmountViewModel.h"
#include "screens/trade/TradeBonusViewModel.h"
#include "ui/OwnedRows.h"

namespace Palvo::Api::Poco {
struct MapEntity;
struct OutlawPurchase;
struct OutlawShopItem;
} // namespace Palvo::Api::Poco

namespace Palvo {

class IOutlawTradeService;
class MappingStateSignal;

// Something that the outlaw makes for players who bring him what it takes.
class OutlawTradeCardViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, ItemType, 0)
    QUIET_PROPERTY(int, ItemCount, 1) // that one trade brings
    QUIET_PROPERTY(bool, CanCraft, false)
    QUIET_PROPERTY(QVariantList, TradeIngredients) // of each its kind, what it takes, and what the player has
public:
    explicit OutlawTradeCardViewModel(const Ref<OutlawShopItem>& item);

    Event<OutlawTradeCardViewModel&> OnChosen;
    Event<OutlawTradeCardViewModel&> OnExplained;

    const OutlawShopItem& Item() const { return *_item; }
    const std::vector<Ingredient>& Cost() const { return _cost; }
    void Refresh(const Armory& armory);
    Q_INVOKABLE void OnTradeButtonPressed() { OnChosen.Raise(*this); }
    Q_INVOKABLE void OnInfoButtonPressed() { OnExplained.Raise(*this); }

private:
    const Ref<OutlawShopItem> _item;
    const std::vector<Ingredient> _cost;
};

// The shop of an outlaw on the map: what he offers, and what the player has of all that he takes.
class OutlawTradeViewModel final : public ViewModel {
    Q_OBJECT
    OWNED_ROWS(OutlawTradeCardViewModel, OutlawTradeShopItems)
    QUIET_PROPERTY(QVariantList, PlayerAvailableTradeIngredients) // of each its kind, and how much there is
    QUIET_PROPERTY(bool, IsLoading, false)
    PROPERTY(Palvo::PlayerInventoryEntryInfoPopupViewModel*, ItemInfoSubviewModel)
    PROPERTY(Palvo::TradeAmountViewModel*, TradeSelectionViewModel)
    PROPERTY(Palvo::TradeBonusViewModel*, OutlawAdPopupViewModel)
public:
    struct Needs {
        IOutlawTradeService& Trades;
        Palvo::Armory& Armory;
        ErrorNotices& Notices;
        MappingStateSignal& Signal;
        PlayerInventoryEntryInfoPopupViewModel& ItemInfo;
        TradeBonusViewModel::Needs Bonus;
    };
    explicit OutlawTradeViewModel(const Needs& needs);

    // Asks for the shop of the outlaw to whom the player is on the way.
    void Setup(const MapEntity& outlaw);
    void OnClosed();
    Q_INVOKABLE void OnCloseButtonPressed();

private:
    void Show(const std::vector<Ref<OutlawShopItem>>& items);
    void Refresh();
    void Choose(OutlawTradeCardViewModel& card);
    void Trade();

    const Needs _needs;
    Owned<TradeAmountViewModel> _amount;
    Owned<TradeBonusViewModel> _bonus;
    Ref<MapEntity> _outlaw;
    Ref<OutlawShopItem> _chosen;
    Scope _visit; // to this outlaw
};

} // namespace Palvo

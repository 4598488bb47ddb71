#pragma once

#include "core/OrderedMap.h"
#include "core/Promise.h"
#include "core/Ref.h"
#include "core/StateSignal.h"
#include "modules/base/screens/eagle_temple/EagleTempleItemEntryViewModel.h"
#include "modules/base/screens/eagle_temple/EagleTempleRewardPopupViewModel.h"
#include "ui/OwnedRows.h"

#include <list>
#include <vector>

namespace Palvo::inline Api::inline Poco {
struct InventoryItemStats;
struct Resource;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

class BaseViewStateSignal;
class ErrorNotices;
class IArmyProvider;
class PromiseTimerRunner;

// The temple where the eagle gives tokens for what the player can spare.
class EagleTempleViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, IsLoading, false)
    QUIET_PROPERTY(int, OwnedTokenCount, 0)
    QUIET_PROPERTY(int, ExchangeTokenCount, 0) // what the chosen items are worth
    OWNED_ROWS(EagleTempleItemEntryViewModel, CallingCardEntries)
    OWNED_ROWS(EagleTempleItemEntryViewModel, MaterialEntries)
    OWNED_ROWS(EagleTempleItemEntryViewModel, SpellEntries)
    OWNED_ROWS(EagleTempleItemEntryViewModel, UnitCardEntries)
    Q_PROPERTY(Palvo::EagleTempleRewardPopupViewModel* RewardPopupViewModel READ RewardPopup CONSTANT)
public:
    using ItemCounts = OrderedMap<ItemTypeEnum, uint32_t>;
    struct Needs {
        IPlayerInventory& Inventory;
        IArmyProvider& Army;
        IEagleTempleService& Temple;
        BaseViewStateSignal& StateSignal;
        IDialogService& Dialogs;
        EagleTempleRewardPopupViewModel& RewardPopup;
        ITextProvider& Texts;
        ErrorNotices& Notices;
        PromiseTimerRunner& Timers;
    };
    explicit EagleTempleViewModel(const Needs& needs);

    void OnOpened();
    void OnClosed();
    ItemCounts GetItemCounts();
    Q_INVOKABLE void OnGiveButtonClicked();
    Q_INVOKABLE void OnExitButtonClicked();

private:
    using Entries = OwnedRows<EagleTempleItemEntryViewModel>;

    EagleTempleRewardPopupViewModel* RewardPopup() const { return &_needs.RewardPopup; }
    void SetupEntries();
    void ShowCatalogue(const std::vector<Ref<InventoryItemStats>>& stats);
    void Fill(Entries& entries, const std::vector<ItemTypeEnum>& types);
    template <class F> void ForEachEntry(const F& visit);
    void CalculateExchangeTokenCount();
    void UpdateItems(std::vector<InventoryItem> items);
    void UpdateTokens(const std::vector<Resource>& resources);
    Promise<> ReadInventory();
    Promise<> Thank(const PlayerPlace& here, int tokens,
                    const Ref<EagleTempleExchangeTransaction>& transaction);

    const Needs _needs;
    bool _isGiving = false;
    // The gifts are sent one after the other, and so are the thanks for them.
    std::list<ItemCounts> _underWay; // gifts that the inventory still holds
    Promise<> _lastGift = Promise<>::Resolved(), _lastThanks = Promise<>::Resolved();
};

} // namespace Palvo

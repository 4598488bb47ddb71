#pragma once

#include "core/DateTime.h"
#include "modules/map/outposts/OutpostDonationPopups.h"
#include "modules/map/outposts/OutpostEntryViewModel.h"
#include "modules/map/outposts/OutpostTypeSelectViewModel.h"
#include "ui/OwnedRows.h"

namespace Palvo::inline Api::inline Poco {
struct MapEntitySummary;
}

namespace Palvo {

class IChannelEventService;
class IDialogService;
class ILootCrateItemProvider;
class ITextProvider;
class ITileEntityProvider;
class Navigator;
struct UpdateOutpostCommandSignal;

// Somebody who has given tokens to an outpost.
class OutpostDonatorDetailsViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, UserName)
    QUIET_PROPERTY(int, TotalContribution, 0)
};

// The player's four outposts, one at a time, or one that belongs to somebody else: then no slot is selected.
class OutpostViewModel final : public OutpostFillViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, IsLoading, false)
    QUIET_PROPERTY(int, SelectedSlot, 0)
    OWN_PROPERTY(bool, IsPlayers, true)
    QUIET_PROPERTY(int, SelectedOutpostTierLevel, 0) // OutpostTierLevelEnum; None while there is no outpost
    OWN_PROPERTY(Palvo::DateTime, ReadyAtTime)
    COMPUTED(double, SecondsLeft)
    COMPUTED(bool, CanCollect)
    QUIET_PROPERTY(QString, OwnerUserName)
    QUIET_PROPERTY(bool, DonateActive, false)
    OWNED_ROWS(OutpostDonatorDetailsViewModel, OutpostDonatorDetailsList) // the most generous first
    OWNED_ROWS(OutpostEntryViewModel, Slots)
    Q_PROPERTY(Palvo::OutpostDonationPopupViewModel* OutpostDonationPopup READ DonationForView CONSTANT)
    Q_PROPERTY(Palvo::OutpostNoTokensPopupViewModel* OutpostNoTokensPopup READ NoTokensForView CONSTANT)
    Q_PROPERTY(Palvo::OutpostTypeSelectViewModel* OutpostTypeSelectPopup READ TypeSelectForView CONSTANT)
public:
    struct Needs {
        IOutpostService& Outposts;
        ILootCrateItemProvider& Crates;
        IChannelEventService& Channels;
        ITileEntityProvider& TileEntities;
        ITextProvider& Texts;
        IDialogService& Dialogs;
        ErrorNotices& Notices;
        Palvo::Navigator& Navigator;
        UpdateOutpostCommandSignal& Updates;
        OutpostDonationPopupViewModel& Donation;
        OutpostNoTokensPopupViewModel& NoTokens;
        OutpostTypeSelectViewModel& TypeSelect;
    };
    explicit OutpostViewModel(const Needs& needs);

    const Ref<MapEntity>& Shown() const { return _outpost; } // none for an empty slot

    void OnOpened();
    void OnClosed();
    Q_INVOKABLE void OnCloseButtonPressed();
    Q_INVOKABLE void OnInfoButtonPressed();
    Q_INVOKABLE void OnDonateButtonPressed();
    Q_INVOKABLE void OnAskFriendsButtonPressed();
    Q_INVOKABLE void OnCollectButtonPressed();
    Q_INVOKABLE void OnClaimNewOutpostButtonPressed(); // for the first empty slot

private:
    OutpostDonationPopupViewModel* DonationForView() const { return &_needs.Donation; }
    OutpostNoTokensPopupViewModel* NoTokensForView() const { return &_needs.NoTokens; }
    OutpostTypeSelectViewModel* TypeSelectForView() const { return &_needs.TypeSelect; }

    void AddSlots();
    // By their tabs, which are kept up to date: 0 if it is not the player's. An empty slot has no id.
    int SlotOf(const std::string& outpostId);
    void SetSelectedOutpost(int slotId);
    void SetSelectedOutpost(const MapEntitySummary& outpost);
    void ShowOwn();
    void Load(const MapEntitySummary& outpost);
    void Show(const Ref<MapEntity>& outpost); // none: an empty slot
    void ListContributors();

    const Needs _needs;
    Ref<MapEntity> _outpost;
    std::function<void()> _wayBack;
    bool _isAsking = false; // friends: the player comes back to the same outpost
    Scope _selection;       // a later one takes the place of what is still asked for
};

} // namespace Palvo

#pragma once

#include "core/Ref.h"
#include "modules/empire/chest/EmpireChestDetailsPopupViewModel.h"
#include "modules/empire/members/EmpireMemberRows.h"
#include "ui/OwnedRows.h"

namespace Palvo::inline Api::inline Poco {
struct EmpireMember;
struct EventItem;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

class IEmpireCityService;
class IGreatHallProvider;
class IPlayerInventory;
class Navigator;
struct SetEmpireCityServiceEmpireServiceEntrySignal;
struct UpdateEmpireCommandSignal;

// The members of an empire fill a chest with eagle tokens. The more lie in it in the end, the better the
// prizes from which each of them takes one.
class EmpireEventDetailsViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, IsPlayerInEmpire, false)
    QUIET_PROPERTY(bool, ShouldShowJoinEmpireButton, false)
    QUIET_PROPERTY(bool, IsLive, false)
    QUIET_PROPERTY(bool, IsOver, false)
    COMPUTED(double, SecondsLeft)               // until it begins, or ends
    QUIET_PROPERTY(int, TotalDonationAmount, 0) // of all members
    QUIET_PROPERTY(int, MaxDonationAmount, 0)   // that the highest tier takes
    QUIET_PROPERTY(int, ReachedTier, 0)
    QUIET_PROPERTY(QVariantList, Tiers) // of each its number and what it takes
    QUIET_PROPERTY(int, PlayerDonation, 0)
    QUIET_PROPERTY(int, PlayerMaxDonation, 0)
    QUIET_PROPERTY(int, TokenCount, 0) // that the player has
    QUIET_PROPERTY(int, PendingDonationAmount, 0)
    QUIET_PROPERTY(bool, DonationGizmoIsActive, false)
    QUIET_PROPERTY(bool, IsSending, false)
    QUIET_PROPERTY(int, MemberCount, 0)
    QUIET_PROPERTY(int, MemberCapacity, 0)
    OWNED_ROWS(EmpireMemberCardViewModel, EmpireMemberCards) // with the tokens of each, the most first
    PROPERTY(Palvo::EmpireChestDetailsPopupViewModel*, ChestPopup)
public:
    struct Needs {
        IEmpireService& Empires;
        IEmpireCityService& City;
        SetEmpireCityServiceEmpireServiceEntrySignal& SetCityEmpire;
        IEventsProvider& Events;
        IGreatHallProvider& GreatHall;
        IPlayerInventory& Inventory;
        EmpireChestDetailsPopupViewModel& Chest;
        const EmpireMemberNeeds& Members;
        UpdateEmpireCommandSignal& Updated;
        Palvo::Navigator& Navigator;
        ErrorNotices& Notices;
    };
    explicit EmpireEventDetailsViewModel(const Needs& needs);

    void OnOpened();
    void OnClosed();
    Q_INVOKABLE void OnExitButtonPressed();
    Q_INVOKABLE void OnEmpiresViewButtonPressed();
    Q_INVOKABLE void OnDonateButtonPressed();
    Q_INVOKABLE void OnIncrementDonationButtonPressed();
    Q_INVOKABLE void OnDecrementDonationButtonPressed();
    Q_INVOKABLE void OnConfirmDonationButtonPressed();
    Q_INVOKABLE void OnCancelDonationButtonPressed() { SetDonationGizmoIsActive(false); }
    Q_INVOKABLE void OnInfoButtonPressed(int tier);
    Q_INVOKABLE void OnEmpireChestCollectButtonPressed();

private:
    void LoadEmpire();
    void LoadTokens();
    void Show(const Ref<EventDetails>& event); // or none
    void ShowMembers();

    const Needs _needs;
    Ref<IEmpireServiceEntry> _empire; // the player's, as it was loaded last
    Ref<EventDetails> _event;
    std::vector<Ref<EmpireMember>> _members;
    Ref<EventItem> _announced; // what players without an empire know of it
    Scope _visit;
};

} // namespace Palvo

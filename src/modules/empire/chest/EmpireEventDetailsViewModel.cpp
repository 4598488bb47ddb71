#include "modules/empire/chest/EmpireEventDetailsViewModel.h"

#include "api/records/empire/Empire.h"
#include "core/Log.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/ApiExceptions.h"
#include "modules/empire/EmpireCitySignals.h"
#include "screens/Navigator.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/empire/EmpireSignals.h"
#include "stores/empire/IEmpireCityService.h"
#include "stores/empire/IEmpireService.h"
#include "stores/empire/IEmpireServiceEntry.h"
#include "stores/events/IEventsProvider.h"
#include "stores/inventory/IPlayerInventory.h"
#include "ui/ErrorNotices.h"

#include <algorithm>

namespace Palvo {
namespace {

constexpr int MostAtOnce = 1000;
constexpr uint32_t HallForEmpires = 4;

} // namespace

EmpireEventDetailsViewModel::EmpireEventDetailsViewModel(const Needs& needs) : _needs(needs) {
    SetChestPopup(&needs.Chest);
    needs.Chest.OnClaimed.Subscribe(this, [this] { // there is nothing left to take
        SetIsOver(false);
        _announced = nullptr;
        Q_EMIT SecondsLeftChanged();
    });
    needs.Empires.TokenGifts.Show(this, [this](bool isAny) { SetIsSending(isAny); });
}

void EmpireEventDetailsViewModel::OnOpened() {
    _visit.Renew();
    _needs.Empires.OnActiveEventUpdated.Subscribe(&_visit,
                                                  [this](const Ref<EventDetails>& event) { Show(event); });
    _needs.Updated.Subscribe(&_visit, [this] { LoadEmpire(); }); // members come and go
    _needs.Empires.TokenGifts.WhenEnded(&_visit, [this] {
        _needs.SetCityEmpire.Fire(nullptr); // there is more in its chest
        LoadEmpire();
        LoadTokens();
    });
    SetDonationGizmoIsActive(false);
    SetPendingDonationAmount(0);
    _needs.Events.GetEvents()
        .Then(&_visit,
              [this](const std::vector<Ref<EventItem>>& events) {
                  const auto event =
                      std::ranges::find(events, EventCategoryTypeEnum::EmpireItemDonation,
                                        [](const Ref<EventItem>& each) { return each->EventCategory; });
                  _announced = event == events.end() ? nullptr : *event;
                  Q_EMIT SecondsLeftChanged();
              })
        .Catch(&_visit, [](const std::exception&) {});
    _needs.Empires.IsPlayerInEmpire().Then(&_visit, [this](bool isInEmpire) {
        SetIsPlayerInEmpire(isInEmpire);
        if (isInEmpire) {
            LoadEmpire();
            LoadTokens();
            return;
        }
        Show(nullptr);
        _needs.GreatHall.GetGreatHallLevel().Then(
            &_visit, [this](uint32_t level) { SetShouldShowJoinEmpireButton(level >= HallForEmpires); });
    });
}

void EmpireEventDetailsViewModel::OnClosed() {
    _visit.Renew();
    _needs.Chest.SetIsActive(false);
}

void EmpireEventDetailsViewModel::LoadEmpire() {
    _needs.City.GetEmpire()
        .Then(&_visit,
              [this](const Ref<IEmpireServiceEntry>& empire) {
                  _empire = empire;
                  _members = empire->ActiveMembers();
                  SetMemberCount(int(_members.size()));
                  SetMemberCapacity(empire->MemberCapacity());
                  Show(empire->ActiveEvent());
              })
        .Catch(&_visit, [](const std::exception& error) {
            Log::Exception(error, "EmpireEventDetailsViewModel - The empire cannot be had");
        });
}

void EmpireEventDetailsViewModel::LoadTokens() {
    _needs.Inventory.GetResourceItem(ResourceItemTypeEnum::Token)
        .Catch(&_visit, [](const std::exception&) { return Resource(); })
        .Then(&_visit, [this](const Resource& tokens) {
            SetTokenCount(tokens.ResourceValue);
            SetPendingDonationAmount(std::min(GetPendingDonationAmount(), tokens.ResourceValue));
        });
}

void EmpireEventDetailsViewModel::Show(const Ref<EventDetails>& event) {
    _event = event && event->EventType == EventTypeEnum::EMPIRE_TOKEN_CHEST ? event : nullptr;
    SetIsLive(_event && _event->IsHappeningNow());
    SetIsOver(_event && _event->IsEventOver() && _event->IsPrizeClaimable);
    if (!GetIsLive()) SetDonationGizmoIsActive(false);
    const bool isOpened = !GetIsOver() && _needs.Chest.GetCanClaim(); // after all
    if (isOpened) _needs.Chest.SetIsActive(false);
    Q_EMIT SecondsLeftChanged();
    if (!_event) return;
    QVariantList tiers;
    for (const auto& [tier, tokens] : _event->DonationChestTiers)
        tiers.push_back(QVariantMap{{"Tier", int(tier)}, {"Tokens", int(tokens)}});
    SetTiers(tiers);
    SetTotalDonationAmount(_event->TotalDonationAmount);
    SetMaxDonationAmount(int(_event->MaxDonationAmount()));
    SetReachedTier(_event->GetTier());
    SetPlayerDonation(int(_event->TotalAmountDonatedByPlayer()));
    SetPlayerMaxDonation(_event->PlayerMaxDonation);
    ShowMembers();
    if (!_event->IsEventOver() || GetReachedTier() > 0) return;
    _needs.Notices.Show("Events.StrongholdWars.EventDataNull", "This event has concluded!");
    _needs.Navigator.Back(); // nothing was earned
}

void EmpireEventDetailsViewModel::ShowMembers() {
    std::vector<EmpireMember> members;
    for (const Ref<EmpireMember>& member : _members) {
        members.push_back(*member);
        members.back().TotalCrowns = 0;
        for (const EventParticipant& giver : _event->Participants)
            if (giver.Username == member->UserName) members.back() = GiverOf(_members, giver);
    }
    std::ranges::stable_sort(members, std::greater(), &EmpireMember::TotalCrowns);
    OwnedRows<EmpireMemberCardViewModel>::List cards;
    for (const EmpireMember& member : members)
        cards.push_back(MakeOwned<EmpireMemberCardViewModel>(member, _needs.Members));
    EmpireMemberCards().Set(std::move(cards));
}

double EmpireEventDetailsViewModel::GetSecondsLeft() const {
    DateTime next;
    if (_event) next = _event->NextChange();
    if (!_event && _announced)
        next = _announced->IsUpcoming() ? _announced->StartAt : _announced->EndAt.value_or(DateTime());
    return std::max(0.0, (next - PalvoTime::UtcNow()).TotalSeconds());
}

void EmpireEventDetailsViewModel::OnExitButtonPressed() { _needs.Navigator.Back(); }

void EmpireEventDetailsViewModel::OnEmpiresViewButtonPressed() {
    _needs.Navigator.Open(GetIsPlayerInEmpire() ? "EmpireDetail" : "EmpiresView");
}

// Giving

void EmpireEventDetailsViewModel::OnDonateButtonPressed() {
    if (GetTokenCount() < 1) return _needs.Notices.Show("Events.NoEagleTokens", "You have no eagle tokens!");
    if (GetPlayerDonation() >= GetPlayerMaxDonation())
        return _needs.Notices.Show("Events.MaxDonationReached",
                                   "You have already provided the maximum donation.");
    SetPendingDonationAmount(1);
    SetDonationGizmoIsActive(true);
}

void EmpireEventDetailsViewModel::OnIncrementDonationButtonPressed() {
    const int amount = GetPendingDonationAmount(), most = GetPlayerMaxDonation() - GetPlayerDonation();
    if (amount >= most)
        return _needs.Notices.Show("Events.CannotDonateMore", "Cannot donate more than this!");
    if (amount < std::min(GetTokenCount(), MostAtOnce)) SetPendingDonationAmount(amount + 1);
}

void EmpireEventDetailsViewModel::OnDecrementDonationButtonPressed() {
    SetPendingDonationAmount(std::max(0, GetPendingDonationAmount() - 1));
}

void EmpireEventDetailsViewModel::OnConfirmDonationButtonPressed() {
    if (GetIsSending() || !_empire) return;
    const int amount = GetPendingDonationAmount();
    if (amount < 1)
        return _needs.Notices.Show("Events.MustBeGreaterThanZero",
                                   "You need to enter a value greater than 0 to donate.");
    SetDonationGizmoIsActive(false);
    SetPendingDonationAmount(0);
    _empire->Donate(amount).Catch(this, [this](const std::exception& error) {
        const auto* refusal = dynamic_cast<const ApiResponseException*>(&error);
        const bool isTooNew =
            refusal && refusal->ApiErrorType == ErrorTypeEnum::DonatingToEmpireEventWhileNotEligibleException;
        _needs.Notices.ShowFailure(
            std::current_exception(), isTooNew ? "Events.NotEligibleToDonate" : "Events.FailedToDonate",
            isTooNew ? "New Empire members cannot participate if event has already started"
                     : "Failed to donate!");
    });
}

// The chests

void EmpireEventDetailsViewModel::OnInfoButtonPressed(int tier) {
    if (_event) _needs.Chest.Setup(*_event, uint32_t(tier));
}

void EmpireEventDetailsViewModel::OnEmpireChestCollectButtonPressed() {
    if (_event && GetIsOver()) _needs.Chest.Setup(*_event, uint32_t(GetReachedTier()), _empire);
}

} // namespace Palvo

#include "moc_EmpireEventDetailsViewModel.cpp"

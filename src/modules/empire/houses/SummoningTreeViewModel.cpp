#include "modules/empire/houses/SummoningTreeViewModel.h"

#include "api/records/army/Army.h"
#include "core/Log.h"
#include "foundation/PalvoTime.h"
#include "screens/Navigator.h"
#include "screens/army/Armory.h"
#include "stores/Lists.h"
#include "stores/army/IArmyProvider.h"
#include "stores/empire/ISummoningTreeService.h"
#include "ui/ErrorNotices.h"

#include <algorithm>

namespace Palvo {
namespace {

QVariantList Shown(const OrderedMap<TroopTypeEnum, int32_t>& troops) {
    QVariantList shown;
    for (const auto& [type, count] : troops)
        if (count > 0) shown.push_back(QVariantList{int(type), count});
    return shown;
}

} // namespace

SummoningTreeRequestEntryViewModel::SummoningTreeRequestEntryViewModel(const Ref<TroopSummonRequest>& request)
    : _valueIsPlayer(request->IsPlayer), _valueAvatar(int(request->Avatar)),
      _valueUsername(QString::fromStdString(request->Username)),
      _valueCurrentArmySpace(request->CurrentArmySpace), _valueMaxArmySpace(request->TotalArmySpace),
      _request(request) {}

// The tree

void SummoningTreeViewModel::OnOpened() {
    _visit.Renew();
    SetIsLoading(true);
    Load().Catch(&_visit, [this](const std::exception& error) {
        Log::Exception(error,
                       "SummoningTreeViewModel.Setup() failed. Could not retrieve summoning tree request.");
        _needs.Notices.Show("Could not retrieve player data. Try again later.");
        _needs.Navigator.Home();
    });
    // A gift from an earlier visit has arrived.
    _needs.Tree.Gifts.WhenEnded(&_visit, [this] { Load().Catch(&_visit, [](const std::exception&) {}); });
}

Promise<> SummoningTreeViewModel::Load() {
    return _needs.Tree.RetrieveRequest().Then(&_visit, [this](const Ref<SummoningTreeRetrieve>& tree) {
        SetHasUpcomingBattle(tree->NextBattleEventStartAt.has_value());
        _battleAt = tree->NextBattleEventStartAt.value_or(DateTime());
        Q_EMIT SecondsLeftChanged();
        Show(tree->TroopSummonRequests);
        SetIsLoading(false);
    });
}

double SummoningTreeViewModel::GetSecondsLeft() const {
    return std::max(0.0, (_battleAt - PalvoTime::UtcNow()).TotalSeconds());
}

// The player's own request first, the others by name.
void SummoningTreeViewModel::Show(std::vector<Ref<TroopSummonRequest>> requests) {
    std::ranges::stable_sort(requests, [](const Ref<TroopSummonRequest>& a,
                                          const Ref<TroopSummonRequest>& b) {
        if (a->IsPlayer != b->IsPlayer) return a->IsPlayer;
        return QString::fromStdString(a->Username).localeAwareCompare(QString::fromStdString(b->Username)) <
               0;
    });
    OwnedRows<SummoningTreeRequestEntryViewModel>::List rows;
    for (const Ref<TroopSummonRequest>& request : requests) {
        rows.push_back(MakeOwned<SummoningTreeRequestEntryViewModel>(request));
        rows.back()->OnPressed.Subscribe(this, [this](const Ref<TroopSummonRequest>& pressed) {
            if (pressed->IsPlayer)
                _needs.MyRequest.Setup(*pressed);
            else
                _needs.Donate.Setup(pressed);
            _needs.Navigator.Open(pressed->IsPlayer ? "SummoningTreeMyRequest" : "SummoningTreeDonate");
        });
    }
    EmpireMemberEntries().Set(std::move(rows));
}

void SummoningTreeViewModel::OnExitButtonPressed() { _needs.Navigator.Home(); }

// Giving

SummoningTreeDonateViewModel::SummoningTreeDonateViewModel(const Needs& needs) : _needs(needs) {
    needs.Tree.Gifts.OnChanged.Subscribe(this, [this] { SetIsSending(_needs.Tree.Gifts.Has(_requestId)); });
    CommandNews::Instance().DoneAfterAll.Subscribe(this, &SummoningTreeDonateViewModel::Refresh);
    needs.Army.OnAvailableBarrackUnitsChanged.Subscribe(this, &SummoningTreeDonateViewModel::Count);
}

// If there are more, these may be the troops that were given after all.
void SummoningTreeDonateViewModel::Refresh() {
    if (_requestId.empty()) return;
    _needs.Tree.RetrieveRequest()
        .Then(&_request,
              [this](const Ref<SummoningTreeRetrieve>& tree) {
                  const auto* request =
                      FindBy(tree->TroopSummonRequests, &TroopSummonRequest::Id, _requestId);
                  if (!request) return OnExitButtonPressed(); // nobody asks any more
                  if ((*request)->CurrentArmySpace != _given) Setup(*request);
              })
        .Catch(&_request, [](const std::exception&) {});
}

void SummoningTreeDonateViewModel::Setup(const Ref<TroopSummonRequest>& request) {
    _request.Renew();
    _requestId = request->Id;
    _given = request->CurrentArmySpace;
    _available = {};
    _selected = {};
    SetAvatar(int(request->Avatar));
    SetUsername(QString::fromStdString(request->Username));
    SetMaxArmySpace(request->TotalArmySpace);
    SetDonatedArmySpace(request->CurrentArmySpace);
    SetIsSending(_needs.Tree.Gifts.Has(_requestId));
    ShowTroops();
    SetIsLoading(true);
    _needs.Army.GetAvailableBarrackUnits()
        .Then(&_request, [this](const IArmyProvider::BarrackUnits& units) { Count(units); })
        .Catch(&_request,
               [this](const std::exception&) {
                   _needs.Notices.Show("Could not retrieve player data. Try again later.");
               })
        .Then(&_request, [this] { SetIsLoading(false); });
}

// Some of those that were picked may have left with another gift.
void SummoningTreeDonateViewModel::Count(const std::vector<Ref<BarrackUnit>>& units) {
    _available = {};
    for (const Ref<BarrackUnit>& unit : units) ++_available[unit->UnitType];
    for (auto& [troop, picked] : _selected) {
        const int32_t gone = std::max(0, picked - _available[troop]);
        if (const TroopUnit* stats = _needs.Armory.StatsOf(troop, 1))
            SetDonatedArmySpace(GetDonatedArmySpace() - gone * int(stats->ArmySpace));
        picked -= gone;
        _available[troop] -= picked;
    }
    ShowTroops();
}

// What is given is given, but a late answer leads the player nowhere.
void SummoningTreeDonateViewModel::OnClosed() {
    _request.Renew();
    _requestId.clear();
}

void SummoningTreeDonateViewModel::SelectTroop(int troopType, bool isDonation) {
    const auto troop = TroopTypeEnum(troopType);
    const TroopUnit* stats = _needs.Armory.StatsOf(troop, 1);
    if (!stats || GetIsSending()) return;
    const int space = int(stats->ArmySpace);
    if (isDonation) return Add(troop, space);
    if (_selected[troop] == 0) return;
    --_selected[troop];
    ++_available[troop];
    SetDonatedArmySpace(GetDonatedArmySpace() - space);
    ShowTroops();
}

void SummoningTreeDonateViewModel::Add(TroopTypeEnum troop, int space) {
    if (GetDonatedArmySpace() >= GetMaxArmySpace())
        return _needs.Notices.Show("SummoningStump.Donation.MaxTroopsDonated", "Cannot donate more troops!",
                                   2);
    if (GetDonatedArmySpace() + space > GetMaxArmySpace()) {
        GetTextOr(_needs.Texts, &_request, "TroopType." + std::to_string(int(troop)), ToString(troop))
            .Then(&_request,
                  [this, amount = std::to_string(space)](const std::string& name) {
                      return GetTextOr(
                          _needs.Texts, &_request,
                          TextWithArgs("SummoningStump.Donation.NotEnoughArmySpace", {name, amount}),
                          "Not enough army space to donate! " + name + " requires " + amount + " army space");
                  })
            .Then(&_request, [this](const std::string& text) { _needs.Notices.Show(text); });
        return;
    }
    if (_available[troop] == 0) return;
    --_available[troop];
    ++_selected[troop];
    SetDonatedArmySpace(GetDonatedArmySpace() + space);
    ShowTroops();
}

void SummoningTreeDonateViewModel::ShowTroops() {
    SetAvailableTroops(Shown(_available));
    SetSelectedTroops(Shown(_selected));
}

void SummoningTreeDonateViewModel::OnDonateButtonPressed() {
    if (GetIsSending() || GetSelectedTroops().isEmpty()) return;
    Troops troops;
    for (const auto& [type, count] : _selected)
        if (count > 0) troops.Add(type, count);
    _needs.Tree.DonateTroops(troops, _requestId)
        .Then(
            this,
            [this, id = _requestId] {
                if (_requestId == id)
                    _needs.Navigator.Open("SummoningTree"); // which shows what has come of it
            },
            [this](const std::exception_ptr& error) {
                Log::Exception(error, "SummoningTreeDonateViewModel.OnDonateButtonPressed()");
                _needs.Notices.ShowFailure(error, "SummoningStump.Donation.Exception",
                                           "Unable to donate troops! Try again later.", 2);
            });
}

void SummoningTreeDonateViewModel::OnExitButtonPressed() { _needs.Navigator.Open("SummoningTree"); }

// Having been given

void SummoningTreeMyRequestViewModel::Setup(const TroopSummonRequest& request) {
    OrderedMap<TroopTypeEnum, int32_t> troops;
    for (const SummonedTroopItem& troop : request.SummonedTroops) ++troops[troop.TroopType];
    SetDonatedTroopEntries(Shown(troops));
    SetCurrentArmySpace(request.CurrentArmySpace);
    SetMaxArmySpace(request.TotalArmySpace);
}

void SummoningTreeMyRequestViewModel::OnOpened() {
    RetrievePlayerRequest(_tree).Then(
        &_visit, [this](const Ref<TroopSummonRequest>& request) { Setup(*request); },
        [this](const std::exception& error) {
            Log::Exception(
                error, "SummoningTreeMyRequestViewModel.Setup() failed. Could not retrieve player request.");
            _notices.Show("Could not retrieve player data. Try again later.");
            OnExitButtonPressed();
        });
}

void SummoningTreeMyRequestViewModel::OnExitButtonPressed() { _navigator.Open("SummoningTree"); }

} // namespace Palvo

#include "moc_SummoningTreeViewModel.cpp"

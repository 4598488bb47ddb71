#include "screens/social/LeaderboardViewModel.h"

#include "api/records/events/Events.h"
#include "core/Log.h"
#include "foundation/StringExtensions.h"
#include "protocol/enumerations/Empires.h"
#include "screens/Navigator.h"
#include "stores/events/IEventsProvider.h"
#include "stores/player/IPlayerProfile.h"
#include "stores/social/LeaderboardTabSignal.h"
#include "ui/Texts.h"

namespace Palvo {
namespace {

const char* BuiltInNameOf(EventTypeEnum contest) {
    switch (contest) {
    case EventTypeEnum::SEASONAL_CONTEST_THANKSGIVING:
        return "Corn";
    case EventTypeEnum::SEASONAL_CONTEST_CHRISTMAS:
        return "Holiday Gifts";
    case EventTypeEnum::SEASONAL_CONTEST_HALLOWEEN:
        return "Jack-O'-Lanterns";
    default:
        return "Seasonal items";
    }
}

} // namespace

LeaderboardViewModel::LeaderboardViewModel(const Needs& needs) : _needs(needs) {
    needs.Events.GetSeasonalEvent().Then(
        this, [this](const Ref<EventItem>& contest) { ShowContest(contest); }, [](const std::exception&) {});
    needs.Events.OnSeasonalEventUpdated.Subscribe(this, &LeaderboardViewModel::ShowContest);
    needs.Tab.Subscribe(this, [this](LeaderboardTab tab) {
        SetActiveTabIndex(int(tab));
        Load();
    });
}

void LeaderboardViewModel::SetEventType(int const& type) {
    _valueEventType = type;
    OnPropertyChanged("EventType");
    OnPropertyChanged("IsTerritoryWar");
}

bool LeaderboardViewModel::GetIsTerritoryWar() const {
    return EventTypeEnum(GetEventType()) == EventTypeEnum::SEASONAL_CONTEST_TERRITORY_WARS;
}

void LeaderboardViewModel::OnOpened(std::string_view previous) {
    const bool isAnew = previous == "UserProfile";
    _needs.Profile.GetDisplayName().Then(this, [this, isAnew](const std::string& name) {
        _ownName = name;
        _needs.Tab.Fire(isAnew ? LeaderboardTab::TopCrownsPlayers : _needs.Tab.CurrentTab());
    });
}

void LeaderboardViewModel::OnTabPressed(int tab) { _needs.Tab.Fire(LeaderboardTab(tab)); }

void LeaderboardViewModel::Load() {
    const auto make = [this]<class Row, class Entry>(int rank, const Entry& entry, auto... more) {
        auto row = MakeOwned<Row>(rank, entry, _needs.Entries, more...);
        row->SetIsPlayer(StringExtensions::IsSameName(entry.Name, _ownName));
        return row;
    };
    switch (LeaderboardTab(GetActiveTabIndex())) {
    case LeaderboardTab::TopCrownsPlayers:
        return Load<LeaderboardEntry, LeaderboardEntryViewModel>(
            _needs.Players, _players, TopCrownEntries(), [make](int rank, const LeaderboardEntry& entry) {
                return make.template operator()<LeaderboardEntryViewModel>(rank, entry);
            });
    case LeaderboardTab::TopEmpires:
        return Load<EmpireLeaderboardEntry, EmpireLeaderboardEntryViewModel>(
            _needs.Empires, _empires, TopEmpireEntries(),
            [this](int rank, const EmpireLeaderboardEntry& entry) {
                return MakeOwned<EmpireLeaderboardEntryViewModel>(rank, entry, _needs.Entries);
            });
    case LeaderboardTab::TopSeasonalCollection:
        if (GetIsTerritoryWar())
            return Load<TerritoryWarsLeaderboardEntry, TerritoryWarsLeaderboardEntryViewModel>(
                _needs.Wars, _wars, TopTerritoryWarsEntries(),
                [this](int rank, const TerritoryWarsLeaderboardEntry& entry) {
                    return MakeOwned<TerritoryWarsLeaderboardEntryViewModel>(rank, entry, _needs.Entries);
                });
        return Load<SeasonalLeaderboardEntry, SeasonalLeaderboardEntryViewModel, std::string>(
            _needs.Contest, _contest, TopSeasonalEntries(),
            [this, make](int rank, const SeasonalLeaderboardEntry& entry) {
                return make.template operator()<SeasonalLeaderboardEntryViewModel>(
                    rank, entry, EventTypeEnum(GetEventType()));
            },
            _contestId);
    }
}

template <class Entry, class Row, class... Key>
void LeaderboardViewModel::Load(ILeaderboardProvider<Entry, Key...>& provider, Board<Entry>& board,
                                OwnedRows<Row>& rows,
                                const std::function<Owned<Row>(int rank, const Entry&)>& make,
                                const Key&... key) {
    const auto fetch = [&provider, key...] { return provider.GetLeaderboard(key...); };
    const auto fetchNewest = [this, &provider, &board, fetch, key...] {
        if (!board) return fetch();
        return provider.GetLastUpdatedAt(key...).Then(this, [fetch, held = board](DateTime changedAt) {
            return held->LastUpdatedAt < changedAt ? fetch() : Promise<Board<Entry>>::Resolved(held);
        });
    };
    _loading->Run([this, &board, &rows, make, fetchNewest](Owner* latest) {
        return fetchNewest().Then(latest, [&board, &rows, make](const Board<Entry>& newest) {
            if (newest == board || !newest->LeaderboardEntries) return;
            const Board<Entry> before = std::exchange(board, newest);
            typename OwnedRows<Row>::List places, shown = rows.Take();
            for (const Entry& entry : *newest->LeaderboardEntries) {
                const size_t place = places.size();
                const bool isAsBefore =
                    before && place < shown.size() && before->LeaderboardEntries->at(place) == entry;
                places.push_back(isAsBefore ? std::move(shown[place]) : make(int(place) + 1, entry));
            }
            rows.Set(std::move(places));
        });
    });
}

void LeaderboardViewModel::ShowContest(const Ref<EventItem>& contest) {
    SetSeasonalContestActive(contest != nullptr);
    if (!contest) {
        if (GetActiveTabIndex() == int(LeaderboardTab::TopSeasonalCollection)) OnTabPressed(0);
        return;
    }
    if (_contestId != contest->EventId) _contest = nullptr; // it belongs to another contest
    _contestId = contest->EventId;
    SetEventType(int(contest->EventType));
    GetTextOr(_needs.Texts, this, "Seasonal." + std::to_string(GetEventType()) + ".Item.Plural",
              BuiltInNameOf(contest->EventType))
        .Then(this,
              [this](const std::string& item) {
                  return GetTextOr(_needs.Texts, this,
                                   TextWithArgs("SeasonalContest.LeaderboardHeaderDescription", {item}),
                                   "Collect the most " + item + " to win prizes!");
              })
        .Then(this, [this](const std::string& text) { SetSeasonalSubText(QString::fromStdString(text)); });
}

void LeaderboardViewModel::OnLearnMoreButtonPressed() {
    _needs.Navigator.Open(GetIsTerritoryWar() ? "TerritoryWarsDetails" : "SeasonalContestDetails");
}

void LeaderboardViewModel::OnExitButtonPressed() { _needs.Navigator.Back("UserProfile"); }

} // namespace Palvo

#include "moc_LeaderboardViewModel.cpp"

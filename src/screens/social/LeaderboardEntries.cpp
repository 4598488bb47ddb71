#include "screens/social/LeaderboardEntries.h"

#include "api/records/base/BaseInfo.h"
#include "foundation/AttributionEvents.h"
#include "foundation/IntExtensions.h"
#include "foundation/contracts/GameState.h"
#include "protocol/enumerations/Empires.h"
#include "screens/Navigator.h"
#include "screens/Travel.h"
#include "screens/events/ContestPrizeDetailsViewModel.h"
#include "screens/player/ProfileStatsViewModel.h"
#include "screens/social/IEmpireDetails.h"
#include "stores/base/VisitBaseSetupSignal.h"
#include "ui/Texts.h"

#include <QLocale>

namespace Palvo {

LeaderboardPlaceViewModel::LeaderboardPlaceViewModel(int rank, const BaseLeaderboardEntry& entry,
                                                     const Needs& needs)
    : _needs(needs) {
    SetRank(rank);
    SetUsername(QString::fromStdString(entry.Name));
    SetIconId(entry.IconId ? entry.IconId : 1);
    SetLeaderboardValue(entry.CrownCount);
}

void LeaderboardPlaceViewModel::ShowPrize(EventTypeEnum contest) {
    _needs.Prize->Setup(GetRank(), contest);
    _needs.Navigator.Open("PrizePayoutDetails");
}

void LeaderboardPlaceViewModel::ShowEmpire(const std::string& empireId) {
    if (empireId.empty()) return;
    if (_needs.GameState.CurrentState() != GameState::MappingView) // there are the empires, and the way back
        _needs.Travel.ToMap(MapEntryIntentEnum::GoToLeaderboardsMenu);
    _needs.Empires->SetUpLookedUpEmpire(empireId);
}

void LeaderboardEntryViewModel::OnViewProfileClicked() {
    _needs.Stats->SetupAndActivateViewModel(_entry.Name, ProfileStatsViewModel::ExitIntent::Leaderboards,
                                            GetIconId());
    AttributionEvents::Log("Leaderboards.Profile");
}

void LeaderboardEntryViewModel::OnVisitBaseClicked() {
    if (GetIsPlayer()) return void(_needs.Travel.ToOwnBase());
    const bool isInBase = _needs.GameState.CurrentState() == GameState::BaseView;
    _needs.Visit.Fire(_entry.Name, GetIconId(),
                      isInBase ? VisitBaseExitIntent::Leaderboards_Base
                               : VisitBaseExitIntent::Leaderboards_Map);
    const auto base = std::make_shared<BaseInfo>();
    base->BaseID = _entry.BaseId;
    base->TileX = uint32_t(_entry.BaseTileLocation.X);
    base->TileY = uint32_t(_entry.BaseTileLocation.Y);
    base->ParcelID = _entry.BaseParcelId;
    base->EntryIntent = EntryIntentEnum::VisitBase;
    _needs.Travel.ToBase(base);
}

TerritoryWarsLeaderboardEntryViewModel::TerritoryWarsLeaderboardEntryViewModel(
    int rank, const TerritoryWarsLeaderboardEntry& entry, const Needs& needs)
    : LeaderboardPlaceViewModel(rank, entry, needs), _empireId(entry.EmpireId) {
    const bool isMetric = QLocale::system().measurementSystem() == QLocale::MetricSystem;
    SetLeaderboardValue(int(entry.OwnedLandSize));
    const float area = IntExtensions::TileAmountToDistance(GetLeaderboardValue(), isMetric);
    GetTextOr(needs.Texts, this,
              std::string(isMetric ? "TerritoryWars.SqKilometers" : "TerritoryWars.SqMiles"),
              isMetric ? "sq kilometers" : "sq miles")
        .Then(this, [this, area](const std::string& unit) {
            SetLeaderboardValueString(QLocale::system().toString(area, 'f', 3) + " " +
                                      QString::fromStdString(unit));
        });
}

void TerritoryWarsLeaderboardEntryViewModel::OnContestPrizeDetailsButtonClicked() {
    ShowPrize(EventTypeEnum::SEASONAL_CONTEST_TERRITORY_WARS);
}

} // namespace Palvo

#include "moc_LeaderboardEntries.cpp"

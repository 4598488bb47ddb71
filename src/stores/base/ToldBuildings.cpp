#include "stores/base/ToldBuildings.h"

#include <tuple>

namespace Palvo {

void ToldBuildings::Place::Give(ParcelBuilding& building) const {
    building.LotId = Lot;
    building.Rotation = Rotation;
}

void ToldBuildings::Take(ParcelBuilding& told, bool tellsPlace, const ParcelBuilding* known) {
    Building& last = _buildings[told.BuildingId];
    auto progress = std::tie(told.BuildingLevel, told.BuildingStartAt, told.BuildingAvailableAt);
    auto lastProgress = std::tie(last.Level, last.StartAt, last.AvailableAt);
    const bool isOlder = told.BuildingLevel < last.Level ||
                         (told.BuildingLevel == last.Level && told.BuildingAvailableAt > last.AvailableAt);
    // Whoever tells of a higher level knows more, whatever was sent first.
    const bool isOvertaken =
        known && told.RequestNumber < known->RequestNumber && told.BuildingLevel <= last.Level;
    if (!isOlder) lastProgress = progress;
    if (tellsPlace) last.Stands = Place::Of(told);
    if (isOvertaken) told = *known;
    progress = lastProgress;
    last.Stands.Give(told);
}

ToldBuildings::Place ToldBuildings::OnShow(const std::string& buildingId) {
    const Building& building = _buildings[buildingId];
    return building.Moves.empty() ? building.Stands : building.Moves.rbegin()->second;
}

int ToldBuildings::Begin(const std::vector<Ref<ParcelBuilding>>& moved) {
    ++_lastMove;
    for (const Ref<ParcelBuilding>& building : moved)
        _buildings[building->BuildingId].Moves[_lastMove] = Place::Of(*building);
    return _lastMove;
}

bool ToldBuildings::Confirm(int move, const std::string& buildingId) {
    auto& moves = _buildings[buildingId].Moves;
    const bool counts = moves.contains(move);
    if (counts) moves.erase(moves.begin(), moves.upper_bound(move));
    return counts;
}

} // namespace Palvo

#include "stores/base/ToldBuildings.h"

namespace Palvo {

void ToldBuildings::Place::Give(ParcelBuilding& building) const {
    building.LotId = Lot;
    building.Rotation = Rotation;
}

ToldBuildings::Progress ToldBuildings::Progress::Of(const ParcelBuilding& building) {
    return {building.BuildingLevel, building.BuildingStartAt, building.BuildingAvailableAt};
}

void ToldBuildings::Progress::Give(ParcelBuilding& building) const {
    building.BuildingLevel = Level;
    building.BuildingStartAt = StartAt;
    building.BuildingAvailableAt = AvailableAt;
}

// The construction of a level is never taken back, nor time that was taken off it.
bool ToldBuildings::Progress::IsBefore(const Progress& other) const {
    return Level < other.Level || (Level == other.Level && AvailableAt > other.AvailableAt);
}

std::string ToldBuildings::NameOf(const ParcelBuilding& building) {
    return building.BuildingId.empty() ? "new " + std::to_string(building.BaseBuildingId)
                                       : building.BuildingId;
}

void ToldBuildings::Rename(const std::string& building, const std::string& newName) {
    if (auto known = _buildings.extract(building)) _buildings[newName].Moves.merge(known.mapped().Moves);
}

void ToldBuildings::Take(ParcelBuilding& told, bool tellsPlace, const ParcelBuilding* known) {
    Building& last = _buildings[told.BuildingId];
    const bool isOlder = Progress::Of(told).IsBefore(last.Told);
    // Whoever tells of a higher level knows more, whatever was sent first.
    const bool isOvertaken =
        known && told.RequestNumber < known->RequestNumber && told.BuildingLevel <= last.Told.Level;
    if (!isOlder) last.Told = Progress::Of(told);
    if (tellsPlace) last.Stands = Place::Of(told);
    if (isOvertaken) told = *known;
    ShowProgress(told);
    last.Stands.Give(told);
}

const ToldBuildings::Building& ToldBuildings::Find(const std::string& name) const {
    static const Building blank;
    const auto known = _buildings.find(name);
    return known == _buildings.end() ? blank : known->second;
}

ToldBuildings::Place ToldBuildings::OnShow(const std::string& name) const {
    const Building& building = Find(name);
    return building.Moves.empty() ? building.Stands : building.Moves.rbegin()->second;
}

int ToldBuildings::Begin(const std::vector<Ref<ParcelBuilding>>& moved) {
    ++_lastMove;
    for (const Ref<ParcelBuilding>& building : moved)
        _buildings[NameOf(*building)].Moves[_lastMove] = Place::Of(*building);
    return _lastMove;
}

bool ToldBuildings::Confirm(int move, const std::string& building) {
    auto& moves = _buildings[building].Moves;
    const bool counts = moves.contains(move);
    if (counts) moves.erase(moves.begin(), moves.upper_bound(move));
    return counts;
}

std::optional<ToldBuildings::Progress> ToldBuildings::Expected(const std::string& name) const {
    const Building& building = Find(name);
    return building.Expected && building.Told.IsBefore(*building.Expected) ? building.Expected : std::nullopt;
}

void ToldBuildings::EndExpectation(const std::string& name, const Progress& progress) {
    Building& building = _buildings[name];
    if (building.Expected == progress) building.Expected.reset();
}

void ToldBuildings::ShowProgress(ParcelBuilding& building) const {
    Expected(building.BuildingId).value_or(Find(building.BuildingId).Told).Give(building);
}

} // namespace Palvo

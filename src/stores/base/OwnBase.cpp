#include "stores/base/OwnBase.h"

#include <algorithm>
#include <utility>

namespace Palvo {

OwnBase::Progress OwnBase::Progress::Of(const ParcelBuilding& building) {
    return {building.BuildingLevel, building.BuildingStartAt, building.BuildingAvailableAt};
}

void OwnBase::Progress::Give(ParcelBuilding& building) const {
    building.BuildingLevel = Level;
    building.BuildingStartAt = StartAt;
    building.BuildingAvailableAt = AvailableAt;
}

// The construction of a level is never taken back, nor time that was taken off it.
bool OwnBase::Progress::IsBefore(const Progress& other) const {
    return Level < other.Level || (Level == other.Level && AvailableAt > other.AvailableAt);
}

std::string OwnBase::NameOf(const ParcelBuilding& building) {
    return building.BuildingId.empty() ? "new " + std::to_string(building.BaseBuildingId)
                                       : building.BuildingId;
}

const OwnBase::Building& OwnBase::Known(const std::string& name) const {
    static const Building blank;
    const auto known = _buildings.find(name);
    return known == _buildings.end() ? blank : known->second;
}

// What the server tells

void OwnBase::BeginLoad() {
    for (auto& [name, building] : _buildings) building.IsNewerThanLoad = false;
}

void OwnBase::MergeLoaded(const Ref<IBase>& loaded) {
    const Ref<IBase> before = std::exchange(_base, loaded);
    for (const auto& [cell, building] : loaded->ParcelBuildings) {
        const std::string& id = building->BuildingId;
        const Ref<ParcelBuilding> known = FindBuilding(*before, id);
        const std::optional<Place> inHand = PlaceInHand(known ? known : RecognizePlan(*building));
        Reconcile(*building, !Known(id).IsNewerThanLoad);
        inHand.value_or(LastPlace(*building)).Give(*building);
    }
    for (const auto& [id, known] : _buildings)
        if (const auto newer = known.IsNewerThanLoad ? FindBuilding(*before, id) : nullptr)
            ReplaceInBase(newer, Place::Of(*newer));
    // Whoever comes back sees what the server is still to build.
    for (const auto& [name, known] : _buildings) {
        const Vector2 cell = known.Stands.Cell();
        if (known.Plan && !_base->ParcelBuildings.Find(cell)) _base->ParcelBuildings.Add(cell, known.Plan);
    }
}

Ref<ParcelBuilding> OwnBase::MergeBuilding(const Ref<ParcelBuilding>& told, int move) {
    const std::string& id = told->BuildingId;
    const Ref<ParcelBuilding> known = Find(id);
    const std::optional<Place> inHand = PlaceInHand(known);
    const bool isLastMove = ConfirmMove(move, id);
    Reconcile(*told, isLastMove || !known, known);
    _buildings[id].IsNewerThanLoad = true;
    ReplaceInBase(told, inHand.value_or(LastPlace(*told)));
    return told;
}

void OwnBase::Reconcile(ParcelBuilding& told, bool tellsPlace, const Ref<ParcelBuilding>& known) {
    Building& last = _buildings[told.BuildingId];
    const bool isOlder = Progress::Of(told).IsBefore(last.Told);
    // Whoever tells of a higher level knows more, whatever was sent first.
    const bool isOvertaken =
        known && told.RequestNumber < known->RequestNumber && told.BuildingLevel <= last.Told.Level;
    if (!isOlder) last.Told = Progress::Of(told);
    if (tellsPlace) last.Stands = Place::Of(told);
    if (isOvertaken) told = *known;
    ExpectedProgress(told.BuildingId).value_or(last.Told).Give(told);
}

// Under the cell that the server knows.
void OwnBase::ReplaceInBase(const Ref<ParcelBuilding>& building, Place onShow) {
    Known(building->BuildingId).Stands.Give(*building);
    // Whoever holds the base sees the change, and compares it with the new one.
    PlaceBuilding(*_base, building);
    _base = _base->DeepClone();
    onShow.Give(*building);
}

// Moves

int OwnBase::BeginMove(const Buildings& moved) {
    ++_lastMove;
    for (const Ref<ParcelBuilding>& building : moved)
        _buildings[NameOf(*building)].Moves[_lastMove] = Place::Of(*building);
    return _lastMove;
}

bool OwnBase::ConfirmMove(int move, const std::string& id) {
    auto& moves = _buildings[id].Moves;
    const bool counts = moves.contains(move);
    if (counts) moves.erase(moves.begin(), moves.upper_bound(move));
    return counts;
}

Ref<ParcelBuilding> OwnBase::UndoMove(int move, const std::string& id) {
    const Ref<ParcelBuilding> building = Find(id);
    const std::optional<Place> inHand = PlaceInHand(building);
    _buildings[id].Moves.erase(move);
    if (building) inHand.value_or(LastPlace(*building)).Give(*building);
    return building;
}

void OwnBase::RemoveIfGone(int move, const std::string& id) {
    if (ConfirmMove(move, id) && Known(id).Moves.empty()) RemoveBuilding(*_base, id);
}

OwnBase::Place OwnBase::LastPlace(const ParcelBuilding& building) const {
    const auto found = _buildings.find(NameOf(building));
    if (found == _buildings.end()) return Place::Of(building);
    const Building& known = found->second;
    return known.Moves.empty() ? known.Stands : known.Moves.rbegin()->second;
}

std::optional<OwnBase::Place> OwnBase::PlaceInHand(const Ref<ParcelBuilding>& building) const {
    if (!building || Place::Of(*building) == LastPlace(*building)) return {};
    return Place::Of(*building);
}

std::vector<uint32_t> OwnBase::LotsAtServer(const Buildings& row, const std::vector<Place>& shown) const {
    std::vector<uint32_t> lots;
    for (const Ref<ParcelBuilding>& wall : row) lots.push_back(Known(wall->BuildingId).Stands.Lot);
    for (size_t i = 0; i < lots.size(); ++i)
        if (lots[i] - shown[i].Lot != lots[0] - shown[0].Lot) return {};
    return lots;
}

// Construction and upgrades

int OwnBase::AddPlan(const Ref<ParcelBuilding>& plan) {
    Building& building = _buildings[NameOf(*plan)];
    building.Plan = plan;
    building.Stands = Place::Of(*plan);
    return BeginMove({plan});
}

void OwnBase::FulfilPlan(const Ref<ParcelBuilding>& plan, const std::string& id) {
    if (!Known(NameOf(*plan)).Plan || Find(id)) return;
    ReplaceInBase(NamePlan(plan, id), Place::Of(*plan));
}

void OwnBase::DropPlan(const Ref<ParcelBuilding>& plan) {
    _buildings[NameOf(*plan)].Plan = nullptr;
    const auto& buildings = _base->ParcelBuildings;
    const auto entry = std::ranges::find(buildings, plan, [](const auto& one) { return one.second; });
    if (entry != buildings.end()) _base->ParcelBuildings.Remove(Vector2(entry->first));
}

Ref<ParcelBuilding> OwnBase::RecognizePlan(const ParcelBuilding& built) {
    for (const auto& [name, known] : _buildings)
        if (known.Plan && known.Plan->ParcelBuildingType == built.ParcelBuildingType &&
            known.Stands.Lot == built.LotId)
            return NamePlan(known.Plan, built.BuildingId);
    return nullptr;
}

Ref<ParcelBuilding> OwnBase::NamePlan(Ref<ParcelBuilding> plan, const std::string& id) {
    auto known = _buildings.extract(NameOf(*plan));
    known.key() = plan->BuildingId = id;
    known.mapped().Plan = nullptr;
    _buildings.insert(std::move(known));
    return plan;
}

Ref<ParcelBuilding> OwnBase::BeginExpectation(const std::string& id, const Progress& progress) {
    _buildings[id].Expected = progress;
    return ShowProgress(id);
}

void OwnBase::EndExpectation(const std::string& id, const Progress& progress) {
    std::optional<Progress>& expected = _buildings[id].Expected;
    if (expected == progress) expected.reset();
}

std::optional<OwnBase::Progress> OwnBase::ExpectedProgress(const std::string& id) const {
    const Building& building = Known(id);
    return building.Expected && building.Told.IsBefore(*building.Expected) ? building.Expected : std::nullopt;
}

bool OwnBase::IsUpgradeUnderWay(const std::string& id) const {
    const auto expected = ExpectedProgress(id);
    return expected && expected->AvailableAt == DateTime::MaxValue();
}

Ref<ParcelBuilding> OwnBase::ShowProgress(const std::string& id) const {
    const Ref<ParcelBuilding> building = Find(id);
    if (building) ExpectedProgress(id).value_or(Known(id).Told).Give(*building);
    return building;
}

} // namespace Palvo

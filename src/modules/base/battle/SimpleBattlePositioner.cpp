#include "modules/base/battle/SimpleBattlePositioner.h"

#include "battle/IBattle.h"
#include "engine/scene/SceneObject.h"
#include "modules/base/contracts/IBaseBuildingController.h"
#include "modules/base/contracts/IBaseViewer.h"
#include "world/IModels.h"

#include <QRandomGenerator>

#include <algorithm>
#include <cmath>

namespace Palvo {

using namespace Battle;

namespace {

constexpr float RandomPositionModifierDistance = 0.015f;
constexpr float TurnSpeed = 6; // the share of the way that a second would cover
constexpr float Room = 1.3f;   // that a unit takes, in widths
constexpr float CrowdWidth = 1.5f * CellSize;

float RandomModifier() {
    return RandomPositionModifierDistance * (2 * float(QRandomGenerator::global()->generateDouble()) - 1);
}

// The place of an object in the space of the ground.
QVector3D OnGround(const SceneObject& ground, const SceneObject& object) {
    return ground.Rotation().conjugated().rotatedVector(object.Position() - ground.Position());
}

} // namespace

void SimpleBattlePositioner::Setup() {
    _units.clear();
    _footprints.clear();
}

void SimpleBattlePositioner::Follow(const BattleSnapshot& snapshot, float deltaTime) {
    for (size_t i = _footprints.size(); i < snapshot.Buildings.size(); ++i) {
        const IBattleBuilding& building = *snapshot.Buildings[i].Entry;
        const QVector3D low = GetBattlePosition(building.GridPosition);
        const float side = float(building.BuildingSize) * CellSize / IBattle::TileGridSizeMultiplier;
        _footprints.push_back({low, low + QVector3D(side, 0, side)});
    }
    for (const auto* units : {&snapshot.AttackingUnits, &snapshot.DefendingUnits})
        for (const BattleSnapshot::Unit& unit : *units) Move(unit);
    SpreadOut(snapshot, deltaTime);
    for (const auto* units : {&snapshot.AttackingUnits, &snapshot.DefendingUnits})
        for (const BattleSnapshot::Unit& unit : *units) Turn(unit, deltaTime);
}

QVector3D SimpleBattlePositioner::GetBattlePosition(Cell cell) {
    constexpr float cells = IBattle::TileGridSizeMultiplier;
    const float x = float(cell.X) / cells, y = float(cell.Y) / cells;
    const GridPosition tile(int32_t(std::floor(x)), int32_t(std::floor(y)));
    const IBaseViewer::OutlineTable* outlines = _baseView.GridOutlines();
    SceneObject* const* outline = outlines ? outlines->Find(tile) : nullptr;
    if (!outline) return {};
    const QVector3D middle = OnGround(*_baseView.Ground(), **outline);
    return middle + CellSize * QVector3D(x - float(tile.X) - 0.5f, 0, y - float(tile.Y) - 0.5f);
}

void SimpleBattlePositioner::Move(const BattleSnapshot::Unit& unit) {
    const auto [found, isNew] = _units.try_emplace(unit.Entry);
    UnitPositioner& place = found->second;
    if (isNew) place.Offset = {RandomModifier(), 0, RandomModifier()};
    if (unit.GridPosition != place.GridPosition) {
        // Where the last way led, without a jump.
        const bool hasArrived = unit.GridPosition == place.NextGridPosition;
        place.From = hasArrived ? place.To : GetBattlePosition(unit.GridPosition) + place.Offset;
        place.GridPosition = unit.GridPosition;
        place.MovementPercentage = 0;
    }
    if (unit.NextGridPosition != place.NextGridPosition) {
        place.To = GetBattlePosition(unit.NextGridPosition) + place.Offset;
        place.NextGridPosition = unit.NextGridPosition;
    }
    place.MovementPercentage = std::max(place.MovementPercentage, unit.MovementPercentage);
    place.Position = place.From + (place.To - place.From) * std::clamp(place.MovementPercentage, 0.0f, 1.0f);
}

// For the battle, many may stand in one spot. The player sees them side by side, as they push each other
// away: the lighter one gives way, and the more there are, the farther they step aside.
void SimpleBattlePositioner::SpreadOut(const BattleSnapshot& snapshot, float deltaTime) {
    std::vector<UnitPositioner*> crowd;
    for (const auto* units : {&snapshot.AttackingUnits, &snapshot.DefendingUnits})
        for (const BattleSnapshot::Unit& unit : *units)
            if (unit.CurHealth > 0) {
                UnitPositioner& place = _units.at(unit.Entry);
                place.Flies = unit.Entry->ClaimLayer == AttackTypeEnum::Air;
                crowd.push_back(&place);
            }
    std::ranges::sort(crowd, {}, [](const UnitPositioner* place) { return place->Position.x(); });
    // Where pictures are few, they make room as quickly.
    const int steps = std::clamp(int(std::ceil(deltaTime * 30)), 1, 6);
    for (int step = 0; step < steps; ++step) MakeRoom(snapshot, crowd, deltaTime / float(steps));
    for (UnitPositioner* place : crowd) place->Position += place->Aside;
}

void SimpleBattlePositioner::MakeRoom(const BattleSnapshot& snapshot,
                                      const std::vector<UnitPositioner*>& crowd, float deltaTime) const {
    for (UnitPositioner* place : crowd) {
        place->IsPressed = false;
        place->Crowd = place->Width * place->Width;
    }
    const float share = std::min(10 * deltaTime, 0.5f);
    for (size_t i = 0; i < crowd.size(); ++i)
        for (size_t j = i + 1; j < crowd.size(); ++j) {
            UnitPositioner &one = *crowd[i], &other = *crowd[j];
            QVector3D apart = other.Position - one.Position;
            apart.setY(0);                          // nobody makes room by rising into the air
            if (apart.x() >= 4 * CrowdWidth) break; // both may have stepped aside
            if (one.Flies != other.Flies) continue;
            const float weight = one.Width, otherWeight = other.Width;
            if (apart.lengthSquared() < CrowdWidth * CrowdWidth) {
                one.Crowd += otherWeight * otherWeight;
                other.Crowd += weight * weight;
            }
            const QVector3D way = apart + other.Aside - one.Aside;
            const float distance = way.length(), wanted = Room * (one.Width + other.Width) / 2;
            if (distance >= wanted || distance == 0) continue;
            const QVector3D push = way * ((wanted / distance - 1) * share / (weight + otherWeight));
            one.Aside -= push * otherWeight;
            other.Aside += push * weight;
            one.IsPressed = other.IsPressed = true;
        }
    for (UnitPositioner* place : crowd) {
        place->Aside *= 1 - share / (place->IsPressed ? 100 : 12); // back to where it fights
        const float farthest = 0.7f * Room * std::sqrt(place->Crowd);
        if (place->Aside.length() > farthest)
            place->Aside *= std::max(farthest / place->Aside.length(), 1 - share);
        if (!place->Flies) StayOutside(snapshot, *place);
    }
}

// No part of anybody stands in a house. Who passes between two goes in the middle.
void SimpleBattlePositioner::StayOutside(const BattleSnapshot& snapshot, UnitPositioner& place) const {
    const QVector3D shown = place.Position + place.Aside;
    const float reach = place.Width / 2;
    QVector3D back, forth;
    for (size_t i = 0; i < std::min(_footprints.size(), snapshot.Buildings.size()); ++i) {
        if (snapshot.Buildings[i].CurHealth <= 0) continue;
        const auto& [low, high] = _footprints[i];
        const auto isWithin = [&](const QVector3D& point, float distance) {
            return point.x() > low.x() - distance && point.x() < high.x() + distance &&
                   point.z() > low.z() - distance && point.z() < high.z() + distance;
        };
        if (!isWithin(shown, reach) || isWithin(place.Position, 0)) continue;
        // Over the nearest edge behind which it fights.
        int nearest = 0;
        float way = 0;
        for (const int axis : {0, 2}) {
            float step = 0;
            if (place.Position[axis] <= low[axis]) step = low[axis] - reach - shown[axis];
            if (place.Position[axis] >= high[axis]) step = high[axis] + reach - shown[axis];
            if (step == 0 || (way != 0 && std::abs(step) > std::abs(way))) continue;
            nearest = axis;
            way = step;
        }
        back[nearest] = std::min(back[nearest], way);
        forth[nearest] = std::max(forth[nearest], way);
    }
    for (const int axis : {0, 2})
        place.Aside[axis] += (back[axis] + forth[axis]) / (back[axis] < 0 && forth[axis] > 0 ? 2 : 1);
}

void SimpleBattlePositioner::Turn(const BattleSnapshot::Unit& unit, float deltaTime) {
    UnitPositioner& place = _units.at(unit.Entry);
    QVector3D direction = AimOf(unit, place) - place.Position;
    direction.setY(0);
    if (direction.isNull()) return;
    const QQuaternion wanted = QQuaternion::fromDirection(direction.normalized(), {0, 1, 0});
    place.Rotation =
        QQuaternion::slerp(place.Rotation, wanted, std::clamp(deltaTime * TurnSpeed, 0.0f, 1.0f));
}

QVector3D SimpleBattlePositioner::AimOf(const BattleSnapshot::Unit& unit, const UnitPositioner& place) const {
    if (!unit.BattleTarget || unit.State != BattleUnitState::Attacking) return place.To;
    if (const auto target = _units.find(unit.BattleTarget); target != _units.end())
        return target->second.Position;
    const GridPosition tile = unit.BattleTarget->GridPosition / IBattle::TileGridSizeMultiplier;
    IBaseBuildingController* building = _baseView.TryGetBaseBuildingController(tile);
    return building ? OnGround(*_baseView.Ground(), building->SceneObject()) : place.To;
}

QVector3D SimpleBattlePositioner::GetBattleUnitPosition(const IBattleUnit& battleUnit) {
    const auto found = _units.find(&battleUnit);
    return found == _units.end() ? QVector3D() : found->second.Position;
}

void SimpleBattlePositioner::SetWidth(const IBattleUnit& battleUnit, float width) {
    if (const auto found = _units.find(&battleUnit); found != _units.end()) found->second.Width = width;
}

QQuaternion SimpleBattlePositioner::GetBattleUnitRotation(const IBattleUnit& battleUnit) {
    const auto found = _units.find(&battleUnit);
    return found == _units.end() ? QQuaternion() : found->second.Rotation;
}

} // namespace Palvo

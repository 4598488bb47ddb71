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
constexpr float TurnSpeed = 6;        // the share of the way that a second would cover
constexpr float StepAsideSpeed = 10;  // likewise
constexpr float ComeBackSpeed = 0.3f; // of who walks: the share for each cell
constexpr float RoomAround = 1.2f;    // that a unit takes, in times its own size
constexpr float StandingWeight = 4;   // who walks gives way
constexpr float Farthest = 4 * CellSize;
constexpr float SeenDepth = 0.6f; // of the way from one who flies to the next behind, whom they hide

float RandomModifier() {
    return RandomPositionModifierDistance * (2 * float(QRandomGenerator::global()->generateDouble()) - 1);
}

QVector3D NearestOnLine(const QVector3D& middle, const QVector3D& half, const QVector3D& point) {
    const float length = half.lengthSquared();
    if (length == 0) return middle;
    return middle + half * std::clamp(QVector3D::dotProduct(point - middle, half) / length, -1.0f, 1.0f);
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

// For the battle, many may stand in one spot. The player sees them side by side. Who stands stays where it is
// seen, and who walks comes back to its own way.
void SimpleBattlePositioner::SpreadOut(const BattleSnapshot& snapshot, float deltaTime) {
    std::vector<UnitPositioner*> crowd;
    for (const auto* units : {&snapshot.AttackingUnits, &snapshot.DefendingUnits})
        for (const BattleSnapshot::Unit& unit : *units) {
            UnitPositioner& place = _units.at(unit.Entry);
            place.Flies = unit.Entry->ClaimLayer == AttackTypeEnum::Air;
            place.BeginFrame();
            if (unit.CurHealth > 0)
                crowd.push_back(&place);
            else
                place.Position += place.Aside; // it falls where it was seen
        }
    if (deltaTime > 0) MakeRoom(snapshot, crowd, deltaTime);
    for (UnitPositioner* place : crowd) {
        place->Aside += (place->Room - place->Aside) * std::min(StepAsideSpeed * deltaTime, 1.0f);
        place->Position += place->Aside;
    }
}

void SimpleBattlePositioner::UnitPositioner::BeginFrame() {
    const float walked = std::min((Position - Spot).length() / CellSize, 1.0f);
    Spot = Position;
    Room *= 1 - ComeBackSpeed * walked;
    Room.setY(0); // nobody makes room by rising into the air
    Weight = Radius * Reach * (walked > 0 ? 1 : StandingWeight);
    Heading = Rotation.rotatedVector(Line);
    Middle = Spot + Rotation.rotatedVector(Centre);
}

void SimpleBattlePositioner::MakeRoom(const BattleSnapshot& snapshot, std::vector<UnitPositioner*>& crowd,
                                      float deltaTime) const {
    // Those who fly make room as the player sees them, who looks at them from the front and above.
    const SceneObject* ground = _baseView.Ground();
    const QVector3D ahead = ground ? ground->Rotation().conjugated().rotatedVector({0, 0, 1}) : QVector3D();
    const auto scaleDepth = [&](float share) {
        for (UnitPositioner* place : crowd)
            if (place->Flies)
                for (QVector3D* way : {&place->Middle, &place->Heading, &place->Room})
                    *way += ahead * ((share - 1) * QVector3D::dotProduct(*way, ahead));
    };
    scaleDepth(SeenDepth);
    std::ranges::sort(crowd, {}, [](const UnitPositioner* place) { return place->Middle.x(); });
    std::vector<std::pair<UnitPositioner*, UnitPositioner*>> neighbours;
    for (size_t i = 0; i < crowd.size(); ++i)
        for (size_t j = i + 1; j < crowd.size(); ++j) {
            UnitPositioner &one = *crowd[i], &other = *crowd[j];
            if (other.Middle.x() - one.Middle.x() > 2 * Farthest) break;
            const QVector3D way = other.Middle + other.Room - one.Middle - one.Room;
            const float reach = one.Reach + other.Reach + CellSize / 3;
            if (one.Flies == other.Flies && way.lengthSquared() < reach * reach)
                neighbours.emplace_back(&one, &other);
        }
    // Where pictures are few, they make room as quickly.
    const int steps = std::clamp(int(deltaTime * 200), 3, 12);
    for (int step = 0; step < steps; ++step) {
        for (const auto& [one, other] : neighbours) StepApart(*one, *other);
        if (step % 3 != 2) continue;
        for (UnitPositioner* place : crowd) {
            const float distance = place->Room.length();
            if (distance > Farthest) place->Room *= Farthest / distance;
            if (!place->Flies) StayOutside(snapshot, *place);
        }
    }
    scaleDepth(1 / SeenDepth);
}

// Each takes the room of a line with round ends. The lighter one gives way.
void SimpleBattlePositioner::StepApart(UnitPositioner& one, UnitPositioner& other) {
    const QVector3D middle = one.Middle + one.Room, otherMiddle = other.Middle + other.Room;
    const float farthest = one.Reach + other.Reach;
    if ((otherMiddle - middle).lengthSquared() >= farthest * farthest) return;
    QVector3D nearest = middle, otherNearest;
    for (int i = 0; i < 2; ++i) {
        otherNearest = NearestOnLine(otherMiddle, other.Heading, nearest);
        nearest = NearestOnLine(middle, one.Heading, otherNearest);
    }
    const float missing = one.Radius + other.Radius - (otherNearest - nearest).length();
    if (missing <= 0) return;
    QVector3D way = otherMiddle - middle;
    way.setY(0);
    way = way.normalized() * (missing / (one.Weight + other.Weight));
    one.Room -= way * other.Weight;
    other.Room += way * one.Weight;
}

// No part of anybody stands in a house. Who passes between two goes in the middle.
void SimpleBattlePositioner::StayOutside(const BattleSnapshot& snapshot, UnitPositioner& place) const {
    const QVector3D shown = place.Middle + place.Room;
    const float reach[] = {place.Radius + std::abs(place.Heading.x()), 0,
                           place.Radius + std::abs(place.Heading.z())};
    QVector3D back, forth;
    for (size_t i = 0; i < std::min(_footprints.size(), snapshot.Buildings.size()); ++i) {
        const auto& [low, high] = _footprints[i];
        const auto isWithin = [&](const QVector3D& point, float x, float z) {
            return point.x() > low.x() - x && point.x() < high.x() + x && point.z() > low.z() - z &&
                   point.z() < high.z() + z;
        };
        if (!isWithin(shown, reach[0], reach[2]) || isWithin(place.Spot, 0, 0)) continue;
        if (snapshot.Buildings[i].CurHealth <= 0) continue;
        // Over the nearest edge behind which it fights.
        int nearest = 0;
        float way = 0;
        for (const int axis : {0, 2}) {
            float step = 0;
            if (place.Spot[axis] <= low[axis]) step = low[axis] - reach[axis] - shown[axis];
            if (place.Spot[axis] >= high[axis]) step = high[axis] + reach[axis] - shown[axis];
            if (step == 0 || (way != 0 && std::abs(step) > std::abs(way))) continue;
            nearest = axis;
            way = step;
        }
        back[nearest] = std::min(back[nearest], way);
        forth[nearest] = std::max(forth[nearest], way);
    }
    for (const int axis : {0, 2})
        place.Room[axis] += (back[axis] + forth[axis]) / (back[axis] < 0 && forth[axis] > 0 ? 2 : 1);
}

void SimpleBattlePositioner::Turn(const BattleSnapshot::Unit& unit, float deltaTime) {
    UnitPositioner& place = _units.at(unit.Entry);
    QVector3D direction = DirectionOf(unit, place);
    direction.setY(0);
    if (direction.isNull()) return;
    const QQuaternion wanted = QQuaternion::fromDirection(direction.normalized(), {0, 1, 0});
    place.Rotation =
        QQuaternion::slerp(place.Rotation, wanted, std::clamp(deltaTime * TurnSpeed, 0.0f, 1.0f));
}

QVector3D SimpleBattlePositioner::DirectionOf(const BattleSnapshot::Unit& unit,
                                              const UnitPositioner& place) const {
    if (unit.BattleTarget && unit.State == BattleUnitState::Attacking) {
        if (const auto target = _units.find(unit.BattleTarget); target != _units.end())
            return target->second.Position - place.Position;
        const GridPosition tile = unit.BattleTarget->GridPosition / IBattle::TileGridSizeMultiplier;
        if (IBaseBuildingController* building = _baseView.TryGetBaseBuildingController(tile))
            return OnGround(*_baseView.Ground(), building->SceneObject()) - place.Position;
    }
    return place.To - place.Spot;
}

QVector3D SimpleBattlePositioner::GetBattleUnitPosition(const IBattleUnit& battleUnit) {
    const auto found = _units.find(&battleUnit);
    return found == _units.end() ? QVector3D() : found->second.Position;
}

void SimpleBattlePositioner::SetOutline(const IBattleUnit& battleUnit, const MeshBounds& outline) {
    const auto found = _units.find(&battleUnit);
    if (found == _units.end()) return;
    const auto& [low, high] = outline;
    const float across = (high[0] - low[0]) / 2, along = (high[2] - low[2]) / 2;
    UnitPositioner& place = found->second;
    place.Centre = {(low[0] + high[0]) / 2, 0, (low[2] + high[2]) / 2};
    place.Radius = RoomAround * std::min(across, along);
    place.Reach = RoomAround * std::max(across, along);
    place.Line = across > along ? QVector3D(across - along, 0, 0) : QVector3D(0, 0, along - across);
}

QQuaternion SimpleBattlePositioner::GetBattleUnitRotation(const IBattleUnit& battleUnit) {
    const auto found = _units.find(&battleUnit);
    return found == _units.end() ? QQuaternion() : found->second.Rotation;
}

} // namespace Palvo

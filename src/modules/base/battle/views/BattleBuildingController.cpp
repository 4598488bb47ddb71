#include "modules/base/battle/views/BattleBuildingController.h"

#include "api/records/base/ParcelBuilding.h"
#include "battle/IBattle.h"
#include "engine/render/Camera.h"
#include "engine/render/Collider.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "modules/base/battle/BattleFrame.h"
#include "modules/base/battle/IBattlePositioner.h"
#include "modules/base/battle/views/BattleStage.h"
#include "modules/base/battle/views/Projectiles.h"
#include "modules/base/view/BaseViewCamera.h"
#include "world/IModels.h"
#include "world/ModelAnimator.h"
#include "world/WorldObjects.h"

#include <QMatrix4x4>
#include <QRandomGenerator>
#include <QtMath>

#include <algorithm>
#include <cmath>

namespace Palvo {

using namespace Battle;

// A building that shoots. It changes its shots twice as it grows.
struct DefenceLooks {
    ParcelBuildingTypeEnum Type;
    SoundBank Bank;
    struct {
        uint32_t FromLevel;
        ProjectileType Shot;
    } Shots[3];
    float AimHeight;         // above the target
    bool HitsGround = false; // where the target stood when it shot
};

namespace {

using Type = ParcelBuildingTypeEnum;

const DefenceLooks defences[] = {
    {Type::Turret,
     SoundBank::Turret,
     {{18, ProjectileType::Level18AndHigherTurret}, {0, ProjectileType::Turret}},
     1},
    {Type::SniperCannon, SoundBank::SniperCannon, {{0, ProjectileType::SniperCannonProjectile}}, 1},
    {Type::Mortar,
     SoundBank::Mortar,
     {{18, ProjectileType::HighLevelMortar},
      {14, ProjectileType::MidLevelMortar},
      {0, ProjectileType::Mortar}},
     0,
     true},
    {Type::BarrelRocket,
     SoundBank::BarrelRocket,
     {{17, ProjectileType::BarrelRocketMagic},
      {13, ProjectileType::BarrelRocketQuad},
      {0, ProjectileType::BarrelRocketSingle}},
     1},
};

constexpr float collapseTime = 1.1f;
constexpr float movementScale = 0.3f; // the largest jolt of a falling building
constexpr float recoilTime = 0.3f;
constexpr float tremblingTime = 0.35f;
constexpr float halfHealth = 1 / 2.0f;
constexpr float littleHealth = 1 / 5.0f;
constexpr float holdTime = 4; // after a gun has lost its target

float Random(float low, float high) {
    return low + (high - low) * float(QRandomGenerator::global()->generateDouble());
}

const DefenceLooks* FindDefence(Type type) {
    const auto* found = std::find_if(std::begin(defences), std::end(defences),
                                     [type](const auto& one) { return one.Type == type; });
    return found == std::end(defences) ? nullptr : found;
}

// What flies around when the building is hit.
std::optional<ItemTypeEnum> ResourceOf(Type type, const IBattleBuilding& building) {
    constexpr Type stores[] = {Type::CenterTower, Type::LumberYard, Type::StoneStorage,
                               Type::Treasury,    Type::LumberMill, Type::StoneQuarry};
    if (std::find(std::begin(stores), std::end(stores), type) == std::end(stores)) return {};
    if (type == Type::CenterTower) return ItemTypeEnum::Gold;
    if (building.LootableType != ItemTypeEnum::None) return building.LootableType;
    if (building.ReserveTaken) return ItemTypeEnum(building.ReserveTaken->ResourceType);
    return {};
}

// What lies about when the building has fallen, if anything.
const char* ContentsOf(Type type) {
    switch (type) {
    case Type::LumberYard:
    case Type::LumberMill:
        return "SpiltLogs";
    case Type::StoneStorage:
    case Type::StoneQuarry:
        return "SpiltStones";
    case Type::Treasury:
        return "SpiltCoins";
    case Type::Barrack:
    case Type::TrainingGround:
    case Type::SentryPost:
        return "SpiltShields";
    case Type::Turret:
    case Type::Mortar:
    case Type::SniperCannon:
    case Type::BarrelRocket:
        return "SpiltGun";
    default:
        return nullptr;
    }
}

// The barrels of a launcher sound fuller as it grows.
size_t LaunchClip(uint32_t level) { return level <= 5 ? 0 : level <= 10 ? 1 : level <= 19 ? 2 : 3; }

} // namespace

BattleBuildingController::BattleBuildingController(BattleStage& stage, const ParcelBuilding& looks,
                                                   const BattleSnapshot::Building& begin)
    : _stage(stage), _looks(looks), _defence(FindDefence(looks.ParcelBuildingType)),
      _burning(Object(), stage.Objects, "BattleBuildingController.OnBuildingDamaged()",
               [&stage] { return stage.Vfx.BuildingFire(); }),
      _smoking(Object(), stage.Objects, "BattleBuildingController.Break()",
               [&stage] { return stage.Vfx.BuildingSmoke(); }),
      _flames(Object(), stage.Objects, "BattleBuildingController.Break()",
              [&stage] { return stage.Vfx.BuildingFlames(); }),
      _resource(ResourceOf(looks.ParcelBuildingType, *begin.Entry)),
      _resourcePop(Object(), stage.Objects, "ResourceBattleBuildingController.AddResourcePopToList()",
                   [this] { return _stage.Vfx.ResourcePop(*_resource); }),
      _health(begin.CurHealth) {
    _bounds = {{-2, 0, -2}, {2, 4, 2}};
    FindModel();
}

// That of a building which the player's scouts have not seen comes a moment after the battle begins.
void BattleBuildingController::FindModel() {
    const auto* collider = _model ? nullptr : Object().FindBelow<Collider>();
    if (!collider) return;
    _model = &collider->Object();
    _upright = _model->LocalRotation();
    _bounds = collider->Bounds;
    _animator = _model->Find<ModelAnimator>();
    _yawRotationMarker = _model->Child("YawRotationMarker");
    _pitchRotationMarker = _model->Child("PitchRotationMarker");
}

void BattleBuildingController::Show(const BattleSnapshot::Building& building, const BattleFrame& frame) {
    FindModel();
    if (building.CurHealth <= 0) {
        if (!_ruins) StartCollapse();
        return Collapse(frame.DeltaTime);
    }
    if (_ruins) Restore(); // somebody has healed it
    if (building.CurHealth < _health) {
        if (_resource) _resourcePop.Play();
        if (_hit < 0.3f) _hit = 1;
    }
    _health = building.CurHealth;
    const float share = building.CurHealth / building.MaxHealth;
    Break(share < littleHealth ? Damage::Ruin : share < halfHealth ? Damage::Hole : Damage::None);
    const QVector3D top(0, _bounds.High[1] + 0.8f, 0);
    const float width = std::min(_bounds.High[0] - _bounds.Low[0], 2 * CellSize);
    _stage.Marks.AddHealthBar(Object().LocalPosition() + top, 0.7f * width, building.CurHealth,
                              building.MaxHealth, IsWall());

    if (building.IsFrozen == _frozen.empty()) SetFrozen(building.IsFrozen);
    if (_animator) _animator->SetSpeed(building.IsFrozen ? 0 : frame.TimeScale);
    if (_recoil > 0) Recoil(frame.DeltaTime);
    if (_hit > 0) Tremble(frame.DeltaTime);
    if (_yawRotationMarker && !building.IsFrozen) Aim(building.BattleTarget, frame.DeltaTime);
}

void BattleBuildingController::SetFrozen(bool isFrozen) {
    for (const Tinted& tinted : std::exchange(_frozen, {})) {
        tinted.Renderer->SetTint(tinted.Own);
        tinted.Renderer->SetGlow(Color::Black());
    }
    if (!isFrozen || !_model) return;
    // Only a rocket waits on its launcher in the open.
    if (_defence && _defence->Bank == SoundBank::BarrelRocket) _stage.Shots.HoldBack(*Muzzle().HitTransform);
    for (MeshRenderer* renderer : _model->FindAllBelow<MeshRenderer>(Including::Inactive)) {
        _frozen.push_back({renderer, renderer->Tint()});
        renderer->SetTint(_stage.FreezeColor);
        // A tint alone cannot turn wood to ice.
        renderer->SetGlow({0.2f * _stage.FreezeColor.R, 0.2f * _stage.FreezeColor.G, 0.3f});
    }
}

// A shot presses the whole building into the ground.
void BattleBuildingController::Recoil(float deltaTime) {
    _recoil = std::max(0.f, _recoil - deltaTime / recoilTime);
    const float strength = _recoil * _recoil;
    _model->SetLocalScale({1 + 0.07f * strength, 1 - 0.16f * strength, 1 + 0.07f * strength});
}

void BattleBuildingController::Tremble(float deltaTime) {
    _hit = std::max(0.f, _hit - deltaTime / tremblingTime);
    if (!_model) return;
    const float degrees = 3 * _hit * _hit;
    _model->SetLocalRotation(
        QQuaternion::fromEulerAngles(degrees * std::sin(31 * _hit), 0, degrees * std::cos(23 * _hit)) *
        _upright);
}

void BattleBuildingController::Break(Damage damage) {
    if (!_model || (damage == Damage::None && _damage == damage)) return;
    // It breaks where the player looks, and once more when they have turned the ground.
    const QVector3D viewer = TowardsPlayer();
    if (damage == _damage && QVector3D::dotProduct(viewer, _brokenTowards) > 0.6f) return;
    _damage = damage;
    _brokenTowards = viewer;
    for (const Altered& altered : std::exchange(_altered, {})) {
        if (!altered.Renderer) continue;
        altered.Renderer->SetMesh(altered.Whole);
        altered.Renderer->SetEnabled(true);
        altered.Renderer->Object().SetLocalPosition(altered.Place);
    }
    if (!IsWall()) {
        damage == Damage::None ? _smoking.Stop() : _smoking.Play();
        damage == Damage::Ruin ? _flames.Play() : _flames.Stop();
    }
    if (damage == Damage::None) return;

    const auto alter = [this](MeshRenderer& renderer) {
        _altered.push_back({renderer, renderer.ShownMesh(), renderer.Object().LocalPosition()});
    };
    if (IsWall()) {
        for (MeshRenderer* renderer : Object().FindAllBelow<MeshRenderer>()) {
            const bool isSide = &renderer->Object() != _model;
            const auto broken = _stage.Models.Get(isSide ? "WallSideBroken" : "WallBroken",
                                                  int(_looks.BuildingLevel), _looks.ParcelBuildingSkin);
            if (!broken) continue;
            alter(*renderer);
            renderer->SetMesh(broken);
        }
        return;
    }
    auto* body = _model->Find<MeshRenderer>();
    if (!body || !body->ShownMesh()) return;
    const Breakage broken = Breakage::Of(body->ShownMesh(), damage, viewer);
    alter(*body);
    body->SetMesh(broken.Left);
    // A gun shoots to the last, and comes down as a whole.
    const float gunFall = _yawRotationMarker ? _yawRotationMarker->LocalPosition().y() - broken.Top : 0;
    for (size_t i = 0; i < _model->ChildCount(); ++i) {
        SceneObject& node = _model->Child(i);
        auto* renderer = node.Find<MeshRenderer>();
        const bool isGun = &node == _yawRotationMarker || &node == _pitchRotationMarker;
        const float fall = isGun ? gunFall : node.LocalPosition().y() - broken.Top;
        if (!renderer || fall <= 0) continue;
        alter(*renderer);
        if (isGun)
            node.SetLocalPosition(node.LocalPosition() - QVector3D(0, fall, 0));
        else
            renderer->SetEnabled(false);
    }
    const QVector3D place(0, 0.8f * std::min(broken.Top, _bounds.High[1]), 0);
    _smoking.SetPlace(place);
    _flames.SetPlace(0.5f * place);
}

// Within the space of its model.
QVector3D BattleBuildingController::TowardsPlayer() const {
    return _model->Rotation().conjugated().rotatedVector(-_stage.Camera->MainCamera().Object().Forward());
}

bool BattleBuildingController::IsWall() const { return _looks.ParcelBuildingType == Type::Wall; }

void BattleBuildingController::Aim(const IBattleEntry* target, float deltaTime) {
    _lastTarget = target;
    if (!target) {
        _holdSeconds -= deltaTime;
        if (_holdSeconds <= 0) _heading.reset();
        return;
    }
    const HitPoint point = _stage.FindHitPoint(*target, Object().Position());
    if (!point.HitTransform) return;
    QVector3D way = point.HitTransform->Position() - Object().Position();
    way.setY(0);
    if (way.isNull()) return;
    _holdSeconds = holdTime;
    _heading = QQuaternion::fromDirection(way.normalized(), {0, 1, 0});
    // A rocket rises first, and more steeply the nearer its target is.
    constexpr float rest = 40, rise = 10;
    _wantedPitch = rest - qRadiansToDegrees(std::atan2(rise, way.length()));
}

// After the building's own life has turned the gun.
void BattleBuildingController::LateUpdate() {
    if (!_yawRotationMarker || _ruins) return;
    SceneObject& marker = *_yawRotationMarker;
    const QQuaternion own = marker.LocalRotation();
    constexpr float share = 0.4f;
    const QQuaternion wanted = _heading ? _model->Rotation().conjugated() * *_heading : own;
    if (_frozen.empty()) _previousYawRotation = QQuaternion::slerp(_previousYawRotation, wanted, share);
    marker.SetLocalRotation(_previousYawRotation);
    if (!_pitchRotationMarker) return;
    if (_frozen.empty()) _pitch += 0.3f * ((_heading ? _wantedPitch : 0) - _pitch);
    _pitchRotationMarker->SetLocalRotation(_previousYawRotation * QQuaternion::fromEulerAngles(_pitch, 0, 0));
}

HitPoint BattleBuildingController::Muzzle() {
    SceneObject* marker = _model ? _model->Child("ProjectileMarker") : nullptr;
    if (marker && _yawRotationMarker) // it turns with the gun
        return {_yawRotationMarker, marker->LocalPosition() - _yawRotationMarker->LocalPosition()};
    if (marker) return {marker, {}};
    if (_yawRotationMarker) return {_yawRotationMarker, {0, 0.5f, 0.5f * CellSize}};
    return {Object(), {0, 0.85f * _bounds.High[1], 0}};
}

void BattleBuildingController::Attack(const BattleAttack& attack, const BattleFrame& frame) {
    if (_ruins) return;
    HitPoint to;
    if (_defence && _defence->HitsGround) {
        to = {_stage.Ground, frame.Positioner.GetBattlePosition(attack.TargetPosition)};
    } else if (_defence) {
        to = _stage.FindHitPoint(*attack.Target, Object().Position());
        if (!to.HitTransform) return; // it still aims at somebody who has just died
        to.LocalPosition.setY(to.LocalPosition.y() + _defence->AimHeight);
    }
    if (_animator) _animator->SetTrigger("Attack");
    if (_model) _recoil = 1;
    if (!_defence) return; // a post has sent out its sentries
    const auto* shot = std::begin(_defence->Shots);
    while (shot->FromLevel > _looks.BuildingLevel) ++shot;

    const float delay = _animator ? _animator->GetFloat("ProjectileFireDelay", 0) : 0;
    const bool isRocket = _defence->Bank == SoundBank::BarrelRocket; // it roars before it leaves
    _stage.Shots.Fire({.Type = shot->Shot,
                       .From = Muzzle(),
                       .To = to,
                       .LaunchAt = LaunchTime(attack.Time, attack.LandsAt, delay),
                       .LandsAt = attack.LandsAt,
                       .Skin = _looks.ParcelBuildingSkin,
                       .Gun = isRocket ? std::nullopt : std::optional(_defence->Bank)});
    if (isRocket)
        _stage.Sounds.Play(_defence->Bank, "ProjectileLaunchSounds", {}, 0, LaunchClip(_looks.BuildingLevel));
}

HitPoint BattleBuildingController::GetHitPoint(const QVector3D& from) {
    QVector3D side = Object().LocalToWorld().inverted().map(from);
    const float x = std::max(_bounds.High[0], 0.1f), z = std::max(_bounds.High[2], 0.1f);
    const float reach = std::max(std::abs(side.x()) / x, std::abs(side.z()) / z);
    if (reach > 0) side *= 0.75f / reach;
    const float spread = 0.25f * x;
    return {Object(),
            {side.x() + Random(-spread, spread), _bounds.High[1] * Random(0.25f, 0.65f),
             side.z() + Random(-spread, spread)}};
}

void BattleBuildingController::StartCollapse() {
    SetFrozen(false);
    _burning.Stop();
    _smoking.Stop();
    _flames.Stop();
    const QVector3D place = Object().LocalPosition();
    const float half = std::max(_bounds.High[0] - _bounds.Low[0], _bounds.High[2] - _bounds.Low[2]) / 2;
    _stage.Sounds.Play(&SoundsEffects::BuildingDestructionSound, 0.1f);
    _stage.Play(half < CellSize          ? _stage.Vfx.BuildingDestructionSmall()
                : half < 1.5f * CellSize ? _stage.Vfx.BuildingDestructionMedium()
                                         : _stage.Vfx.BuildingDestructionLarge(),
                place);

    const bool isGreatHall = _looks.ParcelBuildingType == Type::CenterTower;
    const std::string name =
        isGreatHall ? "GHRuins" : "Ruins" + std::to_string(QRandomGenerator::global()->bounded(1, 3));
    SceneObject* ruins = _stage.Objects.AddModel(*Object().Parent(), name, 1, _looks.ParcelBuildingSkin);
    _ruins = {place, 0, ruins};
    if (!ruins) return;
    const float recipe = isGreatHall ? 2.3f : 1.9f; // cells
    const float size = 2 * half / (recipe * CellSize);
    ruins->SetLocalPosition(place);
    ruins->SetLocalScale(QVector3D(1, 1, 1) * size);
    // On the heap lie its lowest stones, its roof, and what was inside.
    const auto* body = _model && !IsWall() ? _model->Find<MeshRenderer>() : nullptr;
    const auto& whole = _altered.empty() ? nullptr : _altered.front().Whole;
    if (!body || !(whole || body->ShownMesh())) return;
    SceneObject& left = ruins->AddChild("Left");
    left.SetLocalScale(QVector3D(1, 1, 1) / size);
    left.SetLocalRotation(_upright);
    left.Add<MeshRenderer>(
        Breakage::Of(whole ? whole : body->ShownMesh(), Damage::Heap, TowardsPlayer()).Left, _stage.Visuals);
    if (const char* contents = ContentsOf(_looks.ParcelBuildingType))
        if (SceneObject* spilled = _stage.Objects.AddModel(*ruins, contents, 1, _looks.ParcelBuildingSkin))
            spilled->SetLocalRotation(QQuaternion::fromEulerAngles(0, Random(0, 359), 0));
}

void BattleBuildingController::Collapse(float deltaTime) {
    if (!Object().IsActive()) return;
    const float share = std::min(_ruins->Seconds / collapseTime, 1.f);
    QVector3D place = Object().LocalPosition();
    place.setX(place.x() + Random(-movementScale, movementScale));
    place.setZ(place.z() + Random(-movementScale, movementScale));
    place.setY(_ruins->Place.y() - share * (_bounds.High[1] - _bounds.Low[1]));
    Object().SetLocalPosition(place);
    _ruins->Seconds += deltaTime;
    if (share == 1) Object().SetActive(false);
}

void BattleBuildingController::EndCollapse() {
    if (_ruins) Object().SetActive(false);
}

void BattleBuildingController::Restore() {
    SetFrozen(false);
    Break(Damage::None);
    _burning.Remove();
    _smoking.Remove();
    _flames.Remove();
    if (_model) _model->SetLocalRotation(_upright);
    _resourcePop.Remove();
    if (!_ruins) return;
    if (_ruins->Object) _ruins->Object->Destroy();
    Object().SetLocalPosition(_ruins->Place);
    Object().SetActive(true);
    _ruins.reset();
}

} // namespace Palvo

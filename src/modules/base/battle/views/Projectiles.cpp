#include "modules/base/battle/views/Projectiles.h"

#include "engine/scene/SceneObject.h"
#include "modules/base/battle/views/BattleStage.h"
#include "modules/base/battle/views/SimpleProjectileShadow.h"
#include "modules/base/view/BaseViewCamera.h"
#include "world/Figure.h"
#include "world/HeldEffect.h"

#include <QMatrix4x4>

#include <algorithm>
#include <cmath>

namespace Palvo {

struct ProjectileLooks {
    ProjectileType Type;
    const char* Model;
    IVfxProvider::Vfx (IVfxProvider::*Impact)();
    float ImpactScale;
    float Arc; // the height of its flight, as a share of the way
    bool IsTurned = true;
    // Its impact.
    SoundBank Bank = SoundBank::Count;
    const char* Sounds = "ProjectileDamageSounds";
    size_t Clip = BattleSounds::Any;
    const char* MoreSounds = nullptr;
    bool IsHeavy = false; // shakes the camera
    // Its launch and its flight.
    const char* LaunchSounds = nullptr;
    size_t LaunchClip = BattleSounds::Any;
    IVfxProvider::Vfx (IVfxProvider::*Trail)() = nullptr;
    IVfxProvider::Vfx (IVfxProvider::*Flash)() = nullptr; // where it leaves
};

namespace {

constexpr auto arrow = &IVfxProvider::ArcherArrowImpact;
constexpr auto bolt = &IVfxProvider::TurretImpact;
constexpr auto bomb = &IVfxProvider::MortarExplosion;
constexpr auto rocket = &IVfxProvider::BarrelRocketExplosion;

const ProjectileLooks projectileLooks[] = {
    {.Type = ProjectileType::Archer,
     .Model = "ArcherArrow",
     .Impact = arrow,
     .ImpactScale = 1,
     .Arc = 0.18f,
     .Flash = arrow},
    {ProjectileType::Turret, "TurretArrow", bolt, 1, 0.1f},
    {ProjectileType::Level18AndHigherTurret, "TurretArrow18Thru20", bolt, 1.3f, 0.1f},
    {ProjectileType::SniperCannonProjectile, "CanonProjectile", bolt, 1.3f, 0.02f},
    {ProjectileType::CannoonProjectile, "CannoonProjectile", &IVfxProvider::CannoonImpact, 1, 0, false},
    // The catapult's second sound is the arm's, the third that of the falling rock.
    {.Type = ProjectileType::CatakillerBomb,
     .Model = "CatakillerProjectile",
     .Impact = &IVfxProvider::CatakillerImpact,
     .ImpactScale = 1.3f,
     .Arc = 0.45f,
     .IsTurned = false,
     .Bank = SoundBank::Catapult,
     .Sounds = "AttackSounds",
     .Clip = 2,
     .LaunchSounds = "AttackSounds",
     .LaunchClip = 1},
    {.Type = ProjectileType::Sorceress,
     .Model = "MagicBolt",
     .Impact = &IVfxProvider::SorceressImpact,
     .ImpactScale = 1.3f,
     .Arc = 0.08f,
     .Bank = SoundBank::Sorceress,
     .Sounds = "MagicContact",
     .MoreSounds = "MagicBurn",
     .LaunchSounds = "AttackSounds",
     .Trail = &IVfxProvider::SorceressProjectile},
    {ProjectileType::Mortar, "MortarBomb", bomb, 1, 0.7f, false, SoundBank::Mortar, "ProjectileDamageSounds",
     BattleSounds::Any, nullptr, true},
    {ProjectileType::MidLevelMortar, "MortarBomb_14Thru17", bomb, 1.15f, 0.7f, false, SoundBank::Mortar,
     "ProjectileDamageSounds", BattleSounds::Any, nullptr, true},
    {ProjectileType::HighLevelMortar, "MortarBomb_18Thru20", bomb, 1.3f, 0.7f, false, SoundBank::Mortar,
     "ProjectileDamageSounds", BattleSounds::Any, nullptr, true},
    {ProjectileType::BarrelRocketSingle, "RocketProjectile", rocket, 1, 0.35f, true, SoundBank::BarrelRocket},
    {ProjectileType::BarrelRocketQuad, "RocketProjectile_02", rocket, 1.2f, 0.35f, true,
     SoundBank::BarrelRocket},
    {ProjectileType::BarrelRocketMagic, "RocketProjectile_03", rocket, 1.4f, 0.35f, true,
     SoundBank::BarrelRocket},
};

const ProjectileLooks& LooksOf(ProjectileType type) {
    const auto* found = std::find_if(std::begin(projectileLooks), std::end(projectileLooks),
                                     [type](const auto& one) { return one.Type == type; });
    return found == std::end(projectileLooks) ? projectileLooks[0] : *found;
}

} // namespace

QVector3D HitPoint::Position() const { return HitTransform->LocalToWorld().map(LocalPosition); }

float LaunchTime(float attackTime, float landsAt, float fireDelay) {
    constexpr float shortest = 0.1f;
    return attackTime + fireDelay < landsAt ? attackTime + fireDelay : landsAt - shortest;
}

void Projectiles::Fire(Shot shot) {
    if (!shot.From.HitTransform || !shot.To.HitTransform) return;
    const QVector3D from = shot.From.Position(), to = shot.To.Position();
    const ProjectileLooks& looks = LooksOf(shot.Type);
    std::shared_ptr<LoopingSound> fuse;
    if (looks.Bank == SoundBank::Mortar) {
        fuse = std::make_shared<LoopingSound>(_stage.Sounds, looks.Bank, "ProjectileTravelSounds", 0.f, 0.f,
                                              false);
        fuse->SetAudible(true);
    }
    _flying.push_back({std::move(shot), &looks, nullptr, from, to, std::move(fuse), nullptr});
}

void Projectiles::HoldBack(const SceneObject& shooter) {
    std::erase_if(_flying, [&shooter](const Flying& flying) {
        return flying.Object.IsEmpty() && flying.Shot.From.HitTransform.Get() == &shooter;
    });
}

void Projectiles::Show(float battleTime) {
    // Whoever aimed at something that has gone meanwhile does not shoot.
    std::erase_if(_flying, [&](const Flying& flying) {
        const Shot& shot = flying.Shot;
        const bool isThere = shot.To.HitTransform && (!shot.Target || _stage.IsStanding(*shot.Target));
        return flying.Object.IsEmpty() && battleTime >= shot.LaunchAt && !isThere;
    });
    for (Flying& flying : _flying)
        if (battleTime >= flying.Shot.LaunchAt) Move(flying, battleTime);
    // What a landing starts may fire again.
    std::vector<Flying> landed;
    std::erase_if(_flying, [&](const Flying& flying) {
        if (battleTime < flying.Shot.LandsAt) return false;
        landed.push_back(flying);
        return true;
    });
    for (const Flying& flying : landed) Land(flying);
}

void Projectiles::Move(Flying& flying, float battleTime) {
    const Shot& shot = flying.Shot;
    const bool isNew = flying.Object.IsEmpty();
    if (isNew) {
        SceneObject& object = _stage.Ground.AddChild("Projectile");
        Figure& figure = object.Add<Figure>(flying.Looks->Model, _stage.Models, _stage.Visuals, 1, shot.Skin);
        figure.SetTrigger("Run");
        SceneObject& shadow = object.AddChild("Shadow");
        shadow.Add<Figure>("ProjectileShadow", _stage.Models, _stage.Visuals).SetTint({1, 1, 1, 0.35f});
        shadow.Add<SimpleProjectileShadow>(_stage.Ground.Position().y() + 0.4f);
        flying.Object = object;
        Launch(flying);
    }
    if (!flying.Object) return;
    // Both ends move: the ground may be turned, and troops walk.
    if (shot.From.HitTransform) flying.From = shot.From.Position();
    if (shot.To.HitTransform) flying.To = shot.To.Position();
    const float share =
        std::clamp((battleTime - shot.LaunchAt) / std::max(shot.LandsAt - shot.LaunchAt, 0.01f), 0.f, 1.f);
    const QVector3D way = flying.To - flying.From;
    const float arc = 4 * flying.Looks->Arc * way.length();
    flying.Object->SetPosition(flying.From + way * share + QVector3D(0, arc * share * (1 - share), 0));
    const QVector3D heading = way + QVector3D(0, arc * (1 - 2 * share), 0);
    if ((isNew || flying.Looks->IsTurned) && !heading.isNull())
        flying.Object->SetRotation(QQuaternion::fromDirection(heading.normalized(), {0, 1, 0}));
}

void Projectiles::Launch(Flying& flying) {
    const ProjectileLooks& looks = *flying.Looks;
    if (looks.LaunchSounds)
        _stage.Sounds.Play(looks.Bank, looks.LaunchSounds, flying.From, 0.2f, looks.LaunchClip);
    if (flying.Shot.Gun) _stage.Sounds.Play(*flying.Shot.Gun, "ProjectileLaunchSounds", {}, 0, 0);
    if (looks.Flash) _stage.Play((_stage.Vfx.*looks.Flash)(), flying.Shot.From, 0.5f);
    if (!looks.Trail) return;
    flying.Trail =
        std::make_shared<HeldEffect>(*flying.Object, _stage.Objects, "Projectiles.Launch()",
                                     [&vfx = _stage.Vfx, trail = looks.Trail] { return (vfx.*trail)(); });
    flying.Trail->Play();
}

void Projectiles::Land(const Flying& flying) {
    const ProjectileLooks& looks = *flying.Looks;
    if (flying.Object) flying.Object->Destroy();
    if (flying.Shot.To.HitTransform)
        _stage.Play((_stage.Vfx.*looks.Impact)(), flying.Shot.To, looks.ImpactScale);
    else
        _stage.Play((_stage.Vfx.*looks.Impact)(),
                    _stage.Ground.Rotation().conjugated().rotatedVector(flying.To - _stage.Ground.Position()),
                    looks.ImpactScale);
    // A mortar's bomb is heard everywhere.
    const BattleSounds::Place place = looks.IsHeavy ? BattleSounds::Place() : flying.To;
    if (looks.Bank != SoundBank::Count)
        _stage.Sounds.Play(looks.Bank, looks.Sounds, place, 0.05f, looks.Clip);
    if (looks.MoreSounds) _stage.Sounds.Play(looks.Bank, looks.MoreSounds, flying.To, 0);
    if (looks.IsHeavy) _stage.Camera->ShakeCamera();
    OnLanded.Raise(flying.Shot);
}

void Projectiles::Clear() {
    for (const Flying& flying : _flying)
        if (flying.Object) flying.Object->Destroy();
    _flying.clear();
}

} // namespace Palvo

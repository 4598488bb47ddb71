#include "modules/base/battle/views/BattleViews.h"

#include "api/records/base/ParcelBuilding.h"
#include "battle/IBattle.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "engine/models/ModelRecipe.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Scene.h"
#include "foundation/contracts/ITextProvider.h"
#include "modules/base/battle/BattleFrame.h"
#include "modules/base/battle/IBattlePositioner.h"
#include "modules/base/battle/views/FreeGround.h"
#include "modules/base/contracts/IBaseBuildingController.h"
#include "modules/base/contracts/IBaseViewer.h"
#include "world/IModels.h"
#include "world/ParticleEffect.h"
#include "world/WorldObjects.h"

#include <algorithm>
#include <cmath>
#include <set>

namespace Palvo {

using namespace Battle;

namespace {

constexpr float timeToLeave = 2; // of what still stands at the end

// Half of the way to a colour.
Color Mix(const Color& color) { return {(1 + color.R) / 2, (1 + color.G) / 2, (1 + color.B) / 2, 1}; }

} // namespace

BattleViews::~BattleViews() {
    if (_stage) End();
}

void BattleViews::Begin(const BattleFrame& frame) {
    if (!_stage) {
        _stage = std::make_unique<BattleStage>(_services);
        _stage->FindHitPoint = [this](const IBattleEntry& entry, const QVector3D& from) {
            return FindHitPoint(entry, from);
        };
        _stage->IsStanding = [this](const IBattleEntry& entry) {
            const auto building = _buildingsByEntry.find(&entry);
            return building == _buildingsByEntry.end() ||
                   (building->second && building->second->IsStanding());
        };
        _stage->SetOnFire = [this](const IBattleEntry& entry) {
            const auto found = _buildingsByEntry.find(&entry);
            if (found != _buildingsByEntry.end() && found->second) found->second->SetOnFire();
        };
        _spells = std::make_unique<BattleSpells>(*_stage);
        _stage->FreezeColor = Mix(ParseColor("#00B7FF"));
        _services.Texts.GetText("FreezeColor")
            .Then(this, [this](const std::string& text) { _stage->FreezeColor = Mix(ParseColor(text)); })
            .Catch(this, [](const std::exception&) {}); // it stays the usual one
    }
    End();
    for (const SceneRef<BattleBuildingController>& building : std::exchange(_buildings, {}))
        if (building) {
            building->Restore();
            building->Destroy();
        }
    for (const BattleSnapshot::Building& building : frame.Snapshot.Buildings) {
        const GridPosition tile = building.Entry->GridPosition / IBattle::TileGridSizeMultiplier;
        SceneRef<BattleBuildingController> view;
        if (IBaseBuildingController* controller = _services.BaseViewer.TryGetBaseBuildingController(tile))
            view = controller->SceneObject().Add<BattleBuildingController>(
                *_stage, *controller->ParcelBuilding(), building);
        _buildings.push_back(view);
        _buildingsByEntry.emplace(building.Entry, view);
    }
    Show(frame);
}

void BattleViews::Show(const BattleFrame& frame) {
    _positioner = &frame.Positioner;
    _stage->Marks.Clear();
    _stage->Sounds.SetPaused(frame.TimeScale == 0);
    ShowUnits(frame.Snapshot.AttackingUnits, _attackers, frame);
    ShowUnits(frame.Snapshot.DefendingUnits, _defenders, frame);
    ShowBuildings(frame);
    ShowAttacks(frame);
    _stage->Shots.Show(frame.Snapshot.CurBattleTime);
    _spells->Show(frame.Snapshot.CurBattleTime);

    for (const IBattleEntry* target : frame.FirstTargets) {
        const HitPoint point = FindHitPoint(*target, {});
        // Two on one target would look like two targets if they were not at the same height.
        const auto same = std::ranges::find_if(_crosshairs, [&point](const Crosshair& crosshair) {
            return crosshair.Target.HitTransform == point.HitTransform;
        });
        _crosshairs.push_back({same == _crosshairs.end() ? point : same->Target});
    }
    ShowSigns(frame.DeltaTime);
    SetEffectSpeed(frame.TimeScale);
}

// Smoke and sparks keep the battle's pace, also those that have just begun.
void BattleViews::SetEffectSpeed(float speed) {
    if (speed == 1 && _effectSpeed == 1) return;
    _effectSpeed = speed;
    for (ParticleEffect* effect : _stage->Ground.FindAllBelow<ParticleEffect>()) effect->SetSpeed(speed);
}

void BattleViews::ShowUnits(const std::vector<BattleSnapshot::Unit>& units, Units& views,
                            const BattleFrame& frame) {
    for (size_t i = 0; i < units.size(); ++i) {
        if (i == views.size()) {
            views.emplace_back(CreateBattleUnit(*_stage, units[i]));
            _unitsByEntry.emplace(units[i].Entry, views.back());
        }
        if (BattleUnit* view = views[i].Get()) view->Show(units[i], frame);
    }
}

void BattleViews::ShowBuildings(const BattleFrame& frame) {
    const auto& buildings = frame.Snapshot.Buildings;
    for (size_t i = 0; i < std::min(buildings.size(), _buildings.size()); ++i)
        if (BattleBuildingController* view = _buildings[i].Get()) view->Show(buildings[i], frame);
}

void BattleViews::ShowAttacks(const BattleFrame& frame) {
    for (const BattleAttack& attack : frame.Attacks) {
        const auto unit = _unitsByEntry.find(attack.Attacker);
        if (unit != _unitsByEntry.end() && unit->second) unit->second->Attack(attack, frame);
        const auto building = _buildingsByEntry.find(attack.Attacker);
        if (building != _buildingsByEntry.end() && building->second) building->second->Attack(attack, frame);
    }
}

HitPoint BattleViews::FindHitPoint(const IBattleEntry& entry, const QVector3D& from) const {
    const auto unit = _unitsByEntry.find(&entry);
    if (unit != _unitsByEntry.end()) return unit->second ? unit->second->GetHitPoint() : HitPoint();
    const auto building = _buildingsByEntry.find(&entry);
    if (building == _buildingsByEntry.end() || !building->second) return {};
    return building->second->GetHitPoint(from);
}

void BattleViews::ShowSigns(float deltaTime) {
    std::erase_if(_crosshairs, [&](Crosshair& crosshair) {
        crosshair.Seconds += deltaTime;
        if (crosshair.Seconds >= 1 || !crosshair.Target.HitTransform) return true;
        const SceneObject& target = *crosshair.Target.HitTransform;
        const QVector3D place = target.LocalPosition() + QVector3D(0, crosshair.Target.LocalPosition.y(), 0);
        _stage->Marks.AddSign("BattleCrosshair", place, 1.3f, {1, 0.35f, 0.3f, 1 - crosshair.Seconds}, true);
        return false;
    });
    std::erase_if(_deploymentRings, [&](DeploymentRing& ring) {
        ring.Seconds += deltaTime;
        const float strength = 1 - 1.1f * ring.Seconds;
        if (strength <= 0) return true;
        // As wide as two cells when it is gone.
        _stage->Marks.AddSign("DeploymentRing", ring.Place, 3 * 0.7f * ring.Seconds, {1, 1, 1, strength});
        return false;
    });

    constexpr float fadeTime = 0.5f;
    _outlineStrength = _isOutlined ? 1 : std::max(0.f, _outlineStrength - deltaTime / fadeTime);
    if (_outlineStrength == 0) return PutOutLight();
    if (!_freeGround) LightFreeGround();
    _outlineSeconds += deltaTime;
    const float pulse = 0.5f + 0.5f * std::sin(5 * _outlineSeconds);
    if (_freeGround) _freeGround->SetTint({1, 0.976f, 0.7f, (0.75f + 0.24f * pulse) * _outlineStrength});
}

// All of it where nobody builds: not on the buildings, nor beside them.
void BattleViews::LightFreeGround() {
    const auto* outlines = _services.BaseViewer.GridOutlines();
    if (!outlines) return;
    std::set<GridPosition> closed;
    for (IBaseBuildingController* building : _services.BaseViewer.BaseBuildingControllers()) {
        const GridPosition corner = building->ParcelBuilding()->GridPos();
        const auto size = int32_t(building->ParcelBuilding()->BuildingSize);
        for (int32_t x = -1; x <= size; ++x)
            for (int32_t y = -1; y <= size; ++y) closed.insert(corner + GridPosition(x, y));
    }
    const int32_t border = _services.BaseViewer.GridBorderBuffer();
    SceneObject& light = _stage->Ground.AddChild("FreeGround");
    light.SetLocalPosition((*outlines->Find({0, 0}))->LocalPosition() + QVector3D(0, 0.15f, 0));
    _freeGround = light.Add<MeshRenderer>(
        LightOn({-border, -border}, _services.BaseViewer.MaxGridPosition().X, closed), _services.Visuals);
    _freeGround->SetCastsShadow(false);
}

void BattleViews::PutOutLight() {
    if (_freeGround) _freeGround->Object().DestroyNow();
}

void BattleViews::AddSpell(const BattleSpellEntry& spell, const SpellLevelStat& figures) {
    try {
        _spells->Add(spell, figures, _positioner->GetBattlePosition(spell.PlacedAt));
    } catch (const std::exception& error) {
        Log::Exception(error, "BattleViews.AddSpell()");
    }
}

void BattleViews::AddSummoningTree(Cell cell, float) {
    const QVector3D place = _positioner->GetBattlePosition(cell);
    SceneObject& tree = _stage->Ground.AddChild("BattleSummoningTree");
    tree.SetLocalPosition(place);
    _stage->Objects.AddModel(tree, "SummoningStumpBattle");
    _stage->Play(_stage->Vfx.TroopDeath(TroopTypeEnum::Archer), place, 3); // it comes in a cloud
    _trees.emplace_back(tree);
}

void BattleViews::ShowDeploymentRing(GridPosition tile) {
    const auto* outlines = _services.BaseViewer.GridOutlines();
    SceneObject* const* outline = outlines ? outlines->Find(tile) : nullptr;
    if (outline) _deploymentRings.push_back({(*outline)->LocalPosition() + QVector3D(0, 0.2f, 0)});
}

void BattleViews::End() {
    for (Units* units : {&_attackers, &_defenders}) {
        for (const SceneRef<BattleUnit>& unit : *units)
            if (unit) {
                SendAway(unit->Object());
                unit->Destroy(); // its sounds end now
            }
        units->clear();
    }
    for (const SceneRef<BattleBuildingController>& building : _buildings)
        if (building) building->EndCollapse();
    for (const SceneRef<SceneObject>& tree : std::exchange(_trees, {}))
        if (tree) SendAway(*tree);
    _unitsByEntry.clear();
    _buildingsByEntry.clear();
    _crosshairs.clear();
    _deploymentRings.clear();
    PutOutLight();
    _isOutlined = false;
    SetEffectSpeed(1);
    _spells->Clear();
    _stage->Shots.Clear();
    _stage->Marks.Clear();
}

// It shrinks until it is gone.
void BattleViews::SendAway(SceneObject& object) {
    object.Destroy(timeToLeave);
    const double end = object.OwnScene().Loop().Time() + timeToLeave;
    _services.Timers.While(this, [leaving = SceneRef<SceneObject>(object), end] {
        if (!leaving) return false;
        const auto left = float(end - leaving->OwnScene().Loop().Time());
        leaving->SetLocalScale(QVector3D(1, 1, 1) * std::max(0.f, left / timeToLeave));
        return true;
    });
}

} // namespace Palvo

#pragma once

#include "core/Owner.h"
#include "modules/base/battle/IBattleViews.h"
#include "modules/base/battle/views/BattleBuildingController.h"
#include "modules/base/battle/views/BattleSpells.h"
#include "modules/base/battle/views/BattleStage.h"
#include "modules/base/battle/views/BattleUnit.h"

#include <memory>
#include <unordered_map>
#include <vector>

namespace Palvo {

class IBattlePositioner;
class MeshRenderer;

// Everything of a battle that stands on the ground of the base.
class BattleViews final : public IBattleViews, private Owner {
public:
    explicit BattleViews(BattleViewServices& services) : _services(services) {}
    ~BattleViews() override;

    void Begin(const BattleFrame& frame) override;
    void Show(const BattleFrame& frame) override;
    void AddSpell(const Battle::BattleSpellEntry& spell, const SpellLevelStat& figures) override;
    void AddSummoningTree(Battle::Cell cell, float atTime) override;
    void End() override;

    void SetOutlined(bool isOutlined) override { _isOutlined = isOutlined; }
    void ShowDeploymentRing(GridPosition tile) override;

    Projectiles& Shots() { return _stage->Shots; } // from the first battle on

private:
    using Units = std::vector<SceneRef<BattleUnit>>;
    struct Crosshair {
        HitPoint Target;
        float Seconds = 0;
    };
    struct DeploymentRing {
        QVector3D Place;
        float Seconds = 0;
    };

    void ShowUnits(const std::vector<Battle::BattleSnapshot::Unit>& units, Units& views,
                   const BattleFrame& frame);
    void ShowBuildings(const BattleFrame& frame);
    void ShowAttacks(const BattleFrame& frame);
    void LightFreeGround();
    void PutOutLight();
    void ShowSigns(float deltaTime);
    void SetEffectSpeed(float speed);
    void SendAway(SceneObject& object);
    HitPoint FindHitPoint(const Battle::IBattleEntry& entry, const QVector3D& from) const;

    BattleViewServices& _services;
    std::unique_ptr<BattleStage> _stage; // from the first battle on
    std::unique_ptr<BattleSpells> _spells;
    IBattlePositioner* _positioner = nullptr;

    Units _attackers, _defenders;
    std::unordered_map<const Battle::IBattleEntry*, SceneRef<BattleUnit>> _unitsByEntry;
    std::vector<SceneRef<BattleBuildingController>> _buildings;
    std::unordered_map<const Battle::IBattleEntry*, SceneRef<BattleBuildingController>> _buildingsByEntry;
    std::vector<SceneRef<SceneObject>> _trees;

    std::vector<Crosshair> _crosshairs;
    std::vector<DeploymentRing> _deploymentRings;
    SceneRef<MeshRenderer> _freeGround; // while an attacker chooses where to begin
    bool _isOutlined = false;
    float _outlineStrength = 0;
    float _outlineSeconds = 0;
    float _effectSpeed = 1;
};

} // namespace Palvo

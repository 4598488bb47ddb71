#pragma once

#include "engine/scene/SceneRef.h"
#include "modules/base/battle/BattleFrame.h"
#include "modules/base/battle/IBattleViews.h"

#include <vector>

namespace Palvo {

class IBaseViewer;
class SceneObject;
class WorldObjects;

// Boxes for troops, and nothing where a building stood.
class PlainBattleViews final : public IBattleViews {
public:
    PlainBattleViews(IBaseViewer& baseViewer, WorldObjects& worldObjects)
        : _baseViewer(baseViewer), _worldObjects(worldObjects) {}

    void Begin(const BattleFrame& frame) override { Show(frame); }
    void Show(const BattleFrame& frame) override;
    void AddSpell(SpellTypeEnum, Battle::Cell, float) override {}
    void AddSummoningTree(Battle::Cell, float) override {}
    void End() override;
    void SetOutlined(bool) override {}
    void ShowDeploymentRing(GridPosition) override {}

private:
    using Boxes = std::vector<SceneRef<SceneObject>>;
    void ShowUnits(const std::vector<Battle::BattleSnapshot::Unit>& units, Boxes& boxes,
                   IBattlePositioner& positioner);

    IBaseViewer& _baseViewer;
    WorldObjects& _worldObjects;
    Boxes _attackers, _defenders;
};

} // namespace Palvo

#include "modules/base/battle/PlainBattleViews.h"

#include "battle/IBattle.h"
#include "engine/scene/SceneObject.h"
#include "modules/base/battle/IBattlePositioner.h"
#include "modules/base/contracts/IBaseBuildingController.h"
#include "modules/base/contracts/IBaseViewer.h"
#include "modules/world/WorldObjects.h"

namespace Palvo {

using namespace Battle;

void PlainBattleViews::Show(const BattleFrame& frame) {
    ShowUnits(frame.Snapshot.AttackingUnits, _attackers, frame.Positioner);
    ShowUnits(frame.Snapshot.DefendingUnits, _defenders, frame.Positioner);
    for (const BattleSnapshot::Building& building : frame.Snapshot.Buildings) {
        if (building.CurHealth > 0) continue;
        const GridPosition tile = building.Entry->GridPosition / IBattle::TileGridSizeMultiplier;
        if (IBaseBuildingController* controller = _baseViewer.TryGetBaseBuildingController(tile))
            controller->SceneObject().SetActive(false);
    }
}

void PlainBattleViews::ShowUnits(const std::vector<BattleSnapshot::Unit>& units, Boxes& boxes,
                                 IBattlePositioner& positioner) {
    for (size_t i = 0; i < units.size(); ++i) {
        if (i == boxes.size()) {
            SceneObject& box = _baseViewer.Ground()->AddChild("BattleUnit");
            _worldObjects.AddCube(box).SetLocalScale({0.2f, 0.4f, 0.2f});
            boxes.push_back(box);
        }
        SceneObject* box = boxes[i].Get();
        if (!box) continue;
        if (units[i].CurHealth <= 0) {
            box->Destroy();
            continue;
        }
        box->SetLocalPosition(positioner.GetBattleUnitPosition(*units[i].Entry));
        box->SetLocalRotation(positioner.GetBattleUnitRotation(*units[i].Entry));
    }
}

void PlainBattleViews::End() {
    for (Boxes* boxes : {&_attackers, &_defenders}) {
        for (const auto& box : *boxes)
            if (box) box->Destroy(2);
        boxes->clear();
    }
}

} // namespace Palvo

#pragma once

#include "core/GridPosition.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "protocol/enumerations/Buildings.h"

#include <vector>

namespace Palvo {

class IBaseViewer;
class MaterialFloatPropertyAnimationEvaluator;
class WorldObjects;
struct RecalculateWallsSignal;

// Joins a wall to the walls beside it. Of two neighbours the lower one draws the piece between them, or the
// one that came first.
class WallCreator final : public Component {
public:
    WallCreator(GridPosition wallPosition, IBaseViewer& baseViewer, WorldObjects& objects,
                RecalculateWallsSignal& recalculateWallsSignal);

    GridPosition CurrentGridPosition;
    const std::vector<GridPosition>& WallCreationPositions() const { return _wallCreationPositions; }

    void SetLook(int32_t wallLevel, BuildingSkinEnum skin);
    // Draws its pieces again if something changed at the cell or beside it.
    void RecalculateSelfWalls(GridPosition gridPos);
    // The pieces pulse with their wall while it is selected.
    void SetSelected(MaterialFloatPropertyAnimationEvaluator* parentsAnimator);

protected:
    void OnDestroy() override;

private:
    WallCreator* Beside(GridPosition neighbour) const;
    bool DrawsTowards(GridPosition neighbour) const;
    void DestroyPieces();
    void PlaceWallNeighbor(GridPosition neighbour);
    void PlayerSelectedVfx();

    IBaseViewer& _baseViewer;
    WorldObjects& _objects;
    int32_t _wallLevel = 0;
    BuildingSkinEnum _skin{};
    std::vector<GridPosition> _wallCreationPositions;
    std::vector<SceneRef<SceneObject>> _wallCreations;
    std::vector<SceneRef<SceneObject>> _piecesOfNeighbours; // that lead here
    SceneRef<MaterialFloatPropertyAnimationEvaluator> _parentsAnimator;
};

} // namespace Palvo

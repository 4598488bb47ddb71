#pragma once

#include "core/GridPosition.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "protocol/enumerations/Buildings.h"

#include <unordered_map>
#include <vector>

namespace Palvo {

class IBaseViewer;
class MaterialFloatPropertyAnimationEvaluator;
class WorldObjects;
struct RecalculateWallsSignal;
class WallCreator;

// All walls by their cells. While one is dragged over another, two stand on a cell.
struct WallsByCell : std::unordered_multimap<GridPosition, WallCreator*> {};

// Joins a wall to the walls beside it. Of two neighbours the lower one draws the piece between them, or the
// one that came first.
class WallCreator final : public Component {
public:
    WallCreator(GridPosition wallPosition, IBaseViewer& baseViewer, WorldObjects& objects, WallsByCell& walls,
                RecalculateWallsSignal& recalculateWallsSignal);

    const std::vector<GridPosition>& WallCreationPositions() const { return _wallCreationPositions; }

    void MoveTo(GridPosition cell);
    void SetLook(int32_t wallLevel, BuildingSkinEnum skin);
    // Draws its pieces again if something changed at the cell or beside it.
    void RecalculateSelfWalls(GridPosition gridPos);
    // The pieces pulse with their wall while it is selected.
    void SetSelected(MaterialFloatPropertyAnimationEvaluator* parentsAnimator);

protected:
    void OnDestroy() override;

private:
    WallCreator* Beside(GridPosition neighbour) const;
    void LeaveCell();
    bool DrawsTowards(GridPosition neighbour) const;
    void DestroyPieces();
    void PlaceWallNeighbor(GridPosition neighbour);
    void PlayerSelectedVfx();

    IBaseViewer& _baseViewer;
    WorldObjects& _objects;
    WallsByCell& _walls;
    GridPosition _currentGridPosition;
    int32_t _wallLevel = 0;
    BuildingSkinEnum _skin{};
    std::vector<GridPosition> _wallCreationPositions;
    std::vector<SceneRef<SceneObject>> _wallCreations;
    std::vector<SceneRef<SceneObject>> _piecesOfNeighbours; // that lead here
    SceneRef<MaterialFloatPropertyAnimationEvaluator> _parentsAnimator;
};

} // namespace Palvo

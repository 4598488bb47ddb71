/*
 * Draws the pieces between a wall and the four cells beside it, with one piece for each pair. The
 * creators find each other through a shared map of cells and compare levels and lists of drawn
 * cells to settle who draws. A signal near a wall makes it compare the cells it should draw
 * towards with those it has, and rebuild on a difference. Each piece is also noted at the wall it
 * leads to, which destroys it when it goes itself.
 */
#include "modules/base/buildings/walls/WallCreator.h"

#include "engine/render/MeshRenderer.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/contracts/IBaseViewer.h"
#include "world/MaterialFloatProperty.h"
#include "world/WorldObjects.h"

#include <algorithm>

namespace Palvo {

WallCreator::WallCreator(GridPosition wallPosition, IBaseViewer& baseViewer, WorldObjects& objects,
                         WallsByCell& walls, RecalculateWallsSignal& recalculateWallsSignal)
    : _baseViewer(baseViewer), _objects(objects), _walls(walls), _currentGridPosition(wallPosition) {
    // The map holds plain pointers, so OnDestroy has to take this entry out again.
    _walls.emplace(wallPosition, this);
    recalculateWallsSignal.Subscribe(this, &WallCreator::RecalculateSelfWalls);
}

void WallCreator::MoveTo(GridPosition cell) {
    // Must run before the cell changes, because it looks for the entry under the old one.
    LeaveCell();
    _currentGridPosition = cell;
    _walls.emplace(cell, this);
}

void WallCreator::LeaveCell() {
    const auto [first, end] = _walls.equal_range(_currentGridPosition);
    // Erasing by cell would also drop another wall that is standing there, so only the own entry
    // is sought.
    const auto own = std::find_if(first, end, [this](const auto& wall) { return wall.second == this; });
    if (own != end) _walls.erase(own);
}

void WallCreator::SetLook(int32_t wallLevel, BuildingSkinEnum skin) {
    if (_wallLevel == wallLevel && _skin == skin) return;
    _wallLevel = wallLevel;
    _skin = skin;
    // This also empties the list of cells, so the next recalculation builds anew.
    DestroyPieces();
}

void WallCreator::DestroyPieces() {
    for (const SceneRef<SceneObject>& piece : _wallCreations)
        if (piece) piece->DestroyNow();
    _wallCreations.clear();
    _wallCreationPositions.clear();
}

void WallCreator::RecalculateSelfWalls(GridPosition gridPos) {
    // Itself and the four beside it.
    if (gridPos.Distance(_currentGridPosition) > 1.2f) return;
    // The steps have a fixed order, so the lists can be compared directly below.
    std::vector<GridPosition> neighbours;
    for (const GridPosition step :
         {GridPosition(-1, 0), GridPosition(1, 0), GridPosition(0, 1), GridPosition(0, -1)})
        if (DrawsTowards(_currentGridPosition + step)) neighbours.push_back(_currentGridPosition + step);
    // A removed neighbour destroys the piece that led to it but leaves its cell in the list here.
    // If a new wall takes that cell, the lists are equal although the piece is gone, and only this
    // check brings it back.
    const bool isWhole = std::all_of(_wallCreations.begin(), _wallCreations.end(),
                                     [](const SceneRef<SceneObject>& piece) { return bool(piece); });
    if (isWhole && neighbours == _wallCreationPositions) return;
    DestroyPieces();
    _wallCreationPositions = neighbours;
    for (const GridPosition neighbour : neighbours) PlaceWallNeighbor(neighbour);
    // Fresh pieces know nothing of a selection that is already running.
    PlayerSelectedVfx();
}

void WallCreator::OnDestroy() {
    LeaveCell();
    for (const SceneRef<SceneObject>& piece : _piecesOfNeighbours)
        if (piece) piece->DestroyNow();
}

WallCreator* WallCreator::Beside(GridPosition neighbour) const {
    const auto wall = _walls.find(neighbour);
    return wall == _walls.end() ? nullptr : wall->second;
}

// Level 2 beside level 3 draws, and the 3 does not. Between two of level 3, the first to
// recalculate lists the other's cell, and the other finds itself there and holds back.
bool WallCreator::DrawsTowards(GridPosition neighbour) const {
    const WallCreator* other = Beside(neighbour);
    if (!other || other->_wallLevel < _wallLevel) return false;
    const std::vector<GridPosition>& drawn = other->WallCreationPositions();
    return std::find(drawn.begin(), drawn.end(), _currentGridPosition) == drawn.end();
}

void WallCreator::PlaceWallNeighbor(GridPosition neighbour) {
    SceneObject* piece = _objects.AddModel(Object(), "WallSide", _wallLevel, _skin);
    if (!piece) return; // the wall stands without
    if (auto* look = piece->Find<MeshRenderer>()) look->SetOneOfMany();
    const GridPosition step = neighbour - _currentGridPosition;
    // Half a cell, taken from the first outline, puts the piece midway between the posts. There
    // must be at least one outline.
    const float half = _baseViewer.GridOutlines()->begin()->second->LocalScale().x() / 2;
    piece->SetLocalPosition({float(step.X) * half, 0.1f, float(step.Y) * half});
    if (step.Y != 0) piece->SetLocalRotation(QQuaternion::fromEulerAngles(0, 90, 0));
    _wallCreations.emplace_back(piece);
    // Not null here, since DrawsTowards has just found a wall on that cell.
    std::vector<SceneRef<SceneObject>>& leadingThere = Beside(neighbour)->_piecesOfNeighbours;
    // Drops references to destroyed pieces, or the list would grow with every redraw.
    std::erase_if(leadingThere, [](const SceneRef<SceneObject>& other) { return !other; });
    leadingThere.emplace_back(piece);
}

void WallCreator::SetSelected(MaterialFloatPropertyAnimationEvaluator* parentsAnimator) {
    _parentsAnimator = parentsAnimator;
    PlayerSelectedVfx();
}

void WallCreator::PlayerSelectedVfx() {
    for (const SceneRef<SceneObject>& piece : _wallCreations) {
        if (!piece) continue;
        auto* evaluator = piece->Find<MaterialFloatPropertyAnimationEvaluator>();
        if (_parentsAnimator) {
            if (!evaluator) evaluator = &piece->Add<MaterialFloatPropertyAnimationEvaluator>();
            // Starts at the post's current progress, so that a piece added halfway through keeps
            // time with it.
            evaluator->Animate(_parentsAnimator->PercentComplete());
        } else if (evaluator) {
            evaluator->StopAnimation();
        }
        piece->SetLayerOfAll(_parentsAnimator ? SceneLayer::AboveGround : SceneLayer::Default);
    }
}

} // namespace Palvo

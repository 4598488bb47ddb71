#include "modules/base/battle/replay/FightCamera.h"

#include "battle/IBattle.h"
#include "core/ITime.h"
#include "modules/base/contracts/IBaseViewer.h"
#include "modules/base/view/BaseViewCamera.h"

#include <algorithm>
#include <vector>

namespace Palvo {
namespace {

constexpr float Haste = 0.8f; // the share of the way that a second would cover

int32_t Median(std::vector<int32_t>& values) {
    const auto middle = values.begin() + ptrdiff_t(values.size() / 2);
    std::nth_element(values.begin(), middle, values.end());
    return *middle;
}

} // namespace

void FightCamera::Follow(const Battle::IBattle& battle) {
    if (_camera.IsPanning || _camera.IsZooming || _camera.IsRotating) _isFollowing = false;
    if (!_isFollowing) return;
    std::vector<int32_t> x, y;
    for (const auto& unit : battle.AttackingUnits()) {
        if (!unit->IsAlive()) continue;
        x.push_back(unit->GridPosition.X);
        y.push_back(unit->GridPosition.Y);
    }
    if (x.empty()) return;
    const GridPosition tile = GridPosition(Median(x), Median(y)) / Battle::IBattle::TileGridSizeMultiplier;
    const Vector3 fight = _baseViewer.WorldPosFromGridPos(tile);
    const QVector3D eye = _camera.Object().Position();
    const QVector3D way(fight.X - eye.x(), 0, fight.Z - eye.z());
    _camera.MoveTo(eye + way * std::min(_time.DeltaTime() * Haste, 1.0f), 0);
}

} // namespace Palvo

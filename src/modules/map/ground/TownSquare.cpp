#include "modules/map/ground/TownSquare.h"

#include "engine/models/MeshGeometry.h"
#include "engine/render/InstanceRenderer.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/VisualSet.h"
#include "engine/scene/SceneObject.h"
#include "modules/map/ground/FlatShadow.h"
#include "modules/map/ground/Painter.h"

#include <algorithm>

namespace Palvo {
namespace {

constexpr float nearby = 75;        // units from the player: further away nothing hides them
constexpr float mostFading = 0.85f; // of a tree
constexpr float deepest = 0.67f;    // that a house sinks: then nothing of it is left

void Show(MeshRenderer* renderer, bool isShown) {
    if (renderer && renderer->Object().IsActive() != isShown) renderer->Object().SetActive(isShown);
}

} // namespace

TownSquare::TownSquare(TileSquare square, VisualSet& visuals)
    : _square(std::move(square)), _visuals(visuals), _common(Object().Add<InstanceRenderer>(visuals)) {
    const auto& [low, high] = _square.Bounds;
    _common.Bounds = _square.Bounds;
    _common.StandsStill = true;
    _middle = {(low[0] + high[0]) / 2, 0, (low[2] + high[2]) / 2};
    _reach = std::max(high[0] - low[0], high[2] - low[2]) * 0.71f;
    // Those of one kind follow each other, which is quicker to draw.
    std::ranges::sort(_square.Things, {}, [](const TileThing& thing) {
        return std::pair(thing.IsOnlyOne, thing.Model.Shape.get());
    });
    for (const TileThing& thing : _square.Things) {
        if (!thing.IsOnlyOne) {
            _common.Instances.push_back({thing.Model.Shape, thing.Place, thing.Tint});
            continue;
        }
        _single.push_back(AddStanding(thing.Model.Shape)); // its height follows the camera
        _single.back()->Object().SetLocalPosition(thing.Place.Position());
    }
    _shadows = AddStanding(_square.Shadows);
    if (_shadows) _shadows->SetTint(ShadowTint);
    _singlesFromAfar = AddStanding(_square.Singles);
    if (_singlesFromAfar) _singlesFromAfar->Object().SetActive(false);
}

MeshRenderer* TownSquare::AddStanding(const std::shared_ptr<const Mesh>& mesh) {
    if (!mesh) return nullptr;
    auto& renderer = Object().AddChild("Shape").Add<MeshRenderer>(mesh, _visuals);
    renderer.SetCastsShadow(false);
    renderer.SetStandsStill();
    return &renderer;
}

// With the camera of this frame: a scene of its own may have ended since the updates.
void TownSquare::LateUpdate() {
    const Camera* camera = _visuals.MainCamera();
    if (!camera) return;
    const std::shared_ptr<const PlayerSight> now = PlayerSight::Of(*camera);
    if (now == _sight || (_sight && *now == *_sight)) return;
    _sight = now;
    const PlayerSight& sight = *now;
    const QVector3D middle = Object().Position() + _middle;
    const float distance = sight.DistanceFromEye(middle), farAway = sight.FarAway();
    const bool isAllNear = distance + _reach < farAway;
    const bool isAllFar = distance - _reach > farAway;
    const bool isKnown = (isAllNear && _isAllNear) || (isAllFar && _isAllFar);
    _isAllNear = isAllNear;
    _isAllFar = isAllFar;
    if (!isKnown) ShowShapes(sight);
    // Once more after it was near, so that all of it stands as it should.
    const bool isNear = sight.DistanceFromPlayer(middle) - _reach < nearby;
    if (std::exchange(_isNear, isNear) || isNear) ShowNear(sight);
    Show(_shadows, !isAllFar);
}

void TownSquare::ShowShapes(const PlayerSight& sight) {
    Show(_singlesFromAfar, _isAllFar);
    for (MeshRenderer* house : _single) Show(house, !_isAllFar);
    const QVector3D origin = Object().Position();
    const std::shared_ptr<const Mesh> none;
    bool hasChanged = false;
    for (size_t i = 0; i < _common.Instances.size(); ++i) {
        const TileThing& thing = _square.Things[i];
        const StandingModel& model = thing.Model;
        const bool isFar = sight.DistanceFromEye(origin + thing.Place.Position()) > sight.FarAway();
        const std::shared_ptr<const Mesh>& wanted = !isFar             ? model.Shape
                                                    : model.IsOnlyNear ? none
                                                    : model.FromAfar   ? model.FromAfar
                                                                       : model.Shape;
        std::shared_ptr<const Mesh>& shown = _common.Instances[i].Shape;
        if (shown == wanted) continue;
        shown = wanted;
        hasChanged = true;
    }
    if (hasChanged) _common.NoteChange();
}

void TownSquare::ShowNear(const PlayerSight& sight) {
    const QVector3D origin = Object().Position();
    bool hasChanged = false;
    std::vector<size_t> sunken;
    for (size_t i = 0; i < _square.Things.size(); ++i) {
        const TileThing& thing = _square.Things[i];
        if (thing.Height <= 0 && !thing.IsYard) continue; // a shadow
        const QVector3D foot = origin + thing.Place.Position();
        float fading = thing.IsYard ? 0
                                    : sight.Fading(foot, thing.Arm, thing.OtherArm, thing.Height,
                                                   thing.IsHouse ? 1 : mostFading);
        if (!thing.IsHouse)
            fading = std::max(fading, mostFading * sight.FadingOnLand(foot, thing.Arm, thing.OtherArm));
        // A house sinks into the ground: nobody wants to see its walls through its roof.
        const float height = thing.IsHouse ? -fading * thing.Height : 0;
        const float left = !thing.IsHouse ? 1 - fading : fading < deepest ? 1 : 0;
        // While half of the house still stands before it, nobody sees it go.
        if (thing.SizeOfShadow > 0 && fading > deepest / 2) sunken.push_back(i);
        if (i < _common.Instances.size()) {
            InstanceRenderer::Instance& shown = _common.Instances[i];
            hasChanged |= std::exchange(shown.Place.Rows[1][3], height) != height;
            hasChanged |= std::exchange(shown.Tint.A, left) != left;
        } else {
            MeshRenderer& shown = *_single[i - _common.Instances.size()];
            QVector3D place = thing.Place.Position();
            place.setY(height);
            if (shown.Object().LocalPosition() != place) shown.NoteMove();
            shown.Object().SetLocalPosition(place);
            shown.SetTint({1, 1, 1, left});
        }
    }
    if (hasChanged) _common.NoteChange();
    if (sunken != _sunken) ShowShadowsWithout(std::move(sunken));
}

void TownSquare::ShowShadowsWithout(std::vector<size_t> sunken) {
    _sunken = std::move(sunken);
    if (_sunken.empty()) return _shadows->SetMesh(_square.Shadows);
    const Mesh& all = *_square.Shadows;
    PackedMesh left = all.Packed ? *all.Packed : Pack(all); // with the same corners
    auto* indices = reinterpret_cast<uint32_t*>(left.Indices.data());
    for (const size_t thing : _sunken)
        std::fill_n(indices + _square.Things[thing].FirstOfShadow, _square.Things[thing].SizeOfShadow, 0);
    _shadows->SetMesh(
        std::make_shared<const Mesh>(Mesh{.Packed = std::make_shared<const PackedMesh>(std::move(left))}));
}

} // namespace Palvo

/*
 * Puts a model together from mesh instances and moves them by the clips of its recipe and by the
 * steady motion of its nodes. The constructor gathers the meshes at rest, Awake poses them once,
 * and Update then moves the clock on and poses them again. Limbs, the renderer's instances and the
 * movements of the shown clip share one order, so an index into one fits the others.
 */
#include "world/Figure.h"

#include "engine/scene/Scene.h"
#include "world/IModels.h"

#include <algorithm>
#include <cmath>

namespace Palvo {
namespace {

// The figure holds its recipe by reference, so an unknown name needs an empty recipe that outlives
// the figure.
const ModelRecipe none;

// Models stand the other way round than their recipes.
QVector3D VectorOf(const float (&numbers)[3]) { return {-numbers[0], numbers[1], -numbers[2]}; }

bool MovesByItself(const ModelNode& node) {
    return node.Lift != 0 || !VectorOf(node.Swing).isNull() || !VectorOf(node.Spin).isNull();
}

// The rest place is already in units of the scene, while a clip's move still needs the scale.
// Turns are in degrees and add up.
Placement PlacementOf(const ModelClip::Pose& pose, QVector3D turn, const QVector3D& rest, float scale) {
    turn += VectorOf(pose.Turn);
    return {rest + VectorOf(pose.Move) * scale, QQuaternion::fromEulerAngles(turn),
            QVector3D(pose.Size[0], pose.Size[1], pose.Size[2])};
}

} // namespace

Figure::Figure(const std::string& recipe, IModels& models, VisualSet& visuals, int level,
               BuildingSkinEnum skin)
    : _recipe(models.Recipe(recipe) ? *models.Recipe(recipe) : none),
      _renderer(Object().Add<InstanceRenderer>(visuals)), _clips(_recipe) {
    _scale = _recipe.ScaleOf(level) * CellSize;
    const auto add = [&](const std::string& name, const ModelNode* node) {
        auto mesh = models.GetNode(recipe, name, level, skin);
        if (!mesh) return;
        const QVector3D rest = node ? VectorOf(node->At) * _scale : QVector3D();
        const MeshBounds bounds = mesh->Bounds();
        _height = std::max(_height, rest.y() + bounds.High[1]);
        if (!node) _width = std::max(bounds.High[0] - bounds.Low[0], bounds.High[2] - bounds.Low[2]);
        _limbs.push_back({name, node, rest});
        _renderer.Instances.push_back({std::move(mesh), {}, {}});
    };
    add("", nullptr);
    for (const auto& [name, node] : _recipe.Nodes) add(name, &node);
    _renderer.CastsShadow = true;
    MeshBounds around = Outline();
    for (float& low : around.Low) low -= _height / 4; // some arms reach out
    for (float& high : around.High) high += _height / 4;
    _renderer.Bounds = around;
    // The last one is for the movement of the whole. All start as null, which fits a shown clip of
    // null.
    _movements.resize(_limbs.size() + 1);
    // Those that come together do not keep step.
    if (const SceneObject* place = Object().Parent())
        _time = std::fmod(float(place->SiblingIndex()) * 0.37f, 1.f);
}

MeshBounds Figure::Outline() const {
    MeshBounds outline;
    for (size_t i = 0; i < _limbs.size(); ++i) {
        const MeshBounds bounds = _renderer.Instances[i].Shape->Bounds();
        for (int axis = 0; axis < 3; ++axis) {
            outline.Low[axis] = std::min(outline.Low[axis], _limbs[i].Rest[axis] + bounds.Low[axis]);
            outline.High[axis] = std::max(outline.High[axis], _limbs[i].Rest[axis] + bounds.High[axis]);
        }
    }
    return outline;
}

// Posing comes first, since a figure that is then switched off gets no later chance to take its
// place.
void Figure::Awake() {
    Pose();
    const bool moves = !_recipe.Clips.IsEmpty() || std::ranges::any_of(_limbs, [](const Limb& limb) {
        return limb.Node && MovesByItself(*limb.Node);
    });
    SetEnabled(moves); // what stands still costs nothing
}

QVector3D Figure::PlaceOf(const std::string& node) const {
    const ModelNode* found = _recipe.Nodes.Find(node);
    return found ? VectorOf(found->At) * _scale : QVector3D();
}

float Figure::GetFloat(const std::string& parameter, float otherwise) const {
    const float* value = _recipe.Parameters.Find(parameter);
    return value ? *value : otherwise;
}

void Figure::Update() {
    const float delta = Object().OwnScene().Loop().DeltaTime() * _speed;
    _time += delta;
    _clips.Advance(delta);
    Pose();
}

void Figure::Pose() {
    // Movements are looked up by name only when the clip changes; a node that the clip leaves out
    // gets null and a default pose.
    if (_shownClip != _clips.Clip()) {
        _shownClip = _clips.Clip();
        const auto movementOf = [this](const std::string& node) {
            return _shownClip ? _shownClip->Movements.Find(node) : nullptr;
        };
        for (size_t i = 0; i < _limbs.size(); ++i) _movements[i] = movementOf(_limbs[i].Name);
        _movements.back() = movementOf(ModelClip::Whole);
    }
    const auto poseOf = [&](const ModelClip::Movement* movement) {
        return movement ? movement->At(_clips.Time()) : ModelClip::Pose();
    };
    const Placement whole = PlacementOf(poseOf(_movements.back()), {}, {}, _scale);
    for (size_t i = 0; i < _limbs.size(); ++i) {
        const Limb& limb = _limbs[i];
        QVector3D turn, place = limb.Rest;
        if (limb.Node && MovesByItself(*limb.Node)) {
            // One full wave takes the node's Seconds: with 2, the sine is 1 after 0.5 seconds and
            // -1 after 1.5. The lift below maps it to 0 to 1, so the node is at its rest when the
            // sine is -1.
            const float wave = std::sin(_time / limb.Node->Seconds * 2 * float(M_PI));
            // The clock wraps after 360 seconds, when a spin of a whole number of degrees a second
            // has made whole turns: 37 a second makes 37 turns.
            turn = VectorOf(limb.Node->Swing) * wave + VectorOf(limb.Node->Spin) * std::fmod(_time, 360.f);
            place.setY(place.y() + limb.Node->Lift * _scale * (1 + wave) / 2);
        }
        _renderer.Instances[i].Place = whole * PlacementOf(poseOf(_movements[i]), turn, place, _scale);
    }
}

} // namespace Palvo

#include "world/ModelAnimator.h"

#include "engine/scene/Scene.h"

#include <algorithm>
#include <cmath>

namespace Palvo {
namespace {

// Models stand the other way round than their recipes.
QVector3D VectorOf(const float (&numbers)[3]) { return {-numbers[0], numbers[1], -numbers[2]}; }

bool Moves(const ModelNode& node) {
    return node.Lift != 0 || !VectorOf(node.Spin).isNull() || !VectorOf(node.Swing).isNull();
}

} // namespace

ModelAnimator::ModelAnimator(const ModelRecipe& recipe, float scale) : _recipe(recipe), _scale(scale) {
    // Models of one kind side by side do not keep step.
    if (const SceneObject* place = Object().Parent()) _time = float(place->SiblingIndex()) * 0.37f;
}

void ModelAnimator::SetBool(const std::string& flag, bool isSet) {
    if (GetBool(flag) == isSet) return;
    if (isSet)
        _flags.insert(flag);
    else
        _flags.erase(flag);
    Apply();
}

float ModelAnimator::GetFloat(const std::string& parameter, float otherwise) const {
    const float* value = _recipe.Parameters.Find(parameter);
    return value ? *value : otherwise;
}

void ModelAnimator::SetPlaying(bool isPlaying) {
    if (std::exchange(_isPlaying, isPlaying) != isPlaying) Apply();
}

bool ModelAnimator::IsMet(const std::string& condition) const {
    if (condition.empty()) return true;
    return condition[0] == '!' ? !GetBool(condition.substr(1)) : GetBool(condition);
}

void ModelAnimator::Apply() {
    for (const Moving& moving : _moving) {
        moving.Object->SetLocalPosition(moving.Rest);
        moving.Object->SetLocalRotation({});
    }
    _moving.clear();
    for (const auto& [name, node] : _recipe.Nodes) {
        SceneObject* object = Object().Child(name);
        if (!object) continue;
        if (!node.ShownWhen.empty()) object->SetActive(IsMet(node.ShownWhen));
        if (_isPlaying && Moves(node) && IsMet(node.MovesWhen))
            _moving.push_back({object, &node, VectorOf(node.At) * _scale});
    }
    SetEnabled(!_moving.empty());
}

void ModelAnimator::Update() {
    _time += Object().OwnScene().Loop().DeltaTime();
    for (const Moving& moving : _moving)
        if (moving.Object->IsActive()) Pose(moving);
}

void ModelAnimator::Pose(const Moving& moving) const {
    const ModelNode& node = *moving.Node;
    const float wave = std::sin(_time / node.Seconds * 2 * float(M_PI));
    moving.Object->SetLocalRotation(QQuaternion::fromEulerAngles(
        VectorOf(node.Spin) * std::fmod(_time, 360.f) + VectorOf(node.Swing) * wave));
    if (node.Lift != 0)
        moving.Object->SetLocalPosition(moving.Rest + QVector3D(0, node.Lift * _scale * (1 + wave) / 2, 0));
}

} // namespace Palvo

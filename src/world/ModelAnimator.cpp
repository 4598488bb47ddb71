#include "world/ModelAnimator.h"

#include "engine/scene/Scene.h"

#include <algorithm>
#include <cmath>

namespace Palvo {
namespace {

// Models stand the other way round than their recipes.
QVector3D ClipVector(const float (&numbers)[3]) { return {-numbers[0], numbers[1], -numbers[2]}; }

bool Moves(const ModelNode& node) {
    return node.Lift != 0 || !ClipVector(node.Spin).isNull() || !ClipVector(node.Swing).isNull();
}

} // namespace

ModelAnimator::ModelAnimator(const ModelRecipe& recipe, float scale)
    : _recipe(recipe), _scale(scale), _clips(recipe) {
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

void ModelAnimator::SetTrigger(const std::string& clip) {
    _clips.SetTrigger(clip);
    Apply();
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
        moving.Object->SetLocalScale({1, 1, 1});
    }
    _moving.clear();
    for (const auto& [name, node] : _recipe.Nodes) {
        SceneObject* object = Object().Child(name);
        if (!object) continue;
        if (!node.ShownWhen.empty()) object->SetActive(IsMet(node.ShownWhen));
        if (!_isPlaying) continue;
        const bool moves = Moves(node) && IsMet(node.MovesWhen);
        const ModelClip::Movement* clip = _clips.Clip() ? _clips.Clip()->Movements.Find(name) : nullptr;
        if (moves || clip)
            _moving.push_back({object, moves ? &node : nullptr, clip, ClipVector(node.At) * _scale});
    }
    SetEnabled(!_moving.empty());
}

void ModelAnimator::Update() {
    const float delta = Object().OwnScene().Loop().DeltaTime() * _speed;
    _time += delta;
    const ModelClip* clip = _clips.Clip();
    _clips.Advance(delta);
    if (_clips.Clip() != clip) return Apply();
    for (const Moving& moving : _moving)
        if (moving.Object->IsActive()) Pose(moving);
    if (_clips.IsOver() && std::ranges::none_of(_moving, &Moving::Node)) SetEnabled(false);
}

void ModelAnimator::Pose(const Moving& moving) const {
    QVector3D turn, move;
    if (const ModelNode* node = moving.Node) {
        const float wave = std::sin(_time / node->Seconds * 2 * float(M_PI));
        turn = ClipVector(node->Spin) * std::fmod(_time, 360.f) + ClipVector(node->Swing) * wave;
        move.setY(node->Lift * (1 + wave) / 2);
    }
    if (moving.Clip) {
        const ModelClip::Pose pose = moving.Clip->At(_clips.Time());
        turn += ClipVector(pose.Turn);
        move += ClipVector(pose.Move);
        moving.Object->SetLocalScale({pose.Size[0], pose.Size[1], pose.Size[2]});
    }
    moving.Object->SetLocalRotation(QQuaternion::fromEulerAngles(turn));
    if (moving.Clip || !move.isNull()) moving.Object->SetLocalPosition(moving.Rest + move * _scale);
}

} // namespace Palvo

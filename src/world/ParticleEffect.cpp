#include "world/ParticleEffect.h"

#include "bundles/Bundle.h"
#include "core/Errors.h"
#include "engine/render/InstanceRenderer.h"
#include "engine/scene/Scene.h"
#include "world/IModels.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <cmath>

namespace Palvo {
namespace {

// Spreads numbers evenly between 0 and 1, always in the same way.
float Spread(int number, float step) { return std::fmod(float(number) * step, 1.f); }

} // namespace

ParticleTemplate ParticleTemplate::Read(const Asset& asset) {
    try {
        const auto json = nlohmann::json::parse(asset.Data);
        ParticleTemplate looks;
        looks.Shapes = json.at("shapes").get<std::vector<std::string>>();
        if (looks.Shapes.empty()) throw Error("it has no shapes");
        looks.Count = std::clamp(json.value("count", looks.Count), 1, ParticleEffect::MostParticles);
        looks.IsLooping = json.value("looping", looks.IsLooping);
        looks.Life = std::max(json.value("life", looks.Life), 0.05f);
        looks.Stagger = json.value("stagger", looks.Stagger);
        looks.Radius = json.value("radius", looks.Radius);
        looks.IsFilled = json.value("filled", looks.IsFilled);
        looks.Forward = json.value("forward", looks.Forward);
        looks.Height = json.value("height", looks.Height);
        looks.Outward = json.value("outward", looks.Outward);
        looks.Aside = json.value("aside", looks.Aside);
        looks.Upward = json.value("upward", looks.Upward);
        looks.Gravity = json.value("gravity", looks.Gravity);
        looks.Size = json.value("size", looks.Size);
        looks.Spin = json.value("spin", looks.Spin);
        looks.IsUpright = json.value("upright", looks.IsUpright);
        looks.Fading = json.value("fading", looks.Fading);
        looks.Bob = json.value("bob", looks.Bob);
        return looks;
    } catch (const std::exception& error) {
        throw Error("The effect " + asset.Name + " cannot be read: " + error.what());
    }
}

ParticleEffect::ParticleEffect(ParticleTemplate looks, IModels& models, VisualSet& visuals)
    : _looks(std::move(looks)), _models(models), _renderer(Object().Add<InstanceRenderer>(visuals)) {
    _renderer.SetEnabled(false);
    SetEnabled(false);
}

void ParticleEffect::MakeParticles() {
    for (int i = 0; i < _looks.Count; ++i) {
        const std::string& shape = _looks.Shapes[size_t(i) % _looks.Shapes.size()];
        _renderer.Instances.push_back({_models.Get(shape), {}, Color{1, 1, 1, 0}});
    }
}

void ParticleEffect::Play() {
    if (_isPlaying) return;
    if (_renderer.Instances.empty()) MakeParticles();
    _isPlaying = true;
    // Those that go on do not blink together.
    const SceneObject* place = Object().Parent();
    _time = _looks.IsLooping && place ? Spread(int(place->SiblingIndex()), 0.618034f) * _looks.Life : 0;
    _renderer.SetEnabled(true);
    SetEnabled(true);
}

void ParticleEffect::Stop() {
    if (!std::exchange(_isPlaying, false)) return;
    _stoppedAt = _time;
}

float ParticleEffect::AgeOf(int particle) const {
    const float stagger = _looks.IsLooping ? _looks.Life : _looks.Stagger;
    const float begin = stagger * float(particle) / float(_looks.Count);
    const float age = (_time - begin) / _looks.Life;
    if (!_looks.IsLooping || age < 0) return age;
    // After the stop none begins anew.
    const float round = std::floor(age);
    const bool hasBegun = _isPlaying || begin + round * _looks.Life <= _stoppedAt;
    return hasBegun ? age - round : 2;
}

void ParticleEffect::Update() {
    _time += Object().OwnScene().Loop().DeltaTime() * _speed;
    const QQuaternion upright = _looks.IsUpright ? Object().Rotation().conjugated() : QQuaternion();
    const bool isEndless = _looks.IsLooping && _isPlaying;
    bool isOver = !isEndless;
    for (int i = 0; i < _looks.Count; ++i) {
        const float age = AgeOf(i);
        if (age <= 1) isOver = false;
        Place(i, age, upright);
    }
    if (!isOver) return;
    _isPlaying = false;
    _renderer.SetEnabled(false);
    SetEnabled(false);
    if (_isDestroyedWhenOver) Object().Destroy();
}

void ParticleEffect::Place(int particle, float age, const QQuaternion& upright) {
    InstanceRenderer::Instance& shown = _renderer.Instances[size_t(particle)];
    shown.Tint.A = age >= 0 && age <= 1;
    if (shown.Tint.A == 0) return;
    const float seconds = age * _looks.Life;
    const float angle = Spread(particle, 0.618034f) * 2 * float(M_PI);
    const float pace = 0.75f + 0.5f * Spread(particle, 0.381966f);
    const float start = _looks.IsFilled ? std::sqrt(Spread(particle, 0.754878f)) : 1;
    const float reach = _looks.Radius * start + _looks.Outward * pace * seconds;
    const float height = _looks.Height + (_looks.Upward * pace - _looks.Gravity * seconds / 2) * seconds +
                         _looks.Bob * (1 - std::cos(age * 2 * float(M_PI))) / 2;
    const QVector3D position =
        (QVector3D(std::sin(angle) * reach, height, std::cos(angle) * reach + _looks.Forward * seconds) +
         upright.rotatedVector({_looks.Aside, 0, 0})) *
        CellSize;
    // It grows quickly and shrinks slowly to nothing.
    float growth = _looks.Bob > 0 ? 1 : std::min(age * 6, 1.f) * std::min((1 - age) * 1.6f, 1.f);
    if (_looks.Fading > 0) {
        growth = 0.4f + age;
        shown.Tint.A = _looks.Fading * (1 - age) * std::min(age * 8, 1.f);
    }
    const float size = _looks.Size * growth;
    const float turn = _looks.Spin * seconds;
    // Models look forward: this one turns back to the player.
    const QQuaternion rotation = _looks.IsUpright ? upright * QQuaternion::fromEulerAngles(0, 180, turn)
                                                  : QQuaternion::fromEulerAngles(0, turn + angle * 57.3f, 0);
    shown.Place = Placement(position, rotation, QVector3D(1, 1, 1) * size);
}

} // namespace Palvo

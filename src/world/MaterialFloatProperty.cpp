#include "world/MaterialFloatProperty.h"

#include "engine/render/MeshRenderer.h"
#include "engine/scene/Scene.h"

#include <cmath>

namespace Palvo {
namespace {

// As from a lamp: a tint cannot be brighter than the mesh.
constexpr Color glow{0.2f, 0.16f, 0.08f, 1};

Color Blend(const Color& a, const Color& b, float share) {
    const auto blend = [share](float x, float y) { return x + (y - x) * share; };
    return {blend(a.R, b.R), blend(a.G, b.G), blend(a.B, b.B), blend(a.A, b.A)};
}

} // namespace

void MaterialFloatPropertySetter::SetMaterialValue(float value) {
    if (auto* renderer = Object().Find<MeshRenderer>()) renderer->SetTint(Blend(_atZero, _atOne, value));
}

MaterialFloatPropertyAnimationEvaluator::MaterialFloatPropertyAnimationEvaluator() {
    for (MeshRenderer* renderer : Object().FindAllBelow<MeshRenderer>(Including::Inactive))
        _renderers.emplace_back(renderer);
    SetEnabled(false);
}

void MaterialFloatPropertyAnimationEvaluator::Animate(float percentComplete) {
    _percentComplete = percentComplete;
    SetEnabled(true);
}

void MaterialFloatPropertyAnimationEvaluator::StopAnimation() {
    SetEnabled(false);
    SetMaterialValue(0);
}

void MaterialFloatPropertyAnimationEvaluator::SetColorValidPosition(bool isValidPosition) {
    _color = isValidPosition ? Color::White() : Color{1, 0.25f, 0.2f, 1};
    Show();
}

void MaterialFloatPropertyAnimationEvaluator::ResetColor() {
    _color = Color::White();
    Show();
}

void MaterialFloatPropertyAnimationEvaluator::SetMaterialValue(float value) {
    _value = value;
    Show();
}

void MaterialFloatPropertyAnimationEvaluator::Update() {
    _percentComplete =
        std::fmod(_percentComplete + Object().OwnScene().Loop().DeltaTime() / AnimationDuration, 1.f);
    SetMaterialValue((1 - std::cos(_percentComplete * 2 * float(M_PI))) / 2);
}

void MaterialFloatPropertyAnimationEvaluator::Show() {
    const Color light{glow.R * _color.R, glow.G * _color.G, glow.B * _color.B};
    for (const SceneRef<MeshRenderer>& renderer : _renderers) {
        if (!renderer) continue;
        renderer->SetTint(_color);
        renderer->SetGlow(Blend(Color::Black(), light, _value));
    }
}

} // namespace Palvo

#pragma once

#include "core/Color.h"
#include "core/Signal.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneRef.h"

#include <vector>

namespace Palvo {

class MeshRenderer;

// Blends the colour of a mesh between two.
class MaterialFloatPropertySetter final : public Component {
public:
    MaterialFloatPropertySetter(const Color& atZero, const Color& atOne) : _atZero(atZero), _atOne(atOne) {}
    void SetMaterialValue(float value);

private:
    const Color _atZero, _atOne;
};

// Lets a whole model glow and fade in turn, as what is selected does, and reddens what stands in a wrong
// place.
class MaterialFloatPropertyAnimationEvaluator final : public Component {
public:
    static constexpr float AnimationDuration = 1;

    MaterialFloatPropertyAnimationEvaluator();

    void Animate(float percentComplete = 0);
    void StopAnimation();
    float PercentComplete() const { return _percentComplete; }

    void SetColorValidPosition(bool isValidPosition);
    void ResetColor();
    void SetMaterialValue(float value); // from 0, its own look, to 1

protected:
    void Update() override;

private:
    void Show();

    std::vector<SceneRef<MeshRenderer>> _renderers; // some may go, such as a pet from its lair
    Color _color;
    float _value = 0;
    float _percentComplete = 0;
};

} // namespace Palvo

#pragma once

#include "engine/scene/Component.h"

namespace Palvo {

class ICountLerpController;

// A ring on the ground around a building, which grows and shrinks.
class RadiusController final : public Component {
public:
    RadiusController(float maxSize, ICountLerpController& countLerpController);

    float MaxSize; // in cells
    void Show();
    void Hide();

private:
    Promise<> GrowTo(float size);

    ICountLerpController& _countLerpController;
    Scope _growing;
};

} // namespace Palvo

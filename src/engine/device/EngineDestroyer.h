#pragma once

#include "engine/scene/SceneObject.h"
#include "foundation/contracts/IDestroyer.h"

namespace Palvo {

class EngineDestroyer final : public IDestroyer {
public:
    void Destroy(SceneObject& object, float delayTime) override { object.Destroy(delayTime); }
    void Destroy(Component& component, float delayTime) override { component.Destroy(delayTime); }
};

} // namespace Palvo

#pragma once

#include "engine/contracts/IDestroyer.h"
#include "engine/scene/SceneObject.h"

namespace Palvo {

class EngineDestroyer final : public IDestroyer {
public:
    void Destroy(SceneObject& object, float delayTime) override { object.Destroy(delayTime); }
    void Destroy(Component& component, float delayTime) override { component.Destroy(delayTime); }
};

} // namespace Palvo

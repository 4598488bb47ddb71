#pragma once

namespace Palvo {

class Component;
class SceneObject;

// Takes things out of the scene after so many seconds, or at the end of the frame.
class IDestroyer {
public:
    virtual ~IDestroyer() = default;
    virtual void Destroy(SceneObject& object, float delayTime = 0) = 0;
    virtual void Destroy(Component& component, float delayTime = 0) = 0;
};

} // namespace Palvo

#pragma once

#include "engine/scene/SceneObject.h"

namespace Palvo {

// Lies on the ground below what flies, so that the player sees where it is.
class SimpleProjectileShadow final : public Component {
public:
    explicit SimpleProjectileShadow(float height) : _height(height) {}

protected:
    void LateUpdate() override {
        const QVector3D above = Object().Parent()->Position();
        Object().SetPosition({above.x(), _height, above.z()});
        Object().SetRotation({});
    }

private:
    const float _height;
};

} // namespace Palvo

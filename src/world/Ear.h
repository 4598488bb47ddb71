#pragma once

#include "engine/contracts/IAudio.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

namespace Palvo {

// The player hears sounds that have a place from where its object is.
class Ear final : public Component {
public:
    explicit Ear(IAudio& audio) : _audio(audio) {}

protected:
    void LateUpdate() override {
        const auto vector = [](const QVector3D& v) { return Vector3(v.x(), v.y(), v.z()); };
        const QQuaternion rotation = Object().Rotation();
        _audio.SetListener(vector(Object().Position()), vector(rotation.rotatedVector({0, 0, 1})),
                           vector(rotation.rotatedVector({0, 1, 0})));
    }

private:
    IAudio& _audio;
};

} // namespace Palvo

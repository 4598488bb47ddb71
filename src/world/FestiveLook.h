#pragma once

#include "engine/render/Camera.h"

namespace Palvo {

// The light of what is celebrated: bright, also by night. It comes over the left shoulder of a camera that is
// turned by so many degrees.
inline WorldLook FestiveLook(float cameraAngle) {
    WorldLook look;
    look.Light = {1, 0.95f, 0.86f};
    look.Ambient = {0.66f, 0.63f, 0.68f};
    look.LightAngles = {48, cameraAngle + 38, 0};
    look.HasShadowMap = true;
    return look;
}

} // namespace Palvo

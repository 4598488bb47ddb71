#pragma once

#include "engine/scene/Component.h"

namespace Palvo {

class IMapConfigurationProvider;
class VisualSet;

// What lies on the ground around something that can be tapped: its shadow, and by night a soft glow, in which
// players find it. What turns as it walks has no height: its shadow is round.
class GroundPatches final : public Component {
public:
    GroundPatches(float width, float height, IMapConfigurationProvider& look, VisualSet& visuals);
};

} // namespace Palvo

#pragma once

#include "engine/scene/Component.h"
#include "modules/map/ground/PlayerSight.h"

namespace Palvo {

class Figure;
class IMapConfigurationProvider;
class VisualSet;

// Lets a figure fade as a whole while it hides the player. By night it is a little brighter than the ground.
class GivesWay final : public Component {
public:
    GivesWay(Figure& figure, IMapConfigurationProvider& look, VisualSet& visuals);

protected:
    void LateUpdate() override;

private:
    void Show();

    Figure& _figure;
    VisualSet& _visuals;
    PlayerSight _sight;
    float _fading = 0;
    float _brightness = 1;
};

} // namespace Palvo

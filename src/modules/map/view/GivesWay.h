#pragma once

#include "engine/scene/Component.h"
#include "modules/map/ground/PlayerSight.h"

namespace Palvo {

class Figure;
class VisualSet;

// Lets a figure fade as a whole while it hides the player.
class GivesWay final : public Component {
public:
    GivesWay(Figure& figure, VisualSet& visuals) : _figure(figure), _visuals(visuals) {}

    void Brighten(float share); // so much above its own colours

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

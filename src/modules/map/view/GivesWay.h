#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/SceneRef.h"

#include <memory>

namespace Palvo {

class Figure;
class IMapConfigurationProvider;
class InstanceRenderer;
class MapCamera;
class Mesh;
class PlayerSight;
class VisualSet;

// Lets a figure on the map fade as a whole while it hides the player, shows it as something simpler from
// afar, and not at all while it is out of the picture. By night it is a little brighter than the ground.
class GivesWay final : public Component {
public:
    GivesWay(Figure& figure, const std::shared_ptr<const Mesh>& fromAfar, MapCamera& camera,
             IMapConfigurationProvider& look, VisualSet& visuals);

    // What lies around it is to be seen from near only.
    void SetPatches(SceneObject& patches);
    // From its middle, but for the ground around it.
    float Reach() const;

protected:
    void LateUpdate() override;

private:
    void ShowAs(bool isNear, bool isFar);
    void Tint();

    Figure& _figure;
    InstanceRenderer &_near, &_far;
    MapCamera& _camera;
    SceneRef<SceneObject> _patches;
    std::shared_ptr<const PlayerSight> _sight;
    bool _isNear = true;
    bool _moves = false; // by itself, while it is near
    float _fading = 0;
    float _brightness = 1;
};

} // namespace Palvo

#pragma once

#include "core/Promise.h"
#include "engine/scene/Component.h"

namespace Palvo {

class IAlertIconService;
class IModels;
class IPlayableRadius;
class ITime;
class MapPlayer;
class WorldObjects;

// The ring on the ground that shows how far the player can act: what lies within it can be tapped. It goes
// with the avatar, since reach is measured from there.
class PlayableRadiusRing final : public Component {
public:
    PlayableRadiusRing(MapPlayer& player, IPlayableRadius& playableRadius, ITime& time,
                       IAlertIconService& alertIconService, WorldObjects& worldObjects, IModels& models);

    // Draws the ring anew. While the player has yet to see that it has grown, it keeps its old size.
    void GetPlayableRadius();
    // Lets it grow to the present reach; resolved when it has.
    Promise<> AnimatePlayerRadiusToNewSize();

protected:
    void Start() override;
    void LateUpdate() override;

private:
    SceneObject& ShowRose();
    Routine AnimatePlayerRadius(SceneObject& compassRose, float newSize);

    MapPlayer& _player;
    IPlayableRadius& _playableRadius;
    ITime& _time;
    IAlertIconService& _alertIconService;
    WorldObjects& _worldObjects;
    IModels& _models;
    SceneObject& _defaultCompassRose;
    SceneObject& _boostedCompassRose;
    bool _isBoosted = false;
};

} // namespace Palvo

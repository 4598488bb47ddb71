#pragma once

#include "core/Container.h"
#include "core/Routine.h"
#include "modules/map/IMapScreen.h"

#include <QVector3D>

namespace Palvo {

class Frames;
class ILoadingScreenService;
class ITime;
class IVfxProvider;
class MainUIViewModel;
class MapCamera;
class MapPetController;
class MapPlayer;
class PlayableRadiusRing;
class PromiseTimerRunner;
class RaycastBlockerViewModel;
class RiRazeController;
class WorldObjects;

// Celebrates that the player reaches further: the camera comes close behind the avatar, then looks back at it
// from afar, at the ring that grows.
class RadiusExpansionCutscene final : public IMapScreen {
public:
    struct Needs {
        MappingStateSignal& Signal;
        MainUIViewModel& Main;
        RaycastBlockerViewModel& Blocker;
        ILoadingScreenService& Loading;
        MapCamera& Camera;
        MapPlayer& Player;
        MapPetController& Pet;
        RiRazeController& Visitor;
        PlayableRadiusRing& Ring;
        IVfxProvider& Vfx;
        WorldObjects& Objects;
        ITime& Time;
        Palvo::Frames& Frames;
        PromiseTimerRunner& Timers;
    };
    explicit RadiusExpansionCutscene(const Needs& needs) : _needs(needs) {}

    MappingState State() const override { return MappingState::RadiusExpansionCutscene; }
    void Enter(MappingState previous) override;
    void Exit(MappingState next) override;

private:
    void SetIsPortrait(bool isPortrait);
    Routine Play();
    Routine Turn(QVector3D direction, float distance);
    Routine Zoom(float distance);
    Promise<float> PlayEffect(); // gives how long it lasts

    const Needs _needs;
    float _oldDistance = 0;
    Scope _visit;
};

} // namespace Palvo

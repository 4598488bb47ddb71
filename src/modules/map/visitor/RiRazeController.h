#pragma once

#include "core/Ref.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneRef.h"
#include "modules/map/IMapClickable.h"
#include "modules/map/player/MapCompanion.h"

namespace Palvo::inline Api::inline Poco {
struct EventItem;
}

namespace Palvo {

class ErrorNotices;
class IEventsProvider;
class IGreatHallProvider;
class IMapConfigurationProvider;
class IModels;
class ISettings;
class ITime;
class ITutorialService;
class MapCamera;
class MapPlayer;
class MappingStateSignal;
class VisualSet;
class WorldObjects;

// A visitor who walks behind the avatar as long as his event lasts. A tap opens it.
class RiRazeController final : public Component, public IMapClickable {
public:
    struct Needs {
        MapPlayer& Player;
        const Palvo::Footprints& Footprints;
        MapCamera& Camera;
        IEventsProvider& Events;
        ITutorialService& Tutorial;
        IGreatHallProvider& GreatHall;
        ErrorNotices& Notices;
        MappingStateSignal& State;
        ISettings& Settings;
        WorldObjects& Objects;
        IModels& Models;
        ITime& Time;
        VisualSet& Visuals;
        IMapConfigurationProvider& Look;
    };
    explicit RiRazeController(const Needs& needs);

    void OnClicked() override;

protected:
    void Start() override;
    void LateUpdate() override;

private:
    void SetRiRazeEvent();
    void CheckShouldBeActivated();
    bool ShouldBeActive() const;

    const Needs _needs;
    SceneObject& _holder;
    SceneRef<SceneObject> _model;
    MapCompanion _companion{-14, 1.6f};
    Ref<EventItem> _event; // or none
    uint32_t _greatHallLevel = 0;
    bool _isModelLoaded = false; // or requested
};

} // namespace Palvo

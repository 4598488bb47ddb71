#pragma once

#include "core/Ref.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneRef.h"
#include "modules/map/IMapClickable.h"
#include "modules/map/player/MapCompanion.h"

namespace Palvo::inline Api::inline Poco {
struct PetStatus;
}

namespace Palvo {

class IMapConfigurationProvider;
class IModels;
class IPetService;
class ISettings;
class ITime;
class ITutorialService;
class MapCamera;
struct MapPetReadyFlourish;
class MapPlayer;
class MappingStateSignal;
class PromiseTimerRunner;
struct PetStatusUpdatedSignal;
class VisualSet;
class WorldObjects;

// The player's pet, which runs ahead of the avatar while it is at home.
class MapPetController final : public Component, public IMapClickable {
public:
    struct Needs {
        MapPlayer& Player;
        const Palvo::Footprints& Footprints;
        MapCamera& Camera;
        Palvo::MapPetReadyFlourish& MapPetReadyFlourish;
        ITutorialService& TutorialService;
        Palvo::MappingStateSignal& MappingStateSignal;
        ISettings& Settings;
        IPetService& PetService;
        Palvo::PetStatusUpdatedSignal& PetStatusUpdatedSignal;
        Palvo::WorldObjects& WorldObjects;
        IModels& Models;
        ITime& Time;
        PromiseTimerRunner& Timers;
        VisualSet& Visuals;
        IMapConfigurationProvider& Look;
    };
    explicit MapPetController(const Needs& needs);

    void OnClicked() override;

protected:
    void Start() override;
    void LateUpdate() override;

private:
    void UpdatedPetStatus(const Ref<PetStatus>& status);
    void CheckShouldBeActivated();
    void AddPetModel();
    void RemovePetModel();
    void UpdateFlourish();

    Needs _needs;

    SceneObject& _holder;
    SceneRef<SceneObject> _model;
    Ref<PetStatus> _petStatus; // the last one that was received
    Scope _loading, _away;
    bool _isModelLoaded = false; // or requested

    MapCompanion _companion{11, 0.8f};
};

} // namespace Palvo

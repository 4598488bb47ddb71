#pragma once

#include "core/Ref.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneRef.h"
#include "modules/map/IMapClickable.h"
#include "modules/map/player/MapCompanion.h"

namespace Palvo::Api::Poco {
struct PetStatus;
}

namespace Palvo {

class IModels;
class IPetService;
class ISettings;
class ITime;
class ITutorialService;
class MapPetReadyFlourish;
class MapPlayer;
class MappingStateSignal;
class PromiseTimerRunner;
struct PetStatusUpdatedSignal;
class WorldObjects;

// The player's pet, which runs ahead of the avatar while it is at home.
class MapPetController final : public Component, public IMapClickable {
public:
    MapPetController(MapPlayer& player, MapPetReadyFlourish& mapPetReadyFlourish,
                     ITutorialService& tutorialService, MappingStateSignal& mappingStateSignal,
                     ISettings& settings, IPetService& petService,
                     PetStatusUpdatedSignal& petStatusUpdatedSignal, WorldObjects& worldObjects,
                     IModels& models, ITime& time, PromiseTimerRunner& timers);

    void OnClicked() override;

protected:
    void Start() override;
    void LateUpdate() override;

private:
    void UpdatedPetStatus(const Ref<Api::Poco::PetStatus>& status);
    void CheckShouldBeActivated();
    void AddPetModel();
    void RemovePetModel();
    void UpdateFlourish();

    MapPlayer& _player;
    MapPetReadyFlourish& _mapPetReadyFlourish;
    ITutorialService& _tutorialService;
    MappingStateSignal& _mappingStateSignal;
    IPetService& _petService;
    WorldObjects& _worldObjects;
    IModels& _models;
    ITime& _time;
    PromiseTimerRunner& _timers;

    SceneObject& _holder;
    SceneRef<SceneObject> _model;
    Ref<Api::Poco::PetStatus> _petStatus; // the last one that was received
    Scope _loading, _away;
    bool _isModelLoaded = false; // or requested

    MapCompanion _companion{11, 0.8f};
};

} // namespace Palvo

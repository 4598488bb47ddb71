#pragma once

#include "core/Ref.h"
#include "modules/base/buildings/DefaultBaseBuildingController.h"

namespace Palvo::Api::Poco {
struct PetStatus;
}

namespace Palvo {

class IPetService;
struct PetStatusUpdatedSignal;

// The player's pet lives here: it stands in front of its lair, or sleeps while it recovers.
class PetLairBuildingController final : public DefaultBaseBuildingController {
public:
    PetLairBuildingController(const Ref<Api::Poco::ParcelBuilding>& parcelBuilding,
                              BuildingServices& services, IPetService& petService,
                              PetStatusUpdatedSignal& petStatusUpdatedSignal);
    void UpdateModel() override;

private:
    void UpdatePetModel(const Api::Poco::PetStatus& petStatus);
    void HandleSleepAnimation(const Ref<Api::Poco::PetStatus>& petStatus);

    IPetService& _petService;
    HeldEffect _sleepVfx;
    SceneRef<Palvo::SceneObject> _petModel;
    Ref<Api::Poco::PetStatus> _petStatus;
    Scope _sleeping;
};

} // namespace Palvo

#pragma once

#include "core/Ref.h"
#include "modules/base/buildings/DefaultBaseBuildingController.h"

namespace Palvo::inline Api::inline Poco {
struct PetStatus;
}

namespace Palvo {

class IPetService;
struct PetStatusUpdatedSignal;

// The player's pet lives here: it stands in front of its lair, or sleeps while it recovers.
class PetLairBuildingController final : public DefaultBaseBuildingController {
public:
    PetLairBuildingController(const Ref<Poco::ParcelBuilding>& parcelBuilding, BuildingServices& services,
                              IPetService& petService, PetStatusUpdatedSignal& petStatusUpdatedSignal);
    void UpdateModel() override;

private:
    void UpdatePetModel(const PetStatus& petStatus);
    void HandleSleepAnimation(const Ref<PetStatus>& petStatus);

    IPetService& _petService;
    HeldEffect _sleepVfx;
    SceneRef<Palvo::SceneObject> _petModel;
    Ref<PetStatus> _petStatus;
    Scope _sleeping;
};

} // namespace Palvo

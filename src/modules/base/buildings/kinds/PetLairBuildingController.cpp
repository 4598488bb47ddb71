#include "modules/base/buildings/kinds/PetLairBuildingController.h"

#include "api/records/base/Pets.h"
#include "core/PromiseTimer.h"
#include "foundation/PalvoTime.h"
#include "modules/base/buildings/BuildingServices.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/IPetService.h"
#include "world/ModelAnimator.h"
#include "world/WorldObjects.h"

namespace Palvo {
namespace {

bool IsAsleep(const PetStatus& pet) {
    const DateTime now = PalvoTime::UtcNow();
    return pet.ActiveAt > now && pet.FetchCompletesAt <= now && !pet.IsFetchRewardPending;
}

} // namespace

PetLairBuildingController::PetLairBuildingController(const Ref<Poco::ParcelBuilding>& parcelBuilding,
                                                     BuildingServices& services, IPetService& petService,
                                                     PetStatusUpdatedSignal& petStatusUpdatedSignal)
    : DefaultBaseBuildingController(parcelBuilding, services), _petService(petService),
      _sleepVfx(Object(), services.Objects, "PetLairBuildingController.StartSleepAnimation",
                [&services] { return services.Vfx.BuilderHutSleepEffect(); }) {
    _sleepVfx.SetPlace({0, 7.4f, 0});
    petStatusUpdatedSignal.Subscribe(this, [this](const Promise<Ref<PetStatus>>& updated) {
        updated.Then(this, [this](const Ref<PetStatus>& status) {
            const bool isOther = !_petStatus || _petStatus->CurrentLevel != status->CurrentLevel;
            _petStatus = status;
            if (isOther) UpdatePetModel(*status);
            HandleSleepAnimation(status);
        });
    });
}

void PetLairBuildingController::UpdateModel() {
    DefaultBaseBuildingController::UpdateModel();
    _petService.GetEquippedPet()
        .Then(this, [this](PetTypeEnum pet) { return _petService.GetPetStatus(pet); })
        .Then(this,
              [this](const Ref<PetStatus>& status) {
                  UpdatePetModel(*status);
                  HandleSleepAnimation(status);
              })
        .Catch(this, [](const std::exception&) {}); // the player has no pet yet
}

void PetLairBuildingController::UpdatePetModel(const PetStatus& petStatus) {
    Palvo::SceneObject* place = Model() ? Model()->Child("PetSpawnMarker") : nullptr;
    // While it is away, everything stays as it was.
    if (!place || petStatus.FetchCompletesAt >= PalvoTime::UtcNow()) return;
    if (_petModel) _petModel->DestroyNow();
    _petModel = _services.Objects.AddModel(*place, ToString(petStatus.PetType),
                                           std::max(1, int(petStatus.CurrentLevel)));
}

void PetLairBuildingController::HandleSleepAnimation(const Ref<PetStatus>& petStatus) {
    const bool isAsleep = IsAsleep(*petStatus);
    if (auto* animator = _petModel ? _petModel->Find<ModelAnimator>() : nullptr)
        animator->SetBool("IsSleeping", isAsleep && IsOnPlayersBase());
    _sleeping.Renew();
    if (!isAsleep) return _sleepVfx.Stop();
    _sleepVfx.Play();
    _services.Timers.Until(&_sleeping, petStatus->ActiveAt).Then(&_sleeping, [this, petStatus] {
        HandleSleepAnimation(petStatus);
    });
}

} // namespace Palvo

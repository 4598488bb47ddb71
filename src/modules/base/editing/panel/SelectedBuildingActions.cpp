#include "modules/base/editing/panel/SelectedBuildingActions.h"

#include "api/records/base/ParcelBase.h"
#include "api/records/base/Pets.h"
#include "api/records/inventory/Inventory.h"
#include "engine/scene/SceneRef.h"
#include "foundation/AttributionEvents.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/CharacterText.h"
#include "foundation/contracts/IDialogService.h"
#include "foundation/contracts/ITextProvider.h"
#include "modules/base/BuildingKinds.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/contracts/IBaseBuildingController.h"
#include "modules/base/editing/panel/ActivationCost.h"
#include "screens/speed_up/ISpeedUpService.h"
#include "stores/base/BuildingPlacement.h"
#include "stores/base/IBaseProvider.h"
#include "stores/base/IPetService.h"
#include "stores/inventory/IPlayerInventory.h"
#include "ui/ErrorNotices.h"
#include "ui/Texts.h"

namespace Palvo {

SelectedBuildingActions::SelectedBuildingActions(BaseViewStateSignal& stateSignal,
                                                 IBaseProvider& baseProvider, IPetService& pets,
                                                 IPlayerInventory& inventory, Lazy<ISpeedUpService> speedUps,
                                                 IDialogService& dialogs, ITextProvider& texts,
                                                 ErrorNotices& notices)
    : _stateSignal(stateSignal), _baseProvider(baseProvider), _pets(pets), _inventory(inventory),
      _speedUps(std::move(speedUps)), _dialogs(dialogs), _texts(texts), _notices(notices) {}

void SelectedBuildingActions::OpenFunction(IBaseBuildingController& building) {
    const BuildingKind& kind = KindOf(building.ParcelBuilding()->ParcelBuildingType);
    if (kind.Type == ParcelBuildingTypeEnum::Lair) return OpenLair();
    if (kind.Screen != BaseViewState::None) return _stateSignal.Fire(kind.Screen);
    _dialogs.DisplayAlert("", "Feature coming soon!", false, false);
}

void SelectedBuildingActions::OpenLair() {
    _pets.GetEquippedPet()
        .Then(this, [this](PetTypeEnum pet) { return _pets.GetPetStatus(pet); })
        .Then(this, [](const Ref<PetStatus>&) { return BaseViewState::PetAvailable; })
        .Catch(this, [](const std::exception&) { return BaseViewState::PetLairLocked; })
        .Then(this, [this, here = _stateSignal.Here()](BaseViewState state) {
            _stateSignal.FireFrom(here, state);
        });
}

void SelectedBuildingActions::OpenSecondaryFunction(IBaseBuildingController& building) {
    if (building.ParcelBuilding()->ParcelBuildingType == ParcelBuildingTypeEnum::Lair)
        _stateSignal.Fire(BaseViewState::PetRecharge);
}

void SelectedBuildingActions::Activate(IBaseBuildingController& building) {
    _inventory.CanAfford(ActivationCostOf(*building.ParcelBuilding()))
        .Then(this, [this, selected = SceneRef(building), here = _stateSignal.Here()](bool canAfford) {
            if (here.IsLeft() || !selected || !selected->ParcelBuilding()) return;
            if (!canAfford) return _notices.Show("Cannot afford!");
            const bool isTemple =
                selected->ParcelBuilding()->ParcelBuildingType == ParcelBuildingTypeEnum::EagleTemple;
            SendActivation(*selected);
            if (isTemple) ThankForTemple();
        });
}

void SelectedBuildingActions::SendActivation(IBaseBuildingController& building) {
    const Ref<ParcelBuilding> record = building.ParcelBuilding();
    record->ActiveAt = PalvoTime::UtcNow();
    building.UpdateModel();
    _stateSignal.Fire(BaseViewState::PlayerBaseView);
    _baseProvider.ActivateBuilding(record).Catch(
        this, [this, record, inactive = SceneRef(building)](const std::exception_ptr& error) {
            if (IsStillUnderWay(error)) return; // since an earlier visit
            record->ActiveAt.reset();
            if (inactive && inactive->ParcelBuilding() == record) inactive->UpdateModel();
            _notices.ShowReason(error);
        });
}

void SelectedBuildingActions::ThankForTemple() {
    GetTextOr(_texts, this, "EagleTemple.Tutorial.AfterRepair",
              "Thank you for <color=orange>repairing</color> my temple! You may give <color=orange>"
              "excess items</color> to me in exchange for <color=orange>tokens</color> of my "
              "appreciation.")
        .Then(this, [this](const std::string& text) {
            AttributionEvents::Log("EagleTempleRepaired");
            _dialogs.ShowCharacterText({PageSpokenBy(CharacterPortraitEnum::Eagle, text)});
        });
}

void SelectedBuildingActions::SpeedUpForTutorial(IBaseBuildingController& building) {
    _speedUps
        ->SpeedUpBuildingUpgrade(false, building.ParcelBuilding(),
                                 InventoryItemTypeEnum::SpeedupTimerUncommon)
        .Catch(this, [this](const std::exception&) {
            _notices.Show("ConstructionAlreadyCompleted", "Construction has already been completed!");
        });
}

} // namespace Palvo

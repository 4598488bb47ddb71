#include "modules/base/editing/panel/SelectedBuildingButtons.h"

#include "api/records/base/ParcelBuilding.h"
#include "api/records/base/Pets.h"
#include "core/PromiseTimer.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/ITutorialService.h"
#include "modules/base/BuildingKinds.h"
#include "modules/base/contracts/IBaseBuildingController.h"
#include "modules/base/data/construction/BuildCost.h"
#include "modules/base/editing/handles/SelectBuildingViewModel.h"
#include "modules/base/editing/panel/ActivationCost.h"
#include "modules/base/editing/panel/EditBuildingViewModel.h"
#include "stores/base/IBaseProvider.h"
#include "stores/base/IPetService.h"
#include "stores/base/IPlayerProduction.h"
#include "stores/base/ResourceProductionInfo.h"

namespace Palvo {
namespace {

using Type = ParcelBuildingTypeEnum;

EditBuildingButtons ButtonsFor(const ParcelBuilding& building) {
    const DateTime now = PalvoTime::UtcNow();
    const bool isDone = building.IsDoneBuilding();
    const bool isReady = building.ActiveAt && *building.ActiveAt <= now;
    const bool isActive = building.ActiveAt && *building.ActiveAt < now;
    EditBuildingButtons buttons;
    buttons.Fun = KindOf(building.ParcelBuildingType).Function && isDone && isReady;
    buttons.Upgrade = isDone && !building.IsMaxLevel() && isActive;
    buttons.Info = isActive;
    // Before the server has answered nobody knows when the construction ends.
    buttons.RuneComplete = !isDone && building.BuildingAvailableAt != DateTime::MaxValue() && isActive;
    buttons.Activate = !building.ActiveAt;
    buttons.AdBoost = building.GetProductionResourceItemType() != ResourceItemTypeEnum::None && isReady;
    return buttons;
}

// The level that is being built does not count yet.
int ShownLevel(const ParcelBuilding& building) {
    const bool isUnderConstruction = building.IsUpgrading() || building.IsConstructingFirstLevel();
    return int(building.BuildingLevel) - isUnderConstruction;
}

} // namespace

SelectedBuildingButtons::SelectedBuildingButtons(EditBuildingViewModel& panel,
                                                 Lazy<SelectBuildingViewModel> label,
                                                 IBaseProvider& baseProvider, IPetService& pets,
                                                 IPlayerProduction& production, ITutorialService& tutorial,
                                                 PromiseTimerRunner& timers,
                                                 Lazy<IConstructionService> construction)
    : _panel(panel), _label(std::move(label)), _baseProvider(baseProvider), _pets(pets),
      _production(production), _timers(timers), _construction(std::move(construction)) {
    tutorial.OnTutorialFinished.Subscribe(this, [this] { _completion.Renew(); });
}

void SelectedBuildingButtons::Hide() {
    _shown.Renew();
    _completion.Renew();
    _panel.RemoveButtons();
    if (_hasLabel) _label->Hide();
}

void SelectedBuildingButtons::Show(IBaseBuildingController& building) {
    const ParcelBuilding& record = *building.ParcelBuilding();
    const EditBuildingButtons buttons = ButtonsFor(record);
    if (record.ParcelBuildingType == Type::Lair && record.IsDoneBuilding() && _baseProvider.ShowsOwnBase())
        ShowLair(building, buttons);
    else
        Show(building, buttons);
    // Others come when the server has named the end, or a moment later if its clock is ahead of this one.
    ShowAgainWhen(building, [buttons](const ParcelBuilding& now) { return ButtonsFor(now) != buttons; });
}

// What a lair is for depends on the pet.
void SelectedBuildingButtons::ShowLair(IBaseBuildingController& building, EditBuildingButtons buttons) {
    buttons.Fun = false;
    buttons.IsLoading = true;
    Show(building, buttons);
    buttons.IsLoading = false;
    _pets.GetEquippedPet()
        .Then(&_shown, [this](PetTypeEnum pet) { return _pets.GetPetStatus(pet); })
        .Then(&_shown,
              [buttons](const Ref<PetStatus>& pet) mutable {
                  const DateTime now = PalvoTime::UtcNow();
                  buttons.Fun = pet->ActiveAt <= now;
                  buttons.SecondaryFun =
                      !buttons.Fun && pet->FetchCompletesAt <= now && !pet->IsFetchRewardPending;
                  return buttons;
              })
        .Catch(&_shown,
               [buttons](const std::exception&) mutable {
                   buttons.Fun = true;
                   return buttons;
               })
        .Then(&_shown, [this, selected = SceneRef(building)](const EditBuildingButtons& known) {
            if (selected && selected->ParcelBuilding()) Show(*selected, known);
        });
}

void SelectedBuildingButtons::Show(IBaseBuildingController& building, const EditBuildingButtons& buttons) {
    _shown.Renew();
    _completion.Renew();
    const ParcelBuilding& record = *building.ParcelBuilding();
    if (!_baseProvider.ShowsOwnBase()) {
        _hasLabel = true;
        return _label->ShowOver(building.SceneObject(), record.ParcelBuildingType, ShownLevel(record));
    }
    if (buttons.RuneComplete) WaitForCompletion(building);
    if (buttons.Activate) ShowActivationCost(record);
    if (record.BuildingLevel == 0) ShowPrice(record);
    if (buttons.AdBoost) ShowAdBoost(record);
    _panel.SetBuildingName(record.ParcelBuildingType);
    _panel.SetBuildingLevel(ShownLevel(record));
    _panel.SetButtons(record.ParcelBuildingType, buttons);
}

void SelectedBuildingButtons::WaitForCompletion(IBaseBuildingController& building) {
    _panel.SetUpgradeCompleteAt(building.ParcelBuilding()->BuildingAvailableAt);
    ShowAgainWhen(building, [](const ParcelBuilding& now) { return now.IsDoneBuilding(); });
}

void SelectedBuildingButtons::ShowAgainWhen(IBaseBuildingController& building,
                                            std::function<bool(const ParcelBuilding&)> isReached) {
    const auto record = [selected = SceneRef(building)] {
        return selected ? selected->ParcelBuilding() : nullptr;
    };
    _timers.Until(&_completion, [=] { return !record() || isReached(*record()); })
        .Then(&_completion, [this, selected = SceneRef(building)] {
            if (selected && selected->ParcelBuilding()) Show(*selected);
        });
}

void SelectedBuildingButtons::ShowActivationCost(const ParcelBuilding& building) {
    const Resource cost = ActivationCostOf(building).front();
    _panel.SetActivationCostItemType(ItemTypeEnum(cost.ResourceType));
    _panel.SetActivationCost(cost.ResourceValue);
}

void SelectedBuildingButtons::ShowPrice(const ParcelBuilding& building) {
    QVariantList prices;
    for (const Resource& part : BuildCostOf(building, _construction))
        prices.append(QVariantMap{{"type", int(part.ResourceType)}, {"amount", part.ResourceValue}});
    _panel.SetNewBuildingPrices(prices);
    const TimeSpan* time = building.BuildWaitTime.Find(1);
    _panel.SetNewBuildingSeconds(time ? time->TotalSeconds() : 0);
}

void SelectedBuildingButtons::ShowAdBoost(const ParcelBuilding& building) {
    _panel.SetAdBoostResource(building.GetProductionResourceItemType());
    _panel.SetAdBoostType(building.GetProductionResourceAdBoostType());
    _production.GetProductionInfo(building.GetProductionResourceItemType())
        .Then(&_shown, [](const Ref<ResourceProductionInfo>& info) { return info->AdBoostEndsAt; })
        .Catch(&_shown, [](const std::exception&) { return DateTime(); })
        .Then(&_shown, [this](DateTime endsAt) { _panel.SetAdBoostEndsAt(endsAt); });
}

} // namespace Palvo

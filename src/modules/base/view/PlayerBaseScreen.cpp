#include "modules/base/view/PlayerBaseScreen.h"

#include "api/records/base/ParcelBase.h"
#include "api/records/base/ParcelBuilding.h"
#include "core/PromiseTimer.h"
#include "foundation/contracts/IDialogService.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/contracts/IEditingBase.h"
#include "modules/base/data/BuildingPlacement.h"
#include "modules/base/view/BaseHudViewModel.h"
#include "protocol/enumerations/Notifications.h"
#include "screens/resource_bars/ResourceBarsViewModel.h"
#include "stores/base/IBaseProvider.h"
#include "stores/base/IBuildingTypeProvider.h"
#include "stores/inbox/IAlertIconService.h"
#include "stores/inventory/IPlayerInventory.h"
#include "tutorial/contracts/ITutorialService.h"
#include "ui/MainCanvases.h"
#include "ui/contracts/ILoadingScreenService.h"

#include <algorithm>

namespace Palvo {
namespace {

constexpr auto Elder = CharacterPortraitEnum::ElderTreeDefault;

CharacterTextPage PlainPage(const char* text) {
    CharacterTextPage page;
    page.Text = text;
    return page;
}

bool IsBuilding(const IBase& base) {
    for (const auto& [cell, building] : base.ParcelBuildings)
        if (!building->IsDoneBuilding()) return true;
    return false;
}

} // namespace

PlayerBaseScreen::PlayerBaseScreen(MainUIViewModel& main, BaseHudViewModel& hud,
                                   ResourceBarsViewModel& resourceBars, BaseViewStateSignal& stateSignal,
                                   ILoadingScreenService& loading, Lazy<IEditingBase> editingBase,
                                   IBaseProvider& baseProvider, IBuildingTypeProvider& buildingTypes,
                                   IPlayerInventory& inventory, IAlertIconService& alertIcons,
                                   IDialogService& dialogs, ITutorialService& tutorial,
                                   PromiseTimerRunner& timers)
    : _main(main), _hud(hud), _resourceBars(resourceBars), _stateSignal(stateSignal), _loading(loading),
      _editingBase(std::move(editingBase)), _baseProvider(baseProvider), _buildingTypes(buildingTypes),
      _inventory(inventory), _alertIcons(alertIcons), _dialogs(dialogs), _tutorial(tutorial),
      _timers(timers) {
    alertIcons.OnAlertIconActivated.Subscribe(this, &PlayerBaseScreen::OnAlertIconActivated);
    // A visit may begin with another screen.
    baseProvider.OnBaseLoaded.Subscribe(this, [this] {
        if (_baseProvider.LoadedBase()->IsPlayers) CountHints();
    });
}

void PlayerBaseScreen::Enter(BaseViewState) {
    if (!_loading.IsActive()) return EnterLogic();
    _timers.While(&_arrival, [this] { return _loading.IsActive(); }).Then(this, [this] {
        if (_stateSignal.CurrentState() == BaseViewState::PlayerBaseView) EnterLogic();
    });
}

void PlayerBaseScreen::CountHints() {
    const auto count = [this](AlertTypeEnum type, bool PlayerBaseScreen::*flag) {
        _alertIcons.CheckActiveAlertIcons({type}).Then(
            this, [this, flag](int32_t active) { this->*flag = active > 0; });
    };
    count(AlertTypeEnum::GuideToUpgradeGreatHall, &PlayerBaseScreen::_showNotEnoughResourcesDialog);
    count(AlertTypeEnum::UpgradeGreatHall, &PlayerBaseScreen::_showUpgradeGreatHallDialog);
    count(AlertTypeEnum::BuildGoldStorage, &PlayerBaseScreen::_showBuildGoldStorageDialog);
    count(AlertTypeEnum::ReferralPopup, &PlayerBaseScreen::_showReferralPopup);
}

void PlayerBaseScreen::OnAlertIconActivated(AlertTypeEnum type) {
    if (type == AlertTypeEnum::GuideToUpgradeGreatHall) _showNotEnoughResourcesDialog = true;
    if (type == AlertTypeEnum::UpgradeGreatHall) _showUpgradeGreatHallDialog = true;
}

void PlayerBaseScreen::EnterLogic() {
    _editingBase->SubscribeEvents(BaseViewState::PlayerBaseView);
    _hud.Refresh();
    _main.SetActiveViews({&_hud, &_resourceBars});
    const Ref<IBase> base = _baseProvider.LoadedBase();
    if (!base) return;
    if (base->IsPlayers && !_tutorial.IsInTutorial() &&
        !FindBuilding(*base, ParcelBuildingTypeEnum::BuilderHut))
        return _stateSignal.Fire(BaseViewState::ForceBuildBuilderHut);
    CheckFirstDialogs();
}

void PlayerBaseScreen::CheckFirstDialogs() {
    if (_tutorial.IsInTutorial()) return;
    if (_showUpgradeGreatHallDialog) return CheckUpgradeGreatHallDialog();
    if (_showBuildGoldStorageDialog) return CheckBuildGoldStorage();
    if (!std::exchange(_showReferralPopup, false)) return;
    Dismiss(AlertTypeEnum::ReferralPopup);
    _stateSignal.Fire(BaseViewState::ReferralPopup);
}

void PlayerBaseScreen::CheckUpgradeGreatHallDialog() {
    const Ref<IBase> base = _baseProvider.LoadedBase();
    const Ref<ParcelBuilding> greatHall = FindBuilding(*base, ParcelBuildingTypeEnum::CenterTower);
    if (IsBuilding(*base) || !greatHall) return;
    const auto endHints = [this] {
        if (std::exchange(_showNotEnoughResourcesDialog, false))
            Dismiss(AlertTypeEnum::GuideToUpgradeGreatHall);
        _showUpgradeGreatHallDialog = false;
    };
    if (greatHall->BuildingLevel > 1) {
        endHints();
        return Dismiss(AlertTypeEnum::UpgradeGreatHall);
    }
    const std::vector<Resource>* cost = greatHall->BuildCost.Find(2);
    if (!cost) return;
    _inventory.CanAfford(*cost).Then(this, [this, endHints](bool canAfford) {
        if (!canAfford) {
            if (_showNotEnoughResourcesDialog) ShowNotEnoughResourcesDialog();
            return;
        }
        endHints();
        Show({PageSpokenBy(Elder,
                           "It looks like you have enough resources to <color=orange>upgrade</color> your "
                           "<color=orange>Great Hall</color> to the next level!")},
             AlertTypeEnum::UpgradeGreatHall);
    });
}

void PlayerBaseScreen::ShowNotEnoughResourcesDialog() {
    _showNotEnoughResourcesDialog = false;
    Show({PageSpokenBy(
              Elder, "You'll need to <color=orange>upgrade</color> your <color=orange>Great Hall</color> to "
                     "continue your quest."),
          PlainPage("For that you'll need to collect more resources by <color=orange>battling</color> "
                    "enemies or <color=orange>gathering chests</color> from around the world.")},
         AlertTypeEnum::GuideToUpgradeGreatHall);
}

void PlayerBaseScreen::CheckBuildGoldStorage() {
    const Ref<IBase> base = _baseProvider.LoadedBase();
    if (FindBuilding(*base, ParcelBuildingTypeEnum::Treasury)) {
        _showBuildGoldStorageDialog = false;
        return Dismiss(AlertTypeEnum::BuildGoldStorage);
    }
    if (IsBuilding(*base)) return;
    const auto& types = _buildingTypes.BuildingTypes();
    const auto treasury = std::find_if(types.begin(), types.end(), [](const auto& entry) {
        return entry->ParcelBuildingType == ParcelBuildingTypeEnum::Treasury;
    });
    const std::vector<Resource>* cost =
        treasury == types.end() ? nullptr : (*treasury)->SampleBuilding->BuildCost.Find(1);
    if (!cost) return;
    _inventory.CanAfford(*cost).Then(this, [this](bool canAfford) {
        if (canAfford) ShowBuildGoldStorageDialog();
    });
}

void PlayerBaseScreen::ShowBuildGoldStorageDialog() {
    _showBuildGoldStorageDialog = false;
    Show({PageSpokenBy(Elder, "Looks like you have enough lumber to build your first <color=orange>resource "
                              "building</color>!"),
          PlainPage("You’ll need these to increase your maximum resource capacity.")},
         AlertTypeEnum::BuildGoldStorage);
}

void PlayerBaseScreen::Dismiss(AlertTypeEnum type) { _alertIcons.DismissAlertIcons({type}); }

void PlayerBaseScreen::Show(const std::vector<CharacterTextPage>& pages, AlertTypeEnum reason) {
    _dialogs.ShowCharacterText(pages).Then(this, [this, reason] { Dismiss(reason); });
}

} // namespace Palvo

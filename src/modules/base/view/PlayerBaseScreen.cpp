#include "modules/base/view/PlayerBaseScreen.h"

#include "api/records/base/ParcelBase.h"
#include "api/records/base/ParcelBuilding.h"
#include "core/PromiseTimer.h"
#include "foundation/contracts/IDialogService.h"
#include "foundation/contracts/ITutorialService.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/contracts/IEditingBase.h"
#include "modules/base/screens/build_menu/BuildMenuViewModel.h"
#include "modules/base/screens/great_hall/TaxCollectionAlertViewModel.h"
#include "modules/base/view/BaseHudViewModel.h"
#include "modules/base/view/HintLights.h"
#include "protocol/enumerations/Notifications.h"
#include "screens/Travel.h"
#include "screens/resource_bars/ResourceBarsViewModel.h"
#include "stores/Lists.h"
#include "stores/base/BuildingPlacement.h"
#include "stores/base/IBaseProvider.h"
#include "stores/base/IBuildingTypeProvider.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/inbox/IAlertIconService.h"
#include "stores/inventory/IPlayerInventory.h"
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

// One that the server has yet to confirm counts, too.
bool HasBuilderHut(const IBase& base, IBuildingTypeProvider& types) {
    constexpr auto Hut = ParcelBuildingTypeEnum::BuilderHut;
    const auto* type = FindBy(types.BuildingTypes(), &ParcelBuildingTypeEntry::ParcelBuildingType, Hut);
    return FindBuilding(base, Hut) || (type && (*type)->CurrentBuildingCount > 0);
}

} // namespace

PlayerBaseScreen::PlayerBaseScreen(const Needs& needs) : _needs(needs) {
    needs.AlertIcons.OnAlertIconActivated.Subscribe(this, &PlayerBaseScreen::OnAlertIconActivated);
    // A visit may begin with another screen.
    needs.BaseProvider.OnBaseLoaded.Subscribe(this, [this] {
        if (_needs.BaseProvider.LoadedBase()->IsPlayers) CountHints();
        _demandsHut = true;
    });
}

void PlayerBaseScreen::Enter(BaseViewState) {
    if (!_needs.Loading.IsActive()) return EnterLogic();
    _needs.Timers.While(&_arrival, [this] { return _needs.Loading.IsActive(); }).Then(this, [this] {
        if (_needs.StateSignal.CurrentState() == BaseViewState::PlayerBaseView) EnterLogic();
    });
}

void PlayerBaseScreen::Exit(BaseViewState next) {
    _arrival.Renew();
    // Nobody speaks over a chest or a celebration.
    if (next != BaseViewState::LevelUp && !IsChestOpen(next)) return;
    for (; _hintPages > 0; --_hintPages)
        _needs.Dialogs.ShowNextCharacterText().Catch(this, [](const std::exception&) {}); // it was read
}

void PlayerBaseScreen::CountHints() {
    const auto count = [this](AlertTypeEnum type, bool PlayerBaseScreen::*flag) {
        _needs.AlertIcons.CheckActiveAlertIcons({type}).Then(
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
    const Ref<IBase> base = _needs.BaseProvider.LoadedBase();
    // Whoever asks for it at another player's base is led home.
    if (base && !base->IsPlayers) return void(_needs.Travel.ToOwnBase());
    _needs.EditingBase->SubscribeEvents(BaseViewState::PlayerBaseView);
    _needs.Hud.GetProfileButton()->Refresh();
    _needs.Hud.SetOnlyButtons({});
    _needs.Main.SetActiveViews({&_needs.Hud, &_needs.ResourceBars});
    if (!base) return;
    if (!_needs.Tutorial.IsInTutorial() && _demandsHut && !HasBuilderHut(*base, _needs.BuildingTypes))
        DemandHut();
    if (!std::exchange(_hasShownTaxCollectionAlert, true)) return GreetWithTaxes();
    GiveHint();
}

// As soon as the player can build it: until then they need their base to get what it costs. And once a visit:
// the server may know of work that another device has given to the builder.
void PlayerBaseScreen::DemandHut() {
    BuildListEntryViewModel* hut = _needs.BuildMenu.Find(ParcelBuildingTypeEnum::BuilderHut);
    const auto answer = hut && _hintPages == 0 ? hut->CanBuildNow() : Promise<bool>::Resolved(false);
    answer.Then(&_arrival, [this](bool canBuild) {
        // What the builder has just finished may be celebrated first.
        _needs.Timers.Wait(&_arrival, 1).Then(&_arrival, [this, canBuild] {
            if (!canBuild) return DemandHut();
            _demandsHut = false;
            _needs.StateSignal.Fire(BaseViewState::ForceBuildBuilderHut);
        });
    });
}

void PlayerBaseScreen::GreetWithTaxes() {
    _needs.GreatHall.GetTaxReserve().Then(this, [this, here = _needs.StateSignal.Here()](int32_t reserve) {
        if (here.IsLeft()) return void(_hasShownTaxCollectionAlert = false); // the next time, then
        if (reserve < 1) return GiveHint();
        _needs.TaxAlert.Setup(reserve);
        _needs.StateSignal.Fire(BaseViewState::ShowTaxCollectionAlert);
    });
}

// Who only passes through, on the way to what they are building, gets none.
void PlayerBaseScreen::GiveHint() {
    _needs.Timers.Wait(&_arrival, 1).Then(&_arrival, [this] { CheckFirstDialogs(); });
}

void PlayerBaseScreen::CheckFirstDialogs() {
    if (_needs.Tutorial.IsInTutorial()) return;
    if (_showUpgradeGreatHallDialog) return CheckUpgradeGreatHallDialog();
    if (_showBuildGoldStorageDialog) return CheckBuildGoldStorage();
    if (!std::exchange(_showReferralPopup, false)) return;
    Dismiss(AlertTypeEnum::ReferralPopup);
    _needs.StateSignal.Fire(BaseViewState::ReferralPopup);
}

void PlayerBaseScreen::CheckUpgradeGreatHallDialog() {
    const Ref<IBase> base = _needs.BaseProvider.LoadedBase();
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
    _needs.Inventory.CanAfford(*cost).Then(&_arrival, [this, endHints](bool canAfford) {
        if (!canAfford) {
            if (_showNotEnoughResourcesDialog) ShowNotEnoughResourcesDialog();
            return;
        }
        endHints();
        _needs.Lights->LeadToGreatHallUpgrade();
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
    const Ref<IBase> base = _needs.BaseProvider.LoadedBase();
    if (FindBuilding(*base, ParcelBuildingTypeEnum::Treasury)) {
        _showBuildGoldStorageDialog = false;
        return Dismiss(AlertTypeEnum::BuildGoldStorage);
    }
    if (IsBuilding(*base)) return;
    const auto& types = _needs.BuildingTypes.BuildingTypes();
    const auto treasury = std::find_if(types.begin(), types.end(), [](const auto& entry) {
        return entry->ParcelBuildingType == ParcelBuildingTypeEnum::Treasury;
    });
    const std::vector<Resource>* cost =
        treasury == types.end() ? nullptr : (*treasury)->SampleBuilding->BuildCost.Find(1);
    if (!cost) return;
    _needs.Inventory.CanAfford(*cost).Then(&_arrival, [this](bool canAfford) {
        if (canAfford) ShowBuildGoldStorageDialog();
    });
}

void PlayerBaseScreen::ShowBuildGoldStorageDialog() {
    _showBuildGoldStorageDialog = false;
    Show({PageSpokenBy(Elder, "Looks like you have enough lumber to build your first <color=orange>resource "
                              "building</color>!"),
          PlainPage("You’ll need these to increase your maximum resource capacity.")},
         AlertTypeEnum::BuildGoldStorage)
        .Then(&_arrival, [this] { _needs.Lights->LeadToTreasury(); });
}

void PlayerBaseScreen::Dismiss(AlertTypeEnum type) { _needs.AlertIcons.DismissAlertIcons({type}); }

Promise<> PlayerBaseScreen::Show(const std::vector<CharacterTextPage>& pages, AlertTypeEnum reason) {
    _hintPages = pages.size();
    return _needs.Dialogs.ShowCharacterText(pages).Then(this, [this, reason] {
        if (std::exchange(_hintPages, 0) > 0)
            Dismiss(reason); // otherwise it comes once more, after a new start
    });
}

} // namespace Palvo

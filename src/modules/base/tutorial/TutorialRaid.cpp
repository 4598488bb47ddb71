#include "modules/base/tutorial/TutorialRaid.h"

#include "api/records/base/ParcelBuilding.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "foundation/contracts/CharacterText.h"
#include "foundation/contracts/IDialogService.h"
#include "modules/base/battle/IBattleHandler.h"
#include "modules/base/battle/tutorial/TutorialDefenseBattleHandler.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/contracts/IBaseBuildingController.h"
#include "modules/base/contracts/IBaseViewer.h"
#include "modules/base/contracts/IEditingBase.h"
#include "modules/base/overlays/TutorialOverlays.h"
#include "modules/base/view/BaseViewCamera.h"

namespace Palvo {

void TutorialRaid::AddSteps() {
    AddStep(BaseViewState::TutorialBarbarianAttackScene, [this] { WaitForTurret(); });
    AddStep(BaseViewState::TutorialBaseHeal, [this] {
        _needs.Main.RemoveAllViews();
        _needs.Raid.HealBase().Then(&_step, [this] {
            _needs.ToggleBubbles.Fire(false);
            _signal.Fire(BaseViewState::TutorialDynamic);
        });
    });
}

IBaseBuildingController* TutorialRaid::FindTurret() const {
    for (IBaseBuildingController* building : _needs.BaseViewer.BaseBuildingControllers())
        if (building->ParcelBuilding()->ParcelBuildingType == ParcelBuildingTypeEnum::Turret) return building;
    return nullptr;
}

void TutorialRaid::WaitForTurret() {
    _timers
        .Until(&_step,
               [this] {
                   IBaseBuildingController* turret = FindTurret();
                   return !turret || turret->ParcelBuilding()->IsDoneBuilding();
               })
        .Then(&_step, [this] { FindTurret() ? Attack() : Skip(); });
}

void TutorialRaid::Attack() {
    _needs.EditingBase->UnsubscribeEvents();
    _needs.Main.SetActiveViews({&_needs.Letterbox});
    _needs.ToggleBubbles.Fire(true); // they go
    _needs.Camera.ZoomTo(_needs.Camera.CurrentZoom(), BaseViewCamera::DefaultZoom, 1.5f);
    _timers.Wait(&_step, 0.85f)
        .Then(&_step, [this] { return _needs.BattleHandler.InitializeBattle(_needs.Raid); })
        .Then(&_step,
              [this] {
                  CharacterTextPage order =
                      PageSpokenBy(CharacterPortraitEnum::BarbarianKing, "Axemen, ATTTTAAAAACCCKKKK!");
                  order.Position = 0.2f;
                  _isShouting = true;
                  _dialogs.ShowCharacterText({order}).Finally(this, [this] { _isShouting = false; });
                  RestAfterFrame(BaseViewState::TutorialBlank);
              })
        .Catch(&_step, [this](const std::exception&) { Skip(); });
}

// Whoever waits for the end of the raid need not.
void TutorialRaid::Skip() {
    Log::Exception("There is no raid", "TutorialBarbarianAttackScene_Enter");
    RestAfterFrame(BaseViewState::TutorialBlank);
    _timers.Until(&_visit, [this] { return _signal.CurrentState() == BaseViewState::TutorialStandby; })
        .Then(&_visit, [this] { _signal.Fire(BaseViewState::TutorialDynamic); });
}

void TutorialRaid::Leave() {
    _visit.Renew();
    _needs.BattleHandler.DeinitializeBattle();
    if (_isShouting) ShowNextCharacterText(); // there is none
}

} // namespace Palvo

#include "modules/base/tutorial/TutorialRaid.h"

#include "core/PromiseTimer.h"
#include "foundation/contracts/CharacterText.h"
#include "foundation/contracts/IDialogService.h"
#include "modules/base/battle/IBattleHandler.h"
#include "modules/base/battle/tutorial/TutorialDefenseBattleHandler.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/contracts/IEditingBase.h"
#include "modules/base/overlays/TutorialOverlays.h"
#include "modules/base/view/BaseViewCamera.h"

namespace Palvo {

void TutorialRaid::AddSteps() {
    RequireToWaitFor(BaseViewState::TutorialBarbarianAttackScene, Type::Turret);
    AddStep(BaseViewState::TutorialBarbarianAttackScene, [this] { WaitForTurret(); });
    AddStep(BaseViewState::TutorialBaseHeal, [this] {
        _screen.Main.RemoveAllViews();
        _needs.Raid.HealBase().Then(&_step, [this] {
            _needs.ToggleBubbles.Fire(false);
            _signal.Fire(BaseViewState::TutorialDynamic);
        });
    });
}

void TutorialRaid::WaitForTurret() {
    _timers.Until(&_step, [this] { return IsBuilt(Type::Turret); }).Then(&_step, [this] { Attack(); });
}

void TutorialRaid::Attack() {
    _screen.Editing->UnsubscribeEvents();
    ShowOnly({&_needs.Letterbox});
    _needs.ToggleBubbles.Fire(true); // they go
    _screen.Camera.ZoomTo(_screen.Camera.CurrentZoom(), BaseViewCamera::DefaultZoom, 1.5f);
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
        .Catch(&_step, [this](const std::exception& error) { Skip(error.what()); });
}

bool TutorialRaid::MayLeave() const { return !_needs.BattleHandler.IsFighting(); }

void TutorialRaid::Leave() {
    BaseTutorial::Leave();
    _needs.BattleHandler.DeinitializeBattle();
    if (_isShouting) ShowNextCharacterText(); // there is none
}

} // namespace Palvo

#include "modules/base/tutorial/TutorialRetaliation.h"

#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "foundation/contracts/IDialogService.h"
#include "foundation/contracts/IInput.h"
#include "foundation/contracts/SessionSignals.h"
#include "modules/base/battle/BattleMusic.h"
#include "modules/base/battle/IBattleHandler.h"
#include "modules/base/battle/attack/EnemyBaseViewModel.h"
#include "modules/base/battle/hud/BattleStarsViewModel.h"
#include "modules/base/battle/hud/VictoryViewModel.h"
#include "modules/base/battle/tutorial/TutorialAttackBattleHandler.h"
#include "modules/base/battle/tutorial/TutorialScoutInfoProvider.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/contracts/IEditingBase.h"
#include "modules/base/data/TutorialBarbarianBaseProvider.h"
#include "modules/base/overlays/TutorialOverlays.h"
#include "modules/base/view/BaseViewCamera.h"
#include "modules/base/view/BaseViewer.h"
#include "ui/contracts/ILoadingScreenArt.h"
#include "ui/contracts/ILoadingScreenService.h"

namespace Palvo {
namespace {

const std::string campTask = "TutorialBarbarianRetaliationScout_Enter";

} // namespace

void TutorialRetaliation::AddSteps() {
    AddStep(
        Step::TutorialBarbarianRetaliationScout, [this] { Scout(); },
        [this] { _needs.Loading.ReportProgress(campTask, 1); });
    AddStep(Step::TutorialBarbarianRetaliationStart, [this] { StartBattle(); });
    AddStep(
        Step::TutorialBarbarianRetaliationBattle, [this] { ShowHowToPlace(); },
        [this] {
            _dialogs.DismissShowText().Catch(this, [](const std::exception&) {}); // it may be gone
            _screen.Main.RemoveView(_needs.Hand);
        });
    AddStep(
        Step::TutorialBattleVictory,
        [this] {
            ShowNextCharacterText();
            ShowOnly({&_needs.Victory});
        },
        [this] {
            _needs.Battle.ResetView();
            _needs.Stars.ResetView();
        });
}

void TutorialRetaliation::Scout() {
    _needs.LoadingArt.ShowArt(LoadingScreenArtType::EnemyBase);
    _needs.Loading.Create(campTask);
    _screen.Editing->UnsubscribeEvents();
    _needs.SoundProvider.SoundsMusic().Then(&_step, [this](const Ref<SoundsMusic>& music) {
        _needs.SoundService.SetMusic(music->ScoutMusic, 0, 1.25f, false)
            .Catch(&_step, [](const std::exception&) {}); // another one was asked for
    });
    _needs.BaseViewer.Deinitialize();
    _needs.BaseViewer.SetBaseProvider(_needs.Camp);
    const Promise<> camp = _needs.BaseViewer.Initialize();
    camp.Progress(&_step,
                  [this](float progress) { _needs.Loading.ReportProgress(campTask, progress * 0.95f); });
    camp.Then(&_step, [this] { return _needs.ScoutInfo.Setup(); })
        .Then(&_step, [this] { return _needs.Platform.SetupPlatform(BuildingSkinEnum::Default); })
        .Then(&_step,
              [this] {
                  _screen.Camera.ResetCamera();
                  _screen.Camera.SetZoom(50);
                  ShowOnly({&_needs.EnemyBase});
                  _signal.Fire(Step::TutorialBlank);
              })
        .Catch(&_step, [this](const std::exception_ptr& error) {
            GiveUp(error, "TutorialBarbarianRetaliationScout");
        });
}

void TutorialRetaliation::StartBattle() {
    _needs.Battle.SetShowPlayerData(true);
    ShowOnly({&_needs.Battle, &_needs.Stars});
    PlayBattleMusic(this, _needs.SoundProvider, _needs.SoundService);
    _needs.BattleHandler.InitializeBattle(_needs.Attack)
        .Catch(&_visit, [this](const std::exception_ptr& error) {
            GiveUp(error, "TutorialBarbarianRetaliationStart");
        });
    RestAfterFrame(Step::TutorialBlank);
}

// Until the first finger comes down.
void TutorialRetaliation::ShowHowToPlace() {
    _needs.Hand.SetShouldPointAtAxeman(false);
    _screen.Main.AddView(_needs.Hand);
    _timers.Wait(&_step, 0.5f)
        .Then(&_step,
              [this] {
                  _dialogs.ShowText("<color=orange>Tap to place a unit</color>. Tap multiple times to "
                                    "place multiple units.",
                                    120, false, 0.25f);
                  return _timers.Until(&_step, [this] { return _needs.Input.TouchCount() > 0; });
              })
        .Then(&_step, [this] {
            _dialogs.DismissShowText().Catch(this, [](const std::exception&) {});
            _needs.Hand.SetNonBlockingMenuExitTrigger(true);
        });
}

// Nobody could lead on from here.
void TutorialRetaliation::GiveUp(const std::exception_ptr& error, const char* step) {
    Log::Exception(error, step);
    _needs.Reset.Fire();
}

bool TutorialRetaliation::MayLeave() const { return !_needs.BattleHandler.IsFighting(); }

void TutorialRetaliation::Leave() {
    BaseTutorial::Leave();
    _needs.BattleHandler.DeinitializeBattle();
    _needs.BaseViewer.SetBaseProvider(_needs.BaseProvider);
}

} // namespace Palvo

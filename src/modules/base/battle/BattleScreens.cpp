#include "modules/base/battle/BattleScreens.h"

#include "foundation/AttributionEvents.h"
#include "foundation/contracts/IBannerService.h"
#include "foundation/contracts/IDialogService.h"
#include "foundation/contracts/ITextProvider.h"
#include "modules/base/battle/BattleMusic.h"
#include "modules/base/battle/IBattleHandler.h"
#include "modules/base/battle/attack/BattleViewModel.h"
#include "modules/base/battle/hud/BattleStarsViewModel.h"
#include "modules/base/battle/hud/VictoryViewModel.h"
#include "modules/base/battle/replay/BattleReplayViewModel.h"
#include "modules/base/contracts/IEditingBase.h"
#include "stores/base/IBattleReplayProvider.h"
#include "ui/ErrorNotices.h"
#include "ui/MainCanvases.h"

namespace Palvo {

void BattleReplayScreen::Enter(BaseViewState) {
    _editingBase->UnsubscribeEvents();
    _banners.SetCanShowBanners(false);
    if (_battleReplay.GetIsStrongholdWarReplay())
        _main.SetActiveViews({&_battleReplay});
    else
        _main.SetActiveViews({&_battleReplay, &_stars});
    PlayBattleMusic(this, _soundProvider, _soundService);
    _battleHandler.InitializeBattle().Catch(this, [this](const std::exception_ptr&) { TellWhyNot(); });
    AttributionEvents::Log("BattleReplay");
}

// The base can still be looked at, and left.
void BattleReplayScreen::TellWhyNot() {
    if (!_replays.BattleInput()) return _notices.Show("BattleReplayExpired", "Replay has expired", 3.5f);
    _texts.GetText(std::vector<std::string>{"Battle_Enter.Fail.Title", "Battle_Enter.Fail.Message"})
        .Catch(this,
               [](const std::exception_ptr&) {
                   return std::vector<std::string>{
                       "Could not start battle", "Sorry for the inconvenience, we couldnt start your battle"};
               })
        .Then(this, [this](const std::vector<std::string>& texts) {
            _dialogs.DisplayAlert(texts[0], texts[1], false, false);
        });
}

// However the player leaves, nothing fights on behind the next screen.
void BattleReplayScreen::Exit(BaseViewState next) {
    if (next != BaseViewState::Victory) _battleHandler.DeinitializeBattle();
}

void VictoryScreen::Enter(BaseViewState) { _main.SetActiveViews({&_victory}); }

// The result stays as it is: the player sees it until the clouds have closed. The next battle clears it.
void VictoryScreen::Exit(BaseViewState) {
    _battle.ResetView();
    _stars.ResetView();
}

} // namespace Palvo

#include "modules/base/screens/level_up/LevelUpScreen.h"

#include "modules/base/screens/level_up/GreatHallLevelUpScreenViewModel.h"
#include "ui/MainCanvases.h"
#include "ui/contracts/ISoundProvider.h"
#include "ui/contracts/ISoundService.h"

namespace Palvo {

void LevelUpScreen::Enter(BaseViewState previous) {
    const bool comesFromElsewhere =
        previous == BaseViewState::ApplySpeedUpTimer || previous == BaseViewState::UserProfile;
    _levelUp.Setup(comesFromElsewhere ? BaseViewState::PlayerBaseView : previous);
    _main.SetActiveViews({&_levelUp});
    _soundProvider.SoundsEffects().Then(this, [this](const Ref<SoundsEffects>& sounds) {
        _soundService.PlayEffect(sounds->GreatHallFanfareSound);
    });
}

void LevelUpScreen::Exit(BaseViewState) { _main.RemoveView(_levelUp); }

} // namespace Palvo

#pragma once

#include "core/Owner.h"
#include "modules/base/contracts/IBaseScreen.h"

namespace Palvo {

class GreatHallLevelUpScreenViewModel;
class ISoundProvider;
class ISoundService;
class MainUIViewModel;

class LevelUpScreen final : public IBaseScreen, private Owner {
public:
    LevelUpScreen(MainUIViewModel& main, GreatHallLevelUpScreenViewModel& levelUp,
                  ISoundProvider& soundProvider, ISoundService& soundService)
        : _main(main), _levelUp(levelUp), _soundProvider(soundProvider), _soundService(soundService) {}

    BaseViewState State() const override { return BaseViewState::LevelUp; }
    void Enter(BaseViewState previous) override;
    void Exit(BaseViewState next) override;

private:
    MainUIViewModel& _main;
    GreatHallLevelUpScreenViewModel& _levelUp;
    ISoundProvider& _soundProvider;
    ISoundService& _soundService;
};

} // namespace Palvo

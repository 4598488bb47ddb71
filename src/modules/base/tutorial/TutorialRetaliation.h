#pragma once

#include "core/Container.h"
#include "modules/base/tutorial/BaseTutorial.h"

namespace Palvo {

class BaseViewer;
class BaseviewHandGestureViewModel;
class BattleStarsViewModel;
class BattleViewModel;
class EnemyBaseTutorialViewModel;
class IBaseProvider;
class IBaseViewPlatform;
class IBattleHandler;
class IInput;
class ILoadingScreenArt;
class ILoadingScreenService;
class ISoundProvider;
class ISoundService;
class TutorialAttackBattleHandler;
class TutorialBarbarianBaseProvider;
class TutorialScoutInfoProvider;
class VictoryTutorialViewModel;
struct ResetSignal;

// The player strikes back. The camp of the barbarians stands in for their own base until they have won, or
// leave.
class TutorialRetaliation final : public BaseTutorial {
public:
    struct Needs {
        BaseTutorialScreen& Screen;
        ResetSignal& Reset;
        Palvo::BaseViewer& BaseViewer;
        IBaseProvider& BaseProvider;
        TutorialBarbarianBaseProvider& Camp;
        IBaseViewPlatform& Platform;
        TutorialScoutInfoProvider& ScoutInfo;
        IBattleHandler& BattleHandler;
        TutorialAttackBattleHandler& Attack;
        EnemyBaseTutorialViewModel& EnemyBase;
        BattleViewModel& Battle;
        BattleStarsViewModel& Stars;
        VictoryTutorialViewModel& Victory;
        BaseviewHandGestureViewModel& Hand;
        ILoadingScreenService& Loading;
        ILoadingScreenArt& LoadingArt;
        IInput& Input;
        ISoundProvider& SoundProvider;
        ISoundService& SoundService;
    };
    explicit TutorialRetaliation(const Needs& needs) : BaseTutorial(needs.Screen), _needs(needs) {}

    void Leave() override;
    bool MayLeave() const override;

private:
    void AddSteps() override;
    void Scout();
    void StartBattle();
    void ShowHowToPlace();
    void GiveUp(const std::exception_ptr& error, const char* step);

    const Needs _needs;
};

} // namespace Palvo

#pragma once

#include "core/Container.h"
#include "core/Owner.h"
#include "modules/base/contracts/IBaseScreen.h"

#include <exception>

namespace Palvo {

class BaseViewStateSignal;
class BattleStarsViewModel;
class BattleViewModel;
class EnemyBaseViewModel;
class ErrorNotices;
class IBannerService;
class IBaseProvider;
class IBattleHandler;
class IDialogService;
class IEditingBase;
class IEmpireCityService;
class ILoadingScreenService;
class IScoutInfoProvider;
class ISoundProvider;
class ISoundService;
class ITextProvider;
class ITutorialService;
class MainUIViewModel;
class ScoutButtonViewModel;
struct BattleEnterSignal;

// Lets the player look at the base of an enemy before they attack it.
class EnemyBaseScreen final : public IBaseScreen, private Owner {
public:
    struct Needs {
        MainUIViewModel& Main;
        EnemyBaseViewModel& EnemyBase;
        Lazy<ScoutButtonViewModel> ScoutButton; // for whoever was found by a search
        IScoutInfoProvider& ScoutInfo;
        IBaseProvider& BaseProvider;
        Lazy<IEditingBase> EditingBase;
        IBannerService& Banners;
        ILoadingScreenService& Loading;
    };
    explicit EnemyBaseScreen(const Needs& needs) : _needs(needs) {}

    BaseViewState State() const override { return BaseViewState::EnemyBaseView; }
    void Enter(BaseViewState previous) override;
    void Exit(BaseViewState next) override;

private:
    void Scout();

    Needs _needs;
    bool _wasFound = false; // by a search
};

// An attack, from the server's permission to its last blow.
class BattleScreen : public IBaseScreen, protected Owner {
public:
    struct Needs {
        MainUIViewModel& Main;
        BattleViewModel& Battle;
        BattleStarsViewModel& Stars;
        IBattleHandler& BattleHandler;
        Lazy<IEditingBase> EditingBase;
        BaseViewStateSignal& States;
        BattleEnterSignal& BattleEnter;
        ITutorialService& Tutorial;
        ISoundProvider& SoundProvider;
        ISoundService& SoundService;
        IDialogService& Dialogs;
        ErrorNotices& Notices;
        ITextProvider& Texts;
    };
    explicit BattleScreen(const Needs& needs);

    BaseViewState State() const override { return BaseViewState::Battle; }
    void Enter(BaseViewState previous) override;
    void Exit(BaseViewState next) override;
    bool MayLeave() const override { return false; }

protected:
    void Start();
    // Where the base can be looked at, without a battle.
    virtual BaseViewState BeforeTheBattle() const { return BaseViewState::EnemyBaseView; }
    virtual void TellWhyNot(const std::exception_ptr& error);
    void ShowFailure(const std::string& key, const std::string& builtIn,
                     const std::vector<std::string>& args = {});

    Needs _needs;
};

// An attack on a stronghold in a war of empires: there is no loot, and no star.
class EmpireEventBattleScreen final : public BattleScreen {
public:
    struct Needs {
        BattleScreen::Needs Battle;
        IEmpireCityService& City;
    };
    explicit EmpireEventBattleScreen(const Needs& needs) : BattleScreen(needs.Battle), _city(needs.City) {}
    BaseViewState State() const override { return BaseViewState::EmpireEventBattle; }
    void Enter(BaseViewState previous) override;

protected:
    BaseViewState BeforeTheBattle() const override { return BaseViewState::AttackEmpireEventBattleBase; }
    void TellWhyNot(const std::exception_ptr& error) override;

private:
    void TellWhatIsLeft();

    IEmpireCityService& _city;
};

} // namespace Palvo

#pragma once

#include "core/Container.h"
#include "modules/base/battle/attack/BattleViewModel.h"
#include "modules/base/overlays/WorldButtonViewModel.h"

namespace Palvo {

class BaseViewStateSignal;
class ErrorNotices;
class IArmyProvider;
class IInterstitialService;
class IScoutInfoProvider;
struct RetaliationSignal;

// The base of an enemy, before the attack: what there is to win, and with what. It shows the panels of the
// battle that may follow.
class EnemyBaseViewModel : public ViewModel {
    Q_OBJECT
    PROPERTY(Palvo::BattleViewModel*, Battle)
    PROPERTY(Palvo::WorldButtonViewModel*, WorldButton)
    QUIET_PROPERTY(bool, CanClickAttackButton, true)
    PROPERTY(bool, MustAttack, false) // before the way back is open
public:
    struct Needs {
        BattleViewModel& Battle;
        WorldButtonViewModel& WorldButton;
        IScoutInfoProvider& ScoutInfo;
        IArmyProvider& Army;
        BaseViewStateSignal& States;
        RetaliationSignal& Retaliation;
        IInterstitialService& Interstitials;
        ErrorNotices& Notices;
    };
    explicit EnemyBaseViewModel(const Needs& needs);

    Q_INVOKABLE void BaseViewStateBattlePrep();
    Q_INVOKABLE void ReturnToMap();

private:
    void Attack();
    void Refuse(const std::string& key, const char* builtIn);

    Needs _needs;
};

// The camp of the barbarians, at which newcomers learn to attack with troops that are lent to them.
class EnemyBaseTutorialViewModel final : public EnemyBaseViewModel {
    Q_OBJECT
public:
    explicit EnemyBaseTutorialViewModel(const Needs& needs) : EnemyBaseViewModel(needs) {
        SetMustAttack(true);
    }
};

} // namespace Palvo

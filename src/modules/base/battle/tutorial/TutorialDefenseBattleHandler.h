#pragma once

#include "core/Owner.h"
#include "modules/base/battle/IBattleKind.h"

namespace Palvo {

class BaseViewStateSignal;
class FightCamera;
class IBaseViewer;
class ICountLerpController;

// Two barbarians raid the player's own base, so that its first turret can show what it is good for. Nothing
// is at stake: when they are gone, the base is made whole again.
class TutorialDefenseBattleHandler final : public IBattleKind, private Owner {
public:
    TutorialDefenseBattleHandler(IBaseViewer& baseViewer, FightCamera& camera, ICountLerpController& counter,
                                 BaseViewStateSignal& states)
        : _baseViewer(baseViewer), _camera(camera), _counter(counter), _states(states) {}

    Promise<Battle::BattleInput> CreateBattleInput() override;
    BattleHudViewModel* Hud() override { return nullptr; }
    bool HasStars() override { return false; }
    void BeforeStep(Battle::IBattle& battle) override;
    Promise<std::optional<BattleResult>> FinishBattle(Battle::IBattle& battle) override;
    void EndBattle() override;

    // After the raid, before the eyes of the player.
    Promise<> HealBase();

private:
    bool IsFree(GridPosition battleCell) const;

    IBaseViewer& _baseViewer;
    FightCamera& _camera;
    ICountLerpController& _counter;
    BaseViewStateSignal& _states;

    Scope _raid;
    Battle::IBattle* _fought = nullptr; // until the base is healed
    Promise<std::optional<BattleResult>> _healed;
};

} // namespace Palvo

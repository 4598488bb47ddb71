#pragma once

#include "core/Ref.h"
#include "engine/views/ViewModel.h"
#include "ui/OwnedRows.h"

#include <functional>

namespace Palvo {

class BaseViewStateSignal;
class ISoundProvider;
class ISoundService;
class Travel;
struct BattleResult;

class VictoryScreenTroopViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(int, TroopType, 0)
    PROPERTY(int, Count, 0)
public:
    VictoryScreenTroopViewModel(int troopType, int count) {
        SetTroopType(troopType);
        SetCount(count);
    }
};

// What a battle brought in, and what it cost.
class VictoryViewModel : public ViewModel {
    Q_OBJECT
    PROPERTY(bool, IsVictory, false)
    PROPERTY(bool, FirstStarIsLit, false)
    PROPERTY(bool, SecondStarIsLit, false)
    PROPERTY(bool, ThirdStarIsLit, false)
    QUIET_PROPERTY(bool, IsReplayShown, false) // of an attack on the player: stars and loot are the enemy's
    QUIET_PROPERTY(bool, IsUnconfirmed, false) // by the server
    QUIET_PROPERTY(bool, IsRefused, false)     // ... which does not accept it
    QUIET_PROPERTY(bool, IsOfWar, false)       // which is about destruction alone
    QUIET_PROPERTY(float, Destruction, 0)
    QUIET_PROPERTY(int, GoldRewards, 0)
    QUIET_PROPERTY(int, StoneRewards, 0)
    QUIET_PROPERTY(int, WoodRewards, 0)
    QUIET_PROPERTY(int, GainedCrowns, 0)
    OWNED_ROWS(VictoryScreenTroopViewModel, LostTroops)
public:
    VictoryViewModel(Travel& travel, BaseViewStateSignal& baseViewStateSignal, ISoundProvider& soundProvider,
                     ISoundService& soundService)
        : _travel(travel), _baseViewStateSignal(baseViewStateSignal), _soundProvider(soundProvider),
          _soundService(soundService) {}

    virtual void Show(const BattleResult& result);
    void ResetView();

    Q_INVOKABLE virtual void ReturnToMapView();
    Q_INVOKABLE void OnReplayButtonPressed();
    // As the stars appear; each only sounds if it is lit.
    Q_INVOKABLE void PlayStarSound(int star);

private:
    void LightStars(int starCount);
    void PlayMusic();

    Travel& _travel;
    BaseViewStateSignal& _baseViewStateSignal;
    ISoundProvider& _soundProvider;
    ISoundService& _soundService;
    std::function<void()> _wayBack;
};

// The tutorial goes on with the same prize, however its battle went.
class VictoryTutorialViewModel final : public VictoryViewModel {
    Q_OBJECT
public:
    using VictoryViewModel::VictoryViewModel;
    void Show(const BattleResult& result) override;
    void ReturnToMapView() override { OnReplayButtonPressed(); } // into the base once more
};

} // namespace Palvo

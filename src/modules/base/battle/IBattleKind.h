#pragma once

#include "api/records/base/BaseInfo.h"
#include "battle/BattleInput.h"
#include "core/OrderedMap.h"
#include "core/Promise.h"

#include <functional>
#include <optional>

namespace Palvo::Battle {
class IBattle;
}

namespace Palvo {

class BattleHudViewModel;

// What the victory screen tells.
struct BattleResult {
    BattleOutcome Status{};  // as the player on this side sees it
    BattleOutcome Outcome{}; // of the attack: it lights the stars
    OrderedMap<ItemTypeEnum, int32_t> ResourcesGained;
    int32_t Crowns = 0;
    OrderedMap<TroopTypeEnum, int32_t> TroopsLost;
    std::optional<float> Destruction; // in a war, which is about nothing else
    bool IsReplay = false;
    bool IsUnconfirmed = false;    // by the server
    bool IsRefused = false;        // ... which has answered that it does not accept the result
    std::function<void()> WayBack; // from its screen; without one, the player gets onto the map

    int StarCount() const {
        return Outcome < BattleOutcome::OneStarVictory ? 0 : int(Outcome) - int(BattleOutcome::Defeat);
    }
};

// What one kind of battle has of its own: an attack, a replay, a scene of the tutorial. Everything else is
// the same for all of them. The battle's steps rest while these are called.
class IBattleKind {
public:
    virtual ~IBattleKind() = default;
    // Whether players come to a base for it. Nobody does for one that is staged.
    virtual bool IsFor(EntryIntentEnum /*entryIntent*/) { return false; }
    virtual Promise<Battle::BattleInput> CreateBattleInput() = 0;
    virtual BattleHudViewModel* Hud() = 0; // or none
    virtual bool HasStars() = 0;
    virtual int BuildingsLostBefore() { return 0; } // in earlier attacks; walls do not count
    // Whether the server waits for the result: such a battle comes to an end also when the player quits.
    virtual bool IsAtStake() { return false; }
    virtual void BeforeStep(Battle::IBattle& battle) = 0;
    // The battle is over: resolves with what to show, or with nothing if the player goes elsewhere.
    virtual Promise<std::optional<BattleResult>> FinishBattle(Battle::IBattle& battle) = 0;
    // The battle is gone, whether it came to its end or not.
    virtual void EndBattle() {}
};

} // namespace Palvo

#pragma once

#include "battle/IBattle.h"
#include "core/WorkerPool.h"
#include "modules/base/battle/BattleFrame.h"

#include <atomic>
#include <exception>
#include <memory>
#include <unordered_map>
#include <vector>

namespace Palvo {

// A battle whose steps run on a worker, one call at a time, while the main thread draws the one before. The
// worker keeps what it works on: whoever drops the run need not wait for it.
class BattleRun final : public std::enable_shared_from_this<BattleRun>, private Owner {
public:
    // What the battle has reported since it was last asked.
    struct News {
        std::vector<BattleAttack> Attacks;
        std::vector<const Battle::IBattleEntry*> FirstTargets; // of new attackers
        std::vector<int> Stars;   // 0 for the great hall, 1 for half of the base, 2 for all of it
        std::exception_ptr Error; // of the last call
    };

    explicit BattleRun(std::unique_ptr<Battle::IBattle> battle);
    ~BattleRun() { EndOwned(); }

    bool IsFree() const { return _isFree.load(std::memory_order_acquire); }
    void Tick(WorkerPool& worker, float deltaTime); // only while it is free, as all that follows
    News TakeNews() { return std::exchange(_news, {}); }
    Battle::IBattle& Battle() { return *_battle; }

private:
    void Listen(Battle::IBattleEntry& entry, float stepsSaved);

    News _news;
    std::unordered_map<const Battle::IBattleEntry*, const Battle::IBattleEntry*> _lastTargets; // of attackers
    std::unique_ptr<Battle::IBattle> _battle;
    std::atomic<bool> _isFree = true;
};

} // namespace Palvo

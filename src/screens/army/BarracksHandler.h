#pragma once

#include "api/records/inventory/Resource.h"
#include "core/Container.h"
#include "core/Lifecycle.h"
#include "core/OrderedMap.h"
#include "core/Owner.h"
#include "core/Promise.h"
#include "screens/army/IBarracksHandler.h"

#include <deque>
#include <string>

namespace Palvo {

class Armory;
class BarracksRecruitingQueueViewModel;
class BarracksViewModel;
class ErrorNotices;
class IArmyProvider;
class IPlayerInventory;
class ISpeedUpService;
class ISpellService;
class PromiseTimerRunner;

// Sends one request after another: first those that make room, then all new recruits together. So the server
// never finds the army too large where the player saw that it was not.
class BarracksHandler final : public IBarracksHandler,
                              public IInitializable,
                              public ITickable,
                              private Owner {
public:
    struct Needs {
        IArmyProvider& ArmyProvider;
        IPlayerInventory& PlayerInventory;
        ISpellService& SpellService;
        Palvo::Armory& Armory;
        BarracksRecruitingQueueViewModel& Queue;
        BarracksViewModel& Barracks;
        PromiseTimerRunner& Timers;
        ErrorNotices& Notices;
        Lazy<ISpeedUpService> SpeedUps;
    };
    explicit BarracksHandler(const Needs& needs);

    void Initialize() override { TryRefreshBarracks(); }
    void Tick() override;

    void RecruitTroop(const TroopUnit& troopUnit) override;
    void RemoveTroop(const Ref<BarrackUnit>& barrackUnit) override;
    void RemoveTroop(TroopTypeEnum troopType) override;
    void EquipSpell(SpellTypeEnum spellType) override;
    void UnequipSpell(SpellTypeEnum spellType) override;
    void RecruitFormation(const std::vector<TroopUnit>& troopUnits) override;
    void TryRefreshBarracks() override;

private:
    // Recruits that the server does not know yet, and what was taken for them.
    struct Batch {
        std::vector<TroopTypeEnum> Troops;
        std::vector<Resource> Cost;
    };
    void Recruit(const std::vector<TroopUnit>& troopUnits, Batch& batch);
    void TakeFromInventory(const std::vector<Resource>& cost);
    void TakeFromAnswer(std::vector<Resource> cost);
    void AddToArmySize(float space);

    bool IsIdle() const;
    Promise<> NextRequest(); // its queue must not be empty
    Promise<> SendHome(const std::string& troopId);
    void Send(const Promise<>& request);
    void OnSettled();
    void RefreshSoon();
    void Refresh();
    void RefreshAvailableUnits();
    void RefreshSpells();
    void RefreshArmySizeAndCapacity();

    Needs _needs;
    std::deque<std::string> _troopIdsToRemove;
    std::deque<TroopTypeEnum> _troopsToRemove;
    Batch _recruits;
    Batch _formation;
    OrderedMap<decltype(Resource::ResourceType), int32_t> _shownResources; // after the last cost was taken
    std::deque<SpellTypeEnum> _spellsToUnEquip;
    std::deque<SpellTypeEnum> _spellsToEquip;
    bool _isRequesting = false;
    bool _isStoreOutdated = false; // nobody knows what the server made of a request
};

} // namespace Palvo

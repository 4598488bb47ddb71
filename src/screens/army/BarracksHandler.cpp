#include "screens/army/BarracksHandler.h"

#include "api/records/army/Army.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "screens/army/Armory.h"
#include "screens/army/BarracksRecruitingQueueViewModel.h"
#include "screens/army/BarracksViewModel.h"
#include "screens/speed_up/ISpeedUpService.h"
#include "stores/Lists.h"
#include "stores/army/IArmyProvider.h"
#include "stores/army/ISpellService.h"
#include "stores/inventory/IPlayerInventory.h"
#include "ui/ErrorNotices.h"

namespace Palvo {
namespace {

template <class T> T TakeFirst(std::deque<T>& queue) {
    T first = std::move(queue.front());
    queue.pop_front();
    return first;
}

void AddTo(std::vector<Resource>& sum, const Resource& part) {
    if (Resource* same = FindBy(sum, &Resource::ResourceType, part.ResourceType))
        same->ResourceValue += part.ResourceValue;
    else
        sum.push_back(part);
}

constexpr int framesBeforeRefresh = 2; // in which the player may go on tapping

} // namespace

BarracksHandler::BarracksHandler(const Needs& needs) : _needs(needs) {
    const auto whenIdle = [this](void (BarracksHandler::*refresh)()) {
        return [this, refresh] {
            if (IsIdle()) (this->*refresh)();
        };
    };
    needs.ArmyProvider.OnAvailableBarrackUnitsChanged.Subscribe(
        this, whenIdle(&BarracksHandler::RefreshAvailableUnits));
    needs.PlayerInventory.OnRetrieved.Subscribe(this, [this] { RefreshSoon(); });
    // The armory has heard of the change before.
    needs.Armory.OnChanged.Subscribe(this, [this] {
        RefreshArmySizeAndCapacity();
        if (IsIdle()) RefreshSpells();
    });
}

// What the player does

void BarracksHandler::RecruitTroop(const TroopUnit& troopUnit) { Recruit({troopUnit}, _recruits); }

void BarracksHandler::RecruitFormation(const std::vector<TroopUnit>& troopUnits) {
    Recruit(troopUnits, _formation);
}

void BarracksHandler::Recruit(const std::vector<TroopUnit>& troopUnits, Batch& batch) {
    float space = 0;
    for (const TroopUnit& unit : troopUnits) space += float(unit.ArmySpace);
    if (_needs.Barracks.GetArmyCapacity() < _needs.Barracks.GetArmySize() + space) return;
    AddToArmySize(space);

    std::vector<Resource> cost;
    for (const TroopUnit& unit : troopUnits) {
        batch.Troops.push_back(unit.TroopType);
        _needs.Queue.AddBarrackUnit(std::make_shared<BarrackUnit>(
            BarrackUnit{unit.TroopType, DateTime::MaxValue(), DateTime::MinValue(), ""}));
        for (const Resource& part : unit.BarracksCost) {
            AddTo(cost, part);
            AddTo(batch.Cost, part);
        }
    }
    _needs.Queue.SetupLastWaitTime();
    TakeFromInventory(cost);
}

void BarracksHandler::RemoveTroop(const Ref<BarrackUnit>& barrackUnit) {
    if (!barrackUnit || barrackUnit->Id.empty()) return;
    _troopIdsToRemove.push_back(barrackUnit->Id);
    if (const TroopUnit* stats = _needs.Armory.StatsOf(barrackUnit->UnitType))
        AddToArmySize(-float(stats->ArmySpace));
    _needs.Queue.ForgetTimesAfter(barrackUnit->AvailableAfter);
}

void BarracksHandler::RemoveTroop(TroopTypeEnum troopType) {
    _troopsToRemove.push_back(troopType);
    _needs.Barracks.RemoveFromArmy(troopType);
    if (const TroopUnit* stats = _needs.Armory.StatsOf(troopType)) AddToArmySize(-float(stats->ArmySpace));
}

void BarracksHandler::EquipSpell(SpellTypeEnum spellType) {
    if (!std::erase(_spellsToUnEquip, spellType)) _spellsToEquip.push_back(spellType);
    _needs.Barracks.EquipSpell(spellType);
    if (const SpellLevelStat* stats = _needs.Armory.StatsOf(spellType))
        AddToArmySize(float(stats->ArmySpace));
}

void BarracksHandler::UnequipSpell(SpellTypeEnum spellType) {
    if (!std::erase(_spellsToEquip, spellType)) _spellsToUnEquip.push_back(spellType);
    _needs.Barracks.UnequipSpell(spellType);
    if (const SpellLevelStat* stats = _needs.Armory.StatsOf(spellType))
        AddToArmySize(-float(stats->ArmySpace));
}

void BarracksHandler::AddToArmySize(float space) {
    _needs.Barracks.SetArmySize(std::max(0.f, _needs.Barracks.GetArmySize() + space));
}

void BarracksHandler::TakeFromInventory(const std::vector<Resource>& cost) {
    for (const Resource& part : cost) {
        const Resource* owned = _needs.Armory.ResourceOf(part.ResourceType);
        if (!owned) continue;
        Resource rest = *owned;
        rest.ResourceValue -= part.ResourceValue;
        _needs.PlayerInventory.SetResourceItem(rest);
        _shownResources.Set(part.ResourceType, rest.ResourceValue);
    }
}

// An answer may name only what has changed: what is as it was shown last has its cost taken already.
void BarracksHandler::TakeFromAnswer(std::vector<Resource> cost) {
    std::erase_if(cost, [this](const Resource& part) {
        const Resource* owned = _needs.Armory.ResourceOf(part.ResourceType);
        const auto* shown = _shownResources.Find(part.ResourceType);
        return owned && shown && owned->ResourceValue == *shown;
    });
    TakeFromInventory(cost);
}

// What the server hears of it

bool BarracksHandler::IsIdle() const {
    return !_isRequesting && _troopIdsToRemove.empty() && _troopsToRemove.empty() &&
           _recruits.Troops.empty() && _formation.Troops.empty() && _spellsToUnEquip.empty() &&
           _spellsToEquip.empty();
}

void BarracksHandler::Tick() {
    if (_isRequesting || IsIdle()) return;
    _isRequesting = true;
    Send(NextRequest());
}

Promise<> BarracksHandler::NextRequest() {
    if (!_troopIdsToRemove.empty()) return SendHome(TakeFirst(_troopIdsToRemove));
    if (!_troopsToRemove.empty())
        return _needs.ArmyProvider.RemoveAvailableBarrackUnit(TakeFirst(_troopsToRemove)).WithoutValue();
    if (!_spellsToUnEquip.empty()) return _needs.SpellService.UnequipSpell(TakeFirst(_spellsToUnEquip));
    if (!_recruits.Troops.empty())
        return _needs.ArmyProvider
            .CreateBarrackUnits(std::exchange(_recruits, {}).Troops, ArmyFormationEnum::None)
            .WithoutValue();
    if (!_formation.Troops.empty())
        return _needs.ArmyProvider
            .CreateBarrackUnits(std::exchange(_formation, {}).Troops, ArmyFormationEnum::LastFallenArmy)
            .WithoutValue();
    return _needs.SpellService.EquipSpell(TakeFirst(_spellsToEquip));
}

// Whoever has become a soldier meanwhile, as by a speed-up, stays: a soldier's gold does not come back.
Promise<> BarracksHandler::SendHome(const std::string& troopId) {
    return _needs.Timers.Until(this, [this] { return !_needs.SpeedUps->Orders.HasAny(); })
        .Then(this, [this] { return _needs.ArmyProvider.GetAvailableBarrackUnits(); })
        .Then(this, [this, troopId](const IArmyProvider::BarrackUnits& soldiers) {
            if (FindBy(soldiers, &BarrackUnit::Id, troopId)) return Promise<>::Resolved();
            return _needs.ArmyProvider.RemoveRecruitingBarrackUnit(troopId).WithoutValue();
        });
}

void BarracksHandler::Send(const Promise<>& request) {
    request
        .Then(this,
              [this] {
                  // The answer told what the player has, without the recruits that still wait here.
                  std::vector<Resource> waiting = _recruits.Cost;
                  for (const Resource& part : _formation.Cost) AddTo(waiting, part);
                  TakeFromAnswer(waiting);
              })
        .Catch(this,
               [this](const std::exception_ptr& error) {
                   Log::Exception(error, "BarracksHandler.HandleRequest had a request failure!");
                   _needs.Notices.ShowReason(error);
                   _isStoreOutdated = true;
               })
        .Then(this, [this] { OnSettled(); });
}

void BarracksHandler::OnSettled() {
    _isRequesting = false;
    RefreshSoon();
}

void BarracksHandler::RefreshSoon() {
    const auto frames = std::make_shared<int>(0);
    _needs.Timers.Until(this, [frames] { return ++*frames > framesBeforeRefresh; }).Then(this, [this] {
        TryRefreshBarracks();
    });
}

// What the server says

void BarracksHandler::TryRefreshBarracks() {
    if (!IsIdle()) return;
    if (!std::exchange(_isStoreOutdated, false)) return Refresh();
    // Nothing else is sent meanwhile: an older answer must not replace a newer one.
    _isRequesting = true;
    All({_needs.ArmyProvider.Setup(), _needs.PlayerInventory.Setup()})
        .Catch(this,
               [this](const std::exception& error) {
                   Log::Exception(error, "BarracksHandler could not ask for the army");
                   _isStoreOutdated = true; // the next refresh asks again
               })
        .Then(this, [this] {
            _isRequesting = false;
            if (!IsIdle()) return;
            Refresh();
            // Whoever fell may still have to be recruited.
            if (_needs.Barracks.GetActiveTabIndex() == 2) _needs.Barracks.FormationsTabPressed();
        });
}

void BarracksHandler::Refresh() {
    _needs.ArmyProvider.GetRecruitingBarrackUnits().Then(this,
                                                         [this](const IArmyProvider::BarrackUnits& units) {
                                                             if (IsIdle()) _needs.Queue.SetUnits(units);
                                                         });
    RefreshAvailableUnits();
    RefreshSpells();
    RefreshArmySizeAndCapacity();
}

void BarracksHandler::RefreshAvailableUnits() {
    _needs.ArmyProvider.GetAvailableBarrackUnits().Then(this,
                                                        [this](const IArmyProvider::BarrackUnits& units) {
                                                            if (IsIdle()) _needs.Barracks.SetArmy(units);
                                                        });
}

void BarracksHandler::RefreshSpells() { _needs.Barracks.RefreshSpells(); }

// The capacity is the server's alone; the size also tells of what it has not heard of.
void BarracksHandler::RefreshArmySizeAndCapacity() {
    const Resource* troops = _needs.Armory.ResourceOf(ResourceItemTypeEnum::Troop);
    if (!troops) return;
    _needs.Barracks.SetArmyCapacity(float(troops->ResourceMaxCapacity));
    if (IsIdle()) _needs.Barracks.SetArmySize(float(troops->ResourceValue));
}

} // namespace Palvo

#include "stores/army/ArmyProviderBridge.h"

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/RequestNumbers.h"
#include "api/records/inventory/Inventory.h"
#include "core/PromiseTimer.h"
#include "foundation/AttributionEvents.h"
#include "foundation/PalvoTime.h"
#include "protocol/messages/Army.h"
#include "stores/Lists.h"

namespace Palvo {

ArmyProviderBridge::ArmyProviderBridge(IApiClientPlayer& api, LogoutSignal& logoutSignal,
                                       PromiseTimerRunner& timers)
    : Store(timers), _api(api) {
    ForgetSetupAfter(logoutSignal);
}

void ArmyProviderBridge::Setup(const Ref<Army>& army) {
    // It comes with each inventory, also with one that was asked for before the last recruits.
    if (RequestNumbers::Answered >= _unitsToldBy)
        SetUnits(army->AvailableTroopUnits, army->TrainingTroopUnits);
    if (army->PlayerBarracks) _playerBarracks = *army->PlayerBarracks;
    _troopsInBarracks.clear();
    if (army->TroopsInBarracks)
        _troopsInBarracks.insert(army->TroopsInBarracks->begin(), army->TroopsInBarracks->end());
    if (!army->TroopStats.IsEmpty()) _troopStats.Set({army, &army->TroopStats});
    FinishSetup();
    AnnounceActiveBarrackCount();
}

Promise<> ArmyProviderBridge::Setup() {
    return Reload([this] { return _api.Inventory.Get(); },
                  [this](const Ref<InventoryRetrieve>& inventory) { Setup(inventory->Army); });
}

// Units

// Listeners that ask for one list find the other one in its new state as well.
void ArmyProviderBridge::SetUnits(BarrackUnits available, BarrackUnits recruiting) {
    _availableBarrackUnits.SetSilently(std::move(available));
    _recruitingBarrackUnits.SetSilently(std::move(recruiting));
    UpdateTroopUnitsListsOnceNextUnitIsFinished();
    _availableBarrackUnits.Announce();
    _recruitingBarrackUnits.Announce();
}

void ArmyProviderBridge::UpdateTroopUnitsLists() {
    BarrackUnits available = _availableBarrackUnits.Get(), recruiting;
    for (const Ref<BarrackUnit>& unit : _recruitingBarrackUnits.Get())
        (unit->IsFinished() ? available : recruiting).push_back(unit);
    if (recruiting.size() < _recruitingBarrackUnits.Get().size())
        SetUnits(std::move(available), std::move(recruiting));
}

void ArmyProviderBridge::UpdateTroopUnitsListsOnceNextUnitIsFinished() {
    _nextUnit.Renew();
    const BarrackUnits& units = _recruitingBarrackUnits.Get();
    if (units.empty()) return;
    const Ref<BarrackUnit> next = *std::ranges::min_element(units, {}, &BarrackUnit::AvailableAfter);
    _timers.Until(&_nextUnit, next->AvailableAfter).Then(&_nextUnit, [this] { UpdateTroopUnitsLists(); });
}

Promise<IArmyProvider::BarrackUnits> ArmyProviderBridge::GetAvailableBarrackUnits() {
    return WhenSetup([this] {
        UpdateTroopUnitsLists();
        return _availableBarrackUnits.Get();
    });
}

Promise<IArmyProvider::BarrackUnits> ArmyProviderBridge::GetRecruitingBarrackUnits() {
    return WhenSetup([this] {
        UpdateTroopUnitsLists();
        return _recruitingBarrackUnits.Get();
    });
}

void ArmyProviderBridge::ReSetupRecruitingBarrackUnits(const BarrackUnits& barrackUnits) {
    _recruitingBarrackUnits.SetSilently(barrackUnits);
    UpdateTroopUnitsListsOnceNextUnitIsFinished();
    _recruitingBarrackUnits.Announce();
}

void ArmyProviderBridge::ReSetupAvailableBarrackUnits(const BarrackUnits& barrackUnits) {
    _availableBarrackUnits.Set(barrackUnits);
}

Promise<Ref<Army>> ArmyProviderBridge::UseAnswer(const Promise<Ref<Army>>& request) {
    return Changing(request).Then(this, [this](const Ref<Army>& army) {
        _unitsToldBy = RequestNumbers::Answered;
        SetUnits(army->AvailableTroopUnits, army->TrainingTroopUnits);
        return army;
    });
}

Promise<Ref<Army>> ArmyProviderBridge::CreateBarrackUnits(const std::vector<TroopTypeEnum>& troopTypes,
                                                          ArmyFormationEnum formationType) {
    AddTroopsProtoRequest request;
    request.FormationTypeUsed = decltype(request.FormationTypeUsed)(formationType);
    std::string wish = ToString(formationType);
    for (const TroopTypeEnum type : troopTypes) {
        request.TroopTypes.push_back(uint32_t(type));
        wish += " " + ToString(type);
    }
    // Whoever has seen the last ones join wants others, also if these are the same.
    for (const std::string& id : KnownUnits()) wish += " " + id;
    return _recruits.RunNoting(
        this, "recruits", [this] { return Promise<UnitIds>::Resolved(KnownUnits()); },
        [this, request](const UnitIds&) { return UseAnswer(_api.Army.Troops.Recruit.Put(request)); },
        [this, troopTypes](const UnitIds& before) {
            return Setup().Then(this, [this, troopTypes, before] {
                return HaveJoined(troopTypes, before) ? std::optional(KnownArmy()) : std::nullopt;
            });
        },
        wish);
}

// Others may have joined meanwhile.
bool ArmyProviderBridge::HaveJoined(std::vector<TroopTypeEnum> troops, const UnitIds& before) const {
    for (const BarrackUnits* units : {&_availableBarrackUnits.Get(), &_recruitingBarrackUnits.Get()})
        for (const Ref<BarrackUnit>& unit : *units) {
            const auto recruit = std::ranges::find(troops, unit->UnitType);
            if (recruit != troops.end() && !before.contains(unit->Id)) troops.erase(recruit);
        }
    return troops.empty();
}

Ref<Army> ArmyProviderBridge::KnownArmy() const {
    return std::make_shared<Army>(Army{_availableBarrackUnits.Get(), _recruitingBarrackUnits.Get()});
}

ArmyProviderBridge::UnitIds ArmyProviderBridge::KnownUnits() const {
    UnitIds ids;
    for (const BarrackUnits* units : {&_availableBarrackUnits.Get(), &_recruitingBarrackUnits.Get()})
        for (const Ref<BarrackUnit>& unit : *units) ids.insert(unit->Id);
    return ids;
}

Promise<IArmyProvider::BarrackUnits>
ArmyProviderBridge::RemoveRecruitingBarrackUnit(const std::string& troopId) {
    if (troopId.empty()) return Promise<BarrackUnits>::Rejected(Error("The server does not know this troop"));
    const auto send = [this, troopId] { return UseAnswer(_api.Army.Troops.Delete(troopId)); };
    const auto findGone = [this, troopId] {
        return Setup().Then(this, [this, troopId] {
            return KnownUnits().contains(troopId) ? std::nullopt : std::optional(KnownArmy());
        });
    };
    return _dismissals.Run(this, troopId, send, findGone).Then(this, [](const Ref<Army>& army) {
        return army->TrainingTroopUnits;
    });
}

Promise<IArmyProvider::BarrackUnits> ArmyProviderBridge::RemoveAvailableBarrackUnit(TroopTypeEnum troopType) {
    const auto* unit = FindBy(_availableBarrackUnits.Get(), &BarrackUnit::UnitType, troopType);
    if (unit && !(*unit)->Id.empty()) return RemoveRecruitingBarrackUnit((*unit)->Id);
    return Promise<BarrackUnits>::Rejected(
        Error("No available barrack unit of type " + ToString(troopType) + " found"));
}

Promise<Ref<Army>> ArmyProviderBridge::ApplyRunesOnRecruitingBarrackUnits() {
    const BarrackUnits available = _availableBarrackUnits.Get(), recruiting = _recruitingBarrackUnits.Get();
    BarrackUnits all = available;
    all.insert(all.end(), recruiting.begin(), recruiting.end());
    SetUnits(all, {});
    const Promise<Ref<Army>> request = _api.Army.Troops.Recruit.Complete.Put();
    AttributionEvents::Log("RecruitsFinishedWithRunes");
    return UseAnswer(request)
        .Then(this,
              [this](const Ref<Army>& army) {
                  army->TroopStats = *_troopStats.Get(); // this answer brings none
                  return army;
              })
        .Catch(this, [this, all, available, recruiting](const std::exception_ptr& error) {
            if (_availableBarrackUnits.Get() == all) SetUnits(available, recruiting);
            return Promise<Ref<Army>>::Rejected(error);
        });
}

// Figures

Promise<Ref<const TroopStatsTable>> ArmyProviderBridge::GetTroopStats() {
    return WhenSetup([this] { return _troopStats.Get(); });
}

Promise<TroopUnit> ArmyProviderBridge::GetTroopStat(TroopTypeEnum troopType, uint32_t level) {
    return WhenSetup([this, troopType, level] {
        const auto* levels = _troopStats.Get()->Find(troopType);
        if (!levels) throw Error("No stats for troop!");
        if (const TroopUnit* stats = levels->Find(level)) return *stats;
        throw NoStatsForLevelException(troopType, level);
    });
}

Promise<bool> ArmyProviderBridge::IsUnit(ItemTypeEnum itemToCheck) {
    return GetTroopStat(TroopTypeEnum(itemToCheck), 1)
        .Then(this, [] { return true; })
        .Catch(this, [](const std::exception&) { return false; });
}

Promise<Ref<ArmyFormationsRetrieve>> ArmyProviderBridge::GetFormations() {
    return _api.Army.Formations.Get();
}

// Barracks

Promise<bool> ArmyProviderBridge::IsTroopInBarracks(ItemTypeEnum itemType) {
    return WhenSetup([this, itemType] { return _troopsInBarracks.contains(itemType); });
}

Promise<> ArmyProviderBridge::SetTroopInBarracks(ItemTypeEnum itemType, bool inBarracks) {
    if (!inBarracks) {
        _troopsInBarracks.erase(itemType);
        return Promise<>::Resolved();
    }
    return _api.InBarracks.Put(itemType).Then(
        this,
        [this, itemType] {
            _troopsInBarracks.insert(itemType);
            RaiseLogged("ArmyProviderBridge.OnInBarracksChanged event failed!", OnInBarracksChanged,
                        std::vector(_troopsInBarracks.begin(), _troopsInBarracks.end()));
        },
        [](const std::exception_ptr& error) {
            Log::Exception(error, "ArmyProviderBridge.SetTroopInBarracks");
            return Promise<>::Rejected(error);
        });
}

uint32_t ArmyProviderBridge::CountActiveBarracks() const {
    return uint32_t(std::ranges::count_if(_playerBarracks, [](const Ref<PlayerBarrack>& barrack) {
        return barrack->LevelAvailableAt <= PalvoTime::UtcNow();
    }));
}

Promise<uint32_t> ArmyProviderBridge::GetActiveBarrackCount() {
    return WhenSetup([this] { return CountActiveBarracks(); });
}

void ArmyProviderBridge::UpdateBarrack(const Ref<PlayerBarrack>& playerBarrack) {
    _playerBarracks = Merged(_playerBarracks, {playerBarrack}, &PlayerBarrack::BuildingId);
    AnnounceActiveBarrackCount();
}

void ArmyProviderBridge::AnnounceActiveBarrackCount() {
    RaiseLogged("ArmyProviderBridge.OnActiveBarrackCountChanged Invoke Failed", OnActiveBarrackCountChanged,
                CountActiveBarracks());
}

} // namespace Palvo

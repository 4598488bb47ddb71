#include "stores/base/BaseProviderBridge.h"

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/Conversions.h"
#include "api/records/Convert.h"
#include "api/records/base/BaseInfo.h"
#include "api/records/base/ParcelBuilding.h"
#include "api/records/shop/Ads.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "foundation/AttributionEvents.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/ApiExceptions.h"
#include "foundation/contracts/IJwtProvider.h"
#include "foundation/contracts/ISettings.h"
#include "foundation/contracts/ITutorialService.h"
#include "foundation/contracts/SessionSignals.h"
#include "protocol/messages/Base.h"
#include "protocol/messages/Shop.h"
#include "stores/Lists.h"
#include "stores/base/BaseLoader.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/BuildingFollowUps.h"
#include "stores/base/BuildingPlacement.h"
#include "stores/base/FinishReminders.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/base/IPlayerProduction.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/shop/IAdProvider.h"

namespace Palvo {
namespace {

using Type = ParcelBuildingTypeEnum;

constexpr uint32_t lotCount = 32 * 32;
constexpr float LongestWait = 8; // seconds, before something is asked for again

uint32_t LotOf(GridPosition cell) { return uint32_t(GridPositionToLotId(cell, 32)); }

template <class T = Ref<IBase>> Promise<T> Refused(const char* reason) {
    return Promise<T>::Rejected(Error(reason));
}

bool Produces(Type type) {
    return ParcelBuilding::GetProductionResourceItemType(type) != ResourceItemTypeEnum::None;
}

template <class Building>
void Announce(const char* name, Event<const Building&>& event, const Building& building) {
    RaiseLogged("BaseProviderBridge." + std::string(name) + " Invoke Failed", event, building);
}

using IsDone = std::function<bool(const ParcelBuilding&)>;

// A building of the base as the answer to a change, or nothing.
Ref<ParcelBuildingUpdateInfo> AnswerOf(const Ref<ParcelBuilding>& building) {
    if (!building) return nullptr;
    const auto info = std::make_shared<ParcelBuildingUpdateInfo>();
    info->UpdatedParcelBuilding = building;
    return info;
}
auto Read(const std::string& id, const IsDone& isDone) {
    return [=](const IBase& base) {
        const Ref<ParcelBuilding> found = FindBuilding(base, id);
        return AnswerOf(found && isDone(*found) ? found : nullptr);
    };
}

// The same for a row of walls: those that are left, if the first one has changed.
auto Read(const IBaseProvider::Buildings& walls, const IsDone& isDone) {
    return [=](const IBase& base) -> Ref<BulkWallUpdate> {
        const Ref<ParcelBuilding> first = FindBuilding(base, walls[0]->BuildingId);
        if (first && !isDone(*first)) return nullptr;
        const auto update = std::make_shared<BulkWallUpdate>();
        for (const Ref<ParcelBuilding>& wall : walls)
            if (const auto found = FindBuilding(base, wall->BuildingId))
                update->ParcelBuildings.push_back(found);
        return update;
    };
}

bool IsThere(const ParcelBuilding&) { return true; }
IsDone IsAbove(uint32_t level) {
    return [level](const ParcelBuilding& found) { return found.BuildingLevel > level; };
}

// A success that lacks its building is no answer: the base itself has to tell.
const Ref<ParcelBuildingUpdateInfo>& Whole(const Ref<ParcelBuildingUpdateInfo>& answer) {
    if (!answer->UpdatedParcelBuilding) throw UnreadableAnswerException("The answer lacks its building");
    return answer;
}
const Ref<BulkWallUpdate>& Whole(const Ref<BulkWallUpdate>& answer) {
    if (answer->ParcelBuildings.empty()) throw UnreadableAnswerException("The answer lacks its walls");
    return answer;
}

void LogAttributionBuiltEvent(Type type, uint32_t level) {
    const uint32_t highest = type == Type::CenterTower ? 20 : Produces(type) ? 15 : 0;
    if (level >= 2 && level <= highest)
        AttributionEvents::Log("BuildingUpgraded." + ToString(type) + "." + std::to_string(level));
}

} // namespace

BaseProviderBridge::BaseProviderBridge(const Needs& needs) : _needs(needs) {
    needs.BaseInfoSignal.Subscribe(this, &BaseProviderBridge::OnReceiveBaseId);
    needs.ParcelBuildingUpdateSignal.Subscribe(this, &BaseProviderBridge::TakeNews);
    needs.ResourcesCollectedSignal.Subscribe(this, [this](ItemTypeEnum, const Buildings& buildings) {
        for (const Ref<ParcelBuilding>& building : buildings) TakeNews(building);
    });
}

// Loading

void BaseProviderBridge::OnReceiveBaseId(const Ref<BaseInfo>& info) {
    Log::Trace("Tile ID: (" + std::to_string(info->TileX) + ", " + std::to_string(info->TileY) +
                   ")\n Parcel ID: " + std::to_string(info->ParcelID) +
                   "\n IsPlayers: " + (info->IsPlayers ? "True" : "False") + " \n BaseID: " + info->BaseID,
               "Baseview received BaseId");
    _curBaseInfo = info;
}

Promise<Ref<IBase>> BaseProviderBridge::InitializeBase() {
    // The old state serves until the new one is there, but not that of another base.
    if (!_curBaseInfo || _curBaseInfo->BaseID != _loadedBaseId) _loadedBase = nullptr;
    _newerThanLoad.clear();
    // Only the newest load counts. Those who wait for an older one get its outcome.
    _loading.Renew();
    const Promise<Ref<IBase>> load;
    const Promise<Ref<IBase>> older = std::exchange(_load, load);
    if (older.IsPending()) older.Follow(load);

    _needs.Timers.Until(&_loading, [this] { return _curBaseInfo != nullptr; }).Then(&_loading, [this, load] {
        load.ReportProgress(0.25f);
        if (!_needs.JwtProvider.HasJwt()) {
            load.Reject(Error("No Valid login!"));
            _needs.LogoutSignal.Fire();
            return;
        }
        const Ref<BaseInfo> info = _curBaseInfo;
        const Promise<Ref<IBase>> base = _needs.Loader.FollowBase(info);
        base.Progress(&_loading, [load](float progress) { load.ReportProgress(0.25f + 0.25f * progress); });
        base.Finally(&_loading, [load] { load.ReportProgress(1); })
            .Then(&_loading,
                  [this, load, info](const Ref<IBase>& loaded) {
                      Show(*info, *loaded);
                      const Ref<IBase> shown = _loadedBase->DeepClone();
                      RaiseLogged("BaseProviderBridge.OnBaseLoaded Invoke Failed", OnBaseLoaded);
                      if (load == _load) load.Resolve(shown); // no listener has started another
                  })
            .Catch(&_loading, [load](const std::exception_ptr& error) { load.Reject(error); });
    });
    return load;
}

void BaseProviderBridge::Show(const BaseInfo& info, const IBase& loaded) {
    _loadedBase = loaded.DeepClone();
    _loadedBase->IsPlayers = info.IsPlayers;
    _loadedBase->ParcelBuildings.Clear();
    for (const auto& [cell, building] : loaded.ParcelBuildings)
        if (building->ParcelBuildingType != Type::None && building->LotId < lotCount)
            _loadedBase->ParcelBuildings.Add(cell, building);
    _loadedBaseId = info.BaseID;
    if (info.IsPlayers) TakeOwnBase();
}

void BaseProviderBridge::TakeOwnBase() {
    const Ref<IBase> before = std::exchange(_ownBase, _loadedBase);
    const std::set<std::string> newer = std::exchange(_newerThanLoad, {});
    for (const auto& [cell, building] : _loadedBase->ParcelBuildings) {
        const std::string& id = building->BuildingId;
        const std::optional<Place> held = HeldAt(FindBuilding(*before, id));
        _told.Take(*building, !newer.contains(id));
        held.value_or(_told.OnShow(id)).Give(*building);
    }
    for (const std::string& id : newer) {
        const Ref<ParcelBuilding> building = FindBuilding(*before, id);
        if (!building) continue;
        const std::optional<Place> held = HeldAt(building);
        _told.AtServer(id).Give(*building);
        Enter(building, held.value_or(_told.OnShow(id)));
    }
    if (const Ref<ParcelBuilding> greatHall = FindBuilding(*_ownBase, Type::CenterTower))
        _needs.FollowUps.OnChange(*AnswerOf(greatHall));
}

Promise<Ref<IBase>> BaseProviderBridge::CurrentBase() {
    return Promise<Ref<IBase>>::Resolved(_loadedBase ? _loadedBase : std::make_shared<IBase>());
}

GreatHallLevelFanfare BaseProviderBridge::GetGreatHallLevelUpFanfare(int32_t level) {
    const auto* fanfare = _loadedBase ? _loadedBase->GreatHallLevelUpFanfares.Find(level) : nullptr;
    return fanfare ? *fanfare : GreatHallLevelFanfare();
}

// What all changes share

bool BaseProviderBridge::LogOutWithoutToken() {
    if (_needs.JwtProvider.HasJwt()) return false;
    _needs.LogoutSignal.Fire();
    return true;
}

template <class T>
Promise<std::optional<T>> BaseProviderBridge::FindOut(const Ref<BaseInfo>& info, const Reading<T>& done) {
    return _needs.Loader.GetBaseFromBaseInfo(*info).Then(this, [done](const Ref<IBase>& base) {
        const T found = done(*base);
        return found ? std::optional(found) : std::nullopt;
    });
}

template <class T>
Promise<T> BaseProviderBridge::Pay(PaidCommand<T>& command, const std::string& what,
                                   std::function<Promise<T>()> send, Reading<T> done) {
    const auto sendWhole = [=, this] {
        return send().Then(this, [](const T& answer) { return Whole(answer); });
    };
    const auto findOut = [=, this, info = _curBaseInfo] { return FindOut(info, done); };
    const auto pay = [=, this, &command] { return command.Run(this, what, sendWhole, findOut); };
    return Insist<T>(pay(), [=, this] {
        return findOut().Then(this, [pay](const std::optional<T>& found) {
            return found ? Promise<T>::Resolved(*found) : pay();
        });
    });
}

template <class T>
Promise<T> BaseProviderBridge::Insist(const Promise<T>& attempt, const std::function<Promise<T>()>& tryAgain,
                                      float wait) {
    return attempt.Catch(this, [=, this](const std::exception_ptr& error) {
        if (!_needs.TutorialService.IsInTutorial() || wait > LongestWait) return Promise<T>::Rejected(error);
        return Insist<T>(_needs.Timers.Wait(this, wait).Then(this, tryAgain), tryAgain, 2 * wait);
    });
}

template <class T> Promise<T> BaseProviderBridge::AskIfLost(const Promise<T>& answer, Reading<T> done) {
    return answer.Then(this, [](const T& whole) { return Whole(whole); })
        .Catch(this, [this, done, info = _curBaseInfo](const std::exception_ptr& error) {
            if (!MayBeDone(error)) std::rethrow_exception(error);
            return FindOut(info, done).Then(this, [error](const std::optional<T>& found) {
                if (!found) std::rethrow_exception(error);
                return *found;
            });
        });
}

template <class T> Promise<T> BaseProviderBridge::OrFromBase(const Promise<T>& answer, Reading<T> read) {
    return answer.Catch(this, [this, read, info = _curBaseInfo](const ApiResponseException& error) {
        if (error.ApiErrorType != ErrorTypeEnum::LotBuildingMetaEntryNotFoundException) throw;
        return FindOut(info, read).Then(this, [error](const std::optional<T>& found) {
            if (!found) throw error;
            return *found;
        });
    });
}

// What the server has made of a building

void BaseProviderBridge::Enter(const Ref<ParcelBuilding>& building, Place onShow) {
    const bool isHome = _loadedBase == _ownBase;
    // Whoever holds the base sees the change, and compares it with the new one.
    PlaceBuilding(*_ownBase, building);
    _ownBase = _ownBase->DeepClone();
    if (isHome) _loadedBase = _ownBase;
    onShow.Give(*building);
}

void BaseProviderBridge::Keep(const Ref<ParcelBuilding>& building, int move) {
    const std::string& id = building->BuildingId;
    if (_load.IsPending()) _newerThanLoad.insert(id);
    const Ref<ParcelBuilding> known = FindBuilding(*_ownBase, id);
    const std::optional<Place> held = HeldAt(known);
    const bool isLastMove = _told.Confirm(move, id);
    _told.Take(*building, isLastMove || !known, known.get());
    Enter(building, held.value_or(_told.OnShow(id)));
    TellOfChange(building);
}

std::optional<BaseProviderBridge::Place> BaseProviderBridge::HeldAt(const Ref<ParcelBuilding>& known) {
    if (!known || Place::Of(*known) == _told.OnShow(known->BuildingId)) return {};
    return Place::Of(*known);
}

void BaseProviderBridge::TellOfChange(const Ref<ParcelBuilding>& building) {
    if (_loadedBase && FindBuilding(*_loadedBase, building->BuildingId) == building)
        Announce("OnBuildingChanged", OnBuildingChanged, building);
}

Ref<ParcelBuilding> BaseProviderBridge::Keep(const ParcelBuildingUpdateInfo& info, int move) {
    if (!info.UpdatedParcelBuilding) throw MissingFieldError("UpdatedParcelBuilding");
    Keep(info.UpdatedParcelBuilding, move);
    _needs.FollowUps.OnChange(info);
    return info.UpdatedParcelBuilding;
}

void BaseProviderBridge::TakeNews(const Ref<ParcelBuilding>& building) {
    if (building && FindBuilding(*_ownBase, building->BuildingId)) UpdateBuildingInfo(*AnswerOf(building));
}

// Moves

void BaseProviderBridge::TakeBack(int move, const std::string& buildingId) {
    const Ref<ParcelBuilding> building = FindBuilding(*_ownBase, buildingId);
    const bool isHeld = HeldAt(building).has_value();
    _told.Refuse(move, buildingId);
    if (!building) return;
    if (!isHeld) _told.OnShow(buildingId).Give(*building);
    TellOfChange(building);
}

Promise<Ref<IBase>> BaseProviderBridge::UpdateBuilding(const Ref<ParcelBuilding>& building, GridPosition) {
    if (!_loadedBase) return Refused("No base is loaded!");
    if (!CanPlaceBuilding(*_loadedBase, *building)) return Refused("Cannot overlap buildings!");
    if (LogOutWithoutToken()) return Refused("No Valid login!");
    ParcelBuildingUpdateProtoRequest request;
    request.LotId = building->LotId;
    request.Rotation = uint32_t(building->Rotation);
    const std::string id = building->BuildingId;
    const int move = _told.Begin({building});
    return AskIfLost<Answer>(OrFromBase<Answer>(_needs.Api.Base.Put(id, request), Read(id, IsThere)),
                             Read(id, [place = Place::Of(*building)](
                                          const ParcelBuilding& found) { return Place::Of(found) == place; }))
        .Then(
            this,
            [this, move](const Answer& answer) {
                Announce("OnBuildingUpdated", OnBuildingUpdated, Keep(*answer, move));
            },
            [this, move, id](const std::exception_ptr& error) {
                TakeBack(move, id);
                std::rethrow_exception(error);
            })
        .Then(this, [this] { return CurrentBase(); });
}

Promise<Ref<IBase>> BaseProviderBridge::UpdateBuildings(const Buildings& buildings,
                                                        GridPosition oldStartingPosition,
                                                        GridPosition oldEndingPosition) {
    if (buildings.empty()) return Refused("No buildings to update!");
    if (!_loadedBase) return Refused("No base is loaded!");
    std::set<std::string> ids;
    for (const Ref<ParcelBuilding>& wall : buildings) ids.insert(wall->BuildingId);
    const auto cells =
        GetGridPositionsFromStartAndEnd(buildings.front()->GridPos(), buildings.back()->GridPos());
    if (!CanPlaceBuildings(*_loadedBase, ids, cells)) return Refused("Cannot overlap buildings!");
    if (LogOutWithoutToken()) return Refused("No Valid login!");

    BulkWallUpdateProtoRequest request;
    request.StartingLotId = LotOf(oldStartingPosition);
    request.EndingLotId = LotOf(oldEndingPosition);
    request.NewStartingLotId = buildings.front()->LotId;
    const int move = _told.Begin(buildings);
    return AskIfLost<RowAnswer>(
               OrFromBase<RowAnswer>(_needs.Api.Base.Walls.Put(request), Read(buildings, IsThere)),
               Read(buildings, [lot = request.NewStartingLotId](
                                   const ParcelBuilding& first) { return first.LotId == lot; }))
        .Then(
            this, [this, move, ids](const RowAnswer& update) { KeepRow(move, ids, update->ParcelBuildings); },
            [this, move, ids](const std::exception_ptr& error) {
                for (const std::string& id : ids) TakeBack(move, id);
                std::rethrow_exception(error);
            })
        .Then(this, [this] { return CurrentBase(); });
}

void BaseProviderBridge::KeepRow(int move, const std::set<std::string>& ids, const Buildings& row) {
    for (const Ref<ParcelBuilding>& wall : row) Keep(wall, move);
    for (const std::string& id : ids) {
        if (FindBy(row, &ParcelBuilding::BuildingId, id)) continue;
        if (!_told.Confirm(move, id) || _told.IsMoving(id)) continue; // the player has moved it on alone
        _told.Refuse(move, id);
        RemoveBuilding(*_ownBase, id); // it is gone
    }
    for (const Ref<ParcelBuilding>& wall : row) Announce("OnBuildingUpdate", OnBuildingUpdated, wall);
}

// Activation and defence

Promise<Ref<IBase>> BaseProviderBridge::ActivateBuilding(const Ref<ParcelBuilding>& building) {
    if (LogOutWithoutToken()) return Refused("No Valid login!");
    ParcelBuildingUpdateProtoRequest request;
    request.ActivateBuilding = true;
    const std::string id = building->BuildingId;
    return Pay<Answer>(
               _payments, "activate " + id,
               [=, this] { return OrFromBase<Answer>(_needs.Api.Base.Put(id, request), Read(id, IsThere)); },
               Read(id, [](const ParcelBuilding& found) { return found.ActiveAt.has_value(); }))
        .Then(this, [this](const Answer& answer) {
            const Ref<ParcelBuilding> activated = Keep(*answer);
            if (activated->ParcelBuildingType == Type::EagleTemple)
                AttributionEvents::Log("EagleTempleActivated");
            Announce("OnBuildingUpdated", OnBuildingUpdated, activated);
            return CurrentBase();
        });
}

Promise<Ref<IBase>> BaseProviderBridge::EnableSpecialDefense(const Ref<ParcelBuilding>& building,
                                                             bool withAd) {
    if (LogOutWithoutToken()) return Refused("No Valid login!");
    if (withAd) return EnableSpecialDefenseByAd(building);
    ParcelBuildingUpdateProtoRequest request;
    request.EnablingSpecialDefense = true;
    const std::string id = building->BuildingId;
    return Pay<Answer>(
               _payments, "fuel " + id, [=, this] { return _needs.Api.Base.Put(id, request); },
               Read(id, [until = building->SpecialDefenseEndAt](
                            const ParcelBuilding& found) { return found.SpecialDefenseEndAt > until; }))
        .Then(this, [this](const Answer& answer) {
            Announce("OnBuildingUpdated", OnBuildingUpdated, Keep(*answer));
            return CurrentBase();
        });
}

Promise<Ref<IBase>> BaseProviderBridge::EnableSpecialDefenseByAd(const Ref<ParcelBuilding>& building) {
    const std::string id = building->BuildingId;
    CreateAdInstanceProtoRequest request;
    request.BuildingId = id;
    return _needs.Api.Ad.Post(AdTypeEnum::EnableBonfire, request)
        .Then(this,
              [this, id, info = _curBaseInfo, here = _needs.AdProvider.Here()](const Ref<AdInstance>& ad) {
                  // The defence counts before the ad has been watched.
                  _needs.AdProvider.ShowAd(ad->AdInstanceId, here);
                  const Ref<ParcelBuilding>* defended =
                      FindBy(ad->UpdatedBuildings, &ParcelBuilding::BuildingId, id);
                  if (!defended) return _needs.Loader.GetBaseFromBaseInfo(*info);
                  Keep(*defended);
                  return CurrentBase();
              });
}

// Construction and upgrades

Promise<Ref<IBase>> BaseProviderBridge::AddNewBuilding(const Ref<ParcelBuilding>& building) {
    if (LogOutWithoutToken()) return Refused("No Valid login!");
    ParcelBuildingCreateProtoRequest request;
    request.ParcelBuildingType = uint32_t(building->ParcelBuildingType);
    request.Rotation = uint32_t(building->Rotation);
    const uint32_t lot = building->LotId;
    const auto find = [cell = building->GridPos(), type = building->ParcelBuildingType](const IBase& base) {
        const Ref<ParcelBuilding>* built = base.ParcelBuildings.Find(cell);
        return AnswerOf(built && (*built)->ParcelBuildingType == type ? *built : nullptr);
    };
    return Pay<Answer>(
               _payments, "build " + ToString(building->ParcelBuildingType) + std::to_string(lot),
               [this, lot, request] { return _needs.Api.Base.Post(lot, request); }, find)
        .Then(this, [this, building, place = Place::Of(*building)](const Answer& answer) {
            building->BuildingId = answer->UpdatedParcelBuilding->BuildingId; // by which it is known
            int move = 0;
            if (!FindBuilding(*_ownBase, building->BuildingId)) {
                const Place onShow = Place::Of(*building); // the player may have moved it on
                place.Give(*building);
                move = _told.Begin({building});
                Enter(building, onShow);
            }
            const Ref<ParcelBuilding> built = Keep(*answer, move);
            const Type type = built->ParcelBuildingType;
            if (type == Type::StoneQuarry || type == Type::LumberMill || type == Type::BuilderHut)
                AttributionEvents::Log("BuildingBuilt." + ToString(type));
            _needs.Reminders.OnConstruction(*_ownBase, *built);
            Announce("OnBuildingAdded", OnBuildingAdded, built);
            return CurrentBase();
        });
}

// An upgrade stops the production: what is there already is collected first, if there is room for it.
Promise<> BaseProviderBridge::CollectProduction(const ParcelBuilding& building) {
    if (_needs.TutorialService.IsInTutorial() || !Produces(building.ParcelBuildingType))
        return Promise<>::Resolved();
    const ResourceItemTypeEnum resource = building.ResourceReserve.ResourceType;
    return _needs.PlayerInventory.GetResourceItem(resource).Then(
        this,
        [this, type = ItemTypeEnum(resource)](const Resource& stock) {
            if (stock.ResourceValue >= stock.ResourceMaxCapacity) return Promise<>::Resolved();
            _needs.LocalResourcesCollectedSignal.Fire(type);
            return type == ItemTypeEnum::Gold ? _needs.GreatHallProvider.CollectTax()
                                              : _needs.PlayerProduction.CollectBuildingResources(type);
        },
        [](const std::exception_ptr& error) { Log::Exception(error, "Collection Signals failed"); });
}

Promise<Ref<IBase>> BaseProviderBridge::UpgradeBuilding(const Ref<ParcelBuilding>& building) {
    if (LogOutWithoutToken()) return Refused("No valid login!");
    const std::string id = building->BuildingId;
    const auto send = [this, id, building] {
        return CollectProduction(*building).Then(this, [this, id] {
            ParcelBuildingUpdateProtoRequest request;
            request.UpgradeLevel = true;
            return _needs.Api.Base.Put(id, request);
        });
    };
    return Pay<Answer>(_payments, "upgrade " + id + " from " + std::to_string(building->BuildingLevel), send,
                       Read(id, IsAbove(building->BuildingLevel)))
        .Then(this, [this](const Answer& answer) {
            const Ref<ParcelBuilding> upgraded = Keep(*answer);
            LogAttributionBuiltEvent(upgraded->ParcelBuildingType, upgraded->BuildingLevel);
            _needs.Reminders.OnUpgrade(*_ownBase, *upgraded);
            Announce("OnBuildingUpgraded", OnBuildingUpgraded, upgraded);
            return CurrentBase();
        });
}

Promise<Ref<IBase>> BaseProviderBridge::UpgradeBuildings(const Buildings& buildings,
                                                         const std::vector<Resource>& expectedTotalCost) {
    if (buildings.empty()) return Refused("No buildings provider");
    if (LogOutWithoutToken()) return Refused("No valid login!");
    BulkWallUpdateProtoRequest request;
    request.StartingLotId = buildings.front()->LotId;
    request.EndingLotId = buildings.back()->LotId;
    request.ExpectedTotalCost = To<std::vector<ResourceProto>>(expectedTotalCost);
    request.UpgradeLevels = true;
    return Pay<RowAnswer>(
               _rowPayments,
               "upgrade " + buildings[0]->BuildingId + " from " + std::to_string(buildings[0]->BuildingLevel),
               [this, request] { return _needs.Api.Base.Walls.Put(request); },
               Read(buildings, IsAbove(buildings[0]->BuildingLevel)))
        .Then(this, [this](const RowAnswer& update) {
            for (const Ref<ParcelBuilding>& wall : update->ParcelBuildings) {
                Keep(wall);
                _needs.Reminders.OnUpgrade(*_ownBase, *wall);
                Announce("OnBuildingUpgraded", OnBuildingUpgraded, wall);
            }
            AttributionEvents::Log("WallsUpgraded");
            return CurrentBase();
        });
}

Promise<Ref<ParcelBuilding>> BaseProviderBridge::ApplyRunes(const Ref<ParcelBuilding>& building) {
    if (!building) return Refused<Ref<ParcelBuilding>>("building cannot be null!");
    const std::string id = building->BuildingId;
    if (_told.IsMoving(id))
        return _needs.Timers.While(this, [this, id] { return _told.IsMoving(id); })
            .Then(this, [this] { return CurrentBase(); })
            .Then(this, [this, id](const Ref<IBase>& base) { return ApplyRunes(FindBuilding(*base, id)); });

    // The building shows as finished at once.
    const DateTime now = PalvoTime::UtcNow();
    const DateTime availableAt = std::exchange(building->BuildingAvailableAt, now);
    const Promise<Answer> finishing = Pay<Answer>(
        _payments, "finish " + id, [this, id] { return _needs.Api.Base.Complete.Put(id); },
        Read(id, [](const ParcelBuilding& found) { return found.IsDoneBuilding(); }));
    AttributionEvents::Log("RunesApplied");
    return finishing
        .Then(this,
              [this](const Answer& answer) {
                  const Ref<ParcelBuilding> finished = Keep(*answer);
                  _needs.Reminders.OnRunesApplied(*_ownBase);
                  Announce("OnBuildingAppliedRunes", OnBuildingAppliedRunes, finished);
                  _needs.Settings.SetLastUpgradeCompletedShownAt(finished->BuildingAvailableAt +
                                                                 TimeSpan::FromSeconds(1));
                  return finished;
              })
        .Catch(this, [this, id, now, availableAt](const std::exception_ptr& error) {
            Log::Trace(FullText(error), "BaseProviderBridge.ApplyRunes() Failed");
            const Ref<ParcelBuilding> building = FindBuilding(*_ownBase, id);
            if (building && building->BuildingAvailableAt == now) {
                building->BuildingAvailableAt = availableAt;
                TellOfChange(building);
            }
            return Promise<Ref<ParcelBuilding>>::Rejected(error);
        });
}

Promise<Ref<ParcelBuilding>> BaseProviderBridge::UpdateBuildingInfo(const ParcelBuildingUpdateInfo& info) {
    const Ref<ParcelBuilding> updated = Keep(info);
    _needs.Reminders.OnUpdate(*_ownBase, *updated);
    _needs.Settings.SetLastUpgradeCompletedShownAt(PalvoTime::UtcNow() + TimeSpan::FromSeconds(1));
    Announce("OnBuildingUpdated", OnBuildingUpdated, updated);
    return Promise<Ref<ParcelBuilding>>::Resolved(updated);
}

} // namespace Palvo

#include "modules/base/data/BaseProviderBridge.h"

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
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/data/BaseLoader.h"
#include "modules/base/data/BuildingFollowUps.h"
#include "modules/base/data/BuildingPlacement.h"
#include "modules/base/data/FinishReminders.h"
#include "protocol/messages/Base.h"
#include "protocol/messages/Shop.h"
#include "stores/Lists.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/IPlayerProduction.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/shop/IAdProvider.h"

namespace Palvo {
namespace {

using Type = ParcelBuildingTypeEnum;

constexpr uint32_t lotCount = 32 * 32;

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

// A building of the base as the answer to a change, or nothing.
Ref<ParcelBuildingUpdateInfo> AnswerOf(const Ref<ParcelBuilding>& building) {
    if (!building) return nullptr;
    const auto info = std::make_shared<ParcelBuildingUpdateInfo>();
    info->UpdatedParcelBuilding = building;
    return info;
}

// The same for a row of walls: those that are left.
Ref<BulkWallUpdate> AnswerOf(const IBase& base, const std::vector<Ref<ParcelBuilding>>& walls) {
    const auto update = std::make_shared<BulkWallUpdate>();
    for (const Ref<ParcelBuilding>& wall : walls)
        if (const auto found = FindBuilding(base, wall->BuildingId)) update->ParcelBuildings.push_back(found);
    return update;
}

void LogAttributionBuiltEvent(Type type, uint32_t level) {
    const uint32_t highest = type == Type::CenterTower ? 20 : Produces(type) ? 15 : 0;
    if (level >= 2 && level <= highest)
        AttributionEvents::Log("BuildingUpgraded." + ToString(type) + "." + std::to_string(level));
}

} // namespace

BaseProviderBridge::BaseProviderBridge(const Needs& needs) : _needs(needs) {
    needs.BaseInfoSignal.Subscribe(this, &BaseProviderBridge::OnReceiveBaseId);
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
    _loadedBase = nullptr;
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
    const Ref<IBase> base = loaded.DeepClone();
    base->IsPlayers = info.IsPlayers;
    base->ParcelBuildings.Clear();
    _rotations.clear();
    for (const auto& [cell, building] : loaded.ParcelBuildings) {
        if (building->ParcelBuildingType == Type::None || building->LotId >= lotCount) continue;
        base->ParcelBuildings.Add(cell, building);
        _rotations[building->BuildingId] = building->Rotation;
    }
    _loadedBase = base;
    _loadedBaseId = info.BaseID;
    for (const auto& [baseId, building] : std::exchange(_keptForLoad, {})) Keep(baseId, building);
}

Promise<Ref<IBase>> BaseProviderBridge::CurrentBase() {
    return _loadedBase ? Promise<Ref<IBase>>::Resolved(_loadedBase) : _load;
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
Promise<T> BaseProviderBridge::OrFromBase(const Promise<T>& answer, std::function<T(const IBase&)> read) {
    return answer.Catch(this, [this, read, info = _curBaseInfo](const ApiResponseException& error) {
        if (error.ApiErrorType != ErrorTypeEnum::LotBuildingMetaEntryNotFoundException) throw;
        return _needs.Loader.GetBaseFromBaseInfo(*info).Then(this, [read, error](const Ref<IBase>& base) {
            const T found = read(*base);
            if (!found) throw error;
            return found;
        });
    });
}

template <class T>
Promise<T> BaseProviderBridge::SendOnce(std::function<Promise<T>()> send,
                                        std::function<T(const IBase&)> findDone) {
    return send().Catch(this, [=, this, info = _curBaseInfo](const HTTPErrorException& error) {
        if (error.StatusCode != 0) throw;
        return _needs.Loader.GetBaseFromBaseInfo(*info).Then(this, [=, this](const Ref<IBase>& base) {
            const T done = findDone(*base);
            if (!done) return send();
            _needs.PlayerInventory.Setup(); // the answer would have told what is left
            return Promise<T>::Resolved(done);
        });
    });
}

Promise<BaseProviderBridge::Answer> BaseProviderBridge::Put(const std::string& id,
                                                            const ParcelBuildingUpdateProtoRequest& request,
                                                            IsDone isDone) {
    return SendOnce<Answer>([=, this] { return _needs.Api.Base.Put(id, request); },
                            [=](const IBase& base) {
                                const Ref<ParcelBuilding> found = FindBuilding(base, id);
                                return AnswerOf(found && isDone(*found) ? found : nullptr);
                            });
}

Promise<Ref<BulkWallUpdate>>
BaseProviderBridge::Put(const Buildings& walls, const BulkWallUpdateProtoRequest& request, IsDone isDone) {
    return SendOnce<Ref<BulkWallUpdate>>([=, this] { return _needs.Api.Base.Walls.Put(request); },
                                         [=](const IBase& base) {
                                             const auto first = FindBuilding(base, walls[0]->BuildingId);
                                             return first && isDone(*first) ? AnswerOf(base, walls) : nullptr;
                                         });
}

void BaseProviderBridge::Keep(const std::string& baseId, const Ref<ParcelBuilding>& building) {
    if (!_loadedBase) {
        _keptForLoad.emplace_back(baseId, building);
    } else if (baseId == _loadedBaseId) {
        // Whoever holds the base sees the change, and compares it with the new one.
        PlaceBuilding(*_loadedBase, building);
        _loadedBase = _loadedBase->DeepClone();
        _rotations[building->BuildingId] = building->Rotation;
    }
}

Ref<ParcelBuilding> BaseProviderBridge::Keep(const std::string& baseId,
                                             const ParcelBuildingUpdateInfo& info) {
    if (!info.UpdatedParcelBuilding) throw MissingFieldError("UpdatedParcelBuilding");
    Keep(baseId, info.UpdatedParcelBuilding);
    _needs.FollowUps.OnChange(info);
    return info.UpdatedParcelBuilding;
}

const IBase& BaseProviderBridge::BaseOf(const std::string& baseId) const {
    static const IBase none;
    return _loadedBase && baseId == _loadedBaseId ? *_loadedBase : none;
}

// Moves

// What the player has done already and the server may refuse.
struct BaseProviderBridge::Move {
    Move(const Ref<ParcelBuilding>& building, GridPosition from)
        : Building(building), From(from), Lot(building->LotId), Rotation(building->Rotation) {}
    Ref<ParcelBuilding> Building;
    GridPosition From;
    uint32_t Lot;
    int32_t Rotation;
};

void BaseProviderBridge::TakeBack(const Move& move) {
    // What the player has changed again meanwhile stays.
    if (move.Building->LotId == move.Lot) move.Building->SetGridPos(move.From);
    const auto confirmed = _rotations.find(move.Building->BuildingId);
    if (move.Building->Rotation == move.Rotation && confirmed != _rotations.end())
        move.Building->Rotation = confirmed->second;
}

void BaseProviderBridge::EndUpdating(const std::string& buildingId) {
    _updatingBuildingIds.erase(_updatingBuildingIds.find(buildingId));
}

Promise<Ref<IBase>> BaseProviderBridge::UpdateBuilding(const Ref<ParcelBuilding>& building,
                                                       GridPosition oldPosition) {
    if (!_loadedBase) return Refused("No base is loaded!");
    if (!CanPlaceBuilding(*_loadedBase, *building)) return Refused("Cannot overlap buildings!");
    if (LogOutWithoutToken()) return Refused("No Valid login!");
    ParcelBuildingUpdateProtoRequest request;
    request.LotId = building->LotId;
    request.Rotation = uint32_t(building->Rotation);
    const std::string id = building->BuildingId;
    _updatingBuildingIds.insert(id);
    return OrFromBase<Answer>(Put(id, request,
                                  [request](const ParcelBuilding& found) {
                                      return found.LotId == request.LotId &&
                                             uint32_t(found.Rotation) == request.Rotation;
                                  }),
                              [id](const IBase& base) { return AnswerOf(FindBuilding(base, id)); })
        .Then(
            this,
            [this, baseId = _loadedBaseId](const Answer& answer) {
                Announce("OnBuildingUpdated", OnBuildingUpdated, Keep(baseId, *answer));
            },
            [this, move = Move(building, oldPosition)](const std::exception_ptr& error) {
                TakeBack(move);
                std::rethrow_exception(error);
            })
        .Finally(this, [this, id] { EndUpdating(id); })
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

    std::vector<Move> moves;
    for (const GridPosition from : GetGridPositionsFromStartAndEnd(oldStartingPosition, oldEndingPosition))
        if (moves.size() < buildings.size()) moves.emplace_back(buildings[moves.size()], from);
    BulkWallUpdateProtoRequest request;
    request.StartingLotId = LotOf(oldStartingPosition);
    request.EndingLotId = LotOf(oldEndingPosition);
    request.NewStartingLotId = buildings.front()->LotId;
    _updatingBuildingIds.insert(ids.begin(), ids.end());
    return OrFromBase<Ref<BulkWallUpdate>>(
               Put(buildings, request,
                   [request](const ParcelBuilding& first) {
                       return first.LotId == request.NewStartingLotId;
                   }),
               [buildings](const IBase& base) { return AnswerOf(base, buildings); })
        .Then(
            this,
            [this, ids, baseId = _loadedBaseId](const Ref<BulkWallUpdate>& update) {
                // Walls that the answer does not name are gone.
                if (_loadedBase && baseId == _loadedBaseId)
                    for (const std::string& id : ids) RemoveBuilding(*_loadedBase, id);
                for (const Ref<ParcelBuilding>& wall : update->ParcelBuildings) Keep(baseId, wall);
                for (const Ref<ParcelBuilding>& wall : update->ParcelBuildings)
                    Announce("OnBuildingUpdate", OnBuildingUpdated, wall);
            },
            [this, moves](const std::exception_ptr& error) {
                for (const Move& move : moves) TakeBack(move);
                std::rethrow_exception(error);
            })
        .Finally(this,
                 [this, ids] {
                     for (const std::string& id : ids) EndUpdating(id);
                 })
        .Then(this, [this] { return CurrentBase(); });
}

// Activation and defence

Promise<Ref<IBase>> BaseProviderBridge::ActivateBuilding(const Ref<ParcelBuilding>& building) {
    if (LogOutWithoutToken()) return Refused("No Valid login!");
    ParcelBuildingUpdateProtoRequest request;
    request.ActivateBuilding = true;
    const std::string id = building->BuildingId;
    return OrFromBase<Answer>(
               Put(id, request, [](const ParcelBuilding& found) { return found.ActiveAt.has_value(); }),
               [id](const IBase& base) { return AnswerOf(FindBuilding(base, id)); })
        .Then(this, [this, baseId = _loadedBaseId](const Answer& answer) {
            const Ref<ParcelBuilding> activated = Keep(baseId, *answer);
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
    return Put(building->BuildingId, request,
               [until = building->SpecialDefenseEndAt](const ParcelBuilding& found) {
                   return found.SpecialDefenseEndAt > until;
               })
        .Then(this, [this, baseId = _loadedBaseId](const Answer& answer) {
            Announce("OnBuildingUpdated", OnBuildingUpdated, Keep(baseId, *answer));
            return CurrentBase();
        });
}

Promise<Ref<IBase>> BaseProviderBridge::EnableSpecialDefenseByAd(const Ref<ParcelBuilding>& building) {
    const std::string id = building->BuildingId;
    CreateAdInstanceProtoRequest request;
    request.BuildingId = id;
    return _needs.Api.Ad.Post(AdTypeEnum::EnableBonfire, request)
        .Then(this, [this, id, baseId = _loadedBaseId, info = _curBaseInfo](const Ref<AdInstance>& ad) {
            _needs.AdProvider.ShowAd(ad->AdInstanceId); // the defence counts before the ad has been watched
            const Ref<ParcelBuilding>* defended =
                FindBy(ad->UpdatedBuildings, &ParcelBuilding::BuildingId, id);
            if (!defended) return _needs.Loader.GetBaseFromBaseInfo(*info);
            Keep(baseId, *defended);
            return CurrentBase();
        });
}

// Construction and upgrades

Promise<Ref<IBase>> BaseProviderBridge::AddNewBuilding(const Ref<ParcelBuilding>& building) {
    if (LogOutWithoutToken()) return Refused("No Valid login!");
    ParcelBuildingCreateProtoRequest request;
    request.ParcelBuildingType = uint32_t(building->ParcelBuildingType);
    request.Rotation = uint32_t(building->Rotation);
    return SendOnce<Answer>(
               [this, lot = building->LotId, request] { return _needs.Api.Base.Post(lot, request); },
               [cell = building->GridPos(), type = building->ParcelBuildingType](const IBase& base) {
                   const Ref<ParcelBuilding>* built = base.ParcelBuildings.Find(cell);
                   return AnswerOf(built && (*built)->ParcelBuildingType == type ? *built : nullptr);
               })
        .Then(this, [this, baseId = _loadedBaseId](const Answer& answer) {
            const Ref<ParcelBuilding> built = Keep(baseId, *answer);
            const Type type = built->ParcelBuildingType;
            if (type == Type::StoneQuarry || type == Type::LumberMill || type == Type::BuilderHut)
                AttributionEvents::Log("BuildingBuilt." + ToString(type));
            _needs.Reminders.OnConstruction(BaseOf(baseId), *built);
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
            return _needs.PlayerProduction.CollectBuildingResources(type);
        },
        [](const std::exception_ptr& error) { Log::Exception(error, "Collection Signals failed"); });
}

Promise<Ref<IBase>> BaseProviderBridge::UpgradeBuilding(const Ref<ParcelBuilding>& building) {
    if (LogOutWithoutToken()) return Refused("No valid login!");
    return CollectProduction(*building)
        .Then(this,
              [this, id = building->BuildingId, level = building->BuildingLevel] {
                  ParcelBuildingUpdateProtoRequest request;
                  request.UpgradeLevel = true;
                  return Put(id, request,
                             [level](const ParcelBuilding& found) { return found.BuildingLevel > level; });
              })
        .Then(this, [this, baseId = _loadedBaseId](const Answer& answer) {
            const Ref<ParcelBuilding> upgraded = Keep(baseId, *answer);
            _needs.FollowUps.OnUpgrade(*answer);
            LogAttributionBuiltEvent(upgraded->ParcelBuildingType, upgraded->BuildingLevel);
            _needs.Reminders.OnUpgrade(BaseOf(baseId), *upgraded);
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
    return Put(buildings, request,
               [level = buildings[0]->BuildingLevel](const ParcelBuilding& first) {
                   return first.BuildingLevel > level;
               })
        .Then(this, [this, baseId = _loadedBaseId](const Ref<BulkWallUpdate>& update) {
            for (const Ref<ParcelBuilding>& wall : update->ParcelBuildings) {
                Keep(baseId, wall);
                _needs.Reminders.OnUpgrade(BaseOf(baseId), *wall);
                Announce("OnBuildingUpgraded", OnBuildingUpgraded, wall);
            }
            AttributionEvents::Log("WallsUpgraded");
            return CurrentBase();
        });
}

Promise<Ref<ParcelBuilding>> BaseProviderBridge::ApplyRunes(const Ref<ParcelBuilding>& building) {
    if (!building) return Refused<Ref<ParcelBuilding>>("building cannot be null!");
    const std::string id = building->BuildingId;
    if (_updatingBuildingIds.contains(id))
        return _needs.Timers.While(this, [this, id] { return _updatingBuildingIds.contains(id); })
            .Then(this, [this] { return CurrentBase(); })
            .Then(this, [this, id](const Ref<IBase>& base) { return ApplyRunes(FindBuilding(*base, id)); });

    // The building shows as finished at once.
    const DateTime now = PalvoTime::UtcNow();
    const DateTime availableAt = std::exchange(building->BuildingAvailableAt, now);
    const Promise<Answer> finishing =
        SendOnce<Answer>([this, id] { return _needs.Api.Base.Complete.Put(id); },
                         [id](const IBase& base) {
                             const Ref<ParcelBuilding> found = FindBuilding(base, id);
                             return AnswerOf(found && found->IsDoneBuilding() ? found : nullptr);
                         });
    AttributionEvents::Log("RunesApplied");
    return finishing
        .Then(this,
              [this, baseId = _loadedBaseId](const Answer& answer) {
                  const Ref<ParcelBuilding> finished = Keep(baseId, *answer);
                  _needs.FollowUps.OnFinish(*finished);
                  _needs.Reminders.OnRunesApplied(BaseOf(baseId));
                  Announce("OnBuildingAppliedRunes", OnBuildingAppliedRunes, finished);
                  _needs.Settings.SetLastUpgradeCompletedShownAt(finished->BuildingAvailableAt +
                                                                 TimeSpan::FromSeconds(1));
                  return finished;
              })
        .Catch(this, [building, now, availableAt](const std::exception_ptr& error) {
            Log::Trace(FullText(error), "BaseProviderBridge.ApplyRunes() Failed");
            if (building->BuildingAvailableAt == now) building->BuildingAvailableAt = availableAt;
            return Promise<Ref<ParcelBuilding>>::Rejected(error);
        });
}

Promise<Ref<ParcelBuilding>> BaseProviderBridge::UpdateBuildingInfo(const ParcelBuildingUpdateInfo& info) {
    const Ref<ParcelBuilding> updated = Keep(_loadedBaseId, info);
    _needs.FollowUps.OnFinish(*updated);
    _needs.Reminders.OnUpdate(_loadedBase.get(), *updated);
    _needs.Settings.SetLastUpgradeCompletedShownAt(PalvoTime::UtcNow() + TimeSpan::FromSeconds(1));
    Announce("OnBuildingUpdated", OnBuildingUpdated, updated);
    return Promise<Ref<ParcelBuilding>>::Resolved(updated);
}

} // namespace Palvo

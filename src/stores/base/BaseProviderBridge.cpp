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
#include "stores/AskIfLost.h"
#include "stores/Lists.h"
#include "stores/base/BaseLoader.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/BuildingFollowUps.h"
#include "stores/base/FinishReminders.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/base/IPlayerProduction.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/shop/IAdProvider.h"

namespace Palvo {
namespace {

using Type = ParcelBuildingTypeEnum;
using Place = OwnBase::Place;

constexpr uint32_t lotCount = 32 * 32;
constexpr float LongestWait = 8; // seconds, before something is asked for again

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
IsDone BurnsAfter(DateTime date) {
    return [date](const ParcelBuilding& found) { return found.SpecialDefenseEndAt > date; };
}
IsDone IsAbove(uint32_t level) {
    return [level](const ParcelBuilding& found) { return found.BuildingLevel > level; };
}

std::vector<Place> ShownPlaces(const IBaseProvider::Buildings& buildings) {
    std::vector<Place> places;
    for (const Ref<ParcelBuilding>& building : buildings) places.push_back(Place::Of(*building));
    return places;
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
    needs.ParcelBuildingUpdateSignal.Subscribe(this, &BaseProviderBridge::MergeFromOtherStore);
    needs.ResourcesCollectedSignal.Subscribe(this, [this](ItemTypeEnum, const Buildings& buildings) {
        for (const Ref<ParcelBuilding>& building : buildings) MergeFromOtherStore(building);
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
    if (!_curBaseInfo || _curBaseInfo->BaseID != _loadedBaseId) {
        _isHome = false;
        _otherBase = nullptr;
    }
    _own.BeginLoad();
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
                      Show(info, *loaded);
                      const Ref<IBase> shown = LoadedBase()->DeepClone();
                      RaiseLogged("BaseProviderBridge.OnBaseLoaded Invoke Failed", OnBaseLoaded);
                      if (load == _load) load.Resolve(shown); // no listener has started another
                  })
            .Catch(&_loading, [load](const std::exception_ptr& error) { load.Reject(error); });
    });
    return load;
}

void BaseProviderBridge::Show(const Ref<BaseInfo>& info, const IBase& loaded) {
    const Ref<IBase> base = loaded.DeepClone();
    base->IsPlayers = info->IsPlayers;
    base->ParcelBuildings.Clear();
    for (const auto& [cell, building] : loaded.ParcelBuildings)
        if (building->ParcelBuildingType != Type::None && building->LotId < lotCount)
            base->ParcelBuildings.Add(cell, building);
    _loadedBaseId = info->BaseID;
    _isHome = info->IsPlayers;
    _otherBase = _isHome ? nullptr : base;
    if (!_isHome) return;
    _ownBaseInfo = info;
    _own.MergeLoaded(base);
    if (const Ref<ParcelBuilding> greatHall = FindBuilding(*_own.Record(), Type::CenterTower))
        _needs.FollowUps.OnChange(*AnswerOf(greatHall));
}

Promise<Ref<IBase>> BaseProviderBridge::CurrentBase() {
    return Promise<Ref<IBase>>::Resolved(LoadedBase() ? LoadedBase() : std::make_shared<IBase>());
}

GreatHallLevelFanfare BaseProviderBridge::GetGreatHallLevelUpFanfare(int32_t level) {
    const auto* fanfare = LoadedBase() ? LoadedBase()->GreatHallLevelUpFanfares.Find(level) : nullptr;
    return fanfare ? *fanfare : GreatHallLevelFanfare();
}

// What all changes share

bool BaseProviderBridge::LogOutWithoutToken() {
    if (_needs.JwtProvider.HasJwt()) return false;
    _needs.LogoutSignal.Fire();
    return true;
}

template <class T> Promise<std::optional<T>> BaseProviderBridge::AskBase(const Reading<T>& done) {
    return _needs.Loader.GetBaseFromBaseInfo(*_ownBaseInfo).Then(this, [done](const Ref<IBase>& base) {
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
    const auto isAwaited = std::make_shared<bool>(true);
    const auto findOut = [=, this] {
        return AskBase(done).Then(this, [=, this](const std::optional<T>& found) {
            if (found && !*isAwaited) TellBelated(*found);
            return found;
        });
    };
    const auto pay = [=, this, &command] { return command.Run(this, what, sendWhole, findOut); };
    return Insist<T>(pay(),
                     [=, this] {
                         return findOut().Then(this, [pay](const std::optional<T>& found) {
                             return found ? Promise<T>::Resolved(*found) : pay();
                         });
                     })
        .Finally(this, [isAwaited] { *isAwaited = false; });
}

void BaseProviderBridge::TellBelated(const RowAnswer& row) {
    for (const Ref<ParcelBuilding>& wall : row->ParcelBuildings) UpdateBuildingInfo(*AnswerOf(wall));
}

template <class T>
Promise<T> BaseProviderBridge::Insist(const Promise<T>& attempt, const std::function<Promise<T>()>& tryAgain,
                                      float wait) {
    return attempt.Catch(this, [=, this](const std::exception_ptr& error) {
        if (!_needs.TutorialService.IsInTutorial() || wait > LongestWait) return Promise<T>::Rejected(error);
        return Insist<T>(_needs.Timers.Wait(this, wait).Then(this, tryAgain), tryAgain, 2 * wait);
    });
}

template <class T>
Promise<T> BaseProviderBridge::AskBaseIfLost(const Promise<T>& answer, const Reading<T>& done) {
    return AskIfLost(this, answer.Then(this, [](const T& whole) { return Whole(whole); }),
                     [this, done] { return AskBase(done); });
}

template <class T>
Promise<T> BaseProviderBridge::AskBaseIfRefused(const Promise<T>& answer, Reading<T> read) {
    return answer.Catch(this, [this, read](const ApiResponseException& error) {
        if (error.ApiErrorType != ErrorTypeEnum::LotBuildingMetaEntryNotFoundException) throw;
        return AskBase(read).Then(this, [error](const std::optional<T>& found) {
            if (!found) throw error;
            return *found;
        });
    });
}

// What the server has made of a building

Ref<ParcelBuilding> BaseProviderBridge::MergeAnswer(const ParcelBuildingUpdateInfo& info, int move) {
    if (!info.UpdatedParcelBuilding) throw MissingFieldError("UpdatedParcelBuilding");
    TellOfChange(_own.MergeBuilding(info.UpdatedParcelBuilding, move));
    _needs.FollowUps.OnChange(info);
    return info.UpdatedParcelBuilding;
}

void BaseProviderBridge::MergeFromOtherStore(const Ref<ParcelBuilding>& building) {
    if (building && _own.Find(building->BuildingId)) UpdateBuildingInfo(*AnswerOf(building));
}

void BaseProviderBridge::TellOfChange(const Ref<ParcelBuilding>& building) {
    if (building && LoadedBase() && FindBuilding(*LoadedBase(), building->BuildingId) == building)
        Announce("OnBuildingChanged", OnBuildingChanged, building);
}

// Moves

BaseTurns::Taken BaseProviderBridge::GroundOf(const Buildings& buildings) {
    BaseTurns::Taken ground;
    for (const Ref<ParcelBuilding>& building : buildings) {
        const auto size = std::max(1, int32_t(building->BuildingSize));
        for (const Place place : {_own.LastPlace(*building), Place::Of(*building)})
            for (int32_t x = 0; x < size; ++x)
                for (int32_t y = 0; y < size; ++y) ground.insert(place.Cell() + GridPosition(x, y));
    }
    return ground;
}

BaseTurns::Taken BaseProviderBridge::SiteOf(const Buildings& buildings) {
    BaseTurns::Taken site = GroundOf(buildings);
    for (const Ref<ParcelBuilding>& building : buildings)
        for (const auto& [level, time] : building->BuildWaitTime)
            if (time > TimeSpan()) site.insert(BaseTurns::Builders);
    return site;
}

Promise<Ref<IBase>> BaseProviderBridge::RefuseMove(const Buildings& moved, const char* reason) {
    for (const Ref<ParcelBuilding>& building : moved) {
        _own.LastPlace(*building).Give(*building);
        TellOfChange(building);
    }
    return Refused(reason);
}

template <class T>
Promise<Ref<IBase>> BaseProviderBridge::Move(const Buildings& moved, std::function<Promise<T>()> send,
                                             std::function<void(const T&, int move)> take) {
    const BaseTurns::Taken ground = GroundOf(moved);
    const int move = _own.BeginMove(moved);
    const auto tell = [=, this] {
        // What was to be moved may not have been built after all, as the player knows.
        if (moved.front()->BuildingId.empty()) return Promise<>::Resolved();
        const auto answer = _needs.JwtProvider.HasJwt() ? send() : Refused<T>("No Valid login!");
        return answer.Then(
            this, [take, move](const T& told) { take(told, move); },
            [=, this](const std::exception_ptr& error) {
                for (const Ref<ParcelBuilding>& building : moved)
                    TellOfChange(_own.UndoMove(move, building->BuildingId));
                std::rethrow_exception(error);
            });
    };
    return _needs.Turns.Take(this, ground, tell).Then(this, [this] { return CurrentBase(); });
}

Promise<Ref<IBase>> BaseProviderBridge::UpdateBuilding(const Ref<ParcelBuilding>& building, GridPosition) {
    if (!LoadedBase()) return Refused("No base is loaded!");
    if (!CanPlaceBuilding(*LoadedBase(), *building))
        return RefuseMove({building}, "Cannot overlap buildings!");
    if (LogOutWithoutToken()) return Refused("No Valid login!");
    const auto send = [this, building, place = Place::Of(*building)] {
        ParcelBuildingUpdateProtoRequest request;
        request.LotId = place.Lot;
        request.Rotation = uint32_t(place.Rotation);
        const std::string& id = building->BuildingId;
        return AskBaseIfLost<Answer>(
            AskBaseIfRefused<Answer>(_needs.Api.Base.Put(id, request), Read(id, IsThere)),
            Read(id, [place](const ParcelBuilding& found) { return Place::Of(found) == place; }));
    };
    return Move<Answer>({building}, send, [this](const Answer& answer, int move) {
        Announce("OnBuildingUpdated", OnBuildingUpdated, MergeAnswer(*answer, move));
    });
}

Promise<Ref<IBase>> BaseProviderBridge::UpdateBuildings(const Buildings& buildings, GridPosition,
                                                        GridPosition) {
    if (buildings.empty()) return Refused("No buildings to update!");
    if (!LoadedBase()) return Refused("No base is loaded!");
    std::set<std::string> ids;
    for (const Ref<ParcelBuilding>& wall : buildings) ids.insert(wall->BuildingId);
    const auto cells =
        GetGridPositionsFromStartAndEnd(buildings.front()->GridPos(), buildings.back()->GridPos());
    if (!CanPlaceBuildings(*LoadedBase(), ids, cells))
        return RefuseMove(buildings, "Cannot overlap buildings!");
    if (LogOutWithoutToken()) return Refused("No Valid login!");

    const auto send = [this, buildings, places = ShownPlaces(buildings)] {
        const std::vector<uint32_t> lots = _own.LotsAtServer(buildings, places);
        if (lots.empty()) return Refused<RowAnswer>("The row has come apart");
        BulkWallUpdateProtoRequest request;
        request.StartingLotId = lots.front();
        request.EndingLotId = lots.back();
        request.NewStartingLotId = places.front().Lot;
        return AskBaseIfLost<RowAnswer>(
            AskBaseIfRefused<RowAnswer>(_needs.Api.Base.Walls.Put(request), Read(buildings, IsThere)),
            Read(buildings,
                 [lot = places.front().Lot](const ParcelBuilding& first) { return first.LotId == lot; }));
    };
    return Move<RowAnswer>(buildings, send, [this, buildings](const RowAnswer& update, int move) {
        const Buildings& row = update->ParcelBuildings;
        for (const Ref<ParcelBuilding>& wall : row) TellOfChange(_own.MergeBuilding(wall, move));
        for (const Ref<ParcelBuilding>& wall : buildings)
            if (!FindBy(row, &ParcelBuilding::BuildingId, wall->BuildingId))
                _own.RemoveIfGone(move, wall->BuildingId);
        for (const Ref<ParcelBuilding>& wall : row) Announce("OnBuildingUpdate", OnBuildingUpdated, wall);
    });
}

// Activation and defence

Promise<BaseProviderBridge::Answer>
BaseProviderBridge::PutInTurn(const Ref<ParcelBuilding>& building,
                              const ParcelBuildingUpdateProtoRequest& request) {
    return _needs.Turns.Take(this, GroundOf({building}),
                             [=, this] { return _needs.Api.Base.Put(building->BuildingId, request); });
}

Promise<Ref<IBase>> BaseProviderBridge::ActivateBuilding(const Ref<ParcelBuilding>& building) {
    if (LogOutWithoutToken()) return Refused("No Valid login!");
    ParcelBuildingUpdateProtoRequest request;
    request.ActivateBuilding = true;
    const std::string id = building->BuildingId;
    return Pay<Answer>(
               _payments, "activate " + id,
               [=, this] {
                   return AskBaseIfRefused<Answer>(PutInTurn(building, request), Read(id, IsThere));
               },
               Read(id, [](const ParcelBuilding& found) { return found.ActiveAt.has_value(); }))
        .Then(this, [this](const Answer& answer) {
            const Ref<ParcelBuilding> activated = MergeAnswer(*answer);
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
               _payments, "fuel " + id, [=, this] { return PutInTurn(building, request); },
               Read(id, BurnsAfter(building->SpecialDefenseEndAt)))
        .Then(this, [this](const Answer& answer) {
            Announce("OnBuildingUpdated", OnBuildingUpdated, MergeAnswer(*answer));
            return CurrentBase();
        });
}

Promise<Ref<IBase>> BaseProviderBridge::EnableSpecialDefenseByAd(const Ref<ParcelBuilding>& building) {
    const std::string id = building->BuildingId;
    CreateAdInstanceProtoRequest request;
    request.BuildingId = id;
    // The defence counts before the ad has been watched. If the answer is lost, nobody can name the ad any
    // more.
    const auto findDefended = [this, burnsLonger = Read(id, BurnsAfter(building->SpecialDefenseEndAt))] {
        return AskBase<Answer>(burnsLonger).Then(this, [](const std::optional<Answer>& found) {
            if (!found) return std::optional<Ref<AdInstance>>();
            const auto ad = std::make_shared<AdInstance>();
            ad->UpdatedBuildings = {(*found)->UpdatedParcelBuilding};
            return std::optional(ad);
        });
    };
    return AskIfLost(this, _needs.Api.Ad.Post(AdTypeEnum::EnableBonfire, request), findDefended)
        .Then(this, [this, id, here = _needs.AdProvider.Here()](const Ref<AdInstance>& ad) {
            if (!ad->AdInstanceId.empty()) // it burns, also if the player leaves the ad
                _needs.AdProvider.ShowAd(ad->AdInstanceId, here).Catch(this, [](const std::exception&) {});
            const Ref<ParcelBuilding>* defended =
                FindBy(ad->UpdatedBuildings, &ParcelBuilding::BuildingId, id);
            if (!defended) return _needs.Loader.GetBaseFromBaseInfo(*_ownBaseInfo);
            TellOfChange(_own.MergeBuilding(*defended));
            return CurrentBase();
        });
}

// Construction and upgrades

Promise<Ref<IBase>> BaseProviderBridge::AddNewBuilding(const Ref<ParcelBuilding>& building) {
    if (LogOutWithoutToken()) return Refused("No Valid login!");
    // What was built after all may stand there by now.
    if (LoadedBase() && !CanPlaceBuilding(*LoadedBase(), *building))
        return Refused("Cannot overlap buildings!");
    ParcelBuildingCreateProtoRequest request;
    request.ParcelBuildingType = uint32_t(building->ParcelBuildingType);
    request.Rotation = uint32_t(building->Rotation);
    const uint32_t lot = building->LotId;
    const auto find = [cell = building->GridPos(), type = building->ParcelBuildingType](const IBase& base) {
        const Ref<ParcelBuilding>* built = base.ParcelBuildings.Find(cell);
        return AnswerOf(built && (*built)->ParcelBuildingType == type ? *built : nullptr);
    };
    const int move = _own.AddPlan(building);
    const auto build = [=, this] {
        return Pay<Answer>(
                   _payments, "build " + ToString(building->ParcelBuildingType) + std::to_string(lot),
                   [this, lot, request] { return _needs.Api.Base.Post(lot, request); }, find)
            .Then(
                this, [=, this](const Answer& answer) { return MergeNewBuilding(building, *answer, move); },
                [this, building](const std::exception_ptr& error) {
                    _own.DropPlan(building);
                    return Promise<Ref<ParcelBuilding>>::Rejected(error);
                });
    };
    return _needs.Turns.Take(this, SiteOf({building}), build)
        .Then(this, [this](const Ref<ParcelBuilding>& built) {
            Announce("OnBuildingAdded", OnBuildingAdded, built);
            return CurrentBase();
        });
}

Ref<ParcelBuilding> BaseProviderBridge::MergeNewBuilding(const Ref<ParcelBuilding>& plan,
                                                         const ParcelBuildingUpdateInfo& answer, int move) {
    _own.FulfilPlan(plan, answer.UpdatedParcelBuilding->BuildingId);
    const Ref<ParcelBuilding> built = MergeAnswer(answer, move);
    const Type type = built->ParcelBuildingType;
    if (type == Type::StoneQuarry || type == Type::LumberMill || type == Type::BuilderHut)
        AttributionEvents::Log("BuildingBuilt." + ToString(type));
    _needs.Reminders.OnConstruction(*_own.Record(), *built);
    return built;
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

template <class T>
Promise<T> BaseProviderBridge::Upgrade(PaidCommand<T>& command, const Buildings& buildings,
                                       std::function<Promise<T>()> send, Reading<T> done) {
    std::map<std::string, Progress> expected;
    for (const Ref<ParcelBuilding>& building : buildings) {
        if (_own.IsUpgradeUnderWay(building->BuildingId))
            return Promise<T>::Rejected(StillUnderWayException());
        expected[building->BuildingId] = {building->BuildingLevel + 1, PalvoTime::UtcNow(),
                                          DateTime::MaxValue()};
    }
    const std::string& first = buildings[0]->BuildingId;
    const uint32_t level = buildings[0]->BuildingLevel;
    const BaseTurns::Taken site = SiteOf(buildings);
    for (const auto& [id, progress] : expected) TellOfChange(_own.BeginExpectation(id, progress));
    const auto isClear = std::make_shared<bool>(false); // whether it was carried out
    const Reading<T> read = [isClear, done](const IBase& base) {
        *isClear = true;
        return done(base);
    };
    const auto sendInTurn = [=, this] {
        return _needs.Turns.Take(this, site, [=, this] { return CheckLevels(expected).Then(this, send); });
    };
    return Pay<T>(command, "upgrade " + first + " from " + std::to_string(level), sendInTurn, read)
        .Finally(this,
                 [this, expected] {
                     for (const auto& [id, progress] : expected) _own.EndExpectation(id, progress);
                 })
        .Catch(this, [this, expected, isClear](const std::exception_ptr& error) {
            for (const auto& [id, progress] : expected) {
                if (!*isClear && MayBeDone(error)) _inDoubt.insert(id);
                TellOfChange(_own.ShowProgress(id));
            }
            return Promise<T>::Rejected(error);
        });
}

// Nobody could tell whether an earlier upgrade had begun: then this one would cost more than the player has
// seen.
Promise<> BaseProviderBridge::CheckLevels(const std::map<std::string, Progress>& expected) {
    if (std::ranges::none_of(expected, [this](const auto& one) { return _inDoubt.contains(one.first); }))
        return Promise<>::Resolved();
    return _needs.Loader.GetBaseFromBaseInfo(*_ownBaseInfo).Then(this, [=, this](const Ref<IBase>& base) {
        bool isNews = false;
        for (const auto& [id, progress] : expected) {
            _inDoubt.erase(id);
            const Ref<ParcelBuilding> building = FindBuilding(*base, id);
            if (!building || building->BuildingLevel < progress.Level) continue;
            isNews = true;
            TellOfChange(_own.MergeBuilding(building));
        }
        if (isNews) throw StillUnderWayException();
    });
}

Promise<Ref<IBase>> BaseProviderBridge::UpgradeBuilding(const Ref<ParcelBuilding>& building) {
    if (LogOutWithoutToken()) return Refused("No valid login!");
    const std::string id = building->BuildingId;
    const auto collected = _own.IsUpgradeUnderWay(id) ? Promise<>::Resolved() : CollectProduction(*building);
    const auto send = [=, this] {
        return collected.Then(this, [this, id] {
            ParcelBuildingUpdateProtoRequest request;
            request.UpgradeLevel = true;
            return _needs.Api.Base.Put(id, request);
        });
    };
    return Upgrade<Answer>(_payments, {building}, send, Read(id, IsAbove(building->BuildingLevel)))
        .Then(this, [this](const Answer& answer) {
            const Ref<ParcelBuilding> upgraded = MergeAnswer(*answer);
            LogAttributionBuiltEvent(upgraded->ParcelBuildingType, upgraded->BuildingLevel);
            _needs.Reminders.OnUpgrade(*_own.Record(), *upgraded);
            Announce("OnBuildingUpgraded", OnBuildingUpgraded, upgraded);
            return CurrentBase();
        });
}

Promise<Ref<IBase>> BaseProviderBridge::UpgradeBuildings(const Buildings& buildings,
                                                         const std::vector<Resource>& expectedTotalCost) {
    if (buildings.empty()) return Refused("No buildings provider");
    if (LogOutWithoutToken()) return Refused("No valid login!");
    const auto send = [=, this, places = ShownPlaces(buildings)] {
        const std::vector<uint32_t> lots = _own.LotsAtServer(buildings, places);
        if (lots.empty()) return Refused<RowAnswer>("The row has come apart");
        BulkWallUpdateProtoRequest request;
        request.StartingLotId = lots.front();
        request.EndingLotId = lots.back();
        request.ExpectedTotalCost = To<std::vector<ResourceProto>>(expectedTotalCost);
        request.UpgradeLevels = true;
        return _needs.Api.Base.Walls.Put(request);
    };
    return Upgrade<RowAnswer>(_rowPayments, buildings, send,
                              Read(buildings, IsAbove(buildings[0]->BuildingLevel)))
        .Then(this, [this](const RowAnswer& update) {
            for (const Ref<ParcelBuilding>& wall : update->ParcelBuildings) {
                TellOfChange(_own.MergeBuilding(wall));
                _needs.Reminders.OnUpgrade(*_own.Record(), *wall);
                Announce("OnBuildingUpgraded", OnBuildingUpgraded, wall);
            }
            AttributionEvents::Log("WallsUpgraded");
            return CurrentBase();
        });
}

Promise<Ref<ParcelBuilding>> BaseProviderBridge::ApplyRunes(const Ref<ParcelBuilding>& building) {
    if (!building) return Refused<Ref<ParcelBuilding>>("building cannot be null!");
    const std::string id = building->BuildingId;
    if (_own.ExpectedProgress(id)) return Promise<Ref<ParcelBuilding>>::Rejected(StillUnderWayException());

    // The building shows as finished at once.
    const Progress finished{building->BuildingLevel, building->BuildingStartAt, PalvoTime::UtcNow()};
    TellOfChange(_own.BeginExpectation(id, finished));
    const auto send = [=, this] {
        return _needs.Turns.Take(this, SiteOf({building}),
                                 [this, id] { return _needs.Api.Base.Complete.Put(id); });
    };
    const Promise<Answer> finishing =
        Pay<Answer>(_payments, "finish " + id, send,
                    Read(id, [](const ParcelBuilding& found) { return found.IsDoneBuilding(); }));
    AttributionEvents::Log("RunesApplied");
    return finishing.Finally(this, [this, id, finished] { _own.EndExpectation(id, finished); })
        .Then(this,
              [this](const Answer& answer) {
                  const Ref<ParcelBuilding> finished = MergeAnswer(*answer);
                  _needs.Reminders.OnUpdate(*_own.Record());
                  Announce("OnBuildingAppliedRunes", OnBuildingAppliedRunes, finished);
                  _needs.Settings.SetLastUpgradeCompletedShownAt(finished->BuildingAvailableAt +
                                                                 TimeSpan::FromSeconds(1));
                  return finished;
              })
        .Catch(this, [this, id](const std::exception_ptr& error) {
            Log::Trace(FullText(error), "BaseProviderBridge.ApplyRunes() Failed");
            TellOfChange(_own.ShowProgress(id));
            return Promise<Ref<ParcelBuilding>>::Rejected(error);
        });
}

Promise<Ref<ParcelBuilding>> BaseProviderBridge::UpdateBuildingInfo(const ParcelBuildingUpdateInfo& info) {
    const Ref<ParcelBuilding> updated = MergeAnswer(info);
    _needs.Reminders.OnUpdate(*_own.Record());
    _needs.Settings.SetLastUpgradeCompletedShownAt(PalvoTime::UtcNow() + TimeSpan::FromSeconds(1));
    Announce("OnBuildingUpdated", OnBuildingUpdated, updated);
    return Promise<Ref<ParcelBuilding>>::Resolved(updated);
}

} // namespace Palvo

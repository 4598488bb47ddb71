#pragma once

#include "core/Owner.h"
#include "stores/base/IBaseProvider.h"

#include <functional>
#include <set>
#include <string>
#include <unordered_map>
#include <utility>

namespace Palvo::Communication::Protobuf {
struct BulkWallUpdateProtoRequest;
struct ParcelBuildingUpdateProtoRequest;
} // namespace Palvo::Communication::Protobuf

namespace Palvo {

class BaseLoader;
class BuildingFollowUps;
class FinishReminders;
class IAdProvider;
class IJwtProvider;
class IPlayerInventory;
class IPlayerProduction;
class ISettings;
class ITutorialService;
class PromiseTimerRunner;
struct BaseInfoSignal;
struct IApiClientPlayer;
struct LogoutSignal;
struct OnLocalResourcesCollectedSignal;

// Holds the base that was named last. What the server answers to a change takes the place of the old
// building, also when the base was loaded anew meanwhile; of another base it changes nothing.
class BaseProviderBridge final : public IBaseProvider, private Owner {
public:
    struct Needs {
        Palvo::BaseInfoSignal& BaseInfoSignal;
        Palvo::LogoutSignal& LogoutSignal;
        IJwtProvider& JwtProvider;
        IApiClientPlayer& Api;
        BaseLoader& Loader;
        BuildingFollowUps& FollowUps;
        FinishReminders& Reminders;
        ISettings& Settings;
        IPlayerProduction& PlayerProduction;
        IPlayerInventory& PlayerInventory;
        OnLocalResourcesCollectedSignal& LocalResourcesCollectedSignal;
        ITutorialService& TutorialService;
        IAdProvider& AdProvider;
        PromiseTimerRunner& Timers;
    };
    explicit BaseProviderBridge(const Needs& needs);

    Ref<IBase> LoadedBase() override { return _loadedBase; }
    Ref<BaseInfo> LoadedBaseInfo() override { return _curBaseInfo; }
    Promise<Ref<IBase>> InitializeBase() override;
    Promise<Ref<IBase>> UpdateBuilding(const Ref<ParcelBuilding>& building,
                                       GridPosition oldPosition) override;
    Promise<Ref<IBase>> UpdateBuildings(const Buildings& buildings, GridPosition oldStartingPosition,
                                        GridPosition oldEndingPosition) override;
    Promise<Ref<IBase>> AddNewBuilding(const Ref<ParcelBuilding>& building) override;
    Promise<Ref<ParcelBuilding>> ApplyRunes(const Ref<ParcelBuilding>& building) override;
    Promise<Ref<IBase>> ActivateBuilding(const Ref<ParcelBuilding>& building) override;
    Promise<Ref<IBase>> UpgradeBuilding(const Ref<ParcelBuilding>& building) override;
    Promise<Ref<IBase>> UpgradeBuildings(const Buildings& buildings,
                                         const std::vector<Resource>& expectedTotalCost) override;
    Promise<Ref<ParcelBuilding>>
    UpdateBuildingInfo(const ParcelBuildingUpdateInfo& parcelBuildingUpdateInfo) override;
    Promise<Ref<IBase>> EnableSpecialDefense(const Ref<ParcelBuilding>& parcelBuilding, bool withAd) override;
    GreatHallLevelFanfare GetGreatHallLevelUpFanfare(int32_t level) override;

private:
    using Answer = Ref<ParcelBuildingUpdateInfo>;

    void OnReceiveBaseId(const Ref<BaseInfo>& baseInfo);
    void Show(const BaseInfo& info, const IBase& loaded);
    // The loaded base, or the one that is being loaded.
    Promise<Ref<IBase>> CurrentBase();

    bool LogOutWithoutToken(); // whether it did
    // When no answer comes, the base tells whether the change was made. Only if not is it sent again: nobody
    // pays twice.
    template <class T>
    Promise<T> SendOnce(std::function<Promise<T>()> send, std::function<T(const IBase&)> findDone);
    using IsDone = std::function<bool(const ParcelBuilding&)>;
    Promise<Answer> Put(const std::string& id, const ParcelBuildingUpdateProtoRequest& request,
                        IsDone isDone);
    Promise<Ref<BulkWallUpdate>> Put(const Buildings& walls, const BulkWallUpdateProtoRequest& request,
                                     IsDone isDone); // of the first wall
    // The server refuses a change that it has made already. The base itself tells the outcome then.
    template <class T> Promise<T> OrFromBase(const Promise<T>& answer, std::function<T(const IBase&)> read);

    // Take in what the server made of a building.
    void Keep(const std::string& baseId, const Ref<ParcelBuilding>& building);
    Ref<ParcelBuilding> Keep(const std::string& baseId, const ParcelBuildingUpdateInfo& info);
    const IBase& BaseOf(const std::string& baseId) const; // an empty one unless it is on show

    struct Move;
    void TakeBack(const Move& move);
    void EndUpdating(const std::string& buildingId);
    Promise<Ref<IBase>> EnableSpecialDefenseByAd(const Ref<ParcelBuilding>& building);
    Promise<> CollectProduction(const ParcelBuilding& building);

    Needs _needs;

    Ref<IBase> _loadedBase;
    Ref<BaseInfo> _curBaseInfo;
    std::string _loadedBaseId;
    Promise<Ref<IBase>> _load; // the newest
    Scope _loading;
    std::vector<std::pair<std::string, Ref<ParcelBuilding>>> _keptForLoad; // answers with their bases
    std::unordered_map<std::string, int32_t> _rotations; // that the server knows, by building
    std::multiset<std::string> _updatingBuildingIds;     // whose moves are under way
};

} // namespace Palvo

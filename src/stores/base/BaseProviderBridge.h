#pragma once

#include "core/Owner.h"
#include "stores/PaidCommand.h"
#include "stores/base/IBaseProvider.h"

#include <functional>
#include <optional>
#include <set>
#include <string>
#include <unordered_map>
#include <utility>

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
struct ParcelBuildingUpdateSignal;
struct ResourcesCollectedSignal;

// Holds the base that was named last. What the server answers to a change takes the place of the old
// building, also when the base was loaded anew meanwhile; of another base it changes nothing.
class BaseProviderBridge final : public IBaseProvider, private Owner {
public:
    struct Needs {
        Palvo::BaseInfoSignal& BaseInfoSignal;
        Palvo::LogoutSignal& LogoutSignal;
        Palvo::ParcelBuildingUpdateSignal& ParcelBuildingUpdateSignal;
        Palvo::ResourcesCollectedSignal& ResourcesCollectedSignal;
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
    // To a change of a building, or of a row of walls.
    using Answer = Ref<ParcelBuildingUpdateInfo>;
    using RowAnswer = Ref<BulkWallUpdate>;
    // Reads the same out of the base, or nothing if the change was not made.
    template <class T> using Reading = std::function<T(const IBase&)>;

    void OnReceiveBaseId(const Ref<BaseInfo>& baseInfo);
    void Show(const BaseInfo& info, const IBase& loaded);
    // What a change has made of the base: an empty one if it is not on show any more.
    Promise<Ref<IBase>> CurrentBase();

    bool LogOutWithoutToken(); // whether it did
    template <class T> Promise<std::optional<T>> FindOut(const Ref<BaseInfo>& info, const Reading<T>& done);
    template <class T>
    Promise<T> Pay(PaidCommand<T>& command, const std::string& what, std::function<Promise<T>()> send,
                   Reading<T> done);
    // Moves cost nothing, and the next one may follow at once: they only ask what became of them.
    template <class T> Promise<T> AskIfLost(const Promise<T>& answer, Reading<T> done);
    // The server refuses a change that it has made already. The base itself tells the outcome then.
    template <class T> Promise<T> OrFromBase(const Promise<T>& answer, Reading<T> read);

    struct Move;
    // Take in what the server made of a building.
    void Enter(const Ref<ParcelBuilding>& building, const Move* answered);
    void Keep(const std::string& baseId, const Ref<ParcelBuilding>& building, const Move* answered = nullptr);
    Ref<ParcelBuilding> Keep(const std::string& baseId, const ParcelBuildingUpdateInfo& info,
                             const Move* answered = nullptr);
    void KeepRow(const std::string& baseId, const std::vector<Move>& moves, const Buildings& row);
    void TellOfChange(const Ref<ParcelBuilding>& building); // if it is on show
    void TakeNews(const Ref<ParcelBuilding>& building);     // from another store
    const IBase& BaseOf(const std::string& baseId) const;   // an empty one unless it is on show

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
    PaidCommand<Answer> _payments;
    PaidCommand<RowAnswer> _rowPayments;
    std::unordered_map<std::string, int32_t> _rotations; // that the server knows, by building
    std::multiset<std::string> _updatingBuildingIds;     // whose moves are under way
};

} // namespace Palvo

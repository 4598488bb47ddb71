#pragma once

#include "core/Owner.h"
#include "stores/PaidCommand.h"
#include "stores/base/BaseTurns.h"
#include "stores/base/IBaseProvider.h"
#include "stores/base/ToldBuildings.h"

#include <functional>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <utility>
#include <vector>

namespace Palvo::inline Communication::inline Protobuf {
struct ParcelBuildingUpdateProtoRequest;
}

namespace Palvo {

class BaseLoader;
class BuildingFollowUps;
class FinishReminders;
class IAdProvider;
class IGreatHallProvider;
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

// Holds the base that was named last, and the player's own, which is the same one while they are at home. By
// whatever way the server tells of one of the player's buildings, it ends here: as the answer to a change,
// from another store or with the base itself, in any order, and also while the player visits somebody.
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
        IGreatHallProvider& GreatHallProvider;
        IPlayerProduction& PlayerProduction;
        IPlayerInventory& PlayerInventory;
        OnLocalResourcesCollectedSignal& LocalResourcesCollectedSignal;
        ITutorialService& TutorialService;
        IAdProvider& AdProvider;
        PromiseTimerRunner& Timers;
        BaseTurns& Turns;
    };
    explicit BaseProviderBridge(const Needs& needs);

    Ref<IBase> LoadedBase() override { return _loadedBase; }
    Ref<BaseInfo> LoadedBaseInfo() override { return _curBaseInfo; }
    Promise<Ref<IBase>> InitializeBase() override;
    GridPosition PlaceOf(const ParcelBuilding& building) override;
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
    void Show(const Ref<BaseInfo>& info, const IBase& loaded);
    // What a change has made of the base: an empty one if it is not on show any more.
    Promise<Ref<IBase>> CurrentBase();

    bool LogOutWithoutToken(); // whether it did
    template <class T> Promise<std::optional<T>> FindOut(const Reading<T>& done);
    template <class T>
    Promise<T> Pay(PaidCommand<T>& command, const std::string& what, std::function<Promise<T>()> send,
                   Reading<T> done);
    // What was carried out, though the player was told that it had failed.
    void TakeBelated(const Answer& answer) { UpdateBuildingInfo(*answer); }
    void TakeBelated(const RowAnswer& row);
    // A newcomer has nothing else to do than what failed: for a while it is tried again.
    template <class T>
    Promise<T> Insist(const Promise<T>& attempt, const std::function<Promise<T>()>& tryAgain, float wait = 1);
    // Moves cost nothing, and the next one may follow at once: they only ask what became of them.
    template <class T> Promise<T> OrAskBase(const Promise<T>& answer, const Reading<T>& done);
    // The server refuses a change that it has made already. The base itself tells the outcome then.
    template <class T> Promise<T> OrFromBase(const Promise<T>& answer, Reading<T> read);

    using Place = ToldBuildings::Place;
    void TakeOwnBase(); // that has been loaded
    // Take in what the server made of a building. Where it stands, only the answer to its last move tells.
    void Keep(const Ref<ParcelBuilding>& building, int move = 0);
    Ref<ParcelBuilding> Keep(const ParcelBuildingUpdateInfo& info, int move = 0);
    void KeepRow(int move, const std::set<std::string>& ids, const Buildings& row);
    void Enter(const Ref<ParcelBuilding>& building, Place onShow);
    void TellOfChange(const Ref<ParcelBuilding>& building); // if it is on show
    void TakeNews(const Ref<ParcelBuilding>& building);     // from another store

    // Where the player is just moving a building, of which the server does not know yet.
    std::optional<Place> HeldAt(const Ref<ParcelBuilding>& known);
    // Tells the server of a move when its turn has come, whether its base is still on show or not. What it
    // refuses goes back to where it stood.
    template <class T>
    Promise<Ref<IBase>> Move(const Buildings& moved, std::function<Promise<T>()> send,
                             std::function<void(const T&, int move)> take);
    Promise<Ref<IBase>> RefuseMove(const Buildings& moved, const char* reason);
    void TakeBack(int move, const std::string& buildingId);
    BaseTurns::Taken GroundOf(const Buildings& buildings); // where they stand, and are to stand
    BaseTurns::Taken SiteOf(const Buildings& buildings);   // ... and whoever builds there
    // The lots of a row's ends at the server, if it stands there as the player sees it.
    std::optional<std::pair<uint32_t, uint32_t>> EndsOf(const Buildings& row,
                                                        const std::vector<Place>& shown);

    // The server has built it. Whatever tells of it first gives it its identifier: the answer, or the base
    // itself.
    Ref<ParcelBuilding> TakeNew(const Ref<ParcelBuilding>& plan, const ParcelBuildingUpdateInfo& answer,
                                int move);
    Ref<ParcelBuilding> Recognize(const ParcelBuilding& built);
    void Name(const Ref<ParcelBuilding>& plan, const std::string& buildingId);

    // Shows what a building will be if the server allows it.
    void Expect(const std::string& buildingId, const ToldBuildings::Progress& progress);
    void ShowProgress(const std::string& buildingId);
    bool IsUpgradeUnderWay(const std::string& buildingId) const;
    template <class T>
    Promise<T> Upgrade(PaidCommand<T>& command, const Buildings& buildings, std::function<Promise<T>()> send,
                       Reading<T> done);
    Promise<> CheckLevels(const std::map<std::string, ToldBuildings::Progress>& expected);

    Promise<Answer> PutInTurn(const Ref<ParcelBuilding>& building,
                              const ParcelBuildingUpdateProtoRequest& request);
    Promise<Ref<IBase>> EnableSpecialDefenseByAd(const Ref<ParcelBuilding>& building);
    Promise<> CollectProduction(const ParcelBuilding& building);

    Needs _needs;

    Ref<IBase> _loadedBase;
    Ref<IBase> _ownBase = std::make_shared<IBase>();
    ToldBuildings _told; // of which it consists
    Ref<BaseInfo> _curBaseInfo;
    Ref<BaseInfo> _ownBaseInfo; // where what has become of a change can be asked for
    std::string _loadedBaseId;
    Promise<Ref<IBase>> _load; // the newest
    Scope _loading;
    std::set<std::string> _newerThanLoad;        // buildings of which an answer has told since it began
    std::map<Ref<ParcelBuilding>, Place> _plans; // what the server is building right now
    std::set<std::string> _inDoubt; // buildings of whose last upgrade nobody could tell whether it began
    PaidCommand<Answer> _payments;
    PaidCommand<RowAnswer> _rowPayments;
};

} // namespace Palvo

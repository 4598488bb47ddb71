#pragma once

#include "core/Owner.h"
#include "stores/PaidCommand.h"
#include "stores/base/BaseTurns.h"
#include "stores/base/IBaseProvider.h"
#include "stores/base/OwnBase.h"

#include <functional>
#include <map>
#include <optional>
#include <set>
#include <string>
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

// Loads the base that was named last, and sends each change of the player's own, which is the same one while
// they are at home. Whatever tells of one of their buildings ends here, also while they visit somebody.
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

    Ref<IBase> LoadedBase() override { return _isHome ? _own.Record() : _otherBase; }
    Ref<BaseInfo> LoadedBaseInfo() override { return _curBaseInfo; }
    Promise<Ref<IBase>> InitializeBase() override;
    GridPosition PlaceOf(const ParcelBuilding& building) override { return _own.LastPlace(building).Cell(); }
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
    using Progress = OwnBase::Progress;
    // Reads the same out of the base, or nothing if the change was not made.
    template <class T> using Reading = std::function<T(const IBase&)>;

    void OnReceiveBaseId(const Ref<BaseInfo>& baseInfo);
    void Show(const Ref<BaseInfo>& info, const IBase& loaded);
    // What a change has made of the base: an empty one if it is not on show any more.
    Promise<Ref<IBase>> CurrentBase();

    bool LogOutWithoutToken(); // whether it did
    template <class T> Promise<std::optional<T>> AskBase(const Reading<T>& done);
    template <class T>
    Promise<T> Pay(PaidCommand<T>& command, const std::string& what, std::function<Promise<T>()> send,
                   Reading<T> done);
    // What was carried out, though the player was told that it had failed.
    void TellBelated(const Answer& answer) { UpdateBuildingInfo(*answer); }
    void TellBelated(const RowAnswer& row);
    // A newcomer has nothing else to do than what failed: for a while it is tried again.
    template <class T>
    Promise<T> Insist(const Promise<T>& attempt, const std::function<Promise<T>()>& tryAgain, float wait = 1);
    // Moves cost nothing, and the next one may follow at once: they only ask what became of them.
    template <class T> Promise<T> AskBaseIfLost(const Promise<T>& answer, const Reading<T>& done);
    // The server refuses a change that it has made already. The base itself tells the outcome then.
    template <class T> Promise<T> AskBaseIfRefused(const Promise<T>& answer, Reading<T> read);

    Ref<ParcelBuilding> MergeAnswer(const ParcelBuildingUpdateInfo& info, int move = 0);
    Ref<ParcelBuilding> MergeNewBuilding(const Ref<ParcelBuilding>& plan,
                                         const ParcelBuildingUpdateInfo& answer, int move);
    void MergeFromOtherStore(const Ref<ParcelBuilding>& building);
    void TellOfChange(const Ref<ParcelBuilding>& building); // if it is on show

    // Tells the server of a move when its turn has come, whether its base is still on show or not. What it
    // refuses goes back to where it stood.
    template <class T>
    Promise<Ref<IBase>> Move(const Buildings& moved, std::function<Promise<T>()> send,
                             std::function<void(const T&, int move)> take);
    Promise<Ref<IBase>> RefuseMove(const Buildings& moved, const char* reason);
    BaseTurns::Taken GroundOf(const Buildings& buildings); // where they stand, and are to stand
    BaseTurns::Taken SiteOf(const Buildings& buildings);   // ... and whoever builds there

    template <class T>
    Promise<T> Upgrade(PaidCommand<T>& command, const Buildings& buildings, std::function<Promise<T>()> send,
                       Reading<T> done);
    Promise<> CheckLevels(const std::map<std::string, Progress>& expected);

    Promise<Answer> PutInTurn(const Ref<ParcelBuilding>& building,
                              const ParcelBuildingUpdateProtoRequest& request);
    Promise<Ref<IBase>> EnableSpecialDefenseByAd(const Ref<ParcelBuilding>& building);
    Promise<> CollectProduction(const ParcelBuilding& building);

    Needs _needs;

    OwnBase _own;
    bool _isHome = false;  // it is on show
    Ref<IBase> _otherBase; // that is on show
    Ref<BaseInfo> _curBaseInfo;
    Ref<BaseInfo> _ownBaseInfo; // where what has become of a change can be asked for
    std::string _loadedBaseId;
    Promise<Ref<IBase>> _load; // the newest
    Scope _loading;
    std::set<std::string> _inDoubt; // buildings of whose last upgrade nobody could tell whether it began
    PaidCommand<Answer> _payments;
    PaidCommand<RowAnswer> _rowPayments;
};

} // namespace Palvo

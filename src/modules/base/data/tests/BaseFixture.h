#pragma once

#include "api/contracts/IApiClientEmpires.h"
#include "api/contracts/IApiClientTile.h"
#include "api/records/base/BaseInfo.h"
#include "api/records/base/ParcelBuilding.h"
#include "api/records/inventory/Inventory.h"
#include "api/tests/ApiFakes.h"
#include "core/Container.h"
#include "foundation/contracts/ApiExceptions.h"
#include "foundation/contracts/GameState.h"
#include "foundation/contracts/IPushNotificationService.h"
#include "foundation/contracts/SessionSignals.h"
#include "foundation/tests/FakePreferences.h"
#include "foundation/tests/FakeTextProvider.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/contracts/IBaseBuildingController.h"
#include "modules/base/contracts/IBattleReplayProvider.h"
#include "modules/base/contracts/ISkinPreviewService.h"
#include "modules/base/data/InstallBaseData.h"
#include "modules/base/data/tests/ChosenBuilding.h"
#include "modules/base/data/tests/NoBaseViewer.h"
#include "protocol/messages/Base.h"
#include "protocol/messages/Inventory.h"
#include "protocol/messages/Shop.h"
#include "stores/InstallStores.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/IBaseProvider.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/inventory/InventorySignals.h"
#include "stores/tests/TutorialStandIns.h"
#include "stores/tests/FakeNotificationService.h"
#include "stores/tests/StoreFixture.h"
#include "ui/contracts/ILoadingScreenService.h"
#include "ui/services/tests/FakeBundles.h"
#include "ui/services/tests/FakeSettings.h"
#include "ui/tests/FakeDialogService.h"

#include <gmock/gmock.h>

#include <map>
#include <string>
#include <vector>

namespace Palvo {

struct RememberedSettings : FakeSettings {
    DateTime RateAt, UpgradeShownAt;
    DateTime RateGameAtTime() override { return RateAt; }
    void SetRateGameAtTime(DateTime value) override { RateAt = value; }
    void SetLastUpgradeCompletedShownAt(DateTime value) override { UpgradeShownAt = value; }
};

// A device that a test can ask what it will remind of.
struct FakePushNotifications : IPushNotificationService {
    std::map<LocalPushNotificationType, int> Minutes;
    Promise<bool> RequestAccess() override { return Promise<bool>::Resolved(true); }
    void CreateLocalPushNotification(LocalPushNotificationType type, TimeSpan time) override {
        Minutes[type] = int(time.TotalMinutes());
    }
    void CancelLocalPushNotification(LocalPushNotificationType type) override { Minutes.erase(type); }
};

// A building of the scene that writes down what it is told.
struct FakeBuildingController : IBaseBuildingController, IBuilderHutBuildingController {
    explicit FakeBuildingController(Ref<Api::Poco::ParcelBuilding> building)
        : Building(std::move(building)) {}
    Ref<Api::Poco::ParcelBuilding> Building;
    std::vector<GridPosition> Cells;
    int ModelUpdates = 0;
    std::optional<GridPosition> MovedTo;
    bool IsRemoved = false;
    bool IsAsleep = false;

    Ref<Api::Poco::ParcelBuilding> ParcelBuilding() override { return Building; }
    void SetParcelBuilding(const Ref<Api::Poco::ParcelBuilding>& building) override { Building = building; }
    const std::vector<GridPosition>& OccupiedGridPositions() override { return Cells; }
    Palvo::SceneObject& SceneObject() override { throw Error("There is no scene"); }
    bool IsSetup() override { return true; }
    void MoveBuilding(GridPosition newPosition, bool) override { MovedTo = newPosition; }
    void RemoveBuilding() override { IsRemoved = true; }
    void SetRotation(int32_t) override {}
    void UpdateModel() override { ++ModelUpdates; }
    void OnBuildingSelected() override {}
    void OnBuildingUnselected() override {}
    void OnMultiSelection() override {}
    void StartSleepAnimation() override { IsAsleep = true; }
    void StopSleepAnimation() override { IsAsleep = false; }
};

// Keeps the buttons that it is asked to show.
struct FakeActionSheets : FakeDialogService {
    std::vector<std::shared_ptr<IActionSheetButton>> Buttons;
    Promise<DialogActionType>
    DisplayActionSheet(const std::string& title, const std::string& message,
                       const std::vector<std::shared_ptr<IActionSheetButton>>& buttons) override {
        Buttons = buttons;
        return FakeDialogService::DisplayActionSheet(title, message, buttons);
    }
};

struct FakeLoadingScreens : ILoadingScreenService {
    std::vector<float> Progress;
    float TotalProgress() override { return 0; }
    int LoadingScreenAmount() override { return 0; }
    std::vector<std::string> AllLoadingScreens() override { return {}; }
    bool IsActive() override { return false; }
    void Create(const std::string&) override { Progress.clear(); }
    void ReportProgress(const std::string&, float progress) override { Progress.push_back(progress); }
    float GetProgress(const std::string&) override { return 0; }
    bool HasLoadingScreen(const std::string&) override { return false; }
};

// Nobody has fought yet.
class NoReplays final : public IBattleReplayProvider {
public:
    Promise<> Initialize(const std::string&) override { return {}; }
    Promise<> Initialize(const std::string&, const std::string&, const std::string&) override { return {}; }
    void Deinitialize() override {}
    Ref<IBase> BaseFromReplay() override { return nullptr; }
    Ref<const Battle::BattleInput> BattleInput() override { return nullptr; }
};

// A base that stands on nothing, before nothing.
class NoScenery final : public IBaseViewPlatform, public IBaseViewBackground {
public:
    Promise<> SetupPlatform(BuildingSkinEnum) override { return Promise<>::Resolved(); }
    void SetupBackgroundImage() override {}
};

struct FakeBaseViewer : NoBaseViewer {
    std::vector<Owned<FakeBuildingController>> Controllers;
    int Releases = 0;

    void Deinitialize() override { ++Releases; }
    std::vector<IBaseBuildingController*> BaseBuildingControllers() override {
        std::vector<IBaseBuildingController*> all;
        for (const auto& controller : Controllers) all.push_back(controller.get());
        return all;
    }
    IBaseBuildingController* TryGetBaseBuildingController(GridPosition cell) override {
        for (const auto& controller : Controllers)
            if (GridPosition(controller->Building->GridPos()) == cell) return controller.get();
        return nullptr;
    }
    void AddBuilding(const Ref<ParcelBuilding>& building) override {
        Controllers.push_back(MakeOwned<FakeBuildingController>(building));
    }
};

// The services behind the base view among the real stores, before a server that tests play.
struct BaseFixture : StoreFixture {
    using Type = ParcelBuildingTypeEnum;
    using Building = Ref<ParcelBuilding>;
    using Update = Ref<ParcelBuildingUpdateInfo>;

    IApiClientTile TileApi;
    IApiClientEmpires EmpiresApi;
    FakePreferences Preferences;
    FakeApplication Application;
    RememberedSettings Settings;
    FakePushNotifications Push;
    FakeNotificationService Notifications;
    FakeBaseViewer Viewer;
    FakeBundles Bundles;
    FakeTextProvider Texts;
    FakeActionSheets Dialogs;
    FakeLoadingScreens LoadingScreens;
    Container Services;

    ParcelBase ServerBase; // what the tile route answers
    std::string Asked;     // the requests, as they come

    BaseFixture();
    BaseFixture(IApiClientPlayer& playerApi, IApiClientTile& tileApi) { Bind(playerApi, tileApi); }

    template <class... Signals> void Declare() { (Services.BindSelf<Signals>(), ...); }
    IBaseProvider& Base() { return Services.Resolve<IBaseProvider>(); }

    static Building Make(Type type, const std::string& id, GridPosition cell, uint32_t size = 2,
                         uint32_t level = 1);
    void Stand(const Building& building) { ServerBase.ParcelBuildings.Add(building->GridPos(), building); }

    Ref<BaseInfo> Name(const std::string& id, bool isPlayers = true,
                       EntryIntentEnum intent = EntryIntentEnum::PlayerBaseView);
    Promise<Ref<IBase>> Load(const std::string& id = "home");

    // The server's record of a building, which differs from the client's.
    static Building Copy(const Building& building);
    static Update Updated(const Building& building);
    // "id@x,y" of each building, in the order of the base.
    static std::string Shown(const Ref<IBase>& base);
    template <class T> static Promise<T> RefusedWith(ErrorTypeEnum error) {
        return Promise<T>::Rejected(ApiResponseException(error));
    }

private:
    void Bind(IApiClientPlayer& playerApi, IApiClientTile& tileApi);
};

} // namespace Palvo

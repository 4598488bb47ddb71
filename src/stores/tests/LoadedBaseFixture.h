#pragma once

#include "api/contracts/IApiClientEmpires.h"
#include "api/contracts/IApiClientTile.h"
#include "api/records/base/BaseInfo.h"
#include "api/records/base/ParcelBuilding.h"
#include "api/records/inventory/Inventory.h"
#include "api/tests/ApiFakes.h"
#include "core/Container.h"
#include "foundation/contracts/ApiExceptions.h"
#include "foundation/contracts/IPushNotificationService.h"
#include "foundation/contracts/SessionSignals.h"
#include "foundation/tests/FakePreferences.h"
#include "foundation/tests/FakeTextProvider.h"
#include "foundation/tests/FakeTutorial.h"
#include "protocol/messages/Base.h"
#include "protocol/messages/Inventory.h"
#include "protocol/messages/Shop.h"
#include "stores/InstallStores.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/IBaseProvider.h"
#include "stores/base/IBattleReplayProvider.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/inventory/InventorySignals.h"
#include "stores/tests/FakeNotificationService.h"
#include "stores/tests/StoreFixture.h"
#include "ui/services/tests/FakeSettings.h"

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

// Nobody has fought yet.
class NoReplays final : public IBattleReplayProvider {
public:
    Promise<> Initialize(const std::string&) override { return {}; }
    Promise<> Initialize(const std::string&, const std::string&, const std::string&) override { return {}; }
    void Deinitialize() override {}
    Ref<IBase> BaseFromReplay() override { return nullptr; }
    Ref<const Battle::BattleInput> BattleInput() override { return nullptr; }
};

// The base on show among the real stores, before a server that tests play.
struct LoadedBaseFixture : StoreFixture {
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
    FakeTextProvider Texts;
    FakeTutorial Tutorial;
    Container Services;

    ParcelBase ServerBase; // what the tile route answers
    bool IsBaseSilent = false;
    std::string Asked; // the requests, as they come

    LoadedBaseFixture();
    LoadedBaseFixture(IApiClientPlayer& playerApi, IApiClientTile& tileApi) { Bind(playerApi, tileApi); }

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

#include "modules/base/data/tests/BaseFixture.h"
#include "stores/tests/PlainEmpireCity.h"

#include "stores/tests/PlainEmpireCity.h"

namespace Palvo {

BaseFixture::BaseFixture() {
    Bind(Api, TileApi);
    TileApi.Parcel.Base.Get = [this](uint32_t x, uint32_t, uint32_t parcel, const std::string& id) {
        Asked += "base:" + id + "@" + std::to_string(x) + "/" + std::to_string(parcel) + " ";
        return Answered(ServerBase);
    };
}

void BaseFixture::Bind(IApiClientPlayer& playerApi, IApiClientTile& tileApi) {
    Services.Bind<IApiClientPlayer>().ToInstance(playerApi);
    Services.Bind<IApiClientTile>().ToInstance(tileApi);
    Services.Bind<IApiClientEmpires>().ToInstance(EmpiresApi);
    Services.Bind<INotificationService>().ToInstance(Notifications);
    Services.Bind<ITime>().ToInstance(Time);
    Services.Bind<PromiseTimerRunner>().ToInstance(Timers);
    Services.Bind<IPreferences>().ToInstance(Preferences);
    Services.Bind<IApplication>().ToInstance(Application);
    Services.Bind<ISettings>().ToInstance(Settings);
    Services.Bind<IPushNotificationService>().ToInstance(Push);
    Services.Bind<IBaseViewer>().ToInstance(Viewer);
    Services.Bind<IAssetBundleProvider>().ToInstance(Bundles);
    Services.Bind<ITextProvider>().ToInstance(Texts);
    Services.Bind<IDialogService>().ToInstance(Dialogs);
    Services.Bind<ILoadingScreenService>().ToInstance(LoadingScreens);
    Services.Bind<ITutorialService>().To<NoTutorialService>();
    Services.Bind<LogoutSignal>().ToInstance(Logout);
    Declare<BaseInfoSignal, GameStateSignal, ParcelBuildingUpdateSignal, ResourcesCollectedSignal,
            UpdatedActiveBoostsSignal, CardDealerEntryIntentSignal, RefreshBaseBuildingSignal,
            UpdatePlayerInventoryETagSignal, GoldValueSignal, StoneValueSignal, WoodValueSignal,
            RuneValueSignal>();
    InstallStores(Services);
    Services.Bind<IEmpireCityService>().To<PlainEmpireCity>().StandIn();
    InstallBaseData(Services);
    Services.Bind<IBattleReplayProvider>().To<NoReplays>().StandIn();
    Services.Bind<IBaseViewPlatform, IBaseViewBackground>().To<NoScenery>().StandIn();
    Services.Bind<IUpgradeProvider>().To<ChosenBuilding>().StandIn();
    Services.Resolve<IJwtProvider>().SetJwt("a.b.c", "r");
}

BaseFixture::Building BaseFixture::Make(Type type, const std::string& id, GridPosition cell, uint32_t size,
                                        uint32_t level) {
    const auto building = std::make_shared<ParcelBuilding>();
    building->ParcelBuildingType = type;
    building->BuildingId = id;
    building->SetGridPos(cell);
    building->BuildingSize = size;
    building->BuildingLevel = level;
    return building;
}

Ref<BaseInfo> BaseFixture::Name(const std::string& id, bool isPlayers, EntryIntentEnum intent) {
    const auto info = std::make_shared<BaseInfo>();
    info->BaseID = id;
    info->TileX = 5;
    info->ParcelID = 7;
    info->IsPlayers = isPlayers;
    info->EntryIntent = intent;
    Base(); // hears it
    Services.Resolve<BaseInfoSignal>().Fire(info);
    return info;
}

Promise<Ref<IBase>> BaseFixture::Load(const std::string& id) {
    Name(id);
    const Promise<Ref<IBase>> load = Base().InitializeBase();
    Pass(0.1f);
    return load;
}

BaseFixture::Building BaseFixture::Copy(const Building& building) {
    const auto copy = std::make_shared<ParcelBuilding>(*building);
    copy->BaseBuildingId += 1000;
    return copy;
}

BaseFixture::Update BaseFixture::Updated(const Building& building) {
    const auto info = std::make_shared<ParcelBuildingUpdateInfo>();
    info->UpdatedParcelBuilding = building;
    return info;
}

std::string BaseFixture::Shown(const Ref<IBase>& base) {
    std::string shown;
    for (const auto& [cell, building] : base->ParcelBuildings)
        shown += building->BuildingId + "@" + GridPosition(cell).ToString() + " ";
    return shown;
}

} // namespace Palvo

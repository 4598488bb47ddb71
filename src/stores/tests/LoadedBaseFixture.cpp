#include "stores/tests/LoadedBaseFixture.h"

#include "foundation/contracts/GameState.h"
#include "stores/base/InstallBaseStore.h"
#include "stores/tests/PlainEmpireCity.h"

namespace Palvo {

LoadedBaseFixture::LoadedBaseFixture() {
    Bind(Api, TileApi);
    TileApi.Parcel.Base.Get = [this](uint32_t x, uint32_t, uint32_t parcel, const std::string& id) {
        Asked += "base:" + id + "@" + std::to_string(x) + "/" + std::to_string(parcel) + " ";
        return IsBaseSilent ? Promise<Ref<ParcelBase>>::Rejected(HTTPErrorException(502, ""))
                            : Answered(ServerBase);
    };
}

void LoadedBaseFixture::Bind(IApiClientPlayer& playerApi, IApiClientTile& tileApi) {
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
    Services.Bind<ITextProvider>().ToInstance(Texts);
    Services.Bind<ITutorialService>().ToInstance(Tutorial);
    Services.Bind<LogoutSignal>().ToInstance(Logout);
    Declare<GameStateSignal, CardDealerEntryIntentSignal>();
    InstallStores(Services);
    InstallBaseStore(Services);
    Services.Bind<IEmpireCityService>().To<PlainEmpireCity>().StandIn();
    Services.Bind<IBattleReplayProvider>().To<NoReplays>().StandIn();
    Services.Resolve<IJwtProvider>().SetJwt("a.b.c", "r");
}

LoadedBaseFixture::Building LoadedBaseFixture::Make(Type type, const std::string& id, GridPosition cell,
                                                    uint32_t size, uint32_t level) {
    const auto building = std::make_shared<ParcelBuilding>();
    building->ParcelBuildingType = type;
    building->BuildingId = id;
    building->SetGridPos(cell);
    building->BuildingSize = size;
    building->BuildingLevel = level;
    return building;
}

Ref<BaseInfo> LoadedBaseFixture::Name(const std::string& id, bool isPlayers, EntryIntentEnum intent) {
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

Promise<Ref<IBase>> LoadedBaseFixture::Load(const std::string& id) {
    Name(id, id == "home");
    const Promise<Ref<IBase>> load = Base().InitializeBase();
    Pass(0.1f);
    return load;
}

LoadedBaseFixture::Building LoadedBaseFixture::Copy(const Building& building) {
    const auto copy = std::make_shared<ParcelBuilding>(*building);
    copy->BaseBuildingId += 1000;
    return copy;
}

LoadedBaseFixture::Update LoadedBaseFixture::Updated(const Building& building) {
    const auto info = std::make_shared<ParcelBuildingUpdateInfo>();
    info->UpdatedParcelBuilding = building;
    return info;
}

std::string LoadedBaseFixture::Shown(const Ref<IBase>& base) {
    std::string shown;
    for (const auto& [cell, building] : base->ParcelBuildings)
        shown += building->BuildingId + "@" + GridPosition(cell).ToString() + " ";
    return shown;
}

} // namespace Palvo

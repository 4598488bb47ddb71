#include "api/contracts/IApiClientTile.h"
#include "api/records/map/MapEntity.h"
#include "api/tests/FakeHttpTransport.h"
#include "core/Frames.h"
#include "core/PromiseTimer.h"
#include "core/tests/FakeTime.h"
#include "core/tests/OwnFolder.h"
#include "engine/contracts/FileLocations.h"
#include "engine/contracts/InputEvents.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/VisualSet.h"
#include "engine/scene/Scene.h"
#include "foundation/ApplicationFocusHandlerManager.h"
#include "foundation/contracts/IChannelEventService.h"
#include "foundation/contracts/SessionSignals.h"
#include "modules/map/entities/TowerProviderBridge.h"
#include "modules/map/ground/MapVisualizerConfiguration.h"
#include "modules/map/tests/FakeMap.h"
#include "modules/map/tiles/AssetBundleMapConfigurationProvider.h"
#include "modules/map/tiles/MapTileSource.h"
#include "modules/map/tiles/Mapper.h"
#include "modules/map/tiles/RefreshCommandServices.h"
#include "modules/map/tiles/WorldMapTile.h"
#include "modules/map/tiles/WorldMapVisualizer.h"
#include "protocol/Serializer.h"
#include "protocol/messages/VectorTile.h"
#include "screens/permissions/IPermissionService.h"
#include "screens/permissions/LocationScreens.h"
#include "stores/map/MapSignals.h"
#include "ui/services/LoadingScreenService.h"
#include "ui/services/tests/FakeBundles.h"
#include "ui/tests/FakeDialogService.h"

#include <gtest/gtest.h>

#include <chrono>
#include <fstream>
#include <iterator>
#include <numeric>
#include <thread>

namespace Palvo {
namespace {

constexpr Vector2 start{32746, 21794};

struct Walker : FakeLocation {
    Walker() : FakeLocation(start) {}
    GeoPoint PlayerCoordinates() override {
        return GlobalMercator::MetersToLatLong(GlobalMercator::TileBounds(Tile, Zoom).Center());
    }
    Vector2 CenterTileCoordinates() override { return start; }
    void SetOrigin(const GeoPoint&) override { OnOriginSet.Raise(start); }
    void WalkTo(const Vector2& tile) {
        Tile = tile;
        OnLocationChanged.Raise(PlayerCoordinates());
    }
};

struct NothingAllowed : IPermissionService, ILocationSettingsService {
    bool HasPermission(PermissionType) override { return false; }
    Promise<bool> RequestPermission(PermissionType) override { return {}; }
    bool CanRequestPermission(PermissionType) override { return false; }
    Promise<bool> HasHighAccuracyLocationSettingEnabled() override { return {}; }
    Promise<> RequestHighAccuracyLocationSetting() override { return {}; }
};

struct PlainLook : IMapConfigurationProvider {
    Promise<std::shared_ptr<const MapVisualizerConfiguration>> Look =
        Promise<std::shared_ptr<const MapVisualizerConfiguration>>::Resolved(
            std::make_shared<const MapVisualizerConfiguration>());
    Promise<std::shared_ptr<const MapVisualizerConfiguration>> Configuration() override { return Look; }
};

// The tiles around a player who walks, with a server and a service of tiles that answer when the test says
// so.
struct TileWorldTest : testing::Test {
    Container Services;
    Frames Loop;
    FakeTime Time;
    PromiseTimerRunner Timers{Time};
    Scene World{Loop};
    SceneObject& Map = World.Add("Map");
    VisualSet Visuals;
    InputEvents Input;
    Walker Player;
    FakeHttpTransport Transport;
    struct Configuration Addresses;
    const OwnFolder Folder;
    const FileLocations Device{.Cache = Folder / "cache"};
    std::unique_ptr<MapTileSource> Source;
    PlainLook Look;
    IApiClientTile Api;
    std::vector<Vector2> Requested; // of the game server
    Promise<std::string> Tag;
    NothingAllowed Rights;
    LoadingScreenService Loading;
    FakeDialogService Dialogs;
    ResetSignal Reset;
    OnLoadingNewTileSignal LoadingNewTile;
    Camera& Lens = World.Add("Camera").Add<Camera>(Visuals);

    TileWorldTest() {
        Addresses.MapTilesUrl = "http://tiles/{z}/{x}/{y}?key={token}";
        Addresses.MapTilesAccessToken = "secret";
        Source = std::make_unique<MapTileSource>(Transport, Device, Addresses);
        Api.Get = [this](uint32_t x, uint32_t y) {
            Requested.push_back({float(x), float(y)});
            const auto tile = std::make_shared<TileRetrieve>();
            tile->ETag = "1";
            return Promise<Ref<TileRetrieve>>::Resolved(tile);
        };
        Api.Head = [this](uint32_t, uint32_t) { return Tag; };
        Services.Bind<PromiseTimerRunner>().ToInstance(Timers);
        Services.Bind<ITime>().ToInstance(Time);
        Services.Bind<Frames>().ToInstance(Loop);
        Services.Bind<VisualSet>().ToInstance(Visuals);
        Services.Bind<InputEvents>().ToInstance(Input);
        Services.Bind<ILocationService>().ToInstance(Player);
        Services.Bind<IMapTileSource>().ToInstance(*Source);
        Services.Bind<IMapConfigurationProvider>().ToInstance(Look);
        Services.Bind<IApiClientTile>().ToInstance(Api);
        Services.Bind<IPermissionService>().ToInstance(Rights);
        Services.Bind<ILocationSettingsService>().ToInstance(Rights);
        Services.Bind<ILoadingScreenService>().ToInstance(Loading);
        Services.Bind<IDialogService>().ToInstance(Dialogs);
        Services.Bind<ResetSignal>().ToInstance(Reset);
        Services.Bind<OnLoadingNewTileSignal>().ToInstance(LoadingNewTile);
        Services.BindSelf<ApplicationFocusHandlerManager>();
        Services.BindSelf<UpdateNextAvailableInteractionDateSignal>();
        Services.Bind<ITileEntityProvider>().To<TowerProviderBridge>();
        Services.Bind<LocationPermissionDeniedViewModel>().ToMethod<LocationPermissionDeniedViewModel>(
            AddedTo<LocationPermissionDeniedViewModel>(World.Add("Denied", false)));
        Services.Bind<LocationSettingsViewModel>().ToMethod<LocationSettingsViewModel>(
            AddedTo<LocationSettingsViewModel>(World.Add("Settings", false)));
        Services.Bind<MapTileFactory>().ToMethod<MapTileFactory>([](const Container& from) {
            return MakeOwned<MapTileFactory>(
                [&from](Vector2 place) -> Owned<IMapTile> { return from.Create<WorldMapTile>(place); });
        });
        Services.Bind<IMapVisualizer>().ToMethod<WorldMapVisualizer>(
            [this](const Container& from) { return from.Create<WorldMapVisualizer>(std::ref(Map)); });
        Services.Bind<IMapper>().ToMethod<Mapper>(AddedTo<Mapper>(Map, std::ref(Lens)));
    }
    ~TileWorldTest() override { World.Clear(); }

    IMapper& Tiles() { return Services.Resolve<IMapper>(); }
    IMapVisualizer& Ground() { return Services.Resolve<IMapVisualizer>(); }
    void Enter() {
        Tiles();
        Player.SetOrigin({});
    }
    void Frame(float seconds = 0.02f) {
        Time.Advance(seconds);
        Timers.Tick();
        Loop.Advance(seconds);
    }
    bool GetsGround(const Vector2& tile) {
        for (int i = 0; i < 2000 && !Ground().HasGround(tile); ++i) {
            Frame(0.001f);
            std::this_thread::sleep_for(std::chrono::milliseconds(1)); // others make it
        }
        return Ground().HasGround(tile);
    }
};

TEST_F(TileWorldTest, GoesWithThePlayer) {
    Enter();
    EXPECT_EQ(Requested.size(), 9u);
    EXPECT_EQ(Transport.Requests.size(), 9u);
    Player.WalkTo(start);
    EXPECT_EQ(Requested.size(), 9u);

    IMapTile* kept = Tiles().TryGetTile(start);
    Player.WalkTo(start + Vector2{1, 0});
    EXPECT_EQ(Requested.size(), 12u);
    for (size_t i = 9; i < 12; ++i) EXPECT_EQ(Requested[i].X, start.X + 2);
    EXPECT_EQ(Tiles().TryGetTile(start), kept);
    EXPECT_EQ(Tiles().TryGetTile(start - Vector2{1, 0}), nullptr);
    // One tile further east stands that much further east in the scene.
    const Grid::Rectangle &here = kept->ObjectRect(),
                          &there = Tiles().TryGetTile(start + Vector2{1, 0})->ObjectRect();
    EXPECT_NEAR(there.X, here.X + here.Width, 0.01f);
    EXPECT_EQ(there.Y, here.Y);

    Player.SetOrigin({});
    EXPECT_EQ(Requested.size(), 21u);
}

TEST_F(TileWorldTest, ShowsPlainGroundWhereNoneCanBeHad) {
    const auto wooded = std::make_shared<MapVisualizerConfiguration>();
    wooded->VectorData = {{.Of = {{"ground", {}}}, .Plants = {{"tree", 19}}}};
    Look.Look = Promise<std::shared_ptr<const MapVisualizerConfiguration>>::Resolved(wooded);
    Enter();
    const std::string& url = Transport.Requests[0].Url;
    EXPECT_EQ(url, "http://tiles/16/32746/21794?key=secret") << "the player waits for this one";
    std::vector<std::string> errors;
    Ground().OnTileError.Subscribe(nullptr,
                                   [&](const MapTileError& error) { errors.push_back(error.Message); });
    Transport.Answer(503);
    Transport.Answer(200, "no tile");
    EXPECT_EQ(Transport.Requests[2].LongestBody, 2u << 20);
    Transport.End(HttpEnd::Error);
    Transport.Answer(200, "");
    for (const Vector2& way : {Vector2{0, 0}, {0, -1}, {-1, 0}, {1, 0}}) EXPECT_TRUE(GetsGround(start + way));
    EXPECT_EQ(errors.size(), 3u);
    for (const std::string& error : errors) EXPECT_EQ(error.find("secret"), error.npos);

    // Its trees make room for what stands there.
    while (Transport.WaitingCount()) Transport.Answer(200, "");
    std::vector<uint32_t> parcels(WorldMapTile::ParcelsPerSide * WorldMapTile::ParcelsPerSide);
    std::iota(parcels.begin(), parcels.end(), 0);
    Ground().TakeParcels(start, parcels);
    for (int rest = 0; rest < 20; ++rest) {
        Frame();
        if (Ground().State() == MapModuleState::Working) rest = 0;
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }

    // The next entry asks for them again, and for no other.
    const size_t before = Transport.Requests.size();
    Tiles().Initialize();
    EXPECT_EQ(Transport.Requests.size(), before + 3);
    EXPECT_TRUE(Ground().HasGround(start)); // and waits for none
}

TEST_F(TileWorldTest, TilesStayOnTheDevice) {
    Source->Fetch(start);
    Transport.Answer(200, "town");
    for (const auto& file : std::filesystem::recursive_directory_iterator(Device.Cache))
        EXPECT_EQ(file.path().string().find("secret"), std::string::npos);
    const auto isKept = [&] {
        MapTileSource next(Transport, Device, Addresses);
        const auto ground = next.Fetch(start);
        if (Transport.WaitingCount()) Transport.End(HttpEnd::Error);
        return ground.IsResolved();
    };
    EXPECT_TRUE(isKept());
    EXPECT_EQ(Transport.Requests.size(), 1u);
    for (const auto& file : std::filesystem::recursive_directory_iterator(Device.Cache))
        if (file.is_regular_file())
            std::filesystem::last_write_time(file, std::filesystem::file_time_type::clock::now() -
                                                       std::chrono::hours(200));
    EXPECT_TRUE(isKept()) << "an old one is better than none";
    EXPECT_EQ(Transport.Requests.size(), 2u);
    MapTileSource moved(Transport, Device, Addresses);
    moved.Fetch(start);
    Transport.Answer(404, "");
    EXPECT_TRUE(isKept()) << "streets do not vanish";
    EXPECT_EQ(Transport.Requests.size(), 4u);
    Source->Forget(start);
    EXPECT_FALSE(isKept()) << "it was damaged";
}

TEST_F(TileWorldTest, AsksNoMoreWhereThereIsNothing) {
    for (const int status : {204, 404}) {
        const Vector2 place = start + Vector2{float(status), 0};
        Source->Fetch(place);
        Transport.Answer(status, status == 404 ? "<html>Not found</html>" : "");
        const auto ground = MapTileSource(Transport, Device, Addresses).Fetch(place);
        ASSERT_TRUE(ground.IsResolved()) << status;
        EXPECT_TRUE(ground.Value().Whole->Features({}).IsEmpty());
    }
}

TEST_F(TileWorldTest, CutsItsTilesOutOfLargerOnes) {
    Addresses.MapTilesUrl = std::nullopt;
    Addresses.MapTilesDocument = "http://tiles/all.json?key={token}";
    MapTileSource source(Transport, Device, Addresses);
    const auto notice = source.Notice();
    std::vector<Promise<IMapTileSource::Ground>> parts;
    for (int x = 0; x < 4; ++x) parts.push_back(source.Fetch({float(4 * 8186 + x), 4 * 5448}));
    EXPECT_EQ(Transport.Last().Url, "http://tiles/all.json?key=secret");
    Transport.Answer(200, R"({"tiles": ["http://a/{z}/{x}/{y}"], "maxzoom": 14,
                              "attribution": "<a href=\"http://a\">&copy; Mappers</a>"})");
    EXPECT_EQ(notice.Value(), "© Mappers");
    ASSERT_EQ(Transport.Requests.size(), 2u) << "one tile holds all four";
    EXPECT_EQ(Transport.Last().Url, "http://a/14/8186/5448");
    Transport.Answer(200, "");
    for (int x = 0; x < 4; ++x) {
        EXPECT_EQ(parts[size_t(x)].Value().Whole, parts[0].Value().Whole);
        EXPECT_EQ(parts[size_t(x)].Value().Part.Column, x);
    }
    // Where tiles are is asked for anew, and nobody waits for it.
    for (const auto& file : std::filesystem::recursive_directory_iterator(Device.Cache))
        if (file.path().extension() == ".json")
            std::filesystem::last_write_time(file, std::filesystem::file_time_type::clock::now() -
                                                       std::chrono::hours(2));
    EXPECT_EQ(MapTileSource(Transport, Device, Addresses).Notice().Value(), "© Mappers");
    EXPECT_EQ(Transport.Last().Url, "http://tiles/all.json?key=secret");
    // Nobody would find their street there.
    Addresses.MapTilesDocument = std::nullopt;
    Addresses.MapTilesUrl = "http://tiles/{z}/{x}/{y}";
    Addresses.MapTilesDeepestZoom = 11;
    EXPECT_TRUE(MapTileSource(Transport, Device, Addresses).Fetch(start).IsRejected());
    Addresses.MapTilesDeepestZoom = 22;
    MapTileSource(Transport, Device, Addresses).Fetch(start);
    EXPECT_EQ(Transport.Last().Url, "http://tiles/16/32746/21794");
}

TEST_F(TileWorldTest, TilesMayLeaveBeforeTheirGroundArrives) {
    Enter();
    Transport.Answer(200, "");
    Player.WalkTo(start + Vector2{50, 0});
    while (Transport.WaitingCount()) Transport.Answer(200, "");
    EXPECT_TRUE(GetsGround(start + Vector2{50, 0}));
    EXPECT_FALSE(Ground().HasGround(start));
}

TEST_F(TileWorldTest, HousesMakeRoomForWhatComes) {
    const auto look = std::make_shared<MapVisualizerConfiguration>();
    look->Buildings = {.Of = {{"building", {}}}, .Kinds = {{.As = "hall", .KeepsOutline = true}}};
    VectorSubLayer halls{{{"hall", {}}}};
    halls.Houses.Roofs = {Color()};
    look->VectorData = {halls};
    Look.Look = Promise<std::shared_ptr<const MapVisualizerConfiguration>>::Resolved(look);
    // A square from (2000, 2000), 100 cells wide.
    VectorTileFeature house{{}, 3, {9, 4000, 4000, 26, 200, 0, 0, 200, 199, 0, 15}};
    VectorTile tile{{{"building", {house}, {}, {}, {}}}};
    Enter();
    Transport.Answer(200, Serializer::Serialize(tile));
    ASSERT_TRUE(GetsGround(start));
    const auto bytes = [this] {
        qsizetype sum = 0;
        for (const auto* part : Tiles().TryGetTile(start)->Object().FindAllBelow<MeshRenderer>())
            sum += part->ShownMesh()->Packed->Vertices.size();
        return sum;
    };
    const auto becomes = [&](const auto& condition) {
        for (int i = 0; i < 2000 && !condition(); ++i) {
            Frame(0.001f);
            std::this_thread::sleep_for(std::chrono::milliseconds(1)); // others make it
        }
        return condition();
    };
    const qsizetype all = bytes();
    Ground().TakeParcels(start, {40 * 80 + 39});
    EXPECT_TRUE(becomes([&] { return bytes() < all; }));
    Ground().TakeParcels(start, {10 * 80 + 10});
    EXPECT_TRUE(becomes([&] { return bytes() == all; }));
}

TEST_F(TileWorldTest, EntersOnceThePlayersTileHasGround) {
    Enter();
    Tiles().Initialize();
    for (int i = 0; i < 300; ++i) Frame();
    EXPECT_EQ(Loading.GetProgress("StartMapping"), 0.5f);
    while (Transport.WaitingCount()) Transport.Answer(200, "");
    EXPECT_TRUE(GetsGround(start));
    for (int i = 0; i < 110; ++i) Frame();
    EXPECT_FALSE(Loading.IsActive());
}

TEST_F(TileWorldTest, CoversTheMapAloneWhileThePlayerTravelsFar) {
    Tiles();
    for (const bool isOnMap : {true, false}) { // or in a battle
        Map.SetActive(isOnMap);
        Player.SetOrigin({});
        EXPECT_EQ(Loading.IsActive(), isOnMap);
        Frame(1.1f);
        EXPECT_FALSE(Loading.IsActive());
    }
}

TEST_F(TileWorldTest, OffersToTryAgainWithoutAPlace) {
    Tiles();
    auto& question = Services.Resolve<LocationPermissionDeniedViewModel>();
    question.SetScreenIsActive(true);
    for (int i = 0; i < 100; ++i) Frame(0.3f);
    EXPECT_EQ(Dialogs.Count, 0); // the player reads
    question.SetScreenIsActive(false);
    for (int i = 0; i < 60; ++i) Frame(0.3f);
    EXPECT_EQ(Dialogs.Count, 1);
    EXPECT_EQ(Dialogs.LastTitle, "Unable to load map!");
}

TEST_F(TileWorldTest, ATileKeepsItsVersionUntilTheNextIsThere) {
    Enter();
    IMapTile& tile = *Tiles().TryGetTile(start);
    EXPECT_EQ(tile.ETag(), "1");
    Tag = Promise<std::string>::Resolved("2");
    Api.Get = [](uint32_t, uint32_t) { return Promise<Ref<TileRetrieve>>::Rejected(Error("offline")); };
    tile.CheckForUpdates();
    EXPECT_EQ(tile.ETag(), "1");
    Api.Get = [](uint32_t, uint32_t) {
        const auto answer = std::make_shared<TileRetrieve>();
        answer->ETag = "2";
        return Promise<Ref<TileRetrieve>>::Resolved(answer);
    };
    tile.CheckForUpdates();
    EXPECT_EQ(tile.ETag(), "2");
}

TEST_F(TileWorldTest, AsksForWhatStandsThereUntilTheServerAnswers) {
    Promise<Ref<TileRetrieve>> lost;
    int asked = 0;
    Api.Get = [&](uint32_t, uint32_t) { return ++asked, lost; };
    const Owned<IMapTile> tile = Services.Resolve<MapTileFactory>().Create(start);
    lost.Reject(Error("503"));
    Tag.Reject(Error("503"));
    EXPECT_EQ(asked, 1);
    Tag = Promise<std::string>::Resolved("2");
    for (int second = 0; second < 6; ++second) Frame(1);
    EXPECT_EQ(asked, 2);
}

TEST_F(TileWorldTest, LooksAgainAtTheTileThatThePlayerEnters) {
    Enter();
    const Vector2 next = start + Vector2{1, 0};
    const MercatorRectangle tile = GlobalMercator::TileBounds(next, ILocationService::Zoom);
    // A phone that lies at its edge finds itself on either side.
    for (const int east : {-8, 8, -8, 8})
        Player.OnLocationChanged.Raise(GlobalMercator::MetersToLatLong({tile.X + east, tile.Center().North}));
    EXPECT_EQ(Requested.size(), 9u);
    Tag = Promise<std::string>::Resolved("2");
    Player.WalkTo(next);
    EXPECT_EQ(std::ranges::count(Requested, next), 2) << "it has changed since it came into reach";
}

TEST_F(TileWorldTest, LoadsWhatTheServerSaysHasChangedOnceAFrame) {
    struct : IChannelEventService {
        std::string Tile;
        void SubscribeTileChannel(const std::string& channelName) override { Tile = channelName; }
        void StopTileChannel() override {}
        void SubscribeOutpostChannel(const std::string&) override {}
        void StopOutpostChannel() override {}
        void SubscribeEmpireChannel(const std::string&) override {}
        void StopEmpireChannel() override {}
        void SubscribeEmpireChatChannel(const std::string&) override {}
        void StopEmpireChatChannel() override {}
    } channels;
    RefreshCurrentTileSignal refreshCurrentTile;
    FakeTime time;
    PromiseTimerRunner timers(time);
    TileRefreshCommandService refresher(channels, Player, Tiles(), Services.Resolve<ITileEntityProvider>(),
                                        refreshCurrentTile, timers);
    refresher.Initialize();
    refreshCurrentTile.Fire(); // before the player is anywhere
    refresher.Tick();
    Enter();
    EXPECT_EQ(channels.Tile, "3274621794");
    Requested.clear();
    for (int i = 0; i < 1000; ++i) channels.OnTileRefreshCommand.Raise(int(start.X), int(start.Y));
    channels.OnTileRefreshCommand.Raise(1, 2); // far away
    refreshCurrentTile.Fire();
    refresher.Tick();
    refresher.Tick();
    EXPECT_EQ(Requested, std::vector<Vector2>{start});

    int requests = 0;
    Api.Get = [&](uint32_t, uint32_t) {
        return ++requests == 1 ? Promise<Ref<TileRetrieve>>::Rejected(Error("offline"))
                               : Promise<Ref<TileRetrieve>>::Resolved(std::make_shared<TileRetrieve>());
    };
    refreshCurrentTile.Fire();
    for (const int requestsByThen : {1, 2, 2}) {
        refresher.Tick();
        EXPECT_EQ(requests, requestsByThen);
        time.Advance(5);
        timers.Tick();
    }
}

TEST_F(TileWorldTest, AsksOnceWhichParcelsAreFree) {
    Enter();
    IMapTile& tile = *Tiles().TryGetTile(start);
    std::vector<Promise<Ref<AvailableParcelsRetrieve>>> answers;
    Api.AvailableParcels.Get = [&](uint32_t, uint32_t) { return answers.emplace_back(); };
    tile.SetupAvailableParcels();
    tile.SetupAvailableParcels();
    EXPECT_EQ(answers.size(), 1u);
    answers[0].Reject(Error("offline"));
    const Promise<> done = tile.SetupAvailableParcels();
    ASSERT_EQ(answers.size(), 2u);
    const auto free = std::make_shared<AvailableParcelsRetrieve>();
    free->AvailableParcelIds = {81, 6400}; // the last is none
    answers[1].Resolve(free);
    EXPECT_TRUE(done.IsResolved());
    EXPECT_TRUE(tile.TileGrid().Nodes().At(1, 1).IsUsable);
    tile.SetupAvailableParcels();
    EXPECT_EQ(answers.size(), 2u);

    // Something has gone, and left its parcel to others.
    Services.Resolve<ITileEntityProvider>().OnParcelsTaken.Raise(start);
    tile.SetupAvailableParcels();
    ASSERT_EQ(answers.size(), 3u);
    const auto freeNow = std::make_shared<AvailableParcelsRetrieve>();
    freeNow->AvailableParcelIds = {82};
    answers[2].Resolve(freeNow);
    EXPECT_FALSE(tile.TileGrid().Nodes().At(1, 1).IsUsable);
    EXPECT_TRUE(tile.TileGrid().Nodes().At(1, 2).IsUsable);
}

TEST(MapConfigurationTest, ChoosesByTheClockAndTriesAgainAfterAFailure) {
    using namespace std::chrono_literals;
    constexpr std::pair<std::chrono::milliseconds, const char*> cases[] = {{7h, "DayMapConfig0"},
                                                                           {19h, "DayMapConfig0"},
                                                                           {7h - 1s, "NightMapConfig0"},
                                                                           {19h + 1s, "NightMapConfig0"}};
    for (const auto& [timeOfDay, name] : cases)
        EXPECT_EQ(AssetBundleMapConfigurationProvider::AssetNameAt(timeOfDay), name);

    FakeBundles bundles;
    bundles.Bundles["Mapping"] = FakeBundles::BundlePromise::Rejected(Error("offline"));
    FakeTime time;
    PromiseTimerRunner timers(time);
    AssetBundleMapConfigurationProvider provider(bundles, timers);
    EXPECT_TRUE(provider.Configuration().IsRejected());
    std::vector<Asset> assets;
    for (const char* name : {"DayMapConfig0", "NightMapConfig0", "MapModels"}) {
        std::ifstream file(std::string(CONTENT_FOLDER "/mapping/Document/") + name + ".json");
        assets.push_back(
            {AssetType::Document, name, "json", std::string(std::istreambuf_iterator<char>(file), {})});
    }
    bundles.Bundles["Mapping"] = FakeBundles::Loaded("mapping", assets);
    while (provider.Configuration().IsPending()) timers.Tick();
    EXPECT_TRUE(provider.Configuration().IsResolved());
}

} // namespace
} // namespace Palvo

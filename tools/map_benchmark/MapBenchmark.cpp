// What the ground of the map costs a frame, in the invented town and in a real district: a bare scene beside
// one with nine tiles, at rest, while the view turns and while three tiles come in; and the maps of parcels
// above that; and what stands on the map, near and far. It needs a screen, if a pretended one:
//     QT_QPA_PLATFORM=xcb xvfb-run -a -s "-screen 0 1080x1920x24" build/bin/map_benchmark
#include "core/Frames.h"
#include "core/tests/FakeTime.h"
#include "engine/GameWindow.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/SceneMirror.h"
#include "engine/render/VisualSet.h"
#include "engine/scene/Scene.h"
#include "foundation/tests/FakeInput.h"
#include "modules/map/camera/MapCamera.h"
#include "modules/map/camera/MapPointer.h"
#include "modules/map/claim/ParcelMap.h"
#include "modules/map/entities/tests/EntitiesWorld.h"
#include "modules/map/ground/MapVisualizerConfiguration.h"
#include "modules/map/location/ILocationService.h"
#include "modules/map/tiles/IMapConfigurationProvider.h"
#include "modules/map/tiles/IMapper.h"
#include "modules/map/tiles/MapTileSource.h"
#include "modules/map/tiles/Mapper.h"
#include "modules/map/tiles/WorldMapVisualizer.h"
#include "town/MapGround.h"

#include <QElapsedTimer>
#include <QGuiApplication>
#include <QQuickWindow>

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <ctime>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <tuple>
#include <utility>

using namespace Palvo;

namespace {

// The tiles in the middle of the two places, at the zoom of the map. ReadyTiles draws what lies
// around them, so another place has to be added there too.
constexpr Vector2 town{32746, 21794}, district{10476, 25332};
// At the 1/60 s that Measure advances per frame this is two seconds of the game.
constexpr int framesOfAPart = 120;

// A player who stands still in the middle of Tile. Setting Tile moves him, and both kinds of
// coordinates follow from it. The other methods have nothing to tell here and return empty values.
struct StandingPlayer : ILocationService {
    Vector2 Tile = town;
    bool ShouldMove() override { return true; }
    void SetShouldMove(bool) override {}
    GeoPoint PlayerCoordinates() override {
        // From the tile to its bounds in metres, to their centre, and from there to latitude and
        // longitude.
        return GlobalMercator::MetersToLatLong(GlobalMercator::TileBounds(Tile, Zoom).Center());
    }
    Vector2 CenterTileCoordinates() override { return Tile; }
    double MetersPerSecond() override { return 0; }
    void Start(IMapper&) override {}
    void SetOrigin(const GeoPoint&) override {}
    QVector3D ConvertCoordinateToVector(const GeoPoint&, float) override { return {}; }
    GeoPoint ConvertVectorToCoordinates(const QVector3D&) override { return {}; }
    Promise<IMapTile*> GetTilePlayerIsOn() override { return {}; }
    Promise<Vector2> GetTileIdPlayerIsOn() override { return {}; }
    double LatLongToDistanceInMeters(const GeoPoint&, const GeoPoint&) override { return 0; }
};

// Tiles that were drawn before anything is measured.
struct ReadyTiles : IMapTileSource {
    // Keyed by the tile one zoom level above, as four tiles of the map share one whole.
    std::unordered_map<Vector2, std::shared_ptr<const ServiceTile>> Wholes;
    // Halves as integers: 32746 and 32747 both give 16373. This rounds down just for coordinates
    // that are not negative, as those of tiles are.
    static Vector2 Above(const Vector2& tile) { return {float(int(tile.X) / 2), float(int(tile.Y) / 2)}; }
    ReadyTiles() {
        // Two tiles in each direction cover the nine around the middle and the column at +2 that
        // main loads later. Fetch throws for a tile whose whole is not among them.
        for (const Vector2& middle : {town, district})
            for (const Vector2& tile : Mapper::AdjacentTiles(middle, 2)) {
                const Vector2 whole = Above(tile);
                Wholes.try_emplace(whole, std::make_shared<const ServiceTile>(
                                              LocalServer::DrawTile(int(whole.X), int(whole.Y))));
            }
    }
    Promise<Ground> Fetch(const Vector2& tile) override {
        // The promise is resolved already, so drawing the tile costs nothing while frames are
        // measured. The part says which quarter of the whole belongs to the tile.
        return Promise<Ground>::Resolved(
            Ground{Wholes.at(Above(tile)), TilePart::Above(int(tile.X), int(tile.Y), 1)});
    }
    void Forget(const Vector2&) override {}
    Promise<std::string> Notice() override { return {}; }
};

// The look is read from the content when this is made, and is handed out ready from then on.
struct DayLook : IMapConfigurationProvider {
    std::shared_ptr<const MapVisualizerConfiguration> Day =
        ReadMapConfiguration("DayMapConfig0", [](const std::string& name) {
            std::ifstream file(std::string(CONTENT_FOLDER "/mapping/Document/") + name + ".json");
            return std::string(std::istreambuf_iterator<char>(file), {});
        });
    Promise<std::shared_ptr<const MapVisualizerConfiguration>> Configuration() override {
        return Promise<std::shared_ptr<const MapVisualizerConfiguration>>::Resolved(Day);
    }
};

// A mapper without tiles. Main loads and disposes of them at the visualizer itself.
struct NoTiles : IMapper {
    void Initialize() override {}
    IMapTile* TryGetTile(const Vector2&) override { return nullptr; }
    Promise<> RefreshAllActiveTiles() override { return {}; }
    Promise<std::vector<IMapTile*>> GetAllActiveMapTiles() override { return {}; }
};

// How long the thread has worked, in milliseconds: what others do on the machine does not count.
double WorkOfThread() {
    timespec time;
    // This clock belongs to the calling thread and stands still while it waits. Two readings can
    // be compared just when both come from the same thread.
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

// How long the main thread is busy in each frame: with the game, and while the renderer takes over what
// changed.
class Meter {
public:
    // With a direct connection each handler runs on the thread that sends the signal, which may be
    // that of the renderer. Both ends of the synchronizing come from the same thread, so their
    // difference is valid. The main thread is blocked meanwhile, which is why this time counts as
    // its own.
    Meter(Frames& frames, QQuickWindow& window) : _frames(frames), _window(window) {
        QObject::connect(
            &window, &QQuickWindow::beforeSynchronizing, &window, [this] { _syncStart = WorkOfThread(); },
            Qt::DirectConnection);
        QObject::connect(
            &window, &QQuickWindow::afterSynchronizing, &window,
            [this] { _syncTime = WorkOfThread() - _syncStart; }, Qt::DirectConnection);
        // Measure waits for this count to rise, to know that a frame has reached the screen.
        QObject::connect(
            &window, &QQuickWindow::frameSwapped, &window, [this] { ++_drawn; }, Qt::DirectConnection);
    }

    // The usual and the longest time, in milliseconds.
    std::pair<double, double> Measure(const char* what, const std::function<void()>& change = nullptr) {
        std::vector<double> times;
        QElapsedTimer whole;
        whole.start();
        // Frames from earlier parts are taken off, so the rate covers this part alone.
        const int drawnBefore = _drawn;
        for (int i = 0; i < framesOfAPart; ++i) {
            // Cleared so that the frame does not inherit the time of the one before.
            _syncTime = 0;
            const double start = WorkOfThread();
            // The change runs inside the measured time, once per frame, so its cost is part of the
            // result.
            if (change) change();
            _frames.Advance(1 / 60.f);
            const double game = WorkOfThread() - start;
            // Noted before the update is asked for, so that the loop below waits for a swap that
            // comes after it. The loop has to process events, or the window would not draw. The
            // time of the game is taken already and leaves this waiting out.
            const int drawn = _drawn;
            _window.update();
            while (_drawn == drawn) QCoreApplication::processEvents(QEventLoop::AllEvents, 5);
            times.push_back(game + _syncTime);
        }
        const double seconds = double(whole.nsecsElapsed()) / 1e9;
        std::sort(times.begin(), times.end());
        // With 120 sorted times the usual one is at index 60. A single slow frame hardly moves it
        // and shows up as the longest instead.
        const double usual = times[times.size() / 2], longest = times.back();
        // The rate is measured in real time, unlike the two columns before it, and so includes the
        // waiting for the screen.
        std::printf("%-28s %8.2f %8.2f %8.0f\n", what, usual, longest, (_drawn - drawnBefore) / seconds);
        return {usual, longest};
    }

private:
    Frames& _frames;
    QQuickWindow& _window;
    // Written and read by the two handlers on one thread, so it can be a plain number. The two
    // below are also read by Measure on the main thread and have to be atomic.
    double _syncStart = 0;
    std::atomic<double> _syncTime = 0;
    std::atomic<int> _drawn = 0;
};

constexpr float parcelWidth = 7.64f;

// A square around the origin, filled along the second coordinate first. With side 15, parcel 0
// lies at -7 widths in both directions, parcel 112 at the origin and parcel 224 at +7 widths.
std::vector<LandClaimParcel> Square(int side) {
    std::vector<LandClaimParcel> parcels;
    for (int i = 0; i < side * side; ++i) {
        LandClaimParcel& parcel = parcels.emplace_back();
        parcel.Cell = i;
        parcel.Position = Vector2{float(i / side - side / 2), float(i % side - side / 2)} * parcelWidth;
        // Parcels 0, 3, 6 and so on are not usable, so both kinds have to be drawn.
        parcel.IsUsable = i % 3 != 0;
    }
    return parcels;
}

// Anything that stands on the map, in the looks of the content.
struct Thing final : MapBuilding {
    using MapBuilding::MapBuilding;
    void OnReached() override {}
};

// MeasureEntities goes through these ten in turn, so its 1,000 things are a hundred of each kind.
const std::vector<TileEntityTypeEnum> kinds = {
    TileEntityTypeEnum::Base,          TileEntityTypeEnum::Outpost,       TileEntityTypeEnum::MapVillage,
    TileEntityTypeEnum::CardDealer,    TileEntityTypeEnum::Outlaw,        TileEntityTypeEnum::CommonLootCrate,
    TileEntityTypeEnum::EpicLootCrate, TileEntityTypeEnum::CrystalHammer, TileEntityTypeEnum::FireWood,
    TileEntityTypeEnum::MagicalClock};

// What is in sight at most from the nearest, the usual and the farthest camera, all around at several places.
void CountInSight(Frames& frames, const SceneMirror& mirror, SceneObject& eye) {
    // Nine places and eighteen directions give 162 views for each camera.
    for (const auto& [name, distance, pitch] :
         {std::tuple("nearest", 30.f, 11.2f), {"usual", 85.f, 38.f}, {"farthest", 180.f, 51.2f}}) {
        size_t triangles = 0, meshes = 0;
        for (int place = 0; place < 9; ++place)
            for (int yaw = 0; yaw < 360; yaw += 20) {
                // The places form a grid of three by three, at -150, 0 and 150 along both axes.
                const QVector3D player(float(place / 3 - 1) * 150, 0, float(place % 3 - 1) * 150);
                eye.SetLocalRotation(QQuaternion::fromEulerAngles(pitch, float(yaw), 0));
                const QQuaternion orbit = QQuaternion::fromEulerAngles(pitch + 8.8f, float(yaw), 0);
                eye.SetLocalPosition(player + orbit.rotatedVector({0, 0, -distance}));
                // The scene has to go through a frame with the new view before the mirror is asked
                // what it shows.
                frames.Advance(1 / 60.f);
                // The two maxima are kept apart and may come from different views.
                triangles = std::max(triangles, mirror.CountTriangles());
                meshes = std::max(meshes, mirror.CountMeshes());
            }
        std::printf("In sight of the %s camera: at most %zu triangles and %zu meshes\n", name, triangles,
                    meshes);
    }
}

// 300 things in sight and 700 too far away, then a tile of 500 things of which one has changed.
void MeasureEntities(GameWindow& window, const WorldLook& look) {
    // A world of its own with its own loop and visuals. Only the window is shared with main, which
    // switches its camera off before.
    EntitiesWorld map;
    const SceneMirror mirror(map.Loop, map.Visuals, window, 0.15f);
    std::vector<Asset> models;
    for (const auto& [folder, type] :
         {std::pair("/models/Document", AssetType::Document), {"/models/Template", AssetType::Template}})
        for (const auto& file : std::filesystem::directory_iterator(std::string(CONTENT_FOLDER) + folder)) {
            std::ifstream text(file.path());
            models.push_back(
                {type, file.path().stem(), "json", std::string(std::istreambuf_iterator<char>(text), {})});
        }
    // A directory is listed in no particular order, so the models are sorted by name.
    std::ranges::sort(models, {}, &Asset::Name);
    map.Bundles.Bundles["Models"] = FakeBundles::Loaded("models", models);
    BindMapObject<Thing>(map.Services, kinds);
    Camera& camera = map.View.MainCamera();
    camera.SetFieldOfView(50);
    camera.SetView("MapSceneView");
    camera.SetLook(look);
    map.View.SetEnabled(false);
    map.Player.Place = {0, 0, 0};
    map.Eye.SetRotation(QQuaternion::fromEulerAngles(40, 45, 0));
    // The eye is moved back along its own view, so that the point (75, 0, 75) lies in the middle,
    // 170 away. The rotation has to be set first, as Forward follows from it.
    map.Eye.SetPosition(QVector3D(75, 0, 75) - map.Eye.Forward() * 170);

    Meter meter(map.Loop, window.Window());
    // What is set up with the first frames would spoil the base, so their result is dropped.
    meter.Measure("(first frames)");
    const double bare = meter.Measure("bare scene").first;
    for (uint32_t i = 0; i < 1000; ++i) {
        // The cells lie in rows of 80. The first 300 things fill rows 0 to 16, with 18 in a row,
        // so thing 19 gets cell 81. The other 700 begin at row 50 and column 50, which is cell
        // 4050, and stand 27 in a row.
        const uint32_t side = i < 300 ? 18 : 27, n = i < 300 ? i : i - 300, first = i < 300 ? 0 : 50;
        map.OnServer.push_back(EntitiesWorld::Put(kinds[i % kinds.size()], std::to_string(i),
                                                  (first + n / side) * 80 + first + n % side));
    }
    // Timers and counting are not driven by the loop that the meter advances. They are moved here
    // by the same 1/60 s per frame, and the time goes first so that the timers see the new one.
    const auto pass = [&map] {
        map.Time.Advance(1 / 60.f);
        map.Timers.Tick();
        map.Counting.Tick();
    };
    map.Entities().RefreshTileEntities(map.Here);
    // Eight parts of 120 frames are 16 seconds of the game, in which the things can appear before
    // they are measured at rest.
    for (int i = 0; i < 8; ++i) meter.Measure("1,000 things appear", pass);
    const double there = meter.Measure("300 in sight, 700 beyond", pass).first;
    std::printf("More than the bare scene: %.2f ms\n", there - bare);

    // Keeps the 300 things in sight and 200 of those beyond.
    map.OnServer.resize(500);
    map.Entities().RefreshTileEntities(map.Here);
    meter.Measure("500 things stay", pass);
    std::vector<double> times;
    for (int i = 0; i < 9; ++i) {
        // The changed thing comes as a new object, so whoever still holds the one from the last
        // round sees it unaltered.
        map.OnServer[7] = std::make_shared<MapEntity>(*map.OnServer[7]);
        ++map.OnServer[7]->BuildingLevel;
        const double start = WorkOfThread();
        map.Entities().RefreshTileEntities(map.Here);
        // Just taking in the list is measured. The frame after it lets the change take effect
        // before the next round.
        times.push_back(WorkOfThread() - start);
        map.Loop.Advance(1 / 60.f);
    }
    std::ranges::sort(times);
    std::printf("Taking in a tile of 500 of which one has changed: %.2f ms, at most %.2f\n",
                times[times.size() / 2], times.back());
}

} // namespace

int main(int argc, char** argv) {
    QGuiApplication application(argc, argv);
    Frames frames;
    InputEvents input;
    GameWindow window(frames, input);
    VisualSet visuals;
    Scene scene(frames);
    const SceneMirror mirror(frames, visuals, window, 0.15f);

    DayLook look;
    SceneObject& eye = scene.Add("Camera");
    // Each call turns by 3 degrees, so the 120 frames of a part make one full circle. The rotation
    // comes first, as the place 85 behind the origin follows from it. Measure gets a copy, which
    // counts on from the angle reached here.
    auto turn = [&eye, yaw = 0.f]() mutable {
        eye.SetLocalRotation(QQuaternion::fromEulerAngles(35, yaw += 3, 0));
        eye.SetLocalPosition(-eye.Forward() * 85);
    };
    turn();
    Camera& camera = eye.Add<Camera>(visuals);
    camera.SetFieldOfView(50);
    camera.SetView("MapSceneView");
    camera.SetLook(look.Day->Environment);

    window.Window().resize(540, 960);
    window.Window().show();
    Meter meter(frames, window.Window());
    std::printf("%-28s %8s %8s %8s\n", "main thread, ms", "usual", "longest", "frames/s");
    // Dropped for the same reason as in MeasureEntities: the base must not contain the cost of
    // starting up.
    meter.Measure("(first frames)");
    const double bare = meter.Measure("bare scene").first;

    StandingPlayer player;
    // All the ground is drawn here, between two measurements. The player, the tiles and the mapper
    // stand before the visualizer because it refers to them and must be destroyed first.
    ReadyTiles tiles;
    NoTiles mapper;
    WorldMapVisualizer visualizer(scene.Add("Map"), player, tiles, look, Lazy<IMapper>(mapper), visuals,
                                  frames);
    for (const auto& [name, middle] :
         {std::pair("the invented town", town), {"the real district", district}}) {
        std::printf("\nIn %s\n", name);
        // Set before Initialize and before the tiles are loaded, since the visualizer learns from
        // the player where he is.
        player.Tile = middle;
        visualizer.Initialize();
        for (const Vector2& tile : Mapper::AdjacentTiles(middle, 1)) visualizer.LoadTile(tile);
        meter.Measure("nine tiles come in");
        const double rest = meter.Measure("nine tiles, at rest").first;
        CountInSight(frames, mirror, eye);
        // CountInSight has left the camera at its last view, so it is brought back to its distance
        // of 85 first.
        turn();
        const double turning = meter.Measure("... while the view turns", turn).first;
        // The nine tiles move on by one: the column at -1 goes and the one at +2 comes, which
        // leaves the columns 0 to 2.
        for (const float y : {-1.f, 0.f, 1.f}) {
            visualizer.DisposeTile(middle + Vector2{-1, y});
            visualizer.LoadTile(middle + Vector2{2, y});
        }
        // The longest frame matters here, as a tile that comes in is felt as one jerk and would
        // vanish in the usual time.
        const double longest = meter.Measure("... while three come in", turn).second;
        std::printf("More than the bare scene: %.2f ms at rest, %.2f turning, at most %.2f\n", rest - bare,
                    turning - bare, longest - bare);
    }
    std::printf("\n");

    FakeTime time;
    FakeInput fingers;
    FakeUiHitTest ui;
    LandClaimParcelSelectedSignal selected;
    auto& mapCamera = scene.Add("MapCamera").Add<MapCamera>(camera, time, fingers, ui);
    auto& pointer = scene.Add("MapPointer").Add<MapPointer>(mapCamera, fingers);
    auto& parcels = scene.Add("ParcelMap").Add<ParcelMap>(mapCamera, pointer, selected, visuals);
    // The tiles are still in the scene, so the parcels are compared with a base of their own and
    // not with the bare scene.
    const double before = meter.Measure("without parcels").first;
    // That is 225 and 841 parcels.
    for (const int side : {15, 29}) {
        const std::string name = std::to_string(side) + " x " + std::to_string(side) + " parcels";
        // The heaviest frame, of the time that was disturbed least.
        double building = 1000;
        for (int time = 0; time < 5; ++time) {
            // Without this the later rounds would find the parcels of the round before instead of
            // building them from nothing.
            parcels.Clear();
            // Measure calls this in each frame, but the parcels are shown in the first alone. This
            // way their building falls into a measured frame and shows up as the longest.
            const auto show = [&, isFirst = true]() mutable {
                if (std::exchange(isFirst, false)) parcels.Show(Square(side), parcelWidth);
            };
            building = std::min(building, meter.Measure((name + " appear").c_str(), show).second);
        }
        // The parcels of the last round are still there, so this is their cost at rest.
        const double there = meter.Measure(name.c_str()).first;
        std::printf("More than without: %.2f ms, at most %.2f while they appear\n", there - before,
                    building - before);
    }

    // The window is about to show another scene, so the camera of this one has to make way.
    eye.SetActive(false);
    MeasureEntities(window, look.Day->Environment);
}

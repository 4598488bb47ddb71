// Shows the ground of the map as the local server draws it, for those who work on its looks:
//     map_viewer content/mapping/Document --night --distance 85 --screenshot map.png
// or that of any vector tiles, whose files are called ZOOM-COLUMN-ROW.mvt, with or without a word before it:
//     map_viewer content/mapping/Document --from FOLDER
#include "core/Frames.h"
#include "engine/GameWindow.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/SceneMirror.h"
#include "engine/render/VisualSet.h"
#include "engine/scene/Scene.h"
#include "modules/map/ground/Planting.h"
#include "modules/map/ground/TownSquare.h"
#include "modules/map/projection/GlobalMercator.h"
#include "tiles/TileFolder.h"
#include "town/Town.h"

#include <QCommandLineParser>
#include <QElapsedTimer>
#include <QGuiApplication>

#include <cstdio>
#include <fstream>
#include <iterator>
#include <optional>

using namespace Palvo;

int main(int argc, char** argv) {
    ChooseDisplay(argc, argv);
    QGuiApplication application(argc, argv);
    QCommandLineParser options;
    options.addHelpOption();
    options.addPositionalArgument("folder", "The documents of the map's looks.");
    options.addOptions({{"night", "Shows it by night."},
                        {"from", "Shows the vector tiles of a folder in place of the town.", "folder"},
                        {"zoom", "The deepest zoom of which there are tiles.", "level", "16"},
                        {"at", "The place to look at; the middle of the folder's tiles.",
                         "latitude,longitude", "51.5,-0.12"},
                        {"distance", "Of the camera.", "units", "85"},
                        {"pitch", "Of the camera.", "degrees", "40"},
                        {"yaw", "Of the camera.", "degrees", "20"},
                        {"tiles", "How many on each side of the middle one.", "count", "1"},
                        {"screenshot", "Writes a picture and quits.", "file"}});
    options.process(application);
    if (options.positionalArguments().isEmpty()) options.showHelp(1);
    const std::string folder = options.positionalArguments()[0].toStdString();
    const auto configuration = ReadMapConfiguration(
        options.isSet("night") ? "NightMapConfig0" : "DayMapConfig0", [&](const std::string& name) {
            std::ifstream file(folder + "/" + name + ".json");
            return std::string(std::istreambuf_iterator<char>(file), {});
        });

    Frames frames;
    InputEvents input;
    GameWindow window(frames, input);
    VisualSet visuals;
    Scene scene(frames);

    const WantedLayers wanted = configuration->Wanted();
    std::optional<TileFolder> files;
    if (options.isSet("from"))
        files.emplace(options.value("from").toStdString(), options.value("zoom").toInt());
    const QStringList place = options.value("at").split(',');
    GeoPoint at{place.value(0).toDouble(), place.value(1).toDouble()};
    if (files && !options.isSet("at")) {
        const auto [x, y] = files->Middle();
        const double width = 2 * GlobalMercator::OriginShift;
        at = GlobalMercator::MetersToLatLong({(x - 0.5) * width, (0.5 - y) * width});
    }
    const Vector2 middle = GlobalMercator::LatLonToTile(at, 16);
    const auto centerOf = [](const Vector2& tile) { return GlobalMercator::TileBounds(tile, 16).Center(); };
    const int reach = options.value("tiles").toInt();
    for (int x = -reach; x <= reach; ++x)
        for (int y = -reach; y <= reach; ++y) {
            const Vector2 tile = middle + Vector2{float(x), float(y)};
            const TileFolder::Tile source =
                files ? files->Find(16, int(tile.X), int(tile.Y))
                      : TileFolder::Tile{LocalServer::DrawTownTile(int(tile.X) / 2, int(tile.Y) / 2),
                                         TilePart::Above(int(tile.X), int(tile.Y), 1)};
            QElapsedTimer time;
            time.start();
            MapFeatures features = CutOut(ReadVectorTile(source.Body, wanted), wanted, source.Part);
            const double read = double(time.nsecsElapsed()) / 1e6;
            const auto width = float(GlobalMercator::TileBounds(tile, 16).Width);
            PlantTile(features, *configuration, width);
            TileGround ground = BuildTileGround(features, *configuration, width);
            const MercatorPoint way = GlobalMercator::Difference(centerOf(middle), centerOf(tile));
            size_t corners = 0;
            for (const TileMesh& mesh : ground.Meshes) {
                SceneObject& object = scene.Add("Tile");
                object.SetLocalPosition({float(way.East), 0, float(way.North)});
                MeshRenderer& renderer = object.Add<MeshRenderer>(mesh.Shape, visuals);
                renderer.SetCastsShadow(false);
                renderer.SetTint(mesh.Tint);
                renderer.SetGlow(mesh.Glow);
                corners += mesh.Shape->Vertices.size();
            }
            size_t things = 0;
            for (TileSquare& square : ground.Squares) {
                things += square.Things.size();
                SceneObject& object = scene.Add("Square");
                object.SetLocalPosition({float(way.East), 0, float(way.North)});
                object.Add<TownSquare>(std::move(square), visuals);
            }
            std::printf("%zu bytes, read in %.1f ms, %zu corners and %zu things made in %.1f ms\n",
                        source.Body.size(), read, corners, things, double(time.nsecsElapsed()) / 1e6 - read);
        }

    WorldGPSEncoder encoder;
    encoder.SetLocalOrigin(GlobalMercator::MetersToLatLong(centerOf(middle)));
    SceneObject& camera = scene.Add("Camera");
    camera.SetLocalRotation(
        QQuaternion::fromEulerAngles(options.value("pitch").toFloat(), options.value("yaw").toFloat(), 0));
    camera.SetLocalPosition(encoder.GPSToUCS(at) - camera.Forward() * options.value("distance").toFloat());
    Camera& lens = camera.Add<Camera>(visuals);
    lens.SetFieldOfView(50);
    lens.SetView("MapSceneView");
    lens.SetLook(configuration->Environment);

    const SceneMirror mirror(frames, visuals, window, 0.15f);
    return window.Run({{540, 960}, options.value("screenshot").toStdString(), 60});
}

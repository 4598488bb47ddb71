// The game server for trying and testing. It listens on the loopback address only.
#include "Channels.h"
#include "ContentRoutes.h"
#include "HttpServer.h"
#include "NtpResponder.h"
#include "empire/EmpireSignals.h"
#include "map/GroundRoutes.h"
#include "map/Inhabitants.h"
#include "map/ServiceTiles.h"
#include "map/TileSignals.h"
#include "world/GameRoutes.h"
#include "world/PlainAnswers.h"

#include <QCommandLineParser>
#include <QCoreApplication>
#include <QTimer>
#include <QWebSocket>

#include <clocale>
#include <cmath>
#include <cstdio>

using namespace LocalServer;

namespace {

MapPlace ReadPlace(const QString& text) {
    const QStringList parts = text.split(',');
    bool isNumber[2] = {};
    const double latitude = parts[0].toDouble(&isNumber[0]),
                 longitude = parts.value(1).toDouble(&isNumber[1]);
    if (parts.size() != 2 || !isNumber[0] || !isNumber[1] || std::abs(latitude) > 85 ||
        std::abs(longitude) >= 180)
        throw std::runtime_error("A place is written like 52.5163,13.3777");
    return PlaceAt(latitude, longitude);
}

int Serve(QCoreApplication& application) {
    QCommandLineParser options;
    options.setApplicationDescription("The game server for trying and testing the client.");
    options.addHelpOption();
    options.addOptions(
        {{"port", "HTTP port, 0 for any.", "port", "8085"},
         {"ntp-port", "Port of the time answers, 0 for any.", "port", "8123"},
         {"ahead", "How far its clock is ahead, in milliseconds.", "ms", "0"},
         {"bundles", "Folder of the content bundles.", "folder", "build/content"},
         {"world", "Folder that keeps the world; empty for one that is forgotten.", "folder", ""},
         {"at", "Where a new world begins, in place of the invented town.", "latitude,longitude"},
         {"tiles", "The TileJSON document of a service of map tiles, whose land players can claim.",
          "address"},
         {"bundle-version", "Version of the bundles.", "version", "1.4.0"},
         {"fault",
          "Switches a fault on, such as status=500, or gateway=502 for requests that are carried out and "
          "answered with it (see Faults.h).",
          "name=value"},
         {"quiet", "Prints no requests."}});
    options.process(application);

    Faults faults;
    for (const QString& fault : options.values("fault")) {
        const std::string text = fault.toStdString();
        const size_t equals = std::min(text.find('='), text.size() - 1);
        if (!faults.Set(text.substr(0, equals), text.substr(equals + 1))) {
            std::fprintf(stderr, "No such fault: %s\n", text.c_str());
            return 1;
        }
    }

    Router router;
    HttpServer server(router, faults);
    const quint16 port = server.Listen(options.value("port").toUShort());
    NtpResponder ntp;
    ntp.Ahead = std::chrono::milliseconds(options.value("ahead").toLongLong());
    const quint16 ntpPort = ntp.Listen(options.value("ntp-port").toUShort());
    if (!port || !ntpPort) {
        std::fprintf(stderr, "The port is taken: is another local server running?\n");
        return 1;
    }
    const std::string address = "http://127.0.0.1:" + std::to_string(port) + "/";
    const auto clock = [&ntp] {
        return Palvo::DateTime::SystemUtcNow() + Palvo::TimeSpan::FromMilliseconds(double(ntp.Ahead.count()));
    };
    server.Clock = clock;
    const std::string folder = options.value("world").toStdString();
    const bool beginsElsewhere = options.isSet("at") && !World::IsIn(folder);
    // A typo ends it here, before the folder holds anything.
    const MapPlace start = beginsElsewhere ? ReadPlace(options.value("at")) : InventedTown;
    if (options.isSet("tiles"))
        UseTiles([tiles = ServiceTiles(options.value("tiles").toStdString(),
                                       folder.empty() ? "" : folder + "/tiles")](
                     int zoom, int column, int row) { return tiles.Find(zoom, column, row); });
    World world(folder, clock, beginsElsewhere ? HomeNear(start) : start);
    AddGameRoutes(router, faults, world);
    AddGroundRoutes(router, faults);
    AddPlainAnswers(router, faults, world);
    AddContentRoutes(router, faults,
                     {options.value("bundles").toStdString(), address,
                      options.value("bundle-version").toStdString(), clock});
    Channels channels;
    server.OnWebSocket = [&](std::unique_ptr<QWebSocket> client) { channels.Accept(std::move(client)); };
    world.Signal = [&](const std::string& channel, const std::string& text) { channels.Send(channel, text); };
    TileSignals tiles(world);
    tiles.Look();
    EmpireSignals empires(world);
    empires.Look();
    world.OnSaved = [&] {
        tiles.Look();
        empires.Look();
    };
    QTimer watch; // a great hall grows while nobody saves anything
    QObject::connect(&watch, &QTimer::timeout, [&tiles] { tiles.Look(); });
    watch.start(1000);
    router.On("GET", "control/disconnect", [&](const Request&) {
        channels.Disconnect();
        return Response::Text("ok");
    });
    // control/clock?hours=24 lets a day pass. A client learns the time when the player comes back to it, and
    // is heard until then.
    router.On("GET", "control/clock", [&](const Request& request) {
        const auto more = Palvo::TimeSpan::FromHours(std::atof(ValueOf(request.Query, "hours").c_str()));
        ntp.Ahead += std::chrono::milliseconds(int64_t(more.TotalMilliseconds()));
        for (SavedPlayer& player : world.Players())
            for (SavedSession& session : player.Sessions) session.ExpiresAt += more;
        return Response::Text("ok");
    });
    channels.Tell = [](const std::string& news) {
        std::printf("    Signals: %s\n", news.c_str());
        std::fflush(stdout);
    };
    world.Tell = [](const std::string& news) {
        std::printf("    %s\n", news.c_str());
        std::fflush(stdout);
    };
    if (!options.isSet("quiet")) {
        server.Log = [](const Request& request, int status) {
            std::printf("%3d %s %s %zu\n", status, request.Method.c_str(), request.Path.c_str(),
                        request.Body.size());
            std::fflush(stdout);
        };
    }
    const auto [latitude, longitude] = MiddleOf(StartOfNewcomers(world));
    std::printf("Listening on %s, time on port %d, newcomers at %.6f,%.6f\n", address.c_str(), int(ntpPort),
                latitude, longitude);
    std::fflush(stdout);
    return application.exec();
}

} // namespace

int main(int argc, char** argv) {
    QCoreApplication application(argc, argv);
    std::setlocale(LC_NUMERIC, "C"); // as the client does
    try {
        return Serve(application);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}

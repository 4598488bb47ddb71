#include "api/InstallApi.h"
#include "app/Client.h"
#include "app/GameLinks.h"
#include "app/Pace.h"
#include "app/WakeScene.h"
#include "core/Frames.h"
#include "engine/GameWindow.h"
#include "engine/InstallEngine.h"
#include "engine/device/EngineApplication.h"
#include "engine/network/QtHttpTransport.h"
#include "engine/render/SceneMirror.h"
#include "engine/render/VisualSet.h"
#include "foundation/AttributionEvents.h"
#include "foundation/Configuration.h"
#include "foundation/InstallFoundation.h"
#include "modules/base/InstallBase.h"
#include "modules/dealer/InstallDealer.h"
#include "modules/empire/InstallEmpire.h"
#include "modules/guides/InstallGuides.h"
#include "modules/map/InstallMap.h"
#include "modules/outside/InstallOutside.h"
#include "modules/startup/InstallStartup.h"
#include "modules/tutorial/InstallTutorial.h"
#include "screens/InstallScreens.h"
#include "stores/InstallStores.h"
#include "ui/InstallUi.h"
#include "ui/services/AssetBundleTextProvider.h"
#include "ui/toolkit/GalleryViewModel.h"
#include "world/IModels.h"
#include "world/InstallWorld.h"
#ifdef WITH_SCRIPT
#include "script/ClientScript.h"
#include "script/ShownViews.h"
#endif

#include <QCommandLineParser>
#include <QCursor>
#include <QDir>
#include <QFile>
#include <QGuiApplication>
#include <QScreen>

#include <clocale>
#include <cstdio>
#include <optional>

using namespace Palvo;

namespace {

// In the order in which they start.
void InstallServices(Container& container, Scene&) {
    InstallGameSignals(container);
    InstallPromiseTimers(container);
    InstallFoundation(container);
    InstallEngine(container);
    InstallApi(container);
    InstallWorld(container);
    InstallUi(container);
    InstallStores(container);
    // Later than the rest of the ui, so that the texts do not keep the player's data waiting.
    container.Bind<IInitializable>().To<AssetBundleTextProvider>();
}

// That of a phone, as far as the screen has room for it, for the window's frame, and for a panel, of which
// not every desktop tells.
QString UsualSize() {
    constexpr QSize phone(540, 960), others(0, 80);
    QSize room = QGuiApplication::primaryScreen()->availableSize();
    if (const QScreen* other = QGuiApplication::screenAt(QCursor::pos()))
        room = room.boundedTo(other->availableSize()); // most desktops open it where the mouse is
    room -= others;
    const QSize size = phone.boundedTo(phone.scaled(room, Qt::KeepAspectRatio));
    return QString("%1x%2").arg(size.width()).arg(size.height());
}

} // namespace

int main(int argc, char** argv) {
    ChooseDisplay(argc, argv);
    QGuiApplication application(argc, argv);
    std::setlocale(LC_NUMERIC, "C"); // numbers in files have a point, wherever the player lives
    QGuiApplication::setApplicationName("veyra-realms");
    QGuiApplication::setApplicationVersion(QString::fromStdString(EngineApplication().Version()));
    QCommandLineParser parser;
    parser.addHelpOption();
    parser.addOptions(
        {{"headless", "Run without a display."},
         {"config", "The folder with the client's config.json.", "folder", "."},
         {"link", "Open what a link names.", "address"},
         {"gallery", "Show every part that screens are made of, in place of the game."},
         {"screenshot", "Write a picture of the window and quit.", "file"},
         {"frames", "How many frames the game has been ready for the player before the picture.", "count",
          "60"},
         {"size", "The size of the window.", "width>x<height", UsualSize()},
         {"script", "Play by the instructions in a file (see ClientScript.h).", "file"}});
    parser.process(application);
    const QStringList size = parser.value("size").split('x');
    GameWindowOptions options{{size.value(0).toInt(), size.value(1).toInt()},
                              parser.value("screenshot").toStdString(),
                              parser.value("frames").toInt(),
                              nullptr};
    if (options.Size.isEmpty()) {
        std::fprintf(stderr, "A size is written like 540x960\n");
        return 1;
    }
    QDir::setSearchPaths("config", {parser.value("config"), ":/"}); // a phone's client has it inside
    QFile config("config:config.json");
    if (config.open(QFile::ReadOnly))
        Configuration::CurConfig() = Configuration::Parse(config.readAll().toStdString());
    AttributionEvents::SetTokens(Configuration::CurConfig().AttributionTokens);

    const LastRequests lastRequests;
    Frames frames;
    InputEvents input;
    VisualSet visuals;
    GameWindow window(frames, input);
    SceneMirror mirror(frames, visuals, window, 1 / CellSize);

    const auto bindWindow = [&](Container& container, Scene&) {
        container.Bind<InputEvents>().ToInstance(input);
        container.Bind<VisualSet>().ToInstance(visuals);
        container.Bind<GameWindow>().ToInstance(window);
    };
    GameLinks links(parser.value("link").toStdString());
    const auto wake = [&links](Container& container, Scene& scene) {
        WakeScene(container, scene);
        links.LeadTo(container.Resolve<IDeepLinkService>());
    };
    Client client(frames,
                  {bindWindow, InstallServices, InstallScreens, InstallOutside, InstallDealer, InstallEmpire,
                   InstallTutorial, InstallStartup, InstallMap, InstallBase,
                   InstallGuides},
                  parser.isSet("gallery") ? Client::Installer(ShowGallery) : wake);
    client.ReloadActiveScene();
    const Pace pace(client, frames, window, visuals);

#ifdef WITH_SCRIPT
    options.IsReady = [&window] { return !IsLoading(window.Window()); };
    QtHttpTransport transport;
    std::optional<ClientScript> script;
    if (parser.isSet("script")) {
        script.emplace(client, frames, window, transport, mirror);
        if (!script->Run(parser.value("script").toStdString())) {
            std::fprintf(stderr, "The script cannot be read\n");
            return 1;
        }
    }
#endif
    return window.Run(options);
}

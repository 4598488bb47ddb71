// Signs in to a server, prints the player's state as the game's stores tell it, and stays to print what
// changes.
#include "Demo.h"
#include "ShopDemo.h"
#include "StatePrinter.h"

#include "api/InstallApi.h"
#include "api/contracts/IApiClientLogin.h"
#include "api/records/ApiRoute.h"
#include "api/tests/ApiFakes.h"
#include "core/Container.h"
#include "core/Frames.h"
#include "core/Log.h"
#include "engine/network/QtHttpTransport.h"
#include "foundation/Configuration.h"
#include "foundation/CultureProviderBridge.h"
#include "foundation/InstallFoundation.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/SessionSignals.h"
#include "foundation/tests/FakePreferences.h"
#include "foundation/tests/FakeTextProvider.h"
#include "stores/InstallStores.h"
#include "stores/tests/FakeNotificationService.h"
#include "stores/tests/FakeSystemInfo.h"
#include "stores/tests/PlainEmpireCity.h"
#include "ui/services/InternetConnectivityService.h"

#include <QCommandLineParser>
#include <QCoreApplication>
#include <QTimer>

#include <iostream>

using namespace Palvo;

namespace {

struct ErrorPrinter : ILoggingSystemHandler {
    void Log(LogTypeEnum logType, const std::string& name, const std::string& message) override {
        if (logType == LogTypeEnum::Exception) std::cout << "! " << name << ": " << message << std::endl;
    }
};

// The client without its screens.
struct HeadlessClient {
    Frames Loop;
    FakeTime Time;
    FakePreferences Preferences;
    FakeApplication Application;
    FakeDowntime Downtime;
    FakeLumoraToken LumoraToken;
    FakeNotificationService Notifications;
    FakeSystemInfo Device;
    FakeTextProvider Texts;
    PrintedDialogs Dialogs;
    QtHttpTransport Transport;
    ErrorPrinter Errors;
    Log Logging{Errors};
    PalvoTime Clock{Time};
    Container Services;

    HeadlessClient() {
        PassTime();
        Services.Bind<ITime>().ToInstance(Time);
        Services.Bind<IPreferences>().ToInstance(Preferences);
        Services.Bind<IApplication>().ToInstance(Application);
        Services.Bind<IServerDowntimeService>().ToInstance(Downtime);
        Services.Bind<ILumoraApiAccessTokenProvider>().ToInstance(LumoraToken);
        Services.Bind<INotificationService>().ToInstance(Notifications);
        Services.Bind<IHttpTransport>().ToInstance(Transport);
        Services.Bind<ISystemInfo>().ToInstance(Device);
        Services.Bind<ITextProvider>().ToInstance(Texts);
        Services.Bind<ICultureProvider>().To<CultureProviderBridge>();
        Texts.Texts = {{"Shop.PurchaseIsLate.Title", "Thank you!"},
                       {"Shop.PurchaseIsLate.Body", "Your purchase will arrive."}};
        Services.Bind<IDialogService>().ToInstance(Dialogs);
        Services.Bind<IInternetConnectivityService, ITickable>().To<InternetConnectivityService>();
        InstallGameSignals(Services);
        InstallPromiseTimers(Services);
        InstallApi(Services);
        InstallStores(Services);
        Services.Bind<IEmpireCityService>().To<PlainEmpireCity>();
    }
    void PassTime() {
        Time.Advance(Loop.DeltaTime());
        Time.Utc = DateTime::SystemUtcNow();
    }
};

} // namespace

int main(int argc, char** argv) {
    QCoreApplication application(argc, argv);
    QCommandLineParser options;
    options.setApplicationDescription("Prints the player's state as the game sees it, and its changes.");
    options.addHelpOption();
    options.addOptions(
        {{"server", "Address of the server.", "url", "http://127.0.0.1:8085/"},
         {"config", "The folder with a config.json, which names the server.", "folder"},
         {"as", "Token of the sign-in provider.", "token", "player-1"},
         {"demo", "Plays two minutes of the player's life, for which the server's world is a new one."},
         {"seconds", "How long to stay; 0 for ever.", "count", "0"}});
    options.process(application);
    std::string server = options.value("server").toStdString();
    if (options.isSet("config")) {
        Configuration::SetDataFolder(options.value("config").toStdString());
        server = Configuration::CurContentHostUrl() + "/";
    }
    Configuration::CurConfig().ApiManifestUrl = server + "manifest/";

    HeadlessClient client;
    StatePrinter printer(client.Services);
    client.Services.Start(client.Loop);
    const std::string player = options.value("as").toStdString();
    Demo demo(client.Services, server, player, options.isSet("demo"));
    ShopDemo shopping(client.Services, client.Dialogs, server + "control/", player);
    if (options.isSet("demo"))
        client.Services.Resolve<PromiseTimerRunner>().Wait(nullptr, 75).Then(nullptr, [&] {
            client.Loop.Run(nullptr, shopping.Play()).Then(nullptr, [&] { demo.ChangePlayer(); });
        });

    QTimer frames;
    QObject::connect(&frames, &QTimer::timeout, [&] {
        client.PassTime();
        client.Loop.AdvanceByRealTime();
    });
    frames.start(33);
    if (const int seconds = options.value("seconds").toInt())
        QTimer::singleShot(seconds * 1000, &application, &QCoreApplication::quit);
    return application.exec();
}

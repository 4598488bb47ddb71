// Signs in to a server, prints the player's state as the game's stores tell it, and stays to print what
// changes.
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
#include "foundation/InstallFoundation.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/SessionSignals.h"
#include "foundation/tests/FakePreferences.h"
#include "stores/InstallStores.h"
#include "stores/tests/FakeNotificationService.h"
#include "stores/tests/FakeSystemInfo.h"
#include "ui/services/InternetConnectivityService.h"
#include "ui/tests/FakeTextProvider.h"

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
        Texts.Texts = {{"Shop.PurchaseIsLate.Title", "Thank you!"},
                       {"Shop.PurchaseIsLate.Body", "Your purchase will arrive."}};
        Services.Bind<IDialogService>().ToInstance(Dialogs);
        Services.Bind<IInternetConnectivityService, ITickable>().To<InternetConnectivityService>();
        InstallGameSignals(Services);
        InstallPromiseTimers(Services);
        InstallApi(Services);
        InstallStores(Services);
    }
    void PassTime() {
        Time.Advance(Loop.DeltaTime());
        Time.Utc = DateTime::SystemUtcNow();
    }
    void SignIn(const std::string& token) {
        Services.Resolve<IApiClientLogin>().Facebook.Post(token).Then(
            nullptr, [this](const Ref<PalvoJwt>& jwt) {
                Services.Resolve<IJwtProvider>().SetJwt(jwt->Jwt, jwt->RefreshToken);
                Services.Resolve<LoginSignal>().Fire();
            });
    }
};

// Lets things happen on the local server while the player looks on.
void PlayOnServer(HeadlessClient& client, const std::string& server, const std::string& player) {
    const std::string control = server + "control/";
    const std::pair<float, std::string> events[] = {{0, "player?id=" + player + "&boost=12&recruits=2"},
                                                    {6, "player?id=" + player + "&gold=500"},
                                                    {18, "fault?status=503"},
                                                    {30, "fault?off=all"}};
    for (const auto& [seconds, what] : events)
        client.Services.Resolve<PromiseTimerRunner>()
            .Wait(nullptr, seconds)
            .Then(nullptr, [&, control, what] {
                std::cout << "> " << what << std::endl;
                client.Transport.Send({.Url = control + what});
            });
}

} // namespace

int main(int argc, char** argv) {
    QCoreApplication application(argc, argv);
    QCommandLineParser options;
    options.setApplicationDescription("Prints the player's state as the game sees it, and its changes.");
    options.addHelpOption();
    options.addOptions(
        {{"server", "Address of the server.", "url", "http://127.0.0.1:8085/"},
         {"as", "Token of the sign-in provider.", "token", "player-1"},
         {"demo",
          "Makes the local server finish recruits, end a boost, pay gold and fail, then buys for money."},
         {"seconds", "How long to stay; 0 for ever.", "count", "0"}});
    options.process(application);
    Configuration::CurConfig().ApiManifestUrl = options.value("server").toStdString() + "manifest/";

    HeadlessClient client;
    StatePrinter printer(client.Services);
    client.Services.Start(client.Loop);
    const std::string player = options.value("as").toStdString();
    const std::string server = options.value("server").toStdString();
    ShopDemo shopping(client.Services, client.Dialogs, server + "control/", player);
    if (options.isSet("demo")) {
        PlayOnServer(client, server, player);
        client.Services.Resolve<PromiseTimerRunner>().Wait(nullptr, 33).Then(nullptr, [&] {
            client.Loop.Run(nullptr, shopping.Play());
        });
    }
    client.Services.Resolve<PromiseTimerRunner>().Wait(nullptr, 1).Then(nullptr, [&] {
        client.SignIn(player);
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

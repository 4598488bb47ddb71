// Takes the client's clock, content and preferences through good and bad days against a server in this
// process, and tells what happens. It ends with an error if something goes another way than it should.
#include "../../local_server/ContentRoutes.h"
#include "../../local_server/HttpServer.h"
#include "../../local_server/NtpResponder.h"
#include "bundles/Bundle.h"
#include "core/Container.h"
#include "core/Frames.h"
#include "engine/InstallEngine.h"
#include "engine/contracts/InputEvents.h"
#include "foundation/Configuration.h"
#include "foundation/InstallFoundation.h"
#include "foundation/PalvoTime.h"
#include "foundation/content/AssetBundleExtensions.h"
#include "foundation/contracts/IAssetBundleProvider.h"
#include "foundation/contracts/ICreditsProvider.h"
#include "foundation/contracts/IServerDowntimeService.h"
#include "foundation/contracts/ISettings.h"
#include "foundation/contracts/SessionSignals.h"
#include "foundation/downtime/ServerDowntimeService.h"
#include "foundation/settings/PlayerPrefSettings.h"
#include "modules/outside/reports/CrashReportLogHandler.h"
#include "modules/outside/reports/ReportFile.h"
#include "stores/player/JwtProviderMain.h"
#include "ui/services/AssetBundleTextProvider.h"
#include "ui/services/InternetConnectivityService.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QProcess>
#include <QTemporaryDir>

#include <algorithm>
#include <csignal>
#include <cstdio>
#include <filesystem>
#include <fstream>

using namespace Palvo;
namespace fs = std::filesystem;

namespace {

int failures = 0;

void Check(bool isAsExpected, const std::string& text) {
    std::printf("  %-6s %s\n", isAsExpected ? "ok" : "WRONG", text.c_str());
    failures += !isAsExpected;
}
void Chapter(const char* title) { std::printf("\n%s\n", title); }

struct Server {
    Server(const fs::path& packed, const fs::path& folder) : Folder(folder) {
        fs::copy(packed, folder, fs::copy_options::recursive);
        const quint16 port = Http.Listen(0);
        const std::string address = "http://127.0.0.1:" + std::to_string(port) + "/";
        Address = address;
        Announce("1.4.0");
        Http.Log = [this](const LocalServer::Request& request, int) {
            if (request.Method == "GET" && request.Path.ends_with(".bundle")) ++Downloads;
        };
        Configuration& configuration = Configuration::CurConfig();
        configuration.BaseAssetUrl = address + "content/";
        configuration.ApiManifestUrl = address + "manifest/";
        configuration.NtpServer = "127.0.0.1";
        configuration.NtpPort = Time.Listen(0);
    }
    // The manifest demands this version of every bundle.
    void Announce(const std::string& version) {
        Routes = {};
        AddContentRoutes(Routes, Faults, {Folder.string(), Address, version});
    }
    // Packs a bundle anew with another version in it.
    void Publish(const std::string& name, const std::string& version) {
        Bundle bundle = OpenBundle(name, Folder / (name + ".bundle"));
        for (Asset& asset : bundle.Assets)
            if (asset.Name == "AssetBundleVersion")
                asset.Data = R"({"AssetBundleVersion":")" + version + "\"}";
        const std::string packed = PackBundle(bundle.Assets);
        std::ofstream(Folder / (name + ".bundle"), std::ios::binary) << packed;
    }

    const fs::path Folder;
    std::string Address;
    LocalServer::Faults Faults;
    LocalServer::Router Routes;
    LocalServer::HttpServer Http{Routes, Faults};
    LocalServer::NtpResponder Time;
    int Downloads = 0;
};

// The client without its screens. It starts again when somebody asks for a reset.
class Client {
public:
    Client() { Start(); }

    template <class T> T& Get() { return _services->Resolve<T>(); }
    // Lets frames pass until the condition is met.
    bool Until(const std::function<bool()>& condition, int milliseconds = 20'000) {
        QElapsedTimer time;
        time.start();
        while (!condition() && time.elapsed() < milliseconds) {
            QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents, 1);
            QCoreApplication::processEvents();
            _frames.AdvanceByRealTime();
            if (_mustReset) Start();
        }
        return condition();
    }
    template <class T> const Promise<T>& Settled(const Promise<T>& promise) {
        Until([&] { return !promise.IsPending(); });
        return promise;
    }
    void Start() {
        _mustReset = false;
        _services.reset();
        _services = std::make_unique<Container>();
        Container& container = *_services;
        container.Bind<Frames>().ToInstance(_frames);
        container.Bind<InputEvents>().ToInstance(_input);
        container.Bind<ILoggingSystemHandler>().To<CrashReportLogHandler>();
        container.Bind<IReportingKit>().To<ReportFile>();
        container.BindSelf<Log>().Eager();
        InstallGameSignals(container);
        InstallPromiseTimers(container);
        InstallEngine(container);
        InstallFoundation(container);
        container.Bind<IJwtProvider>().To<JwtProviderMain>();
        container.Bind<ITextProvider, IInitializable>().To<AssetBundleTextProvider>();
        container.Bind<IInternetConnectivityService>().To<InternetConnectivityService>();
        const auto reset = [this] {
            ++Resets;
            _mustReset = true;
        };
        container.Resolve<ResetSignal>().Subscribe(nullptr, reset);
        container.Resolve<PlannedResetSignal>().Subscribe(nullptr, reset);
        container.Start(_frames);
        container.Resolve<IServerDowntimeService>(); // listens from now on
    }

    int Resets = 0;

private:
    Frames _frames;
    InputEvents _input;
    std::unique_ptr<Container> _services;
    bool _mustReset = false;
};

using Bundles = IAssetBundleProvider;
constexpr const char* BundleNames[] = {"mapping",    "models",   "sounds",
                                       "text.en-us", "tutorial", "interstitials"};

// Asks for every bundle, in the order of their names above.
bool LoadAll(Client& client, bool prints = false) {
    Bundles& provider = client.Get<Bundles>();
    const std::vector<Bundles::BundlePromise> bundles = {provider.Mapping(),  provider.Models(),
                                                         provider.Sounds(),   provider.Text(),
                                                         provider.Tutorial(), provider.Interstitials()};
    if (prints)
        for (size_t i = 0; i < bundles.size(); ++i)
            bundles[i].Progress(nullptr, [i, line = std::make_shared<int>(-1)](float value) {
                if (std::exchange(*line, int(value * 4)) != int(value * 4))
                    std::printf("         %s: %.0f %%\n", BundleNames[i], double(value) * 100);
            });
    return std::all_of(bundles.begin(), bundles.end(), [&](const Bundles::BundlePromise& bundle) {
        return client.Settled(bundle).IsResolved();
    });
}

void ShowContent(Server& server, const fs::path& cache) {
    Chapter("Content");
    Client client;
    Check(LoadAll(client, true) && server.Downloads == 6, "the first start downloads six bundles");
    server.Downloads = 0;
    client.Start();
    Check(LoadAll(client) && server.Downloads == 0, "the second start downloads none");

    for (const char* name : BundleNames) server.Publish(name, "9.0.0");
    server.Announce("9.0.0");
    client.Start();
    LoadAll(client);
    const auto updates = client.Settled(client.Get<Bundles>().GetAssetBundleUpdateInfo()).Value();
    const auto size = client.Settled(updates->GetTotalUpdateSize());
    Check(updates->NeededAssetBundleNames().size() == 6 && server.Downloads == 0,
          "a version raised in the manifest lists the bundles: " +
              std::to_string(size.IsResolved() ? size.Value() : -1) + " bytes to load");
    for (const std::string& name : updates->NeededAssetBundleNames()) {
        auto& cacheVersions = client.Get<IAssetBundleCache>();
        cacheVersions.SetAssetBundleCacheVersion(name, cacheVersions.GetAssetBundleCacheVersion(name) + 1);
    }
    server.Faults.CutBundles = 1;
    client.Start();
    Check(LoadAll(client) && server.Downloads == 7,
          "once accepted they are fetched, one of them twice: it was cut off");
    const auto newUpdates = client.Settled(client.Get<Bundles>().GetAssetBundleUpdateInfo()).Value();
    Check(!newUpdates->RequiresUpdates(), "now everything is up to date");

    for (const fs::directory_entry& file : fs::directory_iterator(cache / "bundles"))
        if (file.path().filename().string().starts_with("sounds"))
            fs::resize_file(file, fs::file_size(file) / 2);
    server.Downloads = 0;
    client.Start();
    Check(LoadAll(client) && server.Downloads == 1, "a damaged file on the disk is fetched again");
    Check(client.Settled(client.Get<ICreditsProvider>().GetAllCredits()).IsResolved(), "the credits arrive");
}

void ShowClock(Server& server) {
    Chapter("Clock");
    server.Time.Ahead = std::chrono::seconds(3);
    Client client;
    const auto ahead = [] { return (PalvoTime::UtcNow() - DateTime::SystemUtcNow()).TotalSeconds(); };
    client.Until([&] { return ahead() > 1; });
    char text[80];
    std::snprintf(text, sizeof text, "a server 3 s ahead moves the clock by %.3f s", ahead());
    Check(ahead() > 2.9 && ahead() < 3.1, text);
}

void ShowMaintenance(Server& server) {
    Chapter("Maintenance");
    server.Time.Ahead = {};
    Client client;
    const DateTime start = PalvoTime::UtcNow() + TimeSpan::FromSeconds(2);
    const DateTime end = start + TimeSpan::FromSeconds(2);
    server.Faults.Set("downtime", start.ToIsoString() + "/" + end.ToIsoString());
    const auto isDown = [&] {
        return client
            .Settled(
                ServerDowntimeServiceExtentions::IsCurrentlyInDowntime(client.Get<IServerDowntimeService>()))
            .Value();
    };
    const auto probe = [&] { client.Settled(client.Get<IInternetConnectivityService>().CheckConnection()); };
    const auto probeUntil = [&](int resets) {
        return client.Until(
            [&] {
                probe();
                return client.Resets == resets;
            },
            10'000);
    };
    probe();
    Check(client.Resets == 0 && !isDown(), "an announcement changes nothing yet");
    Check(probeUntil(1) && PalvoTime::UtcNow() >= start, "the client starts again when the window begins");
    client.Start();
    Check(isDown(), "and knows that the servers are down");
    server.Faults.DowntimeStart.clear();
    Check(probeUntil(2), "it starts again when they are back");
    client.Start();
    Check(!isDown(), "and goes on");
}

void ShowPreferences(const char* program) {
    Chapter("Preferences");
    QProcess::execute(program, {"--change-and-die"});
    Client client;
    Check(!client.Get<ISettings>().IsMusicOn(), "a setting survives kill -9 in the frame after its change");
}

int ChangeAndDie() {
    Container container;
    InstallEngine(container);
    container.Bind<IJwtProvider>().To<JwtProviderMain>();
    container.Bind<ISettings>().To<PlayerPrefSettings>();
    container.Resolve<ISettings>().SetIsMusicOn(false);
    QCoreApplication::processEvents();
    return raise(SIGKILL);
}

} // namespace

int main(int argc, char** argv) {
    QCoreApplication application(argc, argv);
    if (application.arguments().contains("--change-and-die")) return ChangeAndDie();

    const QTemporaryDir folder;
    const fs::path device = folder.path().toStdString();
    qputenv("XDG_DATA_HOME", (device / "data").c_str());
    qputenv("XDG_CACHE_HOME", (device / "cache").c_str());
    const fs::path packed =
        fs::path(application.applicationDirPath().toStdString()).parent_path() / "content";
    Server server(packed, device / "server");

    ShowContent(server, device / "cache" / application.applicationName().toStdString());
    ShowClock(server);
    ShowMaintenance(server);
    ShowPreferences(argv[0]);
    std::printf("\n%s\n", failures ? "Something went wrong." : "All as it should be.");
    return failures != 0;
}

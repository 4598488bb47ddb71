#include "api/tests/ApiFakes.h"
#include "bundles/Bundle.h"
#include "core/Owned.h"
#include "core/PromiseTimer.h"
#include "core/tests/FakeTime.h"
#include "core/tests/OwnFolder.h"
#include "engine/contracts/FileLocations.h"
#include "foundation/Configuration.h"
#include "foundation/PalvoTime.h"
#include "foundation/content/AssetBundleExtensions.h"
#include "foundation/content/AssetBundleManifestProviderBridge.h"
#include "foundation/content/AssetBundleProvider.h"
#include "foundation/content/AssetBundleUpdateInfo.h"
#include "foundation/content/AssetBundleVFXProvider.h"
#include "foundation/content/BundleStore.h"
#include "foundation/content/BundleTrial.h"
#include "foundation/content/CreditsProvider.h"
#include "foundation/content/PlayerPrefAssetBundleCache.h"
#include "foundation/content/ResetTextAssetBundleSignal.h"
#include "foundation/content/TextAssetBundleUpdateService.h"
#include "foundation/contracts/ICultureProvider.h"
#include "foundation/contracts/ServerInfo.h"
#include "foundation/contracts/SpriteProviders.h"
#include "foundation/tests/FakePreferences.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <fstream>
#include <thread>

namespace Palvo {
namespace {

namespace fs = std::filesystem;

struct FakeCultureProvider : ICultureProvider {
    Promise<Culture> GetCulture() override { return Promise<Culture>::Resolved(Culture()); }
};

// A device and a server of bundles. Both outlive the services, as they do when the client starts again.
struct ContentTest : testing::Test {
    const OwnFolder folder;
    const FileLocations locations{.Cache = folder / "cache"};
    FakeHttpTransport server;
    FakePreferences preferences;
    FakeTime time;
    PalvoTime clock{time};
    PromiseTimerRunner timers{time};
    FakeApplication application;
    FakeCultureProvider culture;
    ResetTextAssetBundleSignal resetText;
    PlayerPrefAssetBundleCache cacheVersions{preferences};

    std::string NeededVersion = "1.4.0"; // by the manifest
    std::string ServedVersion = "1.4.0"; // in the bundles
    bool IsManifestServed = true;
    bool IsCut = false;
    std::vector<std::string> Transfers;

    struct Services {
        explicit Services(ContentTest& test)
            : Manifests(MakeOwned<AssetBundleManifestProviderBridge>(test.server)), Trial(test.locations),
              Store(MakeOwned<BundleStore>(test.server, test.timers, test.locations, Trial)),
              Provider(MakeOwned<AssetBundleProvider>(test.culture, *Manifests, test.cacheVersions, *Store,
                                                      test.application, test.server, test.resetText,
                                                      test.timers)) {}
        Owned<AssetBundleManifestProviderBridge> Manifests;
        BundleTrial Trial;
        Owned<BundleStore> Store;
        Owned<AssetBundleProvider> Provider;
    };
    std::unique_ptr<Services> services;

    ContentTest() {
        Configuration::CurConfig().BaseAssetUrl = "http://assets/";
        server.Respond = [this](const HttpRequest& request) { return Serve(request); };
        Restart();
    }
    ~ContentTest() override {
        services.reset();
        Configuration::CurConfig().BaseAssetUrl.reset();
    }
    void Restart() {
        services.reset();
        services = std::make_unique<Services>(*this);
        Transfers.clear();
    }

    HttpResponse Serve(const HttpRequest& request) {
        const std::string path = request.Url.substr(std::string("http://assets/").size());
        if (path == "manifest.json") {
            if (!IsManifestServed) return {.End = HttpEnd::Error};
            std::string entries;
            for (const char* name :
                 {"mapping", "models", "sounds", "text.en-us", "tutorial", "interstitials"})
                entries += std::string(entries.empty() ? "" : ",") + R"({"name":")" + name +
                           R"(","latestAssetBundleVersion":")" + NeededVersion + R"("})";
            return {.Status = 200, .Body = R"({"assetBundleManifests":[)" + entries + "]}"};
        }
        if (request.Method == HttpMethod::Head)
            return {.Status = 200, .Headers = {{"content-length", "1250"}}};
        Transfers.push_back(path);
        std::string bundle = PackBundle({{AssetType::Text, "AssetBundleVersion", "json",
                                          R"({"AssetBundleVersion":")" + ServedVersion + "\"}"},
                                         {AssetType::Template, "vfx_GoldPop", "json", "{}"}});
        if (IsCut) bundle.resize(bundle.size() / 2);
        return {.Status = 200, .Body = bundle};
    }

    template <class T> const Promise<T>& Settled(const Promise<T>& promise) {
        const auto deadline = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        while (promise.IsPending() && std::chrono::steady_clock::now() < deadline) {
            timers.Tick();
            std::this_thread::sleep_for(std::chrono::microseconds(200));
        }
        EXPECT_FALSE(promise.IsPending());
        return promise;
    }
    template <class T> std::string FailureOf(const Promise<T>& promise) {
        Settled(promise).Catch(nullptr, [](const std::exception_ptr&) {});
        return promise.IsRejected() ? MessageOf(promise.Failure()) : "";
    }
    void LoadAll() {
        AssetBundleProvider& bundles = *services->Provider;
        bundles.Initialize();
        for (const auto& bundle :
             {bundles.Mapping(), bundles.Models(), bundles.Sounds(), bundles.Text(), bundles.Tutorial()})
            Settled(bundle);
        std::ranges::sort(Transfers); // they come in any order
    }
};

TEST_F(ContentTest, FetchesEachBundleOnce) {
    LoadAll();
    EXPECT_EQ(Transfers,
              (std::vector<std::string>{"1.4.0/android-mapping.bundle", "1.4.0/android-models.bundle",
                                        "1.4.0/android-sounds.bundle", "1.4.0/android-text.en-us.bundle",
                                        "1.4.0/android-tutorial.bundle"}));
    EXPECT_EQ(server.Requests.size(), 6u) << "all share one manifest";
    EXPECT_EQ(services->Provider->Models().Value(), services->Provider->Models().Value());

    Restart();
    LoadAll();
    EXPECT_TRUE(Transfers.empty());
    EXPECT_FALSE(services->Provider->GetAssetBundleUpdateInfo().Value()->RequiresUpdates());
}

TEST_F(ContentTest, TransfersOneBundleAtATime) {
    Settled(services->Manifests->Retreive());
    server.Respond = nullptr;
    services->Provider->Initialize();
    for (int answered = 0; answered < 5; ++answered) {
        Settled(timers.Until(nullptr, [this] { return server.WaitingCount() > 0; }));
        EXPECT_EQ(server.WaitingCount(), 1u);
        server.End(HttpEnd::Error);
    }
}

TEST_F(ContentTest, UsesAnOldBundleUntilItsCacheVersionIsRaised) {
    Settled(services->Provider->Models());
    NeededVersion = ServedVersion = "2.0.0";
    Restart();
    EXPECT_TRUE(Settled(services->Provider->Models()).IsResolved());
    const auto updates = services->Provider->GetAssetBundleUpdateInfo().Value();
    EXPECT_EQ(updates->NeededAssetBundleNames(), std::vector<std::string>{"models"});
    EXPECT_EQ(updates->GetTotalUpdateSize().Value(), 1250);
    EXPECT_EQ(server.Last().Url, "http://assets/2.0.0/android-models.bundle");
    EXPECT_EQ(server.Header("User-Agent"), "VeyraRealms-Android/1.2.3");
    EXPECT_TRUE(Transfers.empty());

    cacheVersions.SetAssetBundleCacheVersion("models", 2);
    Restart();
    EXPECT_EQ(AssetBundleExtensions::GetVersion(*Settled(services->Provider->Models()).Value()),
              (Version{2, 0, 0}));
    EXPECT_FALSE(services->Provider->GetAssetBundleUpdateInfo().Value()->RequiresUpdates());
    EXPECT_EQ(std::distance(fs::directory_iterator(locations.Cache / "bundles"), {}), 1) << "one copy stays";
}

TEST_F(ContentTest, RecoversFromACutTransferAndADamagedFile) {
    IsCut = true;
    const auto first = services->Provider->Models();
    const auto second = services->Provider->Models();
    server.Respond = [this](const HttpRequest& request) {
        const HttpResponse response = Serve(request);
        if (request.Url.ends_with(".bundle")) IsCut = false;
        return response;
    };
    EXPECT_NE(FailureOf(first).find("models is damaged"), std::string::npos);
    EXPECT_TRUE(Settled(second).IsResolved()) << "who only waited tries again";
    EXPECT_EQ(Transfers.size(), 2u);

    std::ofstream(locations.Cache / "bundles" / "models-1.bundle") << "no bundle";
    Restart();
    EXPECT_TRUE(Settled(services->Provider->Models()).IsResolved());
    EXPECT_EQ(Transfers.size(), 1u);
    Restart();
    Settled(services->Provider->Models());
    EXPECT_TRUE(Transfers.empty());
}

TEST_F(ContentTest, ForgetsBundlesThatCrashTheGameTwice) {
    std::vector<std::unique_ptr<Services>> crashed; // they live on, so that they clear nothing up
    const auto crash = [&] {
        crashed.push_back(std::move(services));
        Restart();
        Settled(services->Provider->Models());
        return Transfers.size();
    };
    Settled(services->Provider->Models());
    EXPECT_EQ(crash(), 0u);
    services->Trial.End(); // on the map
    EXPECT_EQ(crash(), 0u);
    EXPECT_EQ(crash(), 0u);
    EXPECT_EQ(crash(), 1u) << "after two crashes in a row";
    EXPECT_EQ(crash(), 0u);
    Restart(); // the player quits
    Settled(services->Provider->Models());
    EXPECT_EQ(crash(), 0u);
}

TEST_F(ContentTest, GoesOnWhenTheDiskIsFull) {
    fs::create_directories(locations.Cache);
    std::ofstream(locations.Cache / "bundles") << "in the way";
    EXPECT_TRUE(Settled(services->Provider->Models()).IsResolved());
}

TEST_F(ContentTest, LivesWithoutAManifest) {
    Settled(services->Provider->Models());
    Restart();
    const auto serve = std::exchange(server.Respond, nullptr);
    server.Requests.clear();
    services->Provider->Initialize();
    for (int i = 0; i < 5; ++i) server.End(HttpEnd::Error);
    EXPECT_EQ(server.Requests.size(), 6u) << "six attempts for all bundles together";
    server.Respond = serve;
    server.End(HttpEnd::TimedOut);
    EXPECT_TRUE(Settled(services->Provider->Tutorial()).IsResolved());
    EXPECT_EQ(Transfers.size(), 4u) << "the models are on the disk";
    EXPECT_EQ(Transfers[0], "0.1.0/android-mapping.bundle");
}

TEST_F(ContentTest, StartsWithWhatItHasWhileTheHostIsSilent) {
    Settled(services->Provider->Models());
    Restart();
    server.Respond = nullptr;
    const auto models = services->Provider->Models(), sounds = services->Provider->Sounds();
    time.Advance(9);
    timers.Tick();
    EXPECT_TRUE(models.IsPending());
    time.Advance(2);
    EXPECT_TRUE(Settled(models).IsResolved());
    EXPECT_TRUE(sounds.IsPending()) << "they are not on the disk";
    EXPECT_EQ(server.WaitingCount(), 1u);
}

TEST_F(ContentTest, TellsWhatIsWrong) {
    NeededVersion = "1.4";
    EXPECT_EQ(FailureOf(services->Provider->Models()), "Bundle version 1.4 has no third number");
    NeededVersion = "x";
    Settled(services->Manifests->Setup());
    EXPECT_EQ(FailureOf(services->Provider->Models()), "Cannot Parse needed asset bundle version: x");
    server.Respond = [](const HttpRequest&) { return HttpResponse{.Status = 200, .Body = "{}"}; };
    Settled(services->Manifests->Setup());
    EXPECT_EQ(FailureOf(services->Provider->Models()),
              "Cannot retreive asset bundle manifest entry for assetBundle models");
    server.Respond = [](const HttpRequest&) { return HttpResponse{.Status = 200, .Body = "<html>"}; };
    EXPECT_NE(FailureOf(services->Manifests->Setup()), "");

    server.Respond = [](const HttpRequest&) {
        return HttpResponse{
            .Status = 404, .StatusMessage = "Not Found", .Headers = {{"content-length", "153"}}};
    };
    AssetBundleUpdateInfo updates(server, application);
    EXPECT_EQ(updates.GetTotalUpdateSize().Value(), 0);
    updates.AddNeededAssetBundleUpdate("models", "http://assets/x");
    EXPECT_EQ(FailureOf(updates.GetTotalUpdateSize()), "An error 404 has occured! Sorry! Please Try again.");
    EXPECT_EQ(FailureOf(services->Store->Load("models", 1, "http://assets/x")),
              "HTTP error on http://assets/x \n Not Found 404");
}

TEST_F(ContentTest, ReplacesOldTextsWhileTheGameRuns) {
    const Owned<TextAssetBundleUpdateService> service = MakeOwned<TextAssetBundleUpdateService>(
        *services->Provider, *services->Manifests, application, cacheVersions, resetText);
    int resets = 0;
    resetText.Subscribe(nullptr, [&] { ++resets; });
    Settled(services->Provider->Text());
    const size_t requests = server.Requests.size();
    EXPECT_TRUE(service->TryUpdate().IsResolved());
    EXPECT_EQ(server.Requests.size(), requests) << "it was made less than five minutes ago";

    time.Utc += TimeSpan::FromMinutes(6);
    Settled(service->TryUpdate());
    EXPECT_EQ(resets, 0) << "the texts are new enough";

    NeededVersion = ServedVersion = "1.5.0";
    time.Utc += TimeSpan::FromMinutes(6);
    Settled(service->TryUpdate());
    EXPECT_EQ(resets, 1);
    EXPECT_EQ(cacheVersions.GetAssetBundleCacheVersion("text.en-us"), 2u);
    EXPECT_EQ(AssetBundleExtensions::GetVersion(*Settled(services->Provider->Text()).Value()),
              (Version{1, 5, 0}));

    IsManifestServed = false;
    time.Utc += TimeSpan::FromMinutes(6);
    EXPECT_EQ(FailureOf(service->TryUpdate()), "An error  has occured! Sorry! Please Try again.");
}

TEST_F(ContentTest, TakesEffectsFromTheModels) {
    AssetBundleVFXProvider provider(*services->Provider);
    IVfxProvider& effects = provider;
    EXPECT_EQ(Settled(effects.ResourcePop(ItemTypeEnum::Food)).Value()->Name, "vfx_GoldPop");
    EXPECT_EQ(FailureOf(effects.BuildingFire()), "Cannot find asset: vfx_Burning in AssetBundle(models)");
}

TEST(CreditsProvider, ReadsTheDocumentBesideTheManifest) {
    FakeHttpTransport server;
    CreditsProvider provider(server);
    const auto ask = [&](const HttpResponse& response) {
        server.Respond = [response](const HttpRequest&) { return response; };
        const auto credits = provider.GetAllCredits();
        credits.Catch(nullptr, [](const std::exception&) {});
        return credits;
    };
    Configuration::CurConfig().ApiManifestUrl.reset();
    EXPECT_EQ(MessageOf(ask({}).Failure()), "CurApiManifestUrl is null");
    EXPECT_TRUE(server.Requests.empty());

    Configuration::CurConfig().ApiManifestUrl = "http://api/manifest/1.0";
    const auto credits = ask({.Status = 200, .Body = R"([{"Header":"Team","Names":["Ann","Bob"]},{"x":1}])"});
    ASSERT_EQ(credits.Value().size(), 2u);
    EXPECT_EQ(credits.Value()[0].Names, (std::vector<std::string>{"Ann", "Bob"}));
    EXPECT_EQ(server.Last().Url, "http://api/manifest/credits.json");
    EXPECT_TRUE(ask({.Status = 404, .Body = "<html>"}).IsRejected());
    EXPECT_EQ(MessageOf(ask({.End = HttpEnd::TimedOut}).Failure()),
              "User Connection Timed Out! Please check connection then try again. Sorry!");
    Configuration::CurConfig().ApiManifestUrl.reset();
}

TEST(AssetBundleManifest, ChoosesTheVersionForAClient) {
    const AssetBundleManifestEntry entry{"models",
                                         "3.0.0",
                                         {{"x", "1.0.0", "0.9.0"},
                                          {"1.5.0", "1.0.0", "1.0.0"},
                                          {"2.0.0", "1.5.0", "2.0.0"},
                                          {"", "", "3.0.0"}}};
    const auto choice = [&](Version client) {
        return entry.GetVersionMapForGameVersion(client).AssetBundleVersion;
    };
    EXPECT_EQ(choice({1, 0, 0}), "1.0.0");
    EXPECT_EQ(choice({1, 5, 0}), "1.0.0") << "the earlier range wins";
    EXPECT_EQ(choice({2, 0, 0}), "2.0.0");
    EXPECT_EQ(choice({2, 0, 1}), "3.0.0");
    const AssetBundleVersionMap made =
        AssetBundleManifestEntry{"models", "4.0.0", {}}.GetVersionMapForGameVersion({2, 3, 0, 7});
    EXPECT_EQ(made.MinClientVersion + " " + made.MaxClientVersion + " " + made.AssetBundleVersion,
              "2.3.0 2.3.0 4.0.0");
}

TEST(AssetBundleExtensions, FindsAssets) {
    using namespace AssetBundleExtensions;
    const auto bundle =
        std::make_shared<const Bundle>(Bundle{"tutorial",
                                              {{AssetType::Sprite, "Icons.001_sword", "png", "1"},
                                               {AssetType::Sprite, "Icons.002_bow", "png", "2"},
                                               {AssetType::Sprite, "Icons_Menu.001", "png", "3"},
                                               {AssetType::Text, "Flow", "json", "{}"}}});
    EXPECT_EQ(FetchAllAssets(bundle, AssetType::Sprite).size(), 3u);
    EXPECT_EQ(FetchSpritesWithSpriteSheetName(bundle, "Icons").size(), 2u);
    EXPECT_EQ(FetchAssetWithSubAssets(bundle, AssetType::Sprite, "Icons.002").at(0)->Data, "2");
    EXPECT_THROW(FetchAssetWithSubAssets(bundle, AssetType::Text, "Icons.002"), Error);
    EXPECT_THROW(FetchAsset(bundle, AssetType::Sound, "Flow"), Error);
    EXPECT_EQ(GetVersion(*bundle), (Version{0, 1, 0}));
}

TEST(SpriteSheets, AreFoundByTheBeginningOfTheirNames) {
    struct : IUserInterfaceSpriteSheetProvider {
        Promise<std::vector<SpriteSheet>> GetAllSpriteSheets() override {
            return Promise<std::vector<SpriteSheet>>::Resolved(
                std::vector<SpriteSheet>{{{"Icons", ""}, {{"a", ""}, {"b", ""}}},
                                         {{"MenuIcons", ""}, {{"c", ""}}},
                                         {{"Icons_Menu", ""}, {{"d", ""}}}});
        }
        Promise<SpriteSheet> GetSpriteSheet(const std::string&) override { return {}; }
        Promise<Sprite> GetSprite(const std::string&) override { return {}; }
    } sheets;
    const auto sprites =
        UserInterfaceSpriteSheetProviderExtensions::FetchSpritesWithSpriteSheetName(sheets, "Icons");
    std::string names;
    for (const Sprite& sprite : sprites.Value()) names += sprite.Name;
    EXPECT_EQ(names, "abd");
}

} // namespace
} // namespace Palvo

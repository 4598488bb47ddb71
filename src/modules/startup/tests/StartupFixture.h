#pragma once

#include "api/contracts/IApiClientLogin.h"
#include "api/tests/ApiFakes.h"
#include "engine/scene/Scene.h"
#include "engine/tools/ViewCheck.h"
#include "foundation/InstallFoundation.h"
#include "foundation/NoPushNotifications.h"
#include "foundation/contracts/GameState.h"
#include "foundation/contracts/IDeepLinkService.h"
#include "foundation/contracts/SessionSignals.h"
#include "foundation/tests/FakePreferences.h"
#include "foundation/tests/FakeTextProvider.h"
#include "foundation/tests/FakeTutorial.h"
#include "modules/startup/AuthenticationStateMachine.h"
#include "modules/startup/InstallStartup.h"
#include "modules/startup/RealAuthenticator.h"
#include "modules/startup/Screens.h"
#include "screens/connectivity/InternetConnectivityViewModel.h"
#include "screens/loading/LoadingScreenViewModel.h"
#include "screens/player/IAvatarChoice.h"
#include "screens/session/BackButton.h"
#include "screens/session/IGameResetManager.h"
#include "screens/tests/BindModuleServices.h"
#include "stores/player/ITutorialInfoService.h"
#include "stores/tests/FakeAlertIcons.h"
#include "stores/tests/FakeGreatHall.h"
#include "stores/tests/FakePlayerInventory.h"
#include "stores/tests/FakePlayerProfile.h"
#include "stores/tests/TutorialStandIns.h"
#include "ui/MainCanvases.h"
#include "ui/services/LoadingScreenService.h"
#include "ui/services/TickableCountLerpController.h"
#include "ui/services/tests/FakeBundles.h"
#include "ui/services/tests/FakeSettings.h"
#include "ui/services/tests/ServiceTest.h"
#include "ui/tests/FakeDialogService.h"
#include "ui/toolkit/ButtonLock.h"

namespace Palvo {

// The client between launch and game, on a device and with servers that tests play.
struct StartupFixture : ServiceTest {
    struct Network : FakeConnectivity {
        bool IsConnected = true;
        Promise<bool> CheckConnection() override { return Promise<bool>::Resolved(IsConnected); }
    } Net;
    struct Content : FakeBundles, IAssetBundleUpdateInfo, IAssetBundleCache {
        bool IsOld = false;
        std::string Raised;
        bool RequiresUpdates() const override { return IsOld; }
        std::vector<std::string> NeededAssetBundleNames() const override { return {"models"}; }
        Promise<int64_t> GetTotalUpdateSize() override { return Promise<int64_t>::Resolved(1'234'567); }
        Promise<Ref<IAssetBundleUpdateInfo>> GetAssetBundleUpdateInfo() override {
            return Promise<Ref<IAssetBundleUpdateInfo>>::Resolved(
                Ref<IAssetBundleUpdateInfo>(Ref<IAssetBundleUpdateInfo>(), this));
        }
        uint32_t GetAssetBundleCacheVersion(const std::string&) override { return 4; }
        void SetAssetBundleCacheVersion(const std::string& name, uint32_t version) override {
            Raised += name + std::to_string(version);
        }
    } Bundles;
    struct Resets : IGameResetManager {
        bool IsLeft = true;
        uint32_t ResetCount() const override { return IsLeft ? 0 : 3; }
        bool CanReset() const override { return IsLeft; }
        void RestartResetCounter() override {}
        void ForceReset() override { IsLeft = true; }
    } ResetManager;
    struct Lessons : ITutorialInfoService {
        uint32_t Checkpoint = 94; // the last one
        Promise<uint32_t> GetTutorialCheckpoint() override { return Promise<uint32_t>::Resolved(Checkpoint); }
        Promise<std::string> GetAssignedTutorialId() override {
            return Promise<std::string>::Resolved("first");
        }
        Promise<> UpdateCheckpoint(uint32_t) override { return {}; }
        Promise<> Setup() override { return {}; }
        void Setup(const TutorialInfo&) override {}
    } TutorialInfo;
    FakeGreatHall GreatHall;
    // The kits of all three services.
    struct Kits : IGoogleSignIn, IFacebookSignIn, IAppleSignIn {
        Promise<std::string> Proof;
        int Questions = 0;
        Promise<std::string> SignIn() override { return ++Questions, Proof; }
        Promise<> SignOut() override { return Promise<>::Resolved(); }
    } SignIns;

    struct Links : IDeepLinkService {
        std::string Waiting, Opened;
        bool HasWaitingActivation() override { return !Waiting.empty(); }
        void RunWaitingActivation() override { Opened += std::exchange(Waiting, ""); }
        void ReceiveDeepLink(const std::string& link) override { Waiting = link; }
    } DeepLinks;

    struct Avatars : IAvatarChoice {
        Promise<> Decided;
        bool IsOpen = false;
        Promise<> Begin() override { return IsOpen = true, Decided; }
        void End() override { IsOpen = false; }
    } AvatarChoice;

    FakeApplication Application;
    FakeDowntime Downtime;
    FakeJwtProvider Jwt;
    FakeRequestInfo Manifest;
    FakeAlertIcons Icons;
    FakePlayerProfile Profile;
    struct : FakePlayerInventory {
        int Requests = 0;
        Promise<> Setup() override { return ++Requests, Promise<>::Resolved(); }
        using FakePlayerInventory::Setup;
    } Inventory;
    FakeTutorial Tutorial;
    FakeSettings Settings;
    FakePreferences Preferences;
    FakeDialogService Dialogs;
    FakeTextProvider Texts;
    LoadingScreenService Loading;
    TickableCountLerpController Counts{Time};
    IApiClientLogin Login;
    Frames Loop;
    Container Services;
    Scene World{Loop};
    std::string Led; // resets, and modules that were opened

    StartupFixture();
    ~StartupFixture() override;

    template <class T> T& Get() { return Services.Resolve<T>(); }
    AuthenticationStateMachine& Machine() { return Get<AuthenticationStateMachine>(); }
    AuthenticationState Start(float seconds = 5);
    void Play(float seconds);
};

} // namespace Palvo

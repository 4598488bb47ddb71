#include "modules/startup/tests/StartupFixture.h"

namespace Palvo {

StartupFixture::StartupFixture() {
    for (const char* bundle : {"Mapping", "Models", "Sounds", "Text", "Tutorial", "Interstitials"})
        Bundles.Bundles[bundle] = FakeBundles::Loaded(bundle, {});
    const auto bind = [this]<class Contract>(Contract& instance) {
        Services.Bind<Contract>().ToInstance(instance);
    };
    bind(Loop);
    bind(Timers);
    bind(Login);
    bind.operator()<ITime>(Time);
    bind.operator()<IApplication>(Application);
    bind.operator()<IInternetConnectivityService>(Net);
    bind.operator()<IServerDowntimeService>(Downtime);
    bind.operator()<IJwtProvider>(Jwt);
    bind.operator()<IRequestInfoService>(Manifest);
    bind.operator()<IAlertIconService>(Icons);
    bind.operator()<IPlayerProfile>(Profile);
    bind.operator()<IPlayerInventory>(Inventory);
    bind.operator()<ITutorialService>(Tutorial);
    bind.operator()<ITutorialInfoService>(TutorialInfo);
    bind.operator()<IGreatHallProvider>(GreatHall);
    bind.operator()<ISettings>(Settings);
    bind.operator()<IPreferences>(Preferences);
    bind.operator()<IDialogService>(Dialogs);
    bind.operator()<ITextProvider>(Texts);
    bind.operator()<ILoadingScreenService>(Loading);
    bind.operator()<ICountLerpController>(Counts);
    bind.operator()<IAssetBundleProvider>(Bundles);
    bind.operator()<IAssetBundleCache>(Bundles);
    bind.operator()<IGameResetManager>(ResetManager);
    bind.operator()<IDeepLinkService>(DeepLinks);
    bind.operator()<IAvatarChoice>(AvatarChoice);
    bind.operator()<IGoogleSignIn>(SignIns);
    bind.operator()<IFacebookSignIn>(SignIns);
    bind.operator()<IAppleSignIn>(SignIns);
    Services.Bind<ITutorialProvider>().To<FinishedTutorialProvider>();
    Services.Bind<IPushNotificationService>().To<NoPushNotifications>();
    Services.BindSelf<ButtonLock>();
    BindModuleServices(Services);
    Services.BindSelf<AndroidBackButtonExitAppViewModel>();
    Services.Bind<MainUIViewModel>().ToMethod<MainUIViewModel>(AddedTo<MainUIViewModel>(World.Add("Main")));
    Services.Bind<LoadingScreenViewModel>().ToMethod<LoadingScreenViewModel>(
        AddedTo<LoadingScreenViewModel>(World.Add("LoadingScreen")));
    InstallGameSignals(Services);
    InstallStartup(Services, World);
    Services.Resolve<GameStateSignal>().Subscribe(nullptr,
                                                  [this](GameState state) { Led += ToString(state); });
    Services.Resolve<ResetSignal>().Subscribe(nullptr, [this] { Led += "reset"; });
    Services.Resolve<PlannedResetSignal>().Subscribe(nullptr, [this] { Led += "planned reset"; });
}

StartupFixture::~StartupFixture() { World.Clear(); }

AuthenticationState StartupFixture::Start(float seconds) {
    Get<RealAuthenticator>();
    Machine().Object().SetActive(true);
    Machine().SetToInit();
    Play(seconds);
    return Machine().CurrentState();
}

void StartupFixture::Play(float seconds) {
    for (int frames = int(seconds * 10 + 0.5f); frames > 0; --frames) {
        Pass(0.1f);
        Counts.Tick();
        Loop.Advance(0.1f);
    }
}

} // namespace Palvo

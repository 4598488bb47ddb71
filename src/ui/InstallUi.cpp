#include "ui/InstallUi.h"
#include "ui/ErrorNotices.h"

#include "core/Container.h"
#include "engine/contracts/ISystemInfo.h"
#include "engine/scene/Scene.h"
#include "engine/sound/OpenAlAudio.h"
#include "foundation/contracts/IApplicationFocusHandler.h"
#include "ui/dialogs/AlertViewController.h"
#include "ui/dialogs/BindingDialogService.h"
#include "ui/dialogs/DialogServiceUIViewModel.h"
#include "ui/dialogs/DisplayNextAlertSignal.h"
#include "ui/overlays/WorldOverlayLayer.h"
#include "ui/overlays/WorldOverlays.h"
#include "ui/services/AssetBundleInterstitialProvider.h"
#include "ui/services/AssetBundleSoundProvider.h"
#include "ui/services/AssetBundleTextProvider.h"
#include "ui/services/BannerService.h"
#include "ui/services/InternetConnectivityService.h"
#include "ui/services/LoadingScreenService.h"
#include "ui/services/MatchmakingInterstitialService.h"
#include "ui/services/NotificationServiceBridge.h"
#include "ui/services/SoundService.h"
#include "ui/services/TickableCountLerpController.h"
#include "ui/sprites/InstallSprites.h"
#include "ui/toolkit/InstallToolkit.h"

namespace Palvo {
namespace {

// On a desktop the music goes on. A phone stops the game, but not its sound.
class SoundOfPhones final : public IApplicationFocusHandler {
public:
    SoundOfPhones(OpenAlAudio& audio, ISystemInfo& system) : _audio(audio), _system(system) {}

    void OnGainedFocus() override { _audio.SetPaused(false); }
    void OnLostFocus() override { _audio.SetPaused(_system.DeviceType() == DeviceType::Handheld); }

private:
    OpenAlAudio& _audio;
    ISystemInfo& _system;
};

} // namespace

void InstallUi(Container& container) {
    container.BindEach<DisplayNextAlertSignal, ErrorNotices>();
    container.Bind<ISoundProvider>().To<AssetBundleSoundProvider>();
    container.Bind<ITextProvider>().To<AssetBundleTextProvider>();
    container.Bind<ILoadingScreenService>().To<LoadingScreenService>();
    container.Bind<IInternetConnectivityService, ITickable>().To<InternetConnectivityService>();
    container.Bind<INotificationService, IInitializable>().To<NotificationServiceBridge>();
    container.Bind<IInterstitialProvider>().To<AssetBundleInterstitialProvider>();
    container.Bind<IInterstitialService>().To<MatchmakingInterstitialService>();
    container.Bind<IBannerService>().To<BannerService>();
    container.Bind<IInitializable>().To<AssetBundleSoundProvider>();
    container.Bind<IInitializable>().To<SoundService>();
    container.Bind<ICountLerpController, ITickable>().To<TickableCountLerpController>();
    container.Bind<ISoundService, ITickable, IDisposable>().To<SoundService>();
    container.Bind<IAudio, ITickable, OpenAlAudio>().To<OpenAlAudio>();
    container.Bind<IApplicationFocusHandler>().To<SoundOfPhones>();

    container.Bind<IDialogService, ITickable>().To<BindingDialogService>();
    container.Bind<DialogServiceUIViewModel>().ToMethod<DialogServiceUIViewModel>([](const Container& from) {
        return AddedTo<DialogServiceUIViewModel>(from.Resolve<Scene>().Add("DialogCanvas"))(from);
    });
    container.BindSelf<AlertViewController>().Eager();
    container.BindSelf<CharacterDialogTextAnimator::Needs>();
    container.BindSelf<CharacterTextViewModel>().OnlyFor<DialogServiceUIViewModel>();
    container.BindSelf<WorldOverlays>();
    container.BindSelf<WorldOverlayLayer>().Eager();
    InstallSprites(container);
    InstallToolkit(container);
}

} // namespace Palvo

#include "modules/base/data/SkinPreviewService.h"

#include "api/records/base/BaseInfo.h"
#include "api/records/base/ParcelBuilding.h"
#include "api/records/map/MapEntity.h"
#include "core/Errors.h"
#include "core/PromiseTimer.h"
#include "foundation/AttributionEvents.h"
#include "foundation/contracts/GameState.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/contracts/IBaseBuildingController.h"
#include "modules/base/contracts/IBaseViewer.h"
#include "stores/base/BaseInfoOf.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/IBaseProvider.h"
#include "stores/base/IPlayerBaseInfoProvider.h"
#include "stores/base/ISkinProvider.h"
#include "ui/contracts/ILoadingScreenService.h"

#include <algorithm>

namespace Palvo {
namespace {

const char* const loadingScreen = "SkinPreviewService.SetSkin";
const char* const oneAtATime = "Cannot SetSkin more than once at the same time!";
constexpr float secondsToSettle = 3;

} // namespace

SkinPreviewService::SkinPreviewService(const Needs& needs) : _needs(needs) {
    needs.SkinProvider.OnCurrentAppliedSkinChanged.Subscribe(this, &SkinPreviewService::Wear);
    // The base may have been loaded before the server heard of its skin.
    needs.BaseViewStateSignal.Subscribe(this, [this](BaseViewState state) {
        if (state != BaseViewState::PlayerBaseView) return;
        _needs.SkinProvider.GetCurrentAppliedSkin().Then(this, [this](BuildingSkinEnum skin) {
            if (!IsWornAtHome(skin)) _needs.SkinProvider.Setup(); // and its answer puts it on
        });
    });
    // A link may lead away from a preview.
    needs.GameStateSignal.Subscribe(this, [this](GameState) { _isPreviewing = false; });
    needs.SetSkinPreviewSignal.Subscribe(this, &SkinPreviewService::OnSetSkinPreviewSignal);
}

bool SkinPreviewService::IsWornAtHome(BuildingSkinEnum skin) const {
    const bool isHome =
        _needs.GameStateSignal.CurrentState() == GameState::BaseView && _needs.BaseProvider.ShowsOwnBase();
    return !isHome || _isPreviewing ||
           std::ranges::all_of(_needs.BaseViewer->BaseBuildingControllers(), [skin](auto* shown) {
               const Ref<ParcelBuilding> building = shown->ParcelBuilding();
               return !building || building->ParcelBuildingSkin == skin;
           });
}

// The skins are asked for anew after every purchase. Who chooses another one meanwhile, or takes back this
// one, gets it in turn.
void SkinPreviewService::Wear(BuildingSkinEnum skin) {
    if (_isSettingSkin || IsWornAtHome(skin)) return;
    SetSkin(skin)
        .Then(this, [this] { return _needs.SkinProvider.GetCurrentAppliedSkin(); })
        .Then(this, [this](BuildingSkinEnum wanted) { Wear(wanted); });
}

void SkinPreviewService::SetSkinToPreview(BuildingSkinEnum skin) {
    if (skin == _skinToPreview) return;
    _skinToPreview = skin;
    OnSkinToPreviewChanged.Raise(skin);
}

Promise<> SkinPreviewService::SetSkin(BuildingSkinEnum skin) {
    if (_isSettingSkin) return Promise<>::Rejected(Error(oneAtATime));
    _isSettingSkin = true;
    _needs.LoadingScreenService.Create(loadingScreen);
    const auto report = [this](float progress) {
        _needs.LoadingScreenService.ReportProgress(loadingScreen, progress);
    };
    const Promise<> platform =
        Promise<>::Resolved().Then(this, [this, skin] { return _needs.Platform->SetupPlatform(skin); });
    platform.Progress(this, [report](float progress) { report(0.5f * progress); });
    return platform
        .Then(this,
              [this, skin, report] {
                  const std::vector<IBaseBuildingController*> shown =
                      _needs.BaseViewer->BaseBuildingControllers();
                  for (size_t i = 0; i < shown.size(); ++i) {
                      shown[i]->ParcelBuilding()->ParcelBuildingSkin = skin;
                      shown[i]->UpdateModel();
                      report(0.5f + 0.45f * float(i + 1) / float(shown.size()));
                  }
                  _needs.Background->SetupBackgroundImage();
                  return _needs.Timers.Wait(this, secondsToSettle);
              })
        .Finally(this, [this, report] {
            _isSettingSkin = false;
            report(1);
        });
}

// A preview

void SkinPreviewService::DeclareBase(bool isPlayers) {
    if (const Ref<IBase> base = _needs.BaseProvider.LoadedBase()) base->IsPlayers = isPlayers;
    if (const Ref<BaseInfo> info = _needs.BaseProvider.LoadedBaseInfo()) info->IsPlayers = isPlayers;
}

Promise<> SkinPreviewService::PreviewSkin() {
    _isPreviewing = true;
    DeclareBase(false); // nothing can be changed while the base is only tried on
    _needs.BaseViewStateSignal.Fire(BaseViewState::PreviewSkin);
    const Promise<> dressed = SetSkin(_skinToPreview);
    if (_skinToPreview != BuildingSkinEnum::SkyIsland)
        AttributionEvents::Log("SkinPreviewed." + ToString(_skinToPreview));
    return dressed.Catch(this, [this](const std::exception_ptr& error) {
        return StopPreviewing().Catch(this, [](const std::exception&) {}).Then(this, [error] {
            std::rethrow_exception(error);
        });
    });
}

Promise<> SkinPreviewService::StopPreviewing() {
    if (!_isPreviewing) return Promise<>::Rejected(Error("Not currently previewing"));
    switch (_stopPreviewIntent) {
    case SetSkinPreviewStopPreviewIntent::CardDealerShop:
        _needs.CardDealerEntryIntentSignal.Fire(CardDealerEntryIntentEnum::GoToBaseSkinShop);
        _needs.GameStateSignal.Fire(GameState::CardDealerView);
        break;
    case SetSkinPreviewStopPreviewIntent::MatchmakingInterstitial:
        _needs.BaseViewStateSignal.Fire(BaseViewState::MatchmakingInterstitial);
        break;
    default:
        // It goes on, and can be stopped once the base is dressed.
        if (_isSettingSkin) return Promise<>::Rejected(Error(oneAtATime));
        DeclareBase(true);
        if (const Ref<BaseInfo> info = _needs.BaseProvider.LoadedBaseInfo())
            info->EntryIntent = EntryIntentEnum::PlayerBaseView;
        return _needs.SkinProvider.GetCurrentAppliedSkin().Then(this, [this](BuildingSkinEnum skin) {
            return SetSkin(skin).Finally(this, [this] { _isPreviewing = false; });
        });
    }
    _isPreviewing = false;
    return Promise<>::Resolved();
}

// The way to a preview

void SkinPreviewService::OnSetSkinPreviewSignal(BuildingSkinEnum buildingSkin,
                                                SetSkinPreviewStopPreviewIntent intent) {
    _stopPreviewIntent = intent;
    SetSkinToPreview(buildingSkin);
    if (_needs.GameStateSignal.CurrentState() == GameState::BaseView)
        ReloadBase();
    else
        EnterBaseView();
}

void SkinPreviewService::ReloadBase() {
    AnnounceBase(false)
        .Then(this,
              [this] {
                  _needs.BaseViewStateSignal.Fire(BaseViewState::None);
                  _needs.BaseViewer->Deinitialize();
                  return NextFrame();
              })
        .Then(this, [this] {
            // It is loaded with all that belongs to it once the preview is over.
            if (const Ref<BaseInfo> info = _needs.BaseProvider.LoadedBaseInfo()) info->IsPlayers = true;
            _needs.BaseViewStateSignal.Fire(BaseViewState::Init);
        });
}

void SkinPreviewService::EnterBaseView() {
    NextFrame().Then(this, [this] { return AnnounceBase(true); }).Then(this, [this] {
        _needs.GameStateSignal.Fire(GameState::BaseView);
    });
}

Promise<> SkinPreviewService::AnnounceBase(bool isPlayers) {
    return _needs.PlayerBaseInfoProvider.GetBaseSummary().Then(
        this, [this, isPlayers, here = _needs.GameStateSignal.Here()](const Ref<MapEntitySummary>& summary) {
            if (here.IsLeft()) return Promise<>(); // there is nobody to show it to
            return NextFrame().Then(this, [this, isPlayers, summary] {
                const Ref<BaseInfo> info = BaseInfoOf(*summary, EntryIntentEnum::SkinPreview);
                info->IsPlayers = isPlayers;
                _needs.BaseInfoSignal.Fire(info);
            });
        });
}

Promise<> SkinPreviewService::NextFrame() {
    return _needs.Timers.Until(this, [] { return true; });
}

} // namespace Palvo

#include "modules/base/scouting/MatchmakingInterstitialViewModel.h"

#include "core/Log.h"
#include "core/Numbers.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/overlays/WorldButtonViewModel.h"
#include "modules/contracts/SetSkinPreviewSignal.h"
#include "ui/contracts/IInterstitialService.h"

namespace Palvo {

void MatchmakingInterstitialViewModel::SetInterstitial(const Ref<InterstitialInfo>& interstitial) {
    _interstitial = interstitial;
    SetInterstitialImage(QString::fromStdString(interstitial->InterstitialImage.Source));
}

std::string MatchmakingInterstitialViewModel::PictureName() {
    return _interstitial ? _interstitial->InterstitialImage.Name : std::string();
}

void MatchmakingInterstitialViewModel::OnInterstitialClicked() {
    if (!_interstitial) return;
    Log::Event("Interstitial.Clicked.(" + PictureName() + ")", "Analytics");
    if (_interstitial->Intent == InterstitialIntent::PreviewSkin) HandlePreviewSkinIntent();
    if (_interstitial->Intent == InterstitialIntent::GoToShop)
        _baseViewStateSignal.Fire(BaseViewState::InAppPurchaseShop);
}

void MatchmakingInterstitialViewModel::HandlePreviewSkinIntent() {
    int32_t skin = 0;
    if (_interstitial->Args.empty() || !TryParseNumber(_interstitial->Args[0], skin)) return;
    _setSkinPreviewSignal.Fire(BuildingSkinEnum(skin),
                               SetSkinPreviewStopPreviewIntent::MatchmakingInterstitial);
}

void MatchmakingInterstitialViewModel::OnWorldButtonPressed() { _worldButton->OnWorldButtonPressed(); }

} // namespace Palvo

#include "moc_MatchmakingInterstitialViewModel.cpp"

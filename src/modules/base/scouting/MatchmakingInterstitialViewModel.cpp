#include "modules/base/scouting/MatchmakingInterstitialViewModel.h"

#include "core/Log.h"
#include "core/Numbers.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/overlays/WorldButtonViewModel.h"
#include "stores/base/SetSkinPreviewSignal.h"
#include "ui/contracts/IInterstitialService.h"

namespace Palvo {

void MatchmakingInterstitialViewModel::SetInterstitial(const Ref<InterstitialInfo>& interstitial) {
    _interstitial = interstitial;
    SetInterstitialImage(QString::fromStdString(interstitial->InterstitialImage.Source));
    int32_t skin = -1;
    if (interstitial->Intent == InterstitialIntent::PreviewSkin && !interstitial->Args.empty())
        TryParseNumber(interstitial->Args[0], skin);
    SetSkin(skin);
}

std::string MatchmakingInterstitialViewModel::PictureName() {
    return _interstitial ? _interstitial->InterstitialImage.Name : std::string();
}

void MatchmakingInterstitialViewModel::OnInterstitialClicked() {
    if (!_interstitial) return;
    Log::Event("Interstitial.Clicked.(" + PictureName() + ")", "Analytics");
    if (GetSkin() >= 0)
        _setSkinPreviewSignal.Fire(BuildingSkinEnum(GetSkin()),
                                   SetSkinPreviewStopPreviewIntent::MatchmakingInterstitial);
    if (_interstitial->Intent == InterstitialIntent::GoToShop)
        _baseViewStateSignal.Fire(BaseViewState::InAppPurchaseShop);
}

void MatchmakingInterstitialViewModel::OnWorldButtonPressed() { _worldButton->OnWorldButtonPressed(); }

} // namespace Palvo

#include "moc_MatchmakingInterstitialViewModel.cpp"

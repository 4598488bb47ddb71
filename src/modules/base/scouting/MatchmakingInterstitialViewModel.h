#pragma once

#include "core/Container.h"
#include "core/Ref.h"
#include "engine/views/ViewModel.h"
#include "modules/base/contracts/IMatchmakingInterstitial.h"

namespace Palvo {

class BaseViewStateSignal;
class WorldButtonViewModel;
struct InterstitialInfo;
struct SetSkinPreviewSignal;

// A picture between two searches for opponents. A tap on it may lead to what it shows.
class MatchmakingInterstitialViewModel final : public ViewModel, public IMatchmakingInterstitial {
    Q_OBJECT
    QUIET_PROPERTY(QString, InterstitialImage)
    QUIET_PROPERTY(int, Skin, -1) // that it advertises, if it is one
public:
    MatchmakingInterstitialViewModel(SetSkinPreviewSignal& setSkinPreviewSignal,
                                     BaseViewStateSignal& baseViewStateSignal,
                                     Lazy<WorldButtonViewModel> worldButton)
        : _setSkinPreviewSignal(setSkinPreviewSignal), _baseViewStateSignal(baseViewStateSignal),
          _worldButton(std::move(worldButton)) {}

    void SetInterstitial(const Ref<InterstitialInfo>& interstitial);
    std::string PictureName() override;

    Q_INVOKABLE void OnInterstitialClicked();
    Q_INVOKABLE void OnWorldButtonPressed();

private:
    SetSkinPreviewSignal& _setSkinPreviewSignal;
    BaseViewStateSignal& _baseViewStateSignal;
    Lazy<WorldButtonViewModel> _worldButton;
    Ref<InterstitialInfo> _interstitial;
};

} // namespace Palvo

#pragma once

#include "core/Container.h"
#include "core/Enumeration.h"
#include "ui/AlertIconViewModel.h"

#include <vector>

namespace Palvo {

class BaseViewStateSignal;
class ButtonLock;
class IInterstitialService;
class IMatchmakingInterstitial;
class Travel;

ENUMERATION(WorldButtonReturnOverride, None = 0, Inbox = 1)

// The button that leads from the base back to the map.
class WorldButtonViewModel final : public ViewModel {
    Q_OBJECT
    OWN_PROPERTY(bool, AlertIconActive, false)
    Q_PROPERTY(Palvo::AlertIconViewModel* AlertIcon READ AlertIconForView CONSTANT)
public:
    using IconFactory = Factory<AlertIconViewModel, std::vector<AlertTypeEnum>>;
    WorldButtonViewModel(IInterstitialService& interstitialService, Travel& travel,
                         BaseViewStateSignal& baseViewStateSignal,
                         const IconFactory& alertIconViewModelFactory,
                         IMatchmakingInterstitial& matchmakingInterstitial, ButtonLock& buttonLock);

    // Where the map opens after the next press.
    WorldButtonReturnOverride OverrideExitIntent = WorldButtonReturnOverride::None;
    AlertIconViewModel& WorldButtonAlertIcon() { return *_worldButtonAlertIcon; }

    Q_INVOKABLE void OnWorldButtonPressed();

private:
    AlertIconViewModel* AlertIconForView() const { return _worldButtonAlertIcon.get(); }

    IInterstitialService& _interstitialService;
    Travel& _travel;
    BaseViewStateSignal& _baseViewStateSignal;
    IMatchmakingInterstitial& _matchmakingInterstitial;
    ButtonLock& _buttonLock;
    Owned<AlertIconViewModel> _worldButtonAlertIcon;
};

} // namespace Palvo

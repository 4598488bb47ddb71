#pragma once

#include "core/Container.h"
#include "ui/AlertIconViewModel.h"

namespace Palvo {

class MappingStateSignal;

// The battle button: it opens the search for opponents.
class NearbyButtonViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(bool, NearbyButtonActive, true)
    Q_PROPERTY(Palvo::AlertIconViewModel* AlertIcon READ AlertIconForView CONSTANT)
public:
    NearbyButtonViewModel(MappingStateSignal& mappingStateSignal,
                          const Factory<AlertIconViewModel, std::vector<AlertTypeEnum>>& alertIcons);

    // Only guides light this badge, to point at the button.
    AlertIconViewModel& BattleButtonAlertIcon();
    Q_INVOKABLE void OnNearbyButtonPressed();

private:
    AlertIconViewModel* AlertIconForView() const { return _alertIcon.get(); }

    MappingStateSignal& _mappingStateSignal;
    Owned<AlertIconViewModel> _alertIcon;
};

} // namespace Palvo

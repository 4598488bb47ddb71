#pragma once

#include "core/Container.h"
#include "ui/AlertIconViewModel.h"

namespace Palvo {

class IPlayerBaseInfoProvider;
class Travel;

// Leads from the map into the player's base, once there is one. Its badge gathers the base's news.
class BaseViewButtonViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(bool, BaseButtonActive, false)
    Q_PROPERTY(Palvo::AlertIconViewModel* AlertIcon READ AlertIconForView CONSTANT)
public:
    BaseViewButtonViewModel(Travel& travel,
                            const Factory<AlertIconViewModel, std::vector<AlertTypeEnum>>& alertIcons,
                            IPlayerBaseInfoProvider& playerBaseInfoProvider);

    AlertIconViewModel& BaseViewButtonAlertIcon() { return *_alertIcon; }
    Q_INVOKABLE void OnBaseButtonPressed();

private:
    AlertIconViewModel* AlertIconForView() const { return _alertIcon.get(); }

    Travel& _travel;
    Owned<AlertIconViewModel> _alertIcon;
};

} // namespace Palvo

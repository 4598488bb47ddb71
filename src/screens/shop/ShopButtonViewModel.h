#pragma once

#include "core/Container.h"
#include "ui/AlertIconViewModel.h"

namespace Palvo {

class Navigator;

// Opens the shop of whatever module is on. Its badge tells of new deals.
class ShopButtonViewModel final : public ViewModel {
    Q_OBJECT
    Q_PROPERTY(Palvo::AlertIconViewModel* AlertIcon READ AlertIconForView CONSTANT)
public:
    ShopButtonViewModel(Navigator& navigator,
                        const Factory<AlertIconViewModel, std::vector<AlertTypeEnum>>& alertIcons,
                        IAlertIconService& alertIconService);

    AlertIconViewModel& ShopButtonAlertIcon() { return *_alertIcon; }
    Q_INVOKABLE void OnShopButtonPressed();

private:
    AlertIconViewModel* AlertIconForView() const { return _alertIcon.get(); }

    Navigator& _navigator;
    IAlertIconService& _alertIconService;
    Owned<AlertIconViewModel> _alertIcon;
};

} // namespace Palvo

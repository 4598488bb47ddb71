#pragma once

#include "core/Container.h"
#include "modules/base/overlays/bubbles/BuildingBubbleViewModel.h"
#include "ui/AlertIconViewModel.h"
#include "ui/overlays/WorldOverlays.h"

#include <vector>

namespace Palvo {

// Lets tutorials and guides point at a building. Until one does, there is nothing to show.
class AlertIconWorldSpaceViewModel final : public WorldOverlayViewModel {
    Q_OBJECT
    Q_PROPERTY(Palvo::AlertIconViewModel* AlertIcon READ AlertIconForView CONSTANT)
    Q_PROPERTY(Palvo::BuildingBubbleViewModel* Bubble READ Bubble CONSTANT) // of the same building, if any
public:
    using IconFactory = Factory<Palvo::AlertIconViewModel, std::vector<AlertTypeEnum>>;
    AlertIconWorldSpaceViewModel(std::vector<AlertTypeEnum> alertTypes, IconFactory alertIconFactory,
                                 WorldOverlays& overlays);

    Palvo::AlertIconViewModel& AlertIconViewModel();

protected:
    void OnEnable() override;

private:
    Palvo::AlertIconViewModel* AlertIconForView() const { return _alertIconViewModel.get(); }
    BuildingBubbleViewModel* Bubble() const;

    const std::vector<AlertTypeEnum> _alertTypeEnums;
    const IconFactory _alertIconViewModelFactory;
    Owned<Palvo::AlertIconViewModel> _alertIconViewModel;
};

} // namespace Palvo

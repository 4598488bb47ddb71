#include "modules/base/overlays/AlertIconWorldSpaceViewModel.h"

#include "engine/scene/SceneObject.h"

namespace Palvo {

AlertIconWorldSpaceViewModel::AlertIconWorldSpaceViewModel(std::vector<AlertTypeEnum> alertTypes,
                                                           IconFactory alertIconFactory,
                                                           WorldOverlays& overlays)
    : WorldOverlayViewModel(overlays), _alertTypeEnums(std::move(alertTypes)),
      _alertIconViewModelFactory(std::move(alertIconFactory)) {}

Palvo::AlertIconViewModel& AlertIconWorldSpaceViewModel::AlertIconViewModel() {
    if (!_alertIconViewModel) {
        _alertIconViewModel = _alertIconViewModelFactory.Create(_alertTypeEnums);
        if (IsActiveAndEnabled()) OnEnable();
    }
    return *_alertIconViewModel;
}

BuildingBubbleViewModel* AlertIconWorldSpaceViewModel::Bubble() const {
    const SceneObject* building = Object().Parent();
    return building ? building->FindBelow<BuildingBubbleViewModel>(Including::Inactive) : nullptr;
}

void AlertIconWorldSpaceViewModel::OnEnable() {
    if (_alertIconViewModel) WorldOverlayViewModel::OnEnable();
}

} // namespace Palvo

#include "moc_AlertIconWorldSpaceViewModel.cpp"

#pragma once

#include "core/Container.h"
#include "ui/AlertIconViewModel.h"

namespace Palvo {

// The badge of a button that has no alerts of its own: tutorials light it to point at the button.
inline Owned<AlertIconViewModel>
MakeTutorialArrow(const Factory<AlertIconViewModel, std::vector<AlertTypeEnum>>& icons) {
    Owned<AlertIconViewModel> arrow = icons.Create({});
    arrow->SetShowArrow(true);
    return arrow;
}

} // namespace Palvo

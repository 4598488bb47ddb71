#pragma once

#include "engine/views/ViewModel.h"

namespace Palvo {

class ITutorialService;

// A page to which tutorials lead. Meanwhile the player cannot go anywhere else from it.
class GuidedViewModel : public ViewModel {
    Q_OBJECT
    COMPUTED(bool, IsGuided)
protected:
    explicit GuidedViewModel(ITutorialService& guide);

private:
    ITutorialService& _guide;
};

} // namespace Palvo

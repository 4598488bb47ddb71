#pragma once

#include "modules/base/contracts/BaseViewSignals.h"
#include "screens/TutorialSteps.h"
#include "ui/MainCanvases.h"

namespace Palvo {

// Some of the steps that tutorials take in the base view.
using BaseTutorial = TutorialSteps<BaseViewState>;

} // namespace Palvo

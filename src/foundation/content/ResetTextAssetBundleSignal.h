#pragma once

#include "core/Signal.h"

namespace Palvo {

struct ResetTextAssetBundleSignal : Signal<> {}; // load the text bundle again

} // namespace Palvo

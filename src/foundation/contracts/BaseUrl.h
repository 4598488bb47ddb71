#pragma once

#include "core/Enumeration.h"

namespace Palvo {

// The kinds of server address that the manifest names.
ENUMERATION(BaseUrl, Universe = 0, Auth = 1, Leaderboard = 2, Lumora = 3)

} // namespace Palvo

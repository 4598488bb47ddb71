#pragma once

#include "engine/contracts/Sprite.h"

namespace Palvo {

struct Asset;

// A picture from a bundle. Its source holds the whole picture, so a view can show it without knowing of
// bundles.
Sprite SpriteOf(const Asset& asset);

} // namespace Palvo

#pragma once

namespace Palvo {

class Container;

// The providers of ui/contracts/SpriteProviders.h, all of which read content/sprites/tables.json.
void InstallSprites(Container& container);

} // namespace Palvo

#pragma once

namespace Palvo {

class Container;

// What all scenes share: the models, and the objects that are made of them.
void InstallWorld(Container& container);

} // namespace Palvo

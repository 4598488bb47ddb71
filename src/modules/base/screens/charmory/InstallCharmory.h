#pragma once

namespace Palvo {

class Container;

void InstallCharmory(Container& container);

} // namespace Palvo

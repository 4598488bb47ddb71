#pragma once

namespace Palvo {

class Container;

void InstallShop(Container& container);

} // namespace Palvo

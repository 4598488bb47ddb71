#pragma once

namespace Palvo {

class Container;

void InstallShopStores(Container& container);

} // namespace Palvo

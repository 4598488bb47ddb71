#pragma once

namespace Palvo {

class Container;

void InstallOutposts(Container& container);

} // namespace Palvo

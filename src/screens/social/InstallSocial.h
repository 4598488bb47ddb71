#pragma once

namespace Palvo {

class Container;

void InstallSocial(Container& container);

} // namespace Palvo

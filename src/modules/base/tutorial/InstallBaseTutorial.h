#pragma once

namespace Palvo {

class Container;

void InstallBaseTutorial(Container& container);

} // namespace Palvo

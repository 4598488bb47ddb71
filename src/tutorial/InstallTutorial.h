#pragma once

namespace Palvo {

class Container;

// A game without tutorials, until somebody binds one.
void InstallTutorial(Container& container);

} // namespace Palvo

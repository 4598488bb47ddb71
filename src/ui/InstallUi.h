#pragma once

namespace Palvo {

class Container;

// The services of the user interface: texts, sounds, dialogs, notifications, banners, loading screens.
void InstallUi(Container& container);

} // namespace Palvo

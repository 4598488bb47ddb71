#pragma once

namespace Palvo {

class Container;

// Selecting, moving and placing the buildings of the base view, and the screens for it.
void InstallBaseEditing(Container& container);

} // namespace Palvo

#pragma once

#include "engine/views/ViewModel.h"

namespace Palvo {

class Container;
class Scene;

// Every view of the toolkit in every state, for those who build screens: `client --gallery`.
class GalleryViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, Page, 0)
};

// Shows it in place of the game. The texts are the client's own copy, so it needs no server.
void ShowGallery(Container& container, Scene& scene);

} // namespace Palvo

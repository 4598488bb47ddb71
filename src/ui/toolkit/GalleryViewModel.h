#pragma once

#include "core/Owned.h"
#include "engine/views/ViewModel.h"

#include <QVariantList>

namespace Palvo {

class Container;
class Scene;

// A part that a single screen has, with an example of its content.
struct GalleryPiece {
    Owned<ViewModel> Example;
};

// Every view of the toolkit in every state, for those who build screens: `client --gallery`.
class GalleryViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, Page, 0)
    QUIET_PROPERTY(QVariantList, Pieces) // see GalleryPiece
};

// Shows it in place of the game. The texts are the client's own copy, so it needs no server.
void ShowGallery(Container& container, Scene& scene);

} // namespace Palvo

#include "ui/overlays/WorldOverlays.h"

#include "engine/scene/SceneObject.h"

namespace Palvo {

void WorldOverlays::Show(ViewModel& viewModel, SceneObject& anchor) {
    Hide(viewModel);
    _shown.push_back({&viewModel, anchor});
    ++_revision;
}

void WorldOverlays::Hide(ViewModel& viewModel) {
    if (std::erase_if(_shown, [&](const Overlay& one) { return one.ViewModel == &viewModel; })) ++_revision;
}

} // namespace Palvo

#include "moc_WorldOverlays.cpp"

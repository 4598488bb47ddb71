#include "engine/render/MeshRenderer.h"

#include "engine/render/VisualSet.h"

namespace Palvo {

MeshRenderer::MeshRenderer(std::shared_ptr<const Mesh> mesh, VisualSet& visuals)
    : _visuals(visuals), _mesh(std::move(mesh)) {
    // Whoever draws them knows renderers by their addresses, and one may be made in the same frame where
    // another one was: its revisions must be others.
    static unsigned last = 0;
    _revision = last += 1024;
}

void MeshRenderer::OnEnable() { _visuals.Enter(*this); }

void MeshRenderer::OnDisable() { _visuals.Leave(*this); }

} // namespace Palvo

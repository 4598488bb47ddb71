#include "engine/render/MeshRenderer.h"

#include "engine/render/VisualSet.h"

namespace Palvo {

MeshRenderer::MeshRenderer(std::shared_ptr<const Mesh> mesh, VisualSet& visuals)
    : _visuals(visuals), _mesh(std::move(mesh)) {}

void MeshRenderer::OnEnable() { _visuals.Enter(*this); }

void MeshRenderer::OnDisable() { _visuals.Leave(*this); }

} // namespace Palvo

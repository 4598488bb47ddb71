#include "engine/render/InstanceRenderer.h"

#include "engine/render/VisualSet.h"

namespace Palvo {

void InstanceRenderer::NoteChange() { _visuals.Change(*this); }

void InstanceRenderer::OnEnable() { _visuals.Enter(*this); }

void InstanceRenderer::OnDisable() { _visuals.Leave(*this); }

} // namespace Palvo

#pragma once

#include "engine/models/Mesh.h"
#include "protocol/enumerations/Buildings.h"

#include <memory>

namespace Palvo {

class IModels;

// The land that a base stands on, in two meshes because the ground need not cast shadows.
struct Land {
    static constexpr int Cells = 32; // along each side

    std::shared_ptr<const Mesh> Ground; // the platform, its pattern of cells, and the small things on it
    std::shared_ptr<const Mesh> Nature; // what stands around them

    static Land Build(IModels& models, BuildingSkinEnum skin);
};

} // namespace Palvo

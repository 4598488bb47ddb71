#pragma once

#include "engine/models/Mesh.h"
#include "protocol/enumerations/Buildings.h"

#include <memory>

namespace Palvo {

class IModels;

// The land that a base stands on, in two meshes because the ground need not cast shadows.
struct Land {
    static constexpr int Cells = 32; // along each side

    std::shared_ptr<const Mesh> Ground; // the platform and its pattern of cells
    std::shared_ptr<const Mesh> Nature; // what grows on and around them

    static Land Build(IModels& models, BuildingSkinEnum skin);
};

} // namespace Palvo

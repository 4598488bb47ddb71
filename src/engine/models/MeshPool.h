#pragma once

#include "engine/models/Mesh.h"

#include <memory>
#include <vector>

namespace Palvo {

// Meshes that are alike become one, such as the legs of a troop or houses from afar: all that share one are
// drawn in one go. It holds none that nobody else does.
class MeshPool {
public:
    std::shared_ptr<const Mesh> Share(Mesh mesh);

private:
    std::vector<std::weak_ptr<const Mesh>> _meshes;
};

} // namespace Palvo

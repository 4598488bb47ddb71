#pragma once

#include "engine/models/Mesh.h"

#include <map>
#include <memory>

namespace Palvo {

// A mesh with far fewer corners: those that lie close together have become one.
Mesh Coarsened(const Mesh& mesh);

// What models look like where nobody sees more. Things of one kind share theirs.
class ModelsFromAfar {
public:
    const std::shared_ptr<const Mesh>& Of(const std::shared_ptr<const Mesh>& model);

private:
    std::map<std::shared_ptr<const Mesh>, std::shared_ptr<const Mesh>> _coarse;
};

} // namespace Palvo

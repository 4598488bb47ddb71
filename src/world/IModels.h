#pragma once

#include "core/Color.h"
#include "core/Promise.h"
#include "engine/models/ModelRecipe.h"
#include "protocol/enumerations/Buildings.h"

#include <memory>
#include <string>

namespace Palvo {

// The side of one cell of a base, in units of the scene. Recipes measure in cells.
constexpr float CellSize = 6.666563f;

// The models of the content, in units of the scene. Recipes look back at the player, and what stands in a
// scene looks forward: so they are turned by half. Everybody who shows the same model shares its mesh.
class IModels {
public:
    virtual ~IModels() = default;
    virtual Promise<> Load() = 0; // resolved once they are there; before, there are none
    // Loads them and builds a large one beside the frames, so that it can be shown at once. Only the renderer
    // reads its corners.
    virtual Promise<> Prepare(const std::string& recipe) = 0;
    // None if the content has no such model.
    virtual std::shared_ptr<const Mesh> Get(const std::string& recipe, int level = 1,
                                            BuildingSkinEnum skin = {}) = 0;
    // The whole of it as it looks where nobody makes out more than its large parts.
    virtual std::shared_ptr<const Mesh> GetFromAfar(const std::string& recipe, int level,
                                                    BuildingSkinEnum skin) = 0;
    // One node of the model around its pivot, or without a name its body. None if nothing belongs to it.
    virtual std::shared_ptr<const Mesh> GetNode(const std::string& recipe, const std::string& node, int level,
                                                BuildingSkinEnum skin) = 0;
    virtual const ModelRecipe* Recipe(const std::string& recipe) = 0;
    // A colour of a skin's palette; white if it has none of this name.
    virtual Color ColorOf(const std::string& name, BuildingSkinEnum skin = {}) = 0;
};

} // namespace Palvo

#pragma once

#include "core/OrderedMap.h"
#include "engine/models/ModelRecipe.h"

#include <stdexcept>
#include <string>

namespace Palvo {

struct ModelError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Every model of a document of recipes, and the palettes that skins give them.
class ModelLibrary {
public:
    // Reads a document and adds what it holds. An unknown shape, colour or member is an error that names the
    // model.
    void Read(const std::string& json);

    const ModelRecipe* Find(const std::string& name) const { return _recipes.Find(name); }
    const OrderedMap<std::string, ModelRecipe>& Recipes() const { return _recipes; }
    // The default colours with those of the skin in their place.
    Palette ColorsOf(const std::string& skin) const;
    Mesh Build(const std::string& name, int level = 1, const std::string& skin = "Default") const;

    using Outlines = OrderedMap<std::string, std::vector<std::array<float, 2>>>;

private:
    OrderedMap<std::string, ModelRecipe> _recipes;
    Outlines _outlines;
    OrderedMap<std::string, Palette> _palettes;
};

} // namespace Palvo

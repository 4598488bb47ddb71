#pragma once

#include "protocol/enumerations/Buildings.h"

#include <cstdint>
#include <string>
#include <utility>

namespace Palvo {

// What draws a building: a recipe of the "models" bundle, at a level and in a skin. Without a recipe it is a
// plain cube.
class BuildingModel {
public:
    BuildingModel() = default;
    BuildingModel(std::string recipe, int32_t level, BuildingSkinEnum skin)
        : Recipe(std::move(recipe)), Level(level), Skin(skin) {}

    // Tells models apart, such as "CenterTower_3_Jungle".
    std::string Name() const {
        return Recipe.empty() ? "Cube" : Recipe + '_' + std::to_string(Level) + '_' + ToString(Skin);
    }

    const std::string Recipe;
    const int32_t Level = 1;
    const BuildingSkinEnum Skin{};
};

} // namespace Palvo

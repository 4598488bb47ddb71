#pragma once

#include "core/OrderedMap.h"
#include "engine/models/Mesh.h"

#include <string>
#include <vector>

namespace Palvo {

// A model made of a few primitives, as data. See content/models/README.md for the format.
struct ModelPart {
    enum class Shape { Box, Cylinder, Cone, Dome, Ball, Gable };

    Shape Form = Shape::Box;
    float At[3] = {0, 0, 0};   // middle of its foot
    float Size[3] = {1, 1, 1}; // width, height, depth
    float Turn[3] = {0, 0, 0}; // degrees around x, y and z, about its foot
    float Taper = 1;           // width of its top as a share of its foot, for boxes and cylinders
    int Sides = 0;             // of round shapes; 0 for the usual number
    std::string Tint;          // a name of the palette, or #rrggbb
    int FirstLevel = 1;        // the levels that have this part
    int LastLevel = 1000;
};

using Palette = OrderedMap<std::string, Color>;

struct ModelRecipe {
    std::vector<ModelPart> Parts;
    float Growth = 0; // how much larger each level is than the first

    // Builds the model of a level in the colours of a palette. A colour that the palette lacks is an error.
    Mesh Build(int level, const Palette& palette) const;
};

Color ParseColor(const std::string& text);

} // namespace Palvo

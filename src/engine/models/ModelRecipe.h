#pragma once

#include "core/OrderedMap.h"
#include "engine/models/Mesh.h"

#include <string>
#include <vector>

namespace Palvo {

// A model made of a few primitives, as data. See content/models/README.md for the format.
struct ModelPart {
    enum class Shape { Box, Cylinder, Cone, Dome, Ball, Gable, Ring };

    Shape Form = Shape::Box;
    float At[3] = {0, 0, 0};   // middle of its foot
    float Size[3] = {1, 1, 1}; // width, height, depth
    float Turn[3] = {0, 0, 0}; // degrees around x, y and z, about its foot
    float Taper = 1;           // width of its top, or of a ring's hole, as a share of its foot
    int Sides = 0;             // of round shapes; 0 for the usual number
    std::string Tint;          // a name of the palette, or #rrggbb
    std::string Node;          // what it belongs to; empty for the body of the model
    int FirstLevel = 1;        // the levels that have this part
    int LastLevel = 1000;
};

// What stands for itself within a model: it moves, comes and goes, or marks a place for something else.
struct ModelNode {
    float At[3] = {0, 0, 0};    // its pivot
    float Spin[3] = {0, 0, 0};  // degrees a second
    float Swing[3] = {0, 0, 0}; // degrees to each side
    float Lift = 0;             // how far it rises and falls
    float Seconds = 1;          // of one swing there and back
    // Flags of the model, which may begin with "!" for not.
    std::string MovesWhen, ShownWhen;
};

// How a model shows that it holds something, from little to much: by nodes that come in turn, or by the
// colour of one node.
struct ModelFill {
    std::string Of; // the resource
    std::vector<std::string> Stages;
    std::vector<float> From; // the share of the capacity from which each stage is shown; even ones if empty
    std::string Surface;
    std::vector<Color> Tints;
    Color EmptyTint;
};

using Palette = OrderedMap<std::string, Color>;

struct ModelRecipe {
    std::vector<ModelPart> Parts;
    float Growth = 0; // how much larger each level is than the first
    OrderedMap<std::string, ModelNode> Nodes;
    OrderedMap<std::string, float> Parameters; // numbers for whoever animates it
    ModelFill Fill;

    float ScaleOf(int level) const { return 1 + Growth * float(level - 1); }
    // Builds the model of a level in the colours of a palette, with all nodes at rest. A colour that the
    // palette lacks is an error.
    Mesh Build(int level, const Palette& palette) const;
    // One node around its pivot; without a name the body.
    Mesh BuildNode(const std::string& node, int level, const Palette& palette) const;
};

// Reads "#rrggbb" or "#rrggbbaa".
Color ParseColor(const std::string& text);

} // namespace Palvo

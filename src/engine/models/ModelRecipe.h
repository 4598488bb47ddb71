#pragma once

#include "core/OrderedMap.h"
#include "engine/models/Mesh.h"
#include "engine/models/ModelClip.h"

#include <array>
#include <string>
#include <vector>

namespace Palvo {

// A turn around y, in degrees, and then a step.
struct ModelPlace {
    float Turn = 0;
    std::array<float, 3> Step = {0, 0, 0};

    std::array<float, 3> Turned(const std::array<float, 3>& point) const;
    std::array<float, 3> Moved(const std::array<float, 3>& point) const;
};

// A model made of a few primitives, as data. See content/models/README.md for the format.
struct ModelPart {
    enum class Shape { Box, Cylinder, Dome, Ball, Ring, Turned };

    Shape Form = Shape::Box;
    float At[3] = {0, 0, 0};   // middle of its foot
    float Size[3] = {1, 1, 1}; // width, height, depth
    float Turn[3] = {0, 0, 0}; // degrees around x, y and z, about its foot
    float Taper[2] = {1, 1};   // width and depth of its top, or a ring's hole, as shares of its foot
    float Bend[2] = {0, 0};    // how far its top leans over in x and z
    float Bevel = 0;           // how much the upper edges of a box are cut off
    int Sides = 0;             // of round shapes; 0 for as many as look round
    std::vector<ModelPlace> Places = {{}}; // where it stands; many parts stand several times
    std::string Tint;                      // a name of the palette, or #rrggbb
    float Shade = 0.86f;                   // how light its foot is, compared with its top
    std::string Node;                      // what it belongs to; empty for the body of the model
    int FirstLevel = 1;                    // the levels that have this part
    int LastLevel = 1000;
    // Of a turned shape: from its foot to its top how wide and how high it is there, as shares of its size. A
    // point that stands twice makes an edge.
    std::vector<std::array<float, 2>> Outline;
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

// What is Small on the screen, and seen from above, needs no underside and fewer sides to look round. Of what
// is Tiny only the large parts are left.
enum class ModelDetail { Full, Small, Tiny };

struct ModelRecipe {
    std::vector<ModelPart> Parts;
    float Growth = 0; // how much larger each level is than the first
    OrderedMap<std::string, ModelNode> Nodes;
    OrderedMap<std::string, ModelClip> Clips;  // by the names of what starts them
    OrderedMap<std::string, float> Parameters; // numbers for whoever animates it
    ModelFill Fill;

    float ScaleOf(int level) const { return 1 + Growth * float(level - 1); }
    // Builds the model of a level in the colours of a palette, with all nodes at rest. A colour that the
    // palette lacks is an error.
    Mesh Build(int level, const Palette& palette, ModelDetail detail = ModelDetail::Full) const;
    // One node around its pivot; without a name the body.
    Mesh BuildNode(const std::string& node, int level, const Palette& palette,
                   ModelDetail detail = ModelDetail::Full) const;
};

// Reads "#rrggbb" or "#rrggbbaa".
Color ParseColor(const std::string& text);

} // namespace Palvo

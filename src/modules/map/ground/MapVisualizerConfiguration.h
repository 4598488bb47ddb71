#pragma once

#include "core/Color.h"
#include "engine/models/Mesh.h"
#include "engine/render/Camera.h"
#include "tiles/MapFeatures.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace Palvo {

// The ground below everything: squares of two colours, as in the bases.
struct TerrainLayer {
    Color Tints[2];
    int Squares = 20; // along each side of a tile
};

// What is made of one kind of features.
struct VectorSubLayer {
    // Tags, and the values that count. An empty text stands for features without the tag.
    using Conditions = OrderedMap<std::string, std::vector<std::string>>;
    // By layers of the tile. Services of tiles name them differently.
    OrderedMap<std::string, Conditions> Of;
    bool Includes(const std::string& layer, const MapFeature& feature) const;

    // An area, or a line of some width, painted on the ground. Of two on the same spot the higher one shows.
    struct Paint {
        Color Tint;
        float Height = 0;
        float Width = 0;
    };
    std::vector<Paint> Paints;
    // Low walls along both sides of a line.
    Color WallTint;
    float WallHeight = 0;

    // One of these models stands on each point, so many units large, or fills each area: it is stretched to
    // the area's size, and to the height that a tag tells.
    std::vector<Mesh> Models;
    float Size = 1;
    float LightReach = 0; // around a lamp, when the lamps are lit

    // Points of another layer that stand all over each area, or on both sides of each line, so many units
    // apart.
    struct Planting {
        std::string As;
        float Apart = 0;
        float Aside = 0; // from the middle of a line
    };
    Planting Plants;

    bool IsNotClaimable = false; // nobody can claim land there
    float RandomRange = 0;       // raises or lowers each feature by up to so many hundredths
    std::string RenderLayer;     // a name of the scene's layers
};

using MapVisualizerEnvironment = WorldLook;

// How the map looks by day or by night.
struct MapVisualizerConfiguration {
    MapVisualizerEnvironment Environment;
    TerrainLayer Terrain;
    std::vector<VectorSubLayer> VectorData;
    Color LampLight{0, 0, 0, 0}; // clear while the lamps are out

    WantedLayers Wanted() const; // of a tile
};

// Reads a document of the content. What it "extends" is the document that it changes; Find returns the text
// of one by name. Throws if anything is wrong with them.
std::shared_ptr<const MapVisualizerConfiguration>
ReadMapConfiguration(const std::string& name,
                     const std::function<std::string(const std::string& name)>& find);

} // namespace Palvo

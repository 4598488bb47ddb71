#pragma once

#include "core/Color.h"
#include "engine/models/Mesh.h"
#include "engine/render/Camera.h"
#include "modules/map/ground/Houses.h"
#include "tiles/MapFeatures.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace Palvo {

// The ground below everything: one colour passes softly into the other.
struct TerrainLayer {
    Color Tints[2];
    int Squares = 20; // along each side of a tile
};

// What stands on the map by the hundred.
struct StandingModel {
    std::shared_ptr<const Mesh> Shape;
    std::shared_ptr<const Mesh> FromAfar; // the same with fewer corners, if there is one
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
        float Softness = 0; // so far around an area its colour passes into that of the ground
    };
    std::vector<Paint> Paints;
    // Low walls along both sides of a line.
    Color WallTint;
    float WallHeight = 0;

    // One of these models stands on each point, so many units large.
    std::vector<StandingModel> Models;
    std::vector<StandingModel> Shadows; // of the models, if they cast any
    float Size = 1;
    // Or areas are houses: a model is stretched to the ground and the height of each. Narrow ones have models
    // of their own, and those that are large or have many corners are built by their outline.
    std::vector<StandingModel> Rows;
    std::vector<HouseTints> Tints;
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

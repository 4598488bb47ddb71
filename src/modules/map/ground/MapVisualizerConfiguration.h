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
    bool IsOnlyNear = false;              // too small to be seen from afar
};
// A house is drawn in two parts: its roof has a colour of its street.
struct HouseModel {
    StandingModel Walls, Roof;
};
struct HouseLook {
    std::vector<Color> Roofs;
    // Without models they are built by their outline.
    std::vector<HouseModel> Narrow, Wide;
    HouseTints Tints;
    std::vector<std::shared_ptr<const Mesh>> Towers; // before the doors of those
    std::vector<std::shared_ptr<const Mesh>> Tops;   // on their roofs
    float Height = 0;                                // 0 for that of each building
};

// Features by the layers of the tile, since services name them differently, and by their tags with the values
// that count. An empty text stands for features without the tag.
using FeatureConditions = OrderedMap<std::string, std::vector<std::string>>;
using FeatureKinds = OrderedMap<std::string, FeatureConditions>;
bool Includes(const FeatureKinds& kinds, const std::string& layer, const MapFeature& feature);

// What is built where a tile has buildings, by the first kind that fits.
struct BuildingRules {
    struct Kind {
        std::string As;            // the layer of what is built
        FeatureKinds Of;           // if they count
        FeatureKinds On;           // the ground where it stands, or a point in it, if they count
        float From = 0;            // square units
        bool KeepsOutline = false; // or else it is a rectangle
        bool Stays = false;        // people know the place by it; others are rows of houses
    };
    FeatureKinds Of;
    std::vector<Kind> Kinds;
    float YardDepth = 0;
};

// What is made of one kind of features.
struct VectorSubLayer {
    FeatureKinds Of;

    // An area, or a line of some width, painted on the ground. Of two on the same spot the higher one shows.
    struct Paint {
        Color Tint;
        float Height = 0;
        float Width = 0;
        // So far around an area its colour passes into that of the ground. Then it is a lawn.
        float Softness = 0;
    };
    std::vector<Paint> Paints;
    // Low walls along both sides of a line.
    Color WallTint;
    float WallHeight = 0;

    // One of these models stands on each point, so many units large.
    std::vector<StandingModel> Models;
    std::vector<StandingModel> Shadows; // of the models, if they cast any
    float Size = 1;
    float Alike = 0; // all within so many units are of one kind
    // Or one is stretched over each plot, and is as high as it is.
    std::vector<StandingModel> Fields;
    HouseLook Houses;     // or plots bear houses, if there are roofs for them
    float LightReach = 0; // around a lamp or a door, when the lamps are lit

    // Points of another layer that stand all over each area, on its border or on both sides of each line, so
    // many units apart.
    struct Planting {
        std::string As;
        float Apart = 0;
        float Aside = 0; // from the middle of a line, or outward from a border
        bool OnBorder = false;
    };
    std::vector<Planting> Plants;

    // Of streets: houses look at them, and the larger ones have a line of dashes.
    bool HasDoors = false, HasDashes = false;

    bool IsNotClaimable = false; // nobody can claim land there
    float RandomRange = 0;       // raises or lowers each feature by up to so many hundredths
    std::string RenderLayer;     // a name of the scene's layers
};

using MapVisualizerEnvironment = WorldLook;

// How the map looks by day or by night.
struct MapVisualizerConfiguration {
    MapVisualizerEnvironment Environment;
    TerrainLayer Terrain;
    BuildingRules Buildings;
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

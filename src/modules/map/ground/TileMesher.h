#pragma once

#include "core/Vector3.h"
#include "engine/models/Mesh.h"
#include "engine/render/Placement.h"
#include "modules/map/ground/MapVisualizerConfiguration.h"

#include <atomic>
#include <memory>
#include <string>
#include <vector>

namespace Palvo {

// The meshes of a tile, around its middle.
struct TileMesh {
    std::shared_ptr<const Mesh> Shape;
    std::string RenderLayer;
    // The light of lamps is a see-through shape on the ground.
    Color Tint;
    Color Glow = Color::Black();
};

// Something that stands on the tile, such as a house, or lies there, such as its shadow. Hundreds share a
// model.
struct TileThing {
    StandingModel Model;
    Placement Place; // within the tile
    Color Tint;
    float Height = 0;      // of what can hide the player; 0 for what cannot
    Vector2 Arm, OtherArm; // from its middle to two of its sides
    bool IsHouse = false;
    bool IsYard = false;    // or another field: it hides nobody, but lies on land that can be chosen
    bool IsOnlyOne = false; // nothing else has its model
    // Its own among the indices of its square's shadows.
    size_t FirstOfShadow = 0, SizeOfShadow = 0;
};
// What stands on one square of the tile's ground.
struct TileSquare {
    std::vector<TileThing> Things;
    MeshBounds Bounds;
    // What the houses cast: see-through shapes on the ground. Nothing there moves, so they need not be found
    // anew in every frame. May be none.
    std::shared_ptr<const Mesh> Shadows;
    // All things that are the only ones of their kind, in one: so they are drawn where they are far away.
    std::shared_ptr<const Mesh> Singles;
};

// The outline of something on which nobody can claim land, in the coordinates of the tile.
struct NotClaimableLand {
    std::vector<std::vector<Vector3>> Lines;
    bool IsWater = false; // all that it surrounds counts
};

// Things stand at a height of 0, and all that is painted lies just below.
constexpr float GroundHeight = -0.2f;

struct TileGround {
    std::vector<TileMesh> Meshes;
    std::vector<TileSquare> Squares;
    std::vector<NotClaimableLand> NotClaimable;
};

// Makes what the map shows of a tile. It takes some milliseconds, and may run on any thread; once it is told
// to stop, there is no ground.
TileGround BuildTileGround(const MapFeatures& features, const MapVisualizerConfiguration& configuration,
                           float tileWidth, const std::atomic<bool>* mustStop = nullptr);

} // namespace Palvo

#pragma once

#include "engine/models/Mesh.h"

#include <QVector3D>

#include <functional>
#include <memory>
#include <string>

namespace Palvo {

class IModels;

// The earth as a toy: the land stands out of the sea, and trees stand on the land.
struct Globe {
    static constexpr float Radius = 5.25f;

    // Where a place on earth lies, from the middle of the globe. Degrees.
    static QVector3D PositionOf(float latitude, float longitude);

    struct Meshes {
        std::shared_ptr<const Mesh> Earth, Clouds, Stars;
    };
    // From a map in rows of characters, the north first: how much of each field is land, from 1 to 9 or from
    // "a" to "i" in deserts and "A" to "I" under ice. What it returns makes the meshes: it takes longer than
    // a frame may last, and can run on any thread.
    static std::function<Meshes()> Prepare(const std::string& map, IModels& models);
};

} // namespace Palvo

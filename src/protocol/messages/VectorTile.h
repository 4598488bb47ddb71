#pragma once

#include "protocol/Message.h"

// Open vector tiles, as services of map data send them. They belong to no game server.
// clang-format off
namespace Palvo::inline Communication::inline Protobuf {

MESSAGE(VectorTileValue, // one of these
    FIELD(1, Text, optional<string>)
    FIELD(2, Float, optional<f32>)
    FIELD(3, Double, optional<f64>)
    FIELD(4, Int, optional<i64>)
    FIELD(5, Unsigned, optional<i64>)
    FIELD(6, Signed, optional<i64>) // -1 as 1, 1 as 2, and so on
    FIELD(7, Truth, optional<bool>))

MESSAGE(VectorTileFeature,
    FIELD(2, Tags, list<u32>) // places of a key and a value, in turn
    FIELD(3, Kind, u32)       // 1 points, 2 lines, 3 polygons
    FIELD(4, Geometry, list<u32>))

MESSAGE(VectorTileLayer,
    FIELD(1, Name, string)
    FIELD(2, Features, list<VectorTileFeature>)
    FIELD(3, Keys, list<string>)
    FIELD(4, Values, list<VectorTileValue>)
    FIELD(5, Extent, optional<u32>)) // cells along each side; 4,096 unless it says otherwise

MESSAGE(VectorTile,
    FIELD(3, Layers, list<VectorTileLayer>))

} // namespace Palvo::inline Communication::inline Protobuf

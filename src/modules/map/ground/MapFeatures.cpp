/*
 * Turns the bytes of a vector tile into features by layer, with places as shares of the tile's
 * width and tags as text. For each feature, a reader walks through the packed geometry and adds up
 * its steps, while the tags are looked up in the lists of the layer. Numbers from the tile are
 * checked before they are used as an index, a count or a divisor, and damage ends the whole
 * reading with a DamagedTileError.
 */
#include "modules/map/ground/MapFeatures.h"

#include "protocol/Serializer.h"
#include "protocol/messages/VectorTile.h"

#include <cmath>

namespace Palvo {
namespace {

// How far outside the tile a point may lie, in widths of the tile. Neighbours overlap a little.
constexpr float farthest = 2;

// The geometry is a list of commands, each with its steps from the last point.
class GeometryReader {
public:
    GeometryReader(const std::vector<uint32_t>& steps, uint32_t extent) : _steps(steps), _extent(extent) {}

    std::vector<MapFeature::Line> Read(MapFeature::Kind kind) {
        enum Command { MoveTo = 1, LineTo = 2, ClosePath = 7 };
        std::vector<MapFeature::Line> lines;
        while (_at < _steps.size()) {
            // The lowest three bits are the command, the rest says how often it applies: 9 is one
            // MoveTo, 26 is three LineTo.
            const uint32_t command = _steps[_at] & 7, count = _steps[_at] >> 3;
            ++_at;
            // It has no steps of its own. Outlines do not repeat their first corner, so whoever
            // uses them joins the last to the first.
            if (command == ClosePath) continue;
            // Each point takes two steps. Dividing what is left, and not multiplying the count,
            // cannot overflow, and after this Next never reads past the end.
            if ((command != MoveTo && command != LineTo) || count > (_steps.size() - _at) / 2) Fail();
            if (command == LineTo && lines.empty()) Fail();
            for (uint32_t i = 0; i < count; ++i) {
                const Vector2 point = Next();
                // The points of one MoveTo stay together for a feature of points. For lines and
                // outlines, each MoveTo starts a new one.
                if (command == MoveTo && (i == 0 || kind != MapFeature::Kind::Point)) lines.emplace_back();
                lines.back().push_back(point);
            }
        }
        return lines;
    }

private:
    [[noreturn]] static void Fail() { throw DamagedTileError("The geometry of the map tile is damaged"); }

    int64_t Step() {
        const uint32_t step = _steps[_at++];
        // The lowest bit holds the sign, so 4 means 2 and 3 means -2.
        return int64_t(step >> 1) ^ -int64_t(step & 1);
    }
    Vector2 Next() {
        _x += Step();
        _y += Step();
        // The tile counts from its upper left corner downward, hence the turned Y. With an extent
        // of 4096, 1024 across becomes -0.25.
        const Vector2 point{float(_x) / float(_extent) - 0.5f, 0.5f - float(_y) / float(_extent)};
        if (std::abs(point.X) > farthest || std::abs(point.Y) > farthest) Fail();
        return point;
    }

    const std::vector<uint32_t>& _steps;
    const uint32_t _extent;
    size_t _at = 0;
    // The last point carries over from one command to the next, so a reader serves for one feature
    // only.
    int64_t _x = 0, _y = 0;
};

std::string TextOf(const VectorTileValue& value) {
    const auto number = [](double number) {
        // Whole numbers are written without decimals, as 5 and not 5.000000, so that they can be
        // compared with plain text. The limit keeps the conversion to an integer within range.
        return number == std::floor(number) && std::abs(number) < 1e15 ? std::to_string(int64_t(number))
                                                                       : std::to_string(number);
    };
    if (value.Text) return *value.Text;
    if (value.Truth) return *value.Truth ? "true" : "false";
    if (value.Float) return number(double(*value.Float));
    if (value.Double) return number(*value.Double);
    return std::to_string(value.Int.value_or(value.Unsigned.value_or(0)));
}

} // namespace

MapFeatures ReadVectorTile(std::string_view body) {
    VectorTile tile;
    try {
        tile = Serializer::Deserialize<VectorTile>(body);
    } catch (const ProtocolError&) {
        throw DamagedTileError("The map tile is no vector tile");
    }
    MapFeatures features;
    for (const VectorTileLayer& layer : tile.Layers) {
        const uint32_t extent = layer.Extent.value_or(4096);
        if (extent == 0) throw DamagedTileError("The map tile has a layer without extent");
        std::vector<std::string> values;
        // Features refer to values by their index, so each is turned into text once for the whole
        // layer.
        for (const VectorTileValue& value : layer.Values) values.push_back(TextOf(value));
        for (const VectorTileFeature& source : layer.Features) {
            if (source.Kind < 1 || source.Kind > 3) continue; // of a kind that nobody has heard of
            MapFeature feature{MapFeature::Kind(source.Kind), {}, {}};
            feature.Lines = GeometryReader(source.Geometry, extent).Read(feature.Form);
            // Tags come in pairs of a key and a value, and a last one without a partner is
            // ignored.
            for (size_t i = 0; i + 1 < source.Tags.size(); i += 2) {
                const uint32_t key = source.Tags[i], value = source.Tags[i + 1];
                if (key >= layer.Keys.size() || value >= values.size())
                    throw DamagedTileError("The tags of the map tile are damaged");
                feature.Tags[layer.Keys[key]] = values[value];
            }
            features[layer.Name].push_back(std::move(feature));
        }
    }
    return features;
}

} // namespace Palvo

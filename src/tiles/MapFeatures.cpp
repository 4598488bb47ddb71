/*
 * Turns the bytes of a vector tile into map features. ReadVectorTile unpacks and parses the body,
 * then hands the wanted layers to ReadLayer, which decodes each feature of a known kind with a
 * GeometryReader of its own and looks up its tags by index. Areas of a layer with houses go
 * through AddHouses, and the finished list through ShareLongHouses. Indices, commands or places
 * out of range end in a DamagedTileError.
 */
#include "tiles/MapFeatures.h"

#include "protocol/Serializer.h"
#include "protocol/messages/VectorTile.h"
#include "tiles/Unpack.h"

#include <algorithm>
#include <cmath>

namespace Palvo {
namespace {

// How far outside the tile a point may lie, in widths of the tile. Neighbours overlap a little.
constexpr float farthest = 2;
constexpr size_t mostUnpacked = 16 << 20; // bytes: a dense city has half a million on four tiles of the map
constexpr size_t mostCornersOfHouse = 1000;

// The geometry is a list of commands, each with its steps from the last point.
class GeometryReader {
public:
    // Keeps a reference to the steps, which must outlive the reader. The position runs on from one
    // command to the next, so one reader serves one feature.
    GeometryReader(const std::vector<uint32_t>& steps, uint32_t extent) : _steps(steps), _extent(extent) {}

    std::vector<MapFeature::Line> Read(MapFeature::Kind kind) {
        enum Command { MoveTo = 1, LineTo = 2, ClosePath = 7 };
        std::vector<MapFeature::Line> lines;
        while (_at < _steps.size()) {
            // The low three bits are the command, the rest how often it applies: 9 is one MoveTo,
            // 18 is two LineTo.
            const uint32_t command = _steps[_at] & 7, count = _steps[_at] >> 3;
            ++_at;
            // Takes no steps and adds no corner: AreaOf, DistanceTo and the cutting go from the
            // last corner back to the first themselves.
            if (command == ClosePath) continue;
            // Each point takes two steps, so the check on the count keeps Next within the list.
            if ((command != MoveTo && command != LineTo) || count > (_steps.size() - _at) / 2) Fail();
            if (command == LineTo && lines.empty()) Fail();
            for (uint32_t i = 0; i < count; ++i) {
                const Vector2 point = Next();
                // The points of one MoveTo share a line, while for streets and areas each point of
                // a MoveTo begins a new one.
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
        // The lowest bit holds the sign: 0, 1, 2, 3 and 4 stand for 0, -1, 1, -2 and 2.
        return int64_t(step >> 1) ^ -int64_t(step & 1);
    }
    Vector2 Next() {
        _x += Step();
        _y += Step();
        // Y grows southward in the tile and northward here, so it is turned around: with an extent
        // of 4096, (2048, 0) becomes (0, 0.5).
        const Vector2 point{float(_x) / float(_extent) - 0.5f, 0.5f - float(_y) / float(_extent)};
        if (std::abs(point.X) > farthest || std::abs(point.Y) > farthest) Fail();
        return point;
    }

    const std::vector<uint32_t>& _steps;
    const uint32_t _extent;
    size_t _at = 0;
    int64_t _x = 0, _y = 0;
};

std::string TextOf(const VectorTileValue& value) {
    const auto number = [](double number) {
        // Whole numbers lose their decimals, so 12.0 gives 12, while 2.5 gives 2.500000. The limit
        // keeps the cast within the range of int64_t.
        return number == std::floor(number) && std::abs(number) < 1e15 ? std::to_string(int64_t(number))
                                                                       : std::to_string(number);
    };
    if (value.Text) return *value.Text;
    if (value.Truth) return *value.Truth ? "true" : "false";
    if (value.Float) return number(double(*value.Float));
    if (value.Double) return number(*value.Double);
    if (value.Signed) return std::to_string(*value.Signed >> 1 ^ -(*value.Signed & 1));
    return std::to_string(value.Int.value_or(value.Unsigned.value_or(0)));
}

// Twice the area that a line surrounds, below 0 if it runs clockwise.
double AreaOf(const MapFeature::Line& line) {
    double area = 0;
    for (size_t i = 0; i < line.size(); ++i) {
        const Vector2 &a = line[i], &b = line[(i + 1) % line.size()];
        // The corners (0, 0), (1, 0), (1, 1) and (0, 1) add up to 2.
        area += double(a.X) * double(b.Y) - double(b.X) * double(a.Y);
    }
    return area;
}

// One for each outline, with the holes behind it.
void AddHouses(std::vector<MapFeature>& houses, const MapFeature& feature) {
    bool runsClockwise = false, isOutlineLeftOut = true;
    for (const MapFeature::Line& line : feature.Lines) {
        const double area = AreaOf(line);
        // The first line sets the direction: what runs the same way is an outline, the opposite a
        // hole.
        if (&line == &feature.Lines[0]) runsClockwise = area < 0;
        const bool isOutline = (area < 0) == runsClockwise;
        const bool isNone = line.size() < 3 || line.size() > mostCornersOfHouse || area == 0;
        if (isOutline) {
            // Remembered for the holes that follow, which would otherwise end up in the house
            // before.
            isOutlineLeftOut = isNone;
            if (!isNone) houses.push_back({feature.Form, {line}, feature.Tags});
        } else if (!isNone && !isOutlineLeftOut) {
            houses.back().Lines.push_back(line);
        }
    }
}

std::vector<MapFeature> ReadLayer(const VectorTileLayer& layer, const WantedLayer& wanted) {
    const uint32_t extent = layer.Extent.value_or(4096);
    if (extent == 0) throw DamagedTileError("The map tile has a layer without extent");
    std::vector<std::string> values;
    for (const VectorTileValue& value : layer.Values) values.push_back(TextOf(value));
    std::vector<bool> isWanted;
    for (const std::string& key : layer.Keys)
        isWanted.push_back(std::ranges::find(wanted.Tags, key) != wanted.Tags.end());
    std::vector<MapFeature> features;
    for (const VectorTileFeature& source : layer.Features) {
        if (source.Kind < 1 || source.Kind > 3) continue; // of a kind that nobody has heard of
        MapFeature feature{MapFeature::Kind(source.Kind), {}, {}};
        feature.Lines = GeometryReader(source.Geometry, extent).Read(feature.Form);
        // Tags are pairs of indices into the keys and the values; a single one left at the end is
        // ignored.
        for (size_t i = 0; i + 1 < source.Tags.size(); i += 2) {
            const uint32_t key = source.Tags[i], value = source.Tags[i + 1];
            if (key >= layer.Keys.size() || value >= values.size())
                throw DamagedTileError("The tags of the map tile are damaged");
            if (isWanted[key]) feature.Tags[layer.Keys[key]] = values[value];
        }
        if (wanted.HasHouses && feature.Form == MapFeature::Kind::Polygon)
            AddHouses(features, feature);
        else
            features.push_back(std::move(feature));
    }
    // Needs the complete list, since it takes the overlap from the farthest corner among the
    // houses.
    if (wanted.HasHouses) ShareLongHouses(features);
    return features;
}

} // namespace

MapFeatures ReadVectorTile(std::string_view body, const WantedLayers& wanted) {
    VectorTile tile;
    try {
        if (IsPacked(body))
            tile = Serializer::Deserialize<VectorTile>(Unpack(body, mostUnpacked));
        else
            tile = Serializer::Deserialize<VectorTile>(body);
    } catch (const Error& error) {
        throw DamagedTileError(std::string("The map tile is no vector tile: ") + error.what());
    }
    MapFeatures features;
    for (const VectorTileLayer& layer : tile.Layers) // of two with the same name the first one counts
        if (const WantedLayer* asked = wanted.Find(layer.Name); asked && !features.Contains(layer.Name))
            features.Add(layer.Name, ReadLayer(layer, *asked));
    return features;
}

} // namespace Palvo

#include "modules/map/ground/Planting.h"

#include <algorithm>
#include <cmath>

namespace Palvo {
namespace {

constexpr float roomAround = 2.5f; // between what is planted and anything else

// From 0 to 1, the same for a place each time.
float Chance(int x, int y, int what) {
    uint32_t n = uint32_t(x) * 2654435761u ^ uint32_t(y) * 2246822519u ^ uint32_t(what) * 3266489917u;
    n = (n ^ n >> 15) * 2246822519u;
    return float((n ^ n >> 13) & 0xFFFF) / 0x10000;
}

class Planter {
public:
    Planter(const MapFeatures& features, const MapVisualizerConfiguration& configuration, float width)
        : _layers(configuration.VectorData), _width(width), _ofLayer(_layers.size()) {
        for (size_t i = 0; i < _layers.size(); ++i) {
            float reach = 0;
            for (const VectorSubLayer::Paint& paint : _layers[i].Paints)
                reach = std::max(reach, paint.Width / 2);
            for (const auto& [name, ofLayer] : features) {
                if (!_layers[i].Of.Contains(name)) continue;
                for (const MapFeature& feature : ofLayer)
                    if (_layers[i].Includes(name, feature))
                        Add(_ofLayer[i], feature, (reach + roomAround) / width);
            }
        }
    }

    // Adds a feature for each tree and each lamp.
    void Plant(MapFeatures& features) {
        MapFeatures planted;
        for (size_t i = 0; i < _layers.size(); ++i) {
            const VectorSubLayer::Planting& plants = _layers[i].Plants;
            if (plants.Apart == 0 || features.Contains(plants.As)) continue;
            MapFeature::Line spots;
            for (const Thing& thing : _ofLayer[i])
                if (thing.Shape.Form == MapFeature::Kind::Polygon)
                    Scatter(spots, thing, i);
                else
                    LineUp(spots, thing, i);
            for (const Vector2& spot : spots)
                planted[plants.As].push_back({MapFeature::Kind::Point, {{spot}}, {{"planted", "true"}}});
        }
        for (auto& [name, trees] : planted) features.Add(name, std::move(trees));
    }

private:
    // An area, or a single line.
    struct Thing {
        MapFeature Shape;
        FeatureBounds Bounds;
        float Room; // around it, in shares of the tile
    };

    static void Add(std::vector<Thing>& things, const MapFeature& feature, float room) {
        if (feature.Form == MapFeature::Kind::Polygon)
            things.push_back({{feature.Form, feature.Lines, {}}, BoundsOf(feature), room});
        else if (feature.Form == MapFeature::Kind::Line)
            for (const MapFeature::Line& line : feature.Lines) {
                const MapFeature one{feature.Form, {line}, {}};
                things.push_back({one, BoundsOf(one), room});
            }
    }

    // The areas below do not count. A street may turn back beside itself.
    bool IsFree(const Vector2& spot, size_t layer, const Thing& own) {
        if (std::max(std::abs(spot.X), std::abs(spot.Y)) >= 0.5f) return false; // the next tile plants there
        for (size_t i = 0; i < _layers.size(); ++i)
            for (const Thing& thing : _ofLayer[i]) {
                if (i <= layer && thing.Shape.Form == MapFeature::Kind::Polygon) continue;
                const float room = &thing == &own ? 0.9f * _layers[i].Plants.Aside / _width : thing.Room;
                if (spot.X > thing.Bounds.Low.X - room && spot.X < thing.Bounds.High.X + room &&
                    spot.Y > thing.Bounds.Low.Y - room && spot.Y < thing.Bounds.High.Y + room &&
                    DistanceFrom(thing, spot) < room)
                    return false;
            }
        return true;
    }

    float DistanceFrom(const Thing& thing, const Vector2& spot) {
        for (const MapFeature::Line& line : thing.Shape.Lines) _looks -= std::min(_looks, line.size());
        return DistanceTo(thing.Shape, spot);
    }

    void Scatter(MapFeature::Line& spots, const Thing& area, size_t layer) {
        const float apart = _layers[layer].Plants.Apart / _width;
        const auto index = [apart](float at) { return int(std::floor(std::clamp(at, -0.5f, 0.5f) / apart)); };
        for (int x = index(area.Bounds.Low.X); x <= index(area.Bounds.High.X); ++x)
            for (int y = index(area.Bounds.Low.Y); y <= index(area.Bounds.High.Y) && _looks > 0; ++y) {
                const Vector2 spot{(float(x) + Chance(x, y, 1)) * apart,
                                   (float(y) + Chance(x, y, 2)) * apart};
                if (DistanceFrom(area, spot) == 0 && IsFree(spot, layer, area)) spots.push_back(spot);
            }
    }

    // On both sides of a line in turn.
    void LineUp(MapFeature::Line& spots, const Thing& street, size_t layer) {
        const VectorSubLayer::Planting& plants = _layers[layer].Plants;
        const MapFeature::Line& line = street.Shape.Lines[0];
        float next = plants.Apart / _width / 2, side = plants.Aside / _width;
        for (size_t i = 1; i < line.size(); ++i) {
            const Vector2 way = line[i] - line[i - 1];
            const float length = std::hypot(way.X, way.Y);
            for (; next < length && _looks > 0; next += plants.Apart / _width, side = -side) {
                const Vector2 spot =
                    line[i - 1] + way * (next / length) + Vector2{-way.Y, way.X} * (side / length);
                if (IsFree(spot, layer, street)) spots.push_back(spot);
            }
            next -= length;
        }
    }

    const std::vector<VectorSubLayer>& _layers;
    const float _width;
    size_t _looks = 20'000'000; // at corners: ten times what a park full of paths needs
    std::vector<std::vector<Thing>> _ofLayer;
};

} // namespace

void PlantTile(MapFeatures& features, const MapVisualizerConfiguration& configuration, float tileWidth) {
    Planter(features, configuration, tileWidth).Plant(features);
}

} // namespace Palvo

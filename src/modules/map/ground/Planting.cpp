/*
 * Fills a tile with what grows and stands on it, using a grid of cells that remembers the use of
 * each spot. Painted areas and streets are marked first, then buildings get their turn with the
 * same cells, and planting comes last so that it can keep clear of both. Features are measured in
 * shares of the tile, from -0.5 to 0.5 around its middle, while cells and spots are in units;
 * points are scaled on the way in and back on the way out.
 */
#include "modules/map/ground/Planting.h"

#include "modules/map/ground/GroundCells.h"
#include "modules/map/ground/Painter.h"
#include "modules/map/ground/Plots.h"
#include "modules/map/ground/Streets.h"

#include <algorithm>
#include <cmath>

namespace Palvo {
namespace {

constexpr float roomAround = 1.2f; // between what is planted and anything else

// From 0 to 1, the same for a place each time.
float Chance(int x, int y, int what) {
    uint32_t n = uint32_t(x) * 2654435761u ^ uint32_t(y) * 2246822519u ^ uint32_t(what) * 3266489917u;
    n = (n ^ n >> 15) * 2246822519u;
    // The low 16 bits, so 0x8000 gives 0.5 and 1 itself is not reached.
    return float((n ^ n >> 13) & 0xFFFF) / 0x10000;
}

// MarkGround has to run before Plant, which reads its marks. The configuration and the cells are
// borrowed and must outlive the planter. One budget of looks serves the whole tile and is not
// refilled.
class Planter {
public:
    Planter(const MapVisualizerConfiguration& configuration, GroundCells& cells, float width)
        : _configuration(configuration), _cells(cells), _width(width) {}

    // What is painted on the ground, and its use.
    void MarkGround(const MapFeatures& features) {
        ForEach(features, [this](const VectorSubLayer& layer, const MapFeature& feature) {
            if (layer.Paints.empty()) return;
            // Half the widest and half the narrowest paint. A street painted 12 and 8 wide is
            // pavement as far as 6 from its middle and road as far as 4, which leaves a strip of 2
            // on both sides for lamps.
            float reach = 0, inner = INFINITY;
            for (const VectorSubLayer::Paint& paint : layer.Paints) {
                reach = std::max(reach, paint.Width / 2);
                inner = std::min(inner, paint.Width / 2);
            }
            const std::vector<MapFeature::Line> lines = OnTile(feature);
            if (feature.Form == MapFeature::Kind::Polygon)
                return _cells.Mark(lines,
                                   layer.Paints[0].Softness > 0 ? GroundCells::Lawn : GroundCells::Hard);
            for (const MapFeature::Line& line : lines)
                for (size_t i = 1; i < line.size(); ++i) {
                    _cells.Mark(line[i - 1], line[i], reach,
                                layer.HasDoors ? GroundCells::Pavement : GroundCells::Hard);
                    if (layer.HasDoors) _cells.Mark(line[i - 1], line[i], inner, GroundCells::Road);
                }
        });
    }

    // Adds a feature for each tree and each lamp.
    void Plant(MapFeatures& features) {
        // Kept apart until the end: the loop walks through the features, and a kind added early
        // would look like the tile's own and stop further planting of it.
        MapFeatures planted;
        ForEach(features, [&](const VectorSubLayer& layer, const MapFeature& feature) {
            for (const VectorSubLayer::Planting& plants : layer.Plants) {
                if (features.Contains(plants.As)) continue;
                _spots.clear();
                for (const MapFeature::Line& line : OnTile(feature))
                    if (feature.Form == MapFeature::Kind::Line)
                        LineUp(line, plants, layer.HasDoors ? GroundCells::Pavement : GroundCells::Lawn);
                    else if (plants.OnBorder)
                        LineUp(line, plants, GroundCells::Hard); // reeds in the water
                if (feature.Form == MapFeature::Kind::Polygon && !plants.OnBorder) Scatter(feature, plants);
                for (const Vector2& spot : _spots)
                    planted[plants.As].push_back(
                        {MapFeature::Kind::Point, {{spot * (1 / _width)}}, {{"planted", "true"}}});
            }
        });
        for (auto& [name, things] : planted) features.Add(name, std::move(things));
    }

private:
    template <class Use> void ForEach(const MapFeatures& features, const Use& use) {
        // The order of the configuration decides who gets a spot first. A feature that fits
        // several layers is used by each of them. The features must not change meanwhile.
        for (const VectorSubLayer& layer : _configuration.VectorData)
            for (const auto& [name, ofLayer] : features)
                if (layer.Of.Contains(name))
                    for (const MapFeature& feature : ofLayer)
                        if (feature.Form != MapFeature::Kind::Point && Includes(layer.Of, name, feature))
                            use(layer, feature);
    }

    std::vector<MapFeature::Line> OnTile(const MapFeature& feature) const {
        std::vector<MapFeature::Line> lines = feature.Lines;
        for (MapFeature::Line& line : lines)
            for (Vector2& point : line) point = point * _width;
        return lines;
    }

    // On ground of one use, if that counts, and with room around it.
    void TryAt(const Vector2& spot, uint8_t ground) {
        constexpr uint8_t obstacles = GroundCells::Hard | GroundCells::Pavement | GroundCells::Road |
                                      GroundCells::House | GroundCells::Yard | GroundCells::Thing |
                                      GroundCells::Beyond;
        if (std::max(std::abs(spot.X), std::abs(spot.Y)) >= _width / 2) return; // the next tile plants there
        // Ground of 0 accepts any use and keeps all obstacles. Otherwise the wanted use is taken
        // out of the obstacles: a lamp on pavement may have pavement around it, but no road, house
        // or other thing.
        if ((ground && !(_cells.At(spot) & ground)) || _cells.Around(spot, roomAround) & obstacles & ~ground)
            return;
        _cells.Mark(spot, spot, roomAround, GroundCells::Thing);
        _spots.push_back(spot);
    }

    void Scatter(const MapFeature& area, const VectorSubLayer::Planting& plants) {
        const FeatureBounds bounds = BoundsOf(area);
        const auto index = [&](float at) {
            // Floor keeps the squares even across zero. With a width of 200 and 10 apart they run
            // from -10 to 10; spots of the last one lie beyond the edge and are refused by TryAt.
            // Apart must be above 0.
            return int(std::floor(std::clamp(at, -0.5f, 0.5f) * _width / plants.Apart));
        };
        size_t corners = 0;
        for (const MapFeature::Line& line : area.Lines) corners += line.size();
        for (int x = index(bounds.Low.X); x <= index(bounds.High.X); ++x)
            for (int y = index(bounds.Low.Y); y <= index(bounds.High.Y) && _looks > corners; ++y) {
                // One spot somewhere in each square, so the planting looks uneven without leaving
                // large gaps: square 2 with a chance of 0.3 and 10 apart gives 23.
                const Vector2 spot{(float(x) + Chance(x, y, 1)) * plants.Apart,
                                   (float(y) + Chance(x, y, 2)) * plants.Apart};
                // A square costs as many looks as the area has corners. The loop goes on only
                // while more than that are left, so this unsigned number cannot wrap.
                _looks -= corners;
                if (DistanceTo(area, spot * (1 / _width)) == 0) TryAt(spot, 0);
            }
    }

    // On both sides of a line in turn, or on the outer one of a border.
    void LineUp(const MapFeature::Line& line, const VectorSubLayer::Planting& plants, uint8_t ground) {
        // What is left of the distance carries over each corner. At 10 apart and a first piece 12
        // long, spots come at 5 and then 3 into the next piece, which is 15 along the line.
        float next = plants.Apart / 2, side = plants.Aside;
        for (size_t i = 1; i < line.size(); ++i) {
            const Vector2 way = line[i] - line[i - 1];
            const float length = Length(way);
            // A piece without length is passed over here, before anything is divided by it.
            for (; next < length && _looks > 0; next += plants.Apart, side = plants.OnBorder ? side : -side) {
                --_looks;
                // A positive side lies to the left of the way. That is outward for an outline that
                // runs clockwise from above, as the one of "ground" does.
                TryAt(line[i - 1] + way * (next / length) + Vector2{-way.Y, way.X} * (side / length), ground);
            }
            next -= length;
        }
    }

    const MapVisualizerConfiguration& _configuration;
    GroundCells& _cells;
    const float _width;
    size_t _looks = 5'000'000; // at corners: ten times what a park full of paths needs
    MapFeature::Line _spots;
};

void AddMarks(MapFeatures& features, const char* name, std::vector<MapFeature::Line> marks, float width) {
    for (MapFeature::Line& mark : marks)
        for (Vector2& point : mark) point = point * (1 / width);
    if (!marks.empty()) features.Set(name, {{MapFeature::Kind::Line, std::move(marks), {}}});
}

} // namespace

void PlantTile(MapFeatures& features, const MapVisualizerConfiguration& configuration, float tileWidth) {
    const Streets streets(features, configuration, tileWidth);
    GroundCells cells(tileWidth);
    Planter planter(configuration, cells, tileWidth);
    planter.MarkGround(features);
    BuildUp(features, configuration.Buildings, streets, cells, tileWidth);
    // All of the tile is ground on which something may grow.
    features.Set(
        "ground",
        {{MapFeature::Kind::Polygon, {{{-0.5f, -0.5f}, {-0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, -0.5f}}}, {}}});
    // The ground is set after MarkGround, so it is planted on but not marked as an area itself.
    // The stripes and dashes below come after planting, so nothing is lined up along them.
    planter.Plant(features);
    AddMarks(features, "stripe", streets.Stripes(), tileWidth);
    AddMarks(features, "dash", streets.Dashes(), tileWidth);
}

} // namespace Palvo

#include "modules/map/ground/Plots.h"

#include "modules/map/ground/Houses.h"
#include "modules/map/ground/Painter.h"

#include <algorithm>
#include <cmath>

namespace Palvo {
namespace {

using Line = MapFeature::Line;

constexpr float smallest = 1.5f;     // width of a house
constexpr float farthestStreet = 60; // that houses look at
constexpr float widthInRow = 10.5f;  // of each house
constexpr float widest = 15;         // of a single one
constexpr float farthestDoor = 24;   // to which a path leads
constexpr float shallowestYard = 4;
constexpr float eaves = 0.6f;            // that reach over a yard: no fence stands below
constexpr size_t mostBuildings = 12'000; // on a tile: ten times what the densest quarter has

class Builder {
public:
    Builder(const BuildingRules& rules, const Streets& streets, GroundCells& cells, float width)
        : _rules(rules), _streets(streets), _cells(cells), _width(width) {}

    MapFeatures Build(const MapFeatures& features) {
        FindPlaces(features);
        for (const auto& [name, ofLayer] : features)
            if (_rules.Of.Contains(name))
                for (const MapFeature& feature : ofLayer)
                    if (feature.Form == MapFeature::Kind::Polygon && Includes(_rules.Of, name, feature))
                        BuildOn(name, feature);
        for (const Plot& house : _houses) LeadToDoor(house);
        for (const Plot& house : _houses) LayYard(house);
        return std::move(_built);
    }

private:
    struct Place {
        const MapFeature* Feature;
        FeatureBounds Bounds;
    };

    // Grounds and points that tell what the buildings there are, by the kind of building.
    void FindPlaces(const MapFeatures& features) {
        for (const BuildingRules::Kind& kind : _rules.Kinds) {
            std::vector<Place>& places = _places.emplace_back();
            for (const auto& [name, ofLayer] : features)
                if (kind.On.Contains(name))
                    for (const MapFeature& feature : ofLayer)
                        if (Includes(kind.On, name, feature)) places.push_back({&feature, BoundsOf(feature)});
        }
    }

    bool StandsOn(const MapFeature& building, const std::vector<Place>& places) {
        const FeatureBounds bounds = BoundsOf(building);
        const Vector2 middle = bounds.Middle();
        return std::ranges::any_of(places, [&](const Place& place) {
            const auto& [low, high] = place.Bounds;
            if (low.X > bounds.High.X || low.Y > bounds.High.Y || high.X < bounds.Low.X ||
                high.Y < bounds.Low.Y || _looks == 0)
                return false;
            --_looks;
            return place.Feature->Form == MapFeature::Kind::Polygon
                       ? DistanceTo(*place.Feature, middle) == 0
                       : DistanceTo(building, place.Feature->Lines[0][0]) == 0;
        });
    }

    const BuildingRules::Kind* KindOf(const std::string& layer, const MapFeature& building, float size) {
        for (size_t i = 0; i < _rules.Kinds.size(); ++i) {
            const BuildingRules::Kind& kind = _rules.Kinds[i];
            if (size < kind.From) continue;
            if (!kind.Of.IsEmpty() && !Includes(kind.Of, layer, building)) continue;
            if (!kind.On.IsEmpty() && !StandsOn(building, _places[i])) continue;
            return &kind;
        }
        return nullptr;
    }

    void BuildOn(const std::string& layer, const MapFeature& building) {
        constexpr float mostOfRow = 12;
        if (_left == 0) return;
        --_left;
        Line outline = building.Lines[0];
        for (Vector2& corner : outline) corner = corner * _width;
        const Footprint print = FootprintOf(outline);
        if (print.Width < smallest) return;
        // One with dents fills less of a rectangle than a house does.
        const float size = print.Length * print.Width * print.Share * (print.Share < 0.72f ? 1.5f : 1);
        const BuildingRules::Kind* kind = KindOf(layer, building, size);
        if (!kind) return;

        const std::optional<Streets::Spot> street = _streets.Nearest(print.Middle, farthestStreet);
        MapFeature made{MapFeature::Kind::Polygon, {}, building.Tags};
        made.Tags.Set("planted", "true");
        if (street) made.Tags.Set("street", std::to_string(street->On.Number));
        if (kind->Stays) made.Tags.Set("stays", "true");
        const Vector2 outward = street ? street->Place - print.Middle : print.Along * -1;
        if (kind->KeepsOutline) {
            TurnToStreet(outline, outward);
            return Add(kind->As, made, outline);
        }
        Plot whole = PlotTowards(print, outward);
        if (kind->Stays) return Add(kind->As, made, whole.Outline());
        const float count =
            whole.Width > widest ? std::clamp(std::round(whole.Width / widthInRow), 1.f, mostOfRow) : 1;
        Plot house = whole;
        house.Width = whole.Width / count;
        house.Depth = std::min(whole.Depth, 1.2f * house.Width + 1.5f);
        for (float i = 0; i < count; ++i) {
            house.Front = whole.Front + whole.Along() * ((i - (count - 1) / 2) * house.Width);
            Add(kind->As, made, house.Outline());
            if (street) _houses.push_back(house);
        }
    }

    static Plot PlotTowards(const Footprint& print, const Vector2& outward) {
        const Vector2 across{-print.Along.Y, print.Along.X};
        const bool isAlong = std::abs(Dot(print.Along, outward)) > std::abs(Dot(across, outward));
        Plot plot{{}, isAlong ? print.Along : across, print.Length, print.Width};
        if (isAlong) std::swap(plot.Width, plot.Depth);
        if (Dot(plot.Back, outward) > 0) plot.Back = plot.Back * -1;
        plot.Front = print.Middle - plot.Back * (plot.Depth / 2);
        return plot;
    }

    // The door is in the longest wall that looks to the street: it comes first.
    static void TurnToStreet(Line& outline, const Vector2& outward) {
        float area = 0, longest = 0;
        for (size_t i = 0; i < outline.size(); ++i)
            area += Cross(outline[i], outline[(i + 1) % outline.size()]);
        size_t front = 0;
        for (size_t i = 0; i < outline.size(); ++i) {
            const Vector2 side = outline[(i + 1) % outline.size()] - outline[i];
            const Vector2 normal = area > 0 ? Vector2{side.Y, -side.X} : Vector2{-side.Y, side.X};
            const float seen = Dot(normal, outward);
            if (seen <= longest || seen < 0.7f * Length(side) * Length(outward)) continue;
            longest = seen;
            front = i;
        }
        std::ranges::rotate(outline, outline.begin() + ptrdiff_t(front));
    }

    void Add(const std::string& layer, MapFeature& made, Line outline) {
        _cells.Mark({outline}, GroundCells::House);
        for (Vector2& corner : outline) corner = corner * (1 / _width);
        made.Lines = {std::move(outline)};
        _built[layer].push_back(made);
    }

    // Straight ahead to the pavement.
    void LeadToDoor(const Plot& house) {
        constexpr uint8_t obstacles =
            GroundCells::House | GroundCells::Hard | GroundCells::Road | GroundCells::Beyond;
        for (float way = 0.8f; way < farthestDoor; ++way) {
            const Vector2 place = house.Front - house.Back * way;
            const uint8_t uses = _cells.At(place);
            if (uses & GroundCells::Pavement) {
                if (way < 1.5f) return;
                _cells.Mark(house.Front, place, 1, GroundCells::Thing);
                std::vector<MapFeature>& paths = _built["doorway"];
                if (paths.empty()) paths.push_back({MapFeature::Kind::Line, {}, {}});
                paths[0].Lines.push_back({house.Front * (1 / _width), place * (1 / _width)});
                return;
            }
            if (uses & obstacles) return;
        }
    }

    // How far the ground behind a house is free, up to a depth.
    float RoomBehind(const Plot& house, uint8_t obstacles, float depth) const {
        for (float way = 1; way < depth; ++way)
            for (const float share : {-0.4f, 0.f, 0.4f})
                if (_cells.At(house.Front + house.Back * (house.Depth + way) +
                              house.Along() * (house.Width * share)) &
                    obstacles)
                    return way - 1;
        return depth;
    }

    // How far a yard may reach to one side, before the corner of a house that stands askew.
    float RoomAside(const Plot& yard, float most) const {
        const auto isFree = [&](float aside) {
            for (float way = 0; way < yard.Depth; ++way)
                if (_cells.At(yard.Front + yard.Back * way + yard.Along() * aside) & GroundCells::House)
                    return false;
            return true;
        };
        const float beyond = most < 0 ? -eaves : eaves;
        for (const float share : {1.f, 0.9f, 0.8f, 0.7f})
            if (isFree(most * share + beyond)) return most * share;
        return most * 0.6f;
    }

    void LayYard(const Plot& house) {
        constexpr uint8_t others = GroundCells::House | GroundCells::Beyond;
        constexpr uint8_t open = GroundCells::Lawn | GroundCells::Hard | GroundCells::Pavement |
                                 GroundCells::Road | GroundCells::Thing | GroundCells::Yard;
        // The other half of the ground belongs to the next house.
        const float depth = std::min(RoomBehind(house, others, 2 * _rules.YardDepth) / 2,
                                     RoomBehind(house, others | open, _rules.YardDepth));
        if (depth < shallowestYard || house.Width < shallowestYard) return;
        Plot yard{house.Front + house.Back * (house.Depth + eaves), house.Back, 0, depth - eaves};
        const float right = RoomAside(yard, house.Width / 2), left = -RoomAside(yard, -house.Width / 2);
        yard.Front = yard.Front + yard.Along() * ((right - left) / 2);
        yard.Width = right + left;
        Line outline = yard.Outline();
        _cells.Mark({outline}, GroundCells::Yard);
        for (Vector2& corner : outline) corner = corner * (1 / _width);
        _built["yard"].push_back({MapFeature::Kind::Polygon, {outline}, {{"planted", "true"}}});
        // At the back, where it takes no light from anybody.
        const float side = _built["yard"].size() % 2 ? 0.22f : -0.22f;
        const Vector2 tree = yard.Front + yard.Back * (0.72f * depth) + yard.Along() * (side * yard.Width);
        if (_built["yard"].size() % 5 < 3)
            _built["gardentree"].push_back(
                {MapFeature::Kind::Point, {{tree * (1 / _width)}}, {{"planted", "true"}}});
    }

    const BuildingRules& _rules;
    const Streets& _streets;
    GroundCells& _cells;
    const float _width;
    size_t _left = mostBuildings, _looks = 50'000;
    std::vector<std::vector<Place>> _places;
    std::vector<Plot> _houses; // that have a street
    MapFeatures _built;
};

} // namespace

Line Plot::Outline() const {
    const Vector2 aside = Along() * (Width / 2), back = Back * Depth;
    return {Front - aside, Front + aside, Front + aside + back, Front - aside + back};
}

Plot PlotOf(const Line& outline) {
    const Vector2 back = outline[2] - outline[1];
    const float depth = std::max(Length(back), 0.01f);
    return {(outline[0] + outline[1]) * 0.5f, back * (1 / depth), Length(outline[1] - outline[0]), depth};
}

void BuildUp(MapFeatures& features, const BuildingRules& rules, const Streets& streets, GroundCells& cells,
             float tileWidth) {
    MapFeatures built = Builder(rules, streets, cells, tileWidth).Build(features);
    for (const auto& [name, conditions] : rules.Of)
        if (std::vector<MapFeature>* buildings = features.Find(name)) buildings->clear();
    for (auto& [name, made] : built) features.Set(name, std::move(made));
}

} // namespace Palvo

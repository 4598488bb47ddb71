#include "modules/map/ground/Streets.h"

#include "modules/map/ground/Painter.h"

#include <algorithm>
#include <cmath>

namespace Palvo {
namespace {

// Ten times what a dense quarter has.
constexpr size_t mostPieces = 2500, mostCrossings = 600;

// From its direction and its distance from the tile's middle.
uint32_t NumberOf(const Vector2& along, const Vector2& place) {
    constexpr float directions = 9, apart = 24;
    const Vector2 eastward = along.X < 0 || (along.X == 0 && along.Y < 0) ? along * -1 : along;
    const auto direction = int(std::lround(std::atan2(eastward.Y, eastward.X) / 3.14159265f * directions));
    const auto distance = int(std::lround(Cross(eastward, place) / apart));
    const uint32_t n = uint32_t(direction + 100) * 2654435761u ^ uint32_t(distance + 1000) * 2246822519u;
    return (n ^ n >> 15) * 3266489917u >> 8;
}

} // namespace

Vector2 Street::Along() const { return (To - From) * (1 / Length(To - From)); }

Streets::Streets(const MapFeatures& features, const MapVisualizerConfiguration& configuration,
                 float tileWidth) {
    for (const VectorSubLayer& layer : configuration.VectorData) {
        if (!layer.HasDoors) continue;
        float widest = 0, narrowest = INFINITY;
        for (const VectorSubLayer::Paint& paint : layer.Paints) {
            widest = std::max(widest, paint.Width / 2);
            narrowest = std::min(narrowest, paint.Width / 2);
        }
        for (const auto& [name, ofLayer] : features)
            for (const MapFeature& feature : ofLayer) {
                if (feature.Form != MapFeature::Kind::Line || !Includes(layer.Of, name, feature)) continue;
                for (const MapFeature::Line& shares : feature.Lines) {
                    MapFeature::Line line = shares;
                    for (Vector2& point : line) point = point * tileWidth;
                    line = CornersOf(line);
                    for (size_t i = 1; i < line.size() && _streets.size() < mostPieces; ++i) {
                        Street& street =
                            _streets.emplace_back(line[i - 1], line[i], widest, narrowest, layer.HasDashes);
                        street.Number = NumberOf(street.Along(), line[i]);
                    }
                }
            }
    }
    const std::vector<Vector2> crossings = FindCrossings();
    for (const Vector2& crossing : crossings)
        if (std::max(std::abs(crossing.X), std::abs(crossing.Y)) < tileWidth / 2)
            PaintCrossing(ArmsAt(crossing), crossing);
    for (const Street& street : _streets)
        if (street.HasDashes) PaintDashes(street, crossings);
}

std::optional<Streets::Spot> Streets::Nearest(const Vector2& from, float within) const {
    std::optional<Spot> nearest;
    for (const Street& street : _streets) {
        const Vector2 way = street.To - street.From;
        const float share = std::clamp(Dot(from - street.From, way) / Dot(way, way), 0.f, 1.f);
        const Vector2 place = street.From + way * share;
        const float distance = Length(from - place);
        if (distance >= within) continue;
        within = distance;
        nearest.emplace(street, place, distance);
    }
    return nearest;
}

// Streets are drawn as lines which need not have a point where they meet.
std::vector<Vector2> Streets::FindCrossings() const {
    constexpr float tolerance = 2.5f, apart = 7;
    std::vector<Vector2> crossings;
    for (size_t i = 0; i < _streets.size(); ++i)
        for (size_t j = i + 1; j < _streets.size() && crossings.size() < mostCrossings; ++j) {
            const Street &a = _streets[i], &b = _streets[j];
            if (std::max(a.From.X, a.To.X) + tolerance < std::min(b.From.X, b.To.X) ||
                std::max(b.From.X, b.To.X) + tolerance < std::min(a.From.X, a.To.X) ||
                std::max(a.From.Y, a.To.Y) + tolerance < std::min(b.From.Y, b.To.Y) ||
                std::max(b.From.Y, b.To.Y) + tolerance < std::min(a.From.Y, a.To.Y))
                continue;
            const Vector2 along = a.Along(), other = b.Along();
            const float turn = Cross(along, other);
            if (std::abs(turn) < 0.35f) continue;
            const float at = Cross(b.From - a.From, other) / turn,
                        there = Cross(b.From - a.From, along) / turn;
            if (at < -tolerance || at > Length(a.To - a.From) + tolerance || there < -tolerance ||
                there > Length(b.To - b.From) + tolerance)
                continue;
            const Vector2 crossing = a.From + along * at;
            if (std::ranges::none_of(crossings,
                                     [&](const Vector2& known) { return Length(known - crossing) < apart; }))
                crossings.push_back(crossing);
        }
    return crossings;
}

std::vector<Streets::Arm> Streets::ArmsAt(const Vector2& crossing) const {
    constexpr float near = 3.5f, shortest = 14;
    std::vector<Arm> arms;
    for (const Street& street : _streets) {
        const Vector2 along = street.Along(), step = crossing - street.From;
        const float length = Length(street.To - street.From), at = Dot(step, along);
        if (std::abs(Cross(along, step)) > near || at < -near || at > length + near) continue;
        for (const Arm& arm :
             {Arm{along, length - at, street.Carriageway}, Arm{along * -1, at, street.Carriageway}}) {
            if (arm.Length < shortest) continue;
            const auto same = std::ranges::find_if(
                arms, [&](const Arm& known) { return Dot(known.Along, arm.Along) > 0.9f; });
            if (same == arms.end())
                arms.push_back(arm);
            else
                same->Carriageway = std::max(same->Carriageway, arm.Carriageway);
        }
    }
    return arms;
}

void Streets::PaintCrossing(const std::vector<Arm>& arms, const Vector2& crossing) {
    constexpr float gap = 1.2f, length = 3.4f, apart = 1.9f, farthest = 16;
    if (arms.size() < 3) return;
    for (const Arm& arm : arms) {
        // They begin where the other streets end.
        float start = 0;
        for (const Arm& other : arms)
            if (const float turn = std::abs(Cross(arm.Along, other.Along)); turn > 0.35f)
                start = std::max(start, other.Carriageway / turn);
        start += gap;
        if (start > farthest || start + length > arm.Length) continue;
        const Vector2 aside{-arm.Along.Y, arm.Along.X};
        const int count = int((2 * arm.Carriageway - 1) / apart);
        for (int i = 0; i < count; ++i) {
            const Vector2 from =
                crossing + arm.Along * start + aside * ((float(i) - float(count - 1) / 2) * apart);
            _stripes.push_back({from, from + arm.Along * length});
        }
    }
}

void Streets::PaintDashes(const Street& street, const std::vector<Vector2>& crossings) {
    constexpr float length = 3.6f, apart = 10, room = 15;
    const Vector2 along = street.Along();
    for (float at = apart / 2; at + length < Length(street.To - street.From); at += apart) {
        const Vector2 from = street.From + along * at, to = from + along * length;
        if (std::ranges::none_of(crossings,
                                 [&](const Vector2& crossing) { return Length(crossing - from) < room; }))
            _dashes.push_back({from, to});
    }
}

} // namespace Palvo

#pragma once

#include "modules/map/ground/MapVisualizerConfiguration.h"

#include <cstdint>
#include <optional>
#include <vector>

namespace Palvo {

// A straight piece of a street on which houses stand. Places are in units from the tile's middle.
struct Street {
    Vector2 From, To;
    float Reach = 0;       // to the outer edge of its pavements, from its middle
    float Carriageway = 0; // half its width
    bool HasDashes = false;
    uint32_t Number = 0; // the same for all its pieces, on other tiles as well

    Vector2 Along() const; // of length 1
};

// The streets of a tile: houses look at them, and trees and lamps stand beside them.
class Streets {
public:
    Streets(const MapFeatures& features, const MapVisualizerConfiguration& configuration, float tileWidth);

    struct Spot {
        const Street& On;
        Vector2 Place; // the nearest on its middle
        float Distance;
    };
    std::optional<Spot> Nearest(const Vector2& from, float within) const;

    // Each is as long as the carriageway's part that it crosses is wide, and lies before a crossing.
    const std::vector<MapFeature::Line>& Stripes() const { return _stripes; }
    // In the middle of the larger ones.
    const std::vector<MapFeature::Line>& Dashes() const { return _dashes; }

private:
    struct Arm {
        Vector2 Along; // from the crossing
        float Length, Carriageway;
    };
    std::vector<Vector2> FindCrossings() const;
    std::vector<Arm> ArmsAt(const Vector2& crossing) const;
    void PaintCrossing(const std::vector<Arm>& arms, const Vector2& crossing);
    void PaintDashes(const Street& street, const std::vector<Vector2>& crossings);

    std::vector<Street> _streets;
    std::vector<MapFeature::Line> _stripes, _dashes;
};

} // namespace Palvo

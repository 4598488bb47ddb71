#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace LocalServer {

// Writes open vector tiles: layers of features, whose points are steps on a grid of 4,096 cells a side.
class VectorTileWriter {
public:
    enum class Kind { Point = 1, Line = 2, Polygon = 3 };
    using Point = std::pair<int, int>; // from the north-west corner; what lies outside is allowed
    using Tags = std::vector<std::pair<std::string, std::string>>;
    static constexpr int Extent = 4096;

    void Add(const std::string& layer, Kind kind, const std::vector<Point>& points, const Tags& tags);
    std::string Finish() const;

private:
    struct Layer {
        std::string Features;
        std::vector<std::string> Keys, Values;
    };
    std::map<std::string, Layer> _layers;
};

} // namespace LocalServer

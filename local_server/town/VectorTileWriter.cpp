/*
 * Packs shapes into the protobuf bytes of a vector tile. Add encodes a feature at once and appends
 * it to its layer, which also gathers the keys and values that features refer to by index. Finish
 * then wraps the layers into a tile and leaves the writer unchanged.
 */
#include "town/VectorTileWriter.h"

#include <algorithm>

namespace LocalServer {
namespace {

// Writes seven bits per byte, lowest first, with the top bit set while more follow: 300 becomes
// the bytes AC 02.
void PutNumber(std::string& out, uint64_t number) {
    for (; number > 127; number >>= 7) out += char(number | 128);
    out += char(number);
}

void PutField(std::string& out, int field, uint64_t number) {
    PutNumber(out, uint64_t(field) << 3);
    PutNumber(out, number);
}

void PutField(std::string& out, int field, std::string_view bytes) {
    PutNumber(out, uint64_t(field) << 3 | 2);
    PutNumber(out, bytes.size());
    out += bytes;
}

// Features already written hold these indices, so the list may only grow at its end.
size_t PlaceOf(std::vector<std::string>& list, const std::string& text) {
    const auto found = std::find(list.begin(), list.end(), text);
    if (found != list.end()) return size_t(found - list.begin());
    list.push_back(text);
    return list.size() - 1;
}

// Keeps small steps short in either direction: 0, -1, 1 and -2 become 0, 1, 2 and 3.
uint64_t ZigZag(int number) { return uint32_t(number) << 1 ^ uint32_t(number >> 31); }

std::string Steps(VectorTileWriter::Kind kind, std::vector<VectorTileWriter::Point> points) {
    enum Command { MoveTo = 1, LineTo = 2, ClosePath = 7 };
    if (kind == VectorTileWriter::Kind::Polygon) {
        // Outlines run clockwise on the screen.
        int64_t area = 0;
        for (size_t i = 0; i < points.size(); ++i) {
            const auto &a = points[i], &b = points[(i + 1) % points.size()];
            area += int64_t(a.first) * b.second - int64_t(b.first) * a.second;
        }
        // With y pointing down, a positive area means clockwise. Readers take a ring that runs the
        // other way for a hole.
        if (area < 0) std::reverse(points.begin(), points.end());
    }
    std::string steps;
    VectorTileWriter::Point last{0, 0};
    const auto put = [&](const VectorTileWriter::Point& point) {
        PutNumber(steps, ZigZag(point.first - last.first));
        PutNumber(steps, ZigZag(point.second - last.second));
        last = point;
    };
    PutNumber(steps, MoveTo | 1 << 3);
    put(points[0]);
    // The count sits above the three bits of the command: three further points give 2 | 3 << 3 =
    // 26.
    if (points.size() > 1) PutNumber(steps, LineTo | uint64_t(points.size() - 1) << 3);
    for (size_t i = 1; i < points.size(); ++i) put(points[i]);
    if (kind == VectorTileWriter::Kind::Polygon) PutNumber(steps, ClosePath | 1 << 3);
    return steps;
}

} // namespace

void VectorTileWriter::Add(const std::string& layer, Kind kind, const std::vector<Point>& points,
                           const Tags& tags) {
    Layer& target = _layers[layer];
    std::string feature, places;
    for (const auto& [key, value] : tags) {
        PutNumber(places, PlaceOf(target.Keys, key));
        PutNumber(places, PlaceOf(target.Values, value));
    }
    if (!places.empty()) PutField(feature, 2, places);
    PutField(feature, 3, uint64_t(kind));
    PutField(feature, 4, Steps(kind, points));
    PutField(target.Features, 2, feature);
}

std::string VectorTileWriter::Finish() const {
    std::string tile;
    for (const auto& [name, layer] : _layers) {
        std::string body;
        PutField(body, 1, name);
        body += layer.Features;
        for (const std::string& key : layer.Keys) PutField(body, 3, key);
        for (const std::string& value : layer.Values) {
            std::string text;
            // Each value is a message of its own that holds a string, so heights are text as well.
            PutField(text, 1, value);
            PutField(body, 4, text);
        }
        PutField(body, 5, uint64_t(Extent));
        PutField(body, 15, uint64_t(2));
        PutField(tile, 3, body);
    }
    return tile;
}

} // namespace LocalServer

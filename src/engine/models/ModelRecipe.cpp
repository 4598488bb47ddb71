/*
 * Turns the parts of a recipe into a mesh of triangles. Build and BuildNode send parts through
 * AddPart, which skips what the level or the detail leaves out, finds the colours and calls
 * AddShape once for each place. Boxes go to AddBox; round shapes become an outline of rings, which
 * AddTurnedShape sweeps around y. Both work in the part's own space, with its foot at height 0 and
 * its middle on the y axis, and hand faces to PartBuilder, which bends, turns, moves, colours and
 * scales them. Corners run counterclockwise as seen from outside.
 */
#include "engine/models/ModelRecipe.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <stdexcept>

namespace Palvo {
namespace {

using Point = std::array<float, 3>;

Point Cross(const Point& a, const Point& b) {
    return {a[1] * b[2] - a[2] * b[1], a[2] * b[0] - a[0] * b[2], a[0] * b[1] - a[1] * b[0]};
}

// A vector without length, as from a face with no area, comes back pointing up instead of being
// divided by zero.
Point Unit(const Point& p) {
    const float length = std::sqrt(p[0] * p[0] + p[1] * p[1] + p[2] * p[2]);
    return length > 0 ? Point{p[0] / length, p[1] / length, p[2] / length} : Point{0, 1, 0};
}

// Turns axis a towards axis b: with a = 0 and b = 1, 90 degrees take (1, 0, 0) to (0, 1, 0).
void TurnPoint(Point& p, size_t a, size_t b, float degrees) {
    if (degrees == 0) return;
    const float radians = degrees * 3.14159265f / 180;
    const float c = std::cos(radians), s = std::sin(radians);
    const float first = p[a], second = p[b];
    p[a] = first * c - second * s;
    p[b] = first * s + second * c;
}

// Snow lies on a roof from this share of its height, and hangs down from there: the eaves keep their colour.
constexpr float snowLine = 0.44f, snowHem = 0.2f;

// Adds the faces of one part, turned and placed.
class PartBuilder {
public:
    // Refers to the mesh, the part and the snow colour without copying them, so they must outlive
    // the builder. AddPart calls SetPlace before each copy of the shape.
    PartBuilder(Mesh& mesh, const ModelPart& part, const Point& pivot, const Color& tint, const Color* snow,
                float scale)
        : _mesh(mesh), _part(part), _pivot(pivot), _tint(tint), _snow(snow), _scale(scale) {}

    void SetPlace(const ModelPlace& place) { _place = place; }
    bool WearsSnow() const { return _snow; }

    // For flat faces of three corners or more. The normal comes from the two edges at the first
    // corner, so the order of the corners decides which way the face looks.
    void Face(const std::vector<Point>& corners) {
        const Point a = {corners[1][0] - corners[0][0], corners[1][1] - corners[0][1],
                         corners[1][2] - corners[0][2]};
        const size_t last = corners.size() - 1;
        const Point b = {corners[last][0] - corners[0][0], corners[last][1] - corners[0][1],
                         corners[last][2] - corners[0][2]};
        const Point normal = Unit(Cross(a, b));
        Face(corners, std::vector<Point>(corners.size(), normal));
    }

    // Each face gets vertices of its own, even where it meets another, since normal and colour can
    // differ there. Snow is decided for the face as a whole.
    void Face(const std::vector<Point>& corners, const std::vector<Point>& normals) {
        const uint32_t first = uint32_t(_mesh.Vertices.size());
        const Color& tint = _snow && HoldsSnow(corners, normals) ? *_snow : _tint;
        for (size_t i = 0; i < corners.size(); ++i) {
            const Point p = Placed(corners[i]);
            const Point n = Unit(Turned(Leaning(normals[i], corners[i])));
            // With a Shade of 0.6 the foot gets 0.6 of the light, half the height 0.8 and the top
            // 1.
            const float light = _part.Shade + (1 - _part.Shade) * ShareOfHeight(corners[i]);
            _mesh.Vertices.push_back(
                {{p[0] * _scale, p[1] * _scale, p[2] * _scale},
                 {n[0], n[1], n[2]},
                 {ToLinear(tint.R * light), ToLinear(tint.G * light), ToLinear(tint.B * light), tint.A}});
        }
        // A fan from the first corner, which suits convex faces: four corners make 0 1 2 and 0 2
        // 3.
        for (uint32_t i = 2; i < corners.size(); ++i)
            _mesh.Indices.insert(_mesh.Indices.end(), {first, first + i - 1, first + i});
    }

private:
    // Around x, then y, then z, and the place last; another order would give another posture. It
    // moves nothing, so normals can go through it too.
    Point Turned(Point p) const {
        TurnPoint(p, 1, 2, _part.Turn[0]);
        TurnPoint(p, 2, 0, _part.Turn[1]);
        TurnPoint(p, 0, 1, _part.Turn[2]);
        return _place.Turned(p);
    }

    Point Placed(Point p) const {
        // The square gives a curve that starts upright: at half its height a part has a quarter of
        // its bend. Bending before turning keeps Bend along the part's own x and z.
        const float lean = ShareOfHeight(p) * ShareOfHeight(p);
        p[0] += _part.Bend[0] * lean;
        p[2] += _part.Bend[1] * lean;
        p = Turned(p);
        const Point at = _place.Moved({_part.At[0], _part.At[1], _part.At[2]});
        // Makes the pivot the origin, so that a node can turn around it.
        return {p[0] + at[0] - _pivot[0], p[1] + at[1] - _pivot[1], p[2] + at[2] - _pivot[2]};
    }

    // The normal of a surface that leans as its part bends.
    Point Leaning(Point normal, const Point& corner) const {
        if (_part.Size[1] <= 0) return normal;
        // The slope of the curve in Placed, whose square gives the factor 2. The check above keeps
        // flat parts from a division by zero.
        const float slope = 2 * ShareOfHeight(corner) / _part.Size[1];
        normal[1] -= slope * (normal[0] * _part.Bend[0] + normal[2] * _part.Bend[1]);
        return normal;
    }

    // The margin of 0.001 keeps a face bare that ends at the snow line, and the mean slope leaves
    // out upright walls.
    bool HoldsSnow(const std::vector<Point>& corners, const std::vector<Point>& normals) const {
        float highest = 0, slope = 0;
        for (size_t i = 0; i < corners.size(); ++i) {
            highest = std::max(highest, ShareOfHeight(corners[i]));
            slope += Turned(normals[i])[1] / float(corners.size());
        }
        return highest > snowLine + 0.001f && slope > 0.15f;
    }

    float ShareOfHeight(const Point& p) const {
        // A flat part counts as its own top: it has full light, and can hold snow if it looks up.
        return _part.Size[1] > 0 ? std::clamp(p[1] / _part.Size[1], 0.f, 1.f) : 1;
    }

    Mesh& _mesh;
    const ModelPart& _part;
    const Point _pivot;
    const Color _tint;
    const Color* const _snow; // on what looks up, or none
    const float _scale;
    ModelPlace _place;
};

// How wide and how high a round shape is at a ring around it, as shares of its size.
using Ring = std::array<float, 2>;
using Outline = std::vector<Ring>;

// With a ring where the snow begins, if it narrows there, and none where it hangs down.
Outline WithSnowLine(Outline outline) {
    const auto above = std::ranges::find_if(outline, [](const Ring& ring) { return ring[1] > snowLine; });
    if (above == outline.begin() || above == outline.end()) return outline;
    const Ring &low = above[-1], &high = above[0];
    // A cone that goes from width 1 at its foot to 0 at its top is 0.56 wide here.
    const float width = std::lerp(low[0], high[0], (snowLine - low[1]) / (high[1] - low[1]));
    if (width == low[0]) return outline;
    // The insert may move the rings, so low and high must not be used from here on.
    const auto line = outline.insert(above, Ring{width, snowLine});
    // Rings at 0, 0.3 and 0.6 become 0, 0.44 and 0.6, which gives the snow room to hang down. The
    // first ring stays even if it is higher than the hem.
    outline.erase(std::find_if(outline.begin() + 1, line, [](const Ring& ring) { return ring[1] > snowHem; }),
                  line);
    return outline;
}

void AddTurnedShape(PartBuilder& builder, const ModelPart& part, const Outline& outline, int sides,
                    bool smooth) {
    // The half step turns flats and not corners to the axes: 4 sides have their corners at 45,
    // 135, 225 and 315 degrees.
    const auto angleOf = [sides](int side) { return (float(side) + 0.5f) * 2 * 3.14159265f / float(sides); };
    const auto corner = [&](size_t ring, int side) -> Point {
        auto [width, height] = outline[ring];
        // An exact comparison works, as WithSnowLine puts in snowLine itself. The bands above and
        // below both take this corner, so no gap opens.
        if (ring > 0 && height == snowLine && builder.WearsSnow()) {
            constexpr float hanging[] = {0, 0.6f, 0.9f, 0.3f, 0.5f};
            // The first modulo gives the closing corner the share of corner 0. A share of 0.6 over
            // a ring at 0 brings it from 0.44 down to 0.176.
            const float share = hanging[side % sides % 5];
            width = std::lerp(width, outline[ring - 1][0], share);
            height = std::lerp(height, outline[ring - 1][1], share);
        }
        return {std::sin(angleOf(side)) * width * part.Size[0] / 2, height * part.Size[1],
                std::cos(angleOf(side)) * width * part.Size[2] / 2};
    };
    const auto normal = [&](size_t ring, int side) -> Point {
        // The slope is taken between the neighbours of a ring; at either end the ring itself
        // stands in for the one it lacks.
        const Ring& before = outline[ring == 0 ? 0 : ring - 1];
        const Ring& after = outline[std::min(ring + 1, outline.size() - 1)];
        const float rise = (after[1] - before[1]) * part.Size[1];
        const float fall = (before[0] - after[0]) * part.Size[0] / 2;
        return Unit({std::sin(angleOf(side)) * rise, fall, std::cos(angleOf(side)) * rise});
    };
    for (size_t ring = 0; ring + 1 < outline.size(); ++ring) {
        const Ring &low = outline[ring], &high = outline[ring + 1];
        // A ring given twice makes no band but parts the normals: each copy has the other as a
        // neighbour and so takes the slope of its own side alone.
        if (low == high) continue; // an edge
        for (int side = 0; side < sides; ++side) {
            std::vector<Point> corners = {corner(ring, side), corner(ring, side + 1),
                                          corner(ring + 1, side + 1), corner(ring + 1, side)};
            std::vector<Point> normals = {normal(ring, side), normal(ring, side + 1),
                                          normal(ring + 1, side + 1), normal(ring + 1, side)};
            // Two corners fall together at the point, so one goes and a triangle is left. The
            // width must be exactly 0 for this.
            const int missing = high[0] == 0 ? 3 : low[0] == 0 ? 0 : -1; // it ends in a point
            if (missing >= 0) {
                corners.erase(corners.begin() + missing);
                normals.erase(normals.begin() + missing);
            }
            if (smooth)
                builder.Face(corners, normals);
            else
                builder.Face(corners);
        }
    }
    if (part.Form == ModelPart::Shape::Ring) return; // it ends where it began
    std::vector<Point> lid, floor;
    for (int side = 0; side < sides; ++side) {
        lid.push_back(corner(outline.size() - 1, side));
        // Runs the other way round, so that the floor looks down while the lid looks up.
        floor.push_back(corner(0, sides - side));
    }
    if (outline.back()[0] > 0) builder.Face(lid);
    if (outline.front()[0] > 0) builder.Face(floor);
}

// Half a circle, or from -1 on a whole one.
Outline RoundOutline(int from, int steps) {
    Outline outline;
    for (int i = 0; i <= steps; ++i) {
        // 0 runs from 0 to 90 degrees, -1 from -90 to 90. A ball in 4 steps has widths 0, 0.71, 1,
        // 0.71 and 0 at heights 0, 0.15, 0.5, 0.85 and 1.
        const float angle = (float(from) + float(1 - from) * float(i) / float(steps)) * 3.14159265f / 2;
        const float height = std::sin(angle);
        // The cosine leaves a tiny rest at 90 degrees, so the tip is set to the exact 0 that
        // AddTurnedShape looks for; the foot of a ball likewise below.
        outline.push_back({i == steps ? 0 : std::cos(angle), from < 0 ? (height + 1) / 2 : height});
    }
    if (from < 0) outline.front()[0] = 0;
    return outline;
}

// What bends needs rings on its way up.
Outline StraightOutline(const ModelPart& part) {
    // Only corners are bent, so a single band would stay straight between foot and top.
    const int steps = part.Bend[0] != 0 || part.Bend[1] != 0 ? 5 : 1;
    Outline outline;
    for (int i = 0; i <= steps; ++i) {
        const float height = float(i) / float(steps);
        outline.push_back({1 + (part.Taper[0] - 1) * height, height});
    }
    return outline;
}

// Without the rings that hardly stand out between those below and above them.
Outline Simplified(const Outline& outline, const ModelPart& part, float leastBulge) {
    const float bend = std::hypot(part.Bend[0], part.Bend[1]);
    const auto sideOf = [&part, bend](const Ring& ring) {
        // The outline in cells, pushed out by the bend as in Placed, so that rings which shape the
        // curve count as bulging.
        return Ring{ring[0] * part.Size[0] / 2 + ring[1] * ring[1] * bend, ring[1] * part.Size[1]};
    };
    Outline simple = {outline[0]};
    for (size_t i = 1; i + 1 < outline.size(); ++i) {
        const Ring below = sideOf(simple.back()), here = sideOf(outline[i]), above = sideOf(outline[i + 1]);
        const Ring way = {above[0] - below[0], above[1] - below[1]};
        // Divided by the length of way this is the distance of the ring from the straight line.
        // Comparing with the product instead avoids dividing by a length of zero.
        const float bulge = std::abs((here[0] - below[0]) * way[1] - (here[1] - below[1]) * way[0]);
        if (bulge >= leastBulge * std::hypot(way[0], way[1])) simple.push_back(outline[i]);
    }
    simple.push_back(outline.back());
    return simple;
}

// A box, or with a narrow top a roof or a pyramid.
void AddBox(PartBuilder& builder, const ModelPart& part) {
    const bool isFlat = part.Size[1] <= 0;
    const auto around = [&](float height, float inset) -> std::vector<Point> {
        const float share = isFlat ? 0 : height / part.Size[1];
        // A width of 2 with a taper of 0.5 is 1.5 at half the height.
        const float x = part.Size[0] / 2 * (1 + (part.Taper[0] - 1) * share) - inset;
        const float z = part.Size[2] / 2 * (1 + (part.Taper[1] - 1) * share) - inset;
        return {{-x, height, -z}, {x, height, -z}, {x, height, z}, {-x, height, z}};
    };
    const auto sides = [&](const std::vector<Point>& low, const std::vector<Point>& high) {
        for (size_t i = 0; i < 4; ++i) {
            const size_t next = (i + 1) % 4;
            std::vector<Point> corners = {low[next], low[i], high[i], high[next]};
            // A gable gets triangles at its two ends and keeps four corners on its slopes; a
            // pyramid gets four triangles.
            if (high[i] == high[next]) corners.pop_back();
            builder.Face(corners);
        }
    };
    const std::vector<Point> foot = around(0, 0), edge = around(part.Size[1] - part.Bevel, 0);
    // What is flat is a single face that looks up.
    if (isFlat) return builder.Face({foot[3], foot[2], foot[1], foot[0]});
    // Faces take snow as a whole, so a narrowing roof is split at the snow line to keep its lower
    // part bare.
    if (builder.WearsSnow() && std::min(part.Taper[0], part.Taper[1]) < 1) {
        const std::vector<Point> line = around(part.Size[1] * snowLine, 0);
        sides(foot, line);
        sides(line, edge);
    } else {
        sides(foot, edge);
    }
    std::vector<Point> lid = edge;
    // With a bevel of 0.1 the walls end 0.1 below the top, and the lid lies 0.1 further in on each
    // side.
    if (part.Bevel > 0) sides(edge, lid = around(part.Size[1], part.Bevel));
    // A ridge or a tip has no area to cover.
    if (part.Taper[0] > 0 && part.Taper[1] > 0) builder.Face({lid[3], lid[2], lid[1], lid[0]});
    builder.Face(foot);
}

// Poles, doors and mouldings, which nobody makes out from afar.
bool IsDetail(const ModelPart& part) {
    constexpr float leastFace = 0.09f, leastHeight = 0.08f; // of what stands above the ground
    const float x = part.Size[0], y = part.Size[1], z = part.Size[2];
    // A pole of 0.1 by 0.8 by 0.1 has a largest face of 0.08 and counts as a detail. A large thin
    // slab does so only if it is raised.
    return std::max({x * y, y * z, x * z}) < leastFace || (y < leastHeight && part.At[1] > leastHeight);
}

void AddShape(PartBuilder& builder, const ModelPart& part, ModelDetail detail) {
    // Large shapes need more sides to look round from near.
    const float width = std::max(part.Size[0], part.Size[2]);
    // Kept even: a width of 1 gives 20 sides, 0.55 gives 14, and 3 stops at 32.
    int sides = part.Sides ? part.Sides : std::clamp(int(10 + 10 * width) / 2 * 2, 10, 32);
    // Settled before the detail takes sides away, so that a round shape stays smooth with fewer of
    // them.
    const bool smooth = sides > 8 && part.Form != ModelPart::Shape::Ring;
    const int steps = std::clamp(sides / 3, 3, 8);
    // 20 sides become 13, or 8 when Tiny; shapes with five or fewer keep theirs.
    if (detail == ModelDetail::Small) sides = std::max(2 * sides / 3, std::min(sides, 5));
    if (detail == ModelDetail::Tiny) sides = std::clamp(2 * sides / 5, std::min(sides, 5), 8);
    const auto add = [&](const Outline& outline) {
        const float leastBulge = detail == ModelDetail::Small ? 0.012f : 0.03f; // cells
        const Outline rings = detail == ModelDetail::Full ? outline : Simplified(outline, part, leastBulge);
        // The snow line comes after simplifying: its ring lies on a straight stretch and would be
        // dropped again.
        AddTurnedShape(builder, part, builder.WearsSnow() ? WithSnowLine(rings) : rings, sides, smooth);
    };
    switch (part.Form) {
    case ModelPart::Shape::Box:
        return AddBox(builder, part);
    case ModelPart::Shape::Cylinder:
        return add(StraightOutline(part));
    case ModelPart::Shape::Dome:
        return add(RoundOutline(0, steps));
    case ModelPart::Shape::Ball:
        return add(RoundOutline(-1, steps));
    case ModelPart::Shape::Ring: {
        const float hole = part.Taper[0];
        // From the outer ring inwards, which makes the face look up.
        if (part.Size[1] <= 0) return add({{1, 0}, {hole, 0}});
        // Underside, outer wall, top and inner wall, back to the start.
        return add({{hole, 0}, {1, 0}, {1, 1}, {hole, 1}, {hole, 0}});
    }
    case ModelPart::Shape::Turned:
        return add(part.Outline);
    }
}

void AddPart(Mesh& mesh, const ModelPart& part, const Point& pivot, int level, float scale,
             const Palette& palette, ModelDetail detail = ModelDetail::Full) {
    if (level < part.FirstLevel || level > part.LastLevel) return;
    if (detail == ModelDetail::Tiny && IsDetail(part)) return;
    // A tint is a name in the palette or else a colour such as #ff8000; ParseColor throws on
    // anything else.
    const Color* named = palette.Find(part.Tint);
    const bool isRoof = part.Tint.starts_with("roof") || part.Tint == "crown";
    PartBuilder builder(mesh, part, pivot, named ? *named : ParseColor(part.Tint),
                        isRoof ? palette.Find("snow") : nullptr, scale);
    for (const ModelPlace& place : part.Places) {
        builder.SetPlace(place);
        AddShape(builder, part, detail);
    }
}

} // namespace

std::array<float, 3> ModelPlace::Turned(const std::array<float, 3>& point) const {
    Point turned = point;
    TurnPoint(turned, 2, 0, Turn);
    return turned;
}

// Turns first, so that Step itself is not turned; chained places rely on this order.
std::array<float, 3> ModelPlace::Moved(const std::array<float, 3>& point) const {
    const Point turned = Turned(point);
    return {turned[0] + Step[0], turned[1] + Step[1], turned[2] + Step[2]};
}

MeshBounds Mesh::Bounds() const {
    if (Packed) return Packed->Bounds;
    MeshBounds bounds;
    for (size_t i = 0; i < Vertices.size(); ++i) {
        for (int axis = 0; axis < 3; ++axis) {
            const float value = Vertices[i].Position[axis];
            // The first vertex sets both ends, or a mesh away from the origin would take the
            // origin in.
            bounds.Low[axis] = i ? std::min(bounds.Low[axis], value) : value;
            bounds.High[axis] = i ? std::max(bounds.High[axis], value) : value;
        }
    }
    return bounds;
}

void Mesh::RemoveUnderside() {
    constexpr float lowest = -0.85f; // slope of what is still to be seen at 30 degrees
    constexpr uint32_t unused = ~0u;
    // Maps old indices to new ones, given at first use, so vertices that no remaining triangle
    // needs fall away.
    std::vector<uint32_t> places(Vertices.size(), unused), indices;
    std::vector<MeshVertex> vertices;
    const auto cornerOf = [this](size_t index) -> Point {
        const auto& place = Vertices[Indices[index]].Position;
        return {place[0], place[1], place[2]};
    };
    for (size_t i = 0; i + 2 < Indices.size(); i += 3) {
        const Point a = cornerOf(i), b = cornerOf(i + 1), c = cornerOf(i + 2);
        // Taken from the corners, as the normals of the vertices may be smoothed. A triangle
        // without area counts as looking up and stays.
        const Point normal =
            Unit(Cross({b[0] - a[0], b[1] - a[1], b[2] - a[2]}, {c[0] - a[0], c[1] - a[1], c[2] - a[2]}));
        if (normal[1] < lowest) continue;
        for (size_t corner = i; corner < i + 3; ++corner) {
            uint32_t& place = places[Indices[corner]];
            if (place == unused) {
                place = uint32_t(vertices.size());
                vertices.push_back(Vertices[Indices[corner]]);
            }
            indices.push_back(place);
        }
    }
    // Replaced only now, since the loop reads the old ones.
    Vertices = std::move(vertices);
    Indices = std::move(indices);
}

Color ParseColor(const std::string& text) {
    uint32_t value = 0;
    const char* end = text.data() + text.size();
    // The length is checked first, so text[0] exists. Digits that stop early, as in "#12345g",
    // leave ptr before the end and throw.
    if ((text.size() != 7 && text.size() != 9) || text[0] != '#' ||
        std::from_chars(text.data() + 1, end, value, 16).ptr != end)
        throw std::invalid_argument("No such colour: " + text);
    // Without alpha a colour is opaque: #ff8000 becomes ff8000ff, which is about 1, 0.5, 0 and 1.
    if (text.size() == 7) value = value << 8 | 255;
    const auto part = [value](int shift) { return float(value >> shift & 255) / 255; };
    return {part(24), part(16), part(8), part(0)};
}

Mesh ModelRecipe::Build(int level, const Palette& palette, ModelDetail detail) const {
    Mesh mesh;
    for (const ModelPart& part : Parts)
        AddPart(mesh, part, {0, 0, 0}, level, ScaleOf(level), palette, detail);
    if (detail != ModelDetail::Full) mesh.RemoveUnderside();
    return mesh;
}

Mesh ModelRecipe::BuildNode(const std::string& node, int level, const Palette& palette,
                            ModelDetail detail) const {
    Mesh mesh;
    const ModelNode* known = Nodes.Find(node);
    // A name that is not among the nodes keeps the origin as its pivot.
    const Point pivot = known ? Point{known->At[0], known->At[1], known->At[2]} : Point{0, 0, 0};
    for (const ModelPart& part : Parts)
        if (part.Node == node) AddPart(mesh, part, pivot, level, ScaleOf(level), palette, detail);
    // Parts of a node keep their underside, as a node can turn and show it.
    if (detail == ModelDetail::Small && node.empty()) mesh.RemoveUnderside();
    return mesh;
}

} // namespace Palvo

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

Point Unit(const Point& p) {
    const float length = std::sqrt(p[0] * p[0] + p[1] * p[1] + p[2] * p[2]);
    return length > 0 ? Point{p[0] / length, p[1] / length, p[2] / length} : Point{0, 1, 0};
}

float ToLinear(float c) { return c <= 0.04045f ? c / 12.92f : std::pow((c + 0.055f) / 1.055f, 2.4f); }

// Adds the faces of one part, turned and placed.
class PartBuilder {
public:
    PartBuilder(Mesh& mesh, const ModelPart& part, const Point& pivot, const Color& color, float scale)
        : _mesh(mesh), _part(part), _at{part.At[0] - pivot[0], part.At[1] - pivot[1], part.At[2] - pivot[2]},
          _color(color), _scale(scale) {}

    void Face(const std::vector<Point>& corners) {
        const Point a = {corners[1][0] - corners[0][0], corners[1][1] - corners[0][1],
                         corners[1][2] - corners[0][2]};
        const size_t last = corners.size() - 1;
        const Point b = {corners[last][0] - corners[0][0], corners[last][1] - corners[0][1],
                         corners[last][2] - corners[0][2]};
        const Point normal = Unit(Cross(a, b));
        Face(corners, std::vector<Point>(corners.size(), normal));
    }

    void Face(const std::vector<Point>& corners, const std::vector<Point>& normals) {
        const uint32_t first = uint32_t(_mesh.Vertices.size());
        for (size_t i = 0; i < corners.size(); ++i) {
            const Point p = Turned(corners[i]);
            const Point n = Unit(Turned(normals[i]));
            _mesh.Vertices.push_back(
                {{(p[0] + _at[0]) * _scale, (p[1] + _at[1]) * _scale, (p[2] + _at[2]) * _scale},
                 {n[0], n[1], n[2]},
                 {ToLinear(_color.R), ToLinear(_color.G), ToLinear(_color.B), _color.A}});
        }
        for (uint32_t i = 2; i < corners.size(); ++i)
            _mesh.Indices.insert(_mesh.Indices.end(), {first, first + i - 1, first + i});
    }

private:
    Point Turned(Point p) const {
        const auto turn = [&](int a, int b, float degrees) {
            if (degrees == 0) return;
            const float radians = degrees * 3.14159265f / 180;
            const float c = std::cos(radians), s = std::sin(radians);
            const float first = p[size_t(a)], second = p[size_t(b)];
            p[size_t(a)] = first * c - second * s;
            p[size_t(b)] = first * s + second * c;
        };
        turn(1, 2, _part.Turn[0]);
        turn(2, 0, _part.Turn[1]);
        turn(0, 1, _part.Turn[2]);
        return p;
    }

    Mesh& _mesh;
    const ModelPart& _part;
    const Point _at;
    Color _color;
    float _scale;
};

// A ring of the outline of a round shape: its height and its radius, both as shares of the shape's size.
struct Ring {
    float Height;
    float Radius;
};

void AddTurnedShape(PartBuilder& builder, const ModelPart& part, const std::vector<Ring>& outline, int sides,
                    bool smooth) {
    const auto corner = [&](const Ring& ring, int side) -> Point {
        const float angle = (float(side) + 0.5f) * 2 * 3.14159265f / float(sides);
        return {std::sin(angle) * ring.Radius * part.Size[0] / 2, ring.Height * part.Size[1],
                std::cos(angle) * ring.Radius * part.Size[2] / 2};
    };
    const auto normal = [&](size_t ring, int side) -> Point {
        const Ring& before = outline[ring == 0 ? 0 : ring - 1];
        const Ring& after = outline[std::min(ring + 1, outline.size() - 1)];
        const float angle = (float(side) + 0.5f) * 2 * 3.14159265f / float(sides);
        const float rise = (after.Height - before.Height) * part.Size[1];
        const float fall = (before.Radius - after.Radius) * part.Size[0] / 2;
        return Unit({std::sin(angle) * rise, fall, std::cos(angle) * rise});
    };
    for (size_t ring = 0; ring + 1 < outline.size(); ++ring) {
        for (int side = 0; side < sides; ++side) {
            const Ring &low = outline[ring], &high = outline[ring + 1];
            std::vector<Point> corners = {corner(low, side), corner(low, side + 1), corner(high, side + 1),
                                          corner(high, side)};
            std::vector<Point> normals = {normal(ring, side), normal(ring, side + 1),
                                          normal(ring + 1, side + 1), normal(ring + 1, side)};
            if (high.Radius == 0) {
                corners.pop_back();
                normals.pop_back();
            } else if (low.Radius == 0) {
                corners.erase(corners.begin());
                normals.erase(normals.begin());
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
        lid.push_back(corner(outline.back(), side));
        floor.push_back(corner(outline.front(), sides - side));
    }
    if (outline.back().Radius > 0) builder.Face(lid);
    if (outline.front().Radius > 0) builder.Face(floor);
}

std::vector<Ring> RoundOutline(float from) {
    std::vector<Ring> outline;
    constexpr int steps = 6;
    for (int i = 0; i <= steps; ++i) {
        const float angle = (from + (1 - from) * float(i) / steps) * 3.14159265f / 2;
        const float height = std::sin(angle);
        outline.push_back({from < 0 ? (height + 1) / 2 : height, i == steps ? 0 : std::cos(angle)});
    }
    if (from < 0) outline.front().Radius = 0;
    return outline;
}

void AddBox(PartBuilder& builder, const ModelPart& part) {
    const float x = part.Size[0] / 2, z = part.Size[2] / 2, y = part.Size[1], t = part.Taper;
    const Point low[4] = {{-x, 0, -z}, {x, 0, -z}, {x, 0, z}, {-x, 0, z}};
    const Point high[4] = {{-x * t, y, -z * t}, {x * t, y, -z * t}, {x * t, y, z * t}, {-x * t, y, z * t}};
    for (size_t i = 0; i < 4; ++i) {
        const size_t next = (i + 1) % 4;
        builder.Face({low[next], low[i], high[i], high[next]});
    }
    if (t > 0) builder.Face({high[3], high[2], high[1], high[0]});
    builder.Face({low[0], low[1], low[2], low[3]});
}

void AddGable(PartBuilder& builder, const ModelPart& part) {
    const float x = part.Size[0] / 2, z = part.Size[2] / 2, y = part.Size[1];
    const Point a{-x, 0, -z}, b{x, 0, -z}, c{x, 0, z}, d{-x, 0, z}, front{0, y, -z}, back{0, y, z};
    builder.Face({b, a, front});
    builder.Face({d, c, back});
    builder.Face({a, d, back, front});
    builder.Face({c, b, front, back});
    builder.Face({a, b, c, d});
}

void AddPart(Mesh& mesh, const ModelPart& part, const Point& pivot, int level, float scale,
             const Palette& palette) {
    if (level < part.FirstLevel || level > part.LastLevel) return;
    const Color* named = palette.Find(part.Tint);
    PartBuilder builder(mesh, part, pivot, named ? *named : ParseColor(part.Tint), scale);
    const int sides = part.Sides ? part.Sides : 16;
    const bool smooth = sides > 8;
    switch (part.Form) {
    case ModelPart::Shape::Box:
        return AddBox(builder, part);
    case ModelPart::Shape::Gable:
        return AddGable(builder, part);
    case ModelPart::Shape::Cylinder:
        return AddTurnedShape(builder, part, {{0, 1}, {1, part.Taper}}, sides, smooth);
    case ModelPart::Shape::Cone:
        return AddTurnedShape(builder, part, {{0, 1}, {1, 0}}, sides, smooth);
    case ModelPart::Shape::Dome:
        return AddTurnedShape(builder, part, RoundOutline(0), sides, smooth);
    case ModelPart::Shape::Ball:
        return AddTurnedShape(builder, part, RoundOutline(-1), sides, smooth);
    case ModelPart::Shape::Ring:
        return AddTurnedShape(
            builder, part, {{0, part.Taper}, {0, 1}, {1, 1}, {1, part.Taper}, {0, part.Taper}}, sides, false);
    }
}

} // namespace

MeshBounds Mesh::Bounds() const {
    MeshBounds bounds;
    for (size_t i = 0; i < Vertices.size(); ++i) {
        for (int axis = 0; axis < 3; ++axis) {
            const float value = Vertices[i].Position[axis];
            bounds.Low[axis] = i ? std::min(bounds.Low[axis], value) : value;
            bounds.High[axis] = i ? std::max(bounds.High[axis], value) : value;
        }
    }
    return bounds;
}

Color ParseColor(const std::string& text) {
    uint32_t value = 0;
    const char* end = text.data() + text.size();
    if ((text.size() != 7 && text.size() != 9) || text[0] != '#' ||
        std::from_chars(text.data() + 1, end, value, 16).ptr != end)
        throw std::invalid_argument("No such colour: " + text);
    if (text.size() == 7) value = value << 8 | 255;
    const auto part = [value](int shift) { return float(value >> shift & 255) / 255; };
    return {part(24), part(16), part(8), part(0)};
}

Mesh ModelRecipe::Build(int level, const Palette& palette) const {
    Mesh mesh;
    for (const ModelPart& part : Parts) AddPart(mesh, part, {0, 0, 0}, level, ScaleOf(level), palette);
    return mesh;
}

Mesh ModelRecipe::BuildNode(const std::string& node, int level, const Palette& palette) const {
    Mesh mesh;
    const ModelNode* known = Nodes.Find(node);
    const Point pivot = known ? Point{known->At[0], known->At[1], known->At[2]} : Point{0, 0, 0};
    for (const ModelPart& part : Parts)
        if (part.Node == node) AddPart(mesh, part, pivot, level, ScaleOf(level), palette);
    return mesh;
}

} // namespace Palvo

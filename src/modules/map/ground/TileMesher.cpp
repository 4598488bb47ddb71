#include "modules/map/ground/TileMesher.h"

#include "core/Numbers.h"
#include "modules/map/ground/Crossings.h"
#include "modules/map/ground/Planting.h"

#include <QPainterPath>
#include <QQuaternion>
#include <private/qtriangulator_p.h>

#include <algorithm>
#include <cmath>
#include <map>

namespace Palvo {
namespace {

using Line = MapFeature::Line;

// What one tile may hold: ten times what the densest quarter of a city does. Tiles come from somebody else,
// and what exceeds this is left out.
struct TileBudget {
    size_t Corners = 250'000; // one more for each piece of a long border
    size_t Models = 24'000;
    size_t Crossings = 40; // of outlines, each of which takes long to paint
};

constexpr Color shadowTint{0.02f, 0.05f, 0.16f, 0.26f};

float Length(const Vector2& v) { return std::hypot(v.X, v.Y); }

// A number that belongs to a place, so that a house looks the same each time.
uint32_t HashOf(const Vector2& place) {
    const uint32_t n =
        uint32_t(std::lround(place.X * 4)) * 2654435761u ^ uint32_t(std::lround(place.Y * 4)) * 2246822519u;
    return (n ^ n >> 15) * 3266489917u >> 8;
}

// Adds faces of one colour. They are seen from above, and from outside, with their corners clockwise.
class Painter {
public:
    Painter(Mesh& mesh, const Color& tint)
        : _mesh(mesh), _tint{ToLinear(tint.R), ToLinear(tint.G), ToLinear(tint.B), tint.A} {}

    uint32_t Corner(const Vector2& at, float height, const Vector3& normal = {0, 1, 0}) {
        MeshVertex vertex{{at.X, height, at.Y}, {normal.X, normal.Y, normal.Z}, {}};
        std::copy_n(_tint, 4, vertex.Tint);
        _mesh.Vertices.push_back(vertex);
        return uint32_t(_mesh.Vertices.size() - 1);
    }
    void Triangle(uint32_t a, uint32_t b, uint32_t c) {
        _mesh.Indices.insert(_mesh.Indices.end(), {a, b, c});
    }
    void Flat(std::initializer_list<Vector2> corners, float height) {
        const auto first = uint32_t(_mesh.Vertices.size());
        for (const Vector2& corner : corners) Corner(corner, height);
        for (uint32_t i = 2; i < corners.size(); ++i) Triangle(first, first + i - 1, first + i);
    }
    void Wall(const Vector2& left, const Vector2& right, float foot, float top) {
        const Vector2 way = right - left;
        const Vector3 normal{way.Y / Length(way), 0, -way.X / Length(way)};
        const uint32_t a = Corner(left, foot, normal), b = Corner(left, top, normal);
        const uint32_t c = Corner(right, top, normal), d = Corner(right, foot, normal);
        Triangle(a, b, c);
        Triangle(a, c, d);
    }

private:
    Mesh& _mesh;
    float _tint[4];
};

void PaintTerrain(Mesh& mesh, const TerrainLayer& terrain, float width) {
    const float side = width / float(terrain.Squares);
    for (int i = 0; i < terrain.Squares; ++i)
        for (int j = 0; j < terrain.Squares; ++j) {
            const float x = float(i) * side - width / 2, y = float(j) * side - width / 2;
            Painter(mesh, terrain.Tints[(i + j) % 2])
                .Flat({{x, y}, {x, y + side}, {x + side, y + side}, {x + side, y}}, GroundHeight);
        }
}

void PaintArea(Painter& painter, const std::vector<Line>& outlines, float height) {
    QPainterPath path; // holes are what an outline surrounds a second time
    for (const Line& outline : outlines) {
        if (outline.size() < 3) continue;
        path.moveTo(double(outline[0].X), double(outline[0].Y));
        for (size_t i = 1; i < outline.size(); ++i) path.lineTo(double(outline[i].X), double(outline[i].Y));
        path.closeSubpath();
    }
    if (path.isEmpty()) return; // which qTriangulate does not survive
    const QTriangleSet triangles = qTriangulate(path);
    std::vector<uint32_t> corners;
    for (qsizetype i = 0; i + 1 < triangles.vertices.size(); i += 2)
        corners.push_back(
            painter.Corner({float(triangles.vertices[i]), float(triangles.vertices[i + 1])}, height));
    const auto place = [&](qsizetype i) {
        return triangles.indices.type() == QVertexIndexVector::UnsignedShort
                   ? size_t(static_cast<const quint16*>(triangles.indices.data())[i])
                   : size_t(static_cast<const quint32*>(triangles.indices.data())[i]);
    };
    for (qsizetype i = 0; i + 2 < triangles.indices.size(); i += 3) {
        const size_t a = place(i), b = place(i + 1), c = place(i + 2);
        const auto at = [&](size_t corner, size_t axis) {
            return triangles.vertices[qsizetype(2 * corner + axis)];
        };
        const double area =
            (at(b, 0) - at(a, 0)) * (at(c, 1) - at(a, 1)) - (at(c, 0) - at(a, 0)) * (at(b, 1) - at(a, 1));
        if (area < 0)
            painter.Triangle(corners[a], corners[b], corners[c]);
        else
            painter.Triangle(corners[a], corners[c], corners[b]);
    }
}

// The corners of a line alone, so that a straight street costs no more than two.
Line Corners(const Line& line) {
    Line corners;
    for (size_t i = 0; i < line.size(); ++i) {
        if (!corners.empty() && Length(line[i] - corners.back()) < 0.5f) continue;
        if (!corners.empty() && i + 1 < line.size()) {
            const Vector2 before = line[i] - corners.back(), after = line[i + 1] - line[i];
            const float bend = before.X * after.Y - before.Y * after.X;
            const float ahead = before.X * after.X + before.Y * after.Y;
            if (ahead > 0 && std::abs(bend) < 0.03f * Length(before) * Length(after)) continue;
        }
        corners.push_back(line[i]);
    }
    return corners;
}

void PaintLine(Painter& painter, const Line& whole, float reach, float height) {
    const Line line = Corners(whole);
    if (line.size() < 2) return;
    const auto direction = [&](size_t i) { // of the piece behind a corner
        const Vector2 way = line[i + 1] - line[i];
        return way * (1 / Length(way));
    };
    uint32_t left = 0, right = 0;
    for (size_t i = 0; i < line.size(); ++i) {
        const Vector2 before = direction(i ? i - 1 : 0), after = direction(std::min(i, line.size() - 2));
        Vector2 way = before + after;
        if (Length(way) < 0.6f) way = after; // it turns back
        // Both sides meet on the line that halves the corner.
        way = way * (1 / Length(way));
        const float share = std::max(0.5f, way.X * after.X + way.Y * after.Y);
        const Vector2 aside = Vector2{-way.Y, way.X} * (reach / share);
        const uint32_t nextLeft = painter.Corner(line[i] + aside, height);
        const uint32_t nextRight = painter.Corner(line[i] - aside, height);
        if (i) {
            painter.Triangle(right, left, nextLeft);
            painter.Triangle(right, nextLeft, nextRight);
        }
        left = nextLeft;
        right = nextRight;
    }
    if (reach < 1) return; // a footpath
    for (const Vector2& end : {line.front(), line.back()}) {
        // Round ends fill the crossings.
        constexpr uint32_t sides = 10;
        const uint32_t first = painter.Corner(end + Vector2{0, reach}, height);
        for (uint32_t side = 1; side < sides; ++side) {
            const float angle = float(side) * 2 * 3.14159265f / sides;
            painter.Corner(end + Vector2{std::sin(angle), std::cos(angle)} * reach, height);
            if (side > 1) painter.Triangle(first, first + side - 1, first + side);
        }
    }
}

void BuildWalls(Painter& painter, const Line& line, float reach, float height) {
    constexpr float thickness = 0.9f;
    for (size_t i = 1; i < line.size(); ++i) {
        if (line[i] == line[i - 1]) continue;
        const Vector2 way = line[i] - line[i - 1];
        const Vector2 aside = Vector2{-way.Y, way.X} * (1 / Length(way));
        for (const float at : {reach - thickness, -reach}) {
            const Vector2 a = line[i - 1] + aside * at, b = line[i - 1] + aside * (at + thickness);
            const Vector2 c = line[i] + aside * (at + thickness), d = line[i] + aside * at;
            painter.Flat({a, b, c, d}, height);
            painter.Wall(b, a, GroundHeight, height);
            painter.Wall(c, b, GroundHeight, height);
            painter.Wall(d, c, GroundHeight, height);
            painter.Wall(a, d, GroundHeight, height);
        }
    }
}

struct Stand {
    Vector2 At;
    Vector2 Along{1, 0}; // of length 1
    Vector3 Size;
};

void Add(Mesh& mesh, const Mesh& model, const Stand& stand) {
    const auto first = uint32_t(mesh.Vertices.size());
    const Vector2 x = stand.Along, z{-stand.Along.Y, stand.Along.X};
    for (MeshVertex vertex : model.Vertices) {
        const Vector2 foot =
            stand.At + x * (vertex.Position[0] * stand.Size.X) + z * (vertex.Position[2] * stand.Size.Z);
        const float normal[3] = {vertex.Normal[0] / stand.Size.X, vertex.Normal[1] / stand.Size.Y,
                                 vertex.Normal[2] / stand.Size.Z};
        const float length = std::hypot(normal[0], normal[1], normal[2]);
        const Vector2 aside = x * (normal[0] / length) + z * (normal[2] / length);
        vertex.Position[0] = foot.X;
        vertex.Position[1] *= stand.Size.Y;
        vertex.Position[2] = foot.Y;
        vertex.Normal[0] = aside.X;
        vertex.Normal[1] = normal[1] / length;
        vertex.Normal[2] = aside.Y;
        mesh.Vertices.push_back(vertex);
    }
    for (const uint32_t corner : model.Indices) mesh.Indices.push_back(first + corner);
}

// The smallest outline without dents around points, clockwise.
Line HullOf(std::vector<Vector2> points) {
    std::sort(points.begin(), points.end(),
              [](const Vector2& a, const Vector2& b) { return a.X < b.X || (a.X == b.X && a.Y < b.Y); });
    Line hull;
    const auto add = [&hull](const Vector2& point, size_t first) {
        while (hull.size() > first) {
            const Vector2 a = hull.back() - hull[hull.size() - 2], b = point - hull.back();
            if (a.X * b.Y - a.Y * b.X < -0.01f) break;
            hull.pop_back();
        }
        hull.push_back(point);
    };
    for (const Vector2& point : points) add(point, 1);
    const size_t back = hull.size();
    for (size_t i = points.size() - 1; i-- > 0;) add(points[i], back);
    hull.pop_back();
    return hull;
}

// Puts the shadow of the corners from one on, each of which falls aside by a share of its height. It is soft
// at its edge.
void AddShadow(Mesh& shadows, const Mesh& mesh, size_t firstCorner, const Vector2& aside) {
    std::vector<Vector2> points;
    Vector2 middle;
    for (size_t i = firstCorner; i < mesh.Vertices.size(); ++i) {
        const float* at = mesh.Vertices[i].Position;
        points.push_back(Vector2{at[0], at[2]} + aside * std::max(at[1], 0.f));
    }
    const Line hull = HullOf(std::move(points));
    if (hull.size() < 3) return;
    for (const Vector2& corner : hull) middle = middle + corner * (1 / float(hull.size()));
    Painter whole(shadows, Color::White()), edge(shadows, {1, 1, 1, 0});
    const auto first = uint32_t(shadows.Vertices.size()), count = uint32_t(hull.size());
    for (const Vector2& corner : hull) {
        const Vector2 outward = (corner - middle) * (0.35f / std::max(Length(corner - middle), 0.35f));
        whole.Corner(corner - outward, 0);
        edge.Corner(corner + outward, 0);
    }
    for (uint32_t i = 0; i < count; ++i) {
        const uint32_t a = first + 2 * i, b = first + 2 * ((i + 1) % count);
        if (i > 0) whole.Triangle(first, a, b);
        whole.Triangle(a, a + 1, b + 1);
        whole.Triangle(a, b + 1, b);
    }
}

// A round patch of light that fades towards its edge.
void AddLight(Mesh& lights, const Vector2& lamp, float reach) {
    constexpr uint32_t sides = 10;
    const uint32_t middle = Painter(lights, Color::White()).Corner(lamp, 0.02f);
    Painter edge(lights, {1, 1, 1, 0});
    for (uint32_t side = 0; side < sides; ++side) {
        const float angle = float(side) * 2 * 3.14159265f / sides;
        edge.Corner(lamp + Vector2{std::sin(angle), std::cos(angle)} * reach, 0.02f);
        edge.Triangle(middle, middle + 1 + side, middle + 1 + (side + 1) % sides);
    }
}

// The rectangle around an outline, along its longest side, or the first of several.
Stand AroundOutline(const Line& outline, float height) {
    Vector2 along{1, 0};
    float longest = 0;
    for (size_t i = 0; i < outline.size(); ++i) {
        const Vector2 side = outline[(i + 1) % outline.size()] - outline[i];
        if (Length(side) <= longest + 0.5f) continue;
        longest = Length(side);
        along = side * (1 / longest);
    }
    float low[2] = {INFINITY, INFINITY}, high[2] = {-INFINITY, -INFINITY};
    for (const Vector2& corner : outline) {
        const float place[2] = {corner.X * along.X + corner.Y * along.Y,
                                corner.Y * along.X - corner.X * along.Y};
        for (int axis = 0; axis < 2; ++axis) {
            low[axis] = std::min(low[axis], place[axis]);
            high[axis] = std::max(high[axis], place[axis]);
        }
    }
    const float x = (low[0] + high[0]) / 2, z = (low[1] + high[1]) / 2;
    return {Vector2{along.X * x - along.Y * z, along.Y * x + along.X * z},
            along,
            {high[0] - low[0], height, high[1] - low[1]}};
}

// Cuts the mesh of a tile into squares, so that the renderer can leave out those that are not in sight.
std::vector<Mesh> Cut(const Mesh& mesh, float width) {
    constexpr int squaresPerSide = 4;
    const auto squareAt = [width](float place) {
        return std::clamp(int((place / width + 0.5f) * squaresPerSide), 0, squaresPerSide - 1);
    };
    std::vector<size_t> triangles[squaresPerSide * squaresPerSide]; // by their first indices
    for (size_t i = 0; i + 2 < mesh.Indices.size(); i += 3) {
        float middle[2] = {0, 0};
        for (size_t corner = i; corner < i + 3; ++corner) {
            const float* at = mesh.Vertices[mesh.Indices[corner]].Position;
            middle[0] += at[0] / 3;
            middle[1] += at[2] / 3;
        }
        triangles[squareAt(middle[0]) * squaresPerSide + squareAt(middle[1])].push_back(i);
    }
    std::vector<Mesh> squares;
    std::vector<uint32_t> places(mesh.Vertices.size());
    for (const std::vector<size_t>& own : triangles) {
        if (own.empty()) continue;
        Mesh& square = squares.emplace_back();
        square.Indices.reserve(own.size() * 3);
        // A corner has been taken over if the one at its new place came from it.
        std::vector<uint32_t> origins;
        for (const size_t first : own)
            for (size_t i = first; i < first + 3; ++i) {
                const uint32_t corner = mesh.Indices[i];
                uint32_t& place = places[corner];
                if (place >= origins.size() || origins[place] != corner) {
                    place = uint32_t(origins.size());
                    origins.push_back(corner);
                }
                square.Indices.push_back(place);
            }
        square.Vertices.reserve(origins.size());
        for (const uint32_t corner : origins) square.Vertices.push_back(mesh.Vertices[corner]);
    }
    return squares;
}

class TileMesher {
public:
    TileMesher(const MapVisualizerConfiguration& configuration, float width)
        : _width(width), _lampLight(configuration.LampLight) {
        const QVector3D light =
            QQuaternion::fromEulerAngles(configuration.Environment.LightAngles).rotatedVector({0, 0, 1});
        if (light.y() < -0.2f) _shadowAside = {-light.x() / light.y(), -light.z() / light.y()};
        PaintTerrain(Solid(""), configuration.Terrain, width);
    }

    void Build(const VectorSubLayer& layer, const MapFeature& feature) {
        std::vector<Line> lines = feature.Lines;
        for (Line& line : lines)
            for (Vector2& point : line) point = point * _width;
        if (lines.empty() || lines[0].empty() || !Affords(layer, feature, lines)) return;
        const uint32_t hash = HashOf(lines[0][0]);
        const float lift = layer.RandomRange * 0.01f * (float(hash % 2001) / 1000 - 1);
        for (const VectorSubLayer::Paint& paint : layer.Paints) {
            Painter painter(Solid(layer.RenderLayer), paint.Tint);
            if (feature.Form == MapFeature::Kind::Polygon)
                PaintArea(painter, lines, GroundHeight + paint.Height + lift);
            // The bank of a river is an area with a line around it.
            if (paint.Width > 0)
                for (const Line& line : lines)
                    for (const Line& border : BordersOnTile(line, feature.Form))
                        PaintLine(painter, border, paint.Width / 2, GroundHeight + paint.Height + lift);
        }
        if (layer.WallHeight > 0) {
            Painter painter(Solid(layer.RenderLayer), layer.WallTint);
            for (const Line& line : lines)
                BuildWalls(painter, line, layer.Paints.at(0).Width / 2, layer.WallHeight);
        }
        if (!layer.Models.empty()) AddModels(layer, feature, lines);
        if (layer.IsNotClaimable) {
            NotClaimableLand land{{}, feature.Form == MapFeature::Kind::Polygon};
            for (const Line& line : lines) {
                land.Lines.emplace_back();
                for (const Vector2& point : line) land.Lines.back().push_back({point.X, 0, point.Y});
            }
            _ground.NotClaimable.push_back(std::move(land));
        }
    }

    TileGround Finish() {
        for (auto& [part, mesh] : _meshes) {
            for (Mesh& square : Cut(mesh, _width)) {
                TileMesh& made = _ground.Meshes.emplace_back();
                made.Shape = std::make_shared<const Mesh>(std::move(square));
                made.RenderLayer = part.second;
                if (part.first == Part::Shadows) made.Tint = shadowTint;
                if (part.first == Part::Lights) made.Tint = made.Glow = _lampLight;
            }
            mesh = {};
        }
        return std::move(_ground);
    }

private:
    enum class Part { Solid, Shadows, Lights };
    static constexpr float smallest = 4; // of what casts a shadow

    // A line as it is, and the border of an area without the sides at which it was cut.
    std::vector<Line> BordersOnTile(const Line& line, MapFeature::Kind form) const {
        if (form != MapFeature::Kind::Polygon) return {line};
        std::vector<Line> borders;
        bool isBeyond = true;
        for (size_t i = 0; i < line.size(); ++i) {
            const Vector2 &from = line[i], &to = line[(i + 1) % line.size()];
            if (std::exchange(isBeyond, IsBeyondTile(from * (1 / _width), to * (1 / _width))) && !isBeyond)
                borders.push_back({from});
            if (!isBeyond) borders.back().push_back(to);
        }
        return borders;
    }

    Mesh& Solid(const std::string& renderLayer) { return _meshes[{Part::Solid, renderLayer}]; }

    // Whether there is room for the feature. Then it is taken.
    bool Affords(const VectorSubLayer& layer, const MapFeature& feature, const std::vector<Line>& lines) {
        constexpr float piece = 15; // of a border, by which land is marked as taken
        float corners = 0;
        for (const Line& line : lines) {
            corners += float(line.size());
            for (size_t i = 1; i < line.size() && layer.IsNotClaimable; ++i)
                corners += Length(line[i] - line[i - 1]) / piece;
        }
        const bool isPainted = feature.Form == MapFeature::Kind::Polygon && !layer.Paints.empty();
        const size_t crossings = isPainted ? CountCrossings(lines, _left.Crossings) : 0;
        if (corners > float(_left.Corners) || crossings > _left.Crossings) return false;
        _left.Corners -= size_t(corners);
        _left.Crossings -= crossings;
        return true;
    }

    void AddModels(const VectorSubLayer& layer, const MapFeature& feature, const std::vector<Line>& lines) {
        const auto add = [&](const Stand& stand) {
            if (_left.Models == 0) return;
            --_left.Models;
            const uint32_t hash = HashOf(stand.At);
            Mesh& mesh = Solid(layer.RenderLayer);
            const size_t firstCorner = mesh.Vertices.size();
            Add(mesh, layer.Models[hash % layer.Models.size()], stand);
            if (layer.Size > smallest)
                AddShadow(_meshes[{Part::Shadows, layer.RenderLayer}], mesh, firstCorner, _shadowAside);
        };
        if (feature.Form == MapFeature::Kind::Point) {
            for (const Vector2& point : lines[0]) {
                const float size = layer.Size * (0.8f + float(HashOf(point) % 400) / 1000);
                const float angle = float(HashOf(point) % 628) / 100;
                add({point, {std::cos(angle), std::sin(angle)}, {size, size, size}});
                if (layer.LightReach > 0 && _lampLight.A > 0)
                    AddLight(_meshes[{Part::Lights, layer.RenderLayer}], point, layer.LightReach);
            }
        } else if (feature.Form == MapFeature::Kind::Polygon) {
            float height = layer.Size;
            for (const char* tag : {"render_height", "height"})
                if (const std::string* text = feature.Tags.Find(tag))
                    if (TryParseNumber(*text, height)) break;
            const Stand stand = AroundOutline(lines[0], std::clamp(height, 2.f, 60.f));
            if (stand.Size.X > 0.5f && stand.Size.Z > 0.5f) add(stand);
        }
    }

    const float _width;
    const Color _lampLight;
    TileBudget _left;
    Vector2 _shadowAside;                                 // for each unit of height
    std::map<std::pair<Part, std::string>, Mesh> _meshes; // by layer, too
    TileGround _ground;
};

} // namespace

TileGround BuildTileGround(const MapFeatures& features, const MapVisualizerConfiguration& configuration,
                           float tileWidth, const std::stop_token& stop) {
    TileMesher mesher(configuration, tileWidth);
    const MapFeatures planted = PlantTile(features, configuration, tileWidth);
    for (const VectorSubLayer& layer : configuration.VectorData)
        for (const MapFeatures* all : {&features, &planted})
            for (const auto& [name, ofLayer] : *all) {
                if (!layer.Of.Contains(name)) continue;
                for (const MapFeature& feature : ofLayer) {
                    if (stop.stop_requested()) return {};
                    if (layer.Includes(name, feature)) mesher.Build(layer, feature);
                }
            }
    return mesher.Finish();
}

} // namespace Palvo

/*
 * Builds the meshes of a small earth, its clouds and the stars around it from a map of characters.
 * EarthMap turns the characters into shares of land, sand and ice and blends them between fields;
 * GlobeBuilder samples it at the points of a divided icosahedron, cuts the triangles along the
 * coast and plants trees. PositionOf leads from latitude and longitude to a place and Look leads
 * back, so both have to measure from the same pole.
 */
#include "world/Globe.h"

#include "core/Errors.h"
#include "engine/models/MeshGeometry.h"
#include "world/IModels.h"

#include <QQuaternion>

#include <algorithm>
#include <array>
#include <cmath>
#include <optional>
#include <random>
#include <vector>

namespace Palvo {
namespace {

constexpr float degree = 0.01745329252f;
constexpr float northPole = 1.6f; // from there latitudes are measured: a little beyond a right angle
constexpr float landHeight = 1.012f;
constexpr float leastLand = 0.42f; // of a field, so that narrow countries are whole
constexpr int steps = 44;          // along an edge of the icosahedron that the sphere is made of
constexpr float treeSize = 0.036f;
constexpr float starDistance = 14; // from the middle

QVector3D ColorFrom(IModels& models, const char* name) {
    const Color color = models.ColorOf(name);
    return {ToLinear(color.R), ToLinear(color.G), ToLinear(color.B)};
}

QVector3D Mixed(const QVector3D& a, const QVector3D& b, float share) {
    return a + (b - a) * std::clamp(share, 0.f, 1.f);
}

// Sand and Ice are parts of Land and not added to it: a field of "c" has 3/9 of land and 3/9 of
// sand.
struct Ground {
    float Land = 0; // its share
    float Sand = 0, Ice = 0;
};

class EarthMap {
public:
    // Empty lines are skipped, and the last row needs no line break. Rows of unequal length throw,
    // since Width is taken from the first one alone.
    explicit EarthMap(const std::string& text) {
        for (size_t at = 0, end; at < text.size(); at = end + 1) {
            end = std::min(text.find('\n', at), text.size());
            if (end > at) _rows.push_back(text.substr(at, end - at));
        }
        for (const std::string& row : _rows)
            if (row.size() != _rows[0].size()) throw Error("The rows of the earth differ in length");
        if (_rows.size() < 2) throw Error("There is no earth");
    }
    int Height() const { return int(_rows.size()); }
    int Width() const { return int(_rows[0].size()); }
    float LatitudeOf(int row) const { return 90 - (float(row) + 0.5f) * 180 / float(Height()); }
    float LongitudeOf(int column) const { return (float(column) + 0.5f) * 360 / float(Width()) - 180; }

    // Rows beyond the poles repeat the outermost one, while columns run on round the earth: column
    // -1 is the last. The width is added once, so a column may lie at most that far below 0.
    Ground Field(int row, int column) const {
        const char c = _rows[size_t(std::clamp(row, 0, Height() - 1))][size_t((column + Width()) % Width())];
        const char first = c >= 'a' ? 'a' : c >= 'A' ? 'A' : '1';
        const float land = c == '.' ? 0 : float(c - first + 1) / 9;
        return {land, first == 'a' ? land : 0, first == 'A' ? land : 0};
    }
    // Between the middles of four fields.
    Ground At(float latitude, float longitude) const {
        // Half a field is taken off because a field's value belongs to its middle. With 18 rows,
        // latitude 80 gives y = 0.5, halfway between rows 0 and 1, and each has half the weight.
        const float y = (90 - latitude) / 180 * float(Height()) - 0.5f;
        const float x = (longitude + 180) / 360 * float(Width()) - 0.5f;
        const int row = int(std::floor(y)), column = int(std::floor(x));
        Ground sum;
        for (const int down : {0, 1})
            for (const int right : {0, 1}) {
                const float share = std::abs(1 - float(down) - (y - float(row))) *
                                    std::abs(1 - float(right) - (x - float(column)));
                const Ground field = Field(row + down, column + right);
                sum.Land += share * field.Land;
                sum.Sand += share * field.Sand;
                sum.Ice += share * field.Ice;
            }
        return sum;
    }

private:
    std::vector<std::string> _rows;
};

// Appends a copy of the model with its y axis along the way out of the globe. The way must have
// length 1 and must not point straight up or down, where its cross product with the y axis is
// zero. Normals are turned but not scaled, as the size is the same along all axes. A missing model
// adds nothing.
void Plant(Mesh& mesh, const std::shared_ptr<const Mesh>& model, const QVector3D& way, float size,
           float height = landHeight, float turn = 0) {
    if (!model) return;
    // What is long lies from west to east.
    const QQuaternion upright =
        QQuaternion::fromAxes(
            QVector3D::crossProduct({0, 1, 0}, way).normalized(), way,
            QVector3D::crossProduct(QVector3D::crossProduct({0, 1, 0}, way), way).normalized()) *
        QQuaternion::fromEulerAngles(0, turn, 0);
    const auto first = uint32_t(mesh.Vertices.size());
    for (MeshVertex vertex : model->Vertices) {
        const QVector3D normal =
            upright.rotatedVector({vertex.Normal[0], vertex.Normal[1], vertex.Normal[2]});
        const QVector3D place =
            upright.rotatedVector({vertex.Position[0], vertex.Position[1], vertex.Position[2]}) * size +
            way * height * Globe::Radius;
        for (int i = 0; i < 3; ++i) {
            vertex.Position[i] = place[i];
            vertex.Normal[i] = normal[i];
        }
        mesh.Vertices.push_back(vertex);
    }
    for (const uint32_t index : model->Indices) mesh.Indices.push_back(first + index);
}

class GlobeBuilder {
public:
    GlobeBuilder(const std::string& map, IModels& models)
        : _earth(map), _deep(ColorFrom(models, "globeSea")), _shallow(ColorFrom(models, "globeShore")),
          _beach(ColorFrom(models, "globeBeach")), _grass(ColorFrom(models, "globeGrass")),
          _forest(ColorFrom(models, "globeForest")), _sand(ColorFrom(models, "globeSand")),
          _ice(ColorFrom(models, "globeIce")), _tree(models.GetFromAfar("Tree", 1, {})),
          _roundTree(models.GetFromAfar("RoundTree", 1, {})), _rock(models.GetFromAfar("Rock", 1, {})),
          _cloud(models.Get("Cloud")) {}

    std::shared_ptr<const Mesh> BuildEarth() {
        const float golden = (1 + std::sqrt(5.f)) / 2;
        std::vector<QVector3D> corners;
        for (const float a : {-1.f, 1.f})
            for (const float b : {-golden, golden})
                for (const QVector3D& corner : {QVector3D(0, a, b), QVector3D(a, b, 0), QVector3D(b, 0, a)})
                    corners.push_back(corner.normalized());
        // Neighbouring corners have a dot product of about 0.447 and the next nearest -0.447, so
        // 0.4 parts them. Of the triples of the 12 corners this leaves the 20 faces.
        const auto areNeighbours = [&](size_t a, size_t b) {
            return QVector3D::dotProduct(corners[a], corners[b]) > 0.4f;
        };
        for (size_t a = 0; a < corners.size(); ++a)
            for (size_t b = a + 1; b < corners.size(); ++b)
                for (size_t c = b + 1; c < corners.size(); ++c)
                    if (areNeighbours(a, b) && areNeighbours(b, c) && areNeighbours(a, c))
                        AddFace(corners[a], corners[b], corners[c]);
        AddTrees();
        return _mesh;
    }

    std::shared_ptr<const Mesh> BuildClouds() const {
        const auto clouds = std::make_shared<Mesh>();
        std::minstd_rand random(5);
        for (int i = 0; i < 13; ++i) {
            const float latitude = float(random() % 110) - 55, longitude = float(i) * 137.5f;
            Plant(*clouds, _cloud, Globe::PositionOf(latitude, longitude).normalized(),
                  0.07f + float(random() % 50) / 1000, 1.13f, float(random() % 40) - 20);
        }
        return clouds;
    }

private:
    struct Point {
        QVector3D Way; // from the middle, of length 1
        Palvo::Ground Ground;
        float NearLand = 0;
        // Kept so that the triangles of a face that meet in a point share its vertex. Only a point
        // on the coast gets both.
        std::optional<uint32_t> AtSea, OnLand; // its vertices, once it has them
    };

    // Undoes PositionOf: the angle from the y axis gives the latitude, and x and z change their
    // signs because the sine there is negative.
    Point Look(const QVector3D& way) const {
        const float latitude = (northPole - std::acos(std::clamp(way.y(), -1.f, 1.f))) / degree;
        const float longitude = std::atan2(-way.z(), -way.x()) / degree;
        Point point{way, _earth.At(latitude, longitude)};
        constexpr float far = 4;
        // Degrees of longitude shrink towards the poles: at latitude 60, 8 of them are as wide as
        // 4 at the equator. The lower bound of 0.2 keeps the reach within 20 degrees.
        const float wide = far / std::max(0.2f, std::cos(latitude * degree));
        for (const auto& [north, east] : {std::pair(far, 0.f),
                                          {-far, 0.f},
                                          {0.f, wide},
                                          {0.f, -wide},
                                          {far / 2, wide / 2},
                                          {-far / 2, wide / 2},
                                          {far / 2, -wide / 2},
                                          {-far / 2, -wide / 2}})
            point.NearLand += _earth.At(latitude + north, longitude + east).Land / 8;
        return point;
    }

    void AddFace(const QVector3D& a, QVector3D b, QVector3D c) {
        // Seen from outside, the corners run clockwise.
        if (QVector3D::dotProduct(QVector3D::crossProduct(b - a, c - a), a) < 0) std::swap(b, c);
        // Row 0 is corner a, the last row runs from b to c, and row i holds i + 1 points, pushed
        // out to the sphere. Between rows i and i + 1 lie 2i + 1 triangles, which makes 44 * 44 =
        // 1936 a face.
        std::vector<std::vector<Point>> rows(steps + 1);
        for (int i = 0; i <= steps; ++i)
            for (int j = 0; j <= i; ++j)
                rows[size_t(i)].push_back(
                    Look((a * float(steps - i) + b * float(i - j) + c * float(j)).normalized()));
        for (size_t i = 0; i < steps; ++i)
            for (size_t j = 0; j <= i; ++j) {
                AddTriangle({&rows[i][j], &rows[i + 1][j], &rows[i + 1][j + 1]});
                if (j < i) AddTriangle({&rows[i][j], &rows[i + 1][j + 1], &rows[i][j + 1]});
            }
    }

    // The coast runs through it, where there is as much land as it takes.
    void AddTriangle(const std::array<Point*, 3>& corners) {
        // The walk round the corners sorts them into a polygon of land and one of sea, both in the
        // order of the triangle. Where the coast passes there are two crossings, which go into
        // both: with one corner on land, land gets three corners and sea four. Land of exactly
        // leastLand counts as sea.
        std::vector<uint32_t> land, sea;
        std::vector<QVector3D> coast;
        for (size_t i = 0; i < 3; ++i) {
            Point& from = *corners[i];
            const Point& to = *corners[(i + 1) % 3];
            const float before = from.Ground.Land - leastLand, after = to.Ground.Land - leastLand;
            if (before > 0)
                land.push_back(OnLand(from));
            else
                sea.push_back(AtSea(from));
            if ((before > 0) == (after > 0)) continue;
            // Land of 0.72 and 0.32 gives 0.3 and -0.1, so the coast lies 0.75 of the way along.
            // One end is above zero and the other is not, so the divisor cannot be zero.
            const float share = before / (before - after);
            Point between{(from.Way + (to.Way - from.Way) * share).normalized(), from.Ground, from.NearLand};
            between.Ground.Land = leastLand;
            land.push_back(OnLand(between));
            sea.push_back(AtSea(between));
            // The crossing where the walk leaves the land comes first, whichever corner it began
            // with. AddCliff needs this order for a normal that points out to sea.
            coast.insert(before > 0 ? coast.begin() : coast.end(), between.Way);
        }
        AddFan(land);
        AddFan(sea);
        if (coast.size() == 2) AddCliff(coast[0], coast[1]);
    }

    uint32_t OnLand(Point& point) {
        if (!point.OnLand) point.OnLand = AddVertex(point.Way * landHeight, point.Way, LandColor(point));
        return *point.OnLand;
    }
    uint32_t AtSea(Point& point) {
        if (!point.AtSea) point.AtSea = AddVertex(point.Way, point.Way, SeaColor(point));
        return *point.AtSea;
    }

    QVector3D LandColor(const Point& point) const {
        // Sand and ice are divided by the land, because near the sea all of them are small: 0.2 of
        // sand in 0.2 of land is still pure sand. The lower bound keeps the divisor from being
        // zero.
        const float land = std::max(point.Ground.Land, 0.01f);
        const float patches =
            std::sin(point.Way.x() * 9) * std::sin(point.Way.y() * 11 + 1) * std::sin(point.Way.z() * 10 + 2);
        // Mixed clamps the share, so patches above about 0.31 are all forest and those below -0.31
        // all grass.
        QVector3D color = Mixed(_grass, _forest, 0.5f + 1.6f * patches);
        color = Mixed(color, _sand, point.Ground.Sand / land);
        return Mixed(color, _ice, point.Ground.Ice / land);
    }
    QVector3D SeaColor(const Point& point) const { return Mixed(_deep, _shallow, point.NearLand * 2.6f); }

    void AddFan(const std::vector<uint32_t>& corners) {
        for (size_t i = 2; i < corners.size(); ++i)
            _mesh->Indices.insert(_mesh->Indices.end(), {corners[0], corners[i - 1], corners[i]});
    }

    // Joins the edge of the land at 1.012 to a foot just below the sea's surface at 1. It has
    // vertices of its own, as its normal points sideways and theirs point up.
    void AddCliff(const QVector3D& a, const QVector3D& b) {
        const QVector3D out = QVector3D::crossProduct(b - a, a).normalized();
        const auto first = uint32_t(_mesh->Vertices.size());
        for (const QVector3D& end : {a, b}) {
            AddVertex(end * landHeight, out, _beach);
            AddVertex(end * 0.998f, out, _beach * 0.8f);
        }
        // Whichever way the coast runs, it is seen from the sea.
        _mesh->Indices.insert(_mesh->Indices.end(),
                              {first, first + 1, first + 2, first + 2, first + 1, first + 3, first, first + 2,
                               first + 1, first + 2, first + 3, first + 1});
    }

    uint32_t AddVertex(const QVector3D& place, const QVector3D& normal, const QVector3D& color) {
        const QVector3D at = place * Globe::Radius;
        _mesh->Vertices.push_back({{at.x(), at.y(), at.z()},
                                   {normal.x(), normal.y(), normal.z()},
                                   {color.x(), color.y(), color.z(), 1}});
        return uint32_t(_mesh->Vertices.size() - 1);
    }

    void AddTrees() {
        std::minstd_rand random(11); // the same forests every time
        for (int row = 0; row < _earth.Height(); ++row)
            for (int column = 0; column < _earth.Width(); ++column) {
                const float latitude = _earth.LatitudeOf(row);
                // Fields get narrower towards the poles, so the chance falls with them: 0.055 at
                // the equator, half of that at 60 degrees.
                const float chance = 0.055f * std::cos(latitude * degree);
                if (float(random() % 1000) / 1000 > chance) continue;
                const Ground field = _earth.Field(row, column);
                // Only fields of "9" and "i" pass: full land without ice.
                if (field.Land < 1 || field.Ice > 0) continue;
                Plant(*_mesh,
                      field.Sand > 0            ? _rock
                      : std::abs(latitude) < 25 ? _roundTree
                                                : _tree,
                      Globe::PositionOf(latitude, _earth.LongitudeOf(column)).normalized(),
                      treeSize * (0.8f + float(random() % 100) / 200));
            }
    }

    const EarthMap _earth;
    const QVector3D _deep, _shallow, _beach, _grass, _forest, _sand, _ice;
    const std::shared_ptr<const Mesh> _tree, _roundTree, _rock, _cloud;
    const std::shared_ptr<Mesh> _mesh = std::make_shared<Mesh>();
};

std::shared_ptr<const Mesh> BuildStars() {
    const auto stars = std::make_shared<Mesh>();
    std::minstd_rand random(3);
    const auto within = [&random](float low, float high) {
        return low + (high - low) * float(random() % 1000) / 1000;
    };
    for (int i = 0; i < 500; ++i) {
        const QVector3D way = QVector3D(within(-1, 1), within(-1, 1), within(-1, 1)).normalized();
        // Turns the flat diamond so that it faces the middle of the globe.
        const QQuaternion facing = QQuaternion::rotationTo({0, 0, 1}, way);
        const float size = within(0.02f, 0.075f), light = within(0.35f, 1);
        const auto first = uint32_t(stars->Vertices.size());
        for (const auto& [x, y] : {std::pair(0.f, 1.f), {0.7f, 0.f}, {0.f, -1.f}, {-0.7f, 0.f}}) {
            const QVector3D at = way * starDistance + facing.rotatedVector({x * size, y * size, 0});
            stars->Vertices.push_back({{at.x(), at.y(), at.z()}, {0, 1, 0}, {light, light, light * 0.9f, 1}});
        }
        // Seen from within only: those between the eye and the earth would lie on it.
        for (const uint32_t corner : {0, 1, 2, 0, 2, 3}) stars->Indices.push_back(first + corner);
    }
    return stars;
}

} // namespace

// Latitude 0 and longitude 0 give down = -1.6 and a place of about (-5.248, -0.153, 0), so the
// equator lies a little below the middle.
QVector3D Globe::PositionOf(float latitude, float longitude) {
    const float down = latitude * degree - northPole, east = longitude * degree;
    return QVector3D(std::sin(down) * std::cos(east), std::cos(down), std::sin(down) * std::sin(east)) *
           Radius;
}

// The builder is made before this returns, so a map with uneven rows throws here, and the models
// are asked only on the calling thread. Copies of the function share one builder, and it is meant
// for one call: BuildEarth adds to the same mesh, so a second call would lay another earth over
// the first.
std::function<Globe::Meshes()> Globe::Prepare(const std::string& map, IModels& models) {
    return [builder = std::make_shared<GlobeBuilder>(map, models)] {
        return Meshes{HoldOnce(*builder->BuildEarth()), builder->BuildClouds(), BuildStars()};
    };
}

} // namespace Palvo

#include "modules/map/ground/TileMesher.h"

#include "core/Numbers.h"
#include "modules/map/ground/Crossings.h"
#include "modules/map/ground/FlatShadow.h"
#include "modules/map/ground/Houses.h"
#include "modules/map/ground/Painter.h"
#include "modules/map/ground/Plots.h"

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

// A number that belongs to a place, so that a house looks the same each time.
uint32_t HashOf(const Vector2& place) {
    const uint32_t n =
        uint32_t(std::lround(place.X * 4)) * 2654435761u ^ uint32_t(std::lround(place.Y * 4)) * 2246822519u;
    return (n ^ n >> 15) * 3266489917u >> 8;
}

Color Mixed(const Color& a, const Color& b, float share) {
    return {a.R + (b.R - a.R) * share, a.G + (b.G - a.G) * share, a.B + (b.B - a.B) * share, a.A};
}

// The material gives lawns the chequer of the parcels.
Color Lawn(Color tint) {
    tint.A = 2;
    return tint;
}

// Meadows without an edge anywhere, not even towards the next tile.
void PaintTerrain(Mesh& mesh, const TerrainLayer& terrain, float width) {
    const int squares = terrain.Squares;
    const float side = width / float(squares);
    const auto first = uint32_t(mesh.Vertices.size()), perRow = uint32_t(squares + 1);
    for (int i = 0; i <= squares; ++i)
        for (int j = 0; j <= squares; ++j) {
            const Vector2 place{float(i % squares) * 16, float(j % squares) * 16};
            Painter(mesh, Lawn(Mixed(terrain.Tints[0], terrain.Tints[1], float(HashOf(place) % 100) / 100)))
                .Corner({float(i) * side - width / 2, float(j) * side - width / 2}, GroundHeight);
        }
    Painter painter(mesh, Color());
    for (uint32_t i = 0; i < uint32_t(squares); ++i)
        for (uint32_t j = 0; j < uint32_t(squares); ++j) {
            const uint32_t a = first + i * perRow + j, b = a + 1, c = a + perRow + 1, d = a + perRow;
            painter.Triangle(a, b, c);
            painter.Triangle(a, c, d);
        }
}

// Around an area its colour passes into that of the ground. The outline runs clockwise, holes the other way.
void PaintSoftEdge(Mesh& mesh, const Line& side, const Color& tint, const Color& ground, float reach,
                   float height) {
    const auto direction = [&](size_t from) {
        const Vector2 way = side[from + 1] - side[from];
        return way * (1 / std::max(Length(way), 0.01f));
    };
    const size_t last = side.size() - 1;
    const bool isClosed = side[0] == side[last];
    for (size_t i = 0; i <= last; ++i) {
        const Vector2 before = direction(i > 0 ? i - 1 : isClosed ? last - 1 : 0);
        const Vector2 after = direction(i < last ? i : isClosed ? 0 : last - 1);
        const float turn = std::max(0.5f, 1 + before.X * after.X + before.Y * after.Y);
        const Vector2 outward = Vector2{-before.Y - after.Y, before.X + after.X} * (reach / turn);
        const uint32_t inner = Painter(mesh, tint).Corner(side[i], height);
        Painter edge(mesh, ground);
        const uint32_t outer = edge.Corner(side[i] + outward, height);
        if (i == 0) continue;
        edge.Triangle(inner - 2, outer - 2, outer);
        edge.Triangle(inner - 2, outer, inner);
    }
}

void PaintLine(Painter& painter, const Line& whole, float reach, float height) {
    const Line line = CornersOf(whole);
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
        constexpr uint32_t sides = 8;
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

// A tile is cut into squares, so that the renderer can leave out those that are not in sight.
constexpr int SquaresPerSide = 4;
constexpr int Squares = SquaresPerSide * SquaresPerSide;

size_t SquareAt(const Vector2& place, float width) {
    const auto along = [width](float place) {
        return std::clamp(int((place / width + 0.5f) * SquaresPerSide), 0, SquaresPerSide - 1);
    };
    return size_t(along(place.X) * SquaresPerSide + along(place.Y));
}

// A mesh for each square. Many may be empty.
std::vector<Mesh> Cut(const Mesh& mesh, float width) {
    std::vector<size_t> triangles[Squares]; // by their first indices
    for (size_t i = 0; i + 2 < mesh.Indices.size(); i += 3) {
        Vector2 middle;
        for (size_t corner = i; corner < i + 3; ++corner) {
            const float* at = mesh.Vertices[mesh.Indices[corner]].Position;
            middle = middle + Vector2{at[0], at[2]} * (1 / 3.f);
        }
        triangles[SquareAt(middle, width)].push_back(i);
    }
    std::vector<Mesh> squares;
    std::vector<uint32_t> places(mesh.Vertices.size());
    for (const std::vector<size_t>& own : triangles) {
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
        : _width(width), _lampLight(configuration.LampLight),
          _meadow(Lawn(Mixed(configuration.Terrain.Tints[0], configuration.Terrain.Tints[1], 0.5f))),
          _shadowAside(ShadowAside(configuration.Environment.LightAngles)) {
        _ground.Squares.resize(Squares);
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
            const Color tint = paint.Softness > 0 ? Lawn(paint.Tint) : paint.Tint;
            Painter painter(Solid(layer.RenderLayer), tint);
            if (feature.Form == MapFeature::Kind::Polygon)
                painter.Area(lines, GroundHeight + paint.Height + lift);
            if (paint.Softness > 0)
                for (const Line& line : lines)
                    for (const Line& side : BordersOnTile(line, feature.Form))
                        // A little lower, so that it does not show on the next park.
                        PaintSoftEdge(Solid(layer.RenderLayer), side, tint, _meadow, paint.Softness,
                                      GroundHeight + paint.Height + lift - 0.004f);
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
        if (feature.Form == MapFeature::Kind::Polygon && !layer.Houses.Roofs.empty())
            AddHouse(layer, feature, lines[0]);
        if (feature.Form == MapFeature::Kind::Polygon && !layer.Fields.empty()) AddField(layer, lines[0]);
        if (feature.Form == MapFeature::Kind::Point && !layer.Models.empty())
            for (const Vector2& point : lines[0]) AddModel(layer, point);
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
        for (auto& [renderLayer, lights] : _lights)
            AddLights(_meshes[{Part::Lights, renderLayer}], std::move(lights));
        for (auto& [part, mesh] : _meshes) {
            for (Mesh& square : Cut(mesh, _width)) {
                if (square.Indices.empty()) continue;
                TileMesh& made = _ground.Meshes.emplace_back();
                made.Shape = std::make_shared<const Mesh>(std::move(square));
                made.RenderLayer = part.second;
                if (part.first == Part::Lights) made.Tint = made.Glow = _lampLight;
            }
            mesh = {};
        }
        for (size_t i = 0; i < Squares; ++i)
            if (!_shadows[i].Indices.empty())
                _ground.Squares[i].Shadows = std::make_shared<const Mesh>(std::move(_shadows[i]));
        for (TileSquare& square : _ground.Squares) {
            Mesh singles;
            for (const TileThing& thing : square.Things)
                if (thing.IsOnlyOne) Append(singles, *thing.Model.Shape, thing.Place, 0);
            if (!singles.Indices.empty()) square.Singles = std::make_shared<const Mesh>(std::move(singles));
        }
        std::erase_if(_ground.Squares, [](const TileSquare& square) { return square.Things.empty(); });
        for (TileSquare& square : _ground.Squares) square.Things.shrink_to_fit();
        return std::move(_ground);
    }

private:
    enum class Part { Solid, Lights };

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

    // Puts something into the square on which it stands.
    void Put(const TileThing& thing) {
        const Vector2 at{thing.Place.Rows[0][3], thing.Place.Rows[2][3]};
        TileSquare& square = _ground.Squares[SquareAt(at, _width)];
        MeshBounds& bounds = square.Bounds;
        const Vector2 reach{std::abs(thing.Arm.X) + std::abs(thing.OtherArm.X),
                            std::abs(thing.Arm.Y) + std::abs(thing.OtherArm.Y)};
        const float low[3] = {at.X - reach.X, 0, at.Y - reach.Y};
        const float high[3] = {at.X + reach.X, thing.Height, at.Y + reach.Y};
        for (int axis = 0; axis < 3; ++axis) {
            bounds.Low[axis] = square.Things.empty() ? low[axis] : std::min(bounds.Low[axis], low[axis]);
            bounds.High[axis] = square.Things.empty() ? high[axis] : std::max(bounds.High[axis], high[axis]);
        }
        square.Things.push_back(thing);
    }

    void AddModel(const VectorSubLayer& layer, const Vector2& point) {
        if (_left.Models == 0) return;
        --_left.Models;
        const uint32_t hash = HashOf(point);
        const float size = layer.Size * (0.8f + float(hash % 400) / 1000), angle = float(hash % 628) / 100;
        const Vector2 quarter = layer.Alike > 0 ? Vector2{std::floor(point.X / layer.Alike) * 16,
                                                          std::floor(point.Y / layer.Alike) * 16}
                                                : point;
        const size_t kind = HashOf(quarter) % layer.Models.size();
        const Vector2 along = Vector2{std::cos(angle), std::sin(angle)} * size;
        Put({.Model = layer.Models[kind],
             .Place = Upright(point, along, size, size),
             .Height = size,
             .Arm = {size / 3, 0},
             .OtherArm = {0, size / 3}});
        // What stands on the map by the hundred is round: its shadow falls the same way, however it is
        // turned.
        if (!layer.Shadows.empty())
            Put({.Model = layer.Shadows[kind],
                 .Place = Upright(point, {size, 0}, size, size),
                 .Tint = ShadowTint,
                 .Arm = {size * 2, 0},
                 .OtherArm = {0, size * 2}});
        AddLight(layer, point);
    }

    // Along is as long as the thing.
    static Placement Upright(const Vector2& at, const Vector2& along, float width, float height) {
        const Vector2 aside = Vector2{-along.Y, along.X} * (width / Length(along));
        Placement place;
        const float rows[3][4] = {
            {along.X, 0, aside.X, at.X}, {0, height, 0, 0}, {along.Y, 0, aside.Y, at.Y}};
        std::copy_n(&rows[0][0], 12, &place.Rows[0][0]);
        return place;
    }

    void AddLight(const VectorSubLayer& layer, const Vector2& place) {
        if (layer.LightReach > 0 && _lampLight.A > 0)
            _lights[layer.RenderLayer].push_back({place, layer.LightReach});
    }

    static Placement PlaceOn(const Plot& plot, float height) {
        return Upright(plot.Middle(), plot.Along() * plot.Width, plot.Depth, height);
    }

    void AddField(const VectorSubLayer& layer, const Line& outline) {
        if (_left.Models == 0 || outline.size() != 4) return;
        --_left.Models;
        const Plot plot = PlotOf(outline);
        Put({.Model = layer.Fields[HashOf(plot.Front) % layer.Fields.size()],
             .Place = PlaceOn(plot, 1),
             .Arm = plot.Along() * (plot.Width / 2),
             .OtherArm = plot.Back * (plot.Depth / 2),
             .IsYard = true});
    }

    // Streets have two colours that rule: so players know them again.
    static const Color& RoofOf(const HouseLook& look, const MapFeature& house, uint32_t hash) {
        uint32_t street = 0;
        if (const std::string* number = house.Tags.Find("street")) TryParseNumber(*number, street);
        const size_t count = look.Roofs.size(), first = street % count;
        const size_t second = (first + 1 + street / count % std::max<size_t>(count - 1, 1)) % count;
        const uint32_t chance = hash / 7 % 100;
        return look.Roofs[chance < 45 ? first : chance < 75 ? second : hash % count];
    }

    void AddHouse(const VectorSubLayer& layer, const MapFeature& feature, const Line& outline) {
        constexpr float withDents = 0.8f; // so much of a rectangle: yards among its wings are no shadow
        const HouseLook& look = layer.Houses;
        const Footprint print = FootprintOf(outline);
        const bool hasModel = !look.Narrow.empty() && outline.size() == 4;
        if (_left.Models == 0 || outline.size() < 3 || print.Width < 0.5f) return;
        --_left.Models;
        float metres = 8;
        for (const char* tag : {"render_height", "height"})
            if (const std::string* text = feature.Tags.Find(tag))
                if (TryParseNumber(*text, metres)) break;
        const uint32_t hash = HashOf(print.Middle);
        // Neighbours of one height would flicker where they touch.
        const float height = look.Height > 0 ? look.Height
                                             : std::min(HouseHeight(metres), 2 + print.Width / 2) *
                                                   (0.93f + float(hash % 140) / 1000);
        const Color& roof = RoofOf(look, feature, hash);
        TileThing house{.Height = height,
                        .Arm = print.Along * (print.Length / 2),
                        .OtherArm = Vector2{-print.Along.Y, print.Along.X} * (print.Width / 2),
                        .IsHouse = true};
        if (hasModel) {
            const Plot plot = PlotOf(outline);
            const auto& models = plot.Width > 1.25f * plot.Depth ? look.Wide : look.Narrow;
            const HouseModel& model = models[hash / 3 % models.size()];
            house.Place = PlaceOn(plot, height);
            house.Model = model.Roof;
            house.Tint = roof;
            Put(house);
            house.Model = model.Walls;
            house.Tint = {};
            if (hash % 2) AddLight(layer, plot.Front - plot.Back);
        } else {
            house.Model.Shape =
                std::make_shared<const Mesh>(BuildLargeHouse(look, outline, print, height, roof));
            house.IsOnlyOne = true;
            house.Place = Upright(print.Middle, {1, 0}, 1, 1);
        }
        Mesh& shadows = _shadows[SquareAt({house.Place.Rows[0][3], house.Place.Rows[2][3]}, _width)];
        house.FirstOfShadow = shadows.Indices.size();
        Line shadow = outline;
        for (Vector2& corner : shadow) corner = corner + _shadowAside * (height * 0.7f);
        if (print.Share < withDents && CountCrossings({shadow}, 0) == 0) {
            Painter(shadows, Color::White()).Area({shadow}, 0);
        } else {
            shadow.insert(shadow.end(), outline.begin(), outline.end());
            AddFlatShadow(shadows, shadow);
        }
        house.SizeOfShadow = shadows.Indices.size() - house.FirstOfShadow;
        Put(house);
    }

    static Mesh BuildLargeHouse(const HouseLook& look, const Line& outline, const Footprint& print,
                                float height, const Color& roof) {
        constexpr float towerWidth = 9, topWidth = 7;
        HouseTints tints = look.Tints;
        tints.Roof = roof;
        Mesh mesh = BuildHouse(outline, print.Middle, height, tints);
        const Vector2 front = (outline[0] + outline[1]) * 0.5f - print.Middle;
        const Vector2 side = outline[1] - outline[0];
        Vector2 back = Vector2{-side.Y, side.X} * (1 / std::max(Length(side), 0.01f));
        if (Dot(back, front) > 0) back = back * -1;
        const uint32_t hash = HashOf(print.Middle);
        const auto add = [&](const auto& models, const Vector2& at, float width, float foot) {
            if (!models.empty())
                Append(mesh, *models[hash % models.size()],
                       Upright(at, Vector2{back.Y, -back.X} * width, width, width), foot);
        };
        add(look.Towers, front, towerWidth, 0);
        for (const float share : {-0.26f, 0.26f}) {
            const Vector2 at = print.Along * (print.Length * share);
            const auto isOnRoof = [&](const Vector2& step) {
                return DistanceTo({MapFeature::Kind::Polygon, {outline}, {}}, print.Middle + at + step) == 0;
            };
            constexpr float reach = topWidth * 0.8f;
            if (isOnRoof({reach, 0}) && isOnRoof({-reach, 0}) && isOnRoof({0, reach}) &&
                isOnRoof({0, -reach}))
                add(look.Tops, at, topWidth, height);
        }
        return mesh;
    }

    static void Append(Mesh& mesh, const Mesh& model, const Placement& place, float foot) {
        const auto first = uint32_t(mesh.Vertices.size());
        for (MeshVertex vertex : model.Vertices) {
            const auto placed = [&place](const float(&from)[3], int row) {
                return place.Rows[row][0] * from[0] + place.Rows[row][1] * from[1] +
                       place.Rows[row][2] * from[2];
            };
            const MeshVertex whole = vertex;
            const float size = place.Rows[1][1]; // in all directions
            for (int row = 0; row < 3; ++row) {
                vertex.Position[row] =
                    placed(whole.Position, row) + place.Rows[row][3] + (row == 1 ? foot : 0);
                vertex.Normal[row] = placed(whole.Normal, row) / size;
            }
            mesh.Vertices.push_back(vertex);
        }
        for (const uint32_t corner : model.Indices) mesh.Indices.push_back(first + corner);
    }

    const float _width;
    const Color _lampLight, _meadow;
    const Vector2 _shadowAside;
    TileBudget _left;
    std::map<std::pair<Part, std::string>, Mesh> _meshes; // by layer, too
    Mesh _shadows[Squares];
    std::map<std::string, std::vector<PatchOfLight>> _lights;
    TileGround _ground;
};

} // namespace

TileGround BuildTileGround(const MapFeatures& features, const MapVisualizerConfiguration& configuration,
                           float tileWidth, const std::atomic<bool>* mustStop) {
    TileMesher mesher(configuration, tileWidth);
    for (const VectorSubLayer& layer : configuration.VectorData)
        for (const auto& [name, ofLayer] : features) {
            if (!layer.Of.Contains(name)) continue;
            for (const MapFeature& feature : ofLayer) {
                if (mustStop && *mustStop) return {};
                if (Includes(layer.Of, name, feature)) mesher.Build(layer, feature);
            }
        }
    return mesher.Finish();
}

} // namespace Palvo

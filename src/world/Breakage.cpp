#include "world/Breakage.h"

#include "world/IModels.h"

#include <QQuaternion>

#include <algorithm>
#include <array>
#include <cmath>
#include <iterator>
#include <span>
#include <vector>

namespace Palvo {
namespace {

using Polygon = std::vector<MeshVertex>;

QVector3D PlaceOf(const MeshVertex& vertex) {
    return {vertex.Position[0], vertex.Position[1], vertex.Position[2]};
}
QVector3D NormalOf(const MeshVertex& vertex) {
    return {vertex.Normal[0], vertex.Normal[1], vertex.Normal[2]};
}

void Write(float (&to)[3], const QVector3D& from) {
    for (int i = 0; i < 3; ++i) to[i] = from[i];
}

struct Plane {
    QVector3D Normal; // outwards
    float Distance;

    static Plane Through(const QVector3D& place, const QVector3D& normal) {
        return {normal, QVector3D::dotProduct(place, normal)};
    }
    float HeightOf(const MeshVertex& vertex) const {
        return QVector3D::dotProduct(PlaceOf(vertex), Normal) - Distance;
    }
};

MeshVertex Between(const MeshVertex& a, const MeshVertex& b, float share) {
    MeshVertex middle = a;
    for (int i = 0; i < 3; ++i) {
        middle.Position[i] += (b.Position[i] - a.Position[i]) * share;
        middle.Normal[i] += (b.Normal[i] - a.Normal[i]) * share;
        middle.Tint[i] += (b.Tint[i] - a.Tint[i]) * share;
    }
    return middle;
}

// Cuts a polygon in two, and returns what lies outside.
Polygon CutAt(const Plane& plane, Polygon& piece) {
    Polygon inside, outside;
    for (size_t i = 0; i < piece.size(); ++i) {
        const MeshVertex &here = piece[i], &next = piece[(i + 1) % piece.size()];
        const float from = plane.HeightOf(here), to = plane.HeightOf(next);
        (from > 0 ? outside : inside).push_back(here);
        if ((from > 0) == (to > 0)) continue;
        const MeshVertex edge = Between(here, next, from / (from - to));
        inside.push_back(edge);
        outside.push_back(edge);
    }
    piece = std::move(inside);
    return outside;
}

// Tells what of a building its own sides hide from somebody who looks at it.
class Cover {
public:
    Cover(const std::vector<Polygon>& pieces, const QVector3D& viewer)
        : _towards(viewer), _right(QVector3D::crossProduct({0, 1, 0}, viewer).normalized()),
          _up(QVector3D::crossProduct(viewer, _right)) {
        for (const Polygon& piece : pieces) {
            if (QVector3D::dotProduct(NormalOf(piece[0]), viewer) < 0.05f) continue;
            const Side side{Seen(PlaceOf(piece[0])), Seen(PlaceOf(piece[1])), Seen(PlaceOf(piece[2]))};
            const auto [left, right] = std::minmax({side[0].x(), side[1].x(), side[2].x()});
            const auto [low, high] = std::minmax({side[0].y(), side[1].y(), side[2].y()});
            for (int x = FieldOf(left); x <= FieldOf(right); ++x)
                for (int y = FieldOf(low); y <= FieldOf(high); ++y)
                    _fields[size_t(x * Fields + y)].push_back(side);
        }
    }

    bool Hides(const QVector3D& place) const {
        const QVector3D seen = Seen(place);
        const auto& sides = _fields[size_t(FieldOf(seen.x()) * Fields + FieldOf(seen.y()))];
        return std::ranges::any_of(sides, [&seen](const Side& side) {
            const auto turn = [](const QVector3D& a, const QVector3D& b, const QVector3D& c) {
                return (b.x() - a.x()) * (c.y() - a.y()) - (b.y() - a.y()) * (c.x() - a.x());
            };
            const float whole = turn(side[0], side[1], side[2]);
            if (whole == 0) return false;
            const float first = turn(side[1], side[2], seen) / whole,
                        second = turn(side[2], side[0], seen) / whole;
            const float third = 1 - first - second;
            const float nearness = first * side[0].z() + second * side[1].z() + third * side[2].z();
            return std::min({first, second, third}) >= 0 && nearness > seen.z() + 0.02f * CellSize;
        });
    }

private:
    using Side = std::array<QVector3D, 3>; // as the viewer sees it: to the right, up, and near
    static constexpr int Fields = 24;      // of the picture, along each of its sides

    static int FieldOf(float place) {
        return std::clamp(int(place / (4 * CellSize) * Fields) + Fields / 2, 0, Fields - 1);
    }
    QVector3D Seen(const QVector3D& place) const {
        return {QVector3D::dotProduct(place, _right), QVector3D::dotProduct(place, _up),
                QVector3D::dotProduct(place, _towards)};
    }

    const QVector3D _towards, _right, _up;
    std::array<std::vector<Side>, size_t(Fields* Fields)> _fields;
};

class Breaker {
public:
    Breaker(const Mesh& whole, const QVector3D& viewer)
        : _bounds(whole.Bounds()), _gaze(viewer.normalized()) {
        _viewer = QVector3D(viewer.x(), 0, viewer.z()).normalized();
        _width = std::max(_bounds.High[0] - _bounds.Low[0], _bounds.High[2] - _bounds.Low[2]);
        for (const MeshVertex& vertex : whole.Vertices) // without poles and flags
            if (std::hypot(vertex.Position[0], vertex.Position[2]) > 0.13f * _width)
                _height = std::max(_height, vertex.Position[1]);
        for (size_t i = 0; i + 2 < whole.Indices.size(); i += 3)
            _pieces.push_back({whole.Vertices[whole.Indices[i]], whole.Vertices[whole.Indices[i + 1]],
                               whole.Vertices[whole.Indices[i + 2]]});
        HollowOut();
    }

    float Height() const { return _height; }

    // Two crooked shafts from outside to the middle.
    void MakeHole() {
        const QVector3D axis = (0.8f * _viewer + QVector3D(0, 0.6f, 0)).normalized();
        const QVector3D right = QVector3D::crossProduct(QVector3D(0, 1, 0), axis).normalized();
        const QVector3D up = QVector3D::crossProduct(axis, right);
        const QVector3D middle(0, 0.66f * _height, 0);
        const auto shaft = [&](const QVector3D& centre, float radius, float turn) {
            std::vector<Plane> sides{Plane::Through(centre - 0.08f * _width * axis, -axis)};
            for (const auto& [angle, share] :
                 {std::pair(0.1f, 1.f), {1.5f, 0.75f}, {2.6f, 1.1f}, {3.9f, 0.8f}, {5.2f, 0.95f}}) {
                const QVector3D out = right * std::cos(angle + turn) + up * std::sin(angle + turn);
                sides.push_back(Plane::Through(centre + out * radius * share, out));
            }
            CutOut(sides);
        };
        shaft(middle, 0.17f * _width, 0);
        shaft(middle + (0.14f * right + 0.07f * up) * _width, 0.11f * _width, 0.7f);
    }

    // Seven wedges around the middle, each as high as it likes: from the one height at the viewer to the
    // other behind, as shares of the building's.
    void TearDown(float front, float back) {
        constexpr int count = 7;
        constexpr float whims[count] = {0.02f, -0.06f, 0.09f, 0, -0.08f, 0.07f, -0.03f};
        const float begin = std::atan2(_viewer.x(), _viewer.z());
        const float lowest = (front - 0.1f) * _height;
        std::vector<Polygon> left;
        for (Polygon& piece : _pieces) {
            if (std::ranges::all_of(piece,
                                    [&](const auto& vertex) { return vertex.Position[1] <= lowest; })) {
                left.push_back(std::move(piece));
                continue;
            }
            std::vector<Polygon> parts;
            bool isCut = false;
            for (int i = 0; i < count; ++i) {
                constexpr float wedge = 2 * float(M_PI) / count;
                const float from = begin + (float(i) - 0.5f) * wedge, middle = from + wedge / 2;
                const auto sideAt = [](float angle) {
                    return QVector3D(std::cos(angle), 0, -std::sin(angle));
                };
                const float share =
                    front + (back - front) * (1 - std::cos(middle - begin)) / 2 + whims[i] * back;
                const QVector3D out(std::sin(middle), 0, std::cos(middle));
                Polygon part = piece;
                CutAt({-sideAt(from), 0}, part);
                CutAt({sideAt(from + wedge), 0}, part);
                const Plane top = Plane::Through(
                    {0, share * _height, 0},
                    (QVector3D(0, 1, 0) + out * 3 * back * whims[(i + 3) % count]).normalized());
                isCut |= !CutAt(top, part).empty();
                if (part.size() > 2) parts.push_back(std::move(part));
            }
            if (!isCut) parts = {std::move(piece)};
            std::ranges::move(parts, std::back_inserter(left));
        }
        _pieces = std::move(left);
    }

    // The top of the roof, as it lies in the ruin.
    std::vector<Polygon> FallenRoof() const {
        const float above = 0.68f * _height;
        const QVector3D axis = QVector3D::crossProduct(QVector3D(0, 1, 0), _viewer);
        const QQuaternion tilt = QQuaternion::fromAxisAndAngle(axis, 20);
        const QVector3D place =
            _viewer * 0.08f * _width + axis * 0.06f * _width + QVector3D(0, 0.05f * _width, 0);
        std::vector<Polygon> roof;
        for (Polygon piece : _pieces) {
            float reach = 0;
            for (const MeshVertex& vertex : piece)
                reach = std::max(reach, std::hypot(vertex.Position[0], vertex.Position[2]) / _width);
            if (reach < 0.05f || reach > 0.36f) continue; // a pole, or what stands beside the roof
            CutAt({{0, -1, 0}, -above}, piece);
            if (piece.size() < 3) continue;
            for (MeshVertex& vertex : piece) {
                Write(vertex.Position,
                      place + tilt.rotatedVector(PlaceOf(vertex) - QVector3D(0, above, 0)) * 0.8f);
                Write(vertex.Normal, tilt.rotatedVector(NormalOf(vertex)));
            }
            roof.push_back(std::move(piece));
        }
        return roof;
    }
    void Add(std::vector<Polygon> pieces) { _loose = std::move(pieces); }

    // With the inner sides of the walls that the viewer looks at, from a height on.
    std::shared_ptr<const Mesh> Whole(float insideFrom) const {
        const auto mesh = std::make_shared<Mesh>();
        const auto add = [&mesh](const Polygon& piece) {
            const auto first = uint32_t(mesh->Vertices.size());
            mesh->Vertices.insert(mesh->Vertices.end(), piece.begin(), piece.end());
            for (uint32_t i = 2; i < piece.size(); ++i)
                mesh->Indices.insert(mesh->Indices.end(), {first, first + i - 1, first + i});
        };
        constexpr float thickness = 0.2f; // else the renderer draws stripes of shadow
        for (const Polygon& piece : _pieces) {
            add(piece);
            const bool isUnderneath =
                NormalOf(piece[0]).y() < -0.5f && piece[0].Position[1] < 0.3f * CellSize;
            if (isUnderneath || QVector3D::dotProduct(NormalOf(piece[0]), _viewer) > 0.25f) continue;
            if (std::ranges::all_of(piece,
                                    [&](const auto& vertex) { return vertex.Position[1] < insideFrom; }))
                continue;
            Polygon inside(piece.rbegin(), piece.rend());
            for (MeshVertex& vertex : inside) {
                const QVector3D inwards = -NormalOf(vertex);
                Write(vertex.Position, PlaceOf(vertex) + inwards * thickness);
                Write(vertex.Normal, inwards);
                Blacken(vertex);
            }
            add(inside);
        }
        for (const Polygon& piece : _loose) add(piece);
        return mesh;
    }

private:
    // Models are solid parts on top of each other. What the player does not see of their upper sides goes, so
    // that there are rooms; the floor of these is dark.
    void HollowOut() {
        const Cover cover(_pieces, _gaze);
        std::vector<Polygon> left;
        for (Polygon& piece : _pieces) {
            if (NormalOf(piece[0]).y() < 0.9f)
                left.push_back(std::move(piece));
            else
                HollowOut(piece, cover, left);
        }
        _pieces = std::move(left);
    }

    static void HollowOut(const Polygon& piece, const Cover& cover, std::vector<Polygon>& left) {
        const QVector3D corner = PlaceOf(piece[0]), one = PlaceOf(piece[1]) - corner,
                        other = PlaceOf(piece[2]) - corner, middle = corner + (one + other) / 3;
        const float size = std::max({one.length(), other.length(), (one - other).length()});
        const bool isHidden = cover.Hides(middle);
        bool isMixed = false;
        constexpr int steps = 5;
        if (size > 0.24f * CellSize)
            for (int i = 0; i <= steps && !isMixed; ++i)
                for (int j = 0; i + j <= steps && !isMixed; ++j) {
                    const QVector3D place = corner + (one * float(i) + other * float(j)) / steps;
                    isMixed = cover.Hides(middle + 0.95f * (place - middle)) != isHidden;
                }
        if (isMixed) {
            // Halved along its longest side, again and again: thin ones become few.
            const size_t first = one.length() == size ? 0 : (one - other).length() == size ? 1 : 2;
            const MeshVertex &from = piece[first], &to = piece[(first + 1) % 3],
                             &tip = piece[(first + 2) % 3];
            const MeshVertex half = Between(from, to, 0.5f);
            HollowOut({from, half, tip}, cover, left);
            HollowOut({half, to, tip}, cover, left);
            return;
        }
        constexpr float floor = 0.25f * CellSize;
        if (isHidden && middle.y() > floor) return;
        left.push_back(piece);
        if (isHidden)
            for (MeshVertex& vertex : left.back()) Blacken(vertex);
    }

    static void Blacken(MeshVertex& vertex) {
        const auto write = [&vertex](float r, float g, float b) {
            const float soot[] = {ToLinear(r / 255), ToLinear(g / 255), ToLinear(b / 255)};
            std::ranges::copy(soot, vertex.Tint);
        };
        // On floors lies some light.
        NormalOf(vertex).y() > 0.9f ? write(0x6b, 0x4f, 0x42) : write(0x4a, 0x35, 0x2f);
    }

    void CutOut(std::span<const Plane> sides) {
        std::vector<Polygon> left;
        for (Polygon& piece : _pieces) {
            const bool isBeside = std::ranges::any_of(sides, [&piece](const Plane& side) {
                return std::ranges::all_of(
                    piece, [&side](const auto& vertex) { return side.HeightOf(vertex) >= 0; });
            });
            if (isBeside) {
                left.push_back(std::move(piece));
                continue;
            }
            std::vector<Polygon> parts;
            Polygon within = piece;
            for (const Plane& side : sides) {
                Polygon rest = CutAt(side, within);
                if (rest.size() > 2) parts.push_back(std::move(rest));
                if (within.size() < 3) break;
            }
            if (within.size() < 3) parts = {std::move(piece)};
            std::ranges::move(parts, std::back_inserter(left));
        }
        _pieces = std::move(left);
    }

    const MeshBounds _bounds;
    const QVector3D _gaze; // towards the viewer
    QVector3D _viewer;     // the same, level
    float _width = 0, _height = 0;
    std::vector<Polygon> _pieces;
    std::vector<Polygon> _loose; // which nobody can look into
};

} // namespace

Breakage Breakage::Of(const std::shared_ptr<const Mesh>& whole, Damage damage, const QVector3D& viewer) {
    // Amid smoke and rubble nobody misses a corner.
    Breaker breaker(whole->WhenSmall ? *whole->WhenSmall : *whole, viewer);
    const float height = breaker.Height();
    switch (damage) {
    case Damage::None:
        break;
    case Damage::Hole:
        breaker.MakeHole();
        return {breaker.Whole(0.4f * height), whole->Bounds().High[1]};
    case Damage::Ruin:
        breaker.TearDown(0.28f, 0.94f);
        return {breaker.Whole(0), 0.5f * height};
    case Damage::Heap: {
        std::vector<std::vector<MeshVertex>> roof = breaker.FallenRoof();
        const float low = std::min(0.14f, 0.16f * CellSize / height);
        breaker.TearDown(low, 2.6f * low);
        breaker.Add(std::move(roof));
        return {breaker.Whole(0), low * height};
    }
    }
    return {whole, whole->Bounds().High[1]};
}

} // namespace Palvo

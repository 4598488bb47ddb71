/*
 * Builds flat meshes for shadows and pools of light on the ground, where the alpha of the corners
 * makes the soft edges. The shadow of a model is made by sliding its vertices aside by their
 * height, drawing a hull around them and giving that a fading rim. Moving things share round
 * meshes a unit wide, which a placement stretches and shifts. Lights are cut against their
 * neighbours, so that overlapping ones do not add up.
 */
#include "modules/map/ground/FlatShadow.h"

#include "modules/map/ground/Painter.h"

#include <QQuaternion>

#include <algorithm>
#include <numbers>

namespace Palvo {
namespace {

// The smallest outline without dents around points, clockwise. What stands out less than that does not count.
std::vector<Vector2> HullOf(std::vector<Vector2> points, float tolerance) {
    // The order from left to right is what lets one pass find the upper half of the hull and a
    // second one, backwards, the lower half.
    std::sort(points.begin(), points.end(),
              [](const Vector2& a, const Vector2& b) { return a.X < b.X || (a.X == b.X && a.Y < b.Y); });
    std::vector<Vector2> hull;
    // Corners up to the given number are fixed: the leftmost point in the first pass, the
    // rightmost one in the second.
    const auto add = [&hull, tolerance](const Vector2& point, size_t first) {
        while (hull.size() > first) {
            const Vector2 a = hull.back() - hull[hull.size() - 2], b = point - hull.back();
            if (a.X * b.Y - a.Y * b.X < -tolerance * (Length(a) + Length(b))) break;
            hull.pop_back();
        }
        hull.push_back(point);
    };
    for (const Vector2& point : points) add(point, 1);
    const size_t back = hull.size();
    for (size_t i = points.size() - 1; i-- > 0;) add(points[i], back);
    // The way back ends at the leftmost point, which is already the first corner.
    hull.pop_back();
    return hull;
}

// Rings of a radius and an alpha each, around a middle that is whole.
std::shared_ptr<const Mesh> MakeRound(std::initializer_list<std::pair<float, float>> rings) {
    constexpr uint32_t sides = 12;
    const auto mesh = std::make_shared<Mesh>();
    const uint32_t middle = Painter(*mesh, Color::White()).Corner({}, 0);
    // The rings have to come from the inside outward, for each is joined to the one before it.
    for (const auto& [radius, alpha] : rings) {
        Painter ring(*mesh, {1, 1, 1, alpha});
        const auto first = uint32_t(mesh->Vertices.size());
        for (uint32_t side = 0; side < sides; ++side) {
            const float angle = float(side) * 2 * std::numbers::pi_v<float> / sides;
            ring.Corner(Vector2{std::sin(angle), std::cos(angle)} * radius, 0);
        }
        for (uint32_t side = 0; side < sides; ++side) {
            const uint32_t a = first + side, b = first + (side + 1) % sides;
            // The innermost ring is a fan around the middle. Later ones are joined by two
            // triangles for each side, and the same corner of the ring before is exactly 12
            // vertices back.
            if (first == middle + 1) {
                ring.Triangle(middle, a, b);
                continue;
            }
            ring.Triangle(a - sides, a, b);
            ring.Triangle(a - sides, b, b - sides);
        }
    }
    return mesh;
}

struct LitCorner {
    Vector2 Place;
    float Brightness;
};

// What remains of a part of a patch where another one is not brighter.
std::vector<LitCorner> WithoutBrighter(const std::vector<LitCorner>& part, const PatchOfLight& own,
                                       const PatchOfLight& other) {
    // Beyond the line through both points where the circles cross.
    const auto beyond = [&](const Vector2& place) {
        // The squares of the place cancel out, so this changes evenly along a side and the cut
        // below is exact. For two patches of reach 5 with middles at 0 and 6 it is 12x - 36, so
        // they part at 3.
        const Vector2 step = place - own.Middle, away = place - other.Middle;
        return Dot(step, step) - own.Reach * own.Reach - Dot(away, away) + other.Reach * other.Reach;
    };
    std::vector<LitCorner> left;
    for (size_t i = 0; i < part.size(); ++i) {
        const LitCorner &from = part[i], &to = part[(i + 1) % part.size()];
        const float here = beyond(from.Place), there = beyond(to.Place);
        if (here <= 0) left.push_back(from);
        // Beyond this line the two values lie on different sides of 0, so their difference is
        // never 0. From -36 at 0 to 24 at 5 the share is 0.6: the cut is at 3, where a brightness
        // falling from 1 to 0 is 0.4.
        if ((here <= 0) == (there <= 0)) continue;
        const float share = here / (here - there);
        left.push_back({from.Place + (to.Place - from.Place) * share,
                        from.Brightness + (to.Brightness - from.Brightness) * share});
    }
    return left;
}

} // namespace

Vector2 ShadowAside(const QVector3D& lightAngles) {
    // The light shines along the turned Z axis. A direction of (0.6, -0.8, 0) gives 0.75 aside for
    // each unit of height. Light that is too level, or comes from below, gives no offset, since
    // the division would make shadows endlessly long.
    const QVector3D light = QQuaternion::fromEulerAngles(lightAngles).rotatedVector({0, 0, 1});
    return light.y() < -0.2f ? Vector2{-light.x() / light.y(), -light.z() / light.y()} : Vector2();
}

void AddFlatShadow(Mesh& shadows, const std::vector<Vector2>& points, float softness) {
    if (points.size() < 3) return;
    const std::vector<Vector2> hull = HullOf(points, softness * 0.03f);
    if (hull.size() < 3) return;
    // The mean of the corners lies within the hull, which has no dents, so moving a corner away
    // from it leads outward.
    Vector2 middle;
    for (const Vector2& corner : hull) middle = middle + corner * (1 / float(hull.size()));
    Painter whole(shadows, Color::White()), edge(shadows, {1, 1, 1, 0});
    const auto first = uint32_t(shadows.Vertices.size()), count = uint32_t(hull.size());
    for (const Vector2& corner : hull) {
        // With a softness of 0.35, a corner 2 from the middle becomes an inner one at 1.65 and an
        // outer one at 2.35. One nearer than the softness moves in just to the middle and never
        // past it.
        const Vector2 outward = (corner - middle) * (softness / std::max(Length(corner - middle), softness));
        whole.Corner(corner - outward, 0);
        edge.Corner(corner + outward, 0);
    }
    for (uint32_t i = 0; i < count; ++i) {
        // Inner and outer corners were added in turns, so the inner one of corner i is at first +
        // 2 * i and its outer one follows.
        const uint32_t a = first + 2 * i, b = first + 2 * ((i + 1) % count);
        if (i > 0) whole.Triangle(first, a, b);
        whole.Triangle(a, a + 1, b + 1);
        whole.Triangle(a, b + 1, b);
    }
}

Mesh FlatShadowOf(const Mesh& model, const Vector2& aside, float softness) {
    std::vector<Vector2> points;
    for (const MeshVertex& vertex : model.Vertices) {
        const float* at = vertex.Position;
        // Whatever reaches below the ground counts as standing on it, else its shadow would slide
        // towards the light.
        points.push_back(Vector2{at[0], at[2]} + aside * std::max(at[1], 0.f));
    }
    Mesh shadow;
    AddFlatShadow(shadow, points, softness);
    return shadow;
}

const std::shared_ptr<const Mesh>& RoundPatch() {
    static const std::shared_ptr<const Mesh> patch = MakeRound({{0.36f, 1}, {0.5f, 0}});
    return patch;
}

const std::shared_ptr<const Mesh>& RoundGlow() {
    static const std::shared_ptr<const Mesh> glow = MakeRound({{0.18f, 0.8f}, {0.34f, 0.3f}, {0.5f, 0}});
    return glow;
}

Placement PlaceOfPatch(float width, float height, const Vector2& aside) {
    constexpr float aboveGround = 0.04f;
    // For a width of 2, a height of 5 and 1 aside, the way is 3 and the length 5. The middle moves
    // by 1.5, so the patch reaches from -1 to 4 and still lies around the foot of the thing.
    const Vector2 way = aside * (height * 0.6f); // most things end in a point
    const float far = Length(way), length = width + far;
    // Without a way the patch is as long as it is wide, and any direction will do.
    const Vector2 along = far > 0.01f ? way * (1 / far) : Vector2{1, 0};
    Placement place;
    const float rows[3][4] = {{along.X * length, 0, -along.Y * width, way.X / 2},
                              {0, 1, 0, aboveGround},
                              {along.Y * length, 0, along.X * width, way.Y / 2}};
    std::copy_n(&rows[0][0], 12, &place.Rows[0][0]);
    return place;
}

void AddLights(Mesh& lights, std::vector<PatchOfLight> patches) {
    constexpr uint32_t sides = 12;
    constexpr float apart = 1; // else they are one
    constexpr size_t mostNeighbours = 12;
    const auto add = [&lights](const std::vector<LitCorner>& corners) {
        const auto first = uint32_t(lights.Vertices.size());
        for (const LitCorner& corner : corners)
            Painter(lights, {1, 1, 1, corner.Brightness}).Corner(corner.Place, 0.02f);
        for (uint32_t i = 2; i < corners.size(); ++i)
            Painter(lights, {}).Triangle(first, first + i - 1, first + i);
    };
    // Sorted by X, the patches that may overlap one lie close to it in the list, so the search can
    // go both ways from it and stop early.
    std::ranges::sort(patches, {}, [](const PatchOfLight& patch) { return patch.Middle.X; });
    // The search has to allow for the widest of all: behind a small patch that does not reach this
    // one may come a larger one that does.
    float widest = 0;
    for (const PatchOfLight& patch : patches) widest = std::max(widest, patch.Reach);
    for (size_t i = 0; i < patches.size(); ++i) {
        const PatchOfLight& patch = patches[i];
        std::vector<const PatchOfLight*> neighbours;
        bool isKnown = false;
        const auto look = [&](const PatchOfLight& other, bool isBefore) {
            const float distance = Length(other.Middle - patch.Middle);
            // Of two patches closer together than 1, the later in the order is left out. It is not
            // a neighbour either, so the one that stays is not cut by it.
            isKnown = isKnown || (isBefore && distance < apart);
            if (distance >= apart && distance < patch.Reach + other.Reach) neighbours.push_back(&other);
            return std::abs(other.Middle.X - patch.Middle.X) < patch.Reach + widest &&
                   neighbours.size() < mostNeighbours && !isKnown;
        };
        for (size_t j = i; j > 0 && look(patches[j - 1], true);) --j;
        for (size_t j = i + 1; j < patches.size() && look(patches[j], false);) ++j;
        if (isKnown) continue;
        for (uint32_t side = 0; side < sides; ++side) {
            const auto edge = [&](uint32_t at) {
                const float angle = float(at) * 2 * std::numbers::pi_v<float> / sides;
                return LitCorner{patch.Middle + Vector2{std::sin(angle), std::cos(angle)} * patch.Reach, 0};
            };
            // Each slice starts as a triangle, bright at the middle and dark at the rim. Every cut
            // is along a straight line and leaves it without dents, which is why a fan can fill
            // what remains.
            std::vector<LitCorner> part = {{patch.Middle, 1}, edge(side), edge(side + 1)};
            for (const PatchOfLight* other : neighbours) part = WithoutBrighter(part, patch, *other);
            if (part.size() > 2) add(part);
        }
    }
}

} // namespace Palvo

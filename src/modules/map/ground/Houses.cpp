/*
 * Builds simple houses from their outlines, and measures the rectangle around an outline.
 * BuildHouse simplifies the outline, falls back to that rectangle if the result is too complex or
 * crosses itself, and then tries to move it inward for a sloping roof. Walls, windows, door and
 * roof all go into one mesh. The steps count on outlines that run clockwise: that decides which
 * side is inside and which end of a wall is its left.
 */
#include "modules/map/ground/Houses.h"

#include "modules/map/ground/Crossings.h"
#include "modules/map/ground/Painter.h"

#include <algorithm>
#include <cmath>

namespace Palvo {
namespace {

using Line = MapFeature::Line;

float AreaOf(const Line& outline) { // below 0 if it runs clockwise
    float area = 0;
    for (size_t i = 0; i < outline.size(); ++i) {
        const Vector2 &a = outline[i], &b = outline[(i + 1) % outline.size()];
        area += (a.X * b.Y - a.Y * b.X) / 2;
    }
    return area;
}

// Clockwise, and without the corners that nobody would make out at its size: bays, steps and the like.
Line Simplified(Line outline, float smallest) {
    if (AreaOf(outline) > 0) std::reverse(outline.begin(), outline.end());
    // It never goes below four corners. After one is taken out, the next slides into its place, so
    // the index stays.
    for (size_t i = 0; i < outline.size() && outline.size() > 4;) {
        const Vector2 &before = outline[(i + outline.size() - 1) % outline.size()], &here = outline[i],
                      &after = outline[(i + 1) % outline.size()];
        const Vector2 way = after - before, step = here - before;
        // How far the corner is off the line between its neighbours. With a smallest size of 1.2,
        // one that is 0.5 off goes, and so does one that is 0.5 from the corner before it.
        const float aside = std::abs(way.X * step.Y - way.Y * step.X) / std::max(Length(way), 0.01f);
        if (aside < smallest / 2 || Length(step) < smallest / 2)
            outline.erase(outline.begin() + ptrdiff_t(i));
        else
            ++i;
    }
    return outline;
}

// The outline so much further inward, if it keeps its form there.
std::optional<Line> Inward(const Line& outline, float distance) {
    Line inner;
    const size_t count = outline.size();
    const auto direction = [&](size_t i) {
        const Vector2 way = outline[(i + 1) % count] - outline[i % count];
        return way * (1 / std::max(Length(way), 0.01f));
    };
    for (size_t i = 0; i < count; ++i) {
        const Vector2 before = direction(i + count - 1), after = direction(i);
        // This is 2 on a straight line, 1 at a right angle and near 0 where the outline turns back
        // on itself. Dividing by it moves both sides in by the full distance: at a right angle the
        // corner goes that far along each of them.
        const float turn = 1 + before.X * after.X + before.Y * after.Y;
        if (turn < 0.3f) return std::nullopt; // too sharp a corner
        // To the right of whoever follows the outline.
        const Vector2 inward = Vector2{before.Y + after.Y, -before.X - after.X} * (distance / turn);
        inner.push_back(outline[i] + inward);
    }
    for (size_t i = 0; i < count; ++i) {
        const Vector2 way = inner[(i + 1) % count] - inner[i], along = direction(i);
        // A side that has turned around or nearly vanished means that the outline has folded over
        // itself.
        if (way.X * along.X + way.Y * along.Y < 0.3f) return std::nullopt;
    }
    return inner;
}

// Windows in a wall, seen from outside from its left to its right. A door takes the place of the middle one.
void AddWindows(Mesh& mesh, const HouseTints& tints, const Vector2& left, const Vector2& right, float eaves,
                bool hasDoor) {
    // Windows and doors stand a little in front of the wall, as they would otherwise lie in the
    // same plane.
    constexpr float apart = 5.5f, width = 1.9f, doorWidth = 2.6f, before = 0.07f;
    const float length = Length(right - left);
    if (length < 4) return;
    const Vector2 along = (right - left) * (1 / length), outward = Vector2{along.Y, -along.X} * before;
    const auto add = [&](float at, float size, float foot, float top, const Color& tint) {
        const Vector2 middle = left + along * at + outward;
        Painter(mesh, tint).Wall(middle - along * (size / 2), middle + along * (size / 2), foot, top);
    };
    // A wall 12 long gets two places, at 3 and 9, and a door takes the second. A wall shorter than
    // 4 gets neither windows nor a door.
    const int count = std::max(int(length / apart), 1);
    for (int i = 0; i < count; ++i) {
        const float at = (float(i) + 0.5f) * length / float(count);
        if (hasDoor && i == count / 2)
            add(at, doorWidth, 0, eaves * 0.6f, tints.Door);
        else
            add(at, width, eaves * 0.36f, eaves * 0.74f, tints.Window);
    }
}

Color Mixed(const Color& a, const Color& b, float share) {
    return {a.R + (b.R - a.R) * share, a.G + (b.G - a.G) * share, a.B + (b.B - a.B) * share, a.A};
}

} // namespace

Footprint FootprintOf(const Line& outline) {
    Footprint print;
    float longest = 0;
    for (size_t i = 0; i < outline.size(); ++i) {
        const Vector2 side = outline[(i + 1) % outline.size()] - outline[i];
        // A side has to be longer by more than half a unit to take over, so small differences
        // between equal sides do not turn the house.
        if (Length(side) <= longest + 0.5f) continue; // the first of several
        longest = Length(side);
        print.Along = side * (1 / longest);
    }
    float low[2] = {INFINITY, INFINITY}, high[2] = {-INFINITY, -INFINITY};
    for (const Vector2& corner : outline) {
        // The corner as seen along the longest side and across it, so that the rectangle can be
        // measured as if it were upright.
        const float place[2] = {corner.X * print.Along.X + corner.Y * print.Along.Y,
                                corner.Y * print.Along.X - corner.X * print.Along.Y};
        for (int axis = 0; axis < 2; ++axis) {
            low[axis] = std::min(low[axis], place[axis]);
            high[axis] = std::max(high[axis], place[axis]);
        }
    }
    // The middle is found in the turned directions and then turned back.
    const float x = (low[0] + high[0]) / 2, z = (low[1] + high[1]) / 2;
    print.Middle = {print.Along.X * x - print.Along.Y * z, print.Along.Y * x + print.Along.X * z};
    print.Length = high[0] - low[0];
    print.Width = high[1] - low[1];
    print.Share = std::abs(AreaOf(outline)) / std::max(print.Length * print.Width, 0.01f);
    // The longest side need not run along the greater extent, for example where an outline has
    // many short steps. After this, Length is never the smaller one.
    if (print.Width > print.Length) {
        std::swap(print.Length, print.Width);
        print.Along = {-print.Along.Y, print.Along.X};
    }
    return print;
}

// A house of 10 metres becomes 6.4 high. Below about 0.7 metres it stays at 3.6, and above about
// 15.3 at 8.
float HouseHeight(float metres) { return std::clamp(3.4f + 0.3f * metres, 3.6f, 8.f); }

Mesh BuildHouse(const Line& outline, const Vector2& middle, float height, const HouseTints& tints) {
    constexpr size_t mostCorners = 60;
    const Footprint print = FootprintOf(outline);
    // The door belongs to the first side as given. It is noted now, because simplifying may turn
    // the outline around or drop that side. The outline needs at least two corners for this.
    const Vector2 door = (outline[0] + outline[1]) * 0.5f - middle;
    Line base = Simplified(outline, std::clamp(print.Width * 0.05f, 1.2f, 5.f));
    if (base.size() > mostCorners || CountCrossings({base}, 0) > 0) {
        // The corners of the rectangle are listed clockwise, like those of a simplified outline.
        const Vector2 along = print.Along * (print.Length / 2);
        const Vector2 aside = Vector2{-print.Along.Y, print.Along.X} * (print.Width / 2);
        base = {print.Middle - along - aside, print.Middle - along + aside, print.Middle + along + aside,
                print.Middle + along - aside};
    }
    // Only now do the corners become relative to the middle, since the rectangle above is still in
    // the places of the outline.
    for (Vector2& corner : base) corner = corner - middle;
    float slope = std::clamp(print.Width * 0.2f, 0.8f, 3.5f);
    std::optional<Line> top;
    // A house 10 wide tries a slope of 2, then 1. If no slope fits, there is no top and the roof
    // lies flat on the walls, which then are higher.
    for (; !top && slope > 0.5f; slope /= 2) top = Inward(base, slope);
    Mesh mesh;
    Painter walls(mesh, tints.Wall), roof(mesh, tints.Roof);
    const float eaves = top ? height * 0.72f : height * 0.85f;
    const auto distanceFromDoor = [&](size_t i) {
        return DistanceTo({MapFeature::Kind::Line, {{base[i], base[(i + 1) % base.size()]}}, {}}, door);
    };
    // The wall nearest to the noted place gets the door, whatever has become of the first side.
    size_t front = 0;
    for (size_t i = 1; i < base.size(); ++i)
        if (distanceFromDoor(i) < distanceFromDoor(front)) front = i;
    for (size_t i = 0; i < base.size(); ++i) {
        const size_t next = (i + 1) % base.size();
        // On a clockwise outline, the next corner is on the left for whoever looks from outside.
        walls.Wall(base[next], base[i], 0, eaves);
        AddWindows(mesh, tints, base[next], base[i], eaves, i == front);
        if (top) roof.Slope(base[next], base[i], (*top)[next], (*top)[i], eaves, height);
    }
    Painter(mesh, Mixed(tints.Roof, tints.Wall, 0.35f)).Area({top ? *top : base}, top ? height : eaves);
    return mesh;
}

} // namespace Palvo

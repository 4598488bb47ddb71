#pragma once

#include "core/Vector2.h"

#include <cmath>
#include <compare>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

namespace Palvo {

// A cell of a square grid: of a base, of a battle, of a map tile. Sums and products wrap on overflow.
struct GridPosition {
    int32_t X = 0;
    int32_t Y = 0;

    constexpr GridPosition() = default;
    constexpr GridPosition(int32_t x, int32_t y) : X(x), Y(y) {}
    // The cell of a number that GridPosID gave.
    constexpr GridPosition(int32_t gridPosId, int32_t /*gridSizeX*/, int32_t gridSizeY)
        : X(gridPosId / gridSizeY), Y(gridPosId % gridSizeY) {}
    constexpr GridPosition(Vector2 place) : X(int32_t(place.X)), Y(int32_t(place.Y)) {}
    constexpr operator Vector2() const { return {float(X), float(Y)}; }

    // Both mean that no position is set.
    static constexpr GridPosition MaxValue() { return {INT32_MAX, INT32_MAX}; }
    static constexpr GridPosition MinValue() { return {INT32_MIN, INT32_MIN}; }

    // Reads "X,Y"; throws std::invalid_argument for anything else.
    static GridPosition Parse(std::string_view text);
    std::string ToString() const;

    int32_t GridPosID(int32_t /*gridSizeX*/, int32_t gridSizeY) const {
        return int32_t(std::nearbyint(float(Wrap(Bits(Y) + Bits(gridSizeY) * Bits(X)))));
    }
    float Magnitude() const { return std::sqrt(float(Wrap(Bits(X) * Bits(X) + Bits(Y) * Bits(Y)))); }
    float Distance(GridPosition other) const { return (*this - other).Magnitude(); }
    static float Distance(GridPosition a, GridPosition b) { return a.Distance(b); }
    // Steps from cell to neighbouring cell, so often at most and at least once.
    static GridPosition MoveTowards(GridPosition current, GridPosition target, int32_t maxDistance);

    constexpr auto operator<=>(const GridPosition&) const = default; // by X, then by Y

    friend constexpr GridPosition operator+(GridPosition a, GridPosition b) {
        return {Wrap(Bits(a.X) + Bits(b.X)), Wrap(Bits(a.Y) + Bits(b.Y))};
    }
    friend constexpr GridPosition operator-(GridPosition a, GridPosition b) {
        return {Wrap(Bits(a.X) - Bits(b.X)), Wrap(Bits(a.Y) - Bits(b.Y))};
    }
    friend constexpr GridPosition operator-(GridPosition a) { return GridPosition() - a; }
    friend constexpr GridPosition operator*(GridPosition a, GridPosition b) {
        return {Wrap(Bits(a.X) * Bits(b.X)), Wrap(Bits(a.Y) * Bits(b.Y))};
    }
    friend constexpr GridPosition operator*(GridPosition a, int32_t factor) {
        return a * GridPosition(factor, factor);
    }
    friend constexpr GridPosition operator*(int32_t factor, GridPosition a) { return a * factor; }
    friend constexpr GridPosition operator/(GridPosition a, GridPosition b) { return {a.X / b.X, a.Y / b.Y}; }
    friend constexpr GridPosition operator/(GridPosition a, int32_t divisor) {
        return {a.X / divisor, a.Y / divisor};
    }
    friend constexpr GridPosition operator/(int32_t dividend, GridPosition a) {
        return {dividend / a.X, dividend / a.Y};
    }

private:
    static constexpr uint32_t Bits(int32_t value) { return uint32_t(value); }
    static constexpr int32_t Wrap(uint32_t bits) { return int32_t(bits); }
};

constexpr GridPosition LotIdToGridPosition(int32_t lotId, int32_t gridSize) {
    return {lotId, gridSize, gridSize};
}
inline int32_t GridPositionToLotId(GridPosition position, int32_t gridSize) {
    return position.GridPosID(gridSize, gridSize);
}

} // namespace Palvo

template <> struct std::hash<Palvo::GridPosition> {
    size_t operator()(Palvo::GridPosition p) const noexcept {
        return uint32_t(8993) + 23 * uint32_t(p.X) + uint32_t(p.Y);
    }
};

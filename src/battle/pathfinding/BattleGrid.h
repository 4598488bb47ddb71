#pragma once

#include "battle/Footprint.h"

#include <cstdint>
#include <optional>

namespace Palvo::Battle {

// The grid on which battles are fought, and the form of all maps of it: column after column, with a margin
// around them. So the neighbours of a cell lie at fixed distances in a map, and no border needs a test.
struct BattleGrid {
    static constexpr int32_t First = -8; // index of the first cell on each axis
    static constexpr int32_t Size = 144; // cells on each axis
    static constexpr int32_t Margin = 2;
    static constexpr int32_t Column = Size + 2 * Margin;
    static constexpr int32_t PlaceCount = Column * Column;

    static constexpr bool Contains(Cell cell) {
        return uint32_t(cell.X) - uint32_t(First) < uint32_t(Size) &&
               uint32_t(cell.Y) - uint32_t(First) < uint32_t(Size);
    }
    // Whether the cell and its neighbours have places in the maps.
    static constexpr bool IsAtGrid(Cell cell) {
        return cell.X >= First - 1 && cell.X <= First + Size && cell.Y >= First - 1 && cell.Y <= First + Size;
    }
    static constexpr int32_t PlaceOf(Cell cell) {
        return (cell.X - First + Margin) * Column + cell.Y - First + Margin;
    }
    static constexpr Cell CellAt(int32_t place) {
        return {place / Column + First - Margin, place % Column + First - Margin};
    }
    // The place that a cell acts on. All who fight the battle number its cells row by row; a cell outside of
    // the grid acts on the one that has its number, if there is one.
    static constexpr std::optional<int32_t> ActualPlaceOf(Cell cell) {
        if (Contains(cell)) return PlaceOf(cell);
        const int64_t number = int64_t(cell.X) - First + Size * (int64_t(cell.Y) - First);
        if (number < 0 || number >= Size * Size) return std::nullopt;
        return PlaceOf({int32_t(number % Size) + First, int32_t(number / Size) + First});
    }
};

} // namespace Palvo::Battle

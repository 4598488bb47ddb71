#pragma once

#include "core/GridPosition.h"

#include <algorithm>
#include <cstdint>
#include <iterator>

namespace Palvo::Battle {

// A cell of the battle's grid: four to each tile of the base, on each axis.
using Cell = Palvo::GridPosition;

// The square of cells that a building covers, from its lowest corner on. Read as a sequence, it goes through
// the cells column by column.
struct Footprint {
    Cell Corner;
    int32_t Size = 0;

    bool IsEmpty() const { return Size <= 0; }

    // The cell nearest to another one. Nothing but the corner is near if there are no cells.
    Cell Nearest(Cell to) const {
        if (IsEmpty()) return Corner;
        const Cell last = Corner + Cell(Size - 1, Size - 1);
        return {std::clamp(to.X, Corner.X, std::max(Corner.X, last.X)),
                std::clamp(to.Y, Corner.Y, std::max(Corner.Y, last.Y))};
    }
    float Distance(Cell to) const { return Nearest(to).Distance(to); }

    class Iterator {
    public:
        using difference_type = std::ptrdiff_t;
        using value_type = Cell;
        Iterator() = default;
        Iterator(Cell cell, int32_t firstRow, int32_t size) : _cell(cell), _firstRow(firstRow), _size(size) {}
        Cell operator*() const { return _cell; }
        Iterator& operator++() {
            if (++_cell.Y - _firstRow == _size) _cell = {_cell.X + 1, _firstRow};
            return *this;
        }
        Iterator operator++(int) {
            const Iterator before = *this;
            ++*this;
            return before;
        }
        bool operator==(const Iterator& other) const { return _cell == other._cell; }

    private:
        Cell _cell;
        int32_t _firstRow = 0;
        int32_t _size = 0;
    };
    Iterator begin() const { return {Corner, Corner.Y, Size}; }
    Iterator end() const { return {Corner + Cell(std::max(Size, 0), 0), Corner.Y, Size}; }
};

} // namespace Palvo::Battle

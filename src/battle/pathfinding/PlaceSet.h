#pragma once

#include "battle/pathfinding/BattleGrid.h"

#include <array>
#include <bit>
#include <cstddef>
#include <cstdint>

namespace Palvo::Battle {

// A set of places of the grid, a bit each. Its words tell of 64 places at once, which makes it fast to work
// on all of them. `PlaceSet set{}` is empty, `PlaceSet set` anything.
class PlaceSet {
public:
    static constexpr size_t WordCount = (BattleGrid::PlaceCount + 63) / 64;

    uint64_t& operator[](size_t word) { return _words[Edge + word]; }
    uint64_t operator[](size_t word) const { return _words[Edge + word]; }

    bool Has(int32_t place) const { return ((*this)[size_t(place) / 64] & BitOf(place)) != 0; }
    void Add(int32_t place) { (*this)[size_t(place) / 64] |= BitOf(place); }
    void Remove(int32_t place) { (*this)[size_t(place) / 64] &= ~BitOf(place); }
    bool IsEmpty() const {
        uint64_t any = 0;
        for (const uint64_t word : _words) any |= word;
        return any == 0;
    }

    template <class Use> void ForEach(Use use) const {
        for (size_t i = 0; i < WordCount; ++i)
            for (uint64_t left = (*this)[i]; left != 0; left &= left - 1)
                use(64 * i + size_t(std::countr_zero(left)));
    }

    PlaceSet& operator|=(const PlaceSet& other) {
        for (size_t i = 0; i < _words.size(); ++i) _words[i] |= other._words[i];
        return *this;
    }
    PlaceSet operator|(const PlaceSet& other) const {
        PlaceSet all;
        for (size_t i = 0; i < _words.size(); ++i) all._words[i] = _words[i] | other._words[i];
        return all;
    }
    PlaceSet operator&(const PlaceSet& other) const {
        PlaceSet both;
        for (size_t i = 0; i < _words.size(); ++i) both._words[i] = _words[i] & other._words[i];
        return both;
    }
    PlaceSet operator-(const PlaceSet& other) const {
        PlaceSet rest;
        for (size_t i = 0; i < _words.size(); ++i) rest._words[i] = _words[i] & ~other._words[i];
        return rest;
    }

    // Its places and the eight around each of them. None of them lies at the edge of the map.
    PlaceSet Widened() const {
        constexpr size_t Words = BattleGrid::Column / 64, Bits = BattleGrid::Column % 64;
        if (IsEmpty()) return {};
        PlaceSet columns, all{};
        columns[size_t(-1)] = columns[WordCount] = 0;
        for (size_t i = 0; i < WordCount; ++i)
            columns[i] = (*this)[i] | (*this)[i - Words] << Bits | (*this)[i - Words - 1] >> (64 - Bits) |
                         (*this)[i + Words] >> Bits | (*this)[i + Words + 1] << (64 - Bits);
        for (size_t i = 0; i < WordCount; ++i)
            all[i] =
                columns[i] | columns[i] << 1 | columns[i - 1] >> 63 | columns[i] >> 1 | columns[i + 1] << 63;
        return all;
    }

private:
    static constexpr size_t Edge =
        BattleGrid::Column / 64 + 1; // empty words on both sides, so that none needs a test

    static uint64_t BitOf(int32_t place) { return uint64_t(1) << (place % 64); }

    std::array<uint64_t, WordCount + 2 * Edge> _words;
};

} // namespace Palvo::Battle

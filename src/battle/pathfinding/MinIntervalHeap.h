#pragma once

#include <cstddef>
#include <cstdint>
#include <utility>
#include <vector>

namespace Palvo::Battle {

// The queue of a spill: a cost and a place in each node, of which only the costs are compared. In which order
// equal costs leave decides battles, so this is an interval heap in exactly this form: a tree of pairs, the
// lesser node first, each pair enclosing those below it.
class MinIntervalHeap {
public:
    struct Node {
        uint16_t Cost; // not the greatest number
        uint16_t Place;
    };

    bool Any() const { return _count > 0; }

    void Clear() {
        _count = 0;
        _lesser.assign(_lesser.size(), None);
        _greater.assign(_greater.size(), None);
    }

    void Push(Node node) {
        const uint32_t x = uint32_t(node.Cost) << 16 | node.Place;
        const size_t pair = _count / 2;
        // Siftings look at pairs two levels below the last one.
        if (4 * pair + 8 > _lesser.size()) Grow();
        if (_count++ % 2 != 0) {
            if (IsLess(x, _lesser[pair])) {
                _greater[pair] = _lesser[pair];
                RaiseLesser(pair, x);
            } else {
                RaiseGreater(pair, x);
            }
        } else if (pair > 0 && IsLess(_greater[ParentOf(pair)], x)) {
            _lesser[pair] = _greater[ParentOf(pair)];
            RaiseGreater(ParentOf(pair), x);
        } else {
            RaiseLesser(pair, x);
        }
    }

    // Takes out a node of least cost.
    Node Pop() {
        const uint32_t least = _lesser[0];
        // The last pair gives up its greater node, or its only one, which then finds its place from the top.
        --_count;
        const uint32_t moved = std::exchange((_count % 2 != 0 ? _greater : _lesser)[_count / 2], None);
        if (_count > 0) Sink(moved);
        return {uint16_t(least >> 16), uint16_t(least)};
    }

private:
    static constexpr uint32_t None = UINT32_MAX; // fills the places behind the last node; greater than any

    static bool IsLess(uint32_t a, uint32_t b) { return a >> 16 < b >> 16; }
    static size_t ParentOf(size_t pair) { return (pair + 1) / 2 - 1; }

    void Grow() {
        _lesser.resize(2 * _lesser.size() + 256, None);
        _greater.resize(_lesser.size(), None);
    }
    void RaiseLesser(size_t pair, uint32_t x) {
        for (; pair > 0 && IsLess(x, _lesser[ParentOf(pair)]); pair = ParentOf(pair))
            _lesser[pair] = _lesser[ParentOf(pair)];
        _lesser[pair] = x;
    }
    void RaiseGreater(size_t pair, uint32_t x) {
        for (; pair > 0 && IsLess(_greater[ParentOf(pair)], x); pair = ParentOf(pair))
            _greater[pair] = _greater[ParentOf(pair)];
        _greater[pair] = x;
    }

    // Most of a spill's time is spent here. Where a node ends cannot be foretold, so no branch depends on the
    // way, and the nodes of both ways are read ahead.
    void Sink(uint32_t x) {
        uint32_t* const lesser = _lesser.data();
        uint32_t* const greater = _greater.data();
        uint32_t left = lesser[1], right = lesser[2];
        for (size_t pair = 0;;) {
            const uint32_t* const below = lesser + 4 * pair + 3;
            const uint32_t ahead[] = {below[0], below[1], below[2], below[3]};
            const uint32_t other = greater[pair];
            const bool isSwapped = IsLess(other, x);
            greater[pair] = Choose(isSwapped, x, other);
            x = Choose(isSwapped, other, x);
            const bool isRight = IsLess(right, left);
            const uint32_t child = Choose(isRight, right, left);
            if (!IsLess(child, x)) {
                lesser[pair] = x;
                return;
            }
            lesser[pair] = child;
            pair = 2 * pair + 1 + isRight;
            left = Choose(isRight, ahead[2], ahead[0]);
            right = Choose(isRight, ahead[3], ahead[1]);
        }
    }
    static uint32_t Choose(bool isFirst, uint32_t first, uint32_t second) {
        return second ^ ((first ^ second) & -uint32_t(isFirst));
    }

    // The cost of each node stands above its place.
    std::vector<uint32_t> _lesser;
    std::vector<uint32_t> _greater;
    size_t _count = 0;
};

} // namespace Palvo::Battle

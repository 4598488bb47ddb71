#pragma once

#include <cstdint>
#include <utility>
#include <vector>

namespace Palvo::Battle {

// The queue of a spill: a cost and a place in each node, of which only the costs are compared. In which order
// equal costs leave decides battles, so this is an interval heap in exactly this form: pairs of nodes, the
// lesser first, and the pair of each parent enclosing those of its children.
class MinIntervalHeap {
public:
    struct Node {
        uint16_t Cost; // not the greatest number
        uint16_t Place;
    };

    bool Any() const { return _count > 0; }
    void Clear() { _nodes.assign(_nodes.size(), None), _count = 0; }

    void Push(Node node) {
        const uint32_t x = uint32_t(node.Cost) << 16 | node.Place;
        if (2 * _count + 8 > _nodes.size()) _nodes.resize(4 * size_t(_count) + 64, None);
        const uint32_t pair = _count / 2;
        uint32_t* own = &_nodes[2 * size_t(pair)];
        if (_count++ % 2 != 0) {
            if (IsLess(x, own[0])) {
                own[1] = own[0];
                BubbleUp<0>(pair, x);
            } else {
                BubbleUp<1>(pair, x);
            }
        } else if (pair == 0) {
            own[0] = x;
        } else {
            const uint32_t parent = ParentOf(pair);
            const uint32_t greatest = _nodes[2 * size_t(parent) + 1];
            if (IsLess(greatest, x)) {
                own[0] = greatest;
                BubbleUp<1>(parent, x);
            } else {
                BubbleUp<0>(pair, x);
            }
        }
    }

    // Takes out a node of least cost.
    Node Pop() {
        const uint32_t least = _nodes[0];
        // The last pair gives up its greater node, or its only one, which then finds its place from the top.
        const uint32_t moved = std::exchange(_nodes[--_count], None);
        if (_count > 0) SiftDown(moved);
        return {uint16_t(least >> 16), uint16_t(least)};
    }

private:
    static constexpr uint32_t None = UINT32_MAX; // stands behind the last node, and is greater than any

    static bool IsLess(uint32_t a, uint32_t b) { return a >> 16 < b >> 16; }
    static uint32_t ParentOf(uint32_t pair) { return (pair + 1) / 2 - 1; }

    // Moves a node up from this pair, on the side of the lesser (0) or the greater nodes (1).
    template <int Side> void BubbleUp(uint32_t pair, uint32_t x) {
        while (pair > 0) {
            const uint32_t parent = ParentOf(pair);
            const uint32_t above = _nodes[2 * size_t(parent) + Side];
            if (Side == 0 ? !IsLess(x, above) : !IsLess(above, x)) break;
            _nodes[2 * size_t(pair) + Side] = above;
            pair = parent;
        }
        _nodes[2 * size_t(pair) + Side] = x;
    }

    // Most of a spill's time is spent here. Which way a node goes cannot be foretold, so nothing branches on it.
    static uint32_t Choose(bool isFirst, uint32_t first, uint32_t second) {
        return second ^ ((first ^ second) & -uint32_t(isFirst));
    }
    void SiftDown(uint32_t x) {
        uint32_t* const nodes = _nodes.data();
        size_t pair = 0;
        while (true) {
            uint32_t* const own = nodes + 2 * pair;
            const uint32_t left = own[2 * pair + 2];
            const uint32_t right = own[2 * pair + 4];
            const uint32_t other = own[1];
            const bool isSwapped = IsLess(other, x);
            own[1] = Choose(isSwapped, x, other);
            x = Choose(isSwapped, other, x);
            const bool isRight = IsLess(right, left);
            const uint32_t child = Choose(isRight, right, left);
            if (!IsLess(child, x)) {
                own[0] = x;
                return;
            }
            own[0] = child;
            pair = 2 * pair + 1 + isRight;
        }
    }

    std::vector<uint32_t> _nodes; // the cost above, the place below
    uint32_t _count = 0;
};

} // namespace Palvo::Battle

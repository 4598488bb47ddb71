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
        uint16_t Cost;
        uint16_t Place;
    };

    bool Any() const { return _count > 0; }
    void Clear() { _count = 0; }

    void Push(Node node) {
        const uint32_t x = uint32_t(node.Cost) << 16 | node.Place;
        if (_count + 2 > _nodes.size()) _nodes.resize(_nodes.size() * 2 + 64);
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
            uint32_t& greatest = _nodes[2 * size_t(parent) + 1];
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
        --_count;
        // The last pair gives up its greater node, or its only one.
        _nodes[0] = _nodes[_count];
        SiftDown();
        return {uint16_t(least >> 16), uint16_t(least)};
    }

private:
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

    void SiftDown() {
        uint32_t* nodes = _nodes.data();
        uint32_t k = 0;
        while (true) {
            if (2 * k + 1 < _count && IsLess(nodes[2 * k + 1], nodes[2 * k]))
                std::swap(nodes[2 * k], nodes[2 * k + 1]);
            uint32_t least = k;
            const uint32_t left = 2 * k + 1;
            const uint32_t right = left + 1;
            if (2 * left < _count && IsLess(nodes[2 * left], nodes[2 * least])) least = left;
            if (2 * right < _count && IsLess(nodes[2 * right], nodes[2 * least])) least = right;
            if (least == k) return;
            std::swap(nodes[2 * k], nodes[2 * least]);
            k = least;
        }
    }

    std::vector<uint32_t> _nodes; // the cost above, the place below
    uint32_t _count = 0;
};

} // namespace Palvo::Battle

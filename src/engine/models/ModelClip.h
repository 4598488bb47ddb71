#pragma once

#include "core/OrderedMap.h"

#include <string>
#include <vector>

namespace Palvo {

// A movement of a model that something starts: a stride, a blow, a recoil. Times are shares of its length.
struct ModelClip {
    struct Key {
        float At;
        float Values[3];
    };
    using Track = std::vector<Key>; // in the order of their times
    struct Pose {
        float Turn[3] = {0, 0, 0}; // degrees around the node's pivot
        float Move[3] = {0, 0, 0}; // in cells
        float Size[3] = {1, 1, 1};
    };
    struct Movement {
        Track Turn, Move, Size;
        // Between two keys everything starts and ends gently.
        Pose At(float time) const;
    };

    static constexpr const char* Whole = "*"; // stands for the model with all its nodes

    float Seconds = 1;
    bool IsLooping = false;
    OrderedMap<std::string, Movement> Movements; // by the names of the nodes
};

} // namespace Palvo

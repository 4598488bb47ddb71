#pragma once

#include <cstdint>

namespace Palvo {

// Requests are numbered as they are sent, and a record that changes often keeps the number of the one that was
// answered with it: of two records of one thing, that with the higher number knows more, whichever came first.
// What the player does shows before it is sent: it counts as the next request.
struct RequestNumbers {
    static inline uint64_t Last = 0;
    static inline uint64_t Answered = 0; // by what is being used at present
    static uint64_t Next() { return Last + 1; }
};

} // namespace Palvo

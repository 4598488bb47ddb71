#pragma once

#include "core/DateTime.h"

#include <algorithm>
#include <cstdint>
#include <optional>

namespace Palvo {

// Requests are numbered as they are sent, and a record that changes often keeps the number of the one that
// was answered with it: of two records of one thing, that with the higher number knows more, whichever came
// first. What the player does shows before it is sent: it counts as the next request.
struct RequestNumbers {
    static inline uint64_t Last = 0;
    static inline uint64_t Answered = 0; // by what is being used at present
    static uint64_t Next() { return Last + 1; }

    // Takes in an answer. A request that was held up on its way is carried out after later ones, and knows as
    // much as they do: the server's date tells.
    static void Use(uint64_t number, std::optional<DateTime> answeredAt) {
        _highest = std::max(_highest, number);
        Answered = answeredAt > _newest ? _highest : number;
        _newest = std::max(_newest, answeredAt);
    }

private:
    static inline uint64_t _highest = 0;           // that was answered
    static inline std::optional<DateTime> _newest; // date of an answer
};

} // namespace Palvo

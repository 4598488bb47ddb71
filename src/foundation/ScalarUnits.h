#pragma once

#include <cstdint>

namespace Palvo {

// The units of shortened amounts.
struct ScalarUnit {
    uint64_t Divisor;
    const char* Suffix;
};
constexpr ScalarUnit ScalarUnits[] = {{1'000, "k"},
                                      {1'000'000, "m"},
                                      {1'000'000'000, "b"},
                                      {1'000'000'000'000, "t"},
                                      {1'000'000'000'000'000, "q"},
                                      {1'000'000'000'000'000'000, "qu"}};

// How many digits stand behind the point, so that there are four in all.
constexpr int DecimalsOfScalar(double number) {
    return number < 10 ? 3 : number < 100 ? 2 : number < 1000 ? 1 : 0;
}

} // namespace Palvo

#pragma once

#include <array>
#include <cstdint>
#include <string_view>

namespace Palvo::Battle {

// The generator of every random choice in a battle. Whoever fights the battle again must draw the same
// numbers, so it is subtractive in exactly this form.
class BattleRandom {
public:
    explicit BattleRandom(int32_t seed);

    // From minValue up to but not including maxValue.
    int32_t Next(int32_t minValue, int32_t maxValue);

private:
    int32_t Draw();

    std::array<int32_t, 56> _state{}; // the first is unused
    int _next = 0;
    int _other = 21;
};

// The seed that an identifier gives: the sum of its UTF-16 code units.
int32_t GetSimpleHash(std::string_view text);

} // namespace Palvo::Battle

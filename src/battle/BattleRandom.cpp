/*
 * Draws repeatable pseudo-random numbers and hashes texts into seeds. The constructor fills a
 * table of 55 numbers, and every Draw overwrites one of them, so results depend on the number and
 * order of earlier calls.
 */
#include "battle/BattleRandom.h"

#include <cstdlib>
#include <stdexcept>

namespace Palvo::Battle {
namespace {

constexpr int32_t SeedBase = 161803398;
constexpr int32_t Modulus = INT32_MAX;

// The difference wraps for great seeds.
int32_t DifferenceInRange(int32_t a, int32_t b) {
    // Subtracts unsigned because signed overflow is undefined.
    const auto difference = int32_t(uint32_t(a) - uint32_t(b));
    return difference < 0 ? difference + Modulus : difference;
}

} // namespace

BattleRandom::BattleRandom(int32_t seed) {
    // INT32_MIN has no positive counterpart. Seeds that differ only in sign give the same
    // sequence.
    int32_t last = SeedBase - (seed == INT32_MIN ? INT32_MAX : std::abs(seed));
    int32_t value = 1;
    _state[55] = last;
    for (int i = 1; i < 55; ++i) {
        // Visits 21, 42, 8 and so on; 21 and 55 share no factor, so places 1 to 54 are filled once
        // each.
        int32_t& place = _state[size_t(21 * i % 55)];
        place = value;
        value = DifferenceInRange(last, value);
        last = place;
    }
    for (int round = 0; round < 4; ++round)
        for (size_t i = 1; i < 56; ++i) _state[i] = DifferenceInRange(_state[i], _state[1 + (i + 30) % 55]);
}

int32_t BattleRandom::Draw() {
    if (++_next == 56) _next = 1;
    if (++_other == 56) _other = 1;
    auto drawn = int32_t(uint32_t(_state[size_t(_next)]) - uint32_t(_state[size_t(_other)]));
    // Keeps the share in Next below 1, so maxValue is not reached.
    if (drawn == Modulus) --drawn;
    if (drawn < 0) drawn += Modulus;
    return _state[size_t(_next)] = drawn;
}

int32_t BattleRandom::Next(int32_t minValue, int32_t maxValue) {
    if (minValue > maxValue) throw std::invalid_argument("The least value is greater than the greatest");
    const int64_t range = int64_t(maxValue) - minValue;
    // Next(5, 15) with 1073741823 drawn scales to 4.99..., truncated to 4, and returns 9.
    if (range <= INT32_MAX) return minValue + int32_t(Draw() * (1.0 / Modulus) * double(range));

    // Wide ranges take two draws, size first, then sign.
    int32_t drawn = Draw();
    if (Draw() % 2 == 0) drawn = -drawn;
    const double sample = (double(drawn) + (INT32_MAX - 1)) / (2 * uint32_t(INT32_MAX) - 1);
    return int32_t(int64_t(sample * double(range)) + minValue);
}

int32_t GetSimpleHash(std::string_view text) {
    uint32_t sum = 0;
    for (size_t i = 0; i < text.size();) {
        const auto lead = uint8_t(text[i++]);
        uint32_t point = lead < 0x80   ? lead
                         : lead < 0xE0 ? lead & 0x1F
                         : lead < 0xF0 ? lead & 0x0F
                                       : lead & 0x07;
        for (; i < text.size() && (uint8_t(text[i]) & 0xC0) == 0x80; ++i)
            point = point << 6 | (uint8_t(text[i]) & 0x3F);
        const bool isPair = point >= 0x10000;
        // U+1F600 adds 0xD83D + 0xDE00, its surrogate pair.
        sum += isPair ? 0xD800 + ((point - 0x10000) >> 10) + 0xDC00 + (point & 0x3FF) : point;
    }
    return int32_t(sum);
}

} // namespace Palvo::Battle

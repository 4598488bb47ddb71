#pragma once

#include <compare>
#include <cstdint>
#include <string>

namespace Palvo {

// An exact decimal number: a whole number of 96 bits, a sign, and up to 28 digits behind the point. Results
// that need more digits are rounded, halves to even; a sum or product that is too large throws
// std::overflow_error.
class Decimal {
public:
    static constexpr int MaxScale = 28;

    constexpr Decimal() = default;
    constexpr Decimal(int32_t value) : Decimal(value, 0) {}
    constexpr Decimal(int64_t value) : Decimal(value, 0) {}
    constexpr Decimal(uint64_t value) : Decimal(value, 0) {}
    // What a binary number stands for: seven digits of a float, fifteen of a double.
    explicit Decimal(float value);
    explicit Decimal(double value);

    friend Decimal operator+(Decimal a, Decimal b);
    friend Decimal operator-(Decimal a, Decimal b) { return a + -b; }
    friend Decimal operator*(Decimal a, Decimal b);
    friend Decimal operator/(Decimal a, Decimal b);
    Decimal operator-() const { return {-_digits, _scale}; }
    friend std::strong_ordering operator<=>(Decimal a, Decimal b);
    friend bool operator==(Decimal a, Decimal b) { return a <=> b == 0; }

    Decimal Floor() const;
    Decimal Ceiling() const;
    Decimal Truncate(int digits = 0) const;
    Decimal RoundAwayFromZero(int digits = 0) const; // halves too

    int64_t ToInt64() const; // what stands before the point
    double ToDouble() const;
    std::string ToString() const; // without zeros at the end

private:
    using Digits = __int128;
    constexpr Decimal(Digits digits, int scale) : _digits(digits), _scale(scale) {}
    static Decimal Parse(const char* text);

    Digits _digits = 0;
    int _scale = 0; // the value is _digits / 10^_scale
};

} // namespace Palvo

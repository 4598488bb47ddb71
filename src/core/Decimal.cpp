#include "core/Decimal.h"

#include "core/Numbers.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cstdlib>
#include <iterator>
#include <stdexcept>

namespace Palvo {

namespace {

using Magnitude = unsigned __int128;
constexpr Magnitude Largest = (Magnitude(1) << 96) - 1;

Magnitude PowerOfTen(int exponent) {
    Magnitude power = 1;
    while (exponent-- > 0) power *= 10;
    return power;
}

// A whole number that holds any sum or product before it is rounded.
struct Wide {
    std::array<uint32_t, 8> Limbs{};

    Wide(Magnitude value) {
        for (int i = 0; i < 4; ++i) Limbs[i] = uint32_t(value >> 32 * i);
    }
    Wide operator*(Magnitude factor) const {
        Wide product = 0;
        for (int j = 0; j < 4; ++j) {
            uint64_t carry = 0;
            for (int i = 0; i + j < 8; ++i) {
                carry += uint64_t(uint32_t(factor >> 32 * j)) * Limbs[i] + product.Limbs[i + j];
                product.Limbs[i + j] = uint32_t(carry);
                carry >>= 32;
            }
        }
        return product;
    }
    // Adds or subtracts; the result of a subtraction is not negative.
    Wide Plus(const Wide& other, int sign) const {
        Wide sum = 0;
        int64_t carry = 0;
        for (int i = 0; i < 8; ++i) {
            carry += Limbs[i] + sign * int64_t(other.Limbs[i]);
            sum.Limbs[i] = uint32_t(carry);
            carry >>= 32;
        }
        return sum;
    }
    uint32_t DivideByTen() {
        uint64_t remainder = 0;
        for (int i = 7; i >= 0; --i) {
            remainder = remainder << 32 | Limbs[i];
            Limbs[i] = uint32_t(remainder / 10);
            remainder %= 10;
        }
        return uint32_t(remainder);
    }
    std::strong_ordering operator<=>(const Wide& other) const {
        for (int i = 7; i >= 0; --i)
            if (Limbs[i] != other.Limbs[i]) return Limbs[i] <=> other.Limbs[i];
        return std::strong_ordering::equal;
    }
    Magnitude Low() const {
        return Magnitude(Limbs[3]) << 96 | Magnitude(Limbs[2]) << 64 | Magnitude(Limbs[1]) << 32 | Limbs[0];
    }
};

// Rounds to what a decimal can hold.
Magnitude Fit(Wide value, int& scale) {
    uint32_t last = 0;
    bool isBeyondLast = false;
    while (value > Largest || scale > Decimal::MaxScale) {
        if (scale <= 0) throw std::overflow_error("This number is too large for a decimal");
        isBeyondLast |= last != 0;
        last = value.DivideByTen();
        --scale;
    }
    Magnitude result = value.Low();
    if (last > 5 || (last == 5 && (isBeyondLast || result % 2))) ++result;
    return result <= Largest ? result : Fit(result, scale);
}

// Unlike printf it knows no locale.
std::string Written(double value, int digitsBehindFirst) {
    char text[32];
    return {text,
            std::to_chars(text, std::end(text), value, std::chars_format::scientific, digitsBehindFirst).ptr};
}

template <class T> Magnitude MagnitudeOf(T digits) {
    return digits < 0 ? Magnitude(0) - Magnitude(digits) : Magnitude(digits);
}

} // namespace

Decimal::Decimal(float value) { *this = Parse(Written(double(value), 6).c_str()); }

Decimal::Decimal(double value) { *this = Parse(Written(value, 14).c_str()); }

// Reads the form -1.234560e+05.
Decimal Decimal::Parse(const char* text) {
    const bool isNegative = *text == '-';
    Magnitude digits = 0;
    int scale = 0;
    bool isBehindPoint = false;
    for (text += isNegative; *text && *text != 'e'; ++text) {
        if (*text == '.') {
            isBehindPoint = true;
            continue;
        }
        if (*text < '0' || *text > '9') throw std::overflow_error("This number is too large for a decimal");
        digits = digits * 10 + Magnitude(*text - '0');
        scale += isBehindPoint;
    }
    if (*text) scale -= std::atoi(text + 1);
    for (; digits != 0 && digits % 10 == 0 && scale > 0; --scale) digits /= 10;
    if (digits == 0 || scale > 2 * MaxScale) return {};
    if (scale < -MaxScale) throw std::overflow_error("This number is too large for a decimal");
    const Wide whole = Wide(digits) * PowerOfTen(-scale);
    scale = std::max(scale, 0);
    const auto fitting = Digits(Fit(whole, scale));
    return {isNegative ? -fitting : fitting, scale};
}

Decimal operator+(Decimal a, Decimal b) {
    int scale = std::max(a._scale, b._scale);
    const Wide left = Wide(MagnitudeOf(a._digits)) * PowerOfTen(scale - a._scale);
    const Wide right = Wide(MagnitudeOf(b._digits)) * PowerOfTen(scale - b._scale);
    const bool isLeftLarger = left >= right;
    const int sign = (a._digits < 0) == (b._digits < 0) ? 1 : -1;
    const Wide sum = isLeftLarger ? left.Plus(right, sign) : right.Plus(left, sign);
    const auto digits = Decimal::Digits(Fit(sum, scale));
    return {(isLeftLarger ? a : b)._digits < 0 ? -digits : digits, scale};
}

Decimal operator*(Decimal a, Decimal b) {
    int scale = a._scale + b._scale;
    const auto digits = Decimal::Digits(Fit(Wide(MagnitudeOf(a._digits)) * MagnitudeOf(b._digits), scale));
    return {(a._digits < 0) != (b._digits < 0) ? -digits : digits, scale};
}

Decimal operator/(Decimal a, Decimal b) {
    if (b._digits == 0) throw std::domain_error("A decimal was divided by zero");
    const Magnitude divisor = MagnitudeOf(b._digits);
    Magnitude quotient = MagnitudeOf(a._digits) / divisor;
    Magnitude rest = MagnitudeOf(a._digits) % divisor;
    int scale = a._scale - b._scale;
    while ((rest != 0 || scale < 0) && scale < Decimal::MaxScale) {
        const Magnitude next = quotient * 10 + rest * 10 / divisor;
        if (next > Largest) break;
        quotient = next;
        rest = rest * 10 % divisor;
        ++scale;
    }
    if (scale < 0) throw std::overflow_error("This number is too large for a decimal");
    if (rest * 2 > divisor || (rest * 2 == divisor && quotient % 2)) ++quotient;
    const auto digits = Decimal::Digits(Fit(quotient, scale));
    return {(a._digits < 0) != (b._digits < 0) ? -digits : digits, scale};
}

std::strong_ordering operator<=>(Decimal a, Decimal b) {
    if ((a._digits < 0) != (b._digits < 0)) return a._digits <=> b._digits;
    const int scale = std::max(a._scale, b._scale);
    const Wide left = Wide(MagnitudeOf(a._digits)) * PowerOfTen(scale - a._scale);
    const Wide right = Wide(MagnitudeOf(b._digits)) * PowerOfTen(scale - b._scale);
    return a._digits < 0 ? right <=> left : left <=> right;
}

Decimal Decimal::Truncate(int digits) const {
    return _scale <= digits ? *this : Decimal(_digits / Digits(PowerOfTen(_scale - digits)), digits);
}

Decimal Decimal::Floor() const {
    const Decimal whole = Truncate();
    return whole > *this ? whole - 1 : whole;
}

Decimal Decimal::Ceiling() const { return -(-*this).Floor(); }

Decimal Decimal::RoundAwayFromZero(int digits) const {
    if (_scale <= digits) return *this;
    const Decimal half(_digits < 0 ? -5 : 5, digits + 1);
    return (*this + half).Truncate(digits);
}

int64_t Decimal::ToInt64() const { return int64_t(Truncate()._digits); }

double Decimal::ToDouble() const {
    double value = 0;
    TryParseNumber(ToString(), value);
    return value;
}

std::string Decimal::ToString() const {
    std::string text;
    Magnitude digits = MagnitudeOf(_digits);
    for (int i = 0; digits != 0 || i <= _scale; ++i, digits /= 10) {
        const char digit = char('0' + int(digits % 10));
        if (i == _scale && !text.empty()) text += '.';
        if (i >= _scale || digit != '0' || !text.empty()) text += digit;
    }
    if (_digits < 0) text += '-';
    return {text.rbegin(), text.rend()};
}

} // namespace Palvo

#pragma once

namespace Palvo {

// Red, green, blue and alpha, each from 0 to 1.
struct Color {
    float R = 1;
    float G = 1;
    float B = 1;
    float A = 1;
    bool operator==(const Color&) const = default;

    static constexpr Color White() { return {1, 1, 1, 1}; }
    static constexpr Color Black() { return {0, 0, 0, 1}; }
};

} // namespace Palvo

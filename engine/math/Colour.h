#pragma once
#include "engine/math/Math.h"
#include <optional>
#include <string_view>

// Red, green, blue and opacity, 0 to 1.
struct Colour {
    float r = 1, g = 1, b = 1, a = 1;

    static constexpr Colour Bytes(int r, int g, int b, int a = 255)
    {
        return { r / 255.0f, g / 255.0f, b / 255.0f, a / 255.0f };
    }
    // "#RRGGBB" or "#RRGGBBAA".
    static std::optional<Colour> Parse(std::string_view text);

    Colour WithAlpha(float alpha) const { return { r, g, b, alpha }; }
    Vector4 ToVector() const { return { r, g, b, a }; }
    bool operator==(const Colour&) const = default;

    friend Colour operator*(const Colour& x, const Colour& y) { return { x.r * y.r, x.g * y.g, x.b * y.b, x.a * y.a }; }
    friend Colour operator*(const Colour& x, float f) { return { x.r * f, x.g * f, x.b * f, x.a * f }; }
    friend Colour operator+(const Colour& x, const Colour& y) { return { x.r + y.r, x.g + y.g, x.b + y.b, x.a + y.a }; }
    friend Colour operator-(const Colour& x, const Colour& y) { return { x.r - y.r, x.g - y.g, x.b - y.b, x.a - y.a }; }
};

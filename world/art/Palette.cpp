/*
 * Keeps colours as hex text and works out their shades on demand. A shade goes from sRGB bytes
 * through linear light to lightness, chroma and hue, is shifted there, and comes back the same
 * way. Nothing derived is stored, so changing a colour changes its shades from then on.
 */
#include "art/Palette.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdio>
#include <stdexcept>

namespace art {

namespace {

// Oklch: lightness, colourfulness and hue as the eye tells them apart.
struct Tone {
    // The hue is in radians; light runs from 0 for black to 1 for white.
    double light, chroma, hue;
};

double toLinear(double v) {
    return v <= 0.04045 ? v / 12.92 : std::pow((v + 0.055) / 1.055, 2.4);
}
double toDisplay(double v) {
    // A shaded colour can lie outside what sRGB shows; the clamp keeps each byte at two hex
    // digits, so the text in toHex fits its eight characters.
    v = std::clamp(v, 0.0, 1.0);
    return v <= 0.0031308 ? v * 12.92 : 1.055 * std::pow(v, 1 / 2.4) - 0.055;
}

Tone toTone(std::string_view hex) {
    unsigned rgb = 0;
    // The length is checked first, so that six characters are there to read; stopping early means
    // one of them was no hex digit.
    if (hex.size() != 7 || hex[0] != '#' ||
        std::from_chars(hex.data() + 1, hex.data() + 7, rgb, 16).ptr != hex.data() + 7)
        throw std::runtime_error("\"" + std::string(hex) + "\" is no colour like #ff8800");
    double r = toLinear((rgb >> 16) / 255.0);
    double g = toLinear((rgb >> 8 & 255) / 255.0);
    double b = toLinear((rgb & 255) / 255.0);
    double l = std::cbrt(0.4122214708 * r + 0.5363325363 * g + 0.0514459929 * b);
    double m = std::cbrt(0.2119034982 * r + 0.6806995451 * g + 0.1073969566 * b);
    double s = std::cbrt(0.0883024619 * r + 0.2817188376 * g + 0.6299787005 * b);
    double a = 1.9779984951 * l - 2.4285922050 * m + 0.4505937099 * s;
    double c = 0.0259040371 * l + 0.7827717662 * m - 0.8086757660 * s;
    return {0.2104542553 * l + 0.7936177850 * m - 0.0040720468 * s, std::hypot(a, c),
            std::atan2(c, a)};
}

std::string toHex(const Tone& tone) {
    double a = tone.chroma * std::cos(tone.hue), c = tone.chroma * std::sin(tone.hue);
    double l = std::pow(tone.light + 0.3963377774 * a + 0.2158037573 * c, 3);
    double m = std::pow(tone.light - 0.1055613458 * a - 0.0638541728 * c, 3);
    double s = std::pow(tone.light - 0.0894841775 * a - 1.2914855480 * c, 3);
    auto byte = [](double v) { return static_cast<int>(std::lround(toDisplay(v) * 255)); };
    char text[8];
    std::snprintf(text, sizeof text, "#%02x%02x%02x",
                  byte(4.0767416621 * l - 3.3077115913 * m + 0.2309699292 * s),
                  byte(-1.2684380046 * l + 2.6097574011 * m - 0.3413193965 * s),
                  byte(-0.0041960863 * l - 0.7034186147 * m + 1.7076147010 * s));
    return text;
}

// Shadows lean towards violet (greens by way of blue, yellows by way of red) and lights towards the
// sun, by part of the way.
double lean(double hue, double target, double part) {
    // The remainder is the shorter way round the circle: from 3 to -3 it is 0.28, not -6.
    return hue + std::remainder(target - hue, 2 * M_PI) * part;
}

// 2.1 is the hue opposite violet, where the shorter way flips: 1.9 moves down through red, 2.3 up
// through blue.
constexpr double kViolet = 2.1 - M_PI, kSun = 1.5;

}  // namespace

void Palette::set(std::string name, std::string_view hex) {
    mColors.insert_or_assign(std::move(name), toHex(toTone(hex)));
}

std::string Palette::color(std::string_view name) const {
    auto dot = name.find('.');
    auto found = mColors.find(name.substr(0, dot));
    if (found == mColors.end())
        throw std::runtime_error("there is no colour \"" + std::string(name) + "\"");
    if (dot == name.npos) return found->second;

    auto [light, chroma, hue] = toTone(found->second);
    auto shade = name.substr(dot + 1);
    // Covers 42 % of what is left to white, so a lightness of 0.6 becomes 0.768 and 1 is not
    // passed.
    if (shade == "light")
        return toHex({light + (1 - light) * 0.42, chroma * 0.95, lean(hue, kSun, 0.15)});
    if (shade == "dark")
        return toHex({light * 0.87, chroma * 0.95 + 0.014, lean(hue, kViolet, 0.12)});
    if (shade == "low") return toHex({light * 0.965, chroma + 0.016, lean(hue, kViolet, 0.08)});
    // The outline's lightness lies between 0.19 and 0.54, so even white gets a dark line.
    if (shade == "line")
        return toHex({0.19 + light * 0.35, 0.062 + chroma * 0.42, lean(hue, kViolet, 0.22)});
    throw std::runtime_error("a colour has no shade \"" + std::string(shade) + "\"");
}

}  // namespace art

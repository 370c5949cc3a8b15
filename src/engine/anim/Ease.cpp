/*
 * Maps elapsed time to progress along a curve, and layout names to eases. Both rest on the numbers
 * behind Ease: Linear is 0, then come groups of three, ordered In, Out, InOut. eased() splits the
 * number into family and way and mirrors or halves the speeding-up curve of easeIn() for the other
 * two ways; parse() builds the number from the parts of a name.
 */
#include "engine/anim/Ease.h"

#include <array>
#include <cmath>
#include <numbers>

namespace engine {
namespace {

using std::numbers::pi;

// Stands in the order of the groups in Ease and of kFamilies, since the code goes between them by
// number alone.
enum Family { Sine, Quad, Cubic, Quart, Quint, Expo, Circ, Back, Elastic, Bounce };
constexpr std::array<std::string_view, 10> kFamilies{"Sine", "Quad", "Cubic", "Quart",   "Quint",
                                                     "Expo", "Circ", "Back",  "Elastic", "Bounce"};
constexpr std::array<std::string_view, 3> kWays{"In", "Out", "InOut"};

double bounceOut(double t) {
    constexpr double kSteepness = 7.5625, kSpan = 2.75;
    if (t < 1 / kSpan) return kSteepness * t * t;
    // Each further bounce is half as long: its middle, and how deep it comes back.
    const auto bounce = [&](double middle, double height) {
        return kSteepness * (t - middle / kSpan) * (t - middle / kSpan) + height;
    };
    // The arcs meet at 1: at t = 1 / 2.75 this one gives 7.5625 * (0.5 / 2.75) * (0.5 / 2.75) +
    // 0.75 = 1.
    if (t < 2 / kSpan) return bounce(1.5, 0.75);
    if (t < 2.5 / kSpan) return bounce(2.25, 0.9375);
    return bounce(2.625, 0.984375);
}

// The speeding-up curve of a family. As half of an in-out curve, some swing wider.
double easeIn(Family family, double t, bool isHalf) {
    switch (family) {
        case Sine:
            return 1 - std::cos(t * pi / 2);
        case Quad:
            return t * t;
        case Cubic:
            return t * t * t;
        case Quart:
            return t * t * t * t;
        case Quint:
            return t * t * t * t * t;
        case Expo:
            // At t = 0 this is about 0.001, not 0; eased() answers for the ends itself.
            return std::exp2(10 * (t - 1));
        case Circ:
            return 1 - std::sqrt(1 - t * t);
        case Back: {
            const double overshoot = isHalf ? 1.70158 * 1.525 : 1.70158;
            return t * t * ((overshoot + 1) * t - overshoot);
        }
        case Elastic: {
            const double period = isHalf ? 0.45 : 0.3;
            return -std::exp2(10 * (t - 1)) * std::sin((t - 1 - period / 4) * 2 * pi / period);
        }
        case Bounce:
            return 1 - bounceOut(1 - t);
    }
    return t;
}

}  // namespace

double eased(Ease ease, double time) {
    if (time <= 0) return 0;
    if (time >= 1) return 1;
    if (ease == Ease::Linear) return time;
    // InOutCubic is 9, so index 8: family 8 / 3 = 2, Cubic, and way 8 % 3 = 2.
    const int index = static_cast<int>(ease) - 1;
    const Family family = static_cast<Family>(index / 3);
    switch (index % 3) {
        case 0:
            return easeIn(family, time, false);
        case 1:
            // The same curve turned half round: OutQuad at 0.25 is 1 - 0.75 * 0.75 = 0.4375.
            return 1 - easeIn(family, 1 - time, false);
        default:
            return time < 0.5 ? easeIn(family, 2 * time, true) / 2
                              : 1 - easeIn(family, 2 - 2 * time, true) / 2;
    }
}

bool parse(std::string_view text, Ease& to) {
    if (text == "Linear") {
        to = Ease::Linear;
        return true;
    }
    for (size_t family = 0; family < kFamilies.size(); ++family) {
        if (!text.ends_with(kFamilies[family])) continue;
        const auto way = text.substr(0, text.size() - kFamilies[family].size());
        for (size_t i = 0; i < kWays.size(); ++i) {
            if (way != kWays[i]) continue;
            // "InOutQuad" is family 1 and way 2: 1 + 1 * 3 + 2 = 6. Without a match `to` stays as
            // it was.
            to = static_cast<Ease>(1 + family * kWays.size() + i);
            return true;
        }
    }
    return false;
}

}  // namespace engine

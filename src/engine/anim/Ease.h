#pragma once

#include <string_view>

namespace engine {

// How a movement speeds up and slows down on its way. The standard curves, in groups of three.
// clang-format off
enum class Ease {
    Linear,
    InSine, OutSine, InOutSine,
    InQuad, OutQuad, InOutQuad,
    InCubic, OutCubic, InOutCubic,
    InQuart, OutQuart, InOutQuart,
    InQuint, OutQuint, InOutQuint,
    InExpo, OutExpo, InOutExpo,
    InCirc, OutCirc, InOutCirc,
    InBack, OutBack, InOutBack,
    InElastic, OutElastic, InOutElastic,
    InBounce, OutBounce, InOutBounce,
};
// clang-format on

constexpr Ease kDefaultEase = Ease::OutQuad;  // of whatever names none

// How far along the way, at `time` of its time; both run from 0 to 1. Back and elastic curves leave
// that range on their way.
double eased(Ease ease, double time);

// An ease by its name, as layouts have it: "OutQuad". False when there is none of that name.
bool parse(std::string_view text, Ease& to);

}  // namespace engine

/*
 * Compares the easing curves with known values and checks how their names are parsed. Each curve
 * is looked up by name and then evaluated at its ends and at three points between, so a name tied
 * to the wrong curve fails as well.
 */
#include "engine/anim/Ease.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Ease, FollowsTheStandardCurves) {
    // OutQuad at a quarter, for example, is 1 - 0.75 * 0.75 = 0.4375. The Back and Elastic curves
    // leave the range from 0 to 1 on purpose.
    const struct {
        const char* name;
        double quarter, half, threeQuarters;
    } cases[] = {
        {"Linear", 0.25, 0.5, 0.75},
        {"InSine", 0.0761205, 0.2928932, 0.6173166},
        {"OutSine", 0.3826834, 0.7071068, 0.9238795},
        {"InOutSine", 0.1464466, 0.5, 0.8535534},
        {"OutQuad", 0.4375, 0.75, 0.9375},
        {"InOutCubic", 0.0625, 0.5, 0.9375},
        {"OutQuart", 0.6835938, 0.9375, 0.9960938},
        {"InQuint", 0.0009766, 0.03125, 0.2373047},
        {"InOutExpo", 0.015625, 0.5, 0.984375},
        {"OutCirc", 0.6614378, 0.8660254, 0.9682458},
        {"InBack", -0.0641366, -0.0876975, 0.1825903},
        {"InOutBack", -0.0996818, 0.5, 1.0996818},
        {"OutElastic", 0.9116117, 1.015625, 1.0055243},
        {"InOutElastic", 0.0119694, 0.5, 0.9880306},
        {"OutBounce", 0.4726563, 0.765625, 0.9726563},
        {"InBounce", 0.0273438, 0.234375, 0.5273438},
    };
    for (const auto& c : cases) {
        Ease ease{};
        ASSERT_TRUE(parse(c.name, ease)) << c.name;
        // The ends are compared exactly, because a tween has to land on its target. The plain
        // exponential formula would start InOutExpo slightly above 0.
        EXPECT_EQ(eased(ease, 0), 0) << c.name;
        EXPECT_NEAR(eased(ease, 0.25), c.quarter, 1e-6) << c.name;
        EXPECT_NEAR(eased(ease, 0.5), c.half, 1e-6) << c.name;
        EXPECT_NEAR(eased(ease, 0.75), c.threeQuarters, 1e-6) << c.name;
        EXPECT_EQ(eased(ease, 1), 1) << c.name;
    }
}

TEST(Ease, NamesAreThoseOfTheCurves) {
    Ease ease{};
    EXPECT_TRUE(parse("InOutBounce", ease) && ease == Ease::InOutBounce);
    EXPECT_TRUE(parse("OutCirc", ease) && ease == Ease::OutCirc);
    // Refused are an empty name, a missing direction or curve, a wrong capital and a wrong order.
    for (const char* wrong : {"", "Sine", "Out", "outQuad", "InQuadOut"}) {
        EXPECT_FALSE(parse(wrong, ease)) << wrong;
    }
}

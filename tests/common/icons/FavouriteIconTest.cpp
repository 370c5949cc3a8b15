/*
 * Checks which icon and picture an agent id leads to, and that unusable ids fall back to the first
 * girl.
 */
#include "common/icons/FavouriteIcon.h"

#include <gmock/gmock.h>

using namespace game;

TEST(FavouriteIcon, IsTheFirstGirlsForWhatNamesNone) {
    // a10012 gives 0012 and "12". a10123 keeps its own icon 0123, but its picture falls back to
    // "01".
    for (auto [agent, icon, picture] : {std::tuple("a10012", "10_0012_0401", "12"),
                                        {"a3", "10_0003_0401", "03"},
                                        {"a10123", "10_0123_0401", "01"},
                                        {"a20000", "10_0001_0401", "01"},
                                        {"a-3", "10_0001_0401", "01"},
                                        {"none", "10_0001_0401", "01"},
                                        {"", "10_0001_0401", "01"}}) {
        EXPECT_THAT(GetIconAssetPath(agent), testing::HasSubstr(icon)) << agent;
        EXPECT_EQ(GetGraId(agent), picture) << agent;
    }
}

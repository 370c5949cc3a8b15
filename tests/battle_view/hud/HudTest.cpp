#include "battle_view/hud/HudField.h"

using namespace game;

namespace {
struct Hud : testing::Test, HudField {};
}  // namespace

TEST_F(Hud, EveryAfterEffectComesToAnEnd) {
    for (int name = 0; name < AESetting::kCount; ++name) {
        finish(hud.playToEnd({static_cast<AESetting::AfterEffectName>(name)}));
    }
    EXPECT_THAT(complaints, testing::IsEmpty());
}

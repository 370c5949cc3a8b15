/*
 * Plays tours of the game and lets the flaws they meet fail the test. A feature is paired with the
 * shapes it is to be seen in, and a test runs for each pair, with a temporary folder of its own
 * and its pictures beside the program. One more test registers a tour with three planted flaws and
 * expects a single exception at its end that tells of them.
 */
#include <gmock/gmock.h>

#include <algorithm>
#include <filesystem>
#include <set>

#include "base/addresses/AppDefine.h"
#include "engine/io/TemporaryFolder.h"
#include "engine/ui/Label.h"
#include "play/Tour.h"
#include "pool/DataPoolManager.h"
#include "shell/text/TextManager.h"
#include "shell/widgets/PictureSlot.h"

using namespace world;

namespace {

struct Case {
    std::string feature;
    Shape shape;
};
void PrintTo(const Case& c, std::ostream* out) {
    *out << c.feature << " at " << c.shape.name;
}

// The odd shapes take those that show a girl, the live, or a page of each kind.
std::vector<Case> everyTourInItsShapes() {
    const std::set<std::string> kInOddShapes{"battle",   "camp",      "festival", "gacha",
                                             "rank_up",  "shows",     "startup",  "teams",
                                             "training", "warehouse", "worldlive"};
    std::vector<Case> cases;
    for (const auto& [feature, walk] : Tour::all()) {
        for (const Shape& shape : kShapes) {
            // A square counts as odd too, as does whatever is taller than wide; features outside
            // the set skip both.
            bool isOdd = shape.width <= shape.height;
            if (!isOdd || kInOddShapes.contains(feature)) cases.push_back({feature, shape});
        }
    }
    return cases;
}

std::string nameOf(const testing::TestParamInfo<Case>& info) {
    std::string name = info.param.feature + "_" + info.param.shape.name;
    // Test names may hold letters, digits and underscores alone, so a shape called 16:9 would end
    // as 16x9.
    std::ranges::replace(name, ':', 'x');
    return name;
}

struct Tours : testing::TestWithParam<Case> {};

}  // namespace

// The pictures stay in build/.../tours.
TEST_P(Tours, ComeToTheirEndsAndShowNoFlaw) {
    TemporaryFolder folder;
    Tour::play(GetParam().feature, GetParam().shape, folder.path(),
               engine::App::besideProgram("tours"));
}
INSTANTIATE_TEST_SUITE_P(Features, Tours, testing::ValuesIn(everyTourInItsShapes()), nameOf);

// The entry is static within the test, so it is registered when this test runs, after the cases of
// Tours were gathered, and isn't one of them.
TEST(Tour, GoesOnPastAFlawAndFailsAtItsEnd) {
    // Later tours begin in town, so the way there is taken here.
    static const Tour::Entry kEntry("flawed", [](Tour& tour) {
        tour.enterTown("guild");
        EXPECT_EQ(tour.game.client.pool.getPlayerName(), "まとめ役市長");
        tour.player.play(1);
        engine::Object& home = *tour.player.find("ScreenCityHome");
        engine::Object& spoilt = home.add("spoilt");
        spoilt.add<engine::Label>().setText(game::TextManager::instance().Get("NONE"));
        spoilt.add<game::PictureSlot>().show("nowhere.png");
        engine::Object& sunk = spoilt.add("sunk");
        sunk.setSize({900, 1000});
        sunk.layout.position = {0, -500};
        auto& girl = sunk.add<game::PictureSlot>();
        girl.show(game::AppDefine::GetResourceURL_VessamorStandByAssetID("10_0001_0101"));
        // Loading takes time; the picture is to be taken once both slots have settled, the one
        // without a file too.
        tour.player.waitFor("it", [&] {
            return !spoilt.get<game::PictureSlot>()->isLoading() && !girl.isLoading();
        });
        tour.picture("spoilt");
        // Gone before the second picture, which is thus free of the three flaws; its file proves
        // that the tour went on.
        spoilt.destroy();
        tour.picture("sound");
    });
    TemporaryFolder folder;
    EXPECT_THAT([&] { Tour::play("flawed", kShapes[0], folder / "city", folder.path()); },
                testing::ThrowsMessage<std::runtime_error>(
                    testing::AllOf(testing::HasSubstr("spoilt: the id NONE"),
                                   testing::HasSubstr("spoilt: the picture nowhere.png"),
                                   testing::HasSubstr("sunk: the face is cut off"))));
    EXPECT_TRUE(std::filesystem::exists(folder / "flawed/02_sound.png"));
}

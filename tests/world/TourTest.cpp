#include <gmock/gmock.h>

#include <algorithm>
#include <filesystem>

#include "engine/io/TemporaryFolder.h"
#include "engine/ui/Label.h"
#include "play/Tour.h"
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

std::vector<Case> everyTourInEveryShape() {
    std::vector<Case> cases;
    for (const auto& [feature, walk] : Tour::all()) {
        for (const Shape& shape : kShapes) cases.push_back({feature, shape});
    }
    return cases;
}

std::string nameOf(const testing::TestParamInfo<Case>& info) {
    std::string name = info.param.feature + "_" + info.param.shape.name;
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
INSTANTIATE_TEST_SUITE_P(Features, Tours, testing::ValuesIn(everyTourInEveryShape()), nameOf);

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
        tour.player.waitFor("it", [&] { return !spoilt.get<game::PictureSlot>()->isLoading(); });
        tour.picture("spoilt");
        spoilt.destroy();
        tour.picture("sound");
    });
    TemporaryFolder folder;
    EXPECT_THAT([&] { Tour::play("flawed", kShapes[0], folder / "city", folder.path()); },
                testing::ThrowsMessage<std::runtime_error>(
                    testing::AllOf(testing::HasSubstr("spoilt: the id NONE"),
                                   testing::HasSubstr("spoilt: the picture nowhere.png"))));
    EXPECT_TRUE(std::filesystem::exists(folder / "flawed/02_sound.png"));
}

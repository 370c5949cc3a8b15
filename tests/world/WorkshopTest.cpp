#include <set>
#include <tuple>

#include "battles/Mayor.h"
#include "server/battles/Rows.h"

namespace {

using namespace world;

struct Workshop : testing::Test, Mayor {
    // All that she can; gives what the reply tells of it.
    json::value melt() {
        Arguments ids;
        for (const json::value& equip : player.all("equips")) {
            const json::object& row =
                *master().row("equip", numberAt(equip.get_object(), "data_id"));
            if (numberAt(row, "landmark_for") == 0)
                ids.emplace_back(std::string(equip.at("equip_id").as_string()));
        }
        EXPECT_GE(ids.size(), 5u);
        ask("molding/molding", ids);
        return result.at("moldings");
    }
    std::int64_t gold() { return player.count(Player::kGold); }
    // Gold, what is counted, and the buildings whatever their ids.
    std::tuple<std::int64_t, json::array, std::multiset<int>> belongings() {
        std::multiset<int> buildings;
        for (const json::value& equip : player.all("equips"))
            buildings.insert(numberAt(equip.get_object(), "data_id"));
        return {gold(), player.all("items"), buildings};
    }
};

// The game can be closed after it, and before the next step is saved.
TEST_F(Workshop, PaysTheTutorialsLessonOnce) {
    constexpr const char *kStep = "city/tutorialstep", *kLesson = "130";
    player.editPc()["tutorial_step"] = 130;
    ask(kStep, {kLesson});
    std::int64_t before = gold();
    const json::value first = melt();
    const auto after = belongings();
    EXPECT_GT(gold(), before);
    for (int times = 0; times < 3; ++times) {
        ask(kStep, {kLesson});
        EXPECT_EQ(melt(), first);  // with the first one's building
        EXPECT_EQ(belongings(), after);
    }

    ask(kStep, {kLesson});
    ask(kStep, {"99999"});  // with new material, which was for the lesson alone
    EXPECT_EQ(std::get<2>(belongings()).count(20102), 0u);
    player.give(20102, 5, now);
    before = gold();
    melt();
    EXPECT_GT(gold(), before);
}

TEST_F(Workshop, EveryNewcomersLessonTurnsOutWell) {
    player.editPc()["tutorial_step"] = 130;
    for (unsigned seed = 0; seed < 8; ++seed) {
        random.seed(seed);
        player.own().erase("lesson_molding");
        ask("city/tutorialstep", {"130"});
        EXPECT_EQ(melt().at("revelation"), 3) << seed;
    }
}

}  // namespace

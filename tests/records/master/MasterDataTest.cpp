/*
 * Reads one small document with a handful of tables into SD_root and checks that values of several
 * kinds arrive whole. Then it writes the tables out and reads them back, so that reader and writer
 * have to agree on every name and type used here.
 */
#include "records/master/MasterData.h"

#include <gmock/gmock.h>

namespace game::data {
namespace {

TEST(MasterData, HoldsEveryTableOfTheDocument) {
    constexpr char kDocument[] = R"({
        "agent": [{"ID": 10001, "name": "はな", "grow_factor": 1.5, "skill_id": [15001, 0],
                   "awaken": [{"min_gdp": 100, "max_gdp": 1000}, {"min_gdp": 200}]}],
        "agent_awaken": [{"min_gdp": 100, "max_gdp": 1000}, {"min_gdp": 200}],
        "item": [{"ID": 40001, "nested": [{"item_type": 6, "item_id": 4000000001, "num": 2}]}],
        "material_exchange": [{"ID": 1, "xrate": [{"price": 30, "nums": 5}, {"price": 60}]}, {}],
        "permission": [{"ID": "team/pos3", "rule": [{"pclvl": 5, "flag": ["a"]}]}],
        "tutorial_sequence": [{"ID": 1, "message": ["こんにちは"], "message_vessamor_id": [10001]}],
        "dataversion": [7, 12], "next_year": [{"ID": 1}]})";
    SD_root master;
    std::string error;
    ASSERT_TRUE(engine::parseJson(kDocument, master, &error)) << error;
    EXPECT_EQ(master.agent.front().grow_factor, 1.5);
    EXPECT_EQ(master.agent.front().awaken, master.agent_awaken);
    // The id is above 2147483647, so a signed 32-bit field could not hold it.
    EXPECT_EQ(master.item.front().nested.front().item_id, 4000000001);
    // Price and limit come from the first step of xrate, 30 and 5. The last record is empty, and
    // its price has to be 0 although there is no step to take it from.
    EXPECT_EQ(master.material_exchange.front().price(), 30);
    EXPECT_EQ(master.material_exchange.front().buy_limit(), 5);
    EXPECT_EQ(master.material_exchange.back().price(), 0);
    EXPECT_EQ(master.permission.front().ID, "team/pos3");
    EXPECT_THAT(master.tutorial_sequence.front().message_vessamor_id, testing::ElementsAre(10001));
    EXPECT_THAT(master.dataversion, testing::ElementsAre(7, 12));

    SD_root again;
    ASSERT_TRUE(engine::parseJson(engine::writeJson(master), again));
    EXPECT_EQ(again, master);
}

}  // namespace
}  // namespace game::data

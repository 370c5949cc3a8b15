/*
 * Feeds whole replies to tinyresponse and looks at the records that come out. A login fills a body
 * from nothing, a later reply is laid over it, and a made-up body goes through the families that
 * RECORD_FAMILIES names. Together they pin down how a key that is absent, null, empty or filled
 * differs, since each of these does something else to what is already held.
 */
#include <gmock/gmock.h>

#include "engine/core/Log.h"
#include "records/replies/BattleRecords.h"
#include "records/replies/CharacterRecords.h"
#include "records/replies/GuildRecords.h"
#include "records/replies/ItemRecords.h"
#include "records/replies/PlayerRecords.h"
#include "records/replies/PvpRecords.h"
#include "records/replies/QuestRecords.h"
#include "records/replies/RaidRecords.h"
#include "records/replies/RewardRecords.h"
#include "records/replies/ShopRecords.h"
#include "records/replies/TinyResponse.h"

namespace game::data {
namespace {

constexpr char kLogin[] = R"({
    "jsonrpc": "2.0", "method": "city/login", "id": 2, "result": {
        "ssid": "s-1",
        "pc": {"uid": "u-1", "name": "さくら", "level": 12, "coin_s": 500, "bonus_state": {"a": 1},
               "flags": {"_t": {"monthly_gift": 1500000000}, "thanx": [{"k": 3, "vv": [1, 2]}]}},
        "agents": [{"agent_id": "a10001", "data_id": 10001, "equip_ids": ["e1", null, ""]}],
        "equips": [{"equip_id": "e1", "attach_to": ["a10001"], "rawparams": [1, 2]}],
        "maps": [{"map_id": 60001, "opened": {"60001": 1}, "cause": [5]}],
        "teams": [{"team_id": "1", "agent_ids": {"center": 3, "from1": ["", "", "a10001"]}}],
        "union": {"our": [{"org_id": "g1", "members": {"_": [{"uid": "u-1", "perm": 2}]}}]},
        "info_all": {"union": "g1", "info": [{"raid": {"raid_id": "r1"}, "emaining_time": 60}]},
        "openevents": [],
        "battle": {"start": {"enemy": {"name": "竹", "level": 4},
                             "process": [{"phase": 1, "pass_time": 0.5, "gdp_bar": [10, 20]}]}}
    }})";

tinyresponse login() {
    tinyresponse reply;
    std::string error;
    EXPECT_TRUE(engine::parseJson(kLogin, reply, &error)) << error;
    return reply;
}

TEST(ResponseBody, HoldsWhatALoginBrings) {
    std::vector<std::string> warnings;
    // It has to listen before login() parses, or what the parsing complains about would go
    // unheard.
    const engine::LogListener listener(
        [&](engine::LogLevel, const std::string& line) { warnings.push_back(line); });
    const tinyresponse reply = login();
    EXPECT_THAT(warnings, testing::IsEmpty());
    EXPECT_EQ(reply.error.code, 0);
    const responsebody& body = *reply.result;
    EXPECT_EQ(body.pc->flags._t.monthly_gift, 1500000000);
    // A null in a list of strings keeps its place as an empty string, so the entries after it
    // don't move up.
    EXPECT_THAT(body.agents->front()->equip_ids, testing::ElementsAre("e1", "", ""));
    // opened and cause stand in the reply and yet aren't written out, while uid, which the reply
    // lacks, appears with its empty default.
    EXPECT_EQ(engine::writeJson(body.maps), R"([{"uid":"","map_id":60001}])");
    EXPECT_EQ(body.union_->our->front()->members._.front().perm, 2);
    EXPECT_EQ(body.info_all->union_, "g1");
    EXPECT_EQ(body.info_all->info.front()->emaining_time, 60);
    EXPECT_EQ(body.battle->start->process.front().pass_time, 0.5f);
    EXPECT_EQ(body.battle->start->stage, std::nullopt);
    // An empty array still makes an object here, whereas items, a key that the reply lacks, stays
    // nullopt.
    EXPECT_NE(body.openevents, nullptr);
    EXPECT_EQ(body.items, std::nullopt);
}

TEST(ResponseBody, TakesALaterReplyOnTop) {
    tinyresponse pooled = login();
    // These two hold old records by themselves, to show further down that the overlay puts new
    // records into the lists and leaves those that others still hold as they were.
    const std::shared_ptr<agentrec> kept = pooled.result->agents->front();
    const std::shared_ptr<orgrec> guild = pooled.result->union_->our->front();
    ASSERT_TRUE(engine::overlayJson(R"({"id": 3, "result": {
        "pc": {"level": 13, "flags": {"union_leave": 1}},
        "agents": [{"agent_id": "a10002"}], "equips_deleted": [], "maps_deleted": ["60001"],
        "union": {"our": []}, "openevents": null}})",
                                    pooled));
    const responsebody& body = *pooled.result;
    EXPECT_EQ(body.pc->level, 13);
    EXPECT_EQ(body.pc->name, "さくら");
    // flags came again with another key, and _t inside it has kept its value: objects are merged
    // level by level, while the list of agents starts with the new record.
    EXPECT_EQ(body.pc->flags._t.monthly_gift, 1500000000);
    EXPECT_EQ(body.agents->front()->agent_id, "a10002");
    EXPECT_EQ(kept->agent_id, "a10001");
    EXPECT_EQ(guild->org_id, "g1");
    // Sent as [], the list is there and empty; equips_modified was not sent and stays nullopt.
    // Neither touches equips, which keeps its one record.
    EXPECT_TRUE(body.equips_deleted && body.equips_deleted->empty());
    EXPECT_EQ(body.equips_modified, std::nullopt);
    EXPECT_EQ(body.equips->size(), 1u);
    EXPECT_THAT(*body.maps_deleted, testing::ElementsAre("60001"));
    EXPECT_TRUE(body.union_->our->empty());
    EXPECT_EQ(body.openevents, nullptr);
}

// The id of `agents` is agent_id, and so on: each family here changes and removes a record of its
// own number.
TEST(ResponseBody, KnowsTheRecordsOfEachFamilyByTheirIds) {
    std::string json;
    int number = 0;
    const auto add = [&](const std::string& family) {
        // The last letter is cut off, so agents gives agent_id.
        const std::string key = family.substr(0, family.size() - 1) + "_id";
        ++number;
        // Were agents the first family, this would add
        // {"agents_modified":[{"agent_id":1}],"agents_deleted":["1"]. The brace that closes it all
        // comes at the parsing.
        json += engine::text(json.empty() ? '{' : ',', '"', family, R"(_modified":[{")", key,
                             "\":", number, R"(}],")", family, R"(_deleted":[")", number, R"("])");
    };
#define ADD_FAMILY(name, record) add(#name);
    RECORD_FAMILIES(ADD_FAMILY)
#undef ADD_FAMILY
    responsebody body;
    ASSERT_TRUE(engine::parseJson(json + '}', body)) << json;
    body.eachFamily([&](const auto& family, const auto& modified, const auto& deleted) {
        EXPECT_EQ(family, std::nullopt);
        // One id was sent as a number and the other as a string; text() brings both to the same
        // form.
        EXPECT_EQ(engine::text(modified->front()->_id()), deleted->front());
        // Counting back to zero shows that eachFamily visits as many families as the macro lists.
        --number;
    });
    EXPECT_EQ(number, 0);
}

}  // namespace
}  // namespace game::data

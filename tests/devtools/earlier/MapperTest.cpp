/*
 * Feeds JSON to the mapper and compares the pool afterwards. Ordinary replies are merged into what
 * is there, while static data replaces whole tables and throws on bad rows. The dump writes
 * records to the log, which the fixture collects, so tests can read values as lines of text. The
 * last test needs no JSON and checks how points grow with the server's clock.
 */
#include <limits>

#include "devtools/earlier/ap_column.h"
#include "devtools/earlier/EarlierWorld.h"

namespace game::earlier {
namespace {

using testing::ElementsAre;

POOL_RECORD(Sample, number, Int64(wide), Text(text), Typed(float, share), _hidden,
            Typed(array_string_int, counts), Typed(array_int_string, names));

class EarlierMapper : public EarlierWorld {
protected:
    static void load(const std::string& result) {
        jsonrpc_client::loadDataPool(R"({"result":)" + result + "}");
    }
    // A document with every table empty but those given, and without the one named.
    static std::string tables(const std::string& given, std::string_view without = "") {
        std::string all = R"({"result":{"dataver":"9")";
        for (const Field& field : StaticDataTables::staticType().fields) {
            // A full load needs every table, so the list comes from the type itself and leaves out
            // just the one to be missed.
            if (field.type->kind != Kind::Array || field.name == without) continue;
            all += engine::text(",\"", field.name, "\":[]");
        }
        return all + "," + given + "}}";
    }
    std::vector<std::string> dumped(const IDataPool& record) {
        // The listener collects every line, so earlier ones have to go before the dump is read.
        logged.clear();
        DATAPOOL::dumpchild(&record, "r");
        return logged;
    }
};

TEST_F(EarlierMapper, ConvertsPlainValuesOrKeepsTheOldOnes) {
    // The number starts at 1, so r.number=1 means the value was refused: "12a", 2.0, true and
    // 2147483648, one above the 32-bit range. A dash or null sets 0 instead. Inside counts there
    // is no such check, and 4294967298, which is 2^32 + 2, becomes 2.
    const std::pair<const char*, const char*> cases[] = {
        {R"({"number":"12"})", "r.number=12"},
        {R"({"number":"-"})", "r.number=0"},
        {R"({"number":null})", "r.number=0"},
        {R"({"number":"12a"})", "r.number=1"},
        {R"({"number":2.0})", "r.number=1"},
        {R"({"number":true})", "r.number=1"},
        {R"({"number":2147483648})", "r.number=1"},
        {R"({"Number":2,"_hidden":2})", "r._hidden=0"},
        {R"({"number":[],"wide":"5000000001"})", "r.wide=5000000001"},
        {R"({"text":5})", "r.text=5"},
        {R"({"text":{}})", "r.text=old"},
        {R"({"share":0.5})", "r.share=0.5"},
        {R"({"counts":{"a":4294967298,"b":"x"}})", "r.counts[a]=2"},
        {R"({"names":{"3":"x"}})", "r.names[3]=x"}};
    for (auto [json, line] : cases) {
        Sample sample;
        sample.number = 1;
        sample.text = "old";
        jsonrpc_client::DataMapper(parse(json), sample);
        EXPECT_THAT(dumped(sample), testing::Contains(line)) << json;
    }
    load(R"({"name":"","message":"-"})");
    EXPECT_EQ(root.name, "");
    // A dash empties a text field, while an empty string stays a value.
    EXPECT_FALSE(root.message);
}

TEST_F(EarlierMapper, MergesRecordsAndContainers) {
    load(R"({"pc":{"level":2,"coin":5},"mypage":{},"transfer":7,
             "chara":[{"id":7,"def":3},{"id":9}]})");
    // Records merge field by field, so level and def survive. The 0 removes mypage. Neither the
    // entry with id "x" nor the 11 after it comes in.
    load(R"({"pc":{"coin":6},"mypage":0,"chara":[{"id":7,"hp":8},{"id":"x"},{"id":11}]})");
    EXPECT_EQ(root.pc->level, 2);
    EXPECT_EQ(root.pc->coin, 6);
    EXPECT_FALSE(root.mypage || root.transfer);
    EXPECT_THAT(root.chara->keys(), ElementsAre(7, 9));
    EXPECT_EQ(root.chara->at(7)->def, 3);
    EXPECT_EQ(root.chara->at(7)->hp, 8);
    EXPECT_THROW(root.chara->SetValue(1, root.pc), std::invalid_argument);
}

TEST_F(EarlierMapper, KeepsAnArrayOfTheSameLength) {
    load(R"({"weapon":[{"id":1,"fav":1},{"id":2}],"item":[1,2,3]})");
    auto first = root.weapon;
    // The length matches, so the same array is filled again: the first weapon becomes 3 but keeps
    // its fav, and the second item keeps its 2 against "x".
    load(R"({"weapon":[{"id":3},5],"item":[4,"x",6]})");
    EXPECT_EQ(root.weapon, first);
    EXPECT_EQ(first->at(0)->fav, 1);
    EXPECT_EQ(logged.size(), 1u);
    EXPECT_THAT(*root.item, ElementsAre(4, 2, 3));

    // A new length makes a new array, so fav starts at 0 and the old one still holds 3. The bad
    // item spoils its new array as a whole, and the old three numbers stay. A null leaves an empty
    // container, not a missing one.
    load(R"({"weapon":[{"id":4}],"item":[7,"x"],"friend":null})");
    EXPECT_EQ(root.weapon->at(0)->fav, 0);
    EXPECT_EQ(first->at(0)->id, 3);
    EXPECT_THAT(*root.item, ElementsAre(4, 2, 3));
    EXPECT_TRUE(root.friend_ && root.friend_->empty());
}

TEST_F(EarlierMapper, StaticDataReplacesTablesAndForgivesNothing) {
    load(R"({"sd_item":[{"ID":1}]})");
    for (const char* row : {R"({"ID":"-"})", R"({"ID":null})", R"({"name":5})"}) {
        EXPECT_ANY_THROW(
            jsonrpc_client::loadStaticData(tables(engine::text(R"("sd_item":[)", row, "]"))));
    }
    EXPECT_FALSE(root.dataver);

    // The second row with the same ID replaces the first instead of merging with it, so type ends
    // as 0, not 1.
    std::string items = R"("sd_item":[{"ID":2,"type":1},{"ID":2,"point":5,"other":[]}])";
    EXPECT_ANY_THROW(jsonrpc_client::loadStaticData(tables(items, "sd_enemy")));
    // A failed load is not rolled back: these tables are in, while sd_item still holds its old row
    // and dataver stays unset.
    EXPECT_TRUE(root.sd_exchange && root.sd_chara);
    EXPECT_THAT(root.sd_item->keys(), ElementsAre(1));

    jsonrpc_client::loadStaticData(tables(items));
    EXPECT_EQ(root.dataver, "9");
    ASSERT_THAT(root.sd_item->keys(), ElementsAre(2));
    EXPECT_EQ(root.sd_item->at(2)->type, 0);
    EXPECT_EQ(root.sd_item->at(2)->point, 5);
}

TEST_F(EarlierMapper, TheDumpKeepsSecrets) {
    load(R"({"sid":"secret","uuid":"secret","transfer":{"code":"secret","password":"secret"},
             "transfer_info":{"uuid":"secret"},"chara":[{"id":7,"equip":[4]}],
             "mission_items":[{"num":2}]})");
    std::vector<std::string> lines = dumped(root);
    EXPECT_THAT(lines, testing::IsSupersetOf(
                           {"r.sid=***", "r.chara.7.equip[0]=4", "r.mission_items[0].num=2"}));
    // Hidden values may not slip out through nested records either, and appver is not listed at
    // all.
    EXPECT_THAT(lines, testing::Each(testing::Not(testing::ContainsRegex("secret|r.appver"))));
}

TEST(EarlierPoints, ComeBackByTheServersClock) {
    constexpr std::int32_t kMost = std::numeric_limits<std::int32_t>::max();
    struct Case {
        std::int32_t base, interval, ago, natural, current;
    };
    // The difference is static: the first record works it out from its svtm, and the points below
    // count by it.
    ap_column::_clockdiff = 0;
    ap_column first;
    first.svtm = first.localtime + 5000;
    ASSERT_EQ(first.clockdiff(), 5000);
    // One point comes back for each whole interval: 900 / 300 adds 3 to 10. 20000 / 300 adds 66,
    // and current() cuts the 76 to 50. A time ahead counts backwards, rounded towards zero: -899
    // takes 2 from 1, and current() lifts -1 to 0. An interval of 0 adds nothing, and one above
    // kMost wraps to the lowest value.
    for (Case one : {Case{10, 300, 900, 13, 13},
                     {10, 300, 20000, 76, 50},
                     {10, 300, -299, 10, 10},
                     {1, 300, -899, -1, 0},
                     {10, 0, 900, 10, 10},
                     {kMost, 300, 300, -kMost - 1, 0}}) {
        ap_column points;  // its own svtm no longer counts
        points.Base = one.base;
        points.interval = one.interval;
        points.maximum = 50;
        // Until Time is set nothing has come back, so only the base counts.
        EXPECT_EQ(points._natural(), one.base);
        points.Time = first.svtm - one.ago;
        EXPECT_EQ(points._natural(), one.natural);
        EXPECT_EQ(points.current(), one.current);
    }
}

}  // namespace
}  // namespace game::earlier

/*
 * Puts the JSON reading and writing of structs that list their members in FIELDS through round
 * trips: a text is read into a record, the record is perhaps changed by a second, partial text,
 * and the result is written back and compared. parseJson fills a record; overlayJson and
 * updateJson work on one that already holds values and differ in what a null does to it. Several
 * tests start from guild(), which reads kGuild afresh, so none sees the changes of another. The
 * last lines check at compile time how many entries FOR_EACH can take.
 */
#include <gmock/gmock.h>

#include <cmath>

#include "engine/core/Log.h"
#include "engine/records/Fields.h"
#include "engine/records/JsonValue.h"
#include "engine/records/UpdateJson.h"

namespace engine {
namespace {

// FIELDS must work without arguments as well; such a record is written as {}.
struct Nothing {
    FIELDS()
};

struct Item {
    std::int32_t id = 0;
    std::string name;
    FIELDS(id, name)
};
using Items = std::vector<std::shared_ptr<Item>>;

// Has an ancestor with a virtual function, keys that C++ can't spell, and itself inside.
struct Keyed {
    virtual ~Keyed() = default;
    virtual std::string key() const = 0;
};
struct Guild : Keyed {
    std::string union_;
    std::int32_t _ = 0;
    bool open = false;
    std::uint32_t crc = 0;
    std::int64_t power = 0;
    float rate = 0;
    double grow = 0;
    Nothing flags;
    Item emblem;
    std::shared_ptr<Guild> rival;
    std::optional<std::int32_t> keep;
    std::optional<Items> items;
    std::vector<std::vector<std::int32_t>> rows;
    std::map<std::string, Item> stock;
    JsonValue rest;
    std::string key() const override { return union_; }
    // The order here is the order of the keys in the output, so it must match kGuild, which is
    // compared as text.
    FIELDS(AS(union_, "union"), _, open, crc, power, rate, grow, flags, emblem, rival, keep, items,
           rows, stock, rest)
};

// The values are picked to break careless conversions: power is 2^53 + 1, which a double can't
// hold, crc is the largest 32-bit number, and rate must come back as 0.1 although it is a float.
// The inner rival has no "rival", "keep" or "items", because a null pointer or an empty optional
// is left out of a record, while empty rows and stock and a null rest are written.
constexpr char kGuild[] =
    R"({"union":"桜","_":-5,"open":true,"crc":4294967295,"power":9007199254740993,"rate":0.1,)"
    R"("grow":2.0,"flags":{},"emblem":{"id":1,"name":"旗"},"rival":{"union":"竹","_":0,)"
    R"("open":false,"crc":0,"power":0,"rate":0.0,"grow":0.0,"flags":{},)"
    R"("emblem":{"id":0,"name":""},"rows":[],"stock":{},"rest":null},"keep":0,)"
    R"("items":[{"id":2,"name":"a"},null],"rows":[[1,2],[],[3]],"stock":{"x":{"id":3,"name":""}},)"
    R"("rest":{"b":[1,2.5,"c",null,true],"a":{}}})";

// Each call builds new objects behind the pointers, so a caller may change rival or items freely.
Guild guild() {
    Guild read;
    std::string error;
    EXPECT_TRUE(parseJson(kGuild, read, &error)) << error;
    return read;
}

TEST(Records, WritesWhatItRead) {
    const Guild one = guild();
    EXPECT_EQ(one.rival->union_, "竹");
    // A null in a list keeps its place as a null pointer; dropping it would shift the entries
    // behind it.
    EXPECT_EQ(one.items->at(1), nullptr);
    EXPECT_EQ(one.rest["b"], (JsonList{1, 2.5, "c", nullptr, true}));
    // Asking a list for a key gives null rather than an error.
    EXPECT_EQ(one.rest["b"]["c"], nullptr);
    EXPECT_EQ(writeJson(one), kGuild);
}

TEST(Records, AreEqualWhenAllTheyHoldIs) {
    const Guild one = guild();
    // The two guilds hold different pointers to equal contents, so equality has to look behind
    // rival and the entries of items.
    EXPECT_EQ(one, guild());
    const std::vector<void (*)(Guild&)> changes = {
        [](Guild& g) { g.union_ = "梅"; },         [](Guild& g) { g.rival->_ = 1; },
        [](Guild& g) { g.rival = nullptr; },       [](Guild& g) { g.items->front()->id = 9; },
        [](Guild& g) { g.items->pop_back(); },     [](Guild& g) { g.keep.reset(); },
        [](Guild& g) { g.stock["x"].name = "y"; }, [](Guild& g) { g.rest = JsonObject{}; },
    };
    for (std::size_t i = 0; i < changes.size(); ++i) {
        // A copy of one wouldn't do: it would share rival and the items, and a change made through
        // those pointers would show on both sides.
        Guild other = guild();
        changes[i](other);
        EXPECT_FALSE(one == other) << "change " << i;
    }
}

TEST(Records, LayAPartOverTheWhole) {
    Guild pooled = guild();
    // Copies the pointers only, so before and pooled share their items until the overlay.
    const Items before = *pooled.items;
    const std::shared_ptr<Guild> rival = pooled.rival;
    ASSERT_TRUE(overlayJson(R"({"emblem":{"id":7},"rival":{"grow":1.5},"items":[{"id":8}],)"
                            R"("stock":{"z":{"id":9}},"keep":null,"union":null,"new":{"a":1}})",
                            pooled));
    // A nested record is merged: only id was given, so the name stays.
    EXPECT_EQ(writeJson(pooled.emblem), R"({"id":7,"name":"旗"})");
    // rival is changed in place, not replaced, so whoever holds the pointer sees the new grow and
    // the old name.
    EXPECT_EQ(pooled.rival, rival);
    EXPECT_EQ(rival->union_, "竹");
    EXPECT_EQ(rival->grow, 1.5);
    // A list is replaced as a whole by new items. The name is "" and not the "a" of the item that
    // stood there before.
    EXPECT_EQ(writeJson(pooled.items), R"([{"id":8,"name":""}])");
    EXPECT_EQ(before.front()->id, 2) << "a list in use elsewhere changed";
    // A map is merged by key: "x" stays and "z" joins it.
    EXPECT_EQ(writeJson(pooled.stock), R"({"x":{"id":3,"name":""},"z":{"id":9,"name":""}})");
    // In an overlay null empties: the optional loses its 0 and the string becomes "". A key that
    // is absent, such as "_", changes nothing, and the unknown "new" is passed over.
    EXPECT_FALSE(pooled.keep);
    EXPECT_EQ(pooled.union_, "");
    EXPECT_EQ(pooled._, -5);
}

TEST(Records, KeepWhatAnUpdateHoldsNullFor) {
    Guild pooled = guild();
    ASSERT_TRUE(updateJson(R"({"union":null,"_":null,"emblem":{"id":7,"name":null},"rival":null,)"
                           R"("keep":null,"items":null,"stock":{"x":null,"new":null}})",
                           pooled));
    // Of the whole update only the id of the emblem has an effect. The nulls inside emblem and
    // stock keep the old values as well, and "new" adds no entry to the map.
    Guild same = guild();
    same.emblem.id = 7;
    EXPECT_EQ(pooled, same);
    ASSERT_TRUE(updateJson(R"({"items":[null,{"id":1,"name":null}]})", pooled));
    // Within a list null is an entry of its own, not a wish to keep the old one; the second item
    // is new, so its null name is just empty.
    EXPECT_EQ(writeJson(pooled.items), R"([null,{"id":1,"name":""}])");
    EXPECT_FALSE(updateJson("null", pooled));
}

TEST(Records, LeaveASharedListToThoseWhoHoldIt) {
    auto pooled = std::make_shared<std::vector<Item>>(2);
    // A second owner of the same vector. Unlike rival above, the list behind the pointer must not
    // be changed in place, so pooled gets a new one and held keeps its two items.
    const auto held = pooled;
    ASSERT_TRUE(overlayJson(R"([{"id":1}])", pooled));
    EXPECT_EQ(pooled->size(), 1u);
    EXPECT_EQ(held->size(), 2u);
    // A number is no list: the call fails and leaves the one item from before.
    EXPECT_FALSE(overlayJson("5", pooled));
    EXPECT_EQ(pooled->size(), 1u);
}

TEST(Records, TellAbsentFromEmptyFromNull) {
    struct Case {
        const char* json;
        const char* items;
    };
    for (const auto& [json, items] : std::initializer_list<Case>{
             {"{}", "null"},
             {R"({"items":null})", "null"},
             {R"({"items":[]})", "[]"},
             {R"({"items":{}})", "[]"},  // an empty table, as some servers write it
             {R"({"items":[null]})", "[null]"},
         }) {
        Guild read;
        EXPECT_TRUE(parseJson(json, read)) << json;
        // Written on its own, an empty optional gives null, which sets it apart from a list
        // without entries.
        EXPECT_EQ(writeJson(read.items), items) << json;
    }
}

// The members start at 1 so that a value left alone can be told from one set to 0.
struct Numbers {
    bool flag = false;
    std::int32_t small = 1;
    std::uint32_t whole = 1;
    std::int64_t big = 1;
    float real = 1;
    std::string text = "1";
    FIELDS(flag, small, whole, big, real, text)
};

TEST(Records, TakeEveryKindOfNumber) {
    const LogListener quiet([](LogLevel, const std::string&) {});
    struct Case {
        const char* value;
        Numbers taken;
    };
    constexpr auto kMax32 = std::numeric_limits<std::int32_t>::max();
    constexpr auto kMin32 = std::numeric_limits<std::int32_t>::min();
    constexpr auto kMaxU32 = std::numeric_limits<std::uint32_t>::max();
    constexpr auto kMax64 = std::numeric_limits<std::int64_t>::max();
    constexpr auto kMin64 = std::numeric_limits<std::int64_t>::min();
    constexpr auto kMaxReal = std::numeric_limits<float>::max();
    // Numbers in quotes count as numbers. Integers drop the fraction, 2.5 to 2, and stop at the
    // ends of their range: -3000000000 becomes the lowest value in small, 0 in whole, and fits big
    // as it is. Texts that aren't numbers leave the numeric members at 1, and lists and objects
    // leave all six alone. Null sets zero, not the default of the declaration.
    for (const auto& [value, taken] : std::initializer_list<Case>{
             {R"("12")", {true, 12, 12, 12, 12, "12"}},
             {"12", {true, 12, 12, 12, 12, "12"}},
             {"2.5", {true, 2, 2, 2, 2.5, "2.5"}},
             {R"("2.5")", {true, 2, 2, 2, 2.5, "2.5"}},
             {"-3000000000", {true, kMin32, 0, -3000000000, -3e9f, "-3000000000"}},
             {"18446744073709551615",
              {true, kMax32, kMaxU32, kMax64, 18446744073709551616.f, "18446744073709551615"}},
             {"-1e300", {true, kMin32, 0, kMin64, -kMaxReal, "-1e+300"}},
             {R"("nan")", {false, 1, 1, 1, 1, "nan"}},
             {R"("12a")", {false, 1, 1, 1, 1, "12a"}},
             {R"("")", {false, 1, 1, 1, 1, ""}},
             {"true", {true, 1, 1, 1, 1, "1"}},
             {"[7]", {}},
             {R"({"a":7})", {}},
             {"null", {false, 0, 0, 0, 0, ""}},
         }) {
        // Builds one object with the same value under all six keys; the comma after the last entry
        // is then overwritten by the closing brace.
        std::string json = "{";
        for (const char* key : {"flag", "small", "whole", "big", "real", "text"}) {
            json += text('"', key, "\":", value, ',');
        }
        json.back() = '}';
        Numbers read;
        EXPECT_TRUE(parseJson(json, read)) << json;
        EXPECT_EQ(writeJson(read), writeJson(taken)) << json;
    }
}

struct Row {
    std::string title = "default";
    std::optional<Item> prize;
    std::vector<std::int32_t> steps;
    FIELDS(title, prize, steps)
};

TEST(Records, ReportAWrongKindOnceForEachField) {
    // Declared before the listener that refers to it, so it is destroyed after it.
    std::vector<std::string> heard;
    const LogListener listener([&](LogLevel, const std::string& line) { heard.push_back(line); });
    std::vector<Row> rows;
    ASSERT_TRUE(parseJson(R"([{"title":[1],"prize":"x","steps":[1,"x",3]},)"
                          R"({"title":[2],"prize":"y","steps":[4,"y",6]}])",
                          rows));
    // A wrong value leaves the field at its default, and the empty prize isn't written. A wrong
    // entry in a list becomes 0, so the ones after it keep their index.
    EXPECT_EQ(writeJson(rows),
              R"([{"title":"default","steps":[1,0,3]},{"title":"default","steps":[4,0,6]}])");
    // Both rows have the same three faults, yet three lines are heard and not six.
    EXPECT_THAT(heard, testing::ElementsAre(testing::HasSubstr("Row.title"),
                                            testing::HasSubstr("Row.prize"),
                                            testing::HasSubstr("Row.steps")));
}

TEST(Records, StayAsTheyWereWhenTheDocumentIsBroken) {
    // A hundred thousand open brackets: the reader has to give up with an error instead of nesting
    // until the stack runs out.
    const std::string deep = R"({"rest":)" + std::string(100000, '[');
    // Some of these are cut off or have something behind the end, others are sound JSON of the
    // wrong kind. In both cases nothing of the readable part, such as the union "x", may reach the
    // record.
    for (const std::string& json :
         {std::string(), std::string(R"({"union":"x",)"), std::string(R"({"union":"x"} x)"),
          std::string("null"), std::string("5"), std::string("[1]"), deep}) {
        Guild pooled = guild();
        std::string error;
        EXPECT_FALSE(overlayJson(json, pooled, &error)) << json;
        EXPECT_FALSE(parseJson(json, pooled)) << json;
        EXPECT_NE(error, "") << json;
        EXPECT_EQ(pooled, guild()) << json;
    }
}

TEST(Records, KeepOrMendEveryText) {
    // The length is given because the text starts with a zero byte, at which a plain literal would
    // end.
    const std::string odd = std::string("\0\x01\n\"\\/", 6) + "\x7f♥😀";
    std::string read;
    ASSERT_TRUE(parseJson(writeJson(odd), read));
    EXPECT_EQ(read, odd);

    struct Case {
        std::string broken;
        const char* mended;
    };
    // The two bytes of a cut character become one U+FFFD together. The second text is split in the
    // source because the b would otherwise be read as part of the hex number.
    for (const auto& [broken, mended] : std::initializer_list<Case>{
             {"花\xe8\x8a", "花\uFFFD"},
             {"a\xff"
              "b",
              "a\uFFFDb"},
         }) {
        EXPECT_EQ(writeJson(broken), text('"', mended, '"'));
        ASSERT_TRUE(parseJson('"' + broken + '"', read));
        EXPECT_EQ(read, mended);
    }
    // Half a pair, as a server leaves it that cuts a name by UTF-16 units; the whole pair stays.
    ASSERT_TRUE(parseJson(R"("\\ud83d\ud83d\ude00\ud83d\u82b1\ude00\ud83d")", read));
    // The first escape is a backslash followed by plain letters, so it stays as text. Then come a
    // whole pair and a first half alone, 花, a second half alone and a first half at the end; each
    // lone half becomes U+FFFD.
    EXPECT_EQ(read, "\\ud83d😀\uFFFD花\uFFFD\uFFFD");
    ASSERT_TRUE(parseJson("\uFEFF\"behind a mark\"", read));
    EXPECT_EQ(read, "behind a mark");

    // JSON has no word for these two values.
    EXPECT_EQ(writeJson(std::vector<double>{NAN, INFINITY}), "[null,null]");
}

#define PLUS_ONE(entry) +entry
#define TEN 1, 1, 1, 1, 1, 1, 1, 1, 1, 1
#define HUNDRED TEN, TEN, TEN, TEN, TEN, TEN, TEN, TEN, TEN, TEN
// Each entry is 1 and is added with its own plus sign, so the sum is the number of entries
// expanded: 3 * 100 + 2 * 10.
static_assert(FOR_EACH(PLUS_ONE, HUNDRED, HUNDRED, HUNDRED, TEN, TEN) == 320);

}  // namespace
}  // namespace engine

/*
 * Tests the small containers behind the reporter: keyed optional data, the timeline that records
 * it, a dictionary read from JSON and a list that tells of its changes. Expected texts are written
 * out in full because order and punctuation are part of the result.
 */
#include <gmock/gmock.h>

#include "devtools/reporter/ObservableCollection.h"
#include "devtools/reporter/QY_OptionalData.h"
#include "devtools/reporter/Serialization.h"
#include "engine/core/Log.h"

using namespace game;
using namespace QY;
using namespace testing;

TEST(OptionalData, KeepsPlacesAndGivesFreedOnesToNewKeys) {
    int warnings = 0;
    // Counts lines of any level, so the single warning below also proves that adding new keys logs
    // nothing.
    LogListener listener([&](LogLevel, const std::string&) { ++warnings; });
    QY_OptionalData data;
    EXPECT_EQ(data.ToJson(), "null");
    for (const char* key : {"z", "y", "x"}) data.Add(key, 1);
    data.Add("z", "\"");
    EXPECT_EQ(warnings, 1);
    // This frees place 2 and then place 1. The next keys fill 1 first, then 2, and the third goes
    // to the end, giving z, c, b, a.
    data.Remove("x");
    data.Remove("y");
    for (const char* key : {"c", "b", "a"}) data.Add(key, 2);
    EXPECT_THAT(data.GetAll().value(), ElementsAre("[z : \"]", "[c : 2]", "[b : 2]", "[a : 2]"));

    // A missing value is written as empty by ToJson but makes GetAll throw.
    data.Add("b", std::nullopt);
    EXPECT_EQ(data.ToJson(), R"({"target":["[z, \"]","[c, 2]","[b, ]","[a, 2]"]})");
    EXPECT_THAT([&] { data.GetAll(); },
                ThrowsMessage<std::runtime_error>("OptionalData is null : [Key : b]"));
}

TEST(OptionalData, TimelineKeepsEachMomentAndNeverReusesANumber) {
    QY_OptionalData data;
    QY_OptionalTimeline timeline(data);
    EXPECT_EQ(timeline.ToJson(), "");
    timeline.Add("a", 1);
    timeline.Add("b", 2);
    timeline.Remove("a");
    // The refused entry still uses up number 3, so the next one gets 4.
    EXPECT_ANY_THROW(timeline.Add("lost", std::nullopt));
    data.Add("stage", 12);
    timeline.Add("b", "x");
    // Entry 4 keeps the stage it was added with, though the data has lost it by now; entry 2 was
    // added before and keeps "null".
    data.Remove("stage");
    EXPECT_EQ(
        timeline.ToJson(),
        R"({"target":[{"key":"b","order":2,"param":"2","optionalData":"null"},)"
        R"({"key":"b","order":4,"param":"x","optionalData":"{\"target\":[\"[stage, 12]\"]}"}]})");
    EXPECT_THAT(timeline.Get("b"),
                StartsWith("【b : {【Order:2, Key:b, Value:2, Opt:null】\n, 【Order:4"));
    EXPECT_ANY_THROW(timeline.Get("a"));
}

TEST(OptionalData, ADictionaryIsReadAsFarAsItHasPairs) {
    using Dictionary = Serialization<std::string, int32_t>;
    // The second key has no value and is dropped; a repeated key, below, is an error instead.
    EXPECT_EQ(Dictionary::FromJson(R"({"keys":["a","b"],"values":[1]})").ToJson(),
              R"({"keys":["a"],"values":[1]})");
    EXPECT_ANY_THROW(Dictionary::FromJson(R"({"keys":["a","a"],"values":[1,2]})"));
}

TEST(ObservableCollection, TellsOfMovesAndReplacements) {
    ObservableCollection<int> list;
    Bag bag;
    std::string told;
    list.moved.on(bag, [&](size_t from, size_t to, int item) { told += text(from, to, item); });
    list.replaced.on(bag, [&](size_t at, int old, int item) { told += text(at, old, item); });
    for (int item : {5, 6, 7}) list.Add(item);
    list.Move(0, 2);
    list.Replace(1, 9);
    EXPECT_THAT(list.items(), ElementsAre(6, 9, 5));
    // Move reports 0, 2 and the item 5; Replace then reports place 1, the old 7 and the new 9.
    EXPECT_EQ(told, "025179");
}

/*
 * Pins down how placeholders are filled, how the text table is read, and how numbers, times and
 * received items are worded. The tests of the table manager mostly set a small table of their own,
 * so what they expect doesn't hang on the shipped one. The last test instead reloads the shared
 * instance and lets an engine frame bring a text to its label.
 */
#include "shell/text/TextManager.h"

#include <gmock/gmock.h>

#include "base/Connected.h"
#include "engine/app/App.h"
#include "engine/core/Log.h"
#include "records/replies/RewardRecords.h"
#include "shell/text/PooledNames.h"
#include "shell/text/TextLocalizer.h"

using namespace game;

// In D2 the sign doesn't count as a digit, so -5 becomes -05, and 123 isn't cut. A positive width
// aligns to the right, a negative one to the left. The format #.## writes nothing for 0, and a
// number format on words is ignored. Values are put in once: a {0} inside a value stays as it is.
TEST(TextFormat, FillsPlaceholders) {
    struct {
        std::string text;
        std::vector<TextValue> values;
        std::string expected;
    } cases[] = {
        {"{0}と{1}、{0}", {"農業", 12}, "農業と12、農業"},
        {"{0:D2}:{1:D2}", {-5, 123}, "-05:123"},
        {"{0:N0} {1:N1} {2:F2}", {-1234567, 1234.5, 0.126f}, "-1,234,567 1,234.5 0.13"},
        {"{0:00}:{1:00} {2:#,0.0#} {3:#.##}", {5, -7, 1234.5, 0}, "05:-07 1,234.5 "},
        {"[{0,4}][{0, -4}][{1,3}]", {7, "日本語"}, "[   7][7   ][日本語]"},
        {"{0} {1} {2}", {0.1f, 1e6, 2.5}, "0.1 1000000 2.5"},
        {"{0:D2}", {"words"}, "words"},
        // What can't be filled stays, and breaks nothing else.
        {"{{{0}}} {1} {-1} {x} {0,z} { } {", {"a"}, "{a} {1} {-1} {x} {0,z} { } {"},
        {"{ {0} }", {"a"}, "{ a }"},
        {"%s {0}", {"%n{0}"}, "%s %n{0}"},
    };
    for (const auto& c : cases) EXPECT_EQ(formatText(c.text, c.values), c.expected) << c.text;
}

// One pass per value: the first turns both {0} into {1}, the second turns these and the {1} that
// stood there into {0}. The {2} and {{3}} have no value and stay.
TEST(TextFormat, ReplacesInOrder) {
    // A name may hold a later placeholder, but never an earlier one.
    EXPECT_EQ(replaceInOrder("{0}{0}/{1}/{2}/{{3}}", {"{1}", "{0}"}), "{0}{0}/{0}/{2}/{{3}}");
    // The last argument is the number of the first placeholder, so "a" goes to {1} and {0} is
    // left.
    EXPECT_EQ(replaceInOrder("{0}/{1}", {"a"}, 1), "{0}/a");
}

struct Texts : testing::Test {
    TextManager texts;
};

TEST_F(Texts, ReadsItsTable) {
    // Without a table the answer is empty; once there is one, an unknown id is answered with
    // itself, as at the end of this test.
    EXPECT_FALSE(texts.isGet("ABC"));
    EXPECT_EQ(texts.Get("ABC"), "");

    std::vector<std::string> complaints;
    engine::LogListener listener(
        [&](auto, const std::string& line) { complaints.push_back(line); });
    // The literal is split after the byte order mark because \xBF would otherwise take the letters
    // ABC as further hex digits. The rows try all three line endings, an empty line, a third
    // column, a second row for the same id, where the first wins, and a last line without an end.
    texts.SetTable(
        "\xEF\xBB\xBF"
        "ABC,x\\ny,more\r\n\r\n#C,sharp\rNO_COMMA\nABC,second\nV,{0}/{1}\n,nameless\nLAST,end");
    EXPECT_EQ(texts.Get("ABC"), "x\ny");
    EXPECT_EQ(texts.Get("#C"), "sharp");
    EXPECT_EQ(texts.Get("LAST"), "end");
    EXPECT_EQ(texts.GetConbineText("V", {1}), "1/{1}");
    EXPECT_EQ(texts.GetConbineText("UNKNOWN", {1}), "");
    EXPECT_EQ(texts.getOr("UNKNOWN", "No. {0}", {1}), "No. 1");
    EXPECT_EQ(texts.getOr("", "none"), "none") << "the nameless line has no id";
    // Has to come before the Get below, which adds a complaint of its own. Up to here just the
    // line without a comma was logged, not the repeated id, nor the unknown ids given to
    // GetConbineText and getOr.
    EXPECT_THAT(complaints, testing::ElementsAre(testing::HasSubstr("NO_COMMA")));
    // A player sees the id; a programmer hears of it.
    EXPECT_EQ(texts.Get("UNKNOWN"), "UNKNOWN");
    EXPECT_THAT(complaints.back(), testing::HasSubstr("UNKNOWN"));
}

TEST_F(Texts, WritesNumbersAndTimes) {
    // The time stamps are written in local time: 1709590140 is 22:09 on March 4 in UTC, and 07:09
    // on March 5 in Tokyo.
    setenv("TZ", "Asia/Tokyo", 1);
    tzset();
    texts.SetTable(
        "ITEMCOUNT_V,×{0}\nHOMEBANNER_HURRY_V,あと{0}\nPROFILE_BIRTHDAY_V,{0}月{1}日\nGDP,GDP");
    using namespace std::chrono_literals;
    // The banner falls silent from four days on and counts whole days down to one. Below a day it
    // shows the whole minutes plus one, so 2:30:00 gives 02:31 and 23:59:59 gives 24:00, but zero
    // stays 00:00.
    constexpr auto kDay = 24h;
    // Units are cut, not rounded: -19999 gives -1万. A home level shows its last three digits, 1205
    // as 205. The raid boss time counts ten-millionths of a second, so 37,250,000,000 is 3725
    // seconds. The birthday is a spreadsheet's day number, whose fraction is dropped. Loading 1536
    // of 20480 is 7.5 percent and shows 7, and nothing of nothing counts as 100.
    std::pair<std::string, std::string> cases[] = {
        {texts.longToStringComma(-1000), "-1,000"},
        {texts.longToStringComma(999), "999"},
        {texts.longToStringComma(INT64_MIN), "-9,223,372,036,854,775,808"},
        {texts.longToStringCommaWithPlusMinus(0), "+0"},
        {texts.longToStringRoundInUnits(9999), "9999"},
        {texts.longToStringRoundInUnits(-19999), "-1万"},
        {texts.TagAttach_NameColorByRarity("a", 8), "<Color=#8000FF>a</Color>"},
        {texts.TagAttach_NameColorByRarity("a", 9), "a"},
        {texts.TagAttach_NameColor("a", 0xFF80), "<Color=#00ff80>a</Color>"},
        {texts.getHomeLevelText(1205),
         "<color=#0077AC>2</color><color=#0077AC>0</color><color=#0077AC>5</color>"},
        {texts.getHomeLevelText(0),
         "<color=#000000>0</color><color=#000000>0</color><color=#000000>0</color>"},
        {texts.GetEquipUpStatusText(3, 1200), "GDP +1,200"},
        {texts.getStatusNameText(9), ""},
        {texts.getTimeStampText(1709590140), "2024/03/05 07:09"},
        {texts.getTimeStampText(0), "----/--/-- --:--"},
        {texts.getTimeStampTextForChat(1709590140999), "03/05 07:09"},
        {texts.getTimeMinSecText(-5), "00:00:00"},
        {texts.getTimeMinSecText(360000), "100:00:00"},
        {texts.getRaidBossRemainTime(37'250'000'000), "01時間02分05秒"},
        {texts.getTextPassBattleTimeBySec(3725), "1時間2分"},
        {texts.GetHomeBannerHurryText(4 * kDay), ""},
        {texts.GetHomeBannerHurryText(4 * kDay - 1s), "あと3日"},
        {texts.GetHomeBannerHurryText(kDay - 1s), "あと24:00"},
        {texts.GetHomeBannerHurryText(2h + 30min), "あと02:31"},
        {texts.GetHomeBannerHurryText(59s), "あと00:01"},
        {texts.GetHomeBannerHurryText(0s), "あと00:00"},
        {texts.GetVessamorBirthdayText("36526.75"), "1月1日"},
        {texts.GetVessamorBirthdayText("?"), ""},
        {texts.getTextLoadingProgress(1536, 20480), "1,536KB/20,480KB   7%"},
        {texts.getTextLoadingProgress(0, 0), "0KB/0KB 100%"},
    };
    for (const auto& [written, expected] : cases) EXPECT_EQ(written, expected);
}

TEST_F(Texts, ListsWhatWasReceived) {
    texts.SetTable("ITEMCOUNT_V,×{0}");
    struct : PooledNames {
        // The id is itself the letter of the name, so item 'a' is listed as "a".
        std::string getSDItemDataName(int32_t id) const override { return {char(id)}; }
        std::vector<std::string> getNewFunctionReleaseNames() const override { return {"x", "y"}; }
    } names;
    Bag bag;
    Connected<PooledNames>::connect(bag, names);
    EXPECT_EQ(texts.getTextNewFunctionReleaseNames(), "x\ny\n");

    std::vector<data::anyreward> items{{.item_id = 'a', .num = 1}};
    EXPECT_EQ(texts.GetItemOneReceiveText(items, false),
              "報酬を受け取りました<Color=#FFFF00>\na ×1</Color>");
    for (int i = 1; i < 6; ++i) items.push_back({.item_id = 'a' + i, .num = 1 + i});
    EXPECT_EQ(
        texts.GetItemIkkatuReceiveText(items, true),
        "一括で報酬を受け取りました<Color=#FFFF00>\na ×1\nb ×2\nc ×3\nd ×4\ne ×5\nf ×6</Color>"
        "\n※一部報酬をメールに送付しました。");
    // Six items are still listed in full. With a seventh the list shrinks to five, and the other 7
    // - 5 = 2 are just counted.
    items.push_back({.item_id = 'g', .num = 7});
    EXPECT_EQ(texts.GetItemIkkatuReceiveText(items, false),
              "一括で報酬を受け取りました<Color=#FFFF00>\na ×1\nb ×2\nc ×3\nd ×4\ne ×5\n</Color>"
              "その他2種類のアイテムを受け取りました。");
}

TEST(TextLocalizer, FillsItsLabel) {
    engine::App app{{.title = "test", .isVisible = false, .texts = {}}};
    TextManager::instance().ReloadLocalizeText();
    engine::Object& object = app.engine.root().add("label");
    auto& label = object.add<engine::Label>();
    auto& localizer = object.add<TextLocalizer>();
    localizer.LocalizeTextKey = "HOMEBANNER_HURRY_V";
    // The localizer writes its text in the frame, with the placeholder unfilled. ChangeText below
    // reaches the label without another frame.
    app.engine.frame(0.1);
    EXPECT_EQ(label.text(), "あと{0}");
    localizer.ChangeText({"3日"});
    EXPECT_EQ(label.text(), "あと3日");
}

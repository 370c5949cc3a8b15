/*
 * Checks which voice is played for a level or an awakening, what a voice is called, and when it is
 * unlocked and listed in the picture book. The fixture fixes the player at level 20 and Aoi at
 * level 30 with awakening 2. Each test loads its own voice rows through voices(), and the clock
 * decides the conditions that depend on a date.
 */
#include "engine/core/Log.h"
#include "pool/PoolFixture.h"

using namespace game;
using testing::ElementsAre;

namespace {

// Aoi came on 10 June 2019, Hina comes in a second; of Mei there is no profile.
struct Voices : PoolFixture {
    Voices() {
        TextManager::instance().SetTable(
            "VOICE_RELEASED_RANK_V,市長{0}\nVOICE_RELEASED_LEVEL_V,レベル{0}\n"
            "VOICE_RELEASED_AWAKEN_V,覚醒{0}\nVOICE_RELEASED_MONTHLY_LOGIN_V,{0}年{1}月\n"
            "VOICE_RELEASED_BIRTHDAY_LOGIN_V,{0}年{1}月{2}日\n");
        reply(
            R"({"pc": {"level": 20}, "agents": [{"agent_id": "a1", "data_id": 10001, "level": 30, "awaken": 2},
                                                  {"agent_id": "a3", "data_id": 10003}]})");
    }
    // Hina's release date is taken from now at the time of the call, so a test that sets the clock
    // must do so before this, or she may already be out.
    void voices(const std::string& rows) {
        master(text(R"({"voice": [)", rows, R"(], "agent": [{"ID": 10001, "release_date": )",
                    unixTime("2019-06-10 15:00:00"), R"(}, {"ID": 10002, "release_date": )",
                    now + 1,
                    R"(}, {"ID": 10003}], "agent_detail": [{"ID": 10001, "birthday_value": )",
                    unixTime("2024-05-01 00:00:00"),
                    R"(, "unique_voice": [{"id": 7, "name": "あおいの歌"}]}, {"ID": 10002}]})"));
    }
};

TEST_F(Voices, CelebrateLevelsAndAwakenings) {
    voices(R"({"ID": 1, "play_conditions": [{"value": 2, "goal": 30}]},
              {"ID": 2, "play_conditions": [{"value": 2, "goal": 10}, {"value": 4, "goal": 9}]},
              {"ID": 3, "play_conditions": [{"value": 2, "goal": 30}]},
              {"ID": 4, "play_conditions": [{"value": 4, "goal": 2}],
               "release_conditions": [{"value": 4, "goal": 2}]},
              {"ID": 5, "release_conditions": [{"value": 4, "goal": 2}]},
              {"ID": 6, "release_conditions": [{"value": 3, "goal": 1}]}, {"ID": 7})");
    // The voice with the highest goal reached wins, so 29 still gives voice 2. Voices 1 and 3
    // share the goal 30, and the earlier row is taken.
    std::pair<int, int> levels[] = {{9, 0}, {10, 2}, {29, 2}, {30, 1}, {99, 1}};
    for (auto [level, voice] : levels)
        EXPECT_EQ(pool.getAgentLevelUpVoiceId(level), voice) << level;
    EXPECT_EQ(pool.getAgentAwakenVoiceId(2), 4);
    // Awakenings need the exact goal and do not fall back to voice 4. Voice 2 does name awakening
    // 9, but only in its second condition, which is not used.
    EXPECT_EQ(pool.getAgentAwakenVoiceId(9), 0);
    // Voice 4 has the same release condition but also a play condition, so it is passed over for
    // voice 5.
    EXPECT_EQ(pool.getAgentAwakenReleasedVoiceId(2), 5);
    EXPECT_EQ(pool.getAgentAwakenReleasedVoiceId(1), 0);
}

TEST_F(Voices, HaveTitles) {
    voices(R"({"ID": 7, "name": "歌", "name_type": 2}, {"ID": 8, "name": "秘密", "name_type": 2},
              {"ID": 9, "name": "挨拶", "name_type": 1})");
    // With name_type 2 the character's own title for that voice id goes first, and the shared name
    // fills in when she has none. Without a profile, or without such a voice, the title is empty.
    struct {
        int character, voice;
        const char* title;
    } cases[] = {{10001, 7, "あおいの歌"}, {10002, 7, "歌"}, {10001, 8, "秘密"},
                 {10001, 9, "挨拶"},       {10003, 7, ""},   {10001, 1, ""}};
    for (auto [character, voice, title] : cases) {
        EXPECT_EQ(pool.getVoiceTitle(character, voice), title) << character << " " << voice;
    }
}

TEST_F(Voices, AreUnlocked) {
    // Judge 2 asks for at least the goal: level 20 passes 20 and fails 21. Judge 3 asks for less
    // than the goal, so level 30 fails 30 and passes 31. A judge that is not known passes. For
    // value 5 the goal is a month, counted from her release in June 2019: 8 falls in the same
    // year, but 4 has already gone by and means April 2020.
    struct {
        const char* conditions;
        bool isReleased;
        const char* texts;
    } cases[] = {
        {"", true, ""},
        {R"({"value": 1, "judge": 2, "goal": 20})", true, "市長20"},
        {R"({"value": 1, "judge": 2, "goal": 21})", false, "市長21"},
        {R"({"value": 3, "judge": 3, "goal": 30})", false, "レベル30"},
        {R"({"value": 3, "judge": 3, "goal": 31})", true, "レベル31"},
        {R"({"value": 4, "judge": 1, "goal": 1})", false, "覚醒1"},
        {R"({"value": 4, "judge": 1, "goal": 2})", true, "覚醒2"},
        {R"({"value": 4, "judge": 9, "goal": 5})", true, "覚醒5"},
        // It is the first of August.
        {R"({"value": 5, "judge": 2, "goal": 6})", true, "2019年6月"},
        {R"({"value": 5, "judge": 2, "goal": 8})", true, "2019年8月"},
        {R"({"value": 5, "judge": 2, "goal": 9})", false, "2019年9月"},
        {R"({"value": 5, "judge": 2, "goal": 4})", false, "2020年4月"},
        {R"({"value": 6, "judge": 2})", false, "2024年5月1日"},
        // Nothing is measured, so it is 0.
        {R"({"value": 7, "judge": 2, "goal": 1})", false, ""},
        {R"({"value": 7, "judge": 1}, {"value": 1, "judge": 2, "goal": 5}, {"value": 4, "judge": 2, "goal": 3})",
         false, "市長5\n覚醒3"},
    };
    now = unixTime("2019-08-01 00:00:00");
    for (const auto& c : cases) {
        voices(text(R"({"ID": 5, "is_book": 1, "release_conditions": [)", c.conditions, "]}"));
        EXPECT_EQ(pool.isReleasedPictureBookVoice(10001, 5), c.isReleased) << c.conditions;
        EXPECT_EQ(pool.getVoiceReleasedConditionTexts(10001, 5), c.texts);
        EXPECT_FALSE(pool.isReleasedPictureBookVoice(10002, 5));  // nobody has her
    }
    // The same birthday condition that failed in 2019 passes from the first second of that day.
    now = unixTime("2024-05-01 00:00:00");
    voices(
        R"({"ID": 5, "is_book": 1, "release_conditions": [{"value": 6, "judge": 2}]}, {"ID": 6})");
    EXPECT_TRUE(pool.isReleasedPictureBookVoice(10001, 5));
    EXPECT_FALSE(pool.isReleasedPictureBookVoice(10001, 6));  // not in the book
}

TEST_F(Voices, StandInThePictureBook) {
    voices(R"({"ID": 7, "is_book": 1, "name": "歌", "name_type": 2}, {"ID": 8},
              {"ID": 5, "is_book": 1, "name": "挨拶", "release_conditions": [{"value": 1, "judge": 2, "goal": 99}]})");
    // Voice 8 is not marked for the book and drops out, and the other two keep the order of the
    // master data. A locked voice is listed with its conditions.
    auto book = pool.getVessamorPictureBookVoiceDataList(10001);
    ASSERT_EQ(book.size(), 2u);
    EXPECT_EQ(book[0].title, "あおいの歌");
    EXPECT_TRUE(book[0].isReleased);
    EXPECT_EQ(book[1].voiceId, 5);
    EXPECT_EQ(book[1].conditions, "市長99");
    EXPECT_FALSE(book[1].isReleased);
    EXPECT_TRUE(pool.getVessamorPictureBookVoiceDataList(10002).empty());
    // Mei is held, but without a profile she has no page.
    EXPECT_TRUE(pool.getVessamorPictureBookVoiceDataList(10003).empty());

    EXPECT_FALSE(pool.isListUpVessamorInPictureBook(10002));
    EXPECT_EQ(pool.getPictureBookVessamorNum(), 1);
    // This reaches Hina's release second exactly, which already counts as released.
    now += 1;
    EXPECT_TRUE(pool.isListUpVessamorInPictureBook(10002));
    EXPECT_EQ(pool.getPictureBookVessamorNum(), 2);
}

}  // namespace

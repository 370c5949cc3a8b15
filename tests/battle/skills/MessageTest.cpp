/*
 * Feeds battle messages and rewards to BattleMessage and checks the text that comes out as log
 * entries. The Messages fixture subscribes to BattleMessageEvent, so what the static calls send
 * lands in its lines vector, in order. Expectations read the newest line or, for rewards, the
 * whole list.
 */
#include "battle/skills/BattleMessage.h"

#include "battle/exchange/ResponceLog.h"
#include "engine/text/Markup.h"
#include "net/SampleWorld.h"

using namespace game;
using testing::ElementsAre;

namespace {

struct Messages : SampleWorld {
    Messages() {
        receive<BattleMessageEvent>(bag, [this](auto& entry) { lines.push_back(entry.message); });
    }
    std::vector<std::string> lines;
};

std::string times(int count, const std::string& character = "あ") {
    std::string all;
    while (count-- > 0) all += character;
    return all;
}

// The limit is 25 units. In the case of 100 characters the last one gives way to the closing
// break, which leaves 99: three lines of 25 and one of 24.
TEST_F(Messages, OnlyFreeFormatsAreCutAndNeverInsideACharacter) {
    const std::pair<std::string, std::string> kCases[] = {
        {"", ""},
        {times(24) + "\n", times(24) + "\n"},
        {times(26), times(25) + "\n"},
        {times(29) + "\n", times(25) + "\n" + times(4) + "\n"},
        {times(100), times(3, times(25) + "\n") + times(24) + "\n"},
        {times(24) + "𠮷田\n", times(24) + "\n𠮷田\n"},  // it counts as two
        {times(25) + "𠮷", times(25) + "\n"},
        {"{0}{{", "{0}{{"},
    };
    for (const auto& [words, entry] : kCases) {
        BattleMessage::BattleLogMessage("{0}", {words});
        EXPECT_EQ(lines.back(), entry);
    }
    // The Skill format is not cut, even at 40 characters, and a surplus argument such as "more" is
    // ignored.
    BattleMessage::BattleLogMessage(BattleMessage::MESSAGETYPE::Skill, {1, times(40), "more"});
    EXPECT_EQ(lines.back(), "[1] " + times(40) + "を発動！\n");
}

TEST_F(Messages, ATagInAPlayersNameIsText) {
    for (std::string name : {"<size=200>大", "</color><b>", "<color=#f00"}) {
        BattleMessage::BattleLogMessage(BattleMessage::MESSAGETYPE::EnemyDiscovery, {name, ">"});
        std::string shown;
        std::vector<TextSpan> spans;
        readMarkup(lines.back(), {}, 1, shown, spans);
        EXPECT_EQ(shown, "相手： " + name + " >\n");
    }
}

// The first call, before the log has a battle end, yields the "none" line. The three entries then
// yield two lines, and the sold one carries no count.
TEST_F(Messages, RewardsAreKeptOrSold) {
    logIn();
    ResponceLog log;
    BattleMessage::BattleRewardItem(log);
    data::responsebody reply;
    ASSERT_TRUE(parseJson(R"({"battle":{"end":{"reward":{"item":[
        {"item_id":"40501", "num":3}, {"item_id":"40501", "num":70, "is_change_coin":2},
        {"item_id":"40501", "num":1, "is_change_coin":3}]}}}})",
                          reply));
    log.Initialize_BattleEnd(reply);
    BattleMessage::BattleRewardItem(log);
    std::string name = pool.getSDItemDataName(40501);
    EXPECT_THAT(lines, ElementsAre("獲得装備品なし\n", name + "x3を獲得\n", name + "を自動売却\n"));
}

}  // namespace

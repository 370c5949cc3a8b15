// The whole program, played by somebody who is back after a long time.
#include <gmock/gmock.h>

#include "engine/io/TemporaryFolder.h"
#include "meta/missions/MissionList.h"
#include "play/SampleGame.h"
#include "pool/DataPoolManager.h"

using namespace game;
using namespace testing;

namespace {

// Each start goes on from the folders and the date of the one before.
struct RewardsDay : Test {
    // The date is read from the running game before that is torn down; at the first start there is
    // none, and the argument has no effect. The player goes first and comes last because it works
    // on the city. The folder stays the same, so each start finds what the last one kept.
    void begin(std::chrono::hours later = {}) {
        if (city) date = city->lockstep->now() + later;
        player.reset();
        city.reset();
        city.emplace(world::SampleGame::Options{
            .folder = folder.path(), .width = 640, .height = 360, .steps = {.date = date}});
        world::readAllSpotPages();
        player.emplace(*city);
    }
    void tap(std::initializer_list<const char*> buttons) {
        for (const char* button : buttons) player->tap(button);
    }
    bool shows(const std::string& name) const { return player->find(name); }
    void passBonus(const std::string& id) {
        player->waitFor(id);
        player->play(1.6);
        player->tapAt(middleOfTheCard);
    }
    // May take several taps, so it goes on until the screen is gone. The tap is near the left
    // edge, half way down the 360 pixels.
    void passRankUp() {
        player->waitFor("ScreenLevelUp");
        while (shows("ScreenLevelUp")) {
            player->tapAt({8, 180});
            player->play(1.5);
        }
    }
    // The text is read before the wait, as the dialog goes by itself and its label can't be found
    // afterwards.
    std::string rewardMessage() {
        player->waitFor("DialogTextMessageCommon/Text_Detail");
        std::string message = player->find("Text_Detail")->get<Label>()->text();
        player->waitFor("its end", [&] { return !shows("DialogTextMessageCommon"); });
        return message;
    }
    int receivable() {
        player->waitFor("mListScript");
        return player->find("mListScript")
            ->get<MissionContentListScript>()
            ->GetReceivableRewardCount();
    }
    // Of the present box, and of the missions.
    std::pair<bool, bool> badges() {
        // The badges are looked for on the home screen, so it must be there first, or they would
        // read as false.
        player->waitFor("ScreenCityHome/RotationBannerBase");
        return {shows("Img_Marker_Present"), shows("Img_Marker_Mission")};
    }
    // What no live earns: prisms, and tickets for the gacha.
    std::pair<int64_t, int64_t> owned() const {
        const DataPoolManager& pool = city->client.pool;
        return {pool.RP_RealMoneyCoin.value(), pool.getItemHaveNum(40301)};
    }

    const Vec2 middleOfTheCard{410, 160};
    // Members are destroyed from the last to the first: the player before the city that it plays
    // in, and the folder after both.
    TemporaryFolder folder;
    world::Lockstep::Time date = world::Lockstep::kNoon;
    std::optional<world::SampleGame> city;
    std::optional<world::SamplePlayer> player;
};

TEST_F(RewardsDay, GivesAllThatWasShownOnceAndBeginsAnew) {
    world::SampleGame::forgetEarlierGames();
    begin();
    city->server.play("rewards");
    player->logIn();
    for (auto id : {"ScreenStartDashLoginBonus", "ScreenComebackLoginBonus", "ScreenLoginBonus"})
        passBonus(id);
    tap({"DialogCommonWebview/buttonClose", "DialogLeftedResult/Button_OK"});
    passRankUp();
    EXPECT_THAT(badges(), Pair(true, true));
    // Counted after the bonuses and the rank up, so that what is added from here on comes from the
    // box and the missions.
    auto [prisms, tickets] = owned();

    tap({"Btn_Present", "uketoriButton"});
    EXPECT_THAT(rewardMessage(), HasSubstr("プリズム ×30"));
    tap({"button_Tab_Message", "kaihubutton", "DialogMessage/button_OK", "buttonIkkatuMessage"});
    rewardMessage();
    tap({"button_Tab_Uketori", "buttonIkkatuUketori"});
    EXPECT_THAT(rewardMessage(), AllOf(HasSubstr("プリズム ×300"), HasSubstr("ガチャチケット ×1")));
    tap({"button_Tab_Rireki", "kakuninButton", "DialogMessage/button_OK", "buttonOKButton"});
    EXPECT_THAT(badges(), Pair(false, true));

    tap({"Btn_Mission", "mButtonAllReceive"});
    player->waitFor("DialogDailyMissionReward");
    player->play(2.8);
    tap({"DialogDailyMissionReward/mButtonClose", "mButtonMainMission", "mButtonReceive"});
    EXPECT_THAT(rewardMessage(), HasSubstr("ガチャチケット ×1"));
    // The main missions that can still be claimed; the next start has to show the same number.
    int left = receivable();
    // The box gave 30 and 300 prisms and one ticket; the second ticket is the main mission's.
    EXPECT_THAT(owned(), Pair(prisms + 330, tickets + 2));

    // The same date and folder, so no bonus is due a second time and what was received stays
    // received.
    begin();
    player->logIn();
    EXPECT_THAT(badges(), Pair(false, true)) << "and nothing has come up before them";
    EXPECT_THAT(owned(), Pair(prisms + 330, tickets + 2));
    tap({"Btn_Mission"});
    EXPECT_EQ(receivable(), 0);
    tap({"mButtonMainMission"});
    EXPECT_EQ(receivable(), left);
    for (const char* tab : {"mButtonMainMission", "mButtonEventMission"}) {
        tap({tab, "mButtonAllReceive"});
        rewardMessage();
    }
    tap({"ScreenMission/mButtonBack"});
    EXPECT_THAT(badges(), Pair(false, false));

    // A new day brings the login bonuses again, and with them a mission that can be claimed,
    // though the list was emptied the day before.
    begin(std::chrono::hours(24));
    player->logIn();
    for (auto id : {"ScreenStartDashLoginBonus", "ScreenComebackLoginBonus", "ScreenLoginBonus"})
        passBonus(id);
    tap({"DialogCommonWebview/buttonClose", "DialogLeftedResult/Button_OK"});
    passRankUp();
    EXPECT_THAT(badges(), Pair(false, true));
    tap({"Btn_Mission"});
    EXPECT_EQ(receivable(), 1) << "that of the login";
}

}  // namespace

/*
 * Checks when the pool puts its news pop-ups in front of the player, and in which order: level
 * first, then VIP level, then raid. Server replies and checkRaidDiscovery() leave news with the
 * pool, which opens one pop-up at a time. front() reads that pop-up, and close() settles its news
 * with the pool before removing the screen. News that isn't settled stays pending and can come
 * back.
 */
#include "pool/ClientFixture.h"
#include "records/replies/RaidRecords.h"

using namespace game;

namespace {

// Stands in for the three pop-ups: the first reads nothing, the others what was found or gained.
struct PopUp : ScreenBase {
    // The type held in Argument tells the pop-ups apart: an int is a VIP count, a raidrec a raid.
    // With neither, the level count is read from the pool at the moment of the call.
    std::string shows() const {
        if (auto* levels = std::any_cast<int>(&Argument)) return "VIP +" + std::to_string(*levels);
        if (auto* raid = std::any_cast<data::raidrec>(&Argument)) return "raid " + raid->raid_id;
        return "level +" +
               std::to_string(DataPoolManager::GetInstance().getNeedPlayerLevelUpView());
    }
};

struct PopUps : ClientFixture {
    PopUps() {
        for (const char* id :
             {ScreenName::LevelUp, ScreenName::VipLevelUp, ScreenName::RaidDiscovery}) {
            standIn<PopUp>(id);
        }
        standIn("ScreenTown");
        goTo("ScreenTown");
    }
    void goTo(const std::string& id) {
        screens.ChangeScreen(id);
        pilot.waitFor(id, [&] { return screens.GetCurrentScreenId() == id; });
    }
    // What the pop-up in front shows; empty when there is none.
    std::string front() {
        // The qualified name is needed, as the plain one would call this method again. The cast
        // gives null for a screen of another type, so an ordinary dialog in front counts as no
        // pop-up.
        auto* popUp = dynamic_cast<PopUp*>(ClientFixture::front());
        return popUp ? popUp->shows() : "";
    }
    // As the dialogs do when the player has seen them.
    void close(int levels = INT_MAX) {
        // The default INT_MAX settles whatever count is pending. Another number leaves a different
        // pending count alone: close(2) keeps a 5, close(3) keeps a 1.
        std::string id = screens.CurrentFrontmostScreenId();
        if (id == ScreenName::LevelUp) game.pool.resetNeedPlayerLevelUpView(levels);
        if (id == ScreenName::VipLevelUp) game.pool.resetNeedPlayerVipLevelUpView(levels);
        if (id == ScreenName::RaidDiscovery) {
            data::raidrec raid = std::any_cast<data::raidrec>(screens.GetScreenBase(id)->Argument);
            game.pool.resetNeedRaidDiscoveryView(&raid);
        }
        screens.RemoveScreen(id);
    }
    void discover(const char* raidId) {
        data::raidrec raid;
        raid.raid_id = raidId;
        game.pool.checkRaidDiscovery(raid);
    }
};

TEST_F(PopUps, ComeOneAtATime) {
    game.pool.setPlayerLevelUpViewWait(true);  // home is asking for its news
    reply(R"({"pc": {"uid": "1", "_was_levelup": 2}})");
    discover("r0");
    discover("r1");  // in its place
    EXPECT_EQ(front(), "");
    game.pool.setPlayerLevelUpViewWait(false);
    EXPECT_EQ(front(), "level +2");
    // Both counts arrive while +2 is still open. Closing that one doesn't settle the 5, so the
    // level comes again before the VIP level gets its turn.
    reply(R"({"pc": {"_was_levelup": 5, "_was_viplevelup": 3}})");
    close(2);
    EXPECT_EQ(front(), "level +5");
    close(5);
    EXPECT_EQ(front(), "VIP +3");
    reply(R"({"pc": {"_was_viplevelup": 1}})");
    close(3);
    EXPECT_EQ(front(), "VIP +1");
    close(1);
    EXPECT_EQ(front(), "raid r1");
    discover("r2");
    close();
    EXPECT_EQ(front(), "raid r2");
    close();
    EXPECT_EQ(front(), "");
    reply("{}");
    EXPECT_EQ(front(), "");
}

TEST_F(PopUps, CanBePutOffAndCalledOff) {
    game.pool.IsPlayerVipLevelUpViewWait = true;
    game.pool.checkRaidDiscovery({});
    game.pool.setNeedRaidDiscoveryView(false);
    reply(R"({"pc": {"uid": "1", "_was_viplevelup": 1}})");
    EXPECT_EQ(front(), "");
    game.pool.IsPlayerVipLevelUpViewWait = false;
    reply("{}");
    EXPECT_EQ(front(), "VIP +1");
    game.pool.setNeedRaidDiscoveryView(true);
    close();
    EXPECT_EQ(front(), "raid ");
}

// An error above it may send the player back to the title, and it never closes itself.
TEST_F(PopUps, ComeAgainWhenTheyWereSweptAway) {
    reply(R"({"pc": {"uid": "1", "_was_levelup": 1}})");
    EXPECT_EQ(front(), "level +1");
    goTo(ScreenName::Initialize);
    game.pool.clearPlayerData();
    reply(R"({"worlds": []})");
    EXPECT_EQ(front(), "");
    reply(R"({"pc": {"uid": "1"}})");  // the login
    EXPECT_EQ(front(), "");
    goTo("ScreenTown");
    // The login reply carried no _was_levelup, so this +1 is still the one from the first reply
    // and has outlived clearPlayerData().
    game.pool.StackPopUpOpenWithCheck();
    EXPECT_EQ(front(), "level +1");
}

TEST_F(PopUps, ComeAfterADialogWhoseTurnAChangeOfScreensHasTaken) {
    standIn("DialogA");
    standIn("ScreenOther");
    for (int i = 0; i < 2; ++i) screens.AddDialog("DialogA");
    reply(R"({"pc": {"uid": "1", "_was_levelup": 1}})");
    EXPECT_EQ(front(), "");
    goTo("ScreenOther");
    EXPECT_EQ(front(), "");
    EXPECT_EQ(screens.CurrentFrontmostScreenId(), "DialogA");
    // Two dialogs were added, yet one removal is enough, because the change of screens used up the
    // other.
    screens.RemoveScreen("DialogA");
    EXPECT_EQ(front(), "level +1");
}

TEST_F(PopUps, ThatCantBeShownLetThePlayerGoOn) {
    files::write(folder / "layouts/ScreenLevelUp.xml", "<Broken>");
    reply(R"({"pc": {"uid": "1", "_was_levelup": 1}})");
    pilot.waitFor("the message", [&] {
        return screens.CurrentFrontmostScreenId() == ScreenName::DialogMultipurpose;
    });
    screens.RemoveScreen(ScreenName::DialogMultipurpose);
    // Playing on gives a second attempt the chance to appear, which would fail the check below.
    pilot.play(1);
    EXPECT_EQ(screens.CurrentFrontmostScreenId(), "ScreenTown");
}

}  // namespace

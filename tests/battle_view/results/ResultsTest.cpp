/*
 * Drives the windows that follow a battle in a simulated town and checks their texts and how they
 * react to taps. The fixture enters the town and stops the battle, so that the windows open over a
 * quiet scene. The rank-up dialog takes its numbers from the pool, which is why rise() writes them
 * there before opening it, while a boss result carries its own data and opens itself through
 * show(). Scripted taps and played seconds then move the screens on, and the checks depend on how
 * much time has been played.
 */
#include "battle/LiveWorld.h"
#include "battle_view/results/DialogResultBossChallenge.h"
#include "records/master/MasterData.h"
#include "records/replies/PlayerRecords.h"
#include "shell/text/TextManager.h"

using namespace game;

struct Results : LiveWorld {
    Results() {
        enterTown();
        battle.Stop();
    }
    bool isOpen(const char* id) const { return !screens.CheckDisable(id); }

    // The pool gets the new level and the gain, not the old rank: rise(4, 20) stores 20 and 16,
    // from which the dialog has to arrive at "Rank 4" and "Rank 20".
    void rise(int from, int to) {
        pool.getPoolResult().pc->level = to;
        pool.setNeedPlayerLevelUpView(to - from);
        screens.AddDialog(ScreenName::LevelUp);
        waitFor("the rank-up", [&] { return isInFront(ScreenName::LevelUp); });
    }
    // Returns how many taps it took, with 10 as the cap, so a dialog that won't close gives 10
    // instead of hanging the test. The pause after each tap lets the closing finish before
    // isOpen() is asked again.
    int tapsToClose() {
        int taps = 0;
        for (; taps < 10 && isOpen(ScreenName::LevelUp); ++taps) {
            pilot.tapAt({100, 100});
            pilot.play(1.2);
        }
        return taps;
    }
    // Plays a second without waiting for the window, because some callers expect it to be held
    // back by a lock or by an earlier result.
    void showBoss(const BossResult& result) {
        result.show();
        pilot.play(1);
    }
};

TEST_F(Results, ANewRankListsTheFeaturesThatItOpens) {
    rise(4, 20);  // over the guild's, which isn't told
    pilot.play(2.5);
    EXPECT_EQ(textOf("textRankPrevious"), "Rank 4");
    EXPECT_EQ(textOf("textLevel"), "Rank 20");
    // The features come in after the ranks: they are still hidden here and on view 3.5 seconds
    // later.
    EXPECT_FALSE(shows("textFunctionName"));
    picture("rank_up");
    pilot.play(3.5);
    EXPECT_EQ(textOf("textFunctionName"),
              "VSライブ\nゲリラライブ\n感謝祭\nジュエル\n編成の4人目\n編成の5人目");
    // The frame grows with the list, though not line by line: six names give 222 here, and a
    // single one gives 111 below.
    EXPECT_EQ(pilot.find("rectTransformImageFunctionFrame")->size().y, 222);
    picture("rank_up_features");
    EXPECT_EQ(tapsToClose(), 1);
    // Closing uses up the gain of 16 that rise() had stored.
    EXPECT_EQ(pool.getNeedPlayerLevelUpView(), 0);

    rise(6, 7);
    pilot.play(6);
    EXPECT_EQ(textOf("textFunctionName"), "ジュエル");
    EXPECT_EQ(pilot.find("rectTransformImageFunctionFrame")->size().y, 111);
    tapsToClose();

    rise(6, 7);
    pilot.play(0.5);
    // Quick taps during the show may hurry it but must not close it, so the feature list has to be
    // on view a second later.
    for (int hasty = 0; hasty < 5; ++hasty) {
        pilot.tapAt({100, 100});
        pilot.play(0.1);
    }
    pilot.play(1);
    EXPECT_TRUE(shows("textFunctionName"));
    tapsToClose();

    rise(2, 3);
    pilot.play(6);
    EXPECT_TRUE(shows("textLevel"));
    EXPECT_FALSE(shows("textFunctionName"));
    EXPECT_EQ(tapsToClose(), 1);
    EXPECT_THAT(complaints, testing::IsEmpty());
}

// As after a hang.
TEST_F(Results, TapsThatCameBeforeItWasSeenDontCloseACelebration) {
    pool.getPoolResult().pc->level = 3;  // which opens no feature
    pool.setNeedPlayerLevelUpView(1);
    for (const char* id : {ScreenName::LevelUp, ScreenName::VipLevelUp}) {
        screens.AddDialog(id, 1);
        waitFor(id, [&] { return screens.GetOpenDialog(id) && !fades.CheckMaskEnabled(); });
        // The five taps are raised straight from the platform with no time played between them, so
        // they arrive as one burst just after the mask has gone.
        for (int tap = 0; tap < 5; ++tap) {
            for (auto kind : {PointerEvent::Down, PointerEvent::Up})
                Ui::get().platform.pointer.raise({kind, 1, {100, 100}});
        }
        pilot.play(1);
        EXPECT_TRUE(isOpen(id)) << id;
        screens.RemoveScreen(id);
    }
}

TEST_F(Results, ARankUpCanBeClosedWithoutHerPictureAndGoesByItselfWithoutARank) {
    // The pool hands its master data out as const. The cast lets the test spoil the picture of
    // every agent, so the load fails whichever girl is shown.
    for (auto& girl : const_cast<data::SD_root&>(pool.getSDPoolAll()).agent)
        girl.stand_gra_asset_id = "missing";
    pool.getPoolResult().pc->like_musume = pool.GetVessamorAgentId(0);
    rise(6, 7);
    auto& slot =
        *screens.GetScreen<ScreenBase>(ScreenName::LevelUp)->object().findAll<PictureSlot>()[0];
    // Loading also ends when it fails; the empty path then tells failure from success.
    waitFor("the failure", [&] { return !slot.isLoading(); });
    ASSERT_EQ(slot.path(), "");
    EXPECT_LE(tapsToClose(), 4);

    // The first dialog has used up the gain, so this one finds no new rank to tell and has to
    // leave without a tap.
    screens.AddDialog(ScreenName::LevelUp);
    pilot.play(1);
    EXPECT_FALSE(isOpen(ScreenName::LevelUp));
}

TEST_F(Results, ABossResultShowsWhatItWasGivenAndWaitsForALock) {
    const char* id = ScreenName::DialogResultBossChallenge;
    BossResult won{pool.getCurrentStageId(), true, {}};
    // The flag is worked out before push_back runs, so the sizes seen are 0, 1 and 2, and only the
    // third item, 40801, is marked.
    for (const char* item : {"99900", "40301", "40801"})
        won.items.push_back({.item_id = item, .num = 3, .is_change_coin = won.items.size() == 2});
    pool.getPoolResult().pc->vip_level = -1;  // who has no room for more; by now, that is
    {
        // The lock lives until the end of this block. While it does, the result stays unopened
        // behind the mask; the second played after the block is what lets it appear.
        InputLock lock;
        showBoss(won);
        EXPECT_TRUE(fades.CheckMaskEnabled());
        EXPECT_FALSE(isOpen(id));
    }
    pilot.play(1);
    EXPECT_EQ(pilot.find("itemList")->get<BossResultGetItemList>()->GetDatas().size(), 3u);
    EXPECT_TRUE(shows("objAutoSelled"));
    EXPECT_FALSE(shows("NonDropText"));
    picture("boss_win");
    pilot.tap("okButton");
    waitFor("its end", [&] { return !isOpen(id); });

    // The items stay in the result on purpose: a loss must show the text and no icon even so.
    won.isWin = false;
    showBoss(won);
    EXPECT_EQ(textOf("NonDropText"), TextManager::instance().Get("BOSS_NON_DROPITEM"));
    EXPECT_FALSE(shows("itemIcon"));
    picture("boss_loss");
    pilot.tap("closeButton");
    waitFor("its end", [&] { return !isOpen(id); });

    screens.AddDialog(ScreenName::Result);
    pilot.play(1);
    picture("live_result");
    pilot.tap("buttonclose1");
    waitFor("its end", [&] { return !isOpen(ScreenName::Result); });
}

TEST_F(Results, ASecondBossResultWaitsForTheFirstAndOutlastsADoubleTap) {
    showBoss({0, false, {}});
    // Asked for while the first result is still open, so the loss has to stay in front.
    showBoss({0, true, {{.item_id = "99900", .num = 3}}});
    EXPECT_TRUE(shows("NonDropText"));
    // No time is played between the taps. The first closes the loss, and the second must not take
    // the win along with it.
    for (int tap = 0; tap < 2; ++tap) pilot.tapAt({960, 200});  // on its OK
    pilot.play(1);
    EXPECT_TRUE(shows("itemIcon"));
    EXPECT_FALSE(shows("NonDropText"));
}

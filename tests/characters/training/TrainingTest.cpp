/*
 * Trains and awakens girls through the dialogs, and in places through the server calls alone, to
 * see that preview, celebration, pool and server agree. The usual path runs from openOn over the
 * choice of items and the execution button to a celebration, and from there back to the training
 * dialog with new figures. Expected amounts are read into locals before the request, because its
 * reply changes the pool. Master data and girls' records are altered before the dialog that reads
 * them opens.
 */
#include "characters/celebration/Celebrations.h"
#include "characters/growth/DialogIkuseiVessamorKirikae.h"
#include "characters/training/DialogIkuseiItemChangeConsumeNumber.h"
#include "characters/training/DialogVessamorIkuseiExecution.h"
#include "characters/training/GrowingWorld.h"
#include "engine/platform/Platform.h"
#include "pool/PoolFixture.h"
#include "records/replies/PlayerRecords.h"
#include "shell/animation/AEPlayer.h"

using namespace game;

namespace {

constexpr const char* kTraining = ScreenName::DialogVessamorIkuseiExecution;
constexpr const char* kLevelUp = ScreenName::DialogVessamorLevelUp;
constexpr const char* kAwakened = ScreenName::DialogVessamorAwakeComplete;

struct Training : GrowingWorld {
    using Pages = std::vector<VessamorIkuseiBaseCellData>;

    // The pages are the girls among whom the dialog can turn. The callback counts how often the
    // dialog reports its end.
    void openOn(const std::string& id, IKUSEI_TYPE type, std::optional<Pages> pages = {}) {
        open(kTraining, ArgumentDialogVessamorIkuseiExecutionParam{id, pages, type,
                                                                   [this] { ++timesClosed; }});
    }
    IkuseiExecutionViewManager& view() { return widget<IkuseiExecutionViewManager>("mIkuseiView"); }
    std::vector<std::string> previewed() {
        std::vector<std::string> values;
        // The second cell of a row holds the value after training.
        for (const auto& row : widget<StatusRows>("mStatusRows").rows())
            values.push_back(row.cell[1]->object().find<Label>()->text());
        return values;
    }
    // Formats the real values like the preview and puts them in the order of its rows, so both
    // lists can be compared whole.
    std::vector<std::string> valuesOf(const std::string& id) {
        std::vector<std::string> values;
        for (STATUS_ID value : kFarmFirst)
            values.push_back(withCommas(valueOf(*pool.getVessamorStatus(girl(id)), value)));
        return values;
    }
    void turnPage() {
        pilot.tap("buttonNext");
        // The turn must be over before the next page is read or tapped.
        pilot.play(0.7);
    }

    int timesClosed = 0;
};

TEST_F(Training, SheBecomesWhatThePreviewSaid) {
    openOn("a10006", IKUSEI_TYPE::IKUSEI);
    EXPECT_FALSE(canTap("mButtonExecution"));
    int64_t power = pool.getPoolResult().pc->allpower;
    pilot.hold("mItemIcon", 9);  // until none is left
    EXPECT_EQ(view().items().IkuseiItemCellList()[0].mUseNum, pool.getItemHaveNum(kRiceBall));
    // Both are read now because after success the dialog shows the girl's next state.
    std::string level = textOf("mTextAfterLevelValue");
    auto values = previewed();

    // A failed request must keep the choice, since the next tap sends it without choosing again.
    failing("agent/eatexp", "mButtonExecution");
    EXPECT_EQ(textOf("mTextAfterLevelValue"), level);
    pilot.tap("mButtonExecution");
    waitFor(kLevelUp);
    EXPECT_EQ(level, "Lv." + std::to_string(girl("a10006").level));
    EXPECT_EQ(values, valuesOf("a10006"));
    EXPECT_EQ(pool.getItemHaveNum(kRiceBall), 0);
    EXPECT_GT(pool.getPoolResult().pc->allpower, power);

    pilot.tap("mButtonOutView");  // too early
    // The level-up dialog must still be there, as the early tap may not close it.
    EXPECT_EQ(textOf("DialogVessamorLevelUp/mTextBeforeLevelValue"), "Lv.22");
    pilot.tap("mButtonSkip");
    // With 0 saved, the tutorial for STATUS is due, so the next tap leads to it and not out. The
    // level-up dialog then comes back and needs one more tap to close.
    SettingSaveData::SaveSpotTutorialReaded(tutorial_spot_label_DEF::STATUS, 0);
    pilot.tap("mButtonOutView");
    waitFor(ScreenName::SpotTutorial);
    pilot.tap("buttonOK");
    waitFor(kLevelUp);
    pilot.tap("mButtonOutView");
    waitFor(kTraining);
    // The level once promised is now the starting point, and the used-up rice balls have no cell
    // any more.
    EXPECT_EQ(textOf("mTextBeforeLevelValue"), level);
    EXPECT_EQ(view().items().IkuseiItemCellList().size(), 3);

    // A new login reads her from the server, so the level was stored and not just shown.
    logIn();
    EXPECT_EQ(level, "Lv." + std::to_string(girl("a10006").level));
}

TEST_F(Training, ChoosingStopsAtTheLimitAndAPageTurnDropsTheChoice) {
    openOn("a10002", IKUSEI_TYPE::IKUSEI, Pages{{"a10001", 10001}, {"a10002", 10002}});
    view().OnDecideConsumeNumber(40104, 2'000'000);  // more than 32 bits of experience
    // Level 30 is her limit. However much is chosen, the preview stops there, no next level is
    // left to count towards, and the item cells take no more touches.
    EXPECT_EQ(textOf("mTextAfterLevelValue"), "Lv.30");
    EXPECT_EQ(textOf("mTextNextLvupRemainExp"), "-");
    EXPECT_FALSE(widget<CanvasGroup>("canvasGroupCell").blocksTouches);

    // She is the second of two pages, so the next one wraps round to a10001, who is at her own
    // limit.
    turnPage();
    EXPECT_EQ(textOf("mTextVessamorName"), pool.getVessamorName(10001));
    EXPECT_EQ(view().items().GetConsumeItemExpAll(), 0);
    EXPECT_TRUE(shows("mNoteIkuseiJougenCapObject"));
    EXPECT_FALSE(canTap("mButtonExecution"));

    screens.OnBackKey();
    // The second press comes while the dialog is leaving and must not report its end again.
    screens.OnBackKey();
    waitUntilGone(kTraining);
    EXPECT_EQ(timesClosed, 1);
}

TEST_F(Training, HoweverManyKindsOfItemsThereAreEachCanBeChosen) {
    for (data::SD_Item& row : master().item) {
        // Turns more items into training items, to get more than six kinds in the list.
        if (row.agent_for > 0) row.usage = item_usage_DEF::MUSUMEEXP;
    }
    // The rows were changed in place, so the pool has to be told before the dialog asks for the
    // items.
    pool.poolChanged();
    openOn("a10006", IKUSEI_TYPE::IKUSEI);
    const auto& kinds = view().items().IkuseiItemCellList();
    ASSERT_GT(kinds.size(), 6U);
    Object& cells = *pilot.find("mItemCells");
    // The cells share their child names, so the last one gets a name of its own by which the pilot
    // can reach it.
    cells.child(cells.childCount() - 1).name = "last";
    pilot.tap("mItemCells/mItemIcon");
    pilot.tap("last/mItemIcon");
    EXPECT_EQ(kinds.front().mUseNum + kinds.back().mUseNum, 2);
}

TEST_F(Training, TheTableOfLevelsMayEndEarly) {
    // With only 24 rows the table ends below her limit, and the preview must stop at its last
    // level.
    master().explevel.resize(24);
    openOn("a10006", IKUSEI_TYPE::IKUSEI);
    view().OnDecideConsumeNumber(40103, 8);
    EXPECT_EQ(textOf("mTextAfterLevelValue"), "Lv.24");
    EXPECT_TRUE(view().IsLimit());
}

TEST_F(Training, TheServerKeepsSurplusAndRefusesWhatIsWrong) {
    // Starts the call, dismisses the error and expects a finished call without a result. The
    // values are an agent id and then pairs of item and number.
    auto refuses = [&](const RpcMethod& method, const auto&... values) {
        auto run = start(bag, call(method, values...));
        giveUp();
        return run->isDone() && !*run->result();
    };
    const RpcMethod& train = NetworkManager::callExecutionVessamorIkusei;
    // A heart is no training item and spoils the whole call, 26 sandwiches are one more than the
    // 25 spent below, and a10001 is at her limit.
    EXPECT_TRUE(refuses(train, "a10002", kSandwich, 1, kHeart, 1));
    EXPECT_TRUE(refuses(train, "a10002", kSandwich, 26));
    EXPECT_TRUE(refuses(train, "a10001", kSandwich, 1));
    EXPECT_TRUE(refuses(NetworkManager::callExecutionVessamorKakusei, "a10004"));

    int before = girl("a10002").exp;
    ASSERT_TRUE(result(call(train, "a10002", kSandwich, 25, 40103, 8, 40104, 1)));
    // The experience is credited in full although the level stops at 30.
    EXPECT_EQ(girl("a10002").exp, before + 42500);
    EXPECT_EQ(girl("a10002").level, 30);
    // The refused call with a heart must not have taken one.
    EXPECT_EQ(pool.getItemHaveNum(kHeart), 4);

    ASSERT_TRUE(result(call(train, "a10006", kRiceBall, 59)));
    EXPECT_EQ(girl("a10006")._levelup, 1);
    int level = girl("a10006").level;
    ASSERT_TRUE(result(call(train, "a10006", kRiceBall, 1)));
    // Makes sure that the last rice ball brought no new level. Only then does the 0 below show
    // that _levelup speaks of the latest call and keeps nothing from the one before.
    ASSERT_EQ(girl("a10006").level, level);
    EXPECT_EQ(girl("a10006")._levelup, 0);
}

TEST_F(Training, UniversalPiecesAwakenHerThroughSkillVoiceAndStory) {
    // A story that goes away without a word.
    addScreen<ScreenBase>(ScreenName::Adventure, "<Screen/>");
    openOn("a10001", IKUSEI_TYPE::KAKUSEI);
    // Hearts stand in for her own pieces, but only for those she lacks.
    int need = pool.GetAgentNextPieceNum(10001), lacking = need - pool.getItemHaveNum(11001);
    int64_t gold = pool.getGameMoney() - pool.getNeedGoldForAwake(10001, 2);
    EXPECT_EQ(textOf("mKakuseiItemCell/mTextConsumeNum"), std::to_string(lacking));
    auto values = previewed();

    pilot.tap("mButtonAwake");
    failing("agent/awakening", "mButtonYes");
    EXPECT_FALSE(canTap("mButtonYes"));
    pilot.tap("mButtonYes");  // it is spent
    pilot.tap("mButtonNo");
    // The failed attempt used up the question, so the second Yes sent nothing. To try again, the
    // player must close it and tap mButtonAwake anew.
    EXPECT_EQ(timesAsked("agent/awakening"), 1);

    pilot.tap("mButtonAwake");
    pilot.tap("mButtonYes");
    waitFor(kAwakened);
    EXPECT_TRUE(canTap("mButtonAwake")) << "the next awakening shows before the celebration";
    EXPECT_EQ(values, valuesOf("a10001"));
    // Her own pieces are not spent but filled up to the need, and the hearts pay just the gap: 4 -
    // lacking remain.
    EXPECT_EQ(pool.getItemHaveNum(11001), need);
    EXPECT_EQ(pool.getItemHaveNum(kHeart), 4 - lacking);
    EXPECT_EQ(pool.getGameMoney(), gold);

    pilot.tap("mButtonOutView");
    pilot.play(0.2);
    EXPECT_EQ(textOf("mNewSkillObject/mTextSkillName"),
              pool.getSDSkill(pool.getSkillIdByAwakeCount(10001, 2))->name);
    // Each tap opens the way to the next: leave the new skill, confirm the notice, agree to the
    // story.
    for (const char* next : {"mButtonOutView", "button_Type1_OK", "button_Type4_Yes"})
        pilot.tap(next);
    waitFor(ScreenName::Adventure);
    // The celebration waits behind the story and must take over when that screen disappears.
    screens.RemoveScreen(ScreenName::Adventure);
    pilot.play(0.2);
    pilot.tap("mButtonOutView");
    waitFor(kTraining);
    EXPECT_FALSE(canTap("mButtonAwake"));
    EXPECT_EQ(textOf("mTextMessage"), "ハートかゴールドが足りません。");
}

TEST_F(Training, ASecondFingerOnTheButtonAwakensHerOnlyOnce) {
    // With 200 of her own pieces there is no gap for hearts to fill, so mButtonAwake sends the
    // request without a question between.
    PoolFixture::reply(pool, R"({"items_modified": [{"item_id": "11001", "num": 200}]})");
    openOn("a10001", IKUSEI_TYPE::KAKUSEI);
    // Taken while the button is free, because the error dialog will cover it later.
    Vec2 awaken = pilot.freePlace("mButtonAwake").value();
    server->next("dropped", "agent/awakening");
    pilot.tap("mButtonAwake");
    waitFor(ScreenName::DialogNetworkError);
    pilot.play(1);
    // In the frame in which the question goes, nothing lies over it.
    for (Vec2 place : {pilot.freePlace("button_Type4_Retry").value(), awaken}) {
        for (auto kind : {PointerEvent::Down, PointerEvent::Up})
            ShellFixture::game.app.platform.pointer.raise({kind, 1, place});
    }
    waitFor(kAwakened);
    // The dropped request and its retry make two. A third would come from the second finger.
    EXPECT_EQ(timesAsked("agent/awakening"), 2);
}

TEST_F(Training, WhatALivePaysMeanwhileMayBeEnoughForTheAwakening) {
    // Sets the gold to this amount, as a reply during a live would, and tells whether the open
    // dialog now allows the awakening.
    auto live = [&](int gold) {
        PoolFixture::reply(pool, text(R"({"pc": {"coin_s": )", gold, "}}"));
        pilot.play(0.1);
        return canTap("mButtonAwake");
    };
    openOn("a10001", IKUSEI_TYPE::KAKUSEI);
    // The price is 20,000, so 19,990 is 10 short.
    EXPECT_FALSE(live(19'990));
    EXPECT_TRUE(live(20'000));
    EXPECT_EQ(textOf("mTextHaveGoldNum"), "20,000");
}

TEST_F(Training, AtHerLastAwakeningNothingOfAnotherGirlStays) {
    // Awakening 4 is the last one. The page is turned from a girl who can awaken to one who
    // cannot, so a button or message left from the first would show.
    girl("a10003").awaken = 4;
    openOn("a10001", IKUSEI_TYPE::KAKUSEI, Pages{{"a10001", 10001}, {"a10003", 10003}});
    EXPECT_TRUE(canTap("mButtonAwake"));
    turnPage();
    EXPECT_TRUE(shows("mNoteKakuseiJougenObject"));
    EXPECT_FALSE(canTap("mButtonAwake"));
    EXPECT_EQ(textOf("mTextMessage"), "");
}

TEST_F(Training, ACelebrationThatIsLeftEarlyDoesNotGoOnUnseen) {
    screens.AddDialog(kAwakened, ArgumentDialogVessamorAwakeCompleteParam{"a10001", 1, {}});
    waitFor("the dialog",
            [&] { return screens.GetScreenStatus(kAwakened) == ScreenManager::ENABLE; });
    auto* animation = screens.GetScreenBase(kAwakened)->object().find<AEPlayer>();
    screens.RemoveScreen(kAwakened);
    // The pause gives an animation that was only delayed time to start.
    pilot.play(3);
    EXPECT_FALSE(animation->CheckPlay());
}

TEST_F(Training, WhatCannotBeShownGoesAway) {
    int ended = 0;
    // The level-up and awakening dialogs leave their removal to this callback. The training dialog
    // goes by itself, so its callback below just counts.
    auto end = [&] {
        ++ended;
        screens.RemoveScreen(screens.CurrentFrontmostScreenId());
    };
    const std::pair<const char*, std::any> cases[] = {
        {kLevelUp, ArgumentDialogVessamorLevelUpParam{"nobody", 1, end}},
        {kAwakened, ArgumentDialogVessamorAwakeCompleteParam{"nobody", 1, end}},
        {kTraining, ArgumentDialogVessamorIkuseiExecutionParam{"nobody", {}, {}, [&] { ++ended; }}},
        {ScreenName::DialogIkuseiItemChangeConsumeNumber,
         ArgumentDialogIkuseiItemChangeConsumeNumberParam{.agentId = "a10001"}},
        {ScreenName::DialogVessamorStatus, std::string("nobody")},
    };
    for (const auto& [id, argument] : cases) {
        screens.AddDialog(id, argument);
        waitUntilGone(id);
    }
    // Three of the five cases have a callback, and each must run once.
    EXPECT_EQ(ended, 3);
    EXPECT_THAT(complaints, testing::IsEmpty());
}

TEST_F(Training, TheNumberStopsAtWhatIsUsefulOrHeld) {
    struct Case {
        int32_t held, maxExp, chosen;
    };
    // Ten more are asked for on top of 3. From 1000 to 1250 there are 250 left, which three more
    // of 100 cover, giving 6. With 5 held it stops at 5, and with 1000 as the maximum nothing can
    // be added, so 3 stays.
    for (Case given : {Case{20, 1250, 6}, {5, 1250, 5}, {20, 1000, 3}}) {
        // No valid number, so a callback that never runs fails the comparison.
        int32_t chosen = -1;
        open(ScreenName::DialogIkuseiItemChangeConsumeNumber,
             ArgumentDialogIkuseiItemChangeConsumeNumberParam{
                 kRiceBall, 3, given.held, 1000, given.maxExp, 100, "a10006",
                 [&](int32_t, int32_t number) { chosen = number; }});
        pilot.tap("mButtonAdd10");
        EXPECT_FALSE(canTap("mButtonAdd"));
        pilot.tap("mButtonDecide");
        EXPECT_EQ(chosen, given.chosen);
    }
}

TEST_F(Training, ThePickerBeginsWithWhoCanGrow) {
    // Looks the list up at each call, because the test opens the picker twice.
    auto list = [&]() -> auto& { return widget<IkuseiCharaSelect>("mCharaSelectScript"); };
    auto first = [&] { return list().cellData[0].mVessamorData.agentId; };
    screens.ChangeScreen(ScreenName::Lesson);
    pilot.tap("mButtonIkusei/mButtonBase");
    waitFor(ScreenName::DialogIkuseiVessamorKirikae);
    EXPECT_EQ(first(), "a10001");
    EXPECT_EQ(list().SelectedCharacterId, "a10002");
    // She heads the list but cannot grow, so the tap must not take the choice away from a10002.
    pilot.tap("mButtonGirl");  // at her limit
    EXPECT_EQ(list().SelectedCharacterId, "a10002");
    pilot.tap("mButtonCancel");

    // Puts a10001 at her last awakening, so that the picker for awakening has to choose a10002 as
    // well.
    girl("a10001").awaken = 4;
    girl("a10002").gettime += 1;
    pilot.tap("mButtonKakusei/mButtonBase");
    pilot.tap("mButtonDescendingOrder");
    EXPECT_EQ(first(), "a10001");
    pilot.tap("mButtonAscendingOrder");
    // The two order buttons only rearrange the list, so the decision still falls on a10002.
    pilot.tap("mButtonDecide");
    waitFor(kTraining);
    EXPECT_EQ(textOf("DialogVessamorIkuseiExecution/mTextVessamorName"),
              pool.getVessamorName(10002));
    EXPECT_TRUE(shows("mKakuseiView"));
}

}  // namespace

// The list of raids and its dialogs.
#include "events/raid/DialogRaidDamageRanking.h"
#include "events/raid/DialogRaidRewardConfirmList.h"
#include "events/raid/RaidBossInfoList.h"
#include "events/raid/RaidResultGetItemList.h"
#include "events/raid/RaidWorld.h"

using namespace game;
using namespace std::chrono_literals;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

constexpr const char* kTop = ScreenName::RaidBattleTop;

struct RaidScreens : RaidWorld {
    // Runs beside each test from its start, so that this screen, if it comes up, is closed and
    // doesn't stay in front of what the test waits for.
    RaidScreens() { start(bag, dismiss(ScreenName::LeftedResult)); }

    void openTop() {
        screens.ChangeScreen(kTop);
        waitFor("a raid", [&] { return shows("bosslist/text_HP") && isInFront(kTop); });
    }
    // The 0.1 s matter when the screen is already in front, as after btn_Update: without them the
    // wait could end before the tap has had any effect. The 0.4 s at the end let the screen settle
    // before its next button is tapped.
    void tapFor(const std::string& button, const char* screen) {
        pilot.tap(button);
        pilot.play(0.1);
        waitFor(screen, [&] { return isInFront(screen); });
        pilot.play(0.4);
    }
    RaidBossInfoListScript& list() const { return widget<RaidBossInfoListScript>("bosslist"); }
    size_t iconsIn(const char* name) const {
        return shows(name) ? pilot.find(name)->findAll<CityIconCellBase>(true).size() : 0;
    }
    void acceptAndComeHome(const char* words) {
        waitFor("a message", [&] { return shows("text_MainMassage"); });
        EXPECT_THAT(textOf("text_MainMassage"), HasSubstr(words));
        tapFor("button_Type1_OK", ScreenName::CityHome);
    }
    void askForHelp(const char* button) {
        pilot.tap(button);
        pilot.tap("button_Type4_Yes");
    }
};

TEST_F(RaidScreens, SendHerHomeWithoutRaidsToShow) {
    openTop();
    server->next("ok", "raid/info_all");
    pilot.tap("btn_Update");
    tapFor("DialogNetworkError/button_Type1_OK", ScreenName::CityHome);

    server->shiftClock(11 * 24h);
    logIn();
    screens.ChangeScreen(kTop);
    acceptAndComeHome("開催期間");

    // The clock still stands eleven days ahead, so the period is over here too, but a list that
    // fails to arrive has a message of its own.
    server->suspend("raid/info_all");
    screens.ChangeScreen(kTop);
    acceptAndComeHome("受け取れませんでした");
}

TEST_F(RaidScreens, ARowCountsDownAndTheTabOutlastsARefresh) {
    openTop();
    EXPECT_EQ(list().cellData.size(), 2u);
    pilot.tap("btn_Tab_Join");
    tapFor("btn_Update", kTop);
    ASSERT_EQ(list().cellData.size(), 1u);
    EXPECT_FALSE(shows("button_SupportRequest") || shows("button_GetReward"));
    EXPECT_TRUE(shows("obj_DiscovererEveryone"));
    std::string before = textOf("text_RemainTime");
    // New York is 13 or 14 hours behind Tokyo. A remaining time worked out through local time
    // would jump by that much, while the difference of two moments goes on. The texts can be
    // compared as they are because the digits keep their places: the first one to differ is lower.
    setenv("TZ", "America/New_York", 1);  // she has landed, and hours count on as they did
    pilot.play(1.1);
    EXPECT_LT(textOf("text_RemainTime"), before);
    EXPECT_EQ(textOf("text_RemainTime").substr(0, 2), before.substr(0, 2));
    // The zone belongs to the whole process, so the tests that follow would run in New York
    // without this.
    setenv("TZ", "Asia/Tokyo", 1);

    // Replies now take 2 s and the check below comes after 1.1 s, so it sees the row after its
    // raid has run out and before the new list is there.
    server->slowDown(2s);  // a newer list will be there soon
    const long asked = timesAsked("raid/info_all");
    ++BattleManager::Instance().endedSorties;
    lockstep.skip(75min);
    pilot.play(1.1);
    EXPECT_FALSE(shows("text_RemainTime") ||
                 pilot.find("button_Syutugeki")->get<Button>()->isInteractable());
    waitFor("a list without it", [&] { return shows("objRaidNotFound"); });
    pilot.play(3);
    EXPECT_EQ(timesAsked("raid/info_all"), asked + 1) << "one for the sortie and for the raid";
}

TEST_F(RaidScreens, TheTeamFollowsItsFormation) {
    openTop();
    tapFor("ctrlCenter/buttonDetail", ScreenName::DialogVessamorDetail);
    screens.RemoveScreen(ScreenName::DialogVessamorDetail);
    std::string power = textOf("text_TotalPower");
    tapFor("btn_Hensei", ScreenName::DialogHensei);
    // Taken off through the network and not by the dialog's own buttons, so the screen beneath has
    // to take the change from the data when the dialog closes.
    EXPECT_TRUE(isDone(Network::callUnsetHenseiMember, 2, "a10001"));
    tapFor("DialogHensei/mButtonClose", kTop);
    EXPECT_TRUE(shows("objContentMembers/ImageNothing") && shows("imageMarkerFormation"));
    EXPECT_NE(textOf("text_TotalPower"), power);
}

TEST_F(RaidScreens, HelpIsAskedForEveryTenMinutes) {
    const char* dialog = ScreenName::RaidSelectSupport;
    openTop();
    tapFor("button_SupportRequest", dialog);
    server->next("ok", "raid/assist");
    askForHelp("button_RequestAll");
    tapFor("DialogNetworkError/button_Type1_OK", dialog);
    askForHelp("button_RequestAll");
    waitUntilClosed(dialog);
    EXPECT_EQ(list().cellData.at(1).Info.shareAreaType, 2);

    tapFor("button_SupportRequest", dialog);
    // The waits add up, each with 1.1 s of play: about 597 s are left after the first, 56 s after
    // the second and none after the third. Minutes are rounded up, so 597 s read as 10 and 56 s as
    // 1. The button comes back with the third step, which the comparison with 1min picks out.
    for (auto [wait, words] : {std::pair(2s, "あと10分"), {9min, "あと1分"}, {1min, "今すぐ"}}) {
        lockstep.skip(wait);
        pilot.play(1.1);
        EXPECT_THAT(textOf("DialogRaidSelectSupport/text_RemainTime"), HasSubstr(words));
        EXPECT_EQ(canTap("button_RequestUnion"), wait == 1min);
    }
    askForHelp("button_RequestUnion");
    waitUntilClosed(dialog);
    pilot.play(2);  // the list is shown anew after the message
    EXPECT_EQ(list().cellData.at(1).Info.shareAreaType, 2) << "everyone still sees it";
}

TEST_F(RaidScreens, ACallForHelpWithoutARaidOpensTheDialogOnlyIfItIsTaken) {
    const char* dialog = ScreenName::RaidSelectSupport;
    openTop();
    auto& row = *list().object().find<RaidBossInfoCell>();
    // Started on the cell itself, without its button. The server refuses this call, and the error
    // leads back to the list; further down, with the server's own answer suspended, the same call
    // goes through and the dialog opens.
    start(bag, row.sendRaidAssist());
    tapFor("DialogNetworkError/button_Type1_OK", kTop);

    server->suspend("raid/assist");
    start(bag, row.sendRaidAssist());
    waitFor(dialog, [&] { return isInFront(dialog); });
    askForHelp("button_RequestAll");
    waitUntilClosed(dialog);
    EXPECT_EQ(list().cellData.at(1).Info.shareAreaType, 0) << "it was for none of her raids";
}

TEST_F(RaidScreens, AReceiptShowsWhatItsOwnReplyBrought) {
    openTop();
    pilot.tap("btn_Tab_Finished");
    tapFor("button_GetReward", ScreenName::RaidRewardGet);
    EXPECT_EQ(textOf("text_Rank"), "2位");
    // The extra parentheses are for the macro: the preprocessor doesn't heed braces and would take
    // the commas between them for the ends of arguments.
    EXPECT_THAT((std::array{iconsIn("discovery"), iconsIn("defeat"), iconsIn("ranking")}),
                ElementsAre(1, 2, 3));
    tapFor("button_Done", kTop);
    EXPECT_EQ(list().cellData.size(), 1u);
    EXPECT_FALSE(shows("imageMarkerRaidFinished"));

    std::string reply = "{}";
    server->suspend("raid/reward_receipt");
    // The lambda holds the reply by reference, so giving the variable another text changes the
    // next answer without a second rewrite. An answer without a receipt ends in a message, and the
    // raid stays in the list to be claimed again.
    server->rewrite("raid/reward_receipt", [&](const auto&, std::string) { return reply; });
    pilot.tap("button_GetReward");
    tapFor("DialogMultipurpose/button_Type1_OK", kTop);
    EXPECT_EQ(list().cellData.size(), 1u);

    // The first receipt filled all three groups; this one has ranking items alone, so icons left
    // over from the first would show in the other two.
    reply = R"({"reward_receipt": {"ranking_items": [{"item_id": 40901, "num": 1}]}})";
    tapFor("button_GetReward", ScreenName::RaidRewardGet);
    EXPECT_FALSE(shows("discovery") || shows("defeat"));
    EXPECT_EQ(iconsIn("ranking"), 1u);
}

TEST_F(RaidScreens, RankingsHaveTheirCrownsCardsAndRewards) {
    openTop();
    pilot.tap("btn_Tab_Join");
    tapFor("button_Syutugeki", ScreenName::RaidSyutugekiReady);
    tapFor("row_Ranking1/buttonCard", ScreenName::DialogToInteract);
    screens.RemoveScreen(ScreenName::DialogToInteract);

    tapFor("button_CheckReward", ScreenName::RaidRewardConditionConfirm);
    EXPECT_EQ(iconsIn("mIcons"), 2u);
    pilot.tap("mButton_Tab_3");
    EXPECT_EQ(iconsIn("mIcons"), 1u);
    pilot.tap("mButton_Tab_4");
    std::vector<size_t> counts;
    for (const auto& row : widget<RaidRewardConfirmItemList>("listScriptRanking").cellData)
        counts.push_back(row.ListItems.size());
    EXPECT_THAT(counts, ElementsAre(4, 3, 2, 1));
    pilot.tap("mButtonOK");

    tapFor("button_RankingMore", ScreenName::RaidDamageRanking);
    auto& ranking = widget<RaidDamageRankingContentListScript>("mListViewRanking");
    EXPECT_EQ(ranking.GetListCount(), 50);
    // Goes from ranks without a crown up to those with one, so a picture that isn't set anew for a
    // reused cell would be found.
    for (float position : {20.f, 1.f, 0.f}) {  // cells come back for other ranks
        ranking.Controller().ResetCurrentScrollPosition(position);
        for (QmrListViewCellBase* cell : ranking.Cells()) {
            if (!cell->object().isActive()) continue;
            int rank = cell->DataIndex + 1;
            auto crown = cell->object().findByName("mImage_Crown")->get<PictureSlot>()->path();
            // Index 2 is rank 3 and needs a path that ends in _l_03.png; index 3 is rank 4 and
            // needs an empty one.
            EXPECT_TRUE(rank > 3 ? crown.empty() : crown.ends_with(text("_l_0", rank, ".png")));
            EXPECT_EQ(cell->object().findByName("buttonCard")->isActive(), rank != 4) << "her own";
        }
    }
}

TEST_F(RaidScreens, ResultListsBearItemsThatTheTablesLack) {
    addScreen<ScreenBase>("Results", R"(<Screen>
        <RaidAttackResultGetItemList id="items" size="300 400" cell="EarnedItem" interval="0 140">
            <Box id="Img_nothingBG"/>
        </RaidAttackResultGetItemList></Screen>)");
    open("Results", {});
    auto& items = widget<RaidAttackResultGetItemList>("items");
    for (int i = 0; i < 5 && items.cellData.size() < 5; ++i) items.DataListUpdate();
    items.OnScrollButton(1);
    pilot.play(0.5);
    EXPECT_EQ(items.Controller().getSelectindex(0), 1);
    EXPECT_EQ(items.cellData.at(1).item_id, "40002");
    EXPECT_FALSE(shows("Img_nothingBG"));
}

TEST_F(RaidScreens, ARaidIsAnnouncedForAsLongAsItRuns) {
    data::raidrec raid{.raid_id = "r1", .boss_id = "201"};
    // Ends ten minutes from now, in seconds. The first round shows it and lets those minutes pass,
    // so the second offers the same record when it is over, and nothing may come up.
    raid.end_time = static_cast<int32_t>(pool.getNowUnixTime() + 10 * 60);
    enterTown();
    noRankUps = nullptr;
    for (bool isRunning : {true, false}) {
        pool.checkRaidDiscovery(raid);
        pilot.play(2);
        EXPECT_EQ(shows(ScreenName::RaidDiscovery), isRunning);
        lockstep.skip(10min);
        waitUntilClosed(ScreenName::RaidDiscovery);
    }
}

// --- with the live running ---

// Every answer that changes something is lost once on its way, and asked for again.
TEST_F(RaidScreens, SheFindsABossBeatsHerWithHerGuildAndIsPaidOnce) {
    const char* retry = "DialogNetworkError/button_Type4_Retry";
    // Goes on at once if the named object is already there, or else waits for a live to skip. The
    // skipping is held by its Bag, which is gone when the lambda returns, so it doesn't reach into
    // the next live.
    auto skipTo = [&](const char* name) {
        waitFor("a live", [&] { return battle.IsBattleStart() || shows(name); });
        lockstep.skip(2min);  // or the next would wait for the time that this one takes
        Bag skipping;
        start(skipping, battle.BattleskipEvent());
        waitFor(name, [&] { return shows(name); }, 30);
    };
    become("member");
    // A throw of 0 lets the first won live find a boss; the server's tests show that 19 still does
    // and 20 no longer.
    server->order("raid", 0);
    noRankUps = nullptr;
    auto rankUps = start(bag, dismiss(ScreenName::LevelUp));
    enterTown();
    skipTo("button_RewardCheck");
    tapFor("button_RewardCheck", ScreenName::RaidRewardConditionConfirm);
    EXPECT_EQ(iconsIn("mIcons"), 2u);
    pilot.tap("mButtonOK");
    tapFor("button_LiveStart", kTop);

    tapFor("button_SupportRequest", ScreenName::RaidSelectSupport);
    server->next("lost", "raid/assist");
    askForHelp("button_RequestUnion");
    pilot.tap(retry);
    waitUntilClosed(ScreenName::RaidSelectSupport);
    lockstep.skip(2s);
    tapFor("button_SupportRequest", ScreenName::RaidSelectSupport);
    EXPECT_FALSE(canTap("button_RequestAll"));
    tapFor("DialogRaidSelectSupport/button_OK", kTop);

    lockstep.skip(100min);  // her guild leaves little of the boss
    pilot.play(2);
    int sorties = 0;
    for (; !shows("imageMarkerRaidFinished"); ++sorties) {
        // Start and end are both lost in each round, so a round meets the retry twice. The rounds
        // are compared with the attack count below, where a repeated start that was booked twice
        // would show.
        server->next("lost", "battle/raid_start");
        server->next("lost", "battle/raid_end");
        tapFor("button_Syutugeki", ScreenName::RaidSyutugekiReady);
        pilot.tap("DialogRaidSyutugekiReady/button_Syutugeki");
        pilot.tap("button_Type4_Yes");
        skipTo(retry);
        pilot.tap(retry);
        // Both must hold: with the old dialog still there, the next skipTo would take it for the
        // retry of the sortie's end.
        waitFor("the sortie", [&] { return !shows(retry) && battle.IsBattleStart(); });
        skipTo(retry);
        pilot.tap(retry);
        screens.ChangeScreen(kTop);
        waitFor(kTop);
        tapFor("btn_Tab_Join", kTop);
    }

    pilot.tap("btn_Tab_Finished");
    // Medals and tickets are added up into one number: a receipt of 40 medals and 4 tickets has to
    // raise it by 44, even though it was asked for twice.
    auto owned = [&] { return pool.getItemHaveNum(kMedal) + pool.getItemHaveNum(kTicket); };
    int before = owned();
    server->next("lost", "raid/reward_receipt");
    pilot.tap("button_GetReward");
    tapFor(retry, ScreenName::RaidRewardGet);
    EXPECT_EQ(textOf("text_AttackCount"), text(sorties));
    EXPECT_NE(textOf("text_Rank"), "-");
    const auto& receipt = *pool.getPoolResult().reward_receipt;
    int shown = 0;
    for (const auto& group :
         {receipt.discover_items, receipt.felled_items, receipt.ranking_items}) {
        EXPECT_FALSE(group.empty());
        for (const auto& item : group)
            shown += item.item_id == kMedal || item.item_id == kTicket ? item.num : 0;
    }
    EXPECT_EQ(owned(), before + shown);
}

// A boss is found while she looks at another raid, and told of only after she has booked that.
TEST_F(RaidScreens, ADiscoveryAndABookedSortieKeepTheirOwnRaids) {
    std::string ended;
    // Puts the discovery in right after the opening brace, so {"a":1} becomes
    // {"marshaling":{...},"a":1}. The comma at its end needs a result that has at least one
    // member.
    server->rewrite("battle/end", [](const auto&, std::string result) {
        return result.insert(1, R"("marshaling": {"live": {"boss_level": 5, "attack_left_num": 3},
            "raid": {"raid_id": "new", "boss_id": "211", "max_hp": 40000}, "ranking": [],
            "raid_reward": {"discovers": [{"item_id": 40901, "item_count": 77}]}},)");
    });
    server->rewrite("battle/raid_end", [&](const auto& arguments, std::string result) {
        ended = arguments.at(0).value();
        return result;
    });
    noRankUps = nullptr;
    enterTown();
    openTop();
    std::string chosen = list().cellData.at(0).Info.bossID;
    tapFor("button_Syutugeki", ScreenName::RaidSyutugekiReady);
    // The live that is running ends while the dialog is open and brings the new raid. The pool
    // must note it without changing the raid that the dialog is about.
    waitFor("a discovery", [&] { return pool.getNeedRaidDiscoveryView(); }, kLongestLive);
    EXPECT_EQ(pool.getRaidBossID(), chosen);
    pilot.tap("DialogRaidSyutugekiReady/button_Syutugeki");
    tapFor("button_Type4_Yes", ScreenName::RaidDiscovery);

    EXPECT_EQ(textOf("text_BossName"), "なぞの巨大ネコ");
    tapFor("button_RewardCheck", ScreenName::RaidRewardConditionConfirm);
    pilot.tap("mButton_Tab_3");
    EXPECT_THAT(textOf("mIcons/text_count"), HasSubstr("77"));
    pilot.tap("mButtonOK");
    tapFor("button_LiveStart", kTop);
    EXPECT_FALSE(pool.getNeedRaidDiscoveryView());

    pilot.tap("btn_Tab_Join");
    tapFor("button_Syutugeki", ScreenName::RaidSyutugekiReady);
    waitFor("the sortie's end", [&] { return !ended.empty(); }, 2 * kLongestLive);
    EXPECT_EQ(ended, chosen);

    // She has beaten the boss, and takes what that brings.
    pilot.tap("button_Cancel");
    waitFor("a new list", [&] { return pool.getRaidInfo(chosen)->raid.state > 0; });
    waitFor(kTop);
    pilot.play(0.2);
    pilot.tap("btn_Tab_Finished");
    int medals = pool.getItemHaveNum(kMedal);
    tapFor("button_GetReward", ScreenName::RaidRewardGet);
    EXPECT_EQ(textOf("text_AttackCount"), "1");
    EXPECT_EQ(pool.getItemHaveNum(kMedal), medals + 20);
}

}  // namespace

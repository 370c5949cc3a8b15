// The dialogs that tell what was gained.
#include <SDL_keycode.h>

#include "common/dialogs/RewardMessage.h"
#include "common/icons/ScreenItemDetailCommonParam.h"
#include "meta/DialogWorld.h"
#include "meta/rewards/ArgumentDialogItemGet.h"
#include "meta/rewards/LeftedResultGetItemList.h"
#include "shell/dialogs/DialogMultipurpose.h"

using namespace game;
using namespace testing;

namespace {

struct Gains : DialogWorld {
    // Counts the icons below one named object, so that groups or pages can be looked at apart from
    // the rest of the dialog.
    size_t icons(const std::string& below) const {
        return pilot.find(below)->findAll<CityIconCellBase>(true).size();
    }
    void openItems(ImageGetType type, int count) {
        // Each dialog gets a callback that raises quits, by which the test can tell at the end
        // that every opening was also reported as closed.
        ArgumentDialogItemGet argument{type, {{30303, 2}}, [this] { ++quits; }};
        // The list already holds one item, so count - 1 are added. Odd steps give 11001, 11002 and
        // so on, even ones 20301 for 2, 20501 for 4 and 20101 for 18, where the remainder is zero.
        for (int i = 1; i < count; ++i)
            argument.ListItemGetParam.push_back({i % 2 ? 11001 + i / 2 : 20101 + i % 18 * 100, i});
        open(ScreenName::DialogItemGet, argument);
    }
    void tapBeside() {
        pilot.tapAt({60, 540});
        pilot.play(0.2);
    }
    int quits = 0;
};

TEST_F(Gains, ShowAsFiveIconsOrAsTheFestivalsPages) {
    logIn();
    openItems(ImageGetType::DEFAULT, 7);
    // In the default form a tap beside the dialog must not close it; that takes buttonOk.
    tapBeside();
    EXPECT_EQ(icons("objGridContent"), 5u);
    EXPECT_THAT(textOf("text_count2"), StartsWith("2/"));
    picture("item_get");
    pilot.tap("buttonOk");
    waitForNoDialog();

    // Twenty-five items make a page of twenty and one of five. The tap during the flash turns
    // nothing, the next one turns the page, and the last one closes.
    openItems(ImageGetType::FESTIVAL_RECEIPT, 25);
    tapBeside();
    EXPECT_EQ(icons("objGridContent"), 20u) << "the flash isn't over";
    pilot.play(1.2);
    EXPECT_FALSE(shows("imageWhite"));
    picture("item_get_festival");
    tapBeside();
    EXPECT_EQ(icons("objGridContent"), 5u);
    tapBeside();
    waitForNoDialog();

    // Exactly one full page: a single tap must close it, with no empty second page in between.
    openItems(ImageGetType::FESTIVAL_RECEIPT, 20);
    pilot.play(1.2);
    tapBeside();
    waitForNoDialog();
    EXPECT_EQ(quits, 3);
}

TEST_F(Gains, AreToldInUpToEightLinesAndExplained) {
    logIn();
    std::vector<data::anyreward> items;
    for (int id : {40401, 40102, 40103, 40104, 40201, 40301, 99999})
        items.push_back({.item_id = id, .num = 3});
    RewardMessage{.isAll = true, .isToPresentbox = true}.show(items);
    waitFor(ScreenName::TextMessageCommon);
    Label& lines = widget<Label>("Text_Detail");
    Vec2 room = lines.object().size();
    // Compares the height the text needs at this width with the height it has. The 0.1 allows for
    // rounding.
    EXPECT_GE(room.y + 0.1f, lines.preferredHeight(room.x));
    picture("eight_lines");
    pilot.play(3);
    EXPECT_TRUE(shows(ScreenName::TextMessageCommon)) << "nobody reads faster";
    waitForNoDialog();
    pilot.play(1);

    RewardMessage{}.show(std::vector{items[0]});
    waitFor(ScreenName::TextMessageCommon);
    // The first tap comes too early and the message stays. Half a second later the same tap ends
    // it.
    for (bool isSeen : {false, true}) {
        pilot.tapAt({60, 540});
        pilot.play(0.1);
        EXPECT_EQ(shows(ScreenName::TextMessageCommon), !isSeen) << "a tap ends what she has seen";
        pilot.play(0.4);
    }

    std::vector<int> answers;
    // Listens before the dialog opens, so that closing it is known to publish one answer, 0, and
    // not several.
    receive<DialogMultipurposeResultEvent>(
        bag, [&](const auto& answer) { answers.push_back(answer.selectButton); });
    open(ScreenName::ItemDetailCommon, ScreenItemDetailCommonParam{"1", "おにぎり", "塩むすび。"});
    pilot.tapAt({960, 540});
    waitForNoDialog();
    EXPECT_THAT(answers, ElementsAre(0));
    // Opened without a parameter, it has to show the item of the last opening.
    open(ScreenName::ItemDetailCommon);
    EXPECT_EQ(textOf("Text_Name"), "おにぎり");
}

TEST_F(Gains, OfHoursAwayAreGroupedByRarity) {
    become("before_boss");
    open(ScreenName::LeftedResult);
    // With no lives reported yet the dialog must open all the same and say 0/0.
    EXPECT_EQ(textOf("Text_WinLose"), "0/0");
    pilot.tap("Button_Close");

    // Six items from nine lives. The one with is_change_coin was sold, so it is shown apart and
    // its 450 must not appear as a count.
    const std::string nineLives = R"({"battle": {"pass": {"is_passed": 9, "log": {"all_gold": 12345,
        "item_count": [{"item_id": "20103", "num": 1}, {"item_id": "20203", "num": 2},
                       {"item_id": "20303", "num": 450, "is_change_coin": 1},
                       {"item_id": "20101", "num": 1}, {"item_id": "20104", "num": 1},
                       {"item_id": "30303", "num": 1}]}}}})";
    PoolFixture::reply(pool, nineLives);
    // The same gains are shown twice, because removing the screen isn't closing it. Nothing may be
    // lost or added in between.
    for (int showing = 0; showing < 2; ++showing) {
        open(ScreenName::LeftedResult);
        EXPECT_EQ(textOf("Text_GetMoney"), "12,345");
        for (auto [group, cells, kept] :
             {std::tuple("mGroup0", 3u, "3個"), {"mGroup1", 0u, "0個"}, {"mGroup2", 1u, "1個"}}) {
            EXPECT_EQ(icons(group), cells);
            EXPECT_EQ(textOf(text(group, "/mText_GetItem_Rare")), kept);
        }
        Object& sold = *pilot.find("objAutoSelled")->parent();
        EXPECT_FALSE(sold.findByName("text_count")->isActive()) << "its price is no count";
        if (showing) picture("idle_sold");
        screens.RemoveScreen(ScreenName::LeftedResult);  // so she hasn't closed it
    }
    open(ScreenName::LeftedResult);
    // The second reply arrives while the dialog is open and is added to the first: 12,345 twice is
    // 24,690. The same items join the cells they have, so the group still shows three.
    PoolFixture::reply(pool, nineLives);
    EXPECT_EQ(textOf("Text_GetMoney"), "24,690");
    EXPECT_EQ(icons("mGroup0"), 3u);

    addScreen<ScreenBase>("DialogAllEarned", R"(<Screen use="Window">
        <LeftedResultGetItemList id="list" size="900 300" cell="EarnedItem" columns="6" interval="140 140">
            <Image id="Img_nothingBG" style="inset" anchor="stretch"/>
        </LeftedResultGetItemList></Screen>)");
    open("DialogAllEarned");
    widget<LeftedResultGetItemList>("list").DataListUpdate();
    pilot.play(0.5);
    // Six different items, the sold one included, and not twelve after two replies.
    EXPECT_EQ(icons("list"), 6u);
    EXPECT_FALSE(shows("Img_nothingBG"));
    picture("all_earned");
}

TEST_F(Gains, OfAVsLiveShowHowTheRankHasMoved) {
    logIn();
    struct Case {
        int isWin, before, after;
        const char *arrow, *says;
    };
    // A lower number is the better rank: from 120 to 95 is a rise, from 95 to 101 a fall. An
    // unchanged 50 has a text of its own and no arrow.
    for (Case live : {Case{0, 120, 95, "image_RankUpArrow", "95位"},
                      {0, 95, 101, "image_RankDownArrow", "101位"},
                      {1, 50, 50, "", "(変動なし)"}}) {
        PoolFixture::reply(pool, text(R"({"pvp_logs": {"atk_pvps": {"pvp_point": 1240}, "is_win":)",
                                      live.isWin, R"(, "before_atk_pvp_rank":)", live.before,
                                      R"(, "new_atk_pvp_rank":)", live.after, "}}"));
        open(ScreenName::PvpRewardGet);
        EXPECT_EQ(shows("image_Win"), live.isWin == 1);
        EXPECT_THAT(textOf("text_RankAfter"), HasSubstr(live.says));
        // Both arrows are checked in each case. The empty name of the last case equals neither, so
        // both have to be hidden there.
        for (std::string arrow : {"image_RankUpArrow", "image_RankDownArrow"})
            EXPECT_EQ(shows(arrow), arrow == live.arrow) << live.says;
        picture(text("vs_", live.after));
        pilot.press(SDLK_ESCAPE);
        waitForNoDialog();
    }

    for (const char* id : {ScreenName::Quest, ScreenName::PvpTop})
        addScreen<ScreenBase>(id, "<Screen/>");
    screens.ChangeScreen(ScreenName::Quest);
    waitFor(ScreenName::Quest);
    // With the present box underneath, closing the result must lead back to it and leave the
    // screen as it is.
    open(ScreenName::Present);
    open(ScreenName::PvpRewardGet);
    pilot.tap("DialogVSLiveRewardGet/button_Close");
    waitFor(ScreenName::Present);  // which a change of the screen would have closed
    // Now nothing but the Quest screen lies below, and the same button changes to PvpTop.
    screens.RemoveScreen(ScreenName::Present);
    open(ScreenName::PvpRewardGet);
    pilot.tap("button_Close");
    waitFor(ScreenName::PvpTop);
}

}  // namespace

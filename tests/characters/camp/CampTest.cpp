#include "base/settings/TemporarilySaved.h"
#include "characters/camp/ScreenJinei.h"
#include "characters/celebration/Celebrations.h"
#include "engine/gfx/Texture.h"
#include "pool/PoolFixture.h"
#include "records/replies/CharacterRecords.h"
#include "server/core/Player.h"
#include "server/Methods.h"
#include "shell/dialogs/ClosableDialog.h"
#include "startup/HomeWorld.h"
#include "story/release/ArgumentScreenPerformanceReleaseParam.h"

using namespace game;
using testing::ElementsAre;

namespace {

// In place of both shows: notes whom it is about, and ends as it is told to.
struct Show : ClosableDialog {
    // Static because the screens create each Show themselves and the tests hold no pointer to it.
    // The values would carry over from test to test, so the fixture's constructor resets them.
    static inline std::vector<std::string> sSeen;
    static inline bool sAnswers = true;
    void OnEnabledScreen() override {
        // The type of the argument tells which of the two shows this one replaces. With sAnswers
        // off, both close without calling back, which the camp has to take as a failure.
        after(shown(), 0.3, [this] {
            EXPECT_FALSE(FadeManager::Instance().CheckMaskEnabled());
            if (const auto* release = argument<ArgumentScreenPerformanceReleaseParam>()) {
                sSeen.push_back(std::to_string(release->ItemID));
                if (sAnswers) release->OnSucceeded();
            } else if (const auto* rise = argument<ArgumentDialogVessamorLevelUpParam>()) {
                sSeen.push_back(text(rise->vessamorId, " from ", rise->beforeLevel));
                // Returns before close(), since moving on from this show is left to the callback.
                // A release, by contrast, calls back and is then closed here.
                if (sAnswers) return rise->onChangeNextScene();
            }
            close();
        });
    }
};

struct CampScreen : HomeWorld {
    CampScreen() {
        Show::sSeen.clear();
        Show::sAnswers = true;
        addScreen<Show>(ScreenName::PerformanceRelease, "<Screen/>");
        addScreen<Show>(ScreenName::DialogVessamorLevelUp, "<Screen/>");
    }
    // The tests change the sort settings, which are static and outlive the fixture, so they are
    // put back for whichever test comes next.
    ~CampScreen() override {
        TemporarilySaved::VessamorSortType = TYPE_ORDER_GETTIME;
        TemporarilySaved::SortOrder = SORT_ORDER_DESCENDING;
    }
    void enter(std::any mode = {}) {
        screens.ChangeScreen(ScreenName::Jinei, std::move(mode));
        settle();
    }
    // The camp counts as settled when it is in front without its mask and no level-up is pending.
    // The second played first gives a change just asked for time to begin; without it the
    // conditions might still hold from before.
    void settle() {
        auto answers = [&] {
            return shows("Button_UI_Hensei") && isInFront(ScreenName::Jinei) &&
                   !shows("mScreenMaskObject") && !pool.isVessamorLevelUp();
        };
        pilot.play(1);
        waitFor("a camp that answers", answers);
    }
    void failNext(const char* method) { server->next("ok", method); }
    void acceptFailure() { pilot.tap("DialogNetworkError/button_Type1_OK"); }

    ScreenJinei& camp() { return *screens.GetScreen<ScreenJinei>(ScreenName::Jinei); }
    VessamorBaseObjectsList& pager() { return *camp().object().find<VessamorBaseObjectsList>(); }
    std::string label(const std::string& name) { return pilot.find(name)->find<Label>()->text(); }
    // A reference into the pool, so it follows each turn of the pages; copy it to keep an earlier
    // selection.
    const std::string& selected() { return pool.SelectedJineiVessamorId; }
    int64_t power() { return pool.getVessamorTotalStatus(selected())->totalPower; }
};

TEST_F(CampScreen, HasItsBackdropInItsFirstFrame) {
    become("growing");
    Ui::get().isWatched = true;
    screens.ChangeScreen(ScreenName::Jinei);
    pilot.waitFor("the camp", [&] { return shows(ScreenName::Jinei); });
    Ui::get().isWatched = false;
    // Checked before settle(), because any time played would give a texture that comes late the
    // chance to arrive. Its size must already be that of the sprite.
    const Sprite& backdrop = *camp().object().find<Image>()->sprite;
    EXPECT_EQ(backdrop.texture->size(), backdrop.size);
    settle();
}

TEST_F(CampScreen, OpensOnTheCentreAndNeverRestsBetweenPages) {
    become("growing");
    enter();
    EXPECT_EQ(label("Text_Status_Name"), "花園 ひなた");
    // The two labels are joined: "2" and "/3" make "2/3".
    EXPECT_EQ(label("Text_EquipedJewelNum") + label("Text_JewelSlotNum"), "2/3");

    // From the first page, going back leads round to the last one, a10025. The long drag that
    // follows leads forward again to a10001.
    pilot.tap("mButtonChangePrev");  // round the end
    pilot.play(0.2);
    EXPECT_TRUE(shows("mScreenMaskObject"));
    settle();
    EXPECT_EQ(selected(), "a10025");
    pilot.dragFrom({1400, 560}, {-500, 0}, 0.3);  // over her town, which is a button
    settle();
    EXPECT_EQ(selected(), "a10001");
    // 100 units in 2 seconds are neither far nor fast enough to turn the page, so it has to spring
    // back to the same girl.
    pilot.dragFrom({800, 500}, {-100, 0}, 2);  // too short, and too slow to glide
    settle();
    EXPECT_EQ(selected(), "a10001");
    EXPECT_TRUE(shows("Button_Ikusei"));
    for (const char* turned : {"a10025", "a10009", "a10006"}) {  // as soon as she stands
        // Each turn is asked for 0.5 seconds after the last press, without settle(), so the pager
        // has to take the next press as soon as the page stands.
        pilot.hold("mButtonChangePrev", 0.1);
        pilot.play(0.5);
        EXPECT_EQ(selected(), turned);
    }
    settle();

    auto faces = pager().object().findAll<LivingVessamor>();
    auto blinks = [](const LivingVessamor* girl) {
        return girl->blinking->image().sprite != nullptr;
    };
    // Of all the girls that the pager holds, only one may have a blinking image; they must also
    // all stand at the same x within their pages.
    EXPECT_EQ(std::ranges::count_if(faces, blinks), 1) << "her neighbours' faces aren't kept";
    for (const LivingVessamor* girl : faces) {
        EXPECT_EQ(girl->object().layout.position.x, faces[0]->object().layout.position.x);
    }
}

TEST_F(CampScreen, ReleasesComeFirstThenLevelUps) {
    become("newcomers");
    screens.ChangeScreen(ScreenName::Jinei);
    waitFor(ScreenName::PerformanceRelease);
    EXPECT_FALSE(camp().AllowsInstantAdv());
    // Two releases and two level-ups make four. The releases come first, and until all is over the
    // camp must not allow an instant adv.
    waitFor("all shows", [] { return Show::sSeen.size() == 4; });
    settle();
    EXPECT_THAT(Show::sSeen, ElementsAre("11007", "11008", "a10004 from 19", "a10003 from 27"));
    EXPECT_TRUE(camp().AllowsInstantAdv());
    EXPECT_EQ(pool.getAgentrecData(10003)->level, 30);
    EXPECT_TRUE(shows("mHenseiButtonDecoObject"));
}

TEST_F(CampScreen, AShowThatGoesWithoutAWordHasFailed) {
    Show::sAnswers = false;
    become("newcomers");
    screens.ChangeScreen(ScreenName::Jinei);
    // Only three shows come here: the failed release 11007 keeps 11008 from being shown, while
    // both level-ups still follow.
    waitFor("all shows", [] { return Show::sSeen.size() == 3; });
    settle();
    EXPECT_THAT(Show::sSeen, ElementsAre("11007", "a10004 from 19", "a10003 from 27"));
    EXPECT_FALSE(camp().AllowsInstantAdv());
    EXPECT_EQ(textOf("Text_JewelSlotNum"), "/3");
    // Raising vip_level to 2 adds a jewel slot, from 3 to 4. The label has to follow although the
    // releases failed.
    PoolFixture::reply(pool, R"({"pc": {"vip_level": 2}})");
    pilot.play(0.1);
    EXPECT_EQ(textOf("Text_JewelSlotNum"), "/4") << "news comes all the same";
}

TEST_F(CampScreen, WithoutItsListItLeadsHomeAndNewLevelsMayWaitForTheNextVisit) {
    become("newcomers");
    addScreen<ScreenBase>(ScreenName::CityHome, "<Screen/>");
    // Without agent/inventry the camp has nothing to show, so accepting the error leads back to
    // the home screen.
    failNext("agent/inventry");
    screens.ChangeScreen(ScreenName::Jinei);
    acceptFailure();
    waitFor(ScreenName::CityHome);

    // A failed level update is milder: the camp stays open, and the new levels stay pending for a
    // later visit.
    failNext("agent/level_update");
    screens.ChangeScreen(ScreenName::Jinei);
    waitFor("the levels", [&] { return timesAsked("agent/level_update") == 1; });
    pilot.play(2);
    EXPECT_TRUE(isInFront(ScreenName::Jinei));
    EXPECT_TRUE(pool.isVessamorLevelUp());
    screens.ChangeScreen(ScreenName::CityHome);
    waitFor(ScreenName::CityHome);

    // This request gets no answer at all. The mask must still be gone after 2.5 seconds, so that
    // the player can leave.
    server->next("never", "agent/level_update");
    screens.ChangeScreen(ScreenName::Jinei);
    waitFor("the levels", [&] { return timesAsked("agent/level_update") == 2; });
    pilot.play(2.5);
    EXPECT_FALSE(fades.CheckMaskEnabled());
    screens.ChangeScreen(ScreenName::CityHome);
    waitFor(ScreenName::CityHome);
    // Plays past the network's rest before the last visit. enter() then also proves that the
    // levels arrived, since settle() waits until none is pending.
    pilot.play(NetworkManager::kRest + 10);
    enter();
}

// One of the two girls is trained meanwhile, which celebrates her.
TEST_F(CampScreen, NewLevelsWhoseAnswerWasLostAreCelebratedOnceAtTheNextVisit) {
    become("newcomers");
    addScreen<ScreenBase>(ScreenName::CityHome, "<Screen/>");
    // Gives her three of item 40401 with the next call, so that there is something to train with
    // later on.
    server->addToNext([](world::Call& call) { call.player.give(40401, 3, call.now); });
    // The server raises the levels, but its answer doesn't reach the client, so only the two
    // releases are shown on this visit.
    server->next("lost", "agent/level_update");
    // Chosen before the camp opens, so that the training further down is for a10004, one of the
    // two girls with a new level.
    pool.SelectedJineiVessamorId = "a10004";
    screens.ChangeScreen(ScreenName::Jinei);
    waitFor("the levels", [&] { return timesAsked("agent/level_update") == 1; });
    pilot.play(3);
    EXPECT_THAT(Show::sSeen, ElementsAre("11007", "11008"));
    pilot.tap("Button_Ikusei");
    pilot.play(1);
    pilot.hold("mItemIcon", 3);
    pilot.tap("mButtonExecution");
    waitFor("the training's show", [] { return Show::sSeen.size() == 3; });
    pilot.play(2);
    screens.RemoveScreen(ScreenName::DialogVessamorIkuseiExecution);
    screens.ChangeScreen(ScreenName::CityHome);
    waitFor(ScreenName::CityHome);

    // Cleared so that the checks see the second visit alone. a10003 is still owed her show; a10004
    // had hers with the training and must not get another.
    Show::sSeen.clear();
    enter();
    pilot.play(5);
    EXPECT_THAT(Show::sSeen, testing::Contains("a10003 from 27"));
    EXPECT_THAT(Show::sSeen, Not(testing::Contains(testing::StartsWith("a10004"))));
    EXPECT_TRUE(pool.rising.empty());
}

TEST_F(CampScreen, AutomaticChoicesStayOnlyIfTheServerAgrees) {
    become("growing");
    struct Case {
        JINEI_MODE mode;
        const char *button, *method;
    };
    for (auto [mode, button, method] : {Case{MODE_SISETU, "Button_AutoEquip", "agent/attach_all"},
                                        Case{MODE_JEWEL, "Button_AutoJewel", "jewel/attachbulk"}}) {
        SCOPED_TRACE(method);
        // Leaves the camp first, so that the second case opens it anew in its own mode rather than
        // staying in the first one's.
        screens.ChangeScreen(ScreenName::Initialize);
        waitFor(ScreenName::Initialize);
        enter(mode);
        auto stock = [&] { return std::pair(pool.getSoukoEquipCount(), pool.getSoukoJewelAll()); };
        auto stockBefore = stock();
        int64_t before = power();

        // After a refusal both the girl's power and the store must be as before, so a choice made
        // ahead of the answer has to be undone in full.
        failNext(method);
        pilot.tap(button);
        pilot.tap("button_Type4_Yes");
        acceptFailure();
        settle();
        EXPECT_EQ(power(), before);
        EXPECT_EQ(stock(), stockBefore);

        pilot.tap(button);
        // Called directly, since the question covers the button. The pages must turn back to the
        // same girl, or the rise would be reckoned for another one.
        camp().OnClickedNextButton();  // behind the question, from which it turns back
        pilot.play(0.7);
        pilot.tap("button_Type4_Yes");
        waitFor("the rise", [&] { return shows("mListChangeVessamorStatusAnim0"); });
        int64_t after = power();
        EXPECT_GT(after, before);
        EXPECT_EQ(label("mListChangeVessamorStatusAnim0"), "+" + withCommas(after - before));
        EXPECT_EQ(label("Text_Status_TotalPower"), withCommas(after));
        // A copy, because selected() refers into the pool and logging in may change it. The power
        // found after the login shows what the server really kept.
        std::string girl = selected();
        logIn();
        EXPECT_EQ(pool.getVessamorTotalStatus(girl)->totalPower, after);
    }
}

TEST_F(CampScreen, ABuildingChosenByHandShowsOnThePageAndThePanel) {
    become("growing");
    enter(MODE_SISETU);
    int64_t before = power();
    pilot.tapAt({960 + 240, 540 - 290});  // the nearest plot, which is empty
    pilot.tap("DialogSelectBuilding/mListScript/mButtonEquip");
    waitFor("the rise", [&] { return shows("mListChangeVessamorStatusAnim0"); });
    EXPECT_EQ(label("mListChangeVessamorStatusAnim0"), "+" + withCommas(power() - before));
    EXPECT_EQ(label("Text_Status_TotalPower"), withCommas(power()));
    // The pager also holds pages of other girls, so only the one whose index is that of the
    // selected girl is checked for a picture on the plot.
    for (auto* page : pager().Cells()) {
        if (page->DataIndex != pager().indexOf(selected())) continue;
        Object* plot = page->object().findByName("mEquipBuildingList8");
        EXPECT_NE(plot->find<PictureSlot>()->path(), "");
    }
    settle();
}

TEST_F(CampScreen, WhatALiveBringsMeanwhileCountsAtOnce) {
    become("growing");
    enter(MODE_SISETU);
    pilot.tap("Button_AutoEquip");
    pilot.tap("button_Type4_Yes");
    settle();
    // After the automatic choice nothing better is left in the store, so the button can't be
    // tapped until a new building arrives.
    EXPECT_FALSE(canTap("Button_AutoEquip"));
    // Feeds the reply straight into the pool, as news from elsewhere would come in. The open
    // screen must take it up within 0.1 seconds, without being entered again.
    PoolFixture::reply(
        pool, R"({"equips_modified": [{"equip_id": "new", "data_id": 20105, "attach_to": [""]}]})");
    pilot.play(0.1);
    EXPECT_TRUE(canTap("Button_AutoEquip"));

    pilot.tap("Button_Vessamor");
    EXPECT_FALSE(shows("mIkuseiButtonDecoObject"));
    auto& girl = *pool.getAgentrecData(10001);  // as far as the mayor's rank lets her
    // Puts the mayor one level above the girl, which makes room for training. The heart pieces and
    // the extra jewel slot come in the same reply and must show too.
    PoolFixture::reply(pool, text(R"({"items_modified": [{"item_id": "11001", "num": 345}],
                                      "pc": {"level": )",
                                  girl.level + 1, R"(, "vip_level": 2}})"));
    pilot.play(0.1);
    EXPECT_TRUE(shows("mIkuseiButtonDecoObject"));
    EXPECT_EQ(textOf("Text_PieceOfHeartNum"), "345");
    EXPECT_EQ(textOf("Text_JewelSlotNum"), "/4");
    // Sets her exp one point past the first sumexp of the level after hers, while her level stays
    // as it was. The dialog must then show the green mask and not the note.
    girl.exp = pool.getSDExpLevel(girl.level + 1)->sumexp[0] + 1;
    pilot.tap("Button_Ikusei");
    waitFor(ScreenName::DialogVessamorIkuseiExecution);
    EXPECT_FALSE(shows("mNoteIkuseiJougenObject"));
    EXPECT_TRUE(shows("rectTransformMaskGreen"));
}

TEST_F(CampScreen, EachOfHerJewelsIsMarkedAsSoonAsThereIsABetterOne) {
    become("growing");
    enter(MODE_JEWEL);
    // Counts the marks that are active on all pages the pager holds, so the one new jewel must add
    // exactly one mark and not one on every page.
    auto countMarks = [&] {
        return std::ranges::count_if(pager().object().findAll<Image>(), [](const Image* image) {
            return image->object().name == "mMarkerObject" && image->isActive();
        });
    };
    auto before = countMarks();
    EXPECT_GT(before, 0);
    PoolFixture::reply(pool, R"({"items_modified": [{"item_id": "70704", "num": 1}]})");
    pilot.play(0.1);
    EXPECT_EQ(countMarks(), before + 1);
}

TEST_F(CampScreen, SheIsFoundInThePagersOwnOrder) {
    become("growing");
    TemporarilySaved::VessamorSortType = TYPE_ORDER_LEVEL;
    enter();
    // Written past the replies, so the pool has to be told by hand that it changed. The pages keep
    // the order they were given on entering, and a10006 has to be found by that order, not by her
    // new place.
    pool.getAgentrecData(10006)->level = 31;  // from the last place to the first
    pool.poolChanged();
    camp().OnChangeSelectChara("a10006");
    settle();
    EXPECT_EQ(selected(), "a10006");
}

TEST_F(CampScreen, TheListOfGirlsTurnsAndSortsThePages) {
    become("growing");
    enter();
    pilot.tap("Button_UI_Kirikae");
    for (const char* button :
         {"mButtonSortCategory", "mButtonOrders0", "mButtonDecide", "mButtonDescendingOrder"}) {
        pilot.tap(button);
    }
    // Sorting puts a10006 on the first page but must not change who is selected; only the tap on
    // her entry in the list does that.
    EXPECT_EQ(pager().GetCellData().front().mAgentId, "a10006");
    EXPECT_EQ(pager().GetSelectedAgentId(), "a10001");
    pilot.tap("mCharaSelectScript/mCustomButton");
    pilot.play(0.5);
    EXPECT_EQ(selected(), "a10006");
    pilot.tap("DialogVessamorKirikae/mButtonClose");
    settle();
}

TEST_F(CampScreen, HiddenInMidFadeItComesBackWhole) {
    become("growing");
    enter();
    // Starts a turn and then hides the camp 0.1 seconds into its fade. The three calls below are
    // the ones for leaving and coming back, in that order; an alpha left from the broken fade
    // would keep the pages half transparent.
    camp().OnChangeSelectChara("a10003");
    pilot.play(0.1);
    camp().DisposeDisposable();
    camp().OnDisableScreen();
    camp().OnEnabledScreen();
    settle();
    EXPECT_EQ(pager().object().get<CanvasGroup>()->alpha, 1);
}

TEST_F(CampScreen, ANewPlayerHasNoJewelsAndItsButtonsLieWhereTheTutorialPoints) {
    enter();
    auto at = [&](float x, float y) { return Vec2{960 + x, 540 + y}; };
    // Asks what a touch at that point would hit, so a button that lies there but is covered by
    // something else fails as well. For example, (785, 447) from the centre is (1745, 987).
    auto lies = [&](const char* name, float x, float y) {
        return Ui::get().touches.targetAt(at(x, y))->object().isWithin(*pilot.find(name));
    };
    EXPECT_TRUE(lies("Button_UI_Hensei", 785, 447));
    EXPECT_TRUE(lies("Button_Home", -890, 475));
    // The cover takes the tap, so the jewel mode doesn't open. At level 7 it goes away by itself,
    // without the camp being entered again.
    pilot.tap("mJewelNotReleasedObject");
    EXPECT_FALSE(shows("Button_AutoJewel"));
    PoolFixture::reply(pool, R"({"pc": {"level": 7}})");
    pilot.play(0.1);
    EXPECT_FALSE(shows("mJewelNotReleasedObject"));

    pilot.tap("Button_Buildings");
    pilot.play(0.1);
    Object& slot = Ui::get().touches.targetAt(at(600, -34))->object();
    EXPECT_EQ(slot.parent()->name, "mEquipButtonList2");
    EXPECT_FALSE(shows("mEquipButtonList4"));
}

TEST_F(CampScreen, TheModeAnimationsEndWhereAPageRests) {
    // A bare page with just the two boxes that the animations move, so that their end state can be
    // read without the camp. Each must be done within 0.4 seconds and leave the town where a
    // resting page has it.
    addScreen<ScreenBase>("Page", R"(<Screen><Box id="girl"/><Box id="town"/>
        <RoomCharaToEquipAnimation chara="girl" equip="town"/>
        <RoomEquipToCharaAnimation chara="girl" equip="town"/></Screen>)");
    screens.AddDialog("Page");
    waitFor("Page");
    Object &page = *pilot.find("Page"), &town = *pilot.find("town");
    start(bag, page.find<RoomCharaToEquipAnimation>()->Play());
    pilot.play(0.4);
    EXPECT_FALSE(shows("girl"));
    EXPECT_EQ(town.layout.position, (Vec2{240, 10}));
    start(bag, page.find<RoomEquipToCharaAnimation>()->Play());
    pilot.play(0.4);
    EXPECT_TRUE(shows("girl"));
    EXPECT_FLOAT_EQ(town.scale.x, 0.7f);
}

TEST_F(CampScreen, TheServerTakesOnlyAGirlOfHersAsFavouriteAndLeavesLandmarks) {
    become("growing");
    EXPECT_TRUE(result(call(NetworkManager::callSetFavorite, "a10003")));
    // Runs a call that is expected to fail: the error has to be accepted before the run can end,
    // and the result is true if no reply came back.
    auto refused = [&](Routine<Reply> asking) {
        auto run = start(bag, std::move(asking));
        acceptFailure();
        waitFor("the answer", [&] { return run->isDone(); });
        return !run->result().value();
    };
    EXPECT_TRUE(refused(call(NetworkManager::callSetFavorite, "a10030")));
    EXPECT_TRUE(
        refused(call(NetworkManager::callAutoEauip, "a10001", std::vector<std::string>(9))));
    // Logging in again fetches what the server holds: the accepted favourite 10003, untouched by
    // the refused one.
    logIn();
    EXPECT_EQ(pool.getFavoriteVessamorDataID(), 10003);
}

// With the true shows, which a player only taps through.
struct CampArrival : HomeWorld {
    // Returns the girl's name if the level-up dialog exists, the item's id if a release is in
    // front, and otherwise an empty string, which the caller skips.
    std::string aboutWhom(const std::string& show) {
        if (Object* name = pilot.find("DialogVessamorLevelUp/mTextVessamorName"))
            return name->get<Label>()->text();
        if (show != ScreenName::PerformanceRelease) return "";
        const std::any& argument = screens.GetScreenBase(show)->Argument;
        return text(std::any_cast<ArgumentScreenPerformanceReleaseParam>(argument).ItemID);
    }
};

TEST_F(CampArrival, TwoGirlsComeToTownAndTwoRiseBeforeItAnswers) {
    server->play("newcomers");
    logIn();
    screens.ChangeScreen(ScreenName::Jinei);
    std::vector<std::string> seen;
    // The 600 rounds are a limit, so that a show that never ends fails the checks below instead of
    // hanging the test.
    for (int taps = 0; taps < 600; ++taps) {
        std::string front = screens.CurrentFrontmostScreenId();
        std::string who = aboutWhom(front);
        // The same show is met in many rounds, so each name is noted only once, in the order of
        // first sight.
        if (!who.empty() && std::ranges::count(seen, who) == 0) seen.push_back(who);
        if (seen.size() == 4 && isInFront(ScreenName::Jinei)) break;
        // Taps only while something else is in front; a tap on the camp itself could open one of
        // its own windows.
        if (front != ScreenName::Jinei) pilot.tapAt({960, 540});
        pilot.play(0.3);
    }
    EXPECT_THAT(seen, ElementsAre("11007", "11008", "栞 ふみ", "時任 すずめ"));
    EXPECT_TRUE(pool.getAgentrecData(10007) && pool.getAgentrecData(10008));
    EXPECT_TRUE(screens.IsPlayableInstantAdv());
    pilot.tap("Button_Sisetu");
    EXPECT_TRUE(shows("Button_AutoEquip"));
    EXPECT_THAT(complaints, testing::IsEmpty());
}

}  // namespace

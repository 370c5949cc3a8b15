/*
 * Plays the home screen the way a player would, with taps, drags and the back key, and then looks
 * at what shows on the screen. News reaches it as server replies fed straight into the pool, and
 * time moves by playing frames, by skipping the clock or by shifting the server's. The tests start
 * from a world already logged in with the bonuses put aside; those about pop-ups bring them back
 * through addPassing before they set the scene. A second suite paints the town and the menu in
 * windows of several shapes and measures how much of the rim the pictures cover.
 */
#include <SDL_keycode.h>

#include "battle_view/results/ScreenLevelUp.h"
#include "characters/widgets/TapVoiceSoundPlayObject.h"
#include "common/dialogs/HomeViewUpdateEvent.h"
#include "engine/gfx/RenderTarget.h"
#include "pool/PoolFixture.h"
#include "records/master/MasterData.h"
#include "records/replies/RaidRecords.h"
#include "shell/web/DialogCommonWebView.h"
#include "shell/web/WebView.h"
#include "shell/widgets/CustomToggle.h"
#include "startup/home/HomeRotationBannerScript.h"
#include "startup/home/HomeToBattleScript.h"
#include "startup/home/ScreenCityHome.h"
#include "startup/HomeWorld.h"
#include "startup/menu/ScreenFooter.h"

using namespace game;
using namespace std::chrono_literals;
using testing::ElementsAre;

// Runs the tests in the default window of 1920 by 1080. HomeShapes builds its own world instead,
// since it needs other sizes.
struct Home : HomeWorld {
    using HomeWorld::HomeWorld;

    // A dialog that notes when it comes, and goes away by itself.
    struct Passing : ScreenBase {
        // Static, because the dialogs are removed while the test still has to read the list. It
        // therefore outlives a test too, and addPassing empties it.
        static inline std::vector<std::string> sSeen;
        void OnEnabledScreen() override {
            // Asked at the moment the dialog comes, so that the list tells not just the order but
            // also which dialogs lie on the white fade.
            bool isWhite = FadeManager::Instance().CheckWhiteFadeOutEnable();
            sSeen.push_back(ScreenID + (isWhite ? " on white" : ""));
            if (ScreenID == ScreenName::LeftedResult)
                DataPoolManager::GetInstance().resetLeftedResult();
            // The ID is copied into the lambda, which runs half a second later and so needs
            // nothing of the dialog itself.
            after(shown(), 0.5, [id = ScreenID] { ScreenManager::Instance().RemoveScreen(id); });
        }
    };
    // Call this before the scene is set, since the bonuses must lie in the pool by the time home
    // looks for them. The order of the IDs means nothing here; the order of appearance is home's
    // own choice.
    void addPassing(std::initializer_list<const char*> ids) {
        Passing::sSeen.clear();
        bringBonuses();
        for (const char* id : ids) addScreen<Passing>(id, "<Screen/>");
    }
    // The lit toggle's index, which the tests compare with the menus of FooterEvent. The footer
    // has to exist already, as the pointers are used unchecked.
    int litMenu() {
        return screens.GetScreenBase(ScreenName::Footer)
            ->object()
            .find<CustomToggleGroup>()
            ->GetToggleOn();
    }
    // The name must lead to an object that exists and carries a Label.
    std::string shownText(const char* name) { return pilot.find(name)->find<Label>()->text(); }
};

// Goes from a young player with locked buttons to one of level 30 for whom they are open, then
// lets a raid come and run out, all without leaving the screen.
TEST_F(Home, ShowsWhatIsNewAndWhatIsLocked) {
    enterTown();
    EXPECT_TRUE(shows("ScreenCityHome/Btn_PvpOff"));
    EXPECT_TRUE(shows("ScreenCityHome/Btn_GuildOff"));
    EXPECT_FALSE(shows("ScreenCityHome/Img_Marker_Present"));
    EXPECT_EQ(shownText("ScreenCityHome/text_ReleaseCondition_Pvp"), "市長ランク10で開放");
    EXPECT_TRUE(shows("ScreenCityHome/Btn_DailyMission")) << "the day's missions are to be done";
    // The end of a live
    PoolFixture::reply(pool, R"({"pc": {"notify_dots": [11]}})");
    // No event is published here: the marker has to follow the pool by itself within a few frames.
    pilot.play(0.2);
    EXPECT_TRUE(shows("ScreenCityHome/Img_Marker_Present"));

    // Twelve pieces of equipment with IDs from w0 to w11. The comma goes before each piece but the
    // first, so that the list stays valid JSON.
    std::string equips;
    for (int i = 0; i < 12; ++i) {
        equips += text(i ? "," : "", R"({"equip_id": "w)", i,
                       R"(", "data_id": 20101, "attach_to": [""]})");
    }
    PoolFixture::reply(pool,
                       R"({"pc": {"level": 30, "name": "はなこ", "notify_dots": [1, 4, 9, 11, 12]},
        "openevents": {"raid": {"ID": 1}, "thanks": null},
        "mission_progress": [{"data_id": 1099, "state": 0}], "equips": [)" +
                           equips + "]}");
    // Unlike the marker above, the buttons and the name are given this event after the reply, and
    // then a good second to change.
    publish(HomeViewUpdateEvent());
    pilot.play(1.2);
    picture("busy");
    for (const char* name :
         {"Btn_PvpOn", "Btn_GuildOn", "Btn_RaidOn", "Btn_DailyMission", "Img_Marker_Present",
          "Img_Marker_Gacha", "Img_Marker_Mission", "Img_Marker_Pvp", "Img_Marker_Guild"}) {
        // The same names are looked for in one go, and the failing one is printed, as the line
        // number alone would not tell it.
        EXPECT_TRUE(shows(text("ScreenCityHome/", name))) << name;
    }
    EXPECT_FALSE(shows("ScreenCityHome/Btn_PvpOff"));
    EXPECT_EQ(shownText("ScreenCityHome/text_PlayerName"), "はなこ");

    // A live has found a raid, and the next one ends.
    EXPECT_FALSE(shows("ScreenCityHome/Img_Marker_Raid"));
    // The raid ends 60 seconds from the pool's present time. Skipping one minute brings the clock
    // to that end, and the 1.5 seconds played afterwards give the screen time to notice and put
    // the marker out.
    data::raidrec raid{.raid_id = "r1"};
    raid.end_time = static_cast<int32_t>(pool.getNowUnixTime() + 60);
    pool.addFoundRaid({.raid = raid, .live = data::raid_live{.attack_left_num = 3}});
    pilot.play(0.2);
    EXPECT_TRUE(shows("ScreenCityHome/Img_Marker_Raid"));
    lockstep.skip(1min);
    pilot.play(1.5);
    EXPECT_FALSE(shows("ScreenCityHome/Img_Marker_Raid")) << "it is over";
}

// Which voices answer a touch depends on the player's level and on open events, so the list is
// read twice: before and after a reply that brings level 20 and a raid.
TEST_F(Home, HasAFavouriteWhoAnswers) {
    // January the first of 2025, long before any raid
    server->setClock(1735689600);
    enterTown();
    auto& touch = *pilot.find("ScreenCityHome/mVessamorTapVoice")->get<TapVoiceSoundPlayObject>();
    EXPECT_THAT(touch.voices(), ElementsAre(8, 9, 10, 11, 56));

    Image& laugh = *pilot.find("ScreenCityHome/pleased")->get<Image>();
    // Her faces are loaded in the background. A tap before the sprite is there would prove nothing
    // about the laugh.
    waitFor("her faces", [&] { return laugh.sprite != nullptr; });
    EXPECT_FALSE(laugh.isEnabled());
    pilot.tap("ScreenCityHome/mVessamorTapVoice");
    pilot.play(0.2);
    EXPECT_TRUE(laugh.isEnabled());
    picture("pleased");
    pilot.play(3);
    EXPECT_FALSE(laugh.isEnabled());

    // While she is hidden, as on each arrival, no face of hers flashes up.
    Image& blink = *pilot.find("ScreenCityHome/blinking")->get<Image>();
    pilot.find("ScreenCityHome/mVessamorImage")->setActive(false);
    bool hasBlinked = false;
    // 300 steps of a thirtieth of a second make ten seconds. The state is gathered after every
    // single step, as a blink could come and go between two later looks.
    for (int i = 0; i < 300; ++i) pilot.play(1 / 30.0), hasBlinked |= blink.isEnabled();
    EXPECT_FALSE(hasBlinked);

    PoolFixture::reply(pool, R"({"pc": {"level": 20, "notify_dots": [11]},
                                 "openevents": {"raid": {"ID": 1}, "thanks": null}})");
    // The same object as before is asked, without a new arrival: voices 5, 6, 12, 13 and 14 have
    // joined the five that were there.
    EXPECT_THAT(touch.voices(), ElementsAre(5, 6, 8, 9, 10, 11, 12, 13, 14, 56));
}

// Follows the whole chain of an arrival, from the bonuses on white through the rank-up to the page
// of news and the result, and then checks that coming back from a menu doesn't start it again.
TEST_F(Home, LetsPopUpsPassByOneAfterAnother) {
    addPassing({"ScreenLoginBonus", "ScreenStartDashLoginBonus", "DialogLeftedResult",
                "DialogCommonWebview"});
    server->shiftClock(std::chrono::hours(2));  // of battles, which raise her rank
    SceneManager::Instance().SetScene(SceneName::MAIN);
    waitFor("the rank-up", [&] { return isInFront(ScreenName::LevelUp); });
    // By a live that ends meanwhile
    PoolFixture::reply(pool, R"({"pc": {"level": 30},
                                 "openevents": {"raid": {"ID": 1}, "thanks": null}})");
    // Closed by the test, as a player would by reading it. The reply has to come before this,
    // while the rank-up still covers home, so that the raid button below shows that home took in
    // news that came meanwhile.
    ScreenLevelUp::removeScreenLevelUp();
    waitFor("home", [&] { return hasArrived(); });
    EXPECT_TRUE(shows("ScreenCityHome/Btn_RaidOn"));
    EXPECT_THAT(Passing::sSeen,
                ElementsAre("ScreenStartDashLoginBonus on white", "ScreenLoginBonus on white",
                            "DialogCommonWebview", "DialogLeftedResult"));
    EXPECT_FALSE(shows("ScreenCityHome/Img_Marker_Notice"));  // it has just been read

    // Emptied, so that a pop-up shown a second time on the way back from the menu would stand
    // alone in the list.
    Passing::sSeen.clear();
    screens.ChangeScreen(ScreenName::Etc);
    waitFor("the menu", [&] { return isInFront(ScreenName::Etc); });
    pilot.press('\033');
    waitFor("home", [&] { return hasArrived(); });
    EXPECT_THAT(Passing::sSeen, ElementsAre());
}

// Looks at home in the moment when a bonus lies over it and the markers must still be dark.
TEST_F(Home, LightsNoMarkerBeforeItKnowsOfNews) {
    addPassing({"ScreenLoginBonus", "ScreenStartDashLoginBonus", "DialogCommonWebview"});
    SceneManager::Instance().SetScene(SceneName::MAIN);
    waitFor("the bonus", [&] { return !Passing::sSeen.empty(); });
    // Guards the loop below: were home not there yet, no marker would show either, and the test
    // would pass without having seen anything.
    ASSERT_TRUE(shows("ScreenCityHome/Btn_Present"));
    for (const char* marker : {"Notice", "Present", "Gacha", "Mission", "Shop"}) {
        EXPECT_FALSE(shows(text("ScreenCityHome/Img_Marker_", marker))) << marker;
    }
    waitFor("home", [&] { return hasArrived(); });
    // Neither form of this button may show, the open one nor the locked one.
    EXPECT_FALSE(shows("ScreenCityHome/Btn_GvgOn") || shows("ScreenCityHome/Btn_GvgOff"));
}

TEST_F(Home, AsksAgainForATownThatDidNotCome) {
    // The lambda holds its own share of the flag, so the flag lives as long as the resources keep
    // the lambda, even beyond this test. It is atomic in case pictures are read on another thread.
    auto isDamaged = std::make_shared<std::atomic<bool>>(true);
    App::get().resources.add([isDamaged](const std::string& path) -> std::optional<std::string> {
        // One town picture is answered with bytes that are no picture, which fails in decoding and
        // not in finding. For other paths the lambda has nothing to offer.
        if (*isDamaged && path.find("20_0001_0001") != path.npos) return "no picture";
        return std::nullopt;
    });
    enterTown();
    PictureSlot& town = *pilot.find("ScreenCityHome/mTown")->get<PictureSlot>();
    // A slot that has stopped loading and has no sprite is one that failed. Without the wait, the
    // missing sprite could just mean that the picture is still under way.
    waitFor("the failure", [&] { return !town.isLoading(); });
    ASSERT_FALSE(town.image().sprite);

    *isDamaged = false;
    // The flag is lifted before she leaves, so it is the next arrival that has to ask for the
    // picture anew; nothing else here prompts it.
    screens.ChangeScreen(ScreenName::Etc);
    waitFor("the menu", [&] { return isInFront(ScreenName::Etc); });
    pilot.press('\033');
    waitFor("the town", [&] { return hasArrived() && town.image().sprite; });
}

TEST_F(Home, LeadsToTheTitleOnlyWhenTheBackKeyMeansIt) {
    enterTown();
    // The first press closes what lies in front, and the second follows in the very frame in which
    // home has arrived, as from a finger that hit the key twice. A second later home must still be
    // there.
    auto pressTwice = [&](const char* first) {
        waitFor(first, [&] { return isInFront(first); });
        pilot.play(1);
        pilot.press(SDLK_ESCAPE);
        waitFor("home", [&] { return hasArrived(); });
        pilot.press(SDLK_ESCAPE);
        pilot.play(1);
        EXPECT_TRUE(hasArrived()) << first;
    };
    screens.AddDialog(ScreenName::Present);
    pressTwice(ScreenName::Present);
    screens.ChangeScreen(ScreenName::Mission);
    pressTwice(ScreenName::Mission);
    // By now home has stood in front for a second, so this press is taken as meant and leads to
    // the title.
    pilot.press(SDLK_ESCAPE);
    waitFor("the title", [&] { return isInFront(ScreenName::Initialize); });
}

TEST_F(Home, LinksOnlyToPagesAndMail) {
    std::vector<std::string> opened;
    // Stands in for starting a program on the desktop and notes the last word of the command,
    // which is the address. Returning true counts as a successful start.
    ShellFixture::game.services.desktop.start = [&](const auto& command) {
        opened.push_back(command.back());
        return true;
    };
    // The list holds near misses as well: a scheme that merely begins like a permitted one, a bare
    // path and an empty text. None of them may reach the desktop.
    for (const char* url : {"https://a.jp/", "file:///etc/passwd", "/bin/sh", "httpx://a.jp/", "",
                            "mailto:a@b.jp", "http://a.jp/"}) {
        ScreenCityHome::Link(url);
    }
    EXPECT_THAT(opened, ElementsAre("https://a.jp/", "mailto:a@b.jp", "http://a.jp/"));

    // Returns 0, which counts as false, so the mail program didn't start. The dialog then has to
    // name the address itself, without the scheme in front and the query behind it.
    ShellFixture::game.services.desktop.start = [](const auto&) { return 0; };
    ScreenCityHome::Link("mailto:a@b.jp?body=c");
    waitFor(ScreenName::DialogMultipurpose);
    EXPECT_THAT(textOf("text_MainMassage"), testing::EndsWith("\na@b.jp"));
}

TEST_F(Home, LeadsToTheStagesOfThePresentArea) {
    // Makes the argument accessible to the test, which ScreenBase keeps from outsiders.
    struct Stages : ScreenBase {
        using ScreenBase::argument;
    };
    addScreen<Stages>(ScreenName::BattleStageSelect, "<Screen/>");
    enterTown();
    ScreenCityHome::QuestSelectButtonEvent();
    waitFor("the stages", [&] { return isInFront(ScreenName::BattleStageSelect); });
    // Points to what the screen was opened with. Pointee fails on a null pointer, so a missing
    // argument is reported and not read.
    const int* area = screens.GetScreen<Stages>(ScreenName::BattleStageSelect)->argument<int>();
    EXPECT_THAT(area, testing::Pointee(pool.getSDPoolAll().area.front().ID));
}

TEST_F(Home, HasNewsToRead) {
    enterTown();
    pilot.tap("ScreenCityHome/Btn_Notice");
    waitFor("the page", [&] {
        // Looked up anew in each round, since the frame doesn't exist until the dialog has opened.
        Object* frame = pilot.find("DialogCommonWebview/imageFrame");
        return frame && !frame->get<WebView>()->isLoading();
    });
    EXPECT_FALSE(pilot.find("DialogCommonWebview/imageFrame")->get<WebView>()->hasFailed());
    // A few frames let the loaded page ask for its pictures. Waiting at once could find the
    // network idle before the first request.
    pilot.play(0.1);
    waitFor("its pictures", [] { return !App::get().http.isBusy(); });
    pilot.play(0.1);
    picture("news");
}

TEST_F(Home, LeavesNoWhiteBehindWhenThePlayerLeavesDuringABonus) {
    addPassing({"ScreenStartDashLoginBonus"});
    SceneManager::Instance().SetScene(SceneName::MAIN);
    // The passing bonus stays for half a second, so she leaves while it is still open and the
    // screen is white.
    waitFor("the bonus", [&] { return !Passing::sSeen.empty(); });
    SceneManager::Instance().ReturnToTitle();
    waitFor("the title", [&] { return isInFront(ScreenName::Initialize); });
    pilot.play(2);
    // Two seconds at the title must be enough for the white to be gone, and the pool may no longer
    // wait for a rank-up that nobody will show.
    EXPECT_TRUE(fades.CheckWhiteFadeInEnd());
    EXPECT_FALSE(pool.getPlayerLevelUpViewWait());
}

TEST_F(Home, AsksAgainWhenTheNewsDontCome) {
    // The next two answers to this method are replaced by a bare word that isn't the expected
    // reply. She is asked twice and says yes twice, and the third request brings her home.
    server->next("ok", "home/info", 2);
    SceneManager::Instance().SetScene(SceneName::MAIN);
    // Half a second lies between the dialog's coming to the front and the tap, so that the button
    // is ready to take it.
    auto answer = [&](const char* dialog, const char* button) {
        waitFor(dialog, [&] { return isInFront(dialog); });
        pilot.play(0.5);
        pilot.tap(text(dialog, "/", button));
    };
    answer("DialogNetworkError", "button_Type1_OK");
    answer("DialogMultipurpose", "button_Type4_Yes");
    answer("DialogNetworkError", "button_Type1_OK");
    answer("DialogMultipurpose", "button_Type4_Yes");
    waitFor("home", [&] { return hasArrived(); });

    server->next("ok", "home/info");
    screens.ChangeScreen(ScreenName::Etc);
    waitFor("the menu", [&] { return isInFront(ScreenName::Etc); });
    pilot.press('\033');
    answer("DialogNetworkError", "button_Type1_OK");
    answer("DialogMultipurpose", "button_Type4_No");
    waitFor("the title", [&] { return isInFront(ScreenName::Initialize); });
    // The failures were wanted here, so what was logged about them is dropped.
    complaints.clear();
}

TEST_F(Home, HasAFooterThatLeadsEverywhere) {
    enterTown();
    screens.ChangeScreen(ScreenName::Gacha);  // as home's own button does
    waitFor("the gacha", [&] { return isInFront(ScreenName::Gacha); });
    pilot.tap("ScreenFooter/buttonMenuIn");
    pilot.play(1);
    // The gacha has no menu of its own in the footer; the one lit for it is LESSON.
    EXPECT_EQ(litMenu(), FooterEvent::LESSON);
    pilot.tap("ScreenFooter/buttons6");
    waitFor("the menu", [&] { return isInFront(ScreenName::Etc); });
    EXPECT_EQ(litMenu(), FooterEvent::ETC);
    pilot.play(1);
    EXPECT_FALSE(shows("ScreenFooter/buttonMenuOut"));

    // One that can't be opened leaves the player where she is.
    addScreen<ScreenBase>(ScreenName::Souko, "<Screen><Unknown/></Screen>");
    pilot.tap("ScreenFooter/buttonMenuIn");
    pilot.play(1);
    pilot.tap("ScreenFooter/buttons4");
    waitFor("a word about it", [&] { return isInFront(ScreenName::DialogMultipurpose); });
    pilot.play(1);
    EXPECT_EQ(litMenu(), FooterEvent::ETC);
    // The footer and the screens must agree after the failure: neither the light nor the current
    // screen may have moved on to the one that couldn't be built.
    EXPECT_EQ(screens.GetCurrentScreenId(), ScreenName::Etc);
    complaints.clear();
}

TEST_F(Home, HasAFooterThatTakesNoTapWhileItIsClosed) {
    enterTown();
    Ui::get().platform.safeMargins.bottom = 100;
    // Setting the margin is a plain assignment that tells nobody, so the resize is raised by hand
    // to have the screen laid out again.
    Ui::get().platform.resized.raise();
    pilot.play(0.5);
    pilot.tapAt({Ui::get().stage.screen.x * 0.8f, 20});  // on the last of its menus
    pilot.play(1);
    EXPECT_EQ(screens.GetCurrentScreenId(), ScreenName::CityHome);
}

TEST_F(Home, HasAFooterThatShowsWhatIsNew) {
    enterTown();
    // Puts out all seven menus first, as lights left from the login would blur what the following
    // events do.
    for (int menu = 0; menu < 7; ++menu) {
        publish(FooterEvent{static_cast<FooterEvent::MENU>(menu), FooterEvent::OFF});
    }
    EXPECT_FALSE(shows("ScreenFooter/cautionMenu"));
    ChatManager::Instance().newMessage = {true, true, true};
    publish(FooterEvent{FooterEvent::CHAT, FooterEvent::ON});
    EXPECT_TRUE(shows("ScreenFooter/cautionMenu"));
    // All three kinds of chat have a new message, yet it is the guild's that gets a mark and the
    // world's that gets none.
    EXPECT_TRUE(shows("ScreenFooter/chat_caution_Guild"));
    EXPECT_FALSE(shows("ScreenFooter/chat_caution_World"));
    publish(FooterEvent{FooterEvent::TOP, FooterEvent::QUESTBOSSON});
    EXPECT_TRUE(shows("ScreenFooter/cautionBtlMenu"));
    // The battle's mark takes the place of the general one, though the chat's news is still
    // unread.
    EXPECT_FALSE(shows("ScreenFooter/cautionMenu"));
    EXPECT_TRUE(shows("ScreenFooter/cautions1"));
    EXPECT_FALSE(shows("ScreenFooter/cautions0"));

    // What she has done herself, between two lives, shows when she looks.
    for (int parts : {99, 0}) {
        PoolFixture::reply(
            pool, text(R"({"items_modified": [{"item_id": "30304", "num": )", parts, "}]}"));
        pilot.tap("ScreenFooter/buttonMenuIn");
        pilot.play(1);
        EXPECT_EQ(shows("ScreenFooter/cautions4"), parts > 0);
        pilot.tap("ScreenFooter/buttonMenuIn");
        pilot.play(1);
    }
}

TEST_F(Home, OpensTheQuestsAtASwipeToTheLeft) {
    addScreen<ScreenBase>(ScreenName::Quest, "<Screen/>");
    enterTown();
    // The swipe is heard by the parent of the script's object. It gets a name here, as the pilot
    // finds things by name.
    Object& area =
        *ShellFixture::game.app.engine.root().find<HomeToBattleScript>()->object().parent();
    area.name = "area";  // the middle of the screen is free
    // Two drags that must not count: one goes left but further up or down than sideways, the other
    // goes right.
    pilot.drag("area", {-40, 60});
    pilot.drag("area", {60, 0});
    Platform& platform = Ui::get().platform;
    platform.pointer.raise({PointerEvent::Down, 1, {960, 540}});
    // 160 to the left would be far enough, but the finger is never lifted. The pause must drop the
    // swipe, and the resume must not finish it.
    platform.pointer.raise({PointerEvent::Move, 1, {800, 540}});
    platform.paused.raise();  // which ends the swipe, too
    platform.resumed.raise();
    pilot.play(1);
    EXPECT_EQ(screens.GetCurrentScreenId(), ScreenName::CityHome);
    pilot.tap("area");  // which closes a dialog, say
    Ui::get().touches.renew(area);
    pilot.drag("area", {-60, 10});
    waitFor("the quests", [&] { return isInFront(ScreenName::Quest); });
    pilot.tap("ScreenFooter/buttonMenuIn");
    EXPECT_EQ(litMenu(), FooterEvent::QUEST);
}

TEST_F(Home, HasSettingsThatComeWithAVipLevel) {
    enterTown();
    screens.ChangeScreen(ScreenName::Etc);
    waitFor("the menu", [&] { return isInFront(ScreenName::Etc); });
    addScreen<ScreenBase>(ScreenName::GameSetting, "<Screen/>");
    addScreen<ScreenBase>(ScreenName::Charge, "<Screen/>");
    // No comes first, since it leaves her in the menu, where the button can be tapped again. Yes
    // leads on to the shop for jewels, which has to be removed before the last part.
    for (auto [answer, next] : {std::pair("button_Type4_No", ScreenName::Etc),
                                {"button_Type4_Yes", ScreenName::Charge}}) {
        pilot.tap("ScreenEtc/Btn_GameSetting");
        waitFor("a question", [&] { return isInFront(ScreenName::DialogMultipurpose); });
        pilot.tap(text("DialogMultipurpose/", answer));
        waitFor(next, [&] { return isInFront(next); });
    }
    screens.RemoveScreen(ScreenName::Charge);
    PoolFixture::reply(pool, R"({"pc": {"vip_level": 3}})");
    pilot.tap("ScreenEtc/Btn_GameSetting");
    waitFor("the settings", [&] { return isInFront(ScreenName::GameSetting); });
}

TEST_F(Home, OffersTheSaleUntilTheLastOfItIsBought) {
    enterTown();
    EXPECT_TRUE(shows("ScreenCityHome/Btn_ChargeSale"));
    std::string bought;
    // Counts each offer of the sale as bought once. Offers 5 and 6, say, would become {"n": 1,
    // "id": 5},{"n": 1, "id": 6}, with a comma before all but the first.
    for (const auto& offer : pool.getChargeProducts(ShopQueries::SaleMode::Sale, false)) {
        bought += text(bought.empty() ? "" : ",", R"({"n": 1, "id": )", offer.mId, "}");
    }
    PoolFixture::reply(pool,
                       text(R"({"shopstates": [{"shopstate_id": 1, "uid": ")", pool.getPlayerID(),
                            R"(", "anydata": {"counts": [)", bought, "]}}]}"));
    pilot.play(0.2);
    EXPECT_FALSE(shows("ScreenCityHome/Btn_ChargeSale"));
}

TEST_F(Home, TellsWhichBannerShows) {
    enterTown();
    auto& dots = *ShellFixture::game.app.engine.root()
                      .find<HomeRotationBannerCurrentPositionMarkerManager>();
    // Draws the markers as text: o for a lit dot, a point for a dark one, nothing for a hidden
    // one. With too many banners for dots, the written position is returned instead.
    auto position = [&](int banners, int current) -> std::string {
        dots.Initialize(banners, current);
        if (shows("dots/TextPositionText")) return shownText("dots/TextPositionText");
        std::string shown;
        for (int i = 0; i < 7; ++i) {
            std::string dot = text("dots/Markers", i);
            if (shows(dot)) shown += shows(dot + "/on") ? "o" : ".";
        }
        return shown;
    };
    EXPECT_EQ(position(0, 0), "");
    EXPECT_EQ(position(3, 1), ".o.");
    // An index past either end wraps round: 3 of three banners is the first again, and -1 is the
    // last. The index starts at 0, so index 1 of nine reads 2/9.
    EXPECT_EQ(position(3, 3), "o..");
    EXPECT_EQ(position(3, -1), "..o");
    EXPECT_EQ(position(9, 1), "2/9");
}

namespace {

// Gathers the interface as it stands and paints it off the screen in the window's size. No time
// passes, so two calls in a row differ just by what was changed between them.
Bitmap painted() {
    Vec2 size = App::get().window.size();
    RenderTarget picture(static_cast<int>(size.x), static_cast<int>(size.y));
    Ui::get().stage.gather(Engine::get().root());
    Ui::get().paint(&picture);
    return picture.read();
}

// How much of the window's outermost pixels is this image's: they change when it is made black.
double shareOfTheRim(Image& image) {
    Bitmap before = painted();
    // The old colour is kept and put back after the second painting. Where the image is covered,
    // or black already, nothing changes and the pixel doesn't count.
    Color color = std::exchange(image.color, Color{0, 0, 0, 1});
    Bitmap after = painted();
    image.color = color;
    int changed = 0;
    auto look = [&](int x, int y) { changed += before.at(x, y) != after.at(x, y); };
    for (int x = 0; x < before.width; ++x) look(x, 0), look(x, before.height - 1);
    for (int y = 0; y < before.height; ++y) look(0, y), look(before.width - 1, y);
    // The loops look at 2 * (width + height) pixels, the corners twice, and the divisor counts
    // them the same way. At 1920 by 1080 that makes 6000 looks, so a share above 0.9 means more
    // than 5400 changed.
    return changed / (2.0 * (before.width + before.height));
}

}  // namespace

// How the town looks in windows of several shapes.
struct HomeShapes : testing::TestWithParam<std::pair<int, int>> {};

TEST_P(HomeShapes, AreAllFilled) {
    auto [width, height] = GetParam();
    // The parameter takes the place of the usual fixture, so the world is an ordinary local
    // object. TestBody is there because the class would otherwise be abstract; gtest doesn't run
    // this object, and the test checks its complaints itself.
    struct World : HomeWorld {
        using HomeWorld::HomeWorld;
        void TestBody() override {}
    } world(width, height);
    std::string shape = text("_", width, "x", height);
    world.enterTown();
    world.pilot.play(1);
    world.picture("home" + shape);
    // The favourite stands on the lower edge.
    EXPECT_GT(shareOfTheRim(*world.pilot.find("ScreenCityHome/mTown")->get<Image>()), 0.9);
    world.pilot.tap("ScreenFooter/buttonMenuIn");
    world.pilot.play(0.5);
    world.picture("footer" + shape);
    world.pilot.tap("ScreenFooter/buttons6");
    world.pilot.play(1);
    world.picture("etc" + shape);
    EXPECT_GT(shareOfTheRim(*world.pilot.find("ScreenEtc")->findByTag("background")->get<Image>()),
              0.99);
    EXPECT_THAT(world.complaints, testing::IsEmpty());
}
// Shapes of 16:9, 20:9 and 4:3, all equally high, so that the width alone decides what has to be
// filled.
INSTANTIATE_TEST_SUITE_P(Windows, HomeShapes,
                         testing::Values(std::pair(1920, 1080), std::pair(2400, 1080),
                                         std::pair(1440, 1080)));

TEST_F(Home, TurnsItsBannersByADrag) {
    enterTown();
    auto& banners = *pilot.find("ScreenCityHome/RotationBanner")->get<HomeRotationBannerScript>();
    // Read before the drag: the neighbour at offset 1 must be the one at offset 0 once the banners
    // have turned.
    const int next = banners.Controller().getSelectindex(1);
    pilot.drag("ScreenCityHome/RotationBanner", {-300, 0});
    pilot.play(0.6);
    EXPECT_EQ(banners.Controller().getSelectindex(0), next);
}

TEST_F(Home, HasNoBannerThatLeadsNowhere) {
    addScreen<ScreenBase>(ScreenName::Gacha, "<Screen/>");
    addScreen<ScreenBase>(ScreenName::Shop, "<Screen/>");
    enterTown();
    auto& banners = *pilot.find("ScreenCityHome/RotationBanner")->get<HomeRotationBannerScript>();
    ASSERT_GT(banners.ListCount(), 1);
    // Turns first and taps then, as many times as there are banners. A banner that opened nothing
    // would leave home in front, and the wait would fail.
    for (int i = 0; i < banners.ListCount(); ++i) {
        pilot.tap("ScreenCityHome/Btn_RotationBanner_R");
        pilot.play(0.6);
        pilot.tap("ScreenCityHome/RotationBanner");
        waitFor("what it shows", [&] { return !isInFront(ScreenName::CityHome); });
        pilot.play(0.5);
        // A banner may open a web page over home or another screen in its place. Both are undone,
        // whichever it was.
        screens.RemoveScreen(ScreenName::DialogWebView);
        screens.ChangeScreen(ScreenName::CityHome);
        waitFor("home", [&] { return hasArrived(); });
    }
}

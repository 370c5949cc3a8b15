/*
 * Drives the login bonus dialogs from outside: a dialog is opened through the screen manager, the
 * pilot taps, presses keys and lets seconds pass, and the tests read back what is then shown. The
 * fixture turns a dialog's row of days into a short string, so that a stamp on its way can be
 * compared as text before and after it falls. One test lets the server's whole queue of bonuses
 * play out after a login, and the last works on the white fade alone. Times matter throughout,
 * since the checks look at animations halfway as well as at their end.
 */
#include "meta/login_bonus/LoginBonusScreen.h"
#include "records/master/MasterData.h"
#include "shell/sound/MySoundManagerScript.h"
#include "startup/HomeWorld.h"

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;

struct LoginBonus : HomeWorld {
    // day is the zero-based place of today, which is also the number of days stamped before it: 6
    // gives six stamped days and a seventh on its way.
    void open(const char* id, int bonus, int day) {
        auto entry = std::make_shared<data::loginbonus_items>();
        entry->cause = bonus;
        entry->pos = day;
        screens.AddDialog(id, entry);
        waitFor(id);
    }
    void close() {
        // Taken before the key is pressed, because afterwards another screen may be frontmost and
        // the wait would be for the wrong one.
        std::string id = screens.CurrentFrontmostScreenId();
        pilot.press('\033');
        waitFor("its end", [&] { return screens.CheckDisable(id); });
    }
    // A letter a day: x stamped, ! lit with a stamp on its way, * lit, . plain.
    std::string card() const {
        std::string days;
        // The first index without a visible cell ends the card, so its length is read from the
        // screen: seven letters for bonus 1, three for bonus 3.
        for (int i = 0; shows(text("bonuscells", i)); ++i) {
            auto has = [&](const char* part) { return shows(text("bonuscells", i, "/", part)); };
            days += has("image_getted")    ? 'x'
                    : !has("image_getnow") ? '.'
                    : has("image_geticon") ? '!'
                                           : '*';
        }
        return days;
    }
};

TEST_F(LoginBonus, StampsTodayAndLetsTomorrowSparkle) {
    struct Case {
        const char* id;
        int bonus, day;
        const char *atFirst, *later;
    };
    // The first case stamps the last day, so no tomorrow is left to light up. In the second, day 0
    // turns from ! to x and day 1 from . to *.
    for (const Case& c : {Case{ScreenName::LoginBonus, 1, 6, "xxxxxx!", "xxxxxxx"},
                          {ScreenName::LoginBonus, 1, 0, "!......", "x*....."},
                          {ScreenName::LoginComebackBonus, 3, 1, "x!.", "xx*"}}) {
        open(c.id, c.bonus, c.day);
        EXPECT_EQ(card(), c.atFirst);
        EXPECT_EQ(shows("imageTap"), c.id == ScreenName::LoginComebackBonus);
        pilot.play(2.8);
        EXPECT_EQ(card(), c.later);
        EXPECT_TRUE(shows("imageTap"));
        close();
    }
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(LoginBonus, SoundsItsStampAfterAnEarlyTapAndLeavesNothingMoving) {
    SoundChannel& effects = MySoundManagerScript::Instance().AttachSESource;
    result([]() -> Routine<bool> {
        co_await MySoundManagerScript::Instance().ReloadAudioClipDic();
        co_return true;
    }());
    open(ScreenName::LoginBonus, 1, 0);
    pilot.play(1);
    close();
    // Silences whatever opening and closing have set off, so that a sound heard later must have
    // begun after the dialog was closed.
    effects.stop();
    pilot.play(0.3);
    EXPECT_FALSE(effects.isPlaying());
    waitFor("the stamp", [&] { return effects.isPlaying(); }, 0.6);

    open(ScreenName::LoginBonus, 1, 3);
    // Day 0 was being stamped in the showing before. Now it is long past and has to stand still at
    // full size, with no movement left over from then.
    Object& stamp = *pilot.find("bonuscells0/image_geticon");
    EXPECT_EQ(stamp.get<CanvasGroup>()->alpha, 1);
    EXPECT_EQ(stamp.scale.x, 1);
    EXPECT_FALSE(shows("imageTap"));
}

TEST_F(LoginBonus, DoesWithoutAGirl) {
    for (auto& girl : const_cast<data::SD_root&>(pool.getSDPoolAll()).agent_detail)
        girl.loginbonus_usable_chara = 0;
    open(ScreenName::LoginBonus, 1, 0);
    // Sprites come some time after the opening. Without this wait the empty imageChara below could
    // just mean that nothing had loaded yet.
    waitFor("the background",
            [&] { return pilot.find("imageBG")->get<Image>()->sprite != nullptr; });
    EXPECT_FALSE(pilot.find("imageChara")->get<Image>()->sprite);
    EXPECT_FALSE(MySoundManagerScript::Instance().AttachVoiceSource.isPlaying());
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(LoginBonus, AllOfADayPassByOnceAndLeaveNoWhiteBehind) {
    server->setClock(1766545200);  // Christmas Eve, on which two have their birthday
    server->play("rewards");
    SampleWorld::logIn();
    SceneManager::Instance().SetScene(SceneName::MAIN);
    std::vector<std::string> seen;
    // The loop ends when the pool holds no more bonuses, so each turn relies on the dialog taking
    // its own entry out.
    while (!pool.pooled(&data::responsebody::loginbonus_get).empty()) {
        waitFor("a bonus", [&] {
            return shows("buttonOutView") && !fades.CheckMaskEnabled() &&
                   fades.CheckWhiteFadeInEnd();
        });
        // A birthday has a textCharaName and is noted by the girl's name, the others by their
        // screen id.
        Object* name = pilot.find("textCharaName");
        seen.push_back(name ? name->get<Label>()->text() : screens.CurrentFrontmostScreenId());
        pilot.tap("buttonOutView");
        screens.GetCurrentScreen()->screenbase->OnBackKey();  // a second way out counts for nothing
    }
    EXPECT_THAT(seen, ElementsAre("ScreenStartDashLoginBonus", "ScreenComebackLoginBonus",
                                  "星宮 きらり", "遊部 ここな", "ScreenLoginBonus"));
    waitFor(ScreenName::DialogWebView);
    pilot.play(1.5);
    EXPECT_TRUE(fades.CheckWhiteFadeInEnd());
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(LoginBonus, AWhiteFadeEndsTheOneBeforeIt) {
    fades.WhiteFadeIn();
    pilot.play(0.5);
    fades.WhiteFadeOut();
    pilot.play(1.2);
    EXPECT_TRUE(fades.CheckWhiteFadeOutEnable());

    // Now the other way round: half a second into the fade-out a fade-in takes over, and the mask
    // must already be thinning 0.55 seconds later.
    fades.WhiteFadeOut();
    pilot.play(0.5);
    fades.WhiteFadeIn();
    pilot.play(0.55);
    EXPECT_LT(fades.whitefademask->alpha, 0.9);
}

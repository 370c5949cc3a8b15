// Sound, the automatic sale, and the dialogs that show pages.
#include <SDL_keycode.h>

#include "meta/DialogWorld.h"
#include "meta/settings/DialogGameSetting.h"
#include "meta/settings/DialogHelp.h"
#include "meta/settings/DialogImportantSubjects.h"
#include "records/replies/QuestRecords.h"
#include "shell/screens/SceneManager.h"
#include "shell/sound/MySoundManagerScript.h"

using namespace game;
using namespace testing;

namespace {

struct Settings : DialogWorld {
    // The volume of the source that plays the music, not the saved setting: the tests compare the
    // two to tell what is heard from what is kept.
    static float music() { return MySoundManagerScript::Instance().AttachBGMSource.volume(); }
    void tap(const char* button, int times) {
        while (times-- > 0) pilot.tap(button);
    }
    // The end of loading says nothing about success, hence the second check.
    void waitForPage() {
        WebView& view = widget<WebView>("imageFrame");
        waitFor("the page", [&] { return !view.isLoading(); });
        EXPECT_FALSE(view.hasFailed());
    }
};

TEST_F(Settings, SoundIsHeardAtOnceAndKeptOnlyByDeciding) {
    logIn();
    const float usual = music();
    open(ScreenName::SoundSetting);
    // The saved volume is 5 and ends at 10. There the music is twice as loud as usual and the
    // button takes no more taps.
    tap("BGM/Button_Plus", 6);
    EXPECT_FLOAT_EQ(music(), 2 * usual);
    EXPECT_FALSE(canTap("BGM/Button_Plus"));
    tap("SE/Button_Minus", 5);
    EXPECT_FALSE(canTap("SE/Button_Minus"));
    pilot.tap("VC/Button_Off");
    // click() goes to the button itself without a touch, so Plus is run here whether or not a
    // finger could press it.
    widget<Button>("VC/Button_Plus").click();
    EXPECT_TRUE(shows("VC/BarImages_Volume4") && !shows("VC/BarImages_Volume5"));
    // Nothing has been decided yet: the music is already louder, but the saved value is still the
    // old 5.
    EXPECT_EQ(SettingSaveData::LoadSoundBGMVolume(), 5);
    pilot.tap("Button_Decide");
    EXPECT_EQ(
        std::tuple(SettingSaveData::LoadSoundBGMVolume(), SettingSaveData::LoadSoundSEVolume(),
                   SettingSaveData::LoadSoundVCOff(), SettingSaveData::LoadSoundSEOff()),
        std::tuple(10, 1, true, false));

    addScreen<ScreenBase>("ScreenElsewhere", "<Screen/>");
    // None of these ways out decides. From silence, each has to bring back the volume kept above,
    // 10, which is twice the usual one.
    const std::function<void()> waysOut[] = {
        [&] { pilot.tap("Button_Back"); },
        [&] { pilot.press(SDLK_ESCAPE); },
        [&] { screens.ChangeScreen("ScreenElsewhere"); },
        [] { SceneManager::Instance().ReturnToTitle(); },
    };
    for (const auto& leave : waysOut) {
        open(ScreenName::SoundSetting);
        pilot.tap("BGM/Button_Off");
        EXPECT_EQ(music(), 0);
        leave();
        pilot.play(2);
        // leave refers to the element in the array, so the difference is the index of the way out
        // that failed.
        EXPECT_FLOAT_EQ(music(), 2 * usual) << &leave - waysOut;
    }
    waitForNoDialog();
    open(ScreenName::SoundSetting);  // and is there still when the game ends
}

TEST_F(Settings, AnAutomaticSaleMarksWhatTheNextHoursBring) {
    become("gifts");
    // A reference, which later calls add to. That it holds one entry at the end shows that the
    // first visit, left by Back, has sent nothing.
    const Sent& sent = sentTo("misc/auto_sale_settings");
    open(ScreenName::GameSetting);
    pilot.tap("btn_Select");
    pilot.tap("Button_Back");
    open(ScreenName::GameSetting);
    EXPECT_FALSE(shows("image_ON"));
    // The choice counts from 0: 1 sets the second of the four values sent, and further down the
    // things of rarity 2 are the ones turned into coins.
    publish(GameSettingEvent{1});
    pilot.tap("Button_Decide");
    waitForNoDialog();
    EXPECT_THAT(sent, ElementsAre(ElementsAre("0", "1", "0", "0")));

    restart();
    ASSERT_TRUE(result(call(NetworkManager::callBattlePass)));
    for (int rarity : {1, 2, 3}) {
        // Each() is content with an empty list, so the list has to be shown to hold something as
        // well.
        EXPECT_THAT(
            pool.getLeftedResultGetItemRarity(rarity),
            AllOf(Not(IsEmpty()), Each(Field(&data::info_pass_item::is_change_coin, rarity == 2))));
    }
    open(ScreenName::LeftedResult);
    EXPECT_TRUE(shows("mGroup1/objAutoSelled"));
}

TEST_F(Settings, AnAutomaticSaleStaysChosenWhenTheServerAgreesWithoutAWord) {
    become("gifts");
    // The reply carries no setting, so the client has to go by what it has sent.
    server->rewrite("misc/auto_sale_settings", [](const auto&, const auto&) { return "{}"; });
    open(ScreenName::GameSetting);
    publish(GameSettingEvent{1});
    pilot.tap("Button_Decide");
    waitForNoDialog();
    open(ScreenName::GameSetting);
    EXPECT_TRUE(shows("image_ON"));
}

TEST_F(Settings, AnAutomaticSaleNeedsAVipLevel) {
    become("before_boss");
    open(ScreenName::GameSetting);
    pilot.tap("btn_Select");
    pilot.tap("Button_Decide");
    acceptError();
    waitForNoDialog();
    // The dialog has closed after the refusal, so it takes a second visit to see that the choice
    // wasn't kept.
    open(ScreenName::GameSetting);
    EXPECT_FALSE(shows("image_ON"));
}

TEST_F(Settings, PagesAndCampaignsShow) {
    logIn();
    ArgumentDialogHelpParam place{"live", ""};
    EXPECT_THAT(DialogHelp::addressOf(&place), EndsWith("index.htm?first=live&second="));
    open(ScreenName::DialogHelp, place);
    waitForPage();
    // A whole row of the contents is a link, also beside its words; that of the VIP levels leads to
    // a longer page.
    auto pageHeight = [&] { return pilot.find("imageFrame/sheet")->layout.size.y; };
    float contents = pageHeight();
    pilot.tapAt({1300, 316});
    waitFor("the next page", [&] { return pageHeight() > contents; });
    pilot.tap("mButtonClose");

    open(ScreenName::DialogImportantSubjects);
    waitForPage();
    auto& legal = *screens.GetScreen<DialogImportantSubjects>(ScreenName::DialogImportantSubjects);
    legal.ChangeTabScreen(legal.TAB_SIKINKESSAI);
    legal.ChangeTabScreen(legal.TAB_PRISMRIYOUKIYAKU);
    // After 3, the page chosen before it must still be the one that shows.
    legal.ChangeTabScreen(DialogImportantSubjects::SELECT_TAB{3});
    EXPECT_TRUE(shows("mPrismRiyouKiyakuView") && !shows("mSikinKessaiView"));
    picture("legal");
    pilot.tap("mButtonOK");

    open(ScreenName::DialogConfirmingCampaign);
    // On the first visit the list isn't there right after opening. On the second it is, with no
    // time played in between.
    EXPECT_FALSE(shows("campaignList0"));
    pilot.play(2);
    picture("campaigns");
    pilot.tap("mButtonOk");
    open(ScreenName::DialogConfirmingCampaign);
    EXPECT_TRUE(shows("campaignList1") && !shows("campaignList2"));
}

}  // namespace

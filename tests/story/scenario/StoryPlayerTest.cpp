/*
 * Plays short scenarios written on the spot and checks how the story screen reads them: pages,
 * choices, music, names, faults in the script and its place among other dialogs. The fixture's
 * helpers write a scenario, open it and turn its pages, and ends counts how often an opener has
 * been told that its story is over. Nearly all tests come back to that count, since an opener must
 * be told once however the story goes, except when its whole scene is taken away. The frames at
 * the window's edge are on during a story and must be off after it.
 */
#include "records/replies/PlayerRecords.h"
#include "shell/display/ResolutionManager.h"
#include "story/scenario/StoryWorld.h"

using namespace game;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// Both answers lead to a label: bread has one more page and ends, while work goes on past it to
// the event, the night page and the fade.
constexpr const char* kMorning = R"(
Bg | 20_0001_0001
CityBgm | story_normal
「朝の広場に、焼きたてのパンの匂いが流れていた。」
Enter | ひなた | left | troubled
Enter | あんず | right
Mark | あんず | note
Voice | あんず | 0006
あんず(surprised)「おはよう、{player_name}市長！\n今日はどこから回るの？」
Choice | パンをもらう | bread
Choice | 仕事が先だ | work
Label | bread
あんず(smile)「そうこなくっちゃ！」
End
Label | work
Leave | あんず
Shake
Event | fireworks
「夜になった。」
FadeOut | 0.2 | white
「おしまい。」
)";

struct StoryPlayer : StoryWorld {
    static bool hasFrames() { return ResolutionManager::Instance().frames.front()->isEnabled(); }
    AdvStage& stage() { return part<AdvStage>("stage"); }
    // Whoever isn't speaking is tinted darker, so a red below 1 is enough to tell. The figure must
    // be on the stage.
    bool isDimmed(const char* who) {
        return stage().find(who)->object().find<Image>()->color.r < 1;
    }
    // Waits because the music changes some time after the command that asks for it.
    void awaitMusic(int number) {
        waitFor(text("music ", number), [&] { return music() == number; });
    }
    MySoundManagerScript& sound = MySoundManagerScript::Instance();
};

TEST_F(StoryPlayer, IsReadPageByPageAndThroughAChoice) {
    sound.PlayBGM(SOUND_BGM_NUM::SHOP);  // it has yet to begin
    play(kMorning);
    // Letters appear one by one; the page is caught after the first and before the fifth, while
    // skipping isn't possible yet.
    waitFor("letters", [&] { return shows("page/text") && textOf("page/text") != ""; });
    EXPECT_FALSE(part<Button>("skip").isInteractable());
    EXPECT_LT(part<Label>("text").shownCharacters, 5u);
    pilot.tap("tapArea");  // completes it
    EXPECT_TRUE(shows("page/iconbr"));
    EXPECT_THAT(page(), HasSubstr("朝の広場"));
    EXPECT_EQ(part<CanvasGroup>("alphaname").alpha, 0);
    EXPECT_TRUE(hasFrames());
    awaitMusic(14);

    screens.OnBackKey();
    pilot.play(0.1);
    // The parameter has been replaced by the player's name, and the two characters \n in the
    // script have become a line break.
    EXPECT_THAT(page(), HasSubstr(pool.getPlayerName() + "市長！\n"));
    EXPECT_EQ(textOf("textname"), "小麦 あんず");
    EXPECT_EQ(part<CanvasGroup>("alphaname").alpha, 1);
    EXPECT_TRUE(isDimmed("ひなた"));
    EXPECT_FALSE(isDimmed("あんず"));
    picture("story_page");

    // Neither auto nor the back key picks a choice.
    pilot.tap("buttonAuto");
    // Ten seconds would be ample for auto to go on if it didn't stop at choices.
    pilot.play(10);
    screens.OnBackKey();
    EXPECT_TRUE(shows("selctionmask"));
    picture("story_choice");
    pilot.tap("choice1");
    // choice1 jumps to the label work, so the line under bread must not be seen.
    EXPECT_EQ(page(), "夜になった。");
    EXPECT_FALSE(shows("selctionmask"));
    picture("story_event");
    awaitEnd();
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(hasFrames());
    awaitMusic(1);
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(StoryPlayer, StartsCleanAfterOneThatWasSkipped) {
    play(kMorning, 3);
    turn();
    // Left on together with an open choice and a tinted stage, so the next story has something to
    // clear away.
    pilot.tap("buttonAuto");
    waitFor("the choice", [&] { return shows("choice1"); });
    pilot.tap("skip");
    EXPECT_EQ(ends, 1);
    awaitMusic(3);
    waitFor("silence", [&] { return !sound.AttachSESource.isPlaying(); });

    // The unknown sound and music are passed over: the first page still comes, no effect plays and
    // the music stays as it was.
    play("CitySe | NO_SUCH\nCityBgm | NO_SUCH\n「次の話。」\nCityStopBgm\n「続き。」");
    page();
    EXPECT_FALSE(sound.AttachSESource.isPlaying());
    pilot.play(5);
    EXPECT_EQ(page(), "次の話。");  // auto is off
    EXPECT_EQ(music(), 3);
    for (const char* left : {"choice0", "selctionmask", "toggleauto/on"})
        EXPECT_FALSE(shows(left)) << left;
    EXPECT_FALSE(stage().background->isShown());
    EXPECT_THAT(stage().object().findAll<AdvActor>(), IsEmpty());
    turn();
    awaitMusic(12);
}

TEST_F(StoryPlayer, TakesHerNameAsLettersOnly) {
    // Holds what the script gives a meaning to: a parameter, a column sign, a colour tag, a line
    // break and a closing quote. Each has to come out as plain letters, so the name may not be
    // read again once it is filled in.
    const std::string name = "{player_name}|<color=#f00>\\n」";
    const_cast<data::pcrec&>(pool.player()).name = name;
    play("{player_name}「{player_name}です {other}」");
    // A parameter that nobody has set stays in the text as it is written.
    EXPECT_EQ(page(), name + "です {other}");
    EXPECT_EQ(textOf("textname"), name);
    EXPECT_THAT(part<Label>("text").layout({1000, 100}).text(), HasSubstr(name));
}

TEST_F(StoryPlayer, EndsWhatCantBePlayedAndLeavesOutWhatIsMissing) {
    // Faults that end a story: an empty label, an unknown one, a command in the wrong case, and a
    // jump that goes round for good even though it waits on the way.
    const std::pair<std::function<void()>, const char*> cases[] = {
        {[&] { open(""); }, "no label"},
        {[&] { open("unknown"); }, "there is no"},
        {[&] { play("「a」\ncitybgm | HOME"); }, "line 2: there is no command"},
        {[&] { play("Label | a\nWait | 0.1\nJump | a"); }, "circle"},
    };
    for (const auto& [begin, complaint] : cases) {
        // Set back for each case, so that the 1 below belongs to this story alone.
        ends = 0;
        begin();
        awaitEnd();
        EXPECT_EQ(ends, 1) << complaint;
        EXPECT_THAT(complaints, testing::Contains(HasSubstr(complaint)));
        EXPECT_FALSE(hasFrames());
    }
    // Missing pictures, sounds and marks are different: the story goes on without them and its
    // page still appears.
    play("Bg | none\nEvent | none\nSe | none\nEnter | 秘書 | center\nMark | 秘書 | none\n「a」");
    EXPECT_EQ(page(), "a");
    picture("story_missing");
}

TEST_F(StoryPlayer, PlaysTheEnginesOwnSoundsAndStopsTheVoiceAtItsEnd) {
    auto isHeard = [&] { return sound.AttachVoiceSource.isPlaying(); };
    play("Bgm | 17_0000_0014\nSe | 18_0000_0085\nVoice | 秘書 | 0024\n「a」\nStopBgm");
    // The voice has to be playing first, or its silence after the end would prove nothing.
    waitFor("her voice", isHeard);
    screens.OnBackKey();
    screens.OnBackKey();
    awaitEnd();
    EXPECT_FALSE(isHeard());
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(StoryPlayer, TellsEveryOpenerOnce) {
    addScreen<ScreenBase>("Elsewhere", "<Screen/>");
    // While one loads, and while it is open.
    play("「first」");
    play("「second」");
    // The second story neither replaces the first, which is still loading, nor ends it.
    EXPECT_EQ(ends, 0);
    EXPECT_EQ(page(), "first");
    play("「third」");
    pilot.play(0.1);
    // The two that were turned away have been told, while the first is still open; it makes the
    // third when the screen changes.
    EXPECT_EQ(ends, 2);

    screens.ChangeScreen("Elsewhere");
    waitFor("Elsewhere");
    EXPECT_EQ(ends, 3);
    EXPECT_FALSE(hasFrames());

    // An opener who leads elsewhere, and straight into the next story.
    writeScenario(folder, "one", "「one」");
    // Its callback removes all screens and opens another story while the old one is just ending,
    // so the ending must not close the new one. It doesn't add to ends.
    screens.AddScreen(ScreenName::Adventure, StoryPlayParams{"one", [&] {
                                                                 screens.RemoveScreenAll();
                                                                 play("「next」");
                                                             }});
    turn();
    pilot.play(0.2);
    EXPECT_EQ(page(), "next");

    // It goes with its scene, though it comes to its end while that fades.
    SceneManager::Instance().SetScene(SceneName::INITIALIZE);
    // Turns the last page while the scene is already fading out. The story goes with its scene, so
    // its opener isn't told and ends stays at 3.
    pilot.find("page")->get<AdvPage>()->inputSendMessage();
    pilot.play(4);
    EXPECT_EQ(ends, 3);
    EXPECT_FALSE(hasFrames());
}

TEST_F(StoryPlayer, LiesAboveADialogThatOpensAfterItButNotAboveTheNetworkError) {
    play("「one」\n「two」\n「three」");
    page();
    // Opened later, it would normally lie on top; the taps and the back key must still reach the
    // story.
    screens.AddDialog(ScreenName::SpotTutorial, 1);
    waitFor(ScreenName::SpotTutorial);
    turn();
    pilot.play(0.1);
    EXPECT_EQ(page(), "two");
    screens.OnBackKey();
    pilot.play(0.1);
    EXPECT_EQ(page(), "three");

    // A bare "ok" makes this call fail, which brings up the network error. Its button must be
    // within reach above the story.
    server->next("ok", "misc/chat_now");
    auto asking = start(bag, call(NetworkManager::callChatNow));
    waitFor(ScreenName::DialogNetworkError);
    pilot.tap("DialogNetworkError/button_Type1_OK");
    waitFor("the answer", [&] { return asking->isDone(); });
    // The error has gone, and both the story and the dialog below it are still open.
    EXPECT_EQ(ends, 0);
    EXPECT_TRUE(screens.GetOpenDialog(ScreenName::SpotTutorial));
}

TEST_F(StoryPlayer, TellsItsOpenerWhenItCantBeLoaded) {
    // An empty layout lacks the player's parts, so the story can't open; the opener has to be told
    // all the same, and the player gets a notice.
    addScreen<ScreenStoryPlayer>(ScreenName::Adventure, "<Screen/>");
    open("main_1");
    pilot.play(2);
    EXPECT_EQ(ends, 1);
    EXPECT_TRUE(shows("button_Type1_OK"));
    EXPECT_FALSE(hasFrames());
}

TEST(StoryFiles, AreSentToTheFolderOfTheFirstWordThatFits) {
    using enum AssetFileType;
    // The first word that fits both the spelling and the type decides: Character wins over the BG
    // in the file's name, Sprite fits an EngineObject but not a Texture, and a small bg fits
    // nothing. An empty path stands for no file at all.
    const std::tuple<const char*, AssetFileType, std::string> cases[] = {
        {"Adventure/Texture/Character/BG.png", Texture, "Images/Chara/l/BG.png"},
        {"Adventure/Texture/Sprite/a.png", EngineObject, "Dicing/a.png"},
        {"Adventure/Texture/Sprite/a.png", Texture, ""},
        {"Adventure/Texture/BG/a.png", EngineObject, ""},
        {"Adventure/Texture/bg/a.png", Texture, ""},
    };
    for (const auto& [name, type, path] : cases) {
        AssetFilePtr file;
        ScreenStoryPlayer::FindAsset({name, type}, file);
        EXPECT_EQ(file ? file->loadPath.substr(AppDefine::COMMON_URL.size()) : "", path) << name;
    }
}

TEST_F(StoryPlayer, IsOpenedByTheViewerWithWhatIsTyped) {
    // Written before the viewer opens, under the label that is typed there.
    writeScenario(folder, "typed", "「hello」");
    SceneManager::Instance().SetScene("SceneADVViewerMain");
    waitFor("ScreenADVViewerMain");
    pilot.tap("inputfield");
    pilot.type("typed");
    picture("story_viewer");
    pilot.tap("buttonStart");
    EXPECT_EQ(page(), "hello");
    turn();
    // The viewer opened the story, so it has to come back when the story ends.
    waitFor("ScreenADVViewerMain");
    EXPECT_THAT(complaints, IsEmpty());
}

}  // namespace

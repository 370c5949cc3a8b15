// From the story before a boss to the one after the chapter's last, as a player meets them.
#include <gmock/gmock.h>

#include "battle/LiveWorld.h"
#include "battle_view/field/BattleSound.h"
#include "records/master/MasterData.h"
#include "shell/sound/MySoundManagerScript.h"
#include "story/scenario/ScreenStoryPlayer.h"
#include "story/scenario/StorySelectLists.h"

using namespace game;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// Plays real battles up to a boss, challenges it and reads the story that opens around the fight.
// The helpers follow that order: challenge, then readStory where a story is due, then acceptWin.
// firstChapter leaves the battle for the list of stories.
struct BossStories : LiveWorld {
    BossStories() : LiveWorld(960, 540) {
        // Ended before the login, so that nothing passes over the stories these tests want to
        // read.
        skipsMainStory->end();
        server->play("before_story");
        logIn();
        // Long frames keep the number of steps down, since several whole battles are played.
        pilot.frameTime = 0.1;
        // Runs beside the test and closes this dialog when it turns up, which would otherwise
        // cover the town.
        start(bag, dismiss(ScreenName::LeftedResult));
        enterTown();
    }
    // Waits until the wanted stage is reached, its battle runs and the menu offers the boss. The
    // limit is generous because earlier lives may have to be played first.
    void challenge(int32_t stage) {
        watch();
        waitFor(
            "her boss",
            [&] {
                return pool.getCurrentStageId() == stage && battle.IsBattleStart() &&
                       field<BattleMenu>().bossChallenge() == BattleMenu::BossChallenge::Possible;
            },
            5 * kLongestLive);
        pilot.tap("bossBattleButton");
        pilot.tap("DialogMultipurpose/button_Type4_Yes");
    }
    void acceptWin() {
        waitFor(
            "the result", [&] { return isInFront(ScreenName::DialogResultBossChallenge); },
            2 * kLongestLive);
        pilot.tap("DialogResultBossChallenge/okButton");
    }
    // All its pages, one after another.
    std::string readStory(const std::function<void()>& onEachPage = [] {}) {
        waitFor("a story", [&] { return shows("page/iconbr"); }, kLongestLive);
        std::string pages;
        waitFor(
            "its end",
            [&] {
                // No mark means either that letters are still appearing or that the story is over;
                // only a closed screen counts as the end.
                if (!shows("page/iconbr")) return screens.CheckDisable(ScreenName::Adventure);
                pages += pilot.find("page/text")->get<Label>()->text();
                onEachPage();
                screens.OnBackKey();
                return false;
            },
            120);
        return pages;
    }
    // Returns the title of an opened story and the lock message of a closed one. It reads the
    // list's data, so rows scrolled out of view are included.
    std::vector<std::string> firstChapter() {
        screens.ChangeScreen(ScreenName::StorySelect);
        waitFor("the chapters",
                [&] { return isInFront(ScreenName::StorySelect) && shows("image_MainBack"); });
        pilot.play(0.2);
        pilot.tap("image_MainBack");
        std::vector<std::string> lines;
        for (const auto& cell :
             pilot.find("listScriptMainScenario")->get<StorySelectListScript>()->cellData)
            lines.push_back(cell.openedFlag ? cell.TitleName : cell.LockMessage);
        return lines;
    }
};

TEST_F(BossStories, PlayBeforeAndAfterTheirBossesAndAreListedThen) {
    challenge(60103);
    std::string pages = readStory([&] {
        // The story opens after the challenge is confirmed, while the battle is held in
        // preparation.
        EXPECT_EQ(battle.BattleState, State::Prepare);
        EXPECT_TRUE(BattleSound::IsStoryPlay());
    });
    EXPECT_THAT(pages, HasSubstr("先代のものですね、市長。"));
    acceptWin();
    // The lock message names the stage whose boss opens the story, so the expected text is built
    // from the master data.
    std::string last = pool.masterRow<&data::SD_root::map>(60105)->name;
    EXPECT_THAT(firstChapter(),
                ElementsAre("市長、着任", "電車が止まった日", last + "のボス戦に勝つと読めます"));

    // The bosses of these two stages have no story before them; the next one comes after the win
    // at 60105.
    for (int32_t stage : {60104, 60105}) {
        challenge(stage);
        acceptWin();
    }
    EXPECT_THAT(readStory(), HasSubstr("市役所前のライブが終わった"));
    // The story had its own music, so the stage's has to come back after it.
    waitFor("the stage's music", [] {
        return MySoundManagerScript::Instance().currentbgm ==
               BattleSound::GetCurrnetNormlaStageBgmNumber();
    });
    EXPECT_EQ(firstChapter().back(), "はじめての拍手");
    EXPECT_THAT(complaints, testing::IsEmpty());
}

}  // namespace

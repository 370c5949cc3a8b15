// A page that explains, the story before a boss, and reading again from the menu.
#include "base/settings/SettingSaveData.h"
#include "battle/BattleManager.h"
#include "play/Tour.h"
#include "records/master/MasterConstants.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "story/scenario/ScreenStoryPlayer.h"
#include "story/scenario/StorySelectLists.h"

namespace world {
namespace {

using namespace game;

// Turns page after page, until that shows.
void readUntil(Tour& tour, const std::function<bool()>& isThere) {
    SamplePlayer& player = tour.player;
    while (true) {
        // A page can be turned once its mark iconbr or a choice shows; a tap before that would
        // come too early.
        player.waitFor("a page", [&] { return player.find("iconbr") || player.find("choice0"); });
        // Asked before the tap, so the page that was looked for stays open for the caller's
        // picture.
        if (isThere()) return;
        // At a choice the first answer is taken, since a tap on the page would not get past it.
        player.tap(player.find("choice0") ? "choice0" : "tapArea");
    }
}

void readUntil(Tour& tour, const char* name) {
    readUntil(tour, [&] { return tour.player.find(name); });
}

// Shows the explaining page, then goes by the menu to the boss, reads until two girls stand there,
// and skips the rest to wait for the fight.
void playBeforeBoss(Tour& tour) {
    // Marks the page as not yet read. It has to happen before the town is entered, or the page
    // might not come.
    SettingSaveData::SaveSpotTutorialReaded(tutorial_spot_label_DEF::FIRST_PURCHASE, 0);
    // Emptied so that the story before the boss is played and not passed over.
    tour.skipsMainStory.clear();
    tour.enterTown("before_story");
    tour.visit(
        {{"", "DialogSpotTutorial", "spot_page", 1}, {"DialogSpotTutorial/buttonOK", "", ""}});
    // These taps wait for no name, so two seconds after each let the next button arrive.
    for (const char* button : {"ScreenFooter/buttonMenuIn", "ScreenFooter/buttons1",
                               "bossBattleButton", "DialogMultipurpose/button_Type4_Yes"}) {
        tour.player.tap(button);
        tour.player.play(2);
    }
    // Pages with fewer than two children under "actors" are turned.
    readUntil(tour, [&] { return tour.player.find("actors")->childCount() >= 2; });
    tour.picture("two_girls");
    tour.player.tap("ScreenStoryPlayer/skip");
    const BattleManager& battle = BattleManager::Instance();
    tour.player.waitFor("the boss",
                        [&] { return battle.isAgainstBoss() && battle.IsBattleStart(); });
}

void playAgain(Tour& tour) {
    tour.skipsMainStory.clear();
    tour.enterTown("reader");
    ScreenManager::Instance().ChangeScreen(ScreenName::Etc);
    tour.visit({{"Btn_Story", "image_MainBack", "chapters"}});
    // Published in place of a tap on the chapter's entry; the scene is chosen the same way below.
    publish(ChapterSelectEvent{7});
    tour.visit({{"", "image_LockBack", "scenes"}});
    publish(PlayAdventureEvent{14});
    // Stops with the choice still open, which the station "reply" then answers.
    readUntil(tour, "choice0");
    tour.visit({
        {"", "", "choice"},
        {"choice0", "iconbr", "reply"},
        {"ScreenStoryPlayer/skip", "", ""},
        {"btn_VessamorMemory", "mButton", "girls"},
        {"listScriptVessamorMemoryChara/mButton", "btn_ScenarioSelectTitleBackChara", "memories"},
        {"image_MainBack", "iconbr", ""},
        {"buttonAuto", "", "auto", 6},
    });
    // Automatic reading is on by now, so the pages turn by themselves until the Adventure screen
    // is gone.
    tour.player.waitFor(
        "its end", [] { return ScreenManager::Instance().CheckDisable(ScreenName::Adventure); });
}

const Tour::Entry kBeforeBoss("boss_story", playBeforeBoss), kAgain("stories", playAgain);

}  // namespace
}  // namespace world

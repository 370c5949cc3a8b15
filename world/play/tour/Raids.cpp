// Raids: finding a boss, the list with all that it leads to, and a sortie.
#include "battle/BattleManager.h"
#include "play/Tour.h"
#include "pool/DataPoolManager.h"

namespace world {
namespace {

using namespace game;

// Two tours of raids. playList starts with bosses already there and goes through the three tabs,
// support, rewards and ranking, up to the receipt for a finished raid. playDiscovery waits in the
// town until a live turns up a boss, then sends the team out and pictures the raid itself.
void playList(Tour& tour) {
    tour.enterTown("raids");
    tour.visit({
        {"Btn_RaidOn", "bosslist/image_BossFace", "not_joined", 1},
        {"button_SupportRequest", "button_RequestUnion", "support"},
        {"button_RequestUnion", "button_Type4_Yes", ""},
        {"button_Type4_Yes", "Text_Detail", "", 2},
        {"button_SupportRequest", "button_RequestUnion", "support_waits"},
        {"DialogRaidSelectSupport/button_OK", "", ""},
        {"btn_Tab_Join", "", "joined"},
        {"bosslist/button_Syutugeki", "button_CheckReward", "sortie", 1},
        {"button_CheckReward", "mIcons", "attack_rewards", 1},
        {"mButton_Tab_4", "listScriptRanking", "ranking_rewards", 1},
        {"mButtonOK", "", ""},
        {"button_RankingMore", "mListViewRanking", "damage_ranking", 1},
        {"mButtonOK", "", ""},
        {"button_Cancel", "", ""},
        {"btn_Tab_Finished", "button_GetReward", "finished", 1},
        {"button_GetReward", "Image_Chara", "receipt", 1},
        {"button_Done", "", ""},
    });
}

void playDiscovery(Tour& tour) {
    constexpr double kLongestLive = 200;
    // Taken as a Pilot for the waitFor that accepts a time limit as its third argument.
    engine::Pilot& pilot = tour.player;
    // Ordered before the town is entered, so that it already holds for the first live.
    tour.game.server.order("raid", 0);
    tour.enterTown("member");
    // Nothing is tapped here: the discovery comes out of the town's own lives, so the limit has to
    // outlast a whole one.
    pilot.waitFor("a discovery", [&] { return pilot.find("DialogRaidDiscovery"); }, kLongestLive);
    // The new boss has not been joined, so the joined tab is empty, and the tour must go back to
    // btn_Tab_NoJoin to find the sortie button.
    tour.visit({
        {"", "image_BossFace", "discovery", 1},
        {"button_LiveStart", "bosslist/button_Syutugeki", ""},
        {"btn_Tab_Join", "objRaidNotFound", "none_joined"},
        {"btn_Tab_NoJoin", "", ""},
        {"bosslist/button_Syutugeki", "button_CheckReward", ""},
        {"DialogRaidSyutugekiReady/button_Syutugeki", "button_Type4_Yes", ""},
        {"button_Type4_Yes", "", ""},
    });
    const BattleManager& battle = BattleManager::Instance();
    // Both conditions are needed: an ordinary live may still be running, and a raid may be set but
    // not yet started.
    pilot.waitFor(
        "the sortie",
        [&] { return battle.GetCurrentType() == BattleManager::Raid && battle.IsBattleStart(); },
        kLongestLive);
    tour.visit({{"", "", "live", 14}});
}

const Tour::Entry kList("raids", playList), kDiscovery("raid_discovery", playDiscovery);

}  // namespace
}  // namespace world

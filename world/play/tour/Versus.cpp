// The VS rankings and points, one live with its result, and what the next would cost.
#include "battle/BattleManager.h"
#include "play/Tour.h"

namespace world {
namespace {

// Plays one VS live from the rankings to the next one's price. The order of the steps counts,
// since each visit goes on from the screen that the one before it left.
void play(Tour& tour) {
    tour.enterTown("contender");
    // Reseeds the server's random generator before the first visit, so that its draws start from
    // the same point on each run.
    tour.game.server.seed(1);
    tour.visit({
        {"Btn_PvpOn", "rankinglist/mTextName", "best", 1},
        {"btn_Tab_Self20", "mOwnRow", "around_her"},
        {"btn_RewardConfirm", "mTextCondition", "points"},
        {"DialogPvpRewardConfirmList/mButtonOK", "", ""},
        {"btn_LiveStart", "DialogMultipurpose", "question"},
        {"DialogMultipurpose/button_Type4_Yes", "ScreenQuest", ""},
    });
    constexpr double kLongestLive = 200;  // seconds
    engine::Pilot& pilot = tour.player;
    // Ends once the current battle type has turned to PvP, so that the picture of the live isn't
    // taken before there is one.
    pilot.waitFor(
        "the VS live",
        [] {
            return game::BattleManager::Instance().GetCurrentType() == game::BattleStackData::PvP;
        },
        kLongestLive);
    tour.visit({{"", "", "live", 12}});
    pilot.waitFor(
        "the result", [&] { return pilot.find("DialogVSLiveRewardGet") != nullptr; }, kLongestLive);
    tour.visit({
        {"", "", "result", 1.5},
        {"DialogVSLiveRewardGet/button_Close", "rankinglist/mTextName", "", 1},
        {"btn_Tab_Self20", "mOwnRow", "new_rank"},
        {"btn_LiveStart", "prismExcuteButton", "cost"},
    });
}

const Tour::Entry kEntry("versus", play);

}  // namespace
}  // namespace world

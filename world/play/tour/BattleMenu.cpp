// The menu of the live: its forecast, a bullet live, and a boss from her booking to her drops.
#include "battle/BattleManager.h"
#include "play/Tour.h"

namespace world {
namespace {

void play(Tour& tour) {
    // The whole path is spelled out since three steps need it: once to see the button of the free
    // bullet live, and twice to tap it.
    const char* yes = "DialogMultipurpose/button_Type4_Yes";
    tour.enterTown("no_rights");
    tour.player.tap("ScreenFooter/buttonMenuIn");
    tour.player.play(1);
    tour.visit({
        {"ScreenFooter/buttons1", "bossProgressArrow0", "boss_possible", 3},
        {"uiTapButton", "", "log", 1},
        {"predictedDisplayButton", "", "forecast"},
        {"fastQuestButton", yes, "free_bullet_live"},
        {yes, "DialogLeftedResult/mVessamorImage", "bullet_live_result", 1},
        {"DialogLeftedResult/Button_OK", "", ""},
    });
    // Stands between the result of the first bullet live and the next tap on the menu, where a
    // rank-up would be in the way.
    tour.passRankUp();
    // The same fastQuestButton now leads to a choice of payment instead of a plain question, as
    // the free live is used up. The boss is then paid for with the item, not with prisms.
    tour.visit({
        {"fastQuestButton", "prismExcuteButton", "bullet_live_cost"},
        {"okButton", "", ""},
        {"bossBattleButton", "prismExcuteButton", "boss_cost"},
        {"itemExcuteButton", yes, "boss_by_ticket"},
        {yes, "DialogTextMessageCommon", "boss_booking"},
        {"logButton", "", ""},
    });
    tour.player.tapAt({20, 540});
    tour.visit({{"", "", "boss_booked", 1}});
    const game::BattleManager& battle = game::BattleManager::Instance();
    // Booking her doesn't start her battle at once. Both conditions are needed: the live has to be
    // hers, and it has to have begun.
    tour.player.Pilot::waitFor(
        "the boss", [&] { return battle.isAgainstBoss() && battle.IsBattleStart(); }, 300);
    tour.visit({
        {"", "", "boss_battle", 4},
        {"skipButton", "DialogResultBossChallenge", "boss_won", 1.2},
    });
}

const Tour::Entry kEntry("battle_menu", play);

}  // namespace
}  // namespace world

// A player who is back on a day with two birthdays: her login bonuses, missions and daily reward.
#include "play/Tour.h"

namespace world {
namespace {

// Three tours of what a player receives: the login bonuses one after another, the missions with
// their daily reward, and a receipt in a town that overflows. The first logs in by itself and
// steps through the screens that come before the town; the other two start inside the town.
void playBonuses(Tour& tour) {
    constexpr std::int64_t kChristmasEve = 1766545200;  // 2025, at noon
    // Set before the login, since the day decides which bonuses come. The value is 03:00 UTC on 24
    // December, noon in Japan.
    tour.game.server.setClock(kChristmasEve);
    tour.game.server.play("rewards");
    tour.player.logIn();
    // The second birthday waits for no name: the same screen stays, so its 3.4 seconds do the
    // waiting.
    tour.visit({
        {"", "ScreenStartDashLoginBonus", "start_dash", 2.9},
        {"buttonOutView", "ScreenComebackLoginBonus", "comeback", 2.9},
        {"buttonOutView", "ScreenBirthdayLoginBonus", "birthday", 1.7},
        {"buttonOutView", "", "second_birthday", 3.4},
        {"buttonOutView", "ScreenLoginBonus", "stamp_falls", 1.7},
        {"", "", "daily", 1.2},
        {"buttonOutView", "DialogCommonWebview", "notice", 1},
    });
}

void playMissions(Tour& tour) {
    tour.enterTown("rewards");
    // The idle result and then the rank-up lie over the home screen and have to go before
    // Btn_Mission is tapped.
    tour.player.tap("DialogLeftedResult/Button_OK");
    tour.passRankUp();
    tour.visit({
        {"ScreenCityHome/Btn_Mission", "mButtonAllReceive", "daily", 1},
        {"mButtonAllReceive", "DialogTextMessageCommon", "received", 0.3},
        {"", "DialogDailyMissionReward", "stamp_falls", 1.7},
        {"", "", "stamp_card", 1},
        {"DialogDailyMissionReward/mButtonClose", "", "day_done"},
        {"mButtonMainMission", "", "main"},
        {"mButtonEventMission", "", "event"},
    });
}

void playOverflow(Tour& tour) {
    tour.enterTown("overflowing");
    tour.visit({
        {"ScreenCityHome/Btn_Mission", "mButtonAllReceive", "day_begun", 1},
        {"mButtonMainMission", "", ""},
        {"mButtonAllReceive", "DialogTextMessageCommon", "seven_kinds", 0.3},
    });
}

const Tour::Entry kBonuses("login_bonus", playBonuses), kMissions("missions", playMissions),
    kOverflow("full_warehouse", playOverflow);

}  // namespace
}  // namespace world

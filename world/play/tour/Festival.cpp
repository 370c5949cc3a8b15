// The festival's six steps with their shows, the gifts, and its end.
#include "play/Tour.h"

namespace world {
namespace {

// Goes through a festival twelve days on: the first step and its page of details, five shows in a
// loop, then the sixth with its gifts and the finished text. The clock is moved before the town is
// entered, so the town already opens on the later day.
void play(Tour& tour) {
    tour.game.lockstep->skip(std::chrono::days(12));
    tour.enterTown("unranked");
    tour.visit({
        {"Btn_FestivalOn", "CharacterUnit", "first_step", 1},
        {"buttonDetail", "DialogCommonWebview/imageFrame", "page", 1},
        {"DialogCommonWebview/buttonClose", "", ""},
    });
    const Tour::Station shows[] = {
        {"buttonReceipt", "", "show_1", 2},   {"buttonReceipt", "", "show_2", 1.4},
        {"buttonReceipt", "", "show_3", 1.7}, {"buttonReceipt", "", "show_4", 2.8},
        {"buttonReceipt", "", "show_5", 2.5},
    };
    // Closing the gifts brings CharacterUnit back, and with it the next receipt button.
    for (const Tour::Station& show : shows)
        tour.visit({show, {"DialogItemGet/buttonOk", "CharacterUnit", "", 1}});
    tour.visit({
        {"", "", "last_step"},
        {"buttonReceipt", "", "show_6", 4.1},
        {"", "DialogItemGet/buttonOutView", "gifts"},
        {"DialogItemGet/buttonOk", "textFinished", "finished", 3},
    });
}

const Tour::Entry kEntry("festival", play);

}  // namespace
}  // namespace world

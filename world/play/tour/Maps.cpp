// Over both maps, with a look into each of their dialogs.
#include "play/Tour.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "startup/home/ScreenCityHome.h"

namespace world {
namespace {

using namespace game;

// Walks over the stage map twice, first as the home screen's quest button opens it and then by
// screen name with the argument 1, and opens their dialogs for buying rights, using tickets and
// changing the stage. Each dialog is answered before the next button is tapped.
void play(Tour& tour) {
    tour.enterTown("no_rights");
    ScreenCityHome::QuestSelectButtonEvent();
    // mButtonAdd is tapped twice and the picture follows the second tap, so "buy_rights" shows a
    // raised number. Both dialogs are left with no.
    tour.visit({
        {"", "mButtonStageIcon", "stages", 1},
        {"mButtonAreaSelect", "mAreaSelectList", "areas", 1},
        {"mButtonAddChallengeRights", "DialogPurchaseBossChallengeRights", ""},
        {"mButtonAdd", "", ""},
        {"mButtonAdd", "", "buy_rights"},
        {"mButtonNo", "", ""},
        {"mButtonUseChallengeTicket", "DialogConsumeBossChallengeTickets", "use_tickets"},
        {"mButtonNo", "", ""},
    });
    ScreenManager::Instance().ChangeScreen(ScreenName::BattleStageSelect, 1);
    tour.visit({
        {"", "mButtonStageIcon", ""},
        {"mButtonChangeBulkChallengeRights", "mButtonBulkBossChallenge", ""},
        {"mButtonStageIcon", "DialogChangeStageConfirm", "change_stage", 1},
        {"mButtonYes", "", ""},
    });
    // The yes above has confirmed a change of stage, so the map is opened anew for the last
    // picture.
    ScreenManager::Instance().ChangeScreen(ScreenName::BattleStageSelect, 1);
    tour.visit({
        {"", "mButtonStageIcon", ""},
        {"mButtonChangeBulkChallengeRights", "mButtonBulkBossChallenge", "old_stages"},
    });
}

const Tour::Entry kEntry("maps", play);

}  // namespace
}  // namespace world

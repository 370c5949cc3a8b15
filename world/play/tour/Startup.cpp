// From the first start over the title to the town and its menus.
#include "play/Tour.h"

namespace world {
namespace {

// Goes from the first logo through the agreement and the download to the title, looks into its
// menus, then starts the game and opens the town's footer menu. It is one chain in which each tap
// relies on the screen that the station before has waited for. There is no login by shortcut here,
// as the way in is the subject.
void play(Tour& tour) {
    // A side trip ends by waiting for what lies beneath, such as mTitleButtons after a closed
    // dialog, so that the next tap meets it. The agreement is ticked before mButtonYes is tapped.
    // The download has a pause of 0, to catch the gauge before it is gone.
    tour.visit({
        {"", "mLogo0", "logo", 1},
        {"", "mLogo1", "second_logo", 1},
        {"", "mAttention", "attention", 0.6},
        {"", "DialogWayToStartChoice", "welcome"},
        {"DialogWayToStartChoice/mButtonTakeOver", "DialogSNSRenkeiTakeOver", "take_over"},
        {"DialogSNSRenkeiTakeOver/button_OK", "DialogWayToStartChoice", ""},
        {"DialogWayToStartChoice/mButtonStart", "DialogRuleAgreement", "agreement"},
        {"DialogRuleAgreement/mButtonRule", "DialogRule", "rules", 1},
        {"DialogRule/button_OK", "DialogRuleAgreement", ""},
        {"DialogRuleAgreement/mToggleAgree", "DialogRuleAgreement", "agreed"},
        {"DialogRuleAgreement/mButtonYes", "mButtonDownload", "before_download", 1},
        {"mButtonDownload", "DialogMultipurpose", "size"},
        {"DialogMultipurpose/button_Type2_Decide", "mLoadingGauge", "download", 0},
        {"", "mTitleButtons", "title", 1},
        {"mButtonWorld", "DialogWorldSelect", "worlds"},
        {"DialogWorldSelect/mTabRecent", "DialogWorldSelect", "recent_worlds"},
        {"DialogWorldSelect/mButtonDecide", "mTitleButtons", ""},
        {"mButtonMenu", "DialogKidouMenu", "menu"},
        {"DialogKidouMenu/mButtonDataRendou", "DialogDataRendou", "moving"},
        {"DialogDataRendou/button_OK", "DialogKidouMenu", ""},
        {"DialogKidouMenu/mButtonAccountRenkei", "DialogSNSRenkei", "accounts"},
        {"DialogSNSRenkei/button_OK", "DialogKidouMenu", ""},
        {"DialogKidouMenu/button_OK", "mTitleButtons", ""},
        {"mButtonSignIn", "DialogGooglePlayGameSelect", "game_services"},
        {"DialogGooglePlayGameSelect/button_OK", "mTitleButtons", ""},
        {"mButtonStart", "", ""},
    });
    // The last tap waits for nothing; this call covers the way from the title to the town.
    tour.player.comeHome();
    tour.visit({
        {"", "ScreenCityHome/mVessamorImage", "home", 3},
        {"ScreenFooter/buttonMenuIn", "ScreenFooter/buttons6", "footer"},
        {"ScreenFooter/buttons6", "ScreenEtc", "etc", 1},
    });
}

const Tour::Entry kEntry("startup", play);

}  // namespace
}  // namespace world

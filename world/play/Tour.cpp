#include "play/Tour.h"

#include <cstdio>
#include <filesystem>

namespace world {
namespace {

// One stop: what is tapped, what shows then, and for how long it moves before the picture.
struct Station {
    const char *tap, *shows, *picture;
    double seconds = 0.5;
};
constexpr Station kStations[] = {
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
    {"DialogWorldSelect/mTabAll", "DialogWorldSelect", "all_worlds"},
    {"DialogWorldSelect/mButtonDecide", "mTitleButtons", ""},
    {"mButtonMenu", "DialogKidouMenu", "menu"},
    {"DialogKidouMenu/mButtonDataRendou", "DialogDataRendou", "moving"},
    {"DialogDataRendou/button_OK", "DialogKidouMenu", ""},
    {"DialogKidouMenu/mButtonAccountRenkei", "DialogSNSRenkei", "accounts"},
    {"DialogSNSRenkei/button_OK", "DialogKidouMenu", ""},
    {"DialogKidouMenu/button_OK", "mTitleButtons", ""},
    {"mButtonSignIn", "DialogGooglePlayGameSelect", "game_services"},
    {"DialogGooglePlayGameSelect/button_OK", "mTitleButtons", ""},
    {"mButtonStart", "ScreenCityHome/mVessamorImage", "home", 3},
};

}  // namespace

void playTour(SampleGame& game, const std::string& folder) {
    std::filesystem::create_directories(folder);
    SamplePlayer player(game);
    int number = 0;
    for (const Station& station : kStations) {
        if (*station.tap) player.tap(station.tap);
        player.waitFor(station.shows);
        if (!*station.picture) continue;
        player.play(station.seconds);
        char name[64];
        std::snprintf(name, sizeof name, "/%02d_%s.png", ++number, station.picture);
        player.takePicture(folder + name);
    }
    std::printf("%d pictures are in %s\n", number, folder.c_str());
}

}  // namespace world

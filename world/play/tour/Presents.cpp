// What the team has earned meanwhile, the present box, the profile and the settings.
#include "play/Tour.h"

namespace world {
namespace {

// One tour in four parts: the idle result after login, the present box, the profile, and the
// settings. play runs them in that order, and each part closes its dialogs so that the next finds
// its buttons. emptyTheBox starts from the home screen, while the profile and the settings start
// from the menu behind the footer's buttons6.
void emptyTheBox(Tour& tour) {
    // One present is taken alone before the button for all takes the rest. Both answer with the
    // same kind of message dialog, so the picture names tell them apart.
    tour.visit({
        {"ScreenCityHome/Btn_Present", "uketoriButton", "presents", 1},
        {"ScreenPresent/icon_housyu", "ScreenItemDetailCommon", "item_detail"},
        {"ScreenItemDetailCommon/buttonOutView", "", ""},
        {"uketoriButton", "DialogTextMessageCommon", "one_received"},
        {"buttonIkkatuUketori", "DialogTextMessageCommon", "seven_kinds_received"},
        {"button_Tab_Message", "kaihubutton", "messages"},
        {"kaihubutton", "DialogMessage/mImageVessamor", "letter"},
        {"DialogMessage/button_OK", "", ""},
        {"button_Tab_Rireki", "kakuninButton", "history"},
        {"ScreenPresent/buttonOKButton", "", ""},
    });
}

void changeTheProfile(Tour& tour) {
    // Nothing is typed until the field has been tapped, hence the stop here; the message below is
    // done the same way.
    tour.visit({
        {"Btn_PlayerInfo", "buttonNameChange", ""},
        {"buttonNameChange", "", ""},
        {"DialogPlayerNameChange/inputField", "", ""},
    });
    tour.player.type("さん");
    tour.visit({
        {"", "", "name"},
        {"DialogPlayerNameChange/buttonDecide", "button_Type4_Yes", "name_question"},
        {"button_Type4_Yes", "", ""},
        {"buttonMessageChange", "", ""},
        {"DialogPlayerMessageChange/inputField", "", ""},
    });
    tour.player.type("毎日ライブをしています♪");
    tour.visit({
        {"", "", "message"},
        {"DialogPlayerMessageChange/buttonDecide", "", "profile", 1},
        {"DialogPlayerInfo/buttonOK", "", ""},
    });
}

void changeTheSettings(Tour& tour) {
    // Changes are pictured before they are decided: the music two steps up and the voices off,
    // then the automatic sale switched on.
    tour.visit({
        {"Btn_SoundSetting", "", ""},
        {"BGM/Button_Plus", "", ""},
        {"BGM/Button_Plus", "", ""},
        {"VC/Button_Off", "", "sound"},
        {"DialogSoundSetting/Button_Decide", "", ""},
        {"Btn_GameSetting", "", ""},
        {"btn_Select", "image_ON", "automatic_sale"},
        {"DialogGameSetting/Button_Decide", "", ""},
        {"Btn_Help", "DialogHelp", "help", 1},
        {"DialogHelp/mButtonClose", "", ""},
    });
}

void play(Tour& tour) {
    // Chosen before the login, which brings up the result of the time away.
    tour.game.server.play("gifts");
    tour.player.logIn();
    tour.visit({
        {"", "DialogLeftedResult/mVessamorImage", "idle_result", 1},
        {"DialogLeftedResult/Button_OK", "", ""},
    });
    tour.passRankUp();
    emptyTheBox(tour);
    // The footer's menu gets a second to slide in before buttons6 is tapped.
    tour.player.tap("ScreenFooter/buttonMenuIn");
    tour.player.play(1);
    tour.player.tap("ScreenFooter/buttons6");
    changeTheProfile(tour);
    changeTheSettings(tour);
}

const Tour::Entry kEntry("presents", play);

}  // namespace
}  // namespace world

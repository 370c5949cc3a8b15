/*
 * Declares the menu screen. OnEnabledScreen binds the buttons, and the private routines serve the
 * three whose tap may have to wait for the player's answer before anything happens.
 */
#pragma once

#include "common/widgets/HomeHeader.h"
#include "shell/screens/ScreenBase.h"

namespace game {

// The menu of settings, help, and everything around the account.
class ScreenEtc : public ScreenBase {
public:
    void OnEnabledScreen() override;
    void OnBackKey() override;

private:
    Routine<> OnSupport();
    Routine<> OpenGameSetting();
    Routine<> OpenToTitleConfirm();

    HomeHeader* header;
    CustomButton *Btn_Back, *Btn_ToTitle, *Btn_PlayerInfo, *Btn_Story, *Btn_Zukan, *Btn_GameSetting,
        *Btn_SoundSetting, *Btn_PushSetting, *Btn_EnergySetting, *Btn_DataDL, *Btn_Rule, *Btn_Help,
        *Btn_Support, *Btn_GooglePlay;
    // Repeats each widget pointer declared above; a button added there needs its name here too.
    WIDGETS(header, Btn_Back, Btn_ToTitle, Btn_PlayerInfo, Btn_Story, Btn_Zukan, Btn_GameSetting,
            Btn_SoundSetting, Btn_PushSetting, Btn_EnergySetting, Btn_DataDL, Btn_Rule, Btn_Help,
            Btn_Support, Btn_GooglePlay)
};

}  // namespace game

/*
 * Fills the menu screen at each showing: it lights the footer's entry, sets up the header and
 * gives every button its handler. Most buttons just open a dialog. Those that need an answer or a
 * check first start a routine, which waits for it and then acts or quietly ends.
 */
#include "startup/menu/ScreenEtc.h"

#include "net/NetworkManager.h"
#include "pool/player/SettingQueries.h"
#include "shell/dialogs/Ask.h"
#include "shell/screens/SceneManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/sound/MySoundManagerScript.h"
#include "startup/menu/ScreenFooter.h"

namespace game {

void ScreenEtc::OnEnabledScreen() {
    ScreenFooter::selectMenu(FooterEvent::ETC);
    MySoundManagerScript::Instance().PlayBGM(SOUND_BGM_NUM::HOME);
    header->Initialize(shown());
    header->SetView();

    const std::pair<CustomButton*, const char*> dialogs[] = {
        {Btn_Rule, ScreenName::Rule},
        {Btn_SoundSetting, ScreenName::SoundSetting},
        {Btn_Help, ScreenName::DialogHelp},
        {Btn_PushSetting, ScreenName::NotificationSetting},
        {Btn_EnergySetting, ScreenName::Dialog},
        {Btn_DataDL, ScreenName::Dialog},
        {Btn_PlayerInfo, ScreenName::PlayerInfo},
        {Btn_Zukan, ScreenName::DialogVessamorPictureBook},
        {Btn_GooglePlay, ScreenName::DialogGooglePlayGameSelect},
    };
    for (auto [button, id] : dialogs) {
        // Copies the pointer, as the table is local and gone by the time of a tap.
        button->onClick(shown(), [id = id] { ScreenManager::Instance().AddDialog(id); });
    }
    // Not in the table above, since it changes the screen instead of laying a dialog over it.
    Btn_Story->onClick(shown(),
                       [] { ScreenManager::Instance().ChangeScreen(ScreenName::StorySelect); });
    Btn_Back->onClick(shown(), [this] { OnBackKey(); });
    Btn_GameSetting->onClick(shown(), [this] { start(shown(), OpenGameSetting()); });
    Btn_Support->onClick(shown(), [this] { start(shown(), OnSupport()); });
    Btn_ToTitle->onClick(shown(), [this] { start(shown(), OpenToTitleConfirm()); });
}

void ScreenEtc::OnBackKey() {
    ScreenManager::Instance().ChangeScreen(ScreenName::CityHome);
}

Routine<> ScreenEtc::OnSupport() {
    bool isSure = co_await ask("DIALOG_SUPPORT");
    if (isSure) NetworkManager::Instance().LinkToSupportByLogined();
}

// Its one setting, to sell equipment automatically, comes with a VIP level.
Routine<> ScreenEtc::OpenGameSetting() {
    ScreenManager& screens = ScreenManager::Instance();
    // With the right to use it the setting opens at once. Without it the player is asked, and a
    // yes leads to the charge dialog, not to the setting.
    if (poolOf<SettingQueries>().getAutoEquipSellUse()) {
        screens.AddDialog(ScreenName::GameSetting);
        co_return;
    }
    bool wantsToBuy = co_await ask("DIALOG_GAMESETTING_VIPLV_SHORTAGE");
    if (wantsToBuy) screens.AddDialog(ScreenName::Charge);
}

Routine<> ScreenEtc::OpenToTitleConfirm() {
    // The screen stays as it is on a no.
    bool isSure = co_await ask("DIALOG_TOTITLE_CONFIRM");
    if (isSure) SceneManager::Instance().ReturnToTitle();
}

}  // namespace game

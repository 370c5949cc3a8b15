#pragma once

#include <memory>

#include "common/icons/VessamorImageBase.h"
#include "records/replies/GuildRecords.h"
#include "shell/dialogs/ClosableDialog.h"

namespace game {

// Another player's card: talk with her, block her, or stop that. NetworkManager's
// SendGetInteractUserData fetches what it shows, and opens it.
class DialogToInteract : public ClosableDialog {
public:
    void OnEnabledScreen() override;

private:
    Routine<> OnBackKeyWait();
    void showBlock();

    void OnToChat();
    Routine<> OnToBlock();
    Routine<> SendBlockON();
    Routine<> SendBlockOFF();

    CustomButton *button_OutView, *button_ToChat, *button_ToBlock;
    Label *txt_PlayerName, *txt_Level, *txt_Power, *txt_GroupName, *txt_Introduce;
    VessamorImageBase* img_icon;
    WIDGETS(button_OutView, button_ToChat, button_ToBlock, txt_PlayerName, txt_Level, txt_Power,
            txt_GroupName, txt_Introduce, img_icon)

    std::shared_ptr<data::friendship_info_t> userdata;
    bool isBlock = false;
};

}  // namespace game

#pragma once

#include "events/raid/RaidBossInfoList.h"
#include "shell/dialogs/ClosableDialog.h"

namespace game {

struct ArgumentDialogRaidSelectSupport {
    std::string RaidId;
    Ref<RaidBossInfoListScript> List;  // whose row shows the new share area
};

// The finder of a boss asks her guild or everyone for help, every ten minutes at most.
class DialogRaidSelectSupport : public ClosableDialog {
public:
    void OnEnabledScreen() override;

private:
    Routine<> countMinutes();
    Routine<> toRequestSupport(int32_t type);
    void OnRequestSupportComplete(int32_t send_type);

    ArgumentDialogRaidSelectSupport mRaid;

    CustomButton *button_OutView, *button_RequestUnion, *button_RequestAll;
    Label* text_RemainTime;
    WIDGETS(button_OutView, button_RequestUnion, button_RequestAll, text_RemainTime)
};

}  // namespace game

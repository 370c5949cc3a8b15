#pragma once

#include <array>

#include "meta/settings/AutoEquipSellList.h"
#include "pool/player/SettingQueries.h"
#include "shell/dialogs/ClosableDialog.h"

namespace game {

// Lets the player choose the rarities of buildings that are sold as soon as a live earns them.
class DialogGameSetting : public ClosableDialog {
public:
    void OnEnabledScreen() override;

    void ChangeSetting(int32_t ID);
    void UpdateSettingView() { listscript->DataListUpdateAll(selectedflagstmp); }

private:
    Routine<> send();

    CustomButton *Button_OutView, *Button_Close, *Button_Back, *Button_Decide;
    AutoEquipSellList* listscript;
    WIDGETS(Button_OutView, Button_Close, Button_Back, Button_Decide, listscript)

    std::array<SettingQueries::AutoSellDataDummy, 4> selectedflagstmp;
};

}  // namespace game

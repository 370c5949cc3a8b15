#pragma once

#include <vector>

#include "pool/player/SettingQueries.h"
#include "shell/dialogs/ClosableDialog.h"
#include "shell/lists/QmrListView.h"

namespace game {

// A switch has been tapped.
struct NotificationSettingEvent {
    int ID = 0;
};

class NotificationSettingListCell : public QmrListViewCell<SettingSwitch> {
public:
    void UpdateContent(const SettingSwitch& setting) override;

private:
    CustomButton* mButtonSelect;
    Toggle* mToggle;
    Label* mTextName;
    WIDGETS(mButtonSelect, mToggle, mTextName)
    Bag mTaps;
};

using NotificationSettingList = QmrListView<SettingSwitch>;

// Lets the player choose of what the device reminds her. It is kept when she decides.
class DialogNotificationSetting : public ClosableDialog {
public:
    void OnEnabledScreen() override;

private:
    void ChangeSetting(int id);
    void SendChangeSetting();

    CustomButton *mButtonBack, *mButtonDecide;
    NotificationSettingList* mSettingList;
    WIDGETS(mButtonBack, mButtonDecide, mSettingList)

    std::vector<SettingSwitch> mSettings;
};

}  // namespace game

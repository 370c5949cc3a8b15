/*
 * Declares a list of switches whose cells know nothing of the dialog around them. A cell reports a
 * tap as an event that carries just an ID; the dialog receives it, changes its own data and passes
 * all of it down again.
 */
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

struct NotificationSettingListCellData {
    std::string name;
    int ID = 0;
    // True just when the switch's selected is 1.
    bool isSelected = false;
};

class NotificationSettingListCell : public QmrListViewCell<NotificationSettingListCellData> {
public:
    void UpdateContent(const NotificationSettingListCellData& setting) override;

private:
    CustomButton* mButtonSelect;
    Toggle* mToggle;
    Label* mTextName;
    WIDGETS(mButtonSelect, mToggle, mTextName)
    Bag mTaps;
};

class NotificationSettingList : public QmrListView<NotificationSettingListCellData> {
public:
    // Rebuilds the cells' data from all the settings, in their order.
    void DataListUpdateAll(const std::vector<SettingSwitch>& settings);
};

// Lets the player choose of what the device reminds her. It is kept when she decides.
class DialogNotificationSetting : public ClosableDialog {
public:
    void OnEnabledScreen() override;

    // Flips the entry with this ID in the dialog's copy; an unknown ID changes nothing.
    void ChangeSetting(int id);
    // Saves a flag for each entry, changed or not, then closes.
    void SendChangeSetting();

private:
    CustomButton *mButtonBack, *mButtonDecide;
    NotificationSettingList* mSettingList;
    WIDGETS(mButtonBack, mButtonDecide, mSettingList)

    std::vector<SettingSwitch> mSettings;
};

}  // namespace game

/*
 * Edits a copy of the notification switches. A tap in a cell publishes the setting's ID, the
 * dialog flips that entry in its copy and fills the list again from it. The copy is written to the
 * settings when the player decides; leaving by the back button drops it.
 */
#include "startup/services/DialogNotificationSetting.h"

#include "base/settings/SettingSaveData.h"

namespace game {

void NotificationSettingListCell::UpdateContent(const NotificationSettingListCellData& setting) {
    mTextName->setText(setting.name);
    mToggle->setOn(setting.isSelected, false);
    // A cell can be filled again and again. A handler left from an earlier fill would publish a
    // second event for one tap, and two flips of the same ID cancel out.
    mTaps.clear();
    // The ID is captured by value, because the reference to the setting needn't outlive this call.
    mButtonSelect->onClick(mTaps, [id = setting.ID] { publish(NotificationSettingEvent{id}); });
}

void NotificationSettingList::DataListUpdateAll(const std::vector<SettingSwitch>& settings) {
    std::vector<NotificationSettingListCellData> cells;
    for (const SettingSwitch& setting : settings)
        cells.push_back({setting.name, setting.ID, setting.selected == 1});
    SetUpScroll(std::move(cells));
}

void DialogNotificationSetting::OnEnabledScreen() {
    ClosableDialog::OnEnabledScreen();
    closeWith({mButtonBack});
    mButtonDecide->onFirstClick(shown(), [this] { SendChangeSetting(); });
    receive<NotificationSettingEvent>(shown(),
                                      [this](const auto& event) { ChangeSetting(event.ID); });
    mSettings = poolOf<SettingQueries>().getNotificationSettingList();
    mSettingList->DataListUpdateAll(mSettings);
}

void DialogNotificationSetting::ChangeSetting(int id) {
    for (SettingSwitch& setting : mSettings) {
        // The negation turns 1 into 0 and 0 into 1, the two values that the list and the saved
        // flag tell apart.
        if (setting.ID == id) setting.selected = !setting.selected;
    }
    mSettingList->DataListUpdateAll(mSettings);
}

void DialogNotificationSetting::SendChangeSetting() {
    localPreferences().together([this] {
        for (const SettingSwitch& setting : mSettings) {
            SettingSaveData::SaveLocalNotificationFlag(setting.ID, setting.selected);
        }
    });
    close();
}

}  // namespace game

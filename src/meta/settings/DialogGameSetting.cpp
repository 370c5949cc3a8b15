#include "meta/settings/DialogGameSetting.h"

#include "net/Call.h"

namespace game {

void DialogGameSetting::OnEnabledScreen() {
    closeWith({Button_Close, Button_Back}, Button_OutView);
    Button_Decide->onFirstClick(shown(), [this] { start(shown(), send()); });
    receive<GameSettingEvent>(shown(), [this](const auto& event) { ChangeSetting(event.ID); });
    selectedflagstmp = poolOf<SettingQueries>().getAutoSellList();
    UpdateSettingView();
}

void DialogGameSetting::ChangeSetting(int32_t ID) {
    for (SettingSwitch& entry : selectedflagstmp) {
        if (entry.ID == ID) entry.selected = !entry.selected;
    }
    UpdateSettingView();
}

Routine<> DialogGameSetting::send() {
    std::vector<int32_t> flags;
    for (const SettingSwitch& entry : selectedflagstmp) flags.push_back(entry.selected);
    co_await call(NetworkManager::callChangeAutoSell, flags);
    close();
}

}  // namespace game

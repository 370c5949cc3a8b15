/*
 * Edits a copy of the auto-sell switches. A tapped cell publishes its ID, the matching entry is
 * flipped and the list is rebuilt from the copy. Only the decide button sends the copy to the
 * server.
 */
#include "meta/settings/DialogGameSetting.h"

#include "net/Call.h"
#include "pool/core/ViewChanges.h"
#include "records/replies/PlayerRecords.h"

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
    // The position decides which flag is meant, not the ID: entry 0 ends up in auto_sale_0. The
    // array must keep that order.
    for (const SettingSwitch& entry : selectedflagstmp) flags.push_back(entry.selected);
    // The player's record changes only after a reply; the dialog closes either way.
    if (co_await call(NetworkManager::callChangeAutoSell, flags)) {
        poolOf<ViewChanges>().amendPlayer([&](data::pcrec& pc) {
            pc.flags.auto_sale_0 = flags[0];
            pc.flags.auto_sale_1 = flags[1];
            pc.flags.auto_sale_2 = flags[2];
            pc.flags.auto_sale_3 = flags[3];
        });
    }
    close();
}

}  // namespace game

/*
 * Words the received rewards as one text, for a single receipt or for all at once, and shows it.
 */
#include "common/dialogs/RewardMessage.h"

#include "shell/dialogs/DialogTextMessageCommon.h"
#include "shell/text/TextManager.h"

namespace game {

void RewardMessage::show(const std::vector<data::anyreward>& items) const {
    const TextManager& texts = TextManager::instance();
    std::string detail = isAll ? texts.GetItemIkkatuReceiveText(items, isToPresentbox)
                               : texts.GetItemOneReceiveText(items, isToPresentbox);
    showTextMessage({detail, is_send_message, is_block});
}

// Null entries are left out; a missing list counts as an empty one, and the message is shown even
// then.
void RewardMessage::show(const data::Records<data::anyreward>& items) const {
    std::vector<data::anyreward> present;
    if (items) {
        for (const auto& item : *items) {
            if (item) present.push_back(*item);
        }
    }
    show(present);
}

}  // namespace game

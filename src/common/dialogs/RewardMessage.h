#pragma once

#include <vector>

#include "records/replies/ResponseBody.h"
#include "records/replies/RewardRecords.h"

namespace game {

// Tells the player what she has just received. Give it what the call's own reply has brought, for
// the pool may still hold the rewards of an earlier one:
//     RewardMessage{.isAll = true, .isToPresentbox = hasOverflown}.show(reply->anyreward_gets);
struct RewardMessage {
    bool isAll = false;                             // all at once: it lists six kinds at most
    bool isToPresentbox = false;                    // some have gone to the present box
    bool is_send_message = true, is_block = false;  // see DialogTextMessageCommonParam

    void show(const std::vector<data::anyreward>& items) const;
    void show(const data::Records<data::anyreward>& items) const;
};

}  // namespace game

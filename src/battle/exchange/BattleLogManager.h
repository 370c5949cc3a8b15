#pragma once

#include <string>

#include "battle/exchange/BattleTransfar.h"
#include "battle/exchange/ResponceLog.h"

namespace game {

// Asks the server for battles and for their ends, and keeps what it says of the present one. Each
// routine tells whether it has got a reply that is of use.
class BattleLogManager {
public:
    ResponceLog& Currentbattlelog() { return currentbattlelog; }

    Routine<bool> GetBattleLogAsync(BattleStackData type, RequestArray request);
    Routine<bool> GetTutorialBattleLogAsync();
    Routine<bool> GetButtleResultResponse(BattleStackData type, RequestArray request);

    static Routine<Reply> ChangeTransfarMessage(BattleStackData type,
                                                BattleTransfarBase::TransfarMode mode,
                                                const RequestArray& request) {
        return BattleTransfarBase::of(type, mode, request).Send();
    }
    static bool IsNotNullResponce(const Reply& reply) { return reply && reply->battle; }

private:
    ResponceLog currentbattlelog;
    bool mIsVersusPriceOld = false;  // the last VS live's start didn't tell what the next costs
};

}  // namespace game

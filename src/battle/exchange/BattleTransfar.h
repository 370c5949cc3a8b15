#pragma once

#include <string>

#include "battle/BattleType.h"
#include "net/RpcMethod.h"

namespace game {

// A call that starts or ends a battle. Each type of battle has a builder below.
class BattleTransfarBase {
public:
    enum TransfarMode { Start, End };
    static BattleTransfarBase of(BattleStackData type, TransfarMode mode,
                                 const RequestArray& request);

    Routine<Reply> Send() const;  // with no mask: the player is elsewhere, as often as not

    std::string apiName;
    RpcArguments objData;
};

struct NormalQuestTransfar : BattleTransfarBase {
    NormalQuestTransfar(TransfarMode mode, const RequestArray& request);
};
using BossQuestTransfar = NormalQuestTransfar;  // the request tells them apart

struct RaidTransfar : BattleTransfarBase {
    explicit RaidTransfar(TransfarMode mode);
};

struct PvpTransfar : BattleTransfarBase {
    explicit PvpTransfar(TransfarMode mode);
};

}  // namespace game

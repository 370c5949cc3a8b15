/*
 * Turns a type of battle and a mode into a call's name and arguments, and sends it. The builders
 * read the request and BattleManager at once, so what is booked later doesn't change those
 * arguments. Send() looks at the manager again, and picks the way of sending by the battle that is
 * current then.
 */
#include "battle/exchange/BattleTransfar.h"

#include "battle/BattleManager.h"
#include "net/NetworkManager.h"
#include "pool/player/PlayerQueries.h"
#include "records/replies/QuestRecords.h"

namespace game {

BattleTransfarBase BattleTransfarBase::of(BattleStackData type, TransfarMode mode,
                                          const RequestArray& request) {
    switch (type) {
        case BattleStackData::Raid:
            // The builders add no fields of their own, so nothing is lost when one is returned as
            // its base.
            return RaidTransfar(mode);
        case BattleStackData::PvP:
            return PvpTransfar(mode);
        case BattleStackData::Boss:
            return BossQuestTransfar(mode, request);
        case BattleStackData::Tutorial:
            // The tutorial has one call, whatever the mode. Its number is 1 for the second battle
            // and 0 for the first, as GetTutorialBattleLogAsync() fills it.
            return {"battle/tutorial", {std::to_string(request[0])}};
        default:
            return NormalQuestTransfar(mode, request);
    }
}

namespace {

// Nobody taps for an everyday live.
Routine<Reply> sendEveryday(std::string name, RpcArguments arguments) {
    BattleManager& battle = BattleManager::Instance();
    arguments.isWatched = [&battle] { return battle.isWatched(); };
    Reply reply = co_await NetworkManager::Instance().RequestRPC_Unasked(std::move(name),
                                                                         std::move(arguments));
    // The failure is noted here, but the null reply still goes back, and the caller has to check
    // it.
    if (!reply) battle.noteFailure();
    co_return reply;
}

}  // namespace

Routine<Reply> BattleTransfarBase::Send() const {
    bool isEveryday = BattleManager::Instance().GetCurrentType() == BattleStackData::Normal;
    return isEveryday ? sendEveryday(apiName, objData)
                      : NetworkManager::callBattleTransfar(apiName, objData);
}

NormalQuestTransfar::NormalQuestTransfar(TransfarMode mode, const RequestArray& request) {
    apiName = mode == Start ? "battle/start" : "battle/end";
    mode == Start ? objData.add(request) : objData.add(request[Stage_Id]);
    // A start carries the whole request. Only a boss adds the price check; an everyday request
    // such as {stage, 0, 0} goes without it.
    if (mode == Start && request[Is_Boss] != 0)
        objData.add(atPrice(BattleManager::Instance().GetPrice()));
}

RaidTransfar::RaidTransfar(TransfarMode mode) {
    apiName = mode == Start ? "battle/raid_start" : "battle/raid_end";
    objData.add(BattleManager::Instance().GetRaidId());
}

PvpTransfar::PvpTransfar(TransfarMode mode) {
    const BattleManager& battle = BattleManager::Instance();
    const BattleManager::VersusLive& versus = battle.GetVersusLive();
    if (mode == Start) {
        apiName = "battle/pvp_start";
        objData.add(versus.opponent);
        objData.add(battle.BuyType);
        objData.add(atPrice(battle.GetPrice()));
    } else {
        apiName = "pvp/pvp_end";
        objData.add(poolOf<PlayerQueries>().getPlayerID());
        objData.add(versus.opponent);
        // Known since the start: PreparationBeforeBattleStart() has copied it from the battle's
        // record.
        objData.add(versus.isWin);
    }
}

}  // namespace game

/*
 * Merges the server's replies into the pool and tells listeners of the change. SetDataPool first
 * drops another player's state, then sets aside what the merge would overwrite, lays the text over
 * the pool, puts the kept parts back, and only then updates the reactive values and sends events.
 * A new pool takes over the answers to poolOf, and its destructor returns them to the pool before
 * it.
 */
#include "pool/DataPoolManager.h"

#include <utility>

#include "engine/records/UpdateJson.h"
#include "pool/core/Neighbours.h"
#include "pool/core/PoolEvents.h"
#include "pool/core/ReplyMerge.h"
#include "records/replies/BattleRecords.h"
#include "records/replies/PlayerRecords.h"
#include "records/replies/RewardRecords.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace game {

template <class... Features>
void PoolOf<Features...>::answer(DataPoolManager* pool) {
    ((gPoolOf<Features> = pool), ...);
    // Neither is in the list of features, so the fold above doesn't reach them.
    gPoolOf<PoolCore> = gPoolOf<DataPoolManager> = pool;
}

// mOuter has to read the former pool before answer() replaces it. Nested pools must therefore go
// in the reverse order of their making.
DataPoolManager::DataPoolManager() : mOuter(gPoolOf<DataPoolManager>) {
    answer(this);
    auto reportScores = [this](int32_t value) {
        if (value != 0) SendLeaderboard();
    };
    RP_PlayerLevel.on(instanceObj, reportScores);
    RP_VessamorCount.on(instanceObj, reportScores);
    RP_BossDefeatCount.on(instanceObj, [this](int32_t value) {
        if (value != 0) checkClearAchivement_BossWin();
    });
}

DataPoolManager::~DataPoolManager() {
    answer(mOuter);
}

void DataPoolManager::SetDataPool(std::string_view responseText,
                                  const data::tinyresponse& latestResponse) {
    const auto& latest = latestResponse.result;
    if (latest && latest->pc && !latest->pc->uid.empty()) {
        // The same uid in another world counts as another player. At the first login mLastPlayer
        // is empty, and nothing is dropped.
        std::pair player(latest->pc->uid, getWorldID());
        if (!mLastPlayer.first.empty() && mLastPlayer != player) startOver();
        mLastPlayer = std::move(player);
    }

    // Taken only after startOver(), which puts a new object into datapool.result.
    data::responsebody& pooled = getPoolResult();
    // Only a login brings bonuses.
    auto unreadBonuses = latest && latest->pc && latest->loginbonus_get
                             ? pooled.loginbonus_get
                             : data::Records<data::loginbonus_items>();
    responsepool_tool_1::forgetOlder(pooled, latestResponse.method);
    if (latest && latest->openevents) pooled.openevents = nullptr;  // those that it omits are over
    // The raid that she has chosen. A live's reply tells of one that was just found.
    auto chosenRaid = std::exchange(pooled.marshaling, nullptr);
    updateJson(responseText, datapool);
    // Only raid/marshaling itself may change the choice; after other methods the former one
    // returns, even if it was null.
    if (latestResponse.method != "raid/marshaling") pooled.marshaling = std::move(chosenRaid);
    responsepool_tool_1::commit_DP_difference(pooled);
    poolChanged();
    if (unreadBonuses) keepLoginBonuses(*unreadBonuses);

    setReactivePropertys();
    Check_ModifiedView(false, latest.get());
    if (latest && (latest->items || latest->items_modified || latest->items_deleted ||
                   latest->equips_modified || latest->equips_deleted)) {
        publish(SoukoChangeEvent());
    }
    if (latest && latest->battle && latest->battle->pass) addLeftedResult(*latest->battle->pass);
}

void DataPoolManager::startOver() {
    forgetPlayer();
    for (std::string_view result : ScreenName::RESULTS)
        ScreenManager::Instance().DropStockDialogs(std::string(result));
    Connected<ChatClient>::get().forgetPlayer();
    // What came before the login is about the account.
    auto fresh = std::make_shared<data::responsebody>();
    fresh->worlds = getPoolResult().worlds;
    fresh->gamedata = getPoolResult().gamedata;
    datapool.result = std::move(fresh);
}

void DataPoolManager::clearPlayerData() {
    // mLastPlayer stays, so the next login can still tell whether it is the same player.
    getPoolResult().pc = nullptr;
    poolChanged();
}

}  // namespace game

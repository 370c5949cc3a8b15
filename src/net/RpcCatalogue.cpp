/*
 * Fills in the arguments of calls that take them from the pool, and clears pooled answers that are
 * about to be asked for anew, so that the old ones aren't found in the meantime. The catalogue's
 * methods name these functions as their prepare step.
 */
#include "net/RpcCatalogue.h"

#include "pool/player/GuildQueries.h"
#include "pool/player/PlayerQueries.h"
#include "pool/rewards/PresentQueries.h"
#include "records/replies/GuildRecords.h"
#include "records/replies/PlayerRecords.h"
#include "records/replies/RewardRecords.h"

namespace game {
namespace {

// Marks the pool as changed before it hands out the writable result, even if the caller then finds
// nothing to clear.
data::responsebody& pooled() {
    poolOf<PoolCore>().poolChanged();
    return poolOf<PoolCore>().getPoolResult();
}

// Empty when nothing can be received. Of presents 5, 6 and 7, where 6 has another status, it gives
// "5" and "7".
RpcArguments receivable(const PresentQueries::Presents& presents) {
    RpcArguments ids;
    for (const auto& present : presents) {
        auto status = poolOf<PresentQueries>().getPresentBox_UketoriStatus(*present);
        if (status == PresentQueries::CANRECEIVE) ids.add(present->present_id);
    }
    return ids;
}

}  // namespace

void RpcCatalogue::world(RpcArguments& arguments) {
    // A whole new list is assigned, so whatever was passed goes, condition and isWatched included.
    arguments = {std::to_string(poolOf<PlayerQueries>().getWorldID())};
}

void RpcCatalogue::homeInfo(RpcArguments& arguments) {
    arguments = {"0"};
    pooled().openevents = nullptr;
}

void RpcCatalogue::forgetFriendships(RpcArguments&) {
    pooled().friendship_info.reset();
}

void RpcCatalogue::allPresents(RpcArguments& arguments) {
    arguments = receivable(poolOf<PresentQueries>().getPresentBox_PresentListALL());
}

void RpcCatalogue::allMessages(RpcArguments& arguments) {
    arguments = receivable(poolOf<PresentQueries>().getPresentBox_MessageListALL());
}

void RpcCatalogue::forgetGuilds(RpcArguments&) {
    // found is emptied and our becomes a fresh default record, while approaching stays as it is.
    if (const auto& guilds = pooled().union_) {
        guilds->found.clear();
        guilds->our.emplace();
    }
}

void RpcCatalogue::forgetGuildRequest(RpcArguments&) {
    if (const auto& guilds = pooled().union_) guilds->approaching.reset();
}

void RpcCatalogue::ownGuild(RpcArguments& arguments) {
    arguments = {poolOf<GuildQueries>().getGuildIDForChat()};
}

bool RpcCatalogue::onlyTells(std::string_view method) {
    static constexpr RpcMethod kAll[] = {
        callHomeInfo,           callChatGetInteractUser, callGetHaveVessamorList,
        callGetHenseiData,      callGetEquipOmikujiList, callEquipList,
        callItemList,           callPieceList,           callGetStageList,
        callPvpInfoList,        callPvpShopList,         callRaidBossInfoList,
        callRaidBossInfoUpdate, callGetAllProductList,   callGachaCurrent,
        callPresentGetList,     callGetMissionList,      callGetGuildHome,
        callGetGuildDetail,     callGetGuildSuggest,     callGetGuildMembers,
        callGetGuildSubmitList};
    // Compares the text of the names, so a method that shares one with a listed entry counts too,
    // such as callGetStageListNoMask.
    return std::ranges::find(kAll, method, &RpcMethod::name) != std::end(kAll);
}

}  // namespace game

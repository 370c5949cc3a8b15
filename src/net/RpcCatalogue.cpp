#include "net/RpcCatalogue.h"

#include "pool/DataPoolManager.h"
#include "records/replies/GuildRecords.h"
#include "records/replies/PlayerRecords.h"
#include "records/replies/RewardRecords.h"

namespace game {
namespace {

data::responsebody& pooled() {
    DataPoolManager::GetInstance().poolChanged();
    return DataPoolManager::GetInstance().getPoolResult();
}

RpcArguments receivable(const PresentQueries::Presents& presents) {
    RpcArguments ids;
    for (const auto& present : presents) {
        auto status = DataPoolManager::GetInstance().getPresentBox_UketoriStatus(*present);
        if (status == PresentQueries::CANRECEIVE) ids.add(present->present_id);
    }
    return ids;
}

}  // namespace

void RpcCatalogue::world(RpcArguments& arguments) {
    arguments = {std::to_string(DataPoolManager::GetInstance().getWorldID())};
}

void RpcCatalogue::homeInfo(RpcArguments& arguments) {
    arguments = {"0"};
    pooled().openevents = nullptr;
}

void RpcCatalogue::forgetFriendships(RpcArguments&) {
    pooled().friendship_info.reset();
}

void RpcCatalogue::allPresents(RpcArguments& arguments) {
    arguments = receivable(DataPoolManager::GetInstance().getPresentBox_PresentListALL());
}

void RpcCatalogue::allMessages(RpcArguments& arguments) {
    arguments = receivable(DataPoolManager::GetInstance().getPresentBox_MessageListALL());
}

void RpcCatalogue::forgetGuilds(RpcArguments&) {
    if (const auto& guilds = pooled().union_) {
        guilds->found.clear();
        guilds->our.emplace();
    }
}

void RpcCatalogue::forgetGuildRequest(RpcArguments&) {
    if (const auto& guilds = pooled().union_) guilds->approaching.reset();
}

void RpcCatalogue::ownGuild(RpcArguments& arguments) {
    arguments = {DataPoolManager::GetInstance().getGuildIDForChat()};
}

}  // namespace game

/*
 * Reads the player's guild, guild suggestions, other players' profiles and the chat block list out
 * of the pool. Guild data is reached through guildsOf, which gives an empty reply when there is
 * none, so its callers need no test for that. MyGuildMember, SubmitListMember and
 * MyUnionEntryUnionId are filled from outside and kept until forgetPlayer. Block list entries may
 * be uids or room names, and Blocked reduces both to uids. Only amendChatBlock changes pooled
 * records.
 */
#include "pool/player/GuildQueries.h"

#include <algorithm>
#include <set>

#include "base/addresses/AppDefine.h"
#include "engine/core/Log.h"
#include "engine/core/Utf.h"
#include "pool/core/Neighbours.h"
#include "pool/core/Values.h"
#include "pool/DataPoolManager.h"
#include "records/replies/GuildRecords.h"
#include "shell/text/TextManager.h"

namespace game {
namespace {

using Guild = std::shared_ptr<data::orgrec>;
using Profile = std::shared_ptr<data::friendship_info_t>;

const data::responses_union& guildsOf(const PoolCore& pool) {
    // Static, since callers get a reference to it.
    static const data::responses_union none;
    const auto& guilds = pool.getPoolResult().union_;
    return guilds ? *guilds : none;
}

// Null when it isn't there.
Guild findGuild(const std::vector<Guild>& guilds, const std::string& id) {
    // An empty id matches nothing, so an empty MyUnionEntryUnionId can't pick a guild whose org_id
    // is empty too. Null entries are passed over.
    auto found = std::ranges::find_if(
        guilds, [&](const Guild& guild) { return guild && !id.empty() && guild->org_id == id; });
    return found == guilds.end() ? nullptr : *found;
}

// Whom the player has blocked.
struct Blocked : std::set<std::string> {
    explicit Blocked(const GuildQueries& pool) {
        for (const std::string& uid : pool.getChatBlockUserUIDList()) {
            insert(ChatClient::getParsonalUIDByRoomName(uid));
        }
        // An entry that yields no uid would leave an empty string here, and then each name without
        // a uid would count as blocked.
        erase("");
    }
};

}  // namespace

// Clears what the screens have filled in, so that it doesn't carry over to another player. The
// pooled guild records stay as they are.
void GuildQueries::forgetPlayer() {
    MyGuildMember.clear();
    SubmitListMember.clear();
    MyUnionEntryUnionId.clear();
}

// --- the player's guild ---

Guild GuildQueries::MyGuildData() const {
    const auto& own = guildsOf(*this).our;
    // The player's own guild comes as a list, of which the first entry is taken.
    return own && !own->empty() ? own->front() : nullptr;
}

std::string GuildQueries::getGuildIDForChat() const {
    Guild guild = MyGuildData();
    return guild ? guild->org_id : "";
}

GuildQueries::GuildRole GuildQueries::getMyGuildData_MyPosition() const {
    Guild guild = MyGuildData();
    if (!guild || guild->org_id.empty()) return GuildRole::Member;
    const std::string& self = player().uid;
    const auto& members = guild->members._;
    // The member list decides, and the guild's leader field is asked only when the player isn't in
    // that list. perm is cast as it is, so its numbers have to match GuildRole: 0, 1 and 2.
    auto found = std::ranges::find(members, self, &data::union_member_perm_t::uid);
    if (found != members.end()) return static_cast<GuildRole>(found->perm);
    return guild->leader == self ? GuildRole::Leader : GuildRole::Member;
}

std::string GuildQueries::getMyGuildData_MenberCount_string() const {
    // Counts MyGuildMember, not the members in the guild record, so it reads "0/50" until that
    // list is filled.
    return text(MyGuildMember.size(), "/", GuildMemberCountLimitMax);
}

std::string GuildQueries::getMyGuildData_Name() const {
    Guild guild = MyGuildData();
    return guild ? guild->name : "";
}

int32_t GuildQueries::getMyGuildData_Level() const {
    Guild guild = MyGuildData();
    return guild ? guild->level : 0;
}

std::string GuildQueries::getMyGuildData_Announce() const {
    Guild guild = MyGuildData();
    return guild ? guild->announce : "";
}

std::string GuildQueries::getMemberShipIconTextureNameByID(GuildRole role) {
    return AppDefine::getResourceImageByImage(text("Union/role_", static_cast<int>(role)));
}

// --- guilds that could be joined ---

bool GuildQueries::ExistApproachIdInSuggest() const {
    return findGuild(guildsOf(*this).suggest, MyUnionEntryUnionId) != nullptr;
}

std::vector<GuildQueries::RecommendedGuild> GuildQueries::getRecommendedGuildList() const {
    std::vector<Guild> guilds = guildsOf(*this).suggest;
    Guild wanted = findGuild(guilds, MyUnionEntryUnionId);
    // Taken out here so that it isn't listed twice when it goes to the front below.
    std::erase(guilds, wanted);  // null as well
    // The sort reads acttime through the pointers, so nulls must be gone before it.
    std::erase(guilds, nullptr);
    // Of two that were active at the same time, the server's last comes first.
    std::ranges::reverse(guilds);
    // A stable sort keeps the reversed order among equals: times A 50, B 70, C 50 are reversed to
    // C, B, A and then sorted to B, C, A.
    std::ranges::stable_sort(guilds, std::ranges::greater(),
                             [](const Guild& guild) { return guild->acttime; });
    // The found guilds are searched only when the server hasn't suggested the wanted one. A guild
    // from there gets isRequested and an ActTime of 0, while a suggested one keeps its time.
    Guild requested = wanted ? nullptr : findGuild(guildsOf(*this).found, MyUnionEntryUnionId);
    if (wanted || requested) guilds.insert(guilds.begin(), wanted ? wanted : requested);

    std::vector<RecommendedGuild> list;
    for (const Guild& guild : guilds) {
        // The guild put in front counts towards the limit, so it can push out the one that was
        // active longest ago.
        if (list.size() == GUILD_RECOMMEND_MAX) break;
        list.push_back({.GuildId = guild->org_id,
                        .GuildName = text(guild->name, " (", guild->org_id, ")"),
                        .IntroductionMessage = guild->introduction,
                        .GuildLevel = guild->level,
                        .MemberCountNow = static_cast<int32_t>(guild->members._.size()),
                        .isAutoApproval = guild->rule.mode > 0,
                        .isRequested = guild == requested,
                        .ActTime = guild == requested ? 0 : guild->acttime});
    }
    return list;
}

// --- other players ---

Profile GuildQueries::getInteractUserData(const std::string& uid) const {
    // The uid lies inside pc, so pooledRecord has to be told where the key is. As a template
    // argument, the lambda must be constexpr and capture nothing.
    constexpr auto uidOf = [](const Profile& profile) -> const std::string& {
        return profile->pc.uid;
    };
    return pooledRecord<&data::responsebody::friendship_info, uidOf>(uid);
}

std::string GuildQueries::getInteractUserFavoriteVessamorIconAssetID(
    const data::friendship_info_t* profile) const {
    // A letter stands before the character's id.
    std::string_view favourite = profile ? std::string_view(profile->pc.like_musume) : "";
    // An id such as "c12" gives 12. The test for empty comes first because substr(1) throws on an
    // empty view.
    return all().getIconAssetID(favourite.empty() ? 0 : toNumber(favourite.substr(1)));
}

// --- chats with one other player ---

std::vector<GuildQueries::dataDummy_ChatPersonalData> GuildQueries::getChatPersonalList(
    const std::vector<std::string>& rooms) const {
    constexpr size_t kLongest = 16;  // in UTF-16 units, as players see them counted elsewhere
    const ChatClient& chat = Connected<ChatClient>::get();
    std::vector<dataDummy_ChatPersonalData> list;
    for (const std::string& room : rooms) {
        std::string uid = ChatClient::getParsonalUIDByRoomName(room);
        Profile profile = getInteractUserData(uid);
        if (!profile || getChatBlackListUser(uid)) continue;

        std::string message = chat.GetLatestMessageAtRoomByWSLOG(room);
        // A message of exactly 16 units stays whole. From 17 on, 15 are kept and the omission text
        // follows.
        if (utf16Length(message) > kLongest) {
            message = std::string(utf16Prefix(message, kLongest - 1)) +
                      TextManager::instance().Get("CHAT_PERSONAL_LIST_OMISSION_STR");
        }
        int64_t latest = chat.GetLatestTimeByRoomName(room);
        // A room is new when its latest message is later than this saved time, and the later of
        // the two becomes the timestamp.
        int64_t seen = chat.LoadLatestTimeAtRoom(room);
        list.push_back({.chatId = room,
                        .Name = profile->pc.name,
                        .LatestMessage = message,
                        .PlayerIconID = getInteractUserFavoriteVessamorIconAssetID(profile.get()),
                        .isNew = seen < latest,
                        .timestamp = std::max(seen, latest)});
    }
    return list;
}

// --- players who have been blocked ---

bool GuildQueries::getChatBlackListUser(const std::string& uid) const {
    return derived<Blocked>().contains(ChatClient::getParsonalUIDByRoomName(uid));
}

const std::vector<std::string>& GuildQueries::getChatBlockUserUIDList() const {
    static const std::vector<std::string> nobody;
    const auto& entries = pooled(&data::responsebody::chatentrys);
    return entries.empty() ? nobody : entries[0]->blackuids;
}

void GuildQueries::amendChatBlock(const std::string& uid, bool isBlocked) {
    const auto& entries = pooled(&data::responsebody::chatentrys);
    // Expects a plain uid, as isHers compares with it directly. Without a chat entry, or when the
    // player is already in the wanted state, nothing changes and poolChanged isn't called.
    if (entries.empty() || getChatBlackListUser(uid) == isBlocked) return;
    auto& blocked = entries[0]->blackuids;
    auto isHers = [&](const auto& room) {
        return ChatClient::getParsonalUIDByRoomName(room) == uid;
    };
    // The same player may be stored as a uid and as a room name. Unblocking has to remove both, or
    // Blocked would still contain the uid.
    std::erase_if(blocked, isHers);
    if (isBlocked) blocked.push_back(uid);
    // Blocked is derived from this list, so the pool is told of the change, and only once the list
    // is complete.
    poolChanged();
}

std::vector<Profile> GuildQueries::getChatBlockList() const {
    std::vector<Profile> profiles;
    for (const std::string& uid : getChatBlockUserUIDList()) {
        // Players whose profile isn't in the pool are left out, so the result can be shorter than
        // the block list.
        if (Profile profile = getInteractUserData(uid)) profiles.push_back(std::move(profile));
    }
    return profiles;
}

}  // namespace game

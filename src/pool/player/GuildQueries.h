#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "pool/core/PoolCore.h"

namespace game {

// The player's guild, and the chat's rooms and block list.
class GuildQueries : public virtual PoolCore {
public:
    static constexpr int GuildMemberCountLimitMax = 50, GUILD_RECOMMEND_MAX = 9;
    enum class GuildRole : int32_t { Member, SubLeader, Leader };

    // --- what the guild screens have asked for; they fill it ---
    using Players = std::vector<std::shared_ptr<data::pcrec>>;
    Players MyGuildMember;
    Players SubmitListMember;         // who wants to join the player's guild
    std::string MyUnionEntryUnionId;  // the guild that the player wants to join; empty: none
    void forgetPlayer();

    // --- the player's guild ---
    std::shared_ptr<data::orgrec> MyGuildData() const;  // null without one
    std::string getGuildIDForChat() const;              // empty without one
    std::string getGuildId() const { return getGuildIDForChat(); }
    bool getGuildJoined() const { return !getGuildIDForChat().empty(); }
    GuildRole getMyGuildData_MyPosition() const;
    std::string getMyGuildData_MenberCount_string() const;
    std::string getMyGuildData_Name() const;  // empty or 0 without one
    int32_t getMyGuildData_Level() const;
    std::string getMyGuildData_Announce() const;
    static std::string getMemberShipIconTextureNameByID(GuildRole role);

    // --- guilds that could be joined ---
    struct RecommendedGuild {
        std::string GuildId, GuildName, IntroductionMessage;
        int32_t GuildLevel = 0;
        int32_t MemberCountNow = 0, MemberCountMax = GuildMemberCountLimitMax;
        bool isAutoApproval = false;  // joining needs no consent
        bool isRequested = false;     // it is listed only because the player wants to join it
        int32_t ActTime = 0;          // when it was active last; not known of that one
    };
    // First the one that the player wants to join, then those that were active last.
    std::vector<RecommendedGuild> getRecommendedGuildList() const;
    bool ExistApproachIdInSuggest() const;  // the server has suggested the first one

    // --- other players, as last asked for; by uid ---
    std::shared_ptr<data::friendship_info_t> getInteractUserData(const std::string& uid) const;
    // Of their favourite character; a default one for null.
    std::string getInteractUserFavoriteVessamorIconAssetID(
        const data::friendship_info_t* profile) const;

    // --- chats with one other player ---
    struct dataDummy_ChatPersonalData {
        std::string chatId;  // the room
        std::string Name, LatestMessage;
        std::string PlayerIconID;  // an asset id
        bool isNew = false;
        int64_t timestamp = 0;  // Unix milliseconds
    };
    // Without blocked players, and those of whom nothing is known.
    std::vector<dataDummy_ChatPersonalData> getChatPersonalList(
        const std::vector<std::string>& rooms) const;

    // --- players who have been blocked ---
    bool getChatBlackListUser(const std::string& uid) const;  // or the room for the two of them
    const std::vector<std::string>& getChatBlockUserUIDList() const;
    std::vector<std::shared_ptr<data::friendship_info_t>> getChatBlockList() const;
    void amendChatBlock(const std::string& uid, bool isBlocked);  // once the server has agreed
};

}  // namespace game

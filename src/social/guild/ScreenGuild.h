#pragma once

#include <string>

#include "engine/core/Property.h"
#include "net/RpcMethod.h"
#include "pool/player/GuildQueries.h"
#include "shell/screens/ScreenBase.h"
#include "social/guild/GuildMemberList.h"
#include "social/guild/RecommendedGuildList.h"

namespace game {

// The guilds that the player could join, or her own with its members.
class ScreenGuild : public ScreenBase {
public:
    enum class GuildHomeType { Normal, IgnoreUnionEntries };
    enum RuleMode { AcceptNeccesary, AcceptUnneccesary };
    using Role = GuildQueries::GuildRole;
    static constexpr int GUILD_CREATE_GEM_COUNT = 5;

    static ScreenGuild* find();  // null while it isn't loaded

    // Asks where the player stands. When that fails, what was known stays.
    static Routine<Reply> fetchHome();
    // A call of this screen and its dialogs. Others may have let her in, expelled her or answered a
    // request, so that after a refusal the screen is loaded anew.
    static Routine<Reply> act(Routine<Reply> request);

    void Initialize() override;
    void OnEnabledScreen() override;
    void OnBackKey() override;

    // Asks the server where the player stands, and shows that.
    void SendGuildHome(GuildHomeType type = GuildHomeType::Normal);
    // Opens the guild's details; for the suggestions, it only brings the guild into their list.
    void SendGuildDetail(const std::string& guild_id, bool for_suggest);
    void ScreenSetting();  // builds the view from the pool
    void RefreshScreen();
    void SetIntroduction(const std::string& text);
    void SetIsGuildJoined(bool isJoined);

    // False, and the player is told, while she has only just left a guild.
    bool CheckCanApproach();
    // Joins that guild, asks to, or takes the request back.
    Routine<> approach(std::string guild_id, bool isAutoApproval, int memberCount);

    // Why a reply has no details; empty if it has.
    static std::string checkGuildDetailResponse(const Reply& reply);

    bool IsGuildRequested = false;  // her request waits at the pool's MyUnionEntryUnionId
    Property<bool> EmptySubmitList;

private:
    void showMarker();
    void followOthers();
    Routine<> load(GuildHomeType type);
    Routine<bool> loadUnasked();
    Routine<> loadMembers();
    Routine<> loadSuggestions();
    Routine<> loadDetail(std::string guild_id, bool for_suggest);
    void showOwnGuild();

    Routine<> search();
    Routine<> create();
    Routine<> leave();
    Routine<> openSubmitList();

    Object *ViewBaseJoinBefore, *ViewBaseJoinAfter, *Marker_SubmitList, *Marker_GuildLive,
        *Text_Unreached;
    CustomButton *buttonBackHome, *button_GuildSearch, *button_GuildCreate, *Button_Manage,
        *Button_Leave, *Button_SubmitList, *Button_GuildLive;
    Label *Text_Name, *Text_MemberCount, *Text_GroupId, *Text_Introduction, *Text_CreatePrice;
    RecommendedGuildListScript* ListScript_RecommendedGuild;
    GuildMemberListScript* ListScript_GuildMemberList;
    WIDGETS(ViewBaseJoinBefore, ViewBaseJoinAfter, Marker_SubmitList, Marker_GuildLive,
            Text_Unreached, buttonBackHome, button_GuildSearch, button_GuildCreate, Button_Manage,
            Button_Leave, Button_SubmitList, Button_GuildLive, Text_Name, Text_MemberCount,
            Text_GroupId, Text_Introduction, Text_CreatePrice, ListScript_RecommendedGuild,
            ListScript_GuildMemberList)

    bool isGuildJoined = false;
    Bag mBack;  // the back button's, from the first view on
};

}  // namespace game

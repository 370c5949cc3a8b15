/*
 * Fills the list of guilds that the player could join and handles the two buttons of each row.
 * DataListSet() takes the suggestions from the pool and hands itself to the rows as their context,
 * through which they reach the screen. A row keeps what its buttons need, and a tap goes on to
 * ScreenGuild, which talks to the server. Which row may be tapped depends on the pool's
 * MyUnionEntryUnionId and the screen's IsGuildRequested, so both must be right before the rows are
 * filled.
 */
#include "social/guild/RecommendedGuildList.h"

#include "engine/core/Utf.h"
#include "shell/text/TextManager.h"
#include "shell/widgets/ObjectGrayScale.h"
#include "social/guild/GuildDialog.h"
#include "social/guild/ScreenGuild.h"
#include "social/players/Introduction.h"

namespace game {
namespace {

// Its beginning, in one line.
std::string shortened(std::string introduction) {
    constexpr size_t kLongest = 20;
    introduction = inLines(std::move(introduction), 1);
    // Counted in UTF-16 units after the line breaks became spaces: 20 units stay whole, 21 are cut
    // to 20 and get the ellipsis on top.
    if (utf16Length(introduction) <= kLongest) return introduction;
    return std::string(utf16Prefix(introduction, kLongest)) +
           TextManager::instance().getOr("ELLIPSIS", "...");
}

}  // namespace

void RecommendedGuildCell::onStart() {
    // Set once per row. The handlers read the members at the tap, so they act on whichever guild
    // the row shows by then.
    JoinButton->onClick(life(), [this] {
        ScreenGuild& screen = listscript->screen();
        // Bound to the screen's showing and not to the row, which may get another guild while the
        // request runs.
        start(screen.shown(), screen.approach(guild_id, isAutoApproval, member_count));
    });
    DetailButton->onClick(life(),
                          [this] { listscript->screen().SendGuildDetail(guild_id, false); });
}

void RecommendedGuildCell::UpdateContent(const RecommendedGuildCellData& data) {
    guild_id = data.GuildId;
    member_count = data.MemberCountNow;
    isAutoApproval = data.isAutoApproval;
    Text_GuildLevel->setText(std::to_string(data.GuildLevel));
    Text_GuildName->setText(data.GuildName);
    Text_MemberCount->setText(memberCountText(member_count));
    Text_IntroductionMessage->setText(shortened(data.IntroductionMessage));
    // Comes last, since it reads the guild_id and isAutoApproval stored above.
    UpdateButton();
}

void RecommendedGuildCell::UpdateButton() {
    bool isRequested = guild_id == poolOf<GuildQueries>().MyUnionEntryUnionId;
    // One request at a time: while one waits at guild 7, row 7 stays usable to take it back and
    // the others turn gray.
    bool isUsable = isRequested || !listscript->GetIsGuildRequested();
    JoinButton->setInteractable(isUsable);
    for (Label* caption : {textJoin, textRequest, textRequested})
        caption->setAlpha(isUsable ? 1 : 0.5f);
    JoinButton_Image_JOIN->setActive(isAutoApproval);
    JoinButton_Image_Requested->setActive(!isAutoApproval && isRequested);
    JoinButton_Image_Request->setActive(!isAutoApproval && !isRequested);
    JoinButton->object().get<ObjectGrayScale>()->SetGrayScale(!isUsable);
    mRequestedRow->setActive(isRequested);
}

void RecommendedGuildListScript::DataListSet(ScreenGuild& screen) {
    // Must precede showFromTop(), because filling a row asks the screen whether a request waits.
    screenGuild = &screen;
    auto guilds = poolOf<GuildQueries>().getRecommendedGuildList();
    NothingBG->setActive(guilds.empty());
    SetContext(this);
    showFromTop(std::move(guilds));
}

void RecommendedGuildListScript::UpdateList() {
    screenGuild->RefreshScreen();
}

bool RecommendedGuildListScript::GetIsGuildRequested() const {
    return screenGuild->IsGuildRequested;
}

void RecommendedGuildListScript::SetIsGuildRequested(bool value) {
    screenGuild->IsGuildRequested = value;
}

void RecommendedGuildListScript::SetIsGuildJoined(bool value) {
    screenGuild->SetIsGuildJoined(value);
}

}  // namespace game

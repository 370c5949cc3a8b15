/*
 * Declares the list of joinable guilds and its row, which refer to each other. The list is its
 * rows' context: a row calls it to reach the screen, and the list passes questions about the
 * waiting request on to that screen, which owns the state. Neither owns the other side, as both
 * hold plain pointers.
 */
#pragma once

#include <string>

#include "engine/layout/Bind.h"
#include "engine/ui/Label.h"
#include "pool/player/GuildQueries.h"
#include "shell/lists/QmrListView.h"
#include "shell/widgets/CustomButton.h"

namespace game {

class RecommendedGuildListScript;
class ScreenGuild;

using RecommendedGuildCellData = GuildQueries::RecommendedGuild;

// A guild that the player could join.
class RecommendedGuildCell
    : public QmrListViewCell<RecommendedGuildCellData, RecommendedGuildListScript*> {
public:
    void onStart() override;
    // Has to come before the first UpdateContent(), which goes through listscript without a check.
    void SetContext(RecommendedGuildListScript* const& list) override { listscript = list; }
    void UpdateContent(const RecommendedGuildCellData& data) override;

private:
    void UpdateButton();

    CustomButton *JoinButton, *DetailButton;
    Object *JoinButton_Image_JOIN, *JoinButton_Image_Request, *JoinButton_Image_Requested,
        *mRequestedRow;
    Label *Text_GuildLevel, *Text_GuildName, *Text_MemberCount, *Text_IntroductionMessage,
        *textJoin, *textRequest, *textRequested;
    WIDGETS(JoinButton, DetailButton, JoinButton_Image_JOIN, JoinButton_Image_Request,
            JoinButton_Image_Requested, mRequestedRow, Text_GuildLevel, Text_GuildName,
            Text_MemberCount, Text_IntroductionMessage, textJoin, textRequest, textRequested)

    RecommendedGuildListScript* listscript = nullptr;
    // A copy of what the row shows, for the taps that come later; UpdateContent() replaces all
    // three together.
    std::string guild_id;
    int member_count = 1;
    bool isAutoApproval = false;
};

// The guilds that the server suggests, below the one at which the player's request waits.
class RecommendedGuildListScript
    : public QmrListView<RecommendedGuildCellData, RecommendedGuildListScript*> {
public:
    void DataListSet(ScreenGuild& screen);
    void UpdateButtons() { UpdateContents(); }
    void UpdateList();

    // Valid only after DataListSet() has stored the screen; until then the pointer is null.
    ScreenGuild& screen() const { return *screenGuild; }
    bool GetIsGuildRequested() const;
    void SetIsGuildRequested(bool value);
    void SetIsGuildJoined(bool value);

private:
    Object* NothingBG;
    WIDGETS(NothingBG)
    ScreenGuild* screenGuild = nullptr;  // which this is a part of
};

}  // namespace game

#pragma once

#include <string>

#include "social/guild/GuildDialog.h"
#include "social/guild/GuildPlayerCell.h"

namespace game {

class DialogGuildSubmitList;

using GuildSubmitListCellData = GuildPlayer;
using GuildSubmitListCell = GuildPlayerCell;

// Those who would like to join.
class GuildSubmitListScript : public QmrListView<GuildSubmitListCellData, OpenGuildPlayer> {
public:
    void DataListSet(DialogGuildSubmitList& dialog);
};

// The requests that wait at the player's guild, which she accepts or rejects.
class DialogGuildSubmitList : public GuildDialog {
public:
    enum class SubmitType { Reject = 1, Accept };

    void Initialize() override;
    void OnEnabledScreen() override;
    void OnDisableScreen() override;

    void ScreenSetting() { ListScript_GuildSubmitList->DataListSet(*this); }
    void SetEmpty(bool enable);

private:
    void openDetail(const GuildPlayer& applicant);
    Routine<> answer(SubmitType type, std::string uid, std::string name);
    void removePoolDataSubmitInfo(const std::string& uid);

    Object *mTextEmpty, *mScrollBar;
    GuildSubmitListScript* ListScript_GuildSubmitList;
    WIDGETS(mTextEmpty, mScrollBar, ListScript_GuildSubmitList)
    bool acceptSucceeded = false;  // the guild has a new member
};

}  // namespace game

#pragma once

#include <string>

#include "social/guild/GuildPlayerCell.h"

namespace game {

class ScreenGuild;

using GuildMemberCellData = GuildPlayer;

// A member's row, with the sign of her role.
class GuildMemberCell : public GuildPlayerCell {
public:
    void UpdateContent(const GuildMemberCellData& member) override;

private:
    PictureSlot* Icon_MemberShip;
    Label* Text_Role;
    Object* mOwnRow;
    WIDGETS(Icon_MemberShip, Text_Role, mOwnRow)
};

// The members of the player's guild, and what its leader can do with them. That goes by their ids,
// for a cell may show another by the time that a dialog is answered.
class GuildMemberListScript : public QmrListView<GuildMemberCellData, OpenGuildPlayer> {
public:
    void DataListSet(ScreenGuild& screen);
    void UpdateList();

private:
    void openDetail(const GuildPlayer& member);
    Routine<> sendGuildPromoteSub(std::string uid);  // appoints her, or releases her
    Routine<> sendGuildKick(std::string uid, std::string name);

    ScreenGuild* screenScript = nullptr;  // which this is a part of
};

}  // namespace game

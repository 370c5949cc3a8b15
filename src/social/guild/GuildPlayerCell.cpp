/*
 * Turns a player's record into the plain data of a row and draws it. The handlers are bound once,
 * at the start, and read the cell's current player when clicked, so a cell can be given another
 * player without binding again.
 */
#include "social/guild/GuildPlayerCell.h"

#include "common/icons/FavouriteIcon.h"
#include "net/NetworkManager.h"
#include "pool/core/PoolCore.h"
#include "records/replies/PlayerRecords.h"
#include "shell/text/TextManager.h"

namespace game {

GuildPlayer GuildPlayer::of(const data::pcrec& player) {
    // The role isn't filled in here; the member list adds it from the pooled seats.
    return {.UID = player.uid,
            .Name = player.name,
            .Level = player.level,
            .Power = player.allpower,
            .LoginTime = player.last_login_time,
            .LikeMusume = player.like_musume};
}

bool isMyself(const std::string& uid) {
    return uid == poolOf<PoolCore>().player().uid;
}

void GuildPlayerCell::onStart() {
    DetailButton->onClick(life(), [this] { mOpen(mPlayer); });
    FaceButton->onClick(
        life(), [this] { NetworkManager::Instance().SendGetInteractUserData(mPlayer.UID); });
}

void GuildPlayerCell::UpdateContent(const GuildPlayer& player) {
    // The handlers read this copy, so it has to change along with the labels, or a click would
    // open the previous player.
    mPlayer = player;
    Text_Name->setText(player.Name);
    Text_Level->setText(std::to_string(player.Level));
    Text_Power->setText(TextManager::longToStringComma(player.Power));
    Icon_Player->show(GetIconAssetPath(player.LikeMusume));
    // On the player's own row the face can't be pressed. It is set both ways, since the cell may
    // have shown someone else before.
    FaceButton->object().setActive(!isMyself(player.UID));
}

}  // namespace game

#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/layout/Bind.h"
#include "engine/ui/Label.h"
#include "pool/player/GuildQueries.h"
#include "shell/lists/QmrListView.h"
#include "shell/widgets/CustomButton.h"
#include "shell/widgets/PictureSlot.h"

namespace game {

// A member of the player's guild, or somebody who would like to be.
struct GuildPlayer {
    static GuildPlayer of(const data::pcrec& player);

    std::string UID, Name;
    int32_t Level = 0;
    GuildQueries::GuildRole Role = GuildQueries::GuildRole::Member;
    int32_t Power = 0;
    int64_t LoginTime = 0;  // Unix seconds
    std::string LikeMusume;
};

// What a list does when a row's detail button is tapped.
using OpenGuildPlayer = std::function<void(const GuildPlayer&)>;

// Her row. Its face opens her card.
class GuildPlayerCell : public QmrListViewCell<GuildPlayer, OpenGuildPlayer> {
public:
    void onStart() override;
    void SetContext(const OpenGuildPlayer& open) override { mOpen = open; }
    void UpdateContent(const GuildPlayer& player) override;

private:
    CustomButton *DetailButton, *FaceButton;
    PictureSlot* Icon_Player;
    Label *Text_Name, *Text_Level, *Text_Power;
    WIDGETS(DetailButton, FaceButton, Icon_Player, Text_Name, Text_Level, Text_Power)

    OpenGuildPlayer mOpen;
    GuildPlayer mPlayer;
};

bool isMyself(const std::string& uid);

}  // namespace game

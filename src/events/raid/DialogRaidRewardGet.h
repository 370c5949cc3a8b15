#pragma once

#include "common/icons/ItemIconGrid.h"
#include "records/replies/RaidRecords.h"
#include "shell/dialogs/ClosableDialog.h"
#include "shell/widgets/PictureSlot.h"

namespace game {

// What a finished raid has brought the player. Its argument is that call's `reward_receipt`.
class DialogRaidRewardGet : public ClosableDialog {
public:
    void OnEnabledScreen() override;

private:
    // A heading with its icons.
    struct Group {
        void createCell(const std::string& title,
                        const std::vector<data::anyreward>& rewards) const;

        Label* heading;
        ItemIconGrid* icons;
        WIDGETS(heading, icons)
    };
    void updateContents(const data::reward_receipt& receipt);

    CustomButton *button_OutView, *button_Done;
    Label *text_AttackCount, *text_Damage, *text_Rank;
    PictureSlot* Image_Chara;
    Group discovery, defeat, ranking;
    WIDGETS(button_OutView, button_Done, text_AttackCount, text_Damage, text_Rank, Image_Chara,
            discovery, defeat, ranking)
};

}  // namespace game

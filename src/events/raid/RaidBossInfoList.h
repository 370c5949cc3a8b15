/*
 * Ties a list of raids to cells that know their list, so that a dialog opened from a cell can
 * change the row later. Rows are copies of the pool's data: a change in the pool shows only after
 * DataListSet or UpdateShareArea. The cell keeps its own copy of its row for its buttons and
 * calls, and one countdown at a time.
 */
#pragma once

#include "engine/layout/Bind.h"
#include "engine/ui/Label.h"
#include "pool/battles/RaidQueries.h"
#include "shell/lists/QmrListView.h"
#include "shell/widgets/CustomButton.h"
#include "shell/widgets/PictureSlot.h"

namespace game {

// Carries its tab along, because the cell chooses between its running and finished parts by it.
struct RaidBossInfoCellData {
    RaidQueries::RaidBossInfoParam Info;
    RaidQueries::RAIDTOP_TAB FilterTab;
};

// The raids of one tab.
class RaidBossInfoListScript : public QmrListView<RaidBossInfoCellData, RaidBossInfoListScript*> {
public:
    void DataListSet(RaidQueries::RAIDTOP_TAB tab);
    // Touches only rows with this id; an unknown id changes no row.
    void UpdateShareArea(const std::string& raidId, int32_t shareAreaType);
};

// A raid: its boss, its time and its finder, and what the player can do about it.
class RaidBossInfoCell : public QmrListViewCell<RaidBossInfoCellData, RaidBossInfoListScript*> {
public:
    // The numbers matter: Guild (1) and Everyone (2) are sent to the server as the kind of
    // request, and the larger one wins when a raid is shared twice.
    enum ShareWith { None, Guild, Everyone, Both };

    void onStart() override;
    void SetContext(RaidBossInfoListScript* const& list) override { mList = list; }
    void UpdateContent(const RaidBossInfoCellData& itemData) override;

    Routine<> sendRaidAssist();  // names no raid; the button goes through the dialog instead

private:
    void showTime();
    void showRunning(bool isRunning);
    void showHP();
    void showDiscoverer();
    Routine<> sendRaidMarshaling(RaidQueries::RaidBossInfoParam chosen);
    Routine<> sendGetReward();

    // Null until SetContext. Passed on to the support dialog, which checks it before use.
    RaidBossInfoListScript* mList = nullptr;
    // The row now shown, replaced by each UpdateContent. A routine that needs it after a wait
    // should take a copy.
    RaidQueries::RaidBossInfoParam info;
    // Holds the running countdown; clearing it ends that before another begins.
    Bag disposableTimeDecrement;

    CustomButton *button_GetReward, *button_Syutugeki, *button_SupportRequest;
    Object *image_Boss, *image_Ready, *image_Defeated, *image_MarkerLive, *obj_DiscovererSelf,
        *obj_DiscovererGroup, *obj_DiscovererEveryone, *obj_Running, *obj_Finished;
    PictureSlot* image_BossFace;
    // Its `amount` is the share of HP left, 1 for an unhurt boss.
    Image* slider_HP;
    Label *text_BossName, *text_BossLevel, *text_Outcome, *text_RemainTitle, *text_RemainTime,
        *text_HP, *text_HPMax, *text_FindPlayerName, *text_ShareArea, *text_AssistWith,
        *text_BattleCount, *text_GetRewardLimit;
    WIDGETS(button_GetReward, button_Syutugeki, button_SupportRequest, image_Boss, image_Ready,
            image_Defeated, image_MarkerLive, obj_DiscovererSelf, obj_DiscovererGroup,
            obj_DiscovererEveryone, obj_Running, obj_Finished, image_BossFace, slider_HP,
            text_BossName, text_BossLevel, text_Outcome, text_RemainTitle, text_RemainTime, text_HP,
            text_HPMax, text_FindPlayerName, text_ShareArea, text_AssistWith, text_BattleCount,
            text_GetRewardLimit)
};

}  // namespace game

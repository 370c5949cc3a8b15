#pragma once

#include "characters/sortie/RaidBossInfoPartsForSyutugekiReady.h"
#include "pool/battles/RaidQueries.h"
#include "shell/screens/ScreenBase.h"

namespace game {

// Tells of the boss that a live has just found. Its argument is her `raidrec`.
class DialogRaidDiscovery : public ScreenBase {
public:
    void OnEnabledScreen() override;
    void OnBackKey() override;

private:
    void showBoss(const data::raidrec& raid);
    Routine<> closeWhenItEnds();
    void gotoLiveStart();
    void dismiss();

    std::vector<RaidQueries::RaidReward> listRaidReward;

    CustomButton *button_Close, *button_OutView, *button_LiveStart, *button_Ignore,
        *button_RewardCheck;
    Label *text_BossName, *text_BattleCount;
    RaidBossInfoPartsForSyutugekiReady* bossInfo;
    WIDGETS(button_Close, button_OutView, button_LiveStart, button_Ignore, button_RewardCheck,
            text_BossName, text_BattleCount, bossInfo)
};

}  // namespace game

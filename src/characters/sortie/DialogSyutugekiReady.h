#pragma once

#include "characters/sortie/RaidBossInfoPartsForSyutugekiReady.h"
#include "events/raid/RaidParts.h"
#include "pool/battles/RaidQueries.h"
#include "shell/dialogs/ClosableDialog.h"

namespace game {

// The last look at a raid before joining it. Its id is "DialogRaidSyutugekiReady", its argument the
// raid's RaidBossInfoParam; "raid/marshaling" must have told the pool of that raid.
class DialogSyutugekiReady : public ClosableDialog {
public:
    enum : int32_t { REQUESTSUPPORT_TYPE_UNION = 1, REQUESTSUPPORT_TYPE_ALL };

    void OnEnabledScreen() override;

    CustomButton& ButtonLiveStart() const { return *button_Syutugeki; }
    Routine<> requestSupport(int32_t type);

private:
    void countSorties();
    void showRanking();
    Routine<> sortie();

    RaidQueries::RaidBossInfoParam param;
    std::vector<RaidQueries::RaidReward> listRaidReward;

    CustomButton *button_OutView, *button_Cancel, *button_CheckReward, *button_RankingMore,
        *button_Syutugeki;
    Label *text_RemainSyutugeki, *text_NothingAttack;
    std::array<RaidCurrentRankingPartsCtrl*, 3> row_Ranking;
    RaidBossInfoPartsForSyutugekiReady* bossInfo;
    WIDGETS(button_OutView, button_Cancel, button_CheckReward, button_RankingMore, button_Syutugeki,
            text_RemainSyutugeki, text_NothingAttack, row_Ranking, bossInfo)
};

}  // namespace game

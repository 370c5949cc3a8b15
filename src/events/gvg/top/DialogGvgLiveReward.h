/*
 * Declares a closable dialog of rewards with two league tabs, its reward cell and the plain data a
 * cell is filled from. A cell pairs a name with a grid of item icons, and the dialog keeps
 * separate parents for the daily and the ranking rewards.
 */
#pragma once

#include "common/icons/ItemIconGrid.h"
#include "engine/timeline/Timeline.h"
#include "shell/dialogs/ClosableDialog.h"
#include "shell/widgets/CustomToggle.h"

namespace game {

struct GvgLiveRewardCellData {
    int mId = 0;
    std::string mName;
    std::vector<ItemGetParam> mRewardItems;
};

// What is given for one achievement.
class GvgLiveRewardCell : public Component {
public:
    void SetData(const GvgLiveRewardCellData& data);

private:
    Label* mTextName;
    ItemIconGrid* mParentGvgLiveRewardItems;
    WIDGETS(mTextName, mParentGvgLiveRewardItems)
};

// The daily rewards and those for ranks, a tab for each league.
class DialogGvgLiveReward : public ClosableDialog {
public:
    // Unscoped, so both values convert to int without a cast: TAB_CHALLENGE_LEAGUE is 0 and
    // TAB_STAR_LEAGUE is 1.
    enum SELECT_TAB { TAB_CHALLENGE_LEAGUE, TAB_STAR_LEAGUE };

    void OnEnabledScreen() override;
    void ChangeTabScreen(SELECT_TAB tab);

private:
    void list(Object& parent, int league, int kind);

    CustomButton *mButtonOK, *mButtonChallengeLeagueTab, *mButtonStarLeagueTab;
    CustomToggleGroup* mToggleGroup;
    TemplateSlot* mGvgLiveRewardPartsTemplate;
    Object *mParentDailyRewardItems, *mParentRankingRewardItems;
    WIDGETS(mButtonOK, mButtonChallengeLeagueTab, mButtonStarLeagueTab, mToggleGroup,
            mGvgLiveRewardPartsTemplate, mParentDailyRewardItems, mParentRankingRewardItems)
};

}  // namespace game

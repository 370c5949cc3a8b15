/*
 * Declares the team dialog with its pages. The page number is the shared key: it picks the team
 * type, the title and the lit mark, and UpdatePage keeps number and type in step.
 */
#pragma once

#include "characters/formation/HenseiUnitViewList.h"
#include "shell/animation/WidgetAnimations.h"
#include "shell/screens/ScreenBase.h"
#include "shell/widgets/OnOffMarker.h"

namespace game {

// Where the three teams are put together. Its argument is the HENSEI_TYPE to show first.
class DialogHensei : public ScreenBase {
public:
    // Positions in the two arrays below, so all three must keep the same order: index 2 is
    // TYPE_RAID in one and RAID_TANTO in the other.
    enum { PAGE_NUM_HOUCHI_TEAM_DATA, PAGE_NUM_PVP_TEAM_DATA, PAGE_NUM_RAID_TEAM_DATA };
    static constexpr std::array mListAvailableHenseiPage{TYPE_HOUCHI, TYPE_PVP, TYPE_RAID};
    static constexpr std::array PAGE_TITLE_LABEL{"HOUCHI_TANTO", "PVP_TANTO", "RAID_TANTO"};

    void OnEnabledScreen() override;
    void OnBackKey() override;

    void OnCompletedChangeMember();
    // The team is the one picked when the question was asked, so that turning the page before the
    // answer can't change which team is filled.
    void OsusumeHenseiConfirmDialogEventReceive(int select, HENSEI_TYPE team);

private:
    Routine<> loadTeams();
    void setUpPages();
    void UpdatePage(int page);
    Routine<> offerRecommendation();
    Routine<> recommend(HENSEI_TYPE team);

    int mCurrentHenseiPage = PAGE_NUM_HOUCHI_TEAM_DATA;
    HENSEI_TYPE mCurrentHenseiType = TYPE_HOUCHI;

    CustomButton *mButtonClose, *mButtonPrev, *mButtonNext, *mButtonOsusume;
    Label *mTextTantoTitle, *mTextTotalUnitPowerValue, *mTextTotalUnitGDPValue;
    std::array<OnOffMarker*, mListAvailableHenseiPage.size()> mListPageMark;
    HenseiUnitViewList* mHenseiUnitViewList;
    ArrowAnimation *mArrowRAnimation, *mArrowLAnimation;
    WIDGETS(mButtonClose, mButtonPrev, mButtonNext, mButtonOsusume, mTextTantoTitle,
            mTextTotalUnitPowerValue, mTextTotalUnitGDPValue, mListPageMark, mHenseiUnitViewList,
            mArrowRAnimation, mArrowLAnimation)
};

}  // namespace game

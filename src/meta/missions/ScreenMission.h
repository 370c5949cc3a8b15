/*
 * Declares a screen whose three mission tabs are handled alike, each as a button, a view and a
 * marker. A showing begins with fetchMissions; after that, FetchAnew asks the server again, while
 * ReceiveOne works from what the pool holds.
 */
#pragma once

#include <array>

#include "common/icons/VessamorImageBase.h"
#include "meta/missions/MissionList.h"
#include "shell/screens/ScreenBase.h"
#include "shell/widgets/CustomToggle.h"
#include "shell/widgets/ObjectGrayScale.h"

namespace game {

// The daily, main and event missions. Once enough of the day's are done, a receive brings the daily
// reward along.
class ScreenMission : public ScreenBase {
public:
    void OnEnabledScreen() override { start(shown(), fetchMissions()); }
    void OnBackKey() override;
    // A failed fetch leaves the screen as it is, unlike the first one, which leaves it.
    void FetchAnew() override { start(shown(), fetchAgain()); }

    // With true it may start the daily reward's call in place of a refresh; with false it
    // refreshes at once.
    void RefreshViewAll(bool checkdailyReward);
    void ReceiveOne() { RefreshViewAll(true); }  // a reward has been received

private:
    // Holds only pointers to bound widgets, so it can be built and copied freely.
    struct Tab {
        CustomButton* button;
        MissionView* view;
        Object* marker;
        void refresh() const;
    };
    std::array<Tab, 3> tabs() const;

    Routine<> fetchMissions();
    Routine<> fetchAgain();
    // Keeps the chosen tab, unless that is the event tab and its event is over.
    void showAnew();
    void InitalizedScreenObjects();
    void showCampaigns();
    // Has no end of its own: it loops until the showing it was started with stops it.
    Routine<> followDialog(const char* dialog);
    void followLives();
    void showDailyTab();
    void ChangeScreen(const MissionView* chosen);
    static bool isDayAchieved();  // and its reward hasn't been received
    Routine<> SendDailyRewardReceiveAll();

    // Inactive from the start of the first fetch until its reply.
    Object* mContent;
    CustomButton *mButtonBack, *mButtonDailyReward;
    CustomButton *mButtonMainMission, *mButtonDailyMission, *mButtonEventMission;
    CustomToggleGroup* mToggleGroup;
    // One of them is active at a time. That is the only record of the chosen tab, so switch tabs
    // through ChangeScreen.
    MissionView *mViewMainMission, *mViewDailyMission, *mViewEventMission;
    ObjectGrayScale* mGrayScaleEventMissionButton;
    VessamorImageBase* mImageDailyRewardGetVessamor;
    Label *mTextDailyRewardPeriod, *mTextDailyMissionClearTitle, *mTextDailyMissionClearCount;
    Object *mMarker_MainMission, *mMarker_DailyMission, *mMarker_EventMission;
    WIDGETS(mContent, mButtonBack, mButtonDailyReward, mButtonMainMission, mButtonDailyMission,
            mButtonEventMission, mToggleGroup, mViewMainMission, mViewDailyMission,
            mViewEventMission, mGrayScaleEventMissionButton, mImageDailyRewardGetVessamor,
            mTextDailyRewardPeriod, mTextDailyMissionClearTitle, mTextDailyMissionClearCount,
            mMarker_MainMission, mMarker_DailyMission, mMarker_EventMission)
};

}  // namespace game

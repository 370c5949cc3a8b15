/*
 * Declares the views that make up the event's top screen and draw themselves from GvgInfoParam or
 * the VersusQueries pool. GvgEntryViewScript chooses between the matching view, which holds two
 * group panels, and the result view. The view shown before the event instead points back to its
 * screen, so that a finished entry can update the whole.
 */
#pragma once

#include <string>

#include "pool/battles/VersusQueries.h"
#include "shell/screens/ScreenBase.h"

namespace game {

// Only declared: ScreenGvgTop.h includes this header, so including it back would be circular.
class ScreenGvgTop;
using GvgInfoParam = VersusQueries::GvgInfoParam;

// Before the event: when it is, and the way to enter or why there is none.
class GvgNotEntryViewScript : public Component {
public:
    // Null until ScreenGvgTop::Initialize sets it, which must happen before an entry can complete.
    ScreenGvgTop* mScreenScript = nullptr;

    void onStart() override;
    void UpdateView(const GvgInfoParam& info);

private:
    Routine<> OpenGvgEntryDialog();

    CustomButton *mButtonHelp, *mButtonEntry, *mButtonSearch;
    Label *mTextWorldliveEntryPeriodDate, *mTextExplanatoryText;
    Object* mImageExplanatory;
    WIDGETS(mButtonHelp, mButtonEntry, mButtonSearch, mTextWorldliveEntryPeriodDate,
            mTextExplanatoryText, mImageExplanatory)

    std::string mBeginDateText, mEndDateText;
};

// One of the day's two groups.
class GvgGroupInfoScript : public Component {
public:
    void onStart() override;
    void UpdateInfo(const VersusQueries::GvgGroupInfoParam& param);

private:
    Label *mTextGroupName, *mTextNumberOfPeople, *mTextLastTimeLeague, *mTextLastTimeRank,
        *mTextCurrentBlockRank;
    CustomButton *mButtonGoToGroup, *mButtonLiveRecord, *mButtonGroupDetail;
    WIDGETS(mTextGroupName, mTextNumberOfPeople, mTextLastTimeLeague, mTextLastTimeRank,
            mTextCurrentBlockRank, mButtonGoToGroup, mButtonLiveRecord, mButtonGroupDetail)
};

// Who meets whom today.
class GvgMatchingViewScript : public Component {
public:
    void UpdateGroupInfo();

private:
    GvgGroupInfoScript *mOwnGroupInfo, *mEnemyGroupInfo;
    WIDGETS(mOwnGroupInfo, mEnemyGroupInfo)
};

// How the day has ended.
class GvgResultViewScript : public Component {
public:
    void onStart() override;
    // Takes the result from the pool and hands it to the overload below.
    void UpdateResultInfo();
    // Draws the given result, but the names and the rank still come from the pool's group info.
    void UpdateResultInfo(VersusQueries::GVG_BATTLE_RESULT result);

private:
    CustomButton* mButtonLiveRecord;
    Label *mTextTodayResult, *mTextCurrentBlockRank;
    Object *mWinObject, *mLoseObject;
    WIDGETS(mButtonLiveRecord, mTextTodayResult, mTextCurrentBlockRank, mWinObject, mLoseObject)
};

// During the event: its day and phase, with the day's pair or result.
class GvgEntryViewScript : public Component {
public:
    void onStart() override;
    void UpdateView(const GvgInfoParam& info);
    // The round and situation only go into the message text; the phase alone chooses the marker
    // and whether the live screen can be entered.
    void UpdatePhaseInfo(VersusQueries::GVG_PHASE_STATE phase,
                         VersusQueries::GVG_BATTLE_SITUATION situation, int round);

private:
    GvgMatchingViewScript* mMatchingView;
    GvgResultViewScript* mResultView;
    CustomButton *mButtonLiveReward, *mButtonRanking, *mButtonGoToLiveScreen;
    Label *mTextWorldLiveName, *mTextPeriodDate, *mTextDay, *mTextMessage;
    // mPhaseLivebattleObject serves BATTLE, INTERVAL_STANDBY and INTERVAL_READY; the other phase
    // markers have one phase each.
    Object *mChallengeLeagueLogo, *mStarLeagueLogo, *mPhaseMatchingObject, *mPhaseStandbyObject,
        *mPhaseIntervalObject, *mPhaseLivebattleObject, *mPhaseBattleEndObject;
    WIDGETS(mMatchingView, mResultView, mButtonLiveReward, mButtonRanking, mButtonGoToLiveScreen,
            mTextWorldLiveName, mTextPeriodDate, mTextDay, mTextMessage, mChallengeLeagueLogo,
            mStarLeagueLogo, mPhaseMatchingObject, mPhaseStandbyObject, mPhaseIntervalObject,
            mPhaseLivebattleObject, mPhaseBattleEndObject)

    GvgInfoParam mGvgInfoParam;
};

}  // namespace game

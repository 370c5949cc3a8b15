/*
 * Runs a mission screen of three tabs from its first fetch until it is left. fetchMissions hides
 * the content until the list has come, then InitalizedScreenObjects wires the buttons, events and
 * watchers for this showing. Later news goes through showAnew, which refills the open list in
 * place, while RefreshViewAll fills the tabs and sets their markers. A received reward comes back
 * as an event and, if the day is achieved, leads to the daily reward's call and its dialog.
 */
#include "meta/missions/ScreenMission.h"

#include "battle/BattleManager.h"
#include "net/Call.h"
#include "net/KeepFresh.h"
#include "pool/DataPoolManager.h"
#include "shell/lists/RefillInPlace.h"
#include "shell/screens/PlayShow.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace game {

std::array<ScreenMission::Tab, 3> ScreenMission::tabs() const {
    return {{{mButtonMainMission, mViewMainMission, mMarker_MainMission},
             {mButtonDailyMission, mViewDailyMission, mMarker_DailyMission},
             {mButtonEventMission, mViewEventMission, mMarker_EventMission}}};
}

void ScreenMission::Tab::refresh() const {
    // The marker depends on the list's rows, so the list must be filled before it.
    view->UpdateList();
    marker->setActive(view->isMarkerON());
}

Routine<> ScreenMission::fetchMissions() {
    mContent->setActive(false);  // it would show those of the last visit
    Reply reply = co_await call(NetworkManager::callGetMissionList);
    // With no reply there is nothing to show, so the screen leaves for CityHome.
    reply ? InitalizedScreenObjects() : OnBackKey();
}

void ScreenMission::InitalizedScreenObjects() {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    mContent->setActive(true);
    showDailyTab();

    mButtonBack->onClick(shown(), [this] { OnBackKey(); });
    mButtonDailyReward->onClick(
        shown(), [] { ScreenManager::Instance().AddDialog(ScreenName::DialogDailyMissionReward); });
    for (const Tab& tab : tabs()) {
        // Copied out, because the handlers outlive the temporary array that tab refers to.
        MissionView* view = tab.view;
        tab.button->onClick(shown(), [this, view] { ChangeScreen(view); });
        // Bound to life() rather than shown(), so the receiving isn't tied to this showing of the
        // screen.
        view->mButtonAllReceive->onClick(
            shown(), [this, view] { start(life(), view->mListScript->SendReceiveAll()); });
    }
    showCampaigns();

    receive<ScreenMissionRefreshViewEvent>(shown(), [this](const auto&) { ReceiveOne(); });
    keepFresh(*this, NetworkManager::callGetMissionList, [this](const auto&) { showAnew(); });
    for (const char* dialog : {ScreenName::EquipOmikuji, ScreenName::PlayerInfo, ScreenName::Charge,
                               ScreenName::LevelUp}) {
        start(shown(), followDialog(dialog));
    }
    // showDailyTab has filled only its own tab. The others need their rows for their markers, and
    // followLives needs the rows of all three to tell whether a reward is missing.
    RefreshViewAll(false);
    followLives();
    pool.checkAndOpenSpotTutorial_MISSION();
    // The daily reward's call may have failed, and no receipt would bring it any more.
    if (isDayAchieved() && !mViewDailyMission->isMarkerON())
        start(shown(), SendDailyRewardReceiveAll());
}

void ScreenMission::showCampaigns() {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    bool hasEvent = pool.isMissionTabEnable(MissionContentCellData::EVENT);
    // This also serves as the record of whether an event is on: showAnew reads it back from the
    // button.
    mButtonEventMission->setInteractable(hasEvent);
    mGrayScaleEventMissionButton->Initialized();
    mGrayScaleEventMissionButton->SetGrayScale(!hasEvent);

    const data::SD_Dailyreward* campaign = pool.getCurrentDailyRewardData();
    mImageDailyRewardGetVessamor->UpdateContentByPath(
        pool.getDailyMissionVessamorGraPath(campaign));
    mTextDailyRewardPeriod->setText(pool.getDailyMissionPeriodText(campaign));
}

Routine<> ScreenMission::fetchAgain() {
    if (co_await call(NetworkManager::callGetMissionList)) showAnew();
}

void ScreenMission::showAnew() {
    // Must come first, as it sets the state of the event button that the next line reads.
    showCampaigns();
    bool isEventOver = !mButtonEventMission->isInteractable();
    if (isEventOver && mViewEventMission->object().isActiveSelf()) showDailyTab();
    for (const Tab& tab : tabs()) {
        // ChangeScreen leaves one view active, so a single list is refilled in place; the callback
        // fills the other tabs as well.
        if (tab.view->object().isActiveSelf())
            refillInPlace(*tab.view->mListScript, [this] { RefreshViewAll(false); });
    }
}

// Missions lead to dialogs, too, and what she does there above the lists may achieve one, as may
// the rank that a live has brought meanwhile.
Routine<> ScreenMission::followDialog(const char* dialog) {
    while (true) {
        // The opening is awaited first. While the dialog isn't open, a wait for its closing alone
        // would be over at once, and the loop would ask for news again and again.
        co_await until([dialog] { return !isClosed(dialog); });
        co_await closed(dialog);
        wantNews(NetworkManager::callGetMissionList);
    }
}

// A boss, raid or VS live counts from its start, and its outcome, too. She may be let into a guild,
// which achieves one. Of all else only the server's marker tells.
void ScreenMission::followLives() {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    // True when the server's marker tells of a reward but no tab has a row to receive, which means
    // that the lists are behind.
    auto isRewardMissing = [this, &pool] {
        return pool.isMissionMarker() &&
               std::ranges::none_of(tabs(), [](const Tab& tab) { return tab.view->isMarkerON(); });
    };
    auto fetchIf = [](bool isNew) {
        // Both values are flags, and only a change to true asks for the list; a change back costs
        // no call.
        if (isNew) wantNews(NetworkManager::callGetMissionList);
    };
    follow(shown(), [&pool] { return pool.getGuildJoined(); }, fetchIf);
    follow(shown(), isRewardMissing, fetchIf);
    // The server begins it a little after its turn has come, and the next may be of the same type.
    auto presentLive = [] {
        BattleManager& battle = BattleManager::Instance();
        const auto type = battle.GetCurrentType();
        const auto begun = battle.GetBattleLogManager().Currentbattlelog().GetBattleStartTime();
        // The start time counts only for types other than Normal. Two such lives of one type that
        // begin at 100 and 200 give different pairs and so ask for news twice, while Normal ones
        // give the same pair.
        return std::pair(type, type == BattleManager::Normal ? 0 : begun);
    };
    follow(shown(), presentLive, [](auto) { wantNews(NetworkManager::callGetMissionList); });
}

void ScreenMission::showDailyTab() {
    constexpr int kDailyToggle = 1;
    // The toggles and the views are set separately, so both calls have to name the daily tab.
    mToggleGroup->Initialize(kDailyToggle);
    ChangeScreen(mViewDailyMission);
}

void ScreenMission::ChangeScreen(const MissionView* chosen) {
    mButtonDailyReward->object().setActive(chosen == mViewDailyMission);
    for (const Tab& tab : tabs()) {
        tab.view->object().setActive(tab.view == chosen);
        if (tab.view == chosen) tab.refresh();
    }
}

bool ScreenMission::isDayAchieved() {
    const auto* ofTheDay = DataPoolManager::GetInstance().getDailyMissionProgressData();
    return ofTheDay && ofTheDay->state == MissionQueries::ACHIEVEMENT;
}

// With true and an achieved day it refreshes nothing itself and leaves that to
// SendDailyRewardReceiveAll, which calls back with false. With true there, a day still achieved
// after a failed call would start the call over and over.
void ScreenMission::RefreshViewAll(bool checkdailyReward) {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    if (checkdailyReward && isDayAchieved()) {
        start(shown(), SendDailyRewardReceiveAll());
        return;
    }
    mTextDailyMissionClearTitle->setText(pool.getDailyMissionClearCountTitleText());
    mTextDailyMissionClearCount->setText(pool.getDailyMissionClearCountText());
    for (const Tab& tab : tabs()) tab.refresh();
}

Routine<> ScreenMission::SendDailyRewardReceiveAll() {
    Reply reply = co_await call(NetworkManager::callMissionGetDailyReward);
    // Comes before the reply is checked, because the refresh that led here was put off and is due
    // after a failure, too.
    RefreshViewAll(false);
    ScreenManager& screens = ScreenManager::Instance();
    if (!reply) {
        screens.FetchAnew();
        co_await unasked(NetworkManager::callItemList)();  // she may have got it all the same
        co_return;
    }
    co_await frames(1);
    // Waits until no TextMessageCommon is open, so that the stamp card follows such a message and
    // doesn't cover it.
    co_await closed(ScreenName::TextMessageCommon);
    // The argument true asks for the stamping in view; the daily reward button opens the same
    // dialog without it.
    screens.AddDialog(ScreenName::DialogDailyMissionReward, true);
}

void ScreenMission::OnBackKey() {
    ScreenManager::Instance().ChangeScreen(ScreenName::CityHome);
}

}  // namespace game

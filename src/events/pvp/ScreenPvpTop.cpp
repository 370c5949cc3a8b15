/*
 * Runs the VS top screen: it fetches the standing, shows the record and one of two ranking tabs,
 * and starts a live. OnEnabledScreen empties the screen and starts fetch, which binds the buttons
 * and sets up the refreshes only once the reply is in. mIsRecordOld links the parts: wantRecord
 * sets it when the record shown has fallen behind, showStanding clears it, and sendVSLiveStart
 * fetches anew first while it is set.
 */
#include "events/pvp/ScreenPvpTop.h"

#include "battle_view/menu/QuestDialogs.h"
#include "meta/rewards/VersusResultCloseEvent.h"
#include "net/Call.h"
#include "net/KeepFresh.h"
#include "pool/DataPoolManager.h"
#include "records/replies/PvpRecords.h"
#include "shell/lists/RefillInPlace.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/sound/MySoundManagerScript.h"
#include "shell/text/TextManager.h"
#include "shell/widgets/TabLabels.h"

namespace game {

using enum VersusQueries::PVPTOP_TAB;

void ScreenPvpTop::OnEnabledScreen() {
    clear();
    MySoundManagerScript::Instance().PlayBGM(SOUND_BGM_NUM::HOME);
    Icon_CenterVessamor->UpdateContentByPath(
        DataPoolManager::GetInstance().getFavoriteVessamorIconGraphicPass());
    start(shown(), fetch());
}

void ScreenPvpTop::OnBackKey() {
    ScreenManager::Instance().ChangeScreen(ScreenName::CityHome);
}

// What the last visit showed is no longer true.
void ScreenPvpTop::clear() {
    for (Label* label : {text_PlayerName, text_PlayerLevel, text_TotalPower, text_Rate, text_Record,
                         text_WinLose, text_Ranking, txt_ChangeShopResetTime})
        label->setText("");
    img_LiveStartMarker->setActive(false);
    img_HenseiMarker->setActive(false);
    rankinglist->SetUpScroll({});
    // The same tab that fetch opens with, so toggle, label colours and list agree.
    togglegroup->Initialize(PVPTOP_TAB_TOP);
    colorTabLabels({btn_Tab_Top20, btn_Tab_Self20}, PVPTOP_TAB_TOP);
}

Routine<> ScreenPvpTop::fetch() {
    // With nothing to show yet, a failed first call leaves the screen; a later one, in fetchAgain,
    // keeps what is there.
    if (!co_await call(NetworkManager::callPvpInfoList)) co_return OnBackKey();
    bindButtons();
    keepFresh(*this, NetworkManager::callPvpInfoList, [this](const auto&) { showAnew(); });
    receive<VersusResultCloseEvent>(shown(), [this](const auto&) { wantRecord(); });
    UpdateHenseiMarker();
    showStanding(PVPTOP_TAB_TOP);
    followLives();
    DataPoolManager::GetInstance().checkAndOpenSpotTutorial_TimingPVP();
}

Routine<> ScreenPvpTop::fetchAgain() {
    if (co_await call(NetworkManager::callPvpInfoList)) showAnew();
}

void ScreenPvpTop::showAnew() {
    // Keeps the tab the player has open. DataListSet by itself moves the list to its own starting
    // row, hence refillInPlace around it.
    refillInPlace(*rankinglist, [this] { showStanding(selectTab); });
}

void ScreenPvpTop::showStanding(PVPTOP_TAB tab) {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    // fetch and fetchAgain come here only after a reply, so the record counts as current again.
    mIsRecordOld = false;
    showRecord();
    btn_Tab_Self20->setInteractable(!pool.getPvpRankingListWithFilter(PVPTOP_TAB_SELF).empty());
    ChangeTabScreen(tab);
}

// They bring a new rank, which may open a place in the team. The record comes with the rankings,
// but the end of each tells how many there have been. The shop's week may end meanwhile, too.
void ScreenPvpTop::followLives() {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    // A change in any of these values redraws the record and the team marker. pool is itself a
    // reference, so the lambdas refer to the manager and not to a local that ends with this
    // method.
    auto standing = [&pool] {
        return std::tuple(pool.getPVPSelfStatus_Level(), pool.getPVPShopPoint(),
                          pool.getPVPShopResetTime(), pool.isPvpMarker(),
                          pool.isAvailableHensei(TYPE_PVP));
    };
    // Compares the lives counted in the fetched standing with those in the first pvps entry: 3
    // wins and 2 losses known against 4 and 2 there is 5 against 6, so the record is old. Without
    // an entry there is nothing to compare, and it counts as current.
    auto isRecordOld = [&pool] {
        const int32_t known = pool.getPVPSelfStatus_WinCount() + pool.getPVPSelfStatus_LoseCount();
        const auto& own = pool.pooled(&data::responsebody::pvps);
        return !own.empty() && own.front()->win_count + own.front()->lose_count != known;
    };
    follow(shown(), standing, [this](const auto&) {
        showRecord();
        UpdateHenseiMarker();
    });
    follow(shown(), isRecordOld, [this](bool isOld) {
        if (isOld) wantRecord();
    });
}

void ScreenPvpTop::wantRecord() {
    // Set at once, so a start tapped before the news arrives fetches the record first.
    mIsRecordOld = true;
    wantNews(NetworkManager::callPvpInfoList);
}

void ScreenPvpTop::showRecord() {
    constexpr int32_t kUnranked = -1;
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    const TextManager& texts = TextManager::instance();
    const int64_t wins = pool.getPVPSelfStatus_WinCount(),
                  losses = pool.getPVPSelfStatus_LoseCount();
    // Integer per mille cuts rather than rounds: 2 wins and 1 loss give 2000 / 3 = 666, handed on
    // as 66.6. No lives give 0 instead of a division by zero, and int64_t leaves room for the
    // multiplication.
    const int64_t perMille = wins + losses > 0 ? wins * 1000 / (wins + losses) : 0;
    const int32_t rank = pool.getPVPSelfStatus_Rank();

    text_PlayerName->setText(pool.getPVPSelfStatus_Name());
    text_PlayerLevel->setText(texts.GetConbineText("PVP_LEVEL_V", {pool.getPVPSelfStatus_Level()}));
    text_TotalPower->setText(
        texts.GetConbineText("PVP_VSPT_USESCRIPT", {withCommas(pool.getPVPShopPoint())}));
    text_Rate->setText(
        texts.GetConbineText("PVP_RATEUNIT", {withCommas(pool.getPVPSelfStatus_Rate())}));
    text_Record->setText(texts.GetConbineText("PVP_RECORDUNIT", {wins, losses}));
    text_WinLose->setText(
        texts.GetConbineText("PVP_WINLOSEUNIT", {static_cast<float>(perMille) / 10}));
    text_Ranking->setText(
        texts.GetConbineText("PVP_RANIKINGUNIT", {rank == kUnranked ? "- " : withCommas(rank)}));
    txt_ChangeShopResetTime->setText(TextManager::getTimeStampText(pool.getPVPShopResetTime()));
    img_LiveStartMarker->setActive(pool.isPvpMarker());
}

void ScreenPvpTop::bindButtons() {
    ScreenManager& screens = ScreenManager::Instance();
    btn_Back->onClick(shown(), [this] { OnBackKey(); });
    btn_Tab_Top20->onClick(shown(), [this] { ChangeTabScreen(PVPTOP_TAB_TOP); });
    btn_Tab_Self20->onClick(shown(), [this] { ChangeTabScreen(PVPTOP_TAB_SELF); });
    btn_LiveStart->onClick(shown(), [this] { sendVSLiveStart(); });
    btn_ChangeShop->onClick(shown(), [&screens] { screens.ChangeScreen(ScreenName::PvpShop); });
    btn_RewardConfirm->onClick(
        shown(), [&screens] { screens.AddDialog(ScreenName::PvpRewardConditionConfirm); });
    btn_Formation->onClick(shown(), [this] { ToFormation(); });
}

void ScreenPvpTop::ChangeTabScreen(PVPTOP_TAB tab) {
    selectTab = tab;
    colorTabLabels({btn_Tab_Top20, btn_Tab_Self20}, selectTab);
    rankinglist->DataListSet(selectTab);
}

void ScreenPvpTop::UpdateHenseiMarker() {
    img_HenseiMarker->setActive(DataPoolManager::GetInstance().isAvailableHensei(TYPE_PVP));
}

void ScreenPvpTop::ToFormation() {
    ScreenManager::Instance().AddDialog(ScreenName::DialogHensei, TYPE_PVP);
}

void ScreenPvpTop::sendVSLiveStart() {
    if (QuestDialog::isUnderWay()) return;
    if (mIsRecordOld) {
        start(shown(), startWithNews());
        return;
    }
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    const int32_t free = pool.getPvPFreePlayCount(), price = pool.getPvPNextPrice();
    // Free plays come first: with 1 or more left the free dialog opens, with 0 the one that asks
    // for the cost and is given the tickets held.
    if (free < 1) {
        ScreenManager::Instance().AddDialog(
            ScreenName::DialogSelectCostResource,
            ConfirmDialogBase::GetInformation(BattleType::PvP, ExcuteType::CRYSTAL, "", "実行確認",
                                              "VSライブ", pool.getPvPPayingPlayCount(),
                                              "VSライブチケット", pool.getHavePvpTicket(), price, 1,
                                              btn_LiveStart));
        return;
    }
    std::make_shared<PvpQuestDialog>(
        ConfirmDialogBase::GetInformation(BattleType::PvP, ExcuteType::FREE, "", "無料実行確認",
                                          "VSライブ", free, "", 0, price, 1, btn_LiveStart))
        ->CreateDialog(*this, btn_LiveStart, ExcuteType::FREE);
}

// Only her record may tell that a live isn't free any more.
Routine<> ScreenPvpTop::startWithNews() {
    co_await fetchAgain();
    // After a failed fetch the flag is still set, and sendVSLiveStart would only fetch again, over
    // and over. So nothing starts, and the player may tap once more.
    if (!mIsRecordOld) sendVSLiveStart();
}

void ScreenPvpTop::PVPBUYLIVECOUNTDialogEventReceive(int select) {
    // 0 starts nothing; any other choice goes on to prepare.
    if (select != 0) start(shown(), prepare());
}

Routine<> ScreenPvpTop::prepare() {
    // The screen changes only if the start went through; otherwise the player stays here.
    if (co_await underLock(PvpQuestDialog::sendVSLiveStartAsync()))
        PvpQuestDialog::ForceScreenchangeAfterPvp();
}

}  // namespace game

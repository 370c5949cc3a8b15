#pragma once

#include "events/pvp/PvpLists.h"
#include "pool/battles/VersusQueries.h"
#include "shell/screens/ScreenBase.h"
#include "shell/widgets/CustomToggle.h"

namespace game {

// Where VS lives begin: the player's record, the rankings, and the ways to her team and the prizes.
class ScreenPvpTop : public ScreenBase {
public:
    using PVPTOP_TAB = VersusQueries::PVPTOP_TAB;

    void OnEnabledScreen() override;
    void OnBackKey() override;
    void FetchAnew() override { start(shown(), fetchAgain()); }

    void ChangeTabScreen(PVPTOP_TAB tab);
    void UpdateHenseiMarker();
    void ToFormation();
    void sendVSLiveStart();
    void PVPBUYLIVECOUNTDialogEventReceive(int select);  // not 0: books a live without a question

private:
    void clear();
    Routine<> fetch();
    Routine<> fetchAgain();
    void showAnew();
    void showStanding(PVPTOP_TAB tab);
    void showRecord();
    void followLives();
    void wantRecord();
    Routine<> startWithNews();
    void bindButtons();
    Routine<> prepare();

    PVPTOP_TAB selectTab = VersusQueries::PVPTOP_TAB_INIT;
    bool mIsRecordOld = false;  // until the news that it has asked for have come

    CustomButton *btn_Back, *btn_Tab_Top20, *btn_Tab_Self20, *btn_LiveStart, *btn_ChangeShop,
        *btn_RewardConfirm, *btn_Formation;
    Label *text_PlayerName, *text_PlayerLevel, *text_TotalPower, *text_Rate, *text_Record,
        *text_WinLose, *text_Ranking, *txt_ChangeShopResetTime;
    VessamorImageBase* Icon_CenterVessamor;
    CustomToggleGroup* togglegroup;
    PvpRankingContentListScript* rankinglist;
    Object *img_LiveStartMarker, *img_HenseiMarker;
    WIDGETS(btn_Back, btn_Tab_Top20, btn_Tab_Self20, btn_LiveStart, btn_ChangeShop,
            btn_RewardConfirm, btn_Formation, text_PlayerName, text_PlayerLevel, text_TotalPower,
            text_Rate, text_Record, text_WinLose, text_Ranking, txt_ChangeShopResetTime,
            Icon_CenterVessamor, togglegroup, rankinglist, img_LiveStartMarker, img_HenseiMarker)
};

}  // namespace game

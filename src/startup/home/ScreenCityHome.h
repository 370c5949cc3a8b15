#pragma once

#include "characters/widgets/TapVoiceSoundPlayObject.h"
#include "common/icons/VessamorImageBase.h"
#include "common/widgets/HomeHeader.h"
#include "shell/screens/ScreenBase.h"
#include "social/chat/ChatManager.h"
#include "startup/home/HomeRaidButtonEffect.h"
#include "startup/home/HomeRotationBannerScript.h"
#include "startup/home/HomeTelopNewsScript.h"

namespace game {

// Home: the player's favourite in front of her town, and the ways to everything that waits there.
// At each showing it asks the server for the news, lets the pop-ups that are due pass by, and only
// then can be played with.
class ScreenCityHome : public ScreenBase {
public:
    Routine<> AwakeAsync() override;
    void Initialize() override { ChatManager::Instance().Initialize(); }
    void OnEnabledScreen() override;
    void OnBackKey() override;
    void FetchAnew() override;

    void UpdateView();
    static void LevelUpOpen();
    static void holdPopUps(bool isHeld);
    static void OpenNotice();
    static void QuestSelectButtonEvent();  // to the stages, at the area of the present battle
    // In the device's browser, which takes http, https and mailto only.
    static void Link(const std::string& url);

    // Each sets one marker as the pool has it.
    void SetMarkerStatus_Present();
    void SetMarkerStatus_Gacha();
    void SetMarkerStatus_Pvp();
    void SetMarkerStatus_Shop();
    void SetMarkerStatus_Mission();
    void SetMarkerStatus_Raid();
    void SetMarkerStatus_Festival();
    void SetMarkerStatus_Gvg();
    void SetMarkerStatus_Notice();
    void SetMarkerStatus_Guild();
    void SetMarkerStatus_Raid(bool isOn) { Img_Marker_Raid->setActive(isOn); }

private:
    struct Feature;
    class BonusStage;

    // Arriving
    Routine<> arrive();
    Routine<bool> sendGetInfo();
    Routine<> watchBackKey();

    // What shows
    void HomeViewHidden();
    void HomeViewSetting();
    void showTown();
    void showFeatures();
    void showSale();
    void showWarnings();
    void showMarkers();
    void showNews();
    void followTown();
    Routine<> pulseRaid();

    // The pop-ups (HomePopUps.cpp)
    Routine<> ViewInformationAsync();
    Routine<> showLoginNews();
    static Routine<> showTimeAway();

    // What can be tapped
    void bindButtons();
    static void openShop();

    HomeHeader* header;
    PictureSlot* mTown;
    VessamorImageBase* mVessamorImage;
    TapVoiceSoundPlayObject* mVessamorTapVoice;
    Object* obj_LoadingHidden;
    CustomButton *Btn_Present, *Btn_Notice, *Btn_Gacha, *Btn_Mission, *Btn_Shop, *Btn_PvpOn,
        *Btn_PvpOff, *Btn_GuildOn, *Btn_GuildOff, *Btn_GvgOn, *Btn_GvgOff, *Btn_RaidOn,
        *Btn_RaidOff, *Btn_FestivalOn, *Btn_FestivalOff, *Btn_Omikuji, *Btn_DailyMission,
        *Btn_ChargeSale;
    Object *Img_Marker_Notice, *Img_Marker_Present, *Img_Marker_Mission, *Img_Marker_Pvp,
        *Img_Marker_Shop, *Img_Marker_Gacha, *Img_Marker_Gvg, *Img_Marker_Guild, *Img_Marker_Raid,
        *Img_Marker_Festival;
    Label *text_ReleaseCondition_Pvp, *text_ReleaseCondition_Group, *text_ReleaseCondition_Raid,
        *text_ReleaseCondition_Festival;
    std::array<HomeRaidButtonEffect*, 3> raidEffect_;
    Object* RotationBannerBase;
    HomeRotationBannerScript* RotationBanner;
    CustomButton *Btn_RotationBanner_L, *Btn_RotationBanner_R;
    HomeTelopNewsScript* NewsTelop;
    WIDGETS(header, mTown, mVessamorImage, mVessamorTapVoice, obj_LoadingHidden, Btn_Present,
            Btn_Notice, Btn_Gacha, Btn_Mission, Btn_Shop, Btn_PvpOn, Btn_PvpOff, Btn_GuildOn,
            Btn_GuildOff, Btn_GvgOn, Btn_GvgOff, Btn_RaidOn, Btn_RaidOff, Btn_FestivalOn,
            Btn_FestivalOff, Btn_Omikuji, Btn_DailyMission, Btn_ChargeSale, Img_Marker_Notice,
            Img_Marker_Present, Img_Marker_Mission, Img_Marker_Pvp, Img_Marker_Shop,
            Img_Marker_Gacha, Img_Marker_Gvg, Img_Marker_Guild, Img_Marker_Raid,
            Img_Marker_Festival, text_ReleaseCondition_Pvp, text_ReleaseCondition_Group,
            text_ReleaseCondition_Raid, text_ReleaseCondition_Festival, raidEffect_,
            RotationBannerBase, RotationBanner, Btn_RotationBanner_L, Btn_RotationBanner_R,
            NewsTelop)

    bool islogin = true;         // until the news of the login have been shown
    bool isBackKeyLock = false;  // while it is arriving, and shortly after another had the key
    Bag mRaidPulse;
    Bag HomeViewUpdateEventdisposable;  // it hears of changes while another screen shows, too
};

}  // namespace game

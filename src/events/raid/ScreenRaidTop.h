/*
 * Declares the raid top screen and the widget for one place of its team. The screen owns the
 * chosen tab and the ordered list of places, while raids and team stay in the pool and are read
 * anew at each redraw. Initialize must have run before the team is drawn, since it fills the list
 * of places.
 */
#pragma once

#include "events/raid/RaidBossInfoList.h"
#include "pool/battles/RaidQueries.h"
#include "pool/characters/CharacterQueries.h"
#include "shell/screens/ScreenBase.h"
#include "shell/widgets/CustomToggle.h"

namespace game {

// One place of the raid team.
class RaidTopMemberPartsCtrl : public Component {
public:
    void onStart() override;
    void UpdateContent(const data_RoomVessamorData& data);
    void showNobody();

private:
    // The girl last shown here, kept for the tap on buttonDetail; 0 until UpdateContent has run.
    int32_t mDataId = 0;

    Object *ObjBase, *ImageSpecial, *ImageNothing;
    Label* TextLevel;
    PictureSlot* ImageIcon;
    CustomButton* buttonDetail;
    WIDGETS(ObjBase, ImageSpecial, ImageNothing, TextLevel, ImageIcon, buttonDetail)
};

// The raids that the player can see, beside the team that she sends to them.
class ScreenRaidTop : public ScreenBase {
public:
    using RAIDTOP_TAB = RaidQueries::RAIDTOP_TAB;
    // Slots of the team that are read and drawn, the centre included, so the layout needs four
    // places besides ctrlCenter.
    static constexpr size_t MEMBERCOUNTMAX = 5;
    static ScreenRaidTop* ifShown();  // null while another is the main screen

    void Initialize() override;
    void OnEnabledScreen() override;
    void OnBackKey() override;
    void FetchAnew() override { SendRaidInfoAll(); }

    void SendRaidInfoAll();
    // Redraws markers and the current tab from the pool, without asking the server.
    void UpdateTabScreen();

private:
    Routine<> refresh();
    Routine<> leave(const char* reason);
    void ChangeTabScreen(RAIDTOP_TAB tab);
    void updateMarker();
    void UpdateHenseiView();
    static void OpenRaidHenseiChange();

    // Replaced in Initialize by the first tab, and afterwards changed only by ChangeTabScreen.
    RAIDTOP_TAB selectTab = RaidQueries::RAIDTOP_TAB_INIT;
    std::vector<RaidTopMemberPartsCtrl*> listRaidTopMemberPartsCtrl;  // the centre first

    CustomButton *btn_Back, *btn_Hensei, *btn_Update, *btn_Tab_NoJoin, *btn_Tab_Join,
        *btn_Tab_Finished;
    Object *imageMarkerRaidNojoin, *imageMarkerRaidJoined, *imageMarkerRaidFinished,
        *imageMarkerFormation, *objRaidNotFound, *objContentMembers;
    Label* text_TotalPower;
    PictureSlot* imageBanner;
    CustomToggleGroup* togglegroup;
    RaidBossInfoListScript* bosslist;
    RaidTopMemberPartsCtrl* ctrlCenter;
    WIDGETS(btn_Back, btn_Hensei, btn_Update, btn_Tab_NoJoin, btn_Tab_Join, btn_Tab_Finished,
            imageMarkerRaidNojoin, imageMarkerRaidJoined, imageMarkerRaidFinished,
            imageMarkerFormation, objRaidNotFound, objContentMembers, text_TotalPower, imageBanner,
            togglegroup, bosslist, ctrlCenter)
};

}  // namespace game

/*
 * Joins a pager of characters to the panel of values, stars and buttons that belongs to the one
 * selected. Control runs both ways: the screen turns the pager through mVessamorBaseObjectsList,
 * and the pager reports the character it has come to through OnScrollChangeSelectChara. The
 * exchanges with the server are routines that can stretch over many frames, so what they learn is
 * kept in fields such as agentReleaseFinished and mRoomCharaList for later calls to read.
 */
#pragma once

#include <array>

#include "characters/camp/CampAnimations.h"
#include "characters/camp/VessamorBaseObjectsList.h"
#include "characters/training/ArgumentDialogVessamorIkuseiExecutionParam.h"
#include "characters/widgets/StarRow.h"
#include "characters/widgets/StatusWidgets.h"
#include "net/RpcMethod.h"
#include "shell/animation/WidgetAnimations.h"
#include "shell/screens/ScreenBase.h"

namespace game {

// The camp: the player's girls, one on each page, and the ways to all that is done to one of them.
// What it asks of the server stands in CampExchanges.cpp.
class ScreenJinei : public ScreenBase, public Camp {
public:
    void Initialize() override;
    void OnEnabledScreen() override;
    void OnBackKey() override { OnGotoHome2(); }
    // Waits for agentReleaseFinished, whereas AllowsNews below answers yes without looking at it.
    bool AllowsInstantAdv() const override { return AgentReleaseFinished(); }
    bool AllowsNews() const override { return true; }  // a release that has failed is over, too
    void OnDisableScreen() override;
    void onUpdate(const Tick&) override;

    int32_t PlayerLevel() const override;
    bool AgentReleaseFinished() const { return agentReleaseFinished; }

    // --- what shows ---
    void OnChangeMode(JINEI_MODE mode);
    void UpdateCharaStatus();
    // The pager calls this right after OnScrollChangeSelectChara, and just when it has values from
    // before the change, so the panel has been told of the selection by the time the animation is
    // asked for.
    void PlayVessamorStatusChangeAnime(const std::optional<data_VessamorStatus>& before);
    // Where the layout has these animations.
    Routine<> CharaToEquipStart();
    Routine<> EquipToCharaStart();

    // --- who shows ---
    void OnChangeSelectChara(const std::string& agentId) override;
    // Also comes after a change of what she wears, so the id can be the one that shows already. It
    // must not be taken as proof that a page has turned.
    void OnScrollChangeSelectChara(const std::string& agentId);  // the pager shows her
    void OnChangeSortOrder();
    void OnClickedNextButton() { mVessamorBaseObjectsList->OnScrollButton(1); }
    void OnClickedPrevButton() { mVessamorBaseObjectsList->OnScrollButton(-1); }
    // Anything but 1 goes back: a direction of 0 or 2 turns to the previous page, just as -1 does.
    void AutoScroll(int direction) {
        direction == 1 ? OnClickedNextButton() : OnClickedPrevButton();
    }
    // Takes the index of a page, where AutoScroll takes a direction.
    void AutoScrollVessamorBaseObjectList(int index);

    // --- the rest that can be done ---
    static void OnVessamorBodyTouch();
    // This button and the next share one dialog; the type passed along is what tells them apart.
    void OnClickedIkuseiButton() { OpenIkuseiDialog(IKUSEI_TYPE::IKUSEI); }
    void OnClickedKakuseiButton() { OpenIkuseiDialog(IKUSEI_TYPE::KAKUSEI); }
    Routine<> sendGetEquipList();

private:
    void hideControls();
    void InitializedSceneObjects();
    void updateRoomCharaList();
    void settleSelection();
    void bindButtons();
    void holdPagerInTutorial();
    Routine<> waitSpotTutoriarlAsync();

    void showJewelLock();
    void showBadges(const std::string& agentId);
    Routine<> ForceChangeSelectChara(int vec);
    void FadeObjects(float startValue, float endValue, float duration);
    void endForcedChange();
    void OnFinishedAutoScrollVessamorBaseObjectList(int index);

    void OpenVessamorKirikaeDialog();
    static void OnClickedVessamorDetailButton();
    static void OnHenseiButton();
    void HenseiEndReceive();
    void OpenIkuseiDialog(IKUSEI_TYPE type);
    void onClosedIkuseiDialog();
    static void OnGotoHome();
    static void OnGotoHome2();

    // --- with the server ---
    Routine<> arrive();
    Routine<bool> checkAgentRelease();
    Routine<> sendGetHaveVessamorList();
    Routine<bool> fetchOrLeave(const RpcMethod& method);
    Routine<> SendLevelUp();
    Routine<> OnClickedAutoEquipButton();
    Routine<> OnClickedAutoJewelButton();
    // The id is taken by value because a routine keeps its parameters in its own frame. A
    // reference could dangle, or follow a new selection, while the answer is awaited.
    static Routine<bool> SendAutoEquip(std::string agentId);
    static Routine<bool> SendAutoJewel(std::string agentId);
    // `send` is a plain function pointer, so a non-static member doesn't fit; SendAutoEquip and
    // SendAutoJewel are static and have its signature. Of `question` the routine keeps the pointer
    // alone, so the text has to outlive it, as a literal does.
    Routine<bool> fitAutomatically(const char* question, Routine<bool> (*send)(std::string));

    // JineiMode starts at MODE_NEEDINITIALIZE and not at MODE_CHARA, so a screen that has had no
    // mode yet can be told from one that shows her.
    JINEI_MODE JineiMode = MODE_NEEDINITIALIZE, mStartMode = MODE_CHARA;
    bool initialized = false, agentReleaseFinished = false;
    bool mIsForceCharaChange = false;  // its fade has the panel's opacity
    // Without what they wear; until a level-up has been celebrated, with the level before it.
    std::vector<data_RoomVessamorData> mRoomCharaList;
    // Not the "-1" by which the pager's UpdateList means that there is no second character. Passed
    // on as it is, "0" would cut the pages down to the selected one and whoever has the id "0".
    std::string mSelectedNextVessamorId = "0";
    Bag mFilling;  // what listens from a filling on
    // Two bags, so that either can be emptied without ending what the other holds.
    Bag mForceCharaChangeEventDisposable, mTweenerFade;

    CustomButton *Button_Vessamor, *Button_Sisetu, *Button_Buildings, *Button_Jewel;
    CustomButton *Button_DispStatus, *Button_VessamorDetail, *Button_AutoEquip, *Button_AutoJewel;
    CustomButton *Button_Home, *Button_UI_Hensei, *Button_UI_Kirikae, *Button_Ikusei, *Button_Awake;
    CustomButton *mButtonChangeNext, *mButtonChangePrev;
    Object *mSisetuButtonDecoObject, *mJewelButtonDecoObject, *mKirikaeButtonDecoObject;
    Object *mHenseiButtonDecoObject, *mIkuseiButtonDecoObject, *mAwakeButtonDecoObject;
    Object *mBackButtonDecoObject, *mJewelSlotNumObject, *mJewelNotReleasedObject;
    Object *mStatusBaseObject, *mScreenMaskObject;
    Label *Text_Status_Name, *Text_Status_Lv, *Text_Status_TotalPower, *Text_PieceOfHeartNum;
    Label *Text_EquipedJewelNum, *Text_JewelSlotNum, *Text_JewelNotReleased;
    std::array<VessamorStatusPiece*, 4> mListVessamorStatusPiece;
    // One longer than mListVessamorStatusPiece, because the power stands at index 0: the animation
    // for piece 0 is at index 1, and that for piece 3 at index 4.
    std::array<ChangeStatusAnimation*, 5> mListChangeVessamorStatusAnim;  // the power, then those
    VessamorImageBase* mVessamorIcon;
    StarRow* gridStar;
    VessamorBaseObjectsList* mVessamorBaseObjectsList;
    CanvasGroup* mCanvasGroupForFadeAction;
    ArrowAnimation *mArrowRAnimation, *mArrowLAnimation;
    // Check for a value before using one of these: unlike the plain pointers above, they may be
    // empty.
    std::optional<WindowAnimationBase*> CharaToEquipAnimation, EquipToCharaAnimation;
    // The pointers above have no initialisers of their own, so a new widget has to be named here
    // as well as declared.
    WIDGETS(Button_Vessamor, Button_Sisetu, Button_Buildings, Button_Jewel, Button_DispStatus,
            Button_VessamorDetail, Button_AutoEquip, Button_AutoJewel, Button_Home,
            Button_UI_Hensei, Button_UI_Kirikae, Button_Ikusei, Button_Awake, mButtonChangeNext,
            mButtonChangePrev, mSisetuButtonDecoObject, mJewelButtonDecoObject,
            mKirikaeButtonDecoObject, mHenseiButtonDecoObject, mIkuseiButtonDecoObject,
            mAwakeButtonDecoObject, mBackButtonDecoObject, mJewelSlotNumObject,
            mJewelNotReleasedObject, mStatusBaseObject, mScreenMaskObject, Text_Status_Name,
            Text_Status_Lv, Text_Status_TotalPower, Text_PieceOfHeartNum, Text_EquipedJewelNum,
            Text_JewelSlotNum, Text_JewelNotReleased, mListVessamorStatusPiece,
            mListChangeVessamorStatusAnim, mVessamorIcon, gridStar, mVessamorBaseObjectsList,
            mCanvasGroupForFadeAction, mArrowRAnimation, mArrowLAnimation, CharaToEquipAnimation,
            EquipToCharaAnimation)
};

}  // namespace game

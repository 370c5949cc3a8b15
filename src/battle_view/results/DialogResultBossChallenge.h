#pragma once

#include <array>

#include "battle_view/results/BossResultGetItemList.h"
#include "pool/battles/BossResult.h"
#include "shell/screens/ScreenBase.h"

namespace game {

// Tells whether a boss was beaten, and what she has left. Its argument is a BossResult.
class DialogResultBossChallenge : public ScreenBase {
public:
    void OnEnabledScreen() override;
    void OnDisableScreen() override;
    void OnBackKey() override;  // without the story

    void RegisterButtonEvent();
    void CommonSetting();
    void AllDropImageReset() { itemList->ActiveOffChildObject(); }
    bool IsBattleWin() const { return mResult.isWin; }
    void BattleWin();
    void BattleLose();
    void SetNonDropText(bool isReceiveItem);
    void RemoveScreen();  // after a win, her story follows
    static Routine<> AdventurePlay(int32_t stageId);

private:
    CustomButton* Button_OutView;
    Button *okButton, *closeButton;
    Image* winOrLoseImage;
    std::array<Image*, 2> sprites;  // of a win, and of a loss
    Object* celebration;
    Label *stageTitle, *stageName, *NonDropText;
    BossResultGetItemList* itemList;
    WIDGETS(Button_OutView, okButton, closeButton, winOrLoseImage, sprites, celebration, stageTitle,
            stageName, NonDropText, itemList)

    BossResult mResult;
};

}  // namespace game

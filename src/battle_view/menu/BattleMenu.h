#pragma once

#include <array>
#include <string>

#include "base/Game.h"
#include "battle/BattleType.h"
#include "battle_view/menu/BattleFeaturePanel.h"
#include "engine/anim/Tween.h"
#include "engine/core/Property.h"
#include "engine/layout/Bind.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "shell/widgets/CustomToggle.h"

namespace game {

// The pictures of one state of the boss challenge.
struct BossProgressArrowData {
    SpritePtr bossProgressArrowBG, bossProgressArrow, bossButton;
};

// The buttons beside the live: the ways to home and the map, bullet live, skip and boss, with the
// chance to win and the tabs of the log.
class BattleMenu : public Component {
public:
    using BossChallenge = game::BossChallenge;
    enum class ButtonCategory { BattleLog, PredictedLog };

    static constexpr int kArrows = 10;
    static constexpr const char* DIALOG_SKIP_FUNCTION = "DIALOG_SKIP_FUNCTION";
    static constexpr const char* WINRATE_BASE = "<color=#{0}><size=36>勝率</size> {1}%</color>";

    void onStart() override;

    // --- what the live tells it ---
    void SetBossChallengeData(BossChallenge state);
    BossChallenge bossChallenge() const { return bossChallengeState.value(); }
    void ChangeArrowActive(int limitCount);
    void ChangeBossProgressBar(int number, float alpha, float time);
    void UpdateStageName(int32_t winRate);
    void ChangeButtonInteractive(BattleStackData type);
    void PushPossibleSkipButton() { skipButton->setInteractable(true); }
    void ChangeAlphaBG(int alpha);

    // --- what others ask of it ---
    void BossBattleButtonEvent(int32_t stageId, bool isShortcut);  // stage 0: none is named
    static void ChangeChallengeText(int32_t stageId);
    Object& GetRectBossBattleButton() const { return bossBattleButton->object(); }
    void SetToggleMenu(ButtonCategory category);
    static void OnClickOpenDialog(const std::string& screenId);
    static void ChangeTextColor(CustomButton& button);

    // From the layout.
    std::array<BossProgressArrowData, 3> bossProgressArrowData;  // by BossChallenge
    std::array<SpritePtr, 3> winrateBgSprite;                    // sure, likely, doubtful

private:
    void showBossChallenge(BossChallenge state);
    void showBooking();
    void pulse();
    void showTab(ButtonCategory category);
    void showSkipButton(bool isShown);

    void pressBoss();
    void pressFastQuest();
    void pressSkip();
    static void pressQuest();

    CustomButton *questButton, *bossBattleButton, *fastQuestButton, *skipButton, *backButton;
    Button *logButton, *predictedDisplayButton;
    CustomToggleGroup* toggleGroup;
    BattleFeature* logOrFeature;
    Image *bossButtonBG_1, *bossButtonBG_2, *bossProgressBG, *winRateBg;
    std::array<Image*, kArrows> bossProgressArrow;
    Object* bossBooked;
    Label* winrateText;
    CanvasGroup *winRateCanvasGroup, *logScreenCanvas, *bossButtonGroup, *fastQuestGroup;
    struct {
        Image* thumb;
        WIDGETS(thumb)
    } scrollbar;
    WIDGETS(questButton, bossBattleButton, fastQuestButton, skipButton, backButton, logButton,
            predictedDisplayButton, toggleGroup, logOrFeature, bossButtonBG_1, bossButtonBG_2,
            bossProgressBG, winRateBg, bossProgressArrow, bossBooked, winrateText,
            winRateCanvasGroup, logScreenCanvas, bossButtonGroup, fastQuestGroup, scrollbar)

    Property<BossChallenge> bossChallengeState{BossChallenge::Still};
    int32_t usePayingStone = 0;  // the price of a bullet live, when it was last asked for
    RunningTween bossButtonTween;
    std::array<RunningTween, kArrows> mArrowFades;
    Bag mSkip;                              // that waits for its moment
    Bag DialogMultipurposeEventdisposable;  // the question that a skip brings without the VIP level
};

}  // namespace game

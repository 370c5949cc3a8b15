/*
 * The screen joins three parts of its layout: the log, the panel and the button over the field.
 * Taps and messages reach it as events, and its routines pass them on to these parts. isHide is
 * the one state that decides which way the next tap goes.
 */
#pragma once

#include <optional>
#include <string>

#include "battle_view/log/AutoLog.h"
#include "battle_view/log/BattleUIAnimations.h"
#include "battle_view/menu/BattleFeaturePanel.h"
#include "shell/screens/ScreenBase.h"

namespace game {

// Lies over the live with its menu and its log, which a tap on the field brings and takes away.
class ScreenBattleMessage : public ScreenBase {
public:
    void Initialize() override;
    void OnEnabledScreen() override;
    void OnBackKey() override;
    void onLateUpdate(const Tick&) override;

    void UpdateMessage(std::string newMessage) {
        // Bound to life(), unlike the subscription, which is bound to shown().
        start(life(), autoLog->UpdateLogContents(std::move(newMessage)));
    }
    void ViewLatestLog() { scrollrect->setPosition({0, 0}); }
    Routine<> ViewLatestLogAsync();
    void OnBattleUITap();
    Routine<> BattleUIOpen();
    Routine<> BattleUIClose();
    void UiTapAnimationComplete(float alpha) { logOrFeature->SetCanvasGroupeAlpha(alpha); }

    // Starts true, so the first tap opens.
    bool isHide = true;

private:
    Routine<> toggle(bool isTutorial);

    // Either may be empty; the panel then changes its state without a slide.
    std::optional<BattleUIOpenAnimation*> openAnimation;
    std::optional<BattleUICloseAnimation*> closeAnimation;
    AutoLog* autoLog;
    BattleFeature* logOrFeature;
    ScrollView* scrollrect;
    Button* uiTapButton;
    WIDGETS(openAnimation, closeAnimation, autoLog, logOrFeature, scrollrect, uiTapButton)
};

}  // namespace game

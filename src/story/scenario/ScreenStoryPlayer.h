/*
 * Keeps what one playing story needs: the engine with its config, the controls laid over them, and
 * what has to be settled when it ends. Skip only ends the engine's scenario; the removal of the
 * screen is left to OnEndScenario, so the opener is told and the music restored on the same path.
 */
#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/anim/Tween.h"
#include "engine/scenario/AdvEngine.h"
#include "shell/screens/ScreenBase.h"
#include "shell/widgets/CustomToggle.h"
#include "story/scenario/StoryPlayParams.h"

namespace game {

// Plays a story over everything else. Its argument is a StoryPlayParams.
class ScreenStoryPlayer : public ScreenBase {
public:
    // clang-format off
    static constexpr const char
        *PATH_CHARACTER = "Assets/ToAssetBandle/ConvertResources/Images/Chara/l/",
        *PATH_BACKGROUND = "Assets/ToAssetBandle/ConvertResources/Images/background/",
        *PATH_EMOTION = "Assets/ToAssetBandle/ConvertResources/Dicing/",
        *PATH_CG = "Assets/ToAssetBandle/ConvertResources/Images/mainvisual/";
    // clang-format on

    void Initialize() override;
    void OnEnabledScreen() override;
    void OnBackKey() override;
    // Ends the scenario here too, so that a story taken away still tells its opener.
    void OnDisableScreen() override { Skip(); }

    bool IsEndAdventure() const { return engine->isEndScenario(); }
    void Skip() { engine->endScenario(); }
    void Auto();
    static void FindAsset(const AssetFileInfo& fileInfo, AssetFilePtr& asset);
    static void ShowToast(const std::string& text);

private:
    Routine<> StoryLoadForParamASync();
    void showButtons(bool isShown);
    void UpdateAlphaName(const std::string& label);
    static void OnPageSend();
    void OnEndScenario();

    Object *engineRoot, *iconbr;
    AdvEngine* engine;
    AdvConfig* config;
    CustomButton* skip;
    CustomButton* buttonAuto;
    CustomToggle* toggleauto;
    Label* textname;
    // A layout may lack it; UpdateAlphaName then does nothing.
    std::optional<CanvasGroup*> alphaname;
    WIDGETS(engineRoot, iconbr, engine, config, skip, buttonAuto, toggleauto, textname, alphaname)

    std::function<void()> listener;
    RunningTween tweener;
    // While it is -1, OnEndScenario starts no music.
    int currentbgm = -1;  // to come back to
    std::string scenarioid;
};

}  // namespace game

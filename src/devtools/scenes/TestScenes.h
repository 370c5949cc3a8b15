#pragma once

#include <span>
#include <string>

#include "shell/Feature.h"
#include "shell/screens/SceneBase.h"
#include "shell/screens/ScreenBase.h"

namespace game {

// The scenes in which samples and scripts are tried out. None needs a player.
struct TestScenes {
    static constexpr const char *kMenu = "AnimationConfirmScene",
                                *kScrollSample = "ScrollSampleScene";
    static constexpr double kPatience = 30;  // seconds without a byte, for what they fetch
    struct Entry {
        const char *name, *screen;  // its button in the menu bears its name
        void (*define)(const Entry&);
    };
    static std::span<const Entry> all();  // but the menu
    static void install(Feature& feature);
    static void leave();  // to the menu, and from there to the title
};

// The root of one: a main screen, and a button back that stays whatever becomes of that.
class TestScene : public SceneBase {
public:
    explicit TestScene(std::string screen) : mScreen(std::move(screen)) {}
    Routine<> AwakeAsync() override;

protected:
    ScreenBase& page() const;

private:
    std::string mScreen;
};

// A screen whose widgets do all that there is to do.
class TestPage : public ScreenBase {
public:
    void OnBackKey() override { TestScenes::leave(); }
};

// The menu of them all.
class ScreenTestMenu : public TestPage {
public:
    void OnEnabledScreen() override;

private:
    CustomButton* buttonTitle;
    WIDGETS(buttonTitle)
};

}  // namespace game

#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Routine.h"
#include "engine/layout/Bind.h"
#include "engine/scenario/Scenario.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"

namespace engine {

// What the reader has set.
class AdvConfig : public Component {
public:
    float bgmVolume = 1, seVolume = 1;
    bool isAutoBrPage = false;
};

// The text window, whose page appears letter by letter and then waits to be turned.
class AdvPage : public Component {
public:
    Ref<AdvConfig> config;
    Signal<> onPageSend;

    // Ends when the page has been turned; it stays until it is cleared.
    Routine<> show(std::string speaker, std::string words);
    void clear();
    bool isEmpty() const { return text->text().empty(); }
    bool isWaitBrPage() const { return mState == State::Waiting; }
    void inputSendMessage();  // a tap: completes the text, or turns the page

    void onUpdate(const Tick& tick) override;

private:
    enum class State { Idle, Typing, Waiting };
    void setState(State state);

    Label *textname, *text;
    Object* iconbr;
    WIDGETS(textname, text, iconbr)
    State mState = State::Idle;
    size_t mLetters = 0;
    double mTime = 0;  // of typing, or of waiting on auto
};

// The choices that a scenario offers.
class AdvSelection : public Component {
public:
    Signal<> onBeginShow, onSelected;
    Signal<> onClear;  // also when they go without one being picked

    Routine<size_t> offer(std::vector<std::string> texts);  // gives the place of the one picked
    bool isShowing() const { return mIsShowing; }
    void clear();

    void onCreate() override { object().add<CanvasGroup>(); }

private:
    std::array<Button*, Scenario::kMostChoices> choice;
    WIDGETS(choice)
    bool mIsShowing = false;
};

}  // namespace engine

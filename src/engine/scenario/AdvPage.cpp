/*
 * Shows pages of text and offers choices, each as a routine that ends when the reader has acted. A
 * page goes from Idle through Typing and Waiting back to Idle, moved on by onUpdate and by taps,
 * and show simply waits for Idle. Clearing the page therefore also ends a show that is waiting.
 */
#include "engine/scenario/AdvPage.h"

#include "engine/anim/Tween.h"
#include "engine/ui/Canvas.h"

namespace engine {
namespace {

constexpr double kLettersASecond = 32;
// On auto, a page stays for a look at it and for each of its letters.
constexpr double kLook = 1.0, kReading = 0.07;

}  // namespace

Routine<> AdvPage::show(std::string speaker, std::string words) {
    textname->setText(speaker);
    text->setText(words);
    text->shownCharacters = 0;
    // Counted from the laid-out text; both the end of typing and the time on auto depend on it.
    mLetters = text->layout(text->object().size()).characters();
    setState(State::Typing);
    co_await until([this] { return mState == State::Idle; });
}

void AdvPage::clear() {
    textname->setText("");
    text->setText("");
    setState(State::Idle);
}

void AdvPage::setState(State state) {
    mState = state;
    // Typing and waiting share this clock, so each state starts it anew.
    mTime = 0;
    if (state != State::Typing) text->shownCharacters = TextLayout::kAll;
    iconbr->setActive(state == State::Waiting);
}

void AdvPage::inputSendMessage() {
    if (mState == State::Typing) {
        setState(State::Waiting);
    } else if (mState == State::Waiting) {
        setState(State::Idle);
        onPageSend.raise();
    }
}

void AdvPage::onUpdate(const Tick& tick) {
    if (mState == State::Typing) {
        mTime += tick.unscaled;
        // After half a second, 16 letters are shown.
        text->shownCharacters = static_cast<size_t>(mTime * kLettersASecond);
        if (text->shownCharacters >= mLetters) setState(State::Waiting);
    } else if (mState == State::Waiting) {
        // Kept at 0 while auto is off, so switching it on gives the page its full time: 3.8
        // seconds for 40 letters.
        mTime = config->isAutoBrPage ? mTime + tick.unscaled : 0;
        if (mTime >= kLook + kReading * static_cast<double>(mLetters)) inputSendMessage();
    }
}

Routine<size_t> AdvSelection::offer(std::vector<std::string> texts) {
    // Holds the click handlers and tweens, which refer to this frame and must go when it does.
    Bag showing;
    std::optional<size_t> picked;
    mIsShowing = true;
    for (size_t i = 0; i < texts.size(); ++i) {
        Button& button = *choice.at(i);
        button.setText(texts[i]);
        button.object().setActive(true);
        // The first click counts, even if another comes before the routine looks.
        button.onClick(showing, [&picked, i] { picked = picked.value_or(i); });
        play(showing, tween(button.object(), {1, 1, 1}, 0.2, &Object::scale)
                          .from({1, 0, 1})
                          .delay(0.06 * static_cast<double>(i))
                          .ease(Ease::OutBack));
    }
    onBeginShow.raise();
    // Who taps through the pages shouldn't pick what she hasn't seen.
    CanvasGroup& group = *object().get<CanvasGroup>();
    group.blocksTouches = false;
    co_await seconds(0.35);
    group.blocksTouches = true;
    co_await until([&] { return picked.has_value(); });
    onSelected.raise();
    clear();
    co_return *picked;
}

void AdvSelection::clear() {
    mIsShowing = false;
    for (Button* button : choice) button->object().setActive(false);
    onClear.raise();
}

}  // namespace engine

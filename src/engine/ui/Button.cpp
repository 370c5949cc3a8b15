/*
 * Turns touches into clicks or switches and keeps the sprites, tint and label colours in step with
 * the state. State changes end in show(), which derives the looks from the flags and mLooks, so it
 * can be called again at any time.
 */
#include "engine/ui/Button.h"

#include "engine/core/Object.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Ui.h"

namespace engine {

void Button::click() {
    if (!mIsInteractable || !isActive()) return;
    beforeClick();
    mClicked.raise();
}

void Button::setInteractable(bool interactable) {
    mIsInteractable = interactable;
    // Set directly, as show() follows anyway.
    if (!interactable) mIsPressed = false;
    show();
}

void Button::setLooks(Looks looks) {
    mLooks = std::move(looks);
    show();
}

Label* Button::label() const {
    return object().find<Label>();
}

void Button::setText(const std::string& text) {
    Label* found = label();
    if (!found || found->text() == text) return;
    found->setText(text);
    Ui::get().touches.renew(object());
}

// By now its label stands below it, also when a layout has made it.
void Button::onStart() {
    show();
}
void Button::onDisable() {
    setPressed(false);
}
void Button::onPress(const Touch&) {
    setPressed(mIsInteractable);
}
void Button::onCross(bool isInside) {
    setPressed(mIsInteractable && isInside);
}
void Button::onRelease(const Touch&) {
    setPressed(false);
}

void Button::setPressed(bool pressed) {
    if (std::exchange(mIsPressed, pressed) != pressed) show();
}

void Button::show() {
    Label* text = mLooks.disabledOutline ? label() : nullptr;
    // mOutline also tells whether the label wears its disabled colours. They are swapped just when
    // that and mIsInteractable disagree, so disabling twice doesn't save the disabled colour as
    // the label's own.
    if (text && mIsInteractable == mOutline.has_value()) {
        if (mIsInteractable) {
            text->setOutlineColor(*std::exchange(mOutline, {}));
            if (mColor) text->setColor(*std::exchange(mColor, {}));
        } else {
            mOutline = text->style().outlineColor;
            text->setOutlineColor(*mLooks.disabledOutline);
            if (mLooks.disabledColor) {
                mColor = text->style().color;
                text->setColor(*mLooks.disabledColor);
            }
        }
    }
    auto* image = object().get<Image>();
    if (!image) return;
    // A disabled sprite takes the place of the tint; the two aren't combined.
    image->tint = mIsInteractable || mLooks.disabled ? Color{} : mLooks.disabledTint;
    if (!mLooks.normal) return;
    // Disabled goes before pressed, and a state without a sprite falls back to the normal one.
    const SpritePtr& own = !mIsInteractable ? mLooks.disabled
                           : mIsPressed     ? mLooks.pressed
                                            : nullptr;
    image->sprite = own ? own : mLooks.normal;
}

void Button::onArrange(DrawState& state) {
    if (mIsPressed) state.squeeze = mLooks.pressedScale;
}

void Toggle::setLooks(Looks looks) {
    mLooks = std::move(looks);
    show();
}

void Toggle::setOn(bool on, bool tells) {
    // Setting the same state again neither redraws nor tells.
    if (std::exchange(mIsOn, on) == on) return;
    show();
    if (tells) mChanged.raise(on);
}

void Toggle::onTap(const Touch&) {
    if (mIsInteractable) setOn(!mIsOn);
}

void Toggle::show() {
    auto* image = object().get<Image>();
    // Without a sprite for on, the one for off serves both states.
    if (image && mLooks.off) image->sprite = mIsOn && mLooks.on ? mLooks.on : mLooks.off;
}

}  // namespace engine

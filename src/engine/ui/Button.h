#pragma once

#include <optional>
#include <string>

#include "engine/core/Signal.h"
#include "engine/gfx/Painter.h"
#include "engine/ui/TouchTarget.h"

namespace engine {

class Image;
class Label;

// Swallows touches and tells who wants to know. A plain one is a shield.
class TouchArea : public TouchTarget {
public:
    Signal<const Touch&> pressed, released, tapped;

    void onPress(const Touch& touch) override { pressed.raise(touch); }
    void onRelease(const Touch& touch) override { released.raise(touch); }
    void onTap(const Touch& touch) override { tapped.raise(touch); }
};

// Something to tap. Its looks are sprites for the image on the same object, whose own sprite stays
// where there is no normal one.
class Button : public TouchTarget {
public:
    struct Looks {
        SpritePtr normal, pressed, disabled;
        Color disabledTint{0.72f, 0.72f, 0.72f, 1};
        std::optional<Color> disabledOutline, disabledColor;  // of its label
        float pressedScale = 0.96f;
    };

    void onClick(Bag& bag, std::function<void()> call) { mClicked.on(bag, std::move(call)); }
    // The first click only, however fast the player taps.
    void onFirstClick(Bag& bag, std::function<void()> call) {
        mClicked.onFirst(bag, std::move(call));
    }
    // As if tapped: nothing happens while it can't be.
    void click();

    // A button that can't be tapped looks so, and still shields what lies behind. Disabling the
    // component keeps its looks.
    void setInteractable(bool interactable);
    bool isInteractable() const { return mIsInteractable; }

    void setLooks(Looks looks);
    const Looks& looks() const { return mLooks; }
    void setText(const std::string& text);
    Label* label() const;

    void onCreate() override { show(); }
    void onStart() override;
    void onDisable() override;
    void onPress(const Touch&) override;
    void onCross(bool isInside) override;
    void onRelease(const Touch&) override;
    void onTap(const Touch&) override { click(); }
    void onArrange(DrawState& state) override;

protected:
    // Called for every click before those who asked for it: a sound, for instance.
    virtual void beforeClick() {}

private:
    void setPressed(bool pressed);
    void show();

    Signal<> mClicked;
    Looks mLooks;
    std::optional<Color> mOutline, mColor;  // its label's own, while it can't be tapped
    bool mIsInteractable = true, mIsPressed = false;
};

// A button that is on or off.
class Toggle : public TouchTarget {
public:
    struct Looks {
        SpritePtr off, on;
    };

    bool isOn() const { return mIsOn; }
    void setOn(bool on, bool tells = true);
    void onChange(Bag& bag, std::function<void(bool)> call) { mChanged.on(bag, std::move(call)); }
    void setInteractable(bool interactable) { mIsInteractable = interactable; }
    bool isInteractable() const { return mIsInteractable; }
    void setLooks(Looks looks);
    const Looks& looks() const { return mLooks; }

    void onCreate() override { show(); }
    void onTap(const Touch&) override;

private:
    void show();

    Signal<bool> mChanged;
    Looks mLooks;
    bool mIsOn = false, mIsInteractable = true;
};

}  // namespace engine

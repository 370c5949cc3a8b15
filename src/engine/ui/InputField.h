#pragma once

#include <string>

#include "engine/core/Signal.h"
#include "engine/gfx/Painter.h"
#include "engine/text/TextLayout.h"
#include "engine/ui/TouchTarget.h"

namespace engine {

struct Composition;
struct KeyEvent;

// Takes text from the keyboard and from input methods while it has the focus.
class InputField : public TouchTarget {
public:
    enum class Content { Any, Decimal };  // Decimal: digits, one point, a minus in front
    // May change a character that is about to come in at a byte of the text; 0 refuses it.
    using Filter = std::function<char32_t(const std::string& text, size_t at, char32_t character)>;

    TextStyle style;
    std::string placeholder;
    Color placeholderColor{0, 0, 0, 0.4f};
    Color caretColor{0, 0, 0, 1};
    Border padding{16, 8, 16, 8};
    SpritePtr normalLook, focusedLook;  // for the image on the same object
    Content content = Content::Any;
    bool isMultiline = false;
    int mostUnits = 0;  // longest text in UTF-16 units; 0: no limit
    Filter filter;

    const std::string& text() const { return mText; }
    bool isEmpty() const { return mText.empty() && mComposed.empty(); }  // nothing is begun either
    // From code: neither filtered nor cut.
    void setText(const std::string& text);
    void onChange(Bag& bag, std::function<void(const std::string&)> call) {
        mChanged.on(bag, std::move(call));
    }
    // The focus went elsewhere, or Enter in a single line that nobody sends.
    void onFinish(Bag& bag, std::function<void()> call) { mFinished.on(bag, std::move(call)); }
    // Enter in a single line, which then keeps the focus.
    void onSend(Bag& bag, std::function<void()> call) { mSent.on(bag, std::move(call)); }

    void setInteractable(bool interactable);
    bool isInteractable() const { return mIsInteractable; }
    void focus();
    void leave();
    bool hasFocus() const { return mHasFocus; }

    void onLateUpdate(const Tick&) override;
    void onDisable() override { leave(); }
    void onTap(const Touch& touch) override;
    void onPaint(Painter& painter, const Rect& rect) override;

private:
    void take(const KeyEvent& event);
    void enter();
    void goBack();
    bool isInFront() const;
    const Shown* place() const;  // null while it doesn't show
    void insert(const std::string& typed);
    void endComposing();
    char32_t admit(char32_t character) const;
    void changed();
    // The text as it shows, with what an input method is composing at the caret.
    TextLayout layout(const Rect& inner) const;
    Rect innerRect() const;
    // Moves the text so that the caret shows, and tells where its upper left corner is then.
    Vec2 scroll(const TextLayout& layout, const Rect& inner);

    std::string mText, mComposed;
    std::string mGiven;                     // what it had before she typed
    size_t mCaret = 0, mComposedCaret = 0;  // in bytes
    size_t mClauseEnd = 0;                  // likewise, of what is being converted from there on
    Vec2 mScroll;
    bool mHasFocus = false, mIsInteractable = true;
    Bag mFocus;
    Signal<const std::string&> mChanged;
    Signal<> mFinished, mSent;
};

}  // namespace engine

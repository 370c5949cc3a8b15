/*
 * Edits text from key, typing and composing events and draws it with its caret. focus() subscribes
 * to these events through the mFocus bag; leave() drops them, keeps what was being composed and
 * reports the end. mText holds the finished UTF-8 text and mCaret a byte offset into it, while
 * mComposed is kept apart and put in at the caret just for layout(). Typed, pasted and composed
 * text goes through insert(), which asks admit() about each character.
 */
#include "engine/ui/InputField.h"

#include <algorithm>

#include "engine/core/Engine.h"
#include "engine/core/Utf.h"
#include "engine/gfx/Sprites.h"
#include "engine/platform/Platform.h"
#include "engine/ui/Image.h"
#include "engine/ui/Ui.h"

namespace engine {
namespace {

constexpr float kCaretWidth = 3;
constexpr float kComposedLine = 2, kClauseLine = 5;  // below what is being composed or converted

// Six bits go into each tail byte, the rest into the first: U+00E9 becomes C3 A9.
std::string utf8(char32_t c) {
    auto tail = [&](int shift) { return static_cast<char>(0x80 | ((c >> shift) & 0x3F)); };
    if (c < 0x80) return {static_cast<char>(c)};
    if (c < 0x800) return {static_cast<char>(0xC0 | c >> 6), tail(0)};
    if (c < 0x10000) return {static_cast<char>(0xE0 | c >> 12), tail(6), tail(0)};
    return {static_cast<char>(0xF0 | c >> 18), tail(12), tail(6), tail(0)};
}

}  // namespace

// Takes the text as it is, without admit(), the length limit or a call of mChanged. While the
// field has focus mGiven stays, so that goBack() still sees that something differs from the text
// given before.
void InputField::setText(const std::string& text) {
    mText = text;
    if (!mHasFocus) mGiven = text;
    mCaret = text.size();
    mComposed.clear();
    mComposedCaret = mClauseEnd = 0;
}

void InputField::setInteractable(bool interactable) {
    mIsInteractable = interactable;
    if (!interactable) leave();
}

void InputField::focus() {
    if (mHasFocus || !mIsInteractable || !isActive()) return;
    mHasFocus = true;
    mCaret = mText.size();
    Ui& ui = Ui::get();
    ui.platform.key.on(mFocus, [this](const KeyEvent& event) { take(event); });
    ui.platform.typed.on(mFocus, [this](const std::string& typed) { insert(typed); });
    ui.platform.composing.on(mFocus, [this](const Composition& composition) {
        // The platform counts in characters, the offsets here are bytes; a count beyond the text
        // stops at its end.
        auto after = [this](size_t at, int characters) {
            for (; characters > 0 && at < mComposed.size(); --characters)
                nextCodePoint(mComposed, at);
            return at;
        };
        mComposed = composition.text;
        mComposedCaret = after(0, composition.caret);
        // Counted on from the caret, so the clause runs from mComposedCaret to mClauseEnd.
        mClauseEnd = after(mComposedCaret, composition.clauseLength);
    });
    ui.platform.keysLost.on(mFocus, [this] { endComposing(); });
    ui.touches.pressed.on(mFocus, [this](Vec2 pixel) {
        if (Ui::get().touches.targetAt(pixel) != this) leave();
    });
    if (auto* image = object().get<Image>(); image && focusedLook) image->sprite = focusedLook;
}

void InputField::leave() {
    if (!mHasFocus) return;
    // Cleared first, so that a listener which leads back here finds nothing left to do. The
    // composed text is inserted before mFinished is raised, so listeners find the text complete.
    mHasFocus = false;
    mFocus.clear();
    endComposing();
    if (auto* image = object().get<Image>(); image && normalLook) image->sprite = normalLook;
    mFinished.raise();
}

// What was still being composed stays, as with a phone's keyboard.
void InputField::endComposing() {
    // Moved out first, because insert() clears mComposed and would empty its own argument.
    insert(std::exchange(mComposed, {}));
    Ui::get().platform.stopTyping();
}

void InputField::take(const KeyEvent& event) {
    if (!event.isDown) return;
    // While an input method composes, the keys are its own. One that is held on after that sends
    // and closes nothing.
    bool isLast = event.key == Key::Back || (event.key == Key::Enter && !isMultiline);
    if (!mComposed.empty() || (event.isRepeat && isLast))
        return Ui::get().platform.useUp(event.key);
    auto next = [&] {
        size_t at = mCaret;
        if (at < mText.size()) nextCodePoint(mText, at);
        return at;
    };
    // An empty range, such as Backspace at the start, tells nobody of a change. The caret is moved
    // before changed(), whose listeners may set the text anew.
    auto erase = [&](size_t from, size_t to) {
        if (from == to) return;
        mText.erase(from, to - from);
        mCaret = from;
        changed();
    };
    switch (event.key) {
        case Key::Left:
            mCaret = previousCodePoint(mText, mCaret);
            break;
        case Key::Right:
            mCaret = next();
            break;
        case Key::Home:
            mCaret = 0;
            break;
        case Key::End:
            mCaret = mText.size();
            break;
        case Key::Backspace:
            erase(previousCodePoint(mText, mCaret), mCaret);
            break;
        case Key::Delete:
            erase(mCaret, next());
            break;
        case Key::Paste:
            insert(Ui::get().platform.clipboard());
            break;
        case Key::Enter:
            enter();
            break;
        case Key::Back:
            goBack();
            break;
    }
}

void InputField::enter() {
    if (isMultiline) return insert("\n");
    // Without anyone to send to, Enter just ends the editing.
    if (!mSent.hasListeners()) return leave();
    if (!isInFront()) return;
    Ui::get().platform.useUp(Key::Enter);
    mSent.raise();
}

// As a phone's keyboard takes the back key first. One press doesn't lose what she has typed.
void InputField::goBack() {
    // With the text as it was given the key isn't taken here. Otherwise the press ends the editing
    // and the text stays.
    if (mText == mGiven || !isInFront()) return;
    Ui::get().platform.useUp(Key::Back);
    leave();
}

// Gives the character to insert, perhaps another than was typed, or 0 to refuse it.
char32_t InputField::admit(char32_t character) const {
    if (character == '\n' ? !isMultiline : character < 0x20) return 0;
    if (content == Content::Decimal) {
        // An input method may write them wide.
        if (character >= U'０' && character <= U'９') character -= U'０' - U'0';
        bool isFirstPoint = character == '.' && mText.find('.') == std::string::npos;
        bool isSign = character == '-' && mCaret == 0;
        // Nothing may go in front of a minus sign that is already there.
        if (mCaret == 0 && mText.starts_with('-')) return 0;
        if (!(character >= '0' && character <= '9') && !isFirstPoint && !isSign) return 0;
    }
    return filter ? filter(mText, mCaret, character) : character;
}

void InputField::insert(const std::string& typed) {
    mComposed.clear();
    mComposedCaret = mClauseEnd = 0;
    bool hasChanged = false;
    // Goes one character at a time, since admit() judges by the text and caret as they have
    // become: "1.2.3" typed into an empty decimal field gives "1.23".
    for (size_t at = 0; at < typed.size();) {
        char32_t character = admit(nextCodePoint(typed, at));
        if (!character) continue;
        std::string added = utf8(character);
        // Counts UTF-16 units, of which a character beyond U+FFFF takes two. The first one that
        // doesn't fit ends the loop, so that no shorter one after it slips in.
        if (mostUnits > 0 &&
            utf16Length(mText) + utf16Length(added) > static_cast<size_t>(mostUnits)) {
            break;
        }
        mText.insert(mCaret, added);
        mCaret += added.size();
        hasChanged = true;
    }
    // Once for the whole text, however many characters were pasted.
    if (hasChanged) changed();
}

void InputField::changed() {
    // Copies, for a listener may call setText(). That would change mText while it is being handed
    // round, and mGiven too when focus is already gone, as when leave() ends a composition.
    std::string told = mText, given = mGiven;
    mChanged.raise(told);
    mGiven = given;  // who corrects her words gives her no others
}

Rect InputField::innerRect() const {
    Rect r = object().rect();
    return {r.x + padding.left, r.y + padding.bottom, r.w - padding.left - padding.right,
            r.h - padding.top - padding.bottom};
}

TextLayout InputField::layout(const Rect& inner) const {
    static std::string shown;  // kept, for this is asked in every frame
    shown = mText;
    // With the caret in the middle of "abcd" and "X" being composed this shows "abXcd". So offsets
    // behind the caret differ from those in mText until the composition ends.
    shown.insert(std::min(mCaret, shown.size()), mComposed);
    return {shown, style, isMultiline ? inner.w : TextLayout::kUnlimited};
}

// Moves mScroll no further than the caret needs and returns where the text's origin goes.
Vec2 InputField::scroll(const TextLayout& layout, const Rect& inner) {
    Vec2 size = layout.size();
    Rect caret = layout.caret(mCaret + mComposedCaret);
    // In a field too small for the caret, the least is more than the most.
    auto within = [](float scrolled, float least, float most) {
        return std::max(0.f, std::min(std::max(scrolled, least), most));
    };
    if (isMultiline) {
        // Text starts at the top; a longer one moves up as far as the caret needs.
        float below = -caret.y - inner.h, above = -caret.top();
        mScroll = {0, within(mScroll.y, below, above)};
        return {inner.x, inner.top() + mScroll.y};
    }
    float room = std::max(0.f, size.x + kCaretWidth - inner.w);
    float end = layout.caret(mCaret + mClauseEnd).x + kCaretWidth;  // what is converted shows whole
    // Text 260 wide with the caret at its end in a field of 200 gives 63 for both limits, the 3
    // being the caret's own width. The limit by room pulls the text back when it gets shorter.
    mScroll.x = within(mScroll.x, end - inner.w, std::min(caret.x, room));
    return {inner.x - mScroll.x, inner.center().y + size.y / 2};
}

// Null when the object isn't drawn or has no camera. The result points into the stage's list, so
// use it at once and don't keep it.
const Shown* InputField::place() const {
    const Stage& stage = Ui::get().stage;
    auto found = std::ranges::find(stage.shown(), &object(), &Shown::object);
    return found != stage.shown().end() && stage.cameraOf(*found) ? &*found : nullptr;
}

// Tests the middle of the field alone: something that covers just an edge doesn't count.
bool InputField::isInFront() const {
    const Shown* here = place();
    if (!here) return false;
    Ui& ui = Ui::get();
    Vec2 middle = ui.stage.toPixels(*here, object().rect()).center();
    return ui.touches.targetAt(middle) == this;
}

// The input method shows its candidates at the caret, wherever that goes.
void InputField::onLateUpdate(const Tick&) {
    if (!mHasFocus) return;
    Ui& ui = Ui::get();
    const Shown* here = place();
    // Typing goes on even when there is no place to show for it.
    if (!here) return ui.platform.startTyping({});
    Rect inner = innerRect();
    TextLayout shown = layout(inner);
    Vec2 corner = scroll(shown, inner);
    Rect caret = shown.caret(mCaret + mComposedCaret);
    Rect line{corner.x + caret.x, corner.y + caret.y, 1, caret.h};
    // Asked for in every frame with focus, which also starts typing again after endComposing() has
    // stopped it while the field keeps its focus.
    ui.platform.startTyping(ui.stage.toPixels(*here, line));
}

void InputField::onTap(const Touch& touch) {
    focus();
    // The composed text hangs on mCaret, so the caret stays until that is done. From here on the
    // text shown is mText itself, and byteAt() gives an offset that is valid in it.
    if (!mHasFocus || !mComposed.empty()) return;
    Rect inner = innerRect();
    TextLayout shown = layout(inner);
    mCaret = shown.byteAt(touch.local - scroll(shown, inner));
}

void InputField::onPaint(Painter& painter, const Rect&) {
    Rect inner = innerRect();
    painter.pushClip(inner);
    TextLayout shown = layout(inner);
    Vec2 corner = scroll(shown, inner);
    if (mText.empty() && mComposed.empty()) {
        TextStyle faint = style;
        faint.color = placeholderColor;
        TextLayout hint = TextLayout::shortened(placeholder, faint, inner.size());
        hint.paint(painter, hint.placeIn(inner, isMultiline ? 0 : 0.5f));
    } else {
        shown.paint(painter, corner);
    }
    if (mHasFocus) {
        auto mark = [&](const Rect& r) {
            drawRect(painter, {corner.x + r.x, corner.y + r.y, r.w, r.h}, caretColor);
        };
        auto underline = [&](size_t from, size_t to, float thickness) {
            for (const TextLine& line : shown.lines()) {
                // Cuts the range to this line, so that one running over several lines gets a mark
                // on each.
                size_t begin = std::max(from, line.begin), end = std::min(to, line.end);
                if (begin >= end) continue;
                float left = shown.caret(begin).x,
                      right = end == line.end ? line.rect.right() : shown.caret(end).x;
                // Both marks share their upper edge, 2 above the line's bottom, and a thicker one
                // grows downwards: 5 reaches 3 below it.
                mark({left, line.rect.y + kComposedLine - thickness, right - left, thickness});
            }
        };
        underline(mCaret, mCaret + mComposed.size(), kComposedLine);
        underline(mCaret + mComposedCaret, mCaret + mClauseEnd, kClauseLine);
        Rect caret = shown.caret(mCaret + mComposedCaret);
        // Shown for 0.6 of each second and hidden for the rest, in unscaled time.
        bool isBlinkedOut = std::fmod(Engine::get().unscaledTime(), 1.0) > 0.6;
        if (!isBlinkedOut) mark({caret.x, caret.y, kCaretWidth, caret.h});
    }
    painter.popClip();
}

}  // namespace engine

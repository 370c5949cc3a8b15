#pragma once

#include <cstddef>
#include <limits>
#include <span>
#include <string>
#include <string_view>

#include "engine/core/Math.h"

namespace engine {

class Painter;
struct TextData;

// How a text looks. Lengths are in the units in which it is drawn.
struct TextStyle {
    enum class Align : uint8_t { Left, Center, Right };

    float size = 30;
    Color color;
    Color outlineColor{0, 0, 0, 1};
    float outline = 0;         // how far it reaches beyond the letters
    float lineSpacing = 1.3f;  // from line to line, in sizes
    Align align = Align::Left;
    bool isBold = false;
    // Reads <color=#RRGGBB>…</color>, also with alpha, and <size=n>…</size>, in any letter case and
    // nested. What is no such tag is text. What players have written goes through escapeMarkup()
    // (Markup.h) before it becomes a part of such a text.
    bool hasMarkup = false;

    bool operator==(const TextStyle&) const = default;
};

// One line of a text, by the bytes of TextLayout::text().
struct TextLine {
    size_t begin, end;  // without its line feed
    Rect rect;          // from the text's upper left corner, so that y is below 0
    float baseline;     // the same way
};

// A text in its lines and letters, ready to be measured and drawn. It never changes: copies are
// cheap and share it, and a label makes a new one for a new text. Broken UTF-8 shows as boxes.
class TextLayout {
public:
    static constexpr float kUnlimited = std::numeric_limits<float>::infinity();
    static constexpr size_t kAll = std::numeric_limits<size_t>::max();

    TextLayout() = default;  // no text, of no size
    // Lines longer than `width` are broken by the rules of Japanese.
    TextLayout(std::string_view text, const TextStyle& style, float width = kUnlimited);
    // For texts that may be too long for their place: in the largest size from the style's down to
    // `smallest` that fits into the box; or cut, and ended by "…", where it would leave the box.
    // Lines are broken to the box's width, but not if its height is unlimited.
    static TextLayout fitted(std::string_view text, TextStyle style, Vec2 box, float smallest);
    static TextLayout shortened(std::string_view text, const TextStyle& style, Vec2 box);

    TextLayout(const TextLayout& other);
    TextLayout(TextLayout&& other) noexcept : mData(other.mData) { other.mData = nullptr; }
    TextLayout& operator=(TextLayout other) noexcept;
    ~TextLayout();

    // What the text takes: the width of its longest line, and the height of all. Without a limit to
    // its width that is the size it would like best.
    Vec2 size() const;
    std::span<const TextLine> lines() const;
    const std::string& text() const;  // without mark-up, and with broken bytes replaced
    size_t characters() const;        // code points in text(), to count a typewriter up to

    // For an input field, all from the upper left corner: the place of the caret before a byte, as
    // a rectangle without width, and the byte nearest to a point. Neither ever parts a character.
    Rect caret(size_t byte) const;
    size_t byteAt(Vec2 point) const;

    // The upper left corner that puts the text into a rectangle: by its own alignment from side to
    // side, by `down` from the top (0) over the middle (0.5) to the bottom (1).
    Vec2 placeIn(const Rect& rect, float down = 0.5f) const;

    // Draws the characters from `from` up to `to`, their colours multiplied with `tint`. Letters
    // are drawn at the size of the screen's pixels, and set on whole pixels while upright.
    void paint(Painter& painter, Vec2 upperLeft, Color tint = {}, size_t from = 0,
               size_t to = kAll) const;

private:
    // What the mark-up says of sizes is multiplied with `markupScale`.
    TextLayout(std::string_view text, const TextStyle& style, float width, float markupScale);

    TextData* mData = nullptr;
};

}  // namespace engine

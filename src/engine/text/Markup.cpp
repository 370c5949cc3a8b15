/*
 * Separates marked-up text into plain text and spans of one size and colour, and escapes foreign
 * text so that it reads back unchanged. The reader copies up to each opening bracket and asks
 * readTag() whether a known tag begins there; if not, the bracket is shown like other text. Open
 * colours and sizes lie on two separate stacks, so a colour may close before a size that was
 * opened inside it.
 */
#include "engine/text/Markup.h"

#include <algorithm>
#include <charconv>
#include <optional>

namespace engine {

namespace {

constexpr std::string_view kBarrier = "<|>";

struct Tag {
    bool isBarrier, isColor, isClosing;
    Color color;
    float size;
    size_t length;
};

// Ignores the case of ASCII letters only. The text is shortened just on a match, so that callers
// can try one word after another.
bool takePrefix(std::string_view& text, std::string_view lowerCase) {
    auto isSame = [](char a, char b) { return (a >= 'A' && a <= 'Z' ? a + 32 : a) == b; };
    if (text.size() < lowerCase.size() ||
        !std::equal(lowerCase.begin(), lowerCase.end(), text.begin(),
                    [&](char b, char a) { return isSame(a, b); })) {
        return false;
    }
    text.remove_prefix(lowerCase.size());
    return true;
}

template <class Number, class... Base>
bool readWhole(std::string_view digits, Number& out, Base... base) {
    auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), out, base...);
    // Digits with something behind them are refused, as in "12px".
    return error == std::errc() && end == digits.data() + digits.size();
}

bool readColor(std::string_view value, Color& out) {
    uint32_t bits;
    if ((value.size() != 7 && value.size() != 9) || value[0] != '#' ||
        !readWhole(value.substr(1), bits, 16)) {
        return false;
    }
    // Six digits mean full opacity: ff8000 becomes ff8000ff.
    if (value.size() == 7) bits = bits << 8 | 0xff;
    auto part = [&](int shift) { return static_cast<float>(bits >> shift & 0xff) / 255.f; };
    out = {part(24), part(16), part(8), part(0)};
    return true;
}

// The tag that `text` begins with, if it is a known one.
std::optional<Tag> readTag(std::string_view text) {
    if (text.starts_with(kBarrier)) return Tag{.isBarrier = true, .length = kBarrier.size()};
    Tag tag{};
    // A tag must end within 32 bytes, which also keeps the search short behind a lone bracket.
    tag.length = text.substr(0, 32).find('>');
    if (tag.length == std::string_view::npos) return {};
    // `length` is first the place of the closing bracket and then, raised by one, the size of the
    // whole tag. For size=20 in brackets the place is 8, `inside` has 7 bytes and the length is 9.
    std::string_view inside = text.substr(1, tag.length++ - 1);
    tag.isClosing = takePrefix(inside, "/");
    tag.isColor = takePrefix(inside, "color");
    if (!tag.isColor && !takePrefix(inside, "size")) return {};
    if (tag.isClosing) return inside.empty() ? std::optional(tag) : std::nullopt;

    if (!takePrefix(inside, "=")) return {};
    if (inside.size() >= 2 && inside.front() == '"' && inside.back() == '"') {
        inside = inside.substr(1, inside.size() - 2);
    }
    // The limits also turn away "nan" and "inf", which from_chars accepts.
    bool isRead = tag.isColor ? readColor(inside, tag.color)
                              : readWhole(inside, tag.size) && tag.size > 0 && tag.size < 10000;
    return isRead ? std::optional(tag) : std::nullopt;
}

}  // namespace

std::string escapeMarkup(std::string_view text) {
    std::string escaped;
    for (char c : text) {
        // A barrier after an equals sign spoils a value that the surrounding text would complete:
        // size= followed by a barrier has no readable number, so the bracket before it stays text.
        escaped += c;
        // Not only behind "<": the text around it may have brackets of its own, as in "<{0}>".
        if (c == '<' || c == '=' || c == '/' || c == '|') escaped += kBarrier;
    }
    return escaped;
}

void readMarkup(std::string_view source, const TextStyle& style, float scale, std::string& text,
                std::vector<TextSpan>& spans) {
    text.clear();
    std::vector<Color> colors{style.color};
    std::vector<float> sizes{style.size};
    size_t tagBytes = 0;
    // Closes the stretch since the last span with the present size and colour. A stretch without
    // text makes no span, so spans are never empty here.
    auto endSpan = [&] {
        size_t begin = spans.empty() ? 0 : spans.back().end;
        if (text.size() > begin)
            spans.push_back({text.size(), tagBytes, sizes.back(), colors.back()});
    };

    while (!source.empty()) {
        size_t plain = std::min(source.find('<'), source.size());
        text += source.substr(0, plain);
        source.remove_prefix(plain);
        if (source.empty()) break;
        std::optional<Tag> tag = readTag(source);
        if (!tag) {
            text += '<';
            source.remove_prefix(1);
            continue;
        }
        // Must come before the stacks and `tagBytes` change, as the text so far has the old
        // values. With "ab", a tag of 9 bytes and "cd", the spans end at 2 and 4 and carry 0 and 9
        // tag bytes.
        endSpan();
        if (tag->isClosing) {
            // One that closes nothing has no effect.
            if (tag->isColor && colors.size() > 1) colors.pop_back();
            if (!tag->isColor && sizes.size() > 1) sizes.pop_back();
        } else if (tag->isColor) {
            colors.push_back(tag->color);
        } else if (!tag->isBarrier) {
            sizes.push_back(tag->size * scale);
        }
        tagBytes += tag->length;
        source.remove_prefix(tag->length);
    }
    endSpan();
    // Even a text that shows nothing gets one span, which gives its line a size.
    if (spans.empty()) spans.push_back({0, tagBytes, style.size, style.color});
}

}  // namespace engine

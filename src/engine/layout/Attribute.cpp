/*
 * Turns the text of an attribute into a number, vector, border, colour or other value. The `parse`
 * functions work on plain text and answer false for what they can't read. The `readAttribute`
 * functions build on them or on the lookups of the Attribute, and a bad value ends in `fail`,
 * which throws. Numbers go through `parseNumber`, which sets the rules of form and range.
 */
#include "engine/layout/Attribute.h"

#include <charconv>

#include "engine/layout/Widget.h"

namespace engine {
namespace {

// No place, size or count on a screen comes near it, and sums of such numbers stay numbers.
constexpr int kLargest = 1'000'000;

// The whole text has to be the number: "12px", " 12" and "+12" are refused, as is an empty one.
// NaN fails both comparisons and infinity is out of range, so neither gets through. Unsigned types
// skip the range, since a colour needs all 32 bits.
template <class Number>
bool parseNumber(std::string_view text, Number& to, int base = 10) {
    std::from_chars_result result{};
    if constexpr (std::is_integral_v<Number>) {
        result = std::from_chars(text.begin(), text.end(), to, base);
    } else {
        result = std::from_chars(text.begin(), text.end(), to);
    }
    if (result.ec != std::errc() || result.ptr != text.end()) return false;
    if constexpr (std::is_signed_v<Number>) return to >= -kLargest && to <= kLargest;
    return true;
}

// Numbers parted by spaces; 0 when one of them is none, or when there are more than four.
size_t parseNumbers(std::string_view text, float (&to)[4]) {
    size_t count = 0;
    while (true) {
        size_t from = text.find_first_not_of(' ');
        if (from == text.npos) return count;
        text.remove_prefix(from);
        size_t length = std::min(text.find(' '), text.size());
        // The count is checked first, so a fifth number is never written to `to[4]`.
        if (count == 4 || !parseNumber(text.substr(0, length), to[count++])) return 0;
        text.remove_prefix(length);
    }
}

template <class Value>
void readOr(const Attribute& from, Value& to, const char* wanted) {
    if (!parse(from.value(), to)) from.fail(wanted);
}

}  // namespace

bool parse(std::string_view text, float& to) {
    return parseNumber(text, to);
}

bool parse(std::string_view text, Vec2& to) {
    float n[4]{};
    size_t count = parseNumbers(text, n);
    // Written even for a wrong count, so `to` means something only when the answer is true.
    to = {n[0], count == 1 ? n[0] : n[1]};
    return count == 1 || count == 2;
}

bool parse(std::string_view text, Vec3& to) {
    float n[4]{};
    size_t count = parseNumbers(text, n);
    to = {n[0], n[1], count == 3 ? n[2] : 0};
    return count == 2 || count == 3;
}

bool parse(std::string_view text, Border& to) {
    float n[4]{};
    switch (parseNumbers(text, n)) {
        case 1:
            to = {n[0], n[0], n[0], n[0]};
            return true;
        case 2:
            // "8 4" gives 8 for left and right, 4 for top and bottom. Three numbers are refused.
            to = {n[0], n[1], n[0], n[1]};
            return true;
        case 4:
            to = {n[0], n[1], n[2], n[3]};
            return true;
        default:
            return false;
    }
}

bool parse(std::string_view text, Color& to) {
    uint32_t bytes = 0;
    // With the length fixed first, at most eight digits are parsed, which fit into 32 bits.
    if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return false;
    if (!parseNumber(text.substr(1), bytes, 16)) return false;
    // "#ff8000" becomes 0xff8000ff, which is opaque, and gives 1, 128/255, 0, 1.
    if (text.size() == 7) bytes = bytes << 8 | 0xff;
    auto part = [&](int shift) { return static_cast<float>(bytes >> shift & 0xff) / 255; };
    to = {part(24), part(16), part(8), part(0)};
    return true;
}

void readAttribute(const Attribute& from, float& to) {
    readOr(from, to, "it is a number, of a million at most");
}
void readAttribute(const Attribute& from, Vec2& to) {
    readOr(from, to, "it is \"x y\"");
}
void readAttribute(const Attribute& from, Vec3& to) {
    readOr(from, to, "it is \"x y\" or \"x y z\"");
}
void readAttribute(const Attribute& from, Border& to) {
    readOr(from, to, "it is \"left top right bottom\", \"sides ends\" or one number");
}
void readAttribute(const Attribute& from, int& to) {
    if (!parseNumber(from.value(), to)) from.fail("it is a whole number");
}
void readAttribute(const Attribute& from, bool& to) {
    to = from.value() == "true";
    if (!to && from.value() != "false") from.fail("it is true or false");
}
void readAttribute(const Attribute& from, Color& to) {
    if (!from.value().starts_with('#')) {
        to = from.color(from.value());
    } else {
        readOr(from, to, "it is #RRGGBB or #RRGGBBAA");
    }
}
void readAttribute(const Attribute& from, std::string& to) {
    to = from.value();
}
void readAttribute(const Attribute& from, SpritePtr& to) {
    to = from.value().empty() ? nullptr : from.sprite(from.value());
}
// Gives the index of the value among `words`: "right" in {"left", "right"} gives 1. The words
// passed over are gathered on the way, so the list is complete when `fail` is reached.
size_t chosen(const Attribute& from, const std::vector<std::string>& words) {
    std::string known;
    for (size_t i = 0; i < words.size(); ++i) {
        if (words[i] == from.value()) return i;
        known += " " + words[i];
    }
    from.fail("it is one of:" + known);
}

void readAttribute(const Attribute& from, TemplatePtr& to) {
    to = from.cell(from.value());
}

}  // namespace engine

#include "base/formats/TextFormat.h"

#include <algorithm>
#include <charconv>
#include <cstdio>
#include <cstdlib>
#include <optional>

#include "engine/core/Digits.h"
#include "engine/core/Utf.h"

namespace game {
namespace {

// The shortest text that names exactly this number.
template <class Real>
std::string shortest(Real number) {
    char digits[400];  // room for any
    return {digits, std::to_chars(digits, std::end(digits), number, std::chars_format::fixed).ptr};
}

// Groups the digits before `end` by three.
std::string withCommas(std::string digits, size_t end) {
    size_t first = digits.starts_with('-');
    while (end > first + 3) digits.insert(end -= 3, 1, ',');
    return digits;
}

// What "index", "index,width", "index:format" or "index,width:format" stands for.
std::optional<std::string> fill(std::string_view inside, const std::vector<TextValue>& values) {
    constexpr int kWidest = 1000;
    size_t colon = std::min(inside.find(':'), inside.size());
    std::string_view format = inside.substr(colon), place = inside.substr(0, colon);
    size_t comma = std::min(place.find(','), place.size());
    std::string_view widthPart = place.substr(comma);
    widthPart.remove_prefix(std::min(widthPart.find_first_not_of(", "), widthPart.size()));

    auto index = engine::parseWhole(place.substr(0, comma));
    auto width = comma == place.size() ? 0 : engine::parseWhole(widthPart);
    if (!index || *index < 0 || static_cast<size_t>(*index) >= values.size()) return {};
    if (!width || *width < -kWidest || *width > kWidest) return {};

    const TextValue& value = values[static_cast<size_t>(*index)];
    std::string text = format.empty() ? value.plain() : value.in(format.substr(1));
    size_t length = engine::utf16Length(text), wanted = static_cast<size_t>(std::abs(*width));
    if (length < wanted) text.insert(*width > 0 ? 0 : text.size(), wanted - length, ' ');
    return text;
}

}  // namespace

TextValue::TextValue(float number) : mPlain(shortest(number)), mKind(Kind::Real) {}
TextValue::TextValue(double number) : mPlain(shortest(number)), mKind(Kind::Real) {}

std::string TextValue::in(std::string_view format) const {
    if (mKind == Kind::Words || format.empty()) return mPlain;
    auto digits =
        static_cast<size_t>(std::clamp(engine::parseWhole(format.substr(1)).value_or(0), 0, 99));
    if (format[0] == 'D' && mKind == Kind::Whole) {
        std::string text = mPlain;
        size_t sign = text.starts_with('-');
        if (text.size() < digits + sign) text.insert(sign, digits + sign - text.size(), '0');
        return text;
    }
    if (format[0] != 'N' && format[0] != 'F') return mPlain;
    std::string text = mPlain;
    if (mKind == Kind::Real || digits > 0) {
        char written[512];
        std::snprintf(written, sizeof written, "%.*f", static_cast<int>(digits),
                      std::strtod(mPlain.c_str(), nullptr));
        text = written;
    }
    return format[0] == 'N' ? withCommas(text, std::min(text.find('.'), text.size())) : text;
}

std::string formatText(std::string_view text, const std::vector<TextValue>& values) {
    std::string result;
    while (true) {
        size_t brace = std::min(text.find_first_of("{}"), text.size());
        result.append(text.substr(0, brace));
        text.remove_prefix(brace);
        if (text.empty()) return result;

        size_t taken = 1;
        if (text.starts_with("{{") || text.starts_with("}}")) {
            result += text[0];
            taken = 2;
        } else {
            size_t end = text[0] == '{' ? text.find_first_of("{}", 1) : text.npos;
            std::optional<std::string> filled;
            if (end != text.npos && text[end] == '}') {
                taken = end + 1;
                filled = fill(text.substr(1, end - 1), values);
            }
            result += filled ? *filled : std::string(text.substr(0, taken));
        }
        text.remove_prefix(taken);
    }
}

std::string replaceInOrder(std::string text, const std::vector<std::string>& texts, int first) {
    for (const std::string& words : texts) {
        std::string placeholder = "{" + std::to_string(first++) + "}";
        for (size_t at = 0; (at = text.find(placeholder, at)) != text.npos; at += words.size()) {
            text.replace(at, placeholder.size(), words);
        }
    }
    return text;
}

std::string withCommas(int64_t number) {
    std::string digits = std::to_string(number);
    return withCommas(digits, digits.size());
}

}  // namespace game

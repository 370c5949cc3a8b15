/*
 * Fills placeholders in texts and writes numbers in the formats they ask for. formatText copies
 * plain stretches and hands what stands between two braces to fill, which picks the value, has it
 * formatted and pads it. A number is kept as plain text from the start, and a format is first
 * turned into counts of digits, which TextValue::in then applies to that text. Where a step can't
 * make sense of its input it returns nothing, and the caller falls back to the plain value or the
 * placeholder as written.
 */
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
    // Skips the minus sign, so "-123" gets no comma behind it. Going from right to left keeps the
    // places still to come valid: "-1234567" gets one at 5, then at 2.
    size_t first = digits.starts_with('-');
    while (end > first + 3) digits.insert(end -= 3, 1, ',');
    return digits;
}

// How many a number shows.
struct Digits {
    size_t leastWhole = 1;
    int leastDecimals = 0, mostDecimals = 0;
    bool hasCommas = false;
};

// What a format asks for: "D2", "N0", "F1", or a pattern such as "00" or "#,0.0#", in which each 0
// is a digit that always shows.
std::optional<Digits> digitsOf(std::string_view format, bool isWhole) {
    constexpr int kMost = 99;
    if (format.empty()) return {};
    // A letter without a number counts as 0, so "N" shows no decimals, and "D" at least one digit
    // through the max below.
    int number = std::clamp(engine::parseWhole(format.substr(1)).value_or(0), 0, kMost);
    if (format[0] == 'D' && isWhole)
        return Digits{.leastWhole = static_cast<size_t>(std::max(number, 1))};
    if (format[0] == 'N' || format[0] == 'F') {
        return Digits{
            .leastDecimals = number, .mostDecimals = number, .hasCommas = format[0] == 'N'};
    }
    // A "D" format for a real number ends here too, as the letter is no part of a pattern. The
    // limit on the length also bounds the decimals, which the buffer in TextValue::in relies on.
    if (format.size() > kMost || format.find_first_not_of("0#,.") != format.npos) return {};
    size_t point = std::min(format.find('.'), format.size());
    std::string_view whole = format.substr(0, point);
    std::string_view decimals = format.substr(std::min(point + 1, format.size()));
    // From the first 0 on, every place but a comma must show: "#,##0" needs 1 digit, "0,000" needs
    // 4. Without a 0 this is empty and the least is 0.
    std::string_view shown = whole.substr(std::min(whole.find('0'), point));
    return Digits{.leastWhole = shown.size() - std::ranges::count(shown, ','),
                  .leastDecimals = static_cast<int>(decimals.rfind('0') + 1),
                  .mostDecimals = static_cast<int>(decimals.size()),
                  .hasCommas = whole.find(',') != whole.npos};
}

// What "index", "index,width", "index:format" or "index,width:format" stands for.
std::optional<std::string> fill(std::string_view inside, const std::vector<TextValue>& values) {
    constexpr int kWidest = 1000;
    // A missing colon or comma counts as standing at the end, so the slices behind it come out
    // empty instead of throwing.
    size_t colon = std::min(inside.find(':'), inside.size());
    std::string_view format = inside.substr(colon), place = inside.substr(0, colon);
    size_t comma = std::min(place.find(','), place.size());
    std::string_view widthPart = place.substr(comma);
    widthPart.remove_prefix(std::min(widthPart.find_first_not_of(", "), widthPart.size()));

    auto index = engine::parseWhole(place.substr(0, comma));
    auto width = comma == place.size() ? 0 : engine::parseWhole(widthPart);
    if (!index || *index < 0 || static_cast<size_t>(*index) >= values.size()) return {};
    // The bound keeps a mistyped width from filling the text with masses of spaces.
    if (!width || *width < -kWidest || *width > kWidest) return {};

    const TextValue& value = values[static_cast<size_t>(*index)];
    // The format still has its colon in front. "{0:}" therefore passes an empty format, which
    // gives the plain value.
    std::string text = format.empty() ? value.plain() : value.in(format.substr(1));
    size_t length = engine::utf16Length(text), wanted = static_cast<size_t>(std::abs(*width));
    // Only ever adds: "ab" at width 4 gets two spaces in front, at -4 two behind, and a longer
    // text isn't cut.
    if (length < wanted) text.insert(*width > 0 ? 0 : text.size(), wanted - length, ' ');
    return text;
}

}  // namespace

// Stays a float on its way to the digits: 0.1f gives "0.1", where a double made from it would show
// many more.
TextValue::TextValue(float number) : mPlain(shortest(number)), mKind(Kind::Real) {}
TextValue::TextValue(double number) : mPlain(shortest(number)), mKind(Kind::Real) {}

std::string TextValue::in(std::string_view format) const {
    std::optional<Digits> digits;
    if (mKind != Kind::Words) digits = digitsOf(format, mKind == Kind::Whole);
    if (!digits) return mPlain;
    std::string text = mPlain;
    // A whole number takes this way only if decimals may show. Otherwise it skips the double,
    // which can't hold every integer above 2^53.
    if (mKind == Kind::Real || digits->mostDecimals > 0) {
        // Enough for the longest case: a sign, 309 whole digits, the point and 99 decimals are 410
        // characters.
        char written[512];
        std::snprintf(written, sizeof written, "%.*f", digits->mostDecimals,
                      std::strtod(mPlain.c_str(), nullptr));
        text = written;
    }
    size_t sign = text.starts_with('-'), point = std::min(text.find('.'), text.size());
    // Trailing zeros go only down to the decimals that must show: "1.50" under "0.0#" becomes
    // "1.5". The 1 for the point also protects whole numbers, so "10" keeps its zero.
    size_t shortest = point + 1 + static_cast<size_t>(digits->leastDecimals);
    while (text.size() > shortest && text.back() == '0') text.pop_back();
    if (text.ends_with('.')) text.pop_back();
    // A pattern without a 0 before the point drops a lone zero: 0.5 under "#.0" is ".5".
    if (digits->leastWhole == 0 && text.substr(sign, point - sign) == "0") {
        text.erase(sign, 1);
    } else if (size_t length = point - sign; length < digits->leastWhole) {
        // Zeros go behind the sign: -5 under "00" is "-05". The point moves along so that commas
        // are counted from the right place: 12 under "0,000" becomes "0012", then "0,012".
        text.insert(sign, digits->leastWhole - length, '0');
        point = sign + digits->leastWhole;
    }
    return digits->hasCommas ? withCommas(text, point) : text;
}

std::string formatText(std::string_view text, const std::vector<TextValue>& values) {
    // Filled-in values land here and aren't scanned again, so braces inside a value stay as they
    // are.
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
            // Another "{" before the "}" means this one is a lone brace. It is copied alone and
            // the scan goes on behind it, so the "{0}" in "{a {0}" is still filled.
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
        // Steps over the words just put in; a text that holds its own placeholder would otherwise
        // be replaced forever.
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

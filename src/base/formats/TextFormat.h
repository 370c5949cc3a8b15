#pragma once

#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace game {

// What fills a placeholder: words, or a number of any type.
class TextValue {
public:
    TextValue(std::string words) : mPlain(std::move(words)) {}
    TextValue(const char* words) : mPlain(words) {}
    template <std::integral Whole>
    TextValue(Whole number) : mPlain(std::to_string(number)), mKind(Kind::Whole) {}
    TextValue(float number);
    TextValue(double number);

    const std::string& plain() const { return mPlain; }
    // As "D2" or "00" (at least two digits), "N0" or "#,0" (commas, no decimals), "F1" or "0.0"
    // (one decimal) asks for. Words, and what such a format has no meaning for, stay plain.
    std::string in(std::string_view format) const;

private:
    enum class Kind { Words, Whole, Real };
    std::string mPlain;
    Kind mKind = Kind::Words;
};

// Fills a text from a table: "{0}" takes the first value, "{1}" the second. "{0,4}" pads it on the
// left to four characters and "{0,-4}" on the right; "{0:D2}" gives it a format. "{{" and "}}"
// stand for braces. A placeholder without a value, or that makes no sense, stays as it is written.
std::string formatText(std::string_view text, const std::vector<TextValue>& values);

// Puts the texts into "{first}", "{first + 1}" and so on, one after the other and nothing more: a
// text that holds a later placeholder has it filled in turn.
std::string replaceInOrder(std::string text, const std::vector<std::string>& texts, int first = 0);

// 1234567 as "1,234,567".
std::string withCommas(int64_t number);

}  // namespace game

#pragma once

#include <cstddef>
#include <string_view>

// UTF-8 as texts are kept, and UTF-16 units as servers and limits count them. Broken bytes never
// stop anything: each piece of them counts as one U+FFFD.
namespace engine {

// The character that starts at `at`, which must be within the text; moves `at` past it.
char32_t nextCodePoint(std::string_view text, size_t& at);
// Where the character before `at` starts; 0 at the start.
size_t previousCodePoint(std::string_view text, size_t at);

// The text after the mark that some editors write before it.
std::string_view withoutByteOrderMark(std::string_view text);

size_t utf16Length(std::string_view text);
// As much of the text's start as fits into so many UTF-16 units, no character cut in two.
std::string_view utf16Prefix(std::string_view text, size_t units);

}  // namespace engine

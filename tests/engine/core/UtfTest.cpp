#include "engine/core/Utf.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;
using testing::ElementsAreArray;

namespace {

// The characters and where each starts, read forwards; checks that reading backwards finds the
// same.
std::u32string charactersOf(std::string_view text) {
    std::u32string characters;
    std::vector<size_t> starts, startsBackwards;
    for (size_t at = 0; at < text.size();) {
        starts.insert(starts.begin(), at);
        characters += nextCodePoint(text, at);
    }
    for (size_t at = text.size(); at > 0;) {
        at = previousCodePoint(text, at);
        startsBackwards.push_back(at);
    }
    EXPECT_THAT(startsBackwards, ElementsAreArray(starts)) << text;
    return characters;
}

}  // namespace

TEST(Utf, ReadsCharactersBothWaysAndSurvivesBrokenBytes) {
    struct {
        std::string_view text;
        std::u32string characters;
    } cases[] = {
        {"aé街😀", U"aé街😀"},
        {std::string_view("a\0b", 3), {U'a', 0, U'b'}},
        {"\x80\xBFz", U"\uFFFD\uFFFDz"},                    // nothing they could belong to
        {"\xE8\xA1z", U"\uFFFDz"},                          // cut short by the next character
        {"街\xF0\x9F\x98", U"街\uFFFD"},                    // cut short by the end
        {"\xC0\xAF", U"\uFFFD\uFFFD"},                      // overlong
        {"\xED\xA0\x80", U"\uFFFD\uFFFD\uFFFD"},            // half of a UTF-16 pair
        {"\xF4\x90\x80\x80", U"\uFFFD\uFFFD\uFFFD\uFFFD"},  // beyond the last character
        {"\xFF", U"\uFFFD"},
    };
    for (const auto& c : cases) EXPECT_EQ(charactersOf(c.text), c.characters) << c.text;
}

TEST(Utf, CountsAndCutsInUtf16UnitsWithoutSplittingACharacter) {
    std::string_view text = "a街😀b";
    EXPECT_EQ(utf16Length(text), 5u);
    std::vector<std::string_view> prefixes;
    for (size_t units = 0; units <= 6; ++units) prefixes.push_back(utf16Prefix(text, units));
    EXPECT_THAT(prefixes, ElementsAre("", "a", "a街", "a街", "a街😀", text, text));
}

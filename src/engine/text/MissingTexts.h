#pragma once

#include <string>
#include <string_view>

namespace engine {

// The ids that a text table was asked for and lacked. Such an id shows in its text's place, and
// only this tells it from a word.
void noteMissingText(const std::string& id);
void forgetMissingTexts();  // with another table
// The first of them that stands in a text as a word of its own; empty for none.
std::string missingTextIn(std::string_view text);

}  // namespace engine

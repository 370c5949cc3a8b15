#pragma once

#include <string>
#include <string_view>
#include <vector>

// The tables of texts: UTF-8, a row a line, cut at every comma. There are no quotes, so a text
// can't hold a comma itself.
namespace game {

using TextRow = std::vector<std::string_view>;

// Every line, empty ones too. The rows point into `table`.
std::vector<TextRow> readTextTable(std::string_view table);

// Turns each backslash with an n behind it into a line feed.
std::string withLineFeeds(std::string_view text);

}  // namespace game

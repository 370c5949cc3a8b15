#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/text/TextData.h"

namespace engine {

// Takes the known tags out of a text and gives what they say as spans. Sizes in tags are multiplied
// with `scale`.
void readMarkup(std::string_view source, const TextStyle& style, float scale, std::string& text,
                std::vector<TextSpan>& spans);

// A foreign text, a player's name for one, as mark-up that shows just that text wherever it is put.
// It uses the tag <|>, which shows nothing and which no other tag reaches across.
std::string escapeMarkup(std::string_view text);

}  // namespace engine

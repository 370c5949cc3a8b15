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

}  // namespace engine

#pragma once

#include "engine/text/TextData.h"

namespace engine {

// Breaks the lines of a text of which each character has one glyph, where they are longer than the
// width and Pango allows it.
void breakLines(TextData& data, float width);

}  // namespace engine

#pragma once

#include <string>
#include <string_view>

#include "engine/records/Fields.h"

namespace game {

// Reads a server's answer, which has to be an object: records by themselves take [] for an empty
// one.
template <class Record>
bool parseAnswer(std::string_view text, Record& record, std::string* problem = nullptr) {
    size_t first = text.find_first_of("{[");
    if (first == text.npos || text[first] == '{') return engine::parseJson(text, record, problem);
    if (problem) *problem = "it is no object";
    return false;
}

}  // namespace game

#pragma once

#include <stdexcept>

#include "engine/records/Fields.h"

namespace engine {

// parseJson() for who can't go on without the record: throws what is wrong with the text.
template <class Record>
Record parsedJson(std::string_view json) {
    Record record;
    std::string error;
    if (!parseJson(json, record, &error)) throw std::runtime_error(error);
    return record;
}

}  // namespace engine

#pragma once

#include "engine/records/Fields.h"

namespace engine::records {
bool update(std::string_view json, const Type& type, void* record);
}

namespace engine {

// As overlayJson(), but null says nothing: a field, or a key of a map, keeps what it holds. Only
// within a list, whose elements are new, null is taken as elsewhere.
template <class Record>
bool updateJson(std::string_view json, Record& record) {
    return records::update(json, records::kType<Record>, &record);
}

}  // namespace engine

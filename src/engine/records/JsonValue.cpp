/*
 * Finds object members by a linear search and answers misses with one shared null, so that lookups
 * can be chained.
 */
#include "engine/records/JsonValue.h"

#include <algorithm>

namespace engine {

const JsonValue& JsonValue::operator[](std::string_view key) const {
    static const JsonValue nothing;
    const auto* members = std::get_if<JsonObject>(this);
    if (!members) return nothing;
    const auto found = std::ranges::find(*members, key, &JsonObject::value_type::first);
    return found == members->end() ? nothing : found->second;
}

}  // namespace engine

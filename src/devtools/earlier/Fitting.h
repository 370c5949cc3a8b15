#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>
#include <utility>

#include "engine/records/Fields.h"
#include "engine/records/JsonValue.h"

// Takes JSON for what it must be, or throws. The failures never quote it: it may hold a session.
namespace game::earlier {

inline engine::JsonValue parse(const std::string& text) {
    engine::JsonValue json;
    if (!engine::parseJson(text, json)) throw std::runtime_error("it is no JSON");
    return json;
}

inline bool isAbsent(const engine::JsonValue& json) {
    return std::holds_alternative<std::nullptr_t>(json);
}

template <class T>
const T& as(const engine::JsonValue& json) {
    if (const T* value = std::get_if<T>(&json)) return *value;
    throw std::runtime_error("a value is missing or of the wrong kind");
}

inline std::int32_t asInt32(const engine::JsonValue& json) {
    std::int64_t number = as<std::int64_t>(json);
    if (!std::in_range<std::int32_t>(number)) throw std::runtime_error("a number is too wide");
    return static_cast<std::int32_t>(number);
}

}  // namespace game::earlier

#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

namespace engine {

class JsonValue;
using JsonList = std::vector<JsonValue>;
using JsonObject = std::vector<std::pair<std::string, JsonValue>>;  // in the order written

// JSON of any form, for the parts of a document that no record describes. It is read and written
// like a record; std::get_if<std::string>(&value) and the like look inside.
class JsonValue : public std::variant<std::nullptr_t, bool, std::int64_t, double, std::string,
                                      JsonList, JsonObject> {
public:
    using variant::variant;

    // A member of an object; null when there is none.
    const JsonValue& operator[](std::string_view key) const;

    friend bool operator==(const JsonValue& one, const JsonValue& other) {
        return static_cast<const variant&>(one) == static_cast<const variant&>(other);
    }
};

}  // namespace engine

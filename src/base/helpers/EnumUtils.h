#pragma once

#include <strings.h>

#include <cstdlib>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/Log.h"

namespace game {

// Values and their names, ascending by value.
template <class TEnum>
using EnumNames = std::vector<std::pair<TEnum, std::string>>;

// For enumerations whose values are chosen, read or shown by name. Beside it, such an enumeration
// has
//     const EnumNames<Priority>& enumNames(Priority);
class EnumUtils {
public:
    // The value at a place of the list; 0 beyond it.
    template <class TEnum>
    static TEnum ElementAtEnum(int index) {
        const auto& names = enumNames(TEnum{});
        auto place = static_cast<size_t>(index);
        return place < names.size() ? names[place].first : TEnum{};
    }

    // By name, in capital or small letters.
    template <class TEnum>
    static std::optional<TEnum> FindByName(const std::string& self) {
        for (const auto& [value, name] : enumNames(TEnum{})) {
            if (strcasecmp(name.c_str(), self.c_str()) == 0) return value;
        }
        return std::nullopt;
    }

    // The same, or by number. Anything else is logged and gives 0.
    template <class TEnum>
    static TEnum StringToEnum(const std::string& self) {
        if (auto named = FindByName<TEnum>(self)) return *named;
        char* end = nullptr;
        long number = std::strtol(self.c_str(), &end, 10);
        if (!self.empty() && *end == '\0') return static_cast<TEnum>(number);
        engine::logError("文字列のコンバートに失敗しました ", self, ",\nno value has this name");
        return {};
    }

    // Empty when it has none.
    template <class TEnum>
    static std::string EnumToString(TEnum self) {
        for (const auto& [value, name] : enumNames(self)) {
            if (value == self) return name;
        }
        return "";
    }
};

}  // namespace game

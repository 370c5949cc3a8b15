#pragma once

#include <iterator>
#include <string>
#include <typeinfo>

#include "base/helpers/Random.h"
#include "engine/core/Log.h"

namespace game {

// Small things to do with any list or map.
class IEnumerableExtensions {
public:
    // Any element of a list that has some, each as likely.
    template <class List>
    static const auto& PickUpRandom(const List& list) {
        return *std::next(std::begin(list), randomBelow(static_cast<int>(std::size(list))));
    }

    template <class List, class Action>
    static void ForEach(List&& list, Action action) {
        for (auto&& element : list) action(element);
    }

    // A list, or what may hold or point to one.
    template <class List>
    static bool NullOrEmpty(const List& list) {
        if constexpr (requires { std::begin(list); }) {
            return std::begin(list) == std::end(list);
        } else {
            return !list || NullOrEmpty(*list);
        }
    }

    // "{a, b}" of a and b with the separator ", ".
    template <class List>
    static std::string ToResult(const List& list, const std::string& separator) {
        std::string joined = "{", between;
        for (const auto& element : list) {
            joined += between + engine::text(element);
            between = separator;
        }
        return joined + "}";
    }

    // These three warn of a key that is missing, or there already, and go on.
    template <class Map>
    static typename Map::mapped_type GetValue(const Map& map, const typename Map::key_type& key) {
        if (auto found = map.find(key); found != map.end()) return found->second;
        warnOfMissing(map, key);
        return {};
    }
    template <class Map>
    static void RemoveSafe(Map& map, const typename Map::key_type& key) {
        if (map.erase(key) == 0) warnOfMissing(map, key);
    }
    template <class Map>
    static void UpdateSafe(Map& map, const typename Map::key_type& key,
                           typename Map::mapped_type value) {
        if (map.contains(key)) {
            engine::logWarning("指定したキーは登録済みです。更新します[Key]", key, ", [value]",
                               value);
        }
        map.insert_or_assign(key, std::move(value));
    }

private:
    template <class Map>
    static void warnOfMissing(const Map& map, const typename Map::key_type& key) {
        engine::logWarning("指定したキーは存在しません。[Name]", typeid(map).name(), ", [key]",
                           key);
    }
};

}  // namespace game

#pragma once

#include <algorithm>
#include <map>
#include <stdexcept>
#include <vector>

#include "engine/records/Fields.h"

namespace game::QY {

// Makes a JSON object of a list (one type) or of a dictionary (two).
template <class... Types>
struct Serialization;

template <class Item>
struct Serialization<Item> {
    std::vector<Item> target;
    FIELDS(target)
};

template <class Key, class Value>
struct Serialization<Key, Value> {
    Serialization() = default;  // with a constructor, a struct may have members that are no fields

    std::string ToJson() {
        keys.clear();
        values.clear();
        for (const auto& [key, value] : target) {
            keys.push_back(key);
            values.push_back(value);
        }
        return engine::writeJson(*this);
    }
    // Throws for what is no JSON, and for a key that is there twice.
    static Serialization FromJson(std::string_view json) {
        Serialization read;
        std::string error;
        if (!engine::parseJson(json, read, &error)) throw std::invalid_argument(error);
        for (size_t i = 0; i < std::min(read.keys.size(), read.values.size()); ++i) {
            if (!read.target.emplace(read.keys[i], read.values[i]).second)
                throw std::invalid_argument("a key is there twice");
        }
        return read;
    }

    std::vector<Key> keys;
    std::vector<Value> values;
    std::map<Key, Value> target;
    FIELDS(keys, values)
};

}  // namespace game::QY

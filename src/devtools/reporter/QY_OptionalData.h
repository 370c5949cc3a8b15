#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <ostream>
#include <string>
#include <vector>

#include "base/formats/TextFormat.h"
#include "engine/records/Fields.h"

// What the game's code may add to every ticket. What is asked for and missing throws.
namespace game::QY {

using OptionalValue = std::optional<TextValue>;
using Lines = std::optional<std::vector<std::string>>;  // none, rather than an empty list

// The latest state of some things, by their names.
class QY_OptionalData {
public:
    void Add(const std::string& name, const OptionalValue& value);
    void Remove(const std::string& key);
    std::string Get(const std::string& key) const;
    Lines GetAll() const;
    std::string ToJson() const;

private:
    struct Entry {
        size_t place = 0;
        std::optional<std::string> text;
        friend std::ostream& operator<<(std::ostream& out, const Entry& entry) {
            return out << entry.text.value_or("");
        }
    };
    std::vector<std::string> keys() const;  // by their places

    std::map<std::string, Entry> _optDataDic;
    std::vector<size_t> mFreePlaces;  // a new key takes the one that became free last
};

struct TimelineData {
    std::string key;
    std::int32_t order = 0;
    std::string param, optionalData;
    FIELDS(key, order, param, optionalData)

    std::string ToString() const;
};

// What has happened, each with the optional data of its moment.
class QY_OptionalTimeline {
public:
    explicit QY_OptionalTimeline(const QY_OptionalData& data) : mData(data) {}

    void Add(const std::string& name, const OptionalValue& value);
    void Remove(const std::string& key);
    std::string Get(const std::string& key) const;
    Lines GetAll() const;
    std::string ToJson() const;

private:
    const QY_OptionalData& mData;
    std::vector<TimelineData> _timelineData;
    std::int32_t _addCount = 0;
};

}  // namespace game::QY

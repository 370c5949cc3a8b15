/*
 * Keeps the extra facts that go with tickets: the present values of named things, and a timeline
 * of events. Each event copies the JSON of those values at the moment it is added, so later
 * changes do not reach it. The timeline has only a reference to the values, which must outlive it.
 */
#include "devtools/reporter/QY_OptionalData.h"

#include <algorithm>
#include <stdexcept>

#include "base/Game.h"
#include "base/helpers/IEnumerableExtensions.h"
#include "devtools/reporter/Serialization.h"

namespace game::QY {

void QY_OptionalData::Add(const std::string& name, const OptionalValue& value) {
    // With no free place, the used ones are exactly 0 to size - 1, so the size is a new one. When
    // a, b and c have 0, 1 and 2 and b is removed, d takes 1 and is listed between a and c; the
    // size, now 2, would clash with c.
    Entry entry{_optDataDic.size(), value ? std::optional(value->plain()) : std::nullopt};
    if (auto known = _optDataDic.find(name); known != _optDataDic.end()) {
        entry.place = known->second.place;
    } else if (!mFreePlaces.empty()) {
        entry.place = mFreePlaces.back();
        mFreePlaces.pop_back();
    }
    IEnumerableExtensions::UpdateSafe(_optDataDic, name, entry);
}

void QY_OptionalData::Remove(const std::string& key) {
    // Noted before the entry goes. An unknown key must free nothing, or two keys could come to
    // share a place.
    if (auto known = _optDataDic.find(key); known != _optDataDic.end())
        mFreePlaces.push_back(known->second.place);
    IEnumerableExtensions::RemoveSafe(_optDataDic, key);
}

std::string QY_OptionalData::Get(const std::string& key) const {
    Entry entry = IEnumerableExtensions::GetValue(_optDataDic, key);
    // A key added without a value throws here, and so in GetAll too; ToJson writes it with an
    // empty text.
    if (!entry.text) throw std::runtime_error(text("OptionalData is null : [Key : ", key, "]"));
    return text("[", key, " : ", entry, "]");
}

Lines QY_OptionalData::GetAll() const {
    if (_optDataDic.empty()) return std::nullopt;
    std::vector<std::string> lines;
    for (const std::string& key : keys()) lines.push_back(Get(key));
    return lines;
}

std::string QY_OptionalData::ToJson() const {
    Serialization<std::string> pairs;
    for (const std::string& key : keys())
        pairs.target.push_back(text("[", key, ", ", _optDataDic.at(key), "]"));
    // Without entries this gives the word null, where the timeline's ToJson gives an empty string.
    return pairs.target.empty() ? "null" : writeJson(pairs);
}

std::vector<std::string> QY_OptionalData::keys() const {
    std::vector<std::string> keys;
    for (const auto& [key, entry] : _optDataDic) keys.push_back(key);
    // The map runs in the order of its keys, so the places have to restore the listing order.
    std::ranges::sort(keys, {}, [&](const std::string& key) { return _optDataDic.at(key).place; });
    return keys;
}

std::string TimelineData::ToString() const {
    return text("【Order:", order, ", Key:", key, ", Value:", param, ", Opt:", optionalData,
                "】\n");
}

void QY_OptionalTimeline::Add(const std::string& name, const OptionalValue& value) {
    // Counted before the check, so a refused event uses up a number: after 1 and a refusal comes
    // 3.
    ++_addCount;
    if (!value) throw std::invalid_argument("the event " + name + " has no value");
    _timelineData.push_back({name, _addCount, value->plain(), mData.ToJson()});
}

void QY_OptionalTimeline::Remove(const std::string& key) {
    // Drops all events of that key, and the others keep their numbers.
    std::erase_if(_timelineData, [&](const TimelineData& entry) { return entry.key == key; });
}

std::string QY_OptionalTimeline::Get(const std::string& key) const {
    std::vector<std::string> found;
    for (const TimelineData& entry : _timelineData) {
        if (entry.key == key) found.push_back(entry.ToString());
    }
    if (found.empty())
        throw std::runtime_error(text("OptionalTimeline is null : [Key : ", key, "]"));
    return text("【", key, " : ", IEnumerableExtensions::ToResult(found, ", "), "】\n");
}

Lines QY_OptionalTimeline::GetAll() const {
    if (_timelineData.empty()) return std::nullopt;
    std::vector<std::string> lines;
    for (const TimelineData& entry : _timelineData) lines.push_back(entry.ToString());
    return lines;
}

std::string QY_OptionalTimeline::ToJson() const {
    return _timelineData.empty() ? "" : writeJson(Serialization<TimelineData>{_timelineData});
}

}  // namespace game::QY

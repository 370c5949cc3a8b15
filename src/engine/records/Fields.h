#pragma once

#include "engine/core/ForEach.h"
#include "engine/records/Type.h"

// Names the fields of a plain struct once, for reading, writing and comparing it as JSON:
//
//     struct Player {
//         std::int32_t level = 0;
//         std::string union_;
//         std::optional<std::vector<std::shared_ptr<Item>>> items;
//         FIELDS(level, AS(union_, "union"), items)
//     };
//
// A field may be a bool, std::int32_t, std::uint32_t, std::int64_t, float, double, std::string,
// JsonValue (from JsonValue.h) or another such struct, and a std::vector, std::optional,
// std::shared_ptr or std::map<std::string, ...> of any of these. No fields at all: FIELDS().
//
// How JSON is taken:
// - A key that is absent leaves its field alone. A key that no field has is ignored.
// - null means "nothing there": an optional or pointer becomes empty, a plain field 0 or empty.
//   In a list, null stands as an empty optional or pointer, or as a fresh element.
// - A list is replaced whole, by new elements: who still holds the old ones keeps them as they
//   were. A struct or map that is already there is laid over key by key.
// - Numbers written as text, and text written as numbers, are converted. Numbers beyond a field's
//   range become the nearest it can hold. [] and {} both stand for an empty list, struct or map.
// - Anything else of a wrong kind leaves its field alone, and is logged once for each field.
//
// Written, an empty optional or pointer leaves its key out; in a list or map it is null.
#define FIELDS(...)                                                              \
    template <class Self>                                                        \
    static std::span<const ::engine::records::Field> recordFields() {            \
        static constexpr ::engine::records::Field kFields[] = {                  \
            FOR_EACH(FIELDS_ENTRY, __VA_ARGS__){}};                              \
        static_assert(!::engine::records::takes<Self, std::size(kFields)>(),     \
                      "a field isn't named in FIELDS, and would never be read"); \
        return {kFields, std::size(kFields) - 1};                                \
    }                                                                            \
    template <class Same>                                                        \
    bool operator==(const Same& other) const {                                   \
        return ::engine::records::equalRecords(*this, other);                    \
    }

// `id` stands for the member id of that key, and `AS(union_, "union")` for union_ with its key:
// only the latter turns FIELDS_RENAMED_... into a macro, which then puts its own pair in front.
#define FIELDS_ENTRY(entry) FIELDS_PICK(FIELDS_RENAMED_##entry, #entry, entry, )
#define FIELDS_RENAMED_AS(member, key) , key, member
#define FIELDS_PICK(...) FIELDS_PICKED(__VA_ARGS__)
#define FIELDS_PICKED(mark, key, member, ...) \
    {key, &::engine::records::kType<decltype(Self::member)>, offsetof(Self, member)},

// A struct that holds hundreds of others costs each source file that reads, writes or compares it
// some seconds. Its header can say RECORD_DECLARED(game::Reply) behind the namespace's end, and one
// source file RECORD_DEFINED(game::Reply): then only that one pays.
#define RECORD_DECLARED(Record) extern RECORD_DEFINED(Record)
#define RECORD_DEFINED(Record) \
    template const ::engine::records::RecordType& ::engine::records::recordType<Record>()

// Compilers warn of it for structs with an ancestor, but only a virtual one would be trouble.
#pragma GCC diagnostic ignored "-Winvalid-offsetof"

namespace engine {

// Lays a JSON text over what `record` holds. False, and nothing changed, when the text isn't JSON
// or isn't of the record's shape; `error` then says why.
template <class Record>
bool overlayJson(std::string_view json, Record& record, std::string* error = nullptr) {
    return records::overlay(json, records::kType<Record>, &record, error);
}

// Reads a JSON text into a fresh record. Fails as overlayJson does.
template <class Record>
bool parseJson(std::string_view json, Record& record, std::string* error = nullptr) {
    Record fresh{};
    if (!overlayJson(json, fresh, error)) return false;
    record = std::move(fresh);
    return true;
}

// Compact JSON, fields in the order in which they are named.
template <class Record>
std::string writeJson(const Record& record) {
    return records::write(records::kType<Record>, &record);
}

}  // namespace engine

#pragma once

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <utility>
#include <vector>

// How the fields of records look at run time, so that one reader and one writer serve them all and
// a record costs little to compile. Records themselves need only Fields.h.

namespace engine {
class JsonValue;
}

namespace engine::records {

enum class Kind : std::uint8_t {
    Bool,
    Int32,
    UInt32,
    Int64,
    Float,
    Double,
    Text,
    Any,     // JsonValue
    Maybe,   // std::optional, std::shared_ptr
    List,    // std::vector
    Map,     // std::map by text
    Record,  // a struct with FIELDS
};

class RecordType;

struct Elements;

struct MapEntry {
    const std::string* key;
    const void* value;
};

// One C++ type that a field can have.
struct Type {
    Kind kind;
    std::size_t size;               // of one value, to step through a list
    const Type* element = nullptr;  // of a Maybe, List or Map

    // Plain kinds, up to Any. A Map can be cleared as well.
    bool (*same)(const void* one, const void* other) = nullptr;
    void (*clear)(void* value) = nullptr;

    // Maybe and List: the elements, and their replacement by `count` fresh ones.
    Elements (*view)(const void* list) = nullptr;
    void* (*renew)(void* list, std::size_t count) = nullptr;

    // Map: its entries by key, and the value of one key, made when missing.
    std::vector<MapEntry> (*entries)(const void* map) = nullptr;
    void* (*entry)(void* map, std::string_view key) = nullptr;

    const RecordType& (*record)() = nullptr;
};

// Elements side by side in memory; a Maybe has none or one.
struct Elements {
    const void* first = nullptr;
    std::size_t count = 0;

    const void* at(std::size_t index, const Type& element) const {
        return static_cast<const char*>(first) + index * element.size;
    }
};

struct Field {
    std::string_view name;
    const Type* type;
    std::size_t offset;

    void* in(void* record) const { return static_cast<char*>(record) + offset; }
    const void* in(const void* record) const { return static_cast<const char*>(record) + offset; }
};

// The fields of one struct, in order and by name.
class RecordType {
public:
    RecordType(const std::type_info& type, std::span<const Field> fields);

    std::string name() const;
    std::span<const Field> fields() const { return mFields; }
    // The field of that name or null. Keys mostly come in the order of the fields, so the one at
    // `guess` is tried first; `guess` then moves on.
    const Field* find(std::string_view name, std::size_t& guess) const;

private:
    const std::type_info& mType;
    std::span<const Field> mFields;
    std::vector<std::uint16_t> mByName;
};

template <class T>
struct TypeOf;

template <class T>
inline constexpr Type kType = TypeOf<T>::describe();

template <class T>
const RecordType& recordType();

// Whatever isn't specialised below must be a struct with FIELDS.
template <class T>
struct TypeOf {
    static constexpr Type describe() {
        return {.kind = Kind::Record, .size = sizeof(T), .record = recordType<T>};
    }
};

template <class T, Kind kind>
struct PlainType {
    static constexpr Type describe() {
        return {.kind = kind,
                .size = sizeof(T),
                .same =
                    [](const void* one, const void* other) {
                        return *static_cast<const T*>(one) == *static_cast<const T*>(other);
                    },
                .clear = [](void* value) { *static_cast<T*>(value) = T(); }};
    }
};
template <>
struct TypeOf<bool> : PlainType<bool, Kind::Bool> {};
template <>
struct TypeOf<std::int32_t> : PlainType<std::int32_t, Kind::Int32> {};
template <>
struct TypeOf<std::uint32_t> : PlainType<std::uint32_t, Kind::UInt32> {};
template <>
struct TypeOf<std::int64_t> : PlainType<std::int64_t, Kind::Int64> {};
template <>
struct TypeOf<float> : PlainType<float, Kind::Float> {};
template <>
struct TypeOf<double> : PlainType<double, Kind::Double> {};
template <>
struct TypeOf<std::string> : PlainType<std::string, Kind::Text> {};
template <std::same_as<JsonValue> Value>
struct TypeOf<Value> : PlainType<Value, Kind::Any> {};

template <class Pointer, class T>
struct MaybeType {
    static constexpr Type describe() {
        return {.kind = Kind::Maybe,
                .size = sizeof(Pointer),
                .element = &kType<T>,
                .view = [](const void* from) -> Elements {
                    const auto& pointer = *static_cast<const Pointer*>(from);
                    return pointer ? Elements{&*pointer, 1} : Elements{};
                },
                .renew = [](void* to, std::size_t count) -> void* {
                    auto& pointer = *static_cast<Pointer*>(to);
                    pointer.reset();
                    if (count == 0) return nullptr;
                    if constexpr (std::is_same_v<Pointer, std::shared_ptr<T>>) {
                        pointer = std::make_shared<T>();
                    } else {
                        pointer.emplace();
                    }
                    return &*pointer;
                }};
    }
};
template <class T>
struct TypeOf<std::optional<T>> : MaybeType<std::optional<T>, T> {};
template <class T>
struct TypeOf<std::shared_ptr<T>> : MaybeType<std::shared_ptr<T>, T> {};

template <class T>
struct TypeOf<std::vector<T>> {
    static_assert(!std::is_same_v<T, bool>, "std::vector<bool> holds no bools: use std::int32_t");
    using List = std::vector<T>;
    static constexpr Type describe() {
        return {.kind = Kind::List,
                .size = sizeof(List),
                .element = &kType<T>,
                .view = [](const void* from) -> Elements {
                    const auto& list = *static_cast<const List*>(from);
                    return {list.data(), list.size()};
                },
                .renew = [](void* to, std::size_t count) -> void* {
                    auto& list = *static_cast<List*>(to);
                    List(count).swap(list);
                    return list.data();
                }};
    }
};

template <class T>
struct TypeOf<std::map<std::string, T>> {
    using Map = std::map<std::string, T>;
    static constexpr Type describe() {
        return {.kind = Kind::Map,
                .size = sizeof(Map),
                .element = &kType<T>,
                .clear = [](void* map) { static_cast<Map*>(map)->clear(); },
                .entries =
                    [](const void* from) {
                        std::vector<MapEntry> entries;
                        for (const auto& [key, value] : *static_cast<const Map*>(from)) {
                            entries.push_back({&key, &value});
                        }
                        return entries;
                    },
                .entry = [](void* map, std::string_view key) -> void* {
                    return &(*static_cast<Map*>(map))[std::string(key)];
                }};
    }
};

// Whether an aggregate has at least so many members.
struct Anything {
    template <class T>
    operator T() const;
};
template <class T, std::size_t kCount>
constexpr bool takes() {
    return []<std::size_t... kIndex>(std::index_sequence<kIndex...>) {
        return requires { T{(void(kIndex), Anything{})...}; };
    }(std::make_index_sequence<kCount>());
}

template <class T>
const RecordType& recordType() {
    static_assert(
        requires { T::template recordFields<T>(); },
        "a field has a type that records don't know, or a struct without FIELDS");
    static const RecordType type(typeid(T), T::template recordFields<T>());
    return type;
}

// The reader, the writer and the comparer behind the calls of Fields.h.
bool overlay(std::string_view json, const Type& type, void* record, std::string* error);
std::string write(const Type& type, const void* record);
bool equal(const Type& type, const void* one, const void* other);

template <class T>
bool equalRecords(const T& one, const T& other) {
    return equal(kType<T>, &one, &other);
}

}  // namespace engine::records

#pragma once

#include <cstddef>
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <vector>

#include "engine/core/ForEach.h"

// A record of the earlier client, each field declared and named for the mapper in one go:
//
//     POOL_RECORD(deck_t, deck_id, Ints(deck), Text(name), Renamed(friend_, "friend"));
//
// A bare name is a std::int32_t. The others: Int64, Text, Ints, Texts, One(record, name),
// Many(record, name), and Typed(type, name) for any type that kFieldType knows; Renamed and
// RenamedMany where the key is no legal name. Texts, arrays and records begin as none, which is
// not the same as empty.
#define POOL_RECORD(Name, ...)                    \
    struct Name : ::game::earlier::Record<Name> { \
        POOL_FIELDS(__VA_ARGS__)                  \
    }

// The same inside a struct that has more than fields.
#define POOL_FIELDS(...)                                      \
    FOR_EACH(POOL_MEMBER, __VA_ARGS__)                        \
    template <class Self>                                     \
    static std::vector<::game::earlier::Field> listFields() { \
        return {FOR_EACH(POOL_ENTRY, __VA_ARGS__)};           \
    }

// Only a marked name turns POOL_IS_... into a macro, which then puts its own three in front.
#define POOL_MEMBER(entry) POOL_CALL(POOL_DECLARE, POOL_IS_##entry, std::int32_t, entry, #entry, )
#define POOL_ENTRY(entry) POOL_CALL(POOL_DESCRIBE, POOL_IS_##entry, std::int32_t, entry, #entry, )
#define POOL_CALL(macro, ...) macro(__VA_ARGS__)
#define POOL_DECLARE(mark, Type, member, ...) Type member{};
#define POOL_DESCRIBE(mark, Type, member, key, ...) \
    {key, &::game::earlier::kFieldType<Type>, offsetof(Self, member)},
#define POOL_IS_Renamed(member, key) , std::int32_t, member, key
#define POOL_IS_RenamedMany(Of, member, key) \
    , ::game::earlier::Records<::game::earlier::Of>, member, key
#define POOL_IS_Typed(Type, member) , Type, member, #member
#define POOL_IS_Int64(member) , std::int64_t, member, #member
#define POOL_IS_Text(member) , ::game::earlier::Text, member, #member
#define POOL_IS_Ints(member) , ::game::earlier::Array<std::int32_t>, member, #member
#define POOL_IS_Texts(member) , ::game::earlier::Array<::game::earlier::Text>, member, #member
#define POOL_IS_One(Of, member) , std::shared_ptr<::game::earlier::Of>, member, #member
#define POOL_IS_Many(Of, member) , ::game::earlier::Records<::game::earlier::Of>, member, #member

// Compilers warn of it for structs with an ancestor, but only a virtual one would be trouble.
#pragma GCC diagnostic ignored "-Winvalid-offsetof"

namespace game::earlier {

using Text = std::optional<std::string>;
template <class T>
using Array = std::shared_ptr<std::vector<T>>;
template <class T>
using Records = Array<std::shared_ptr<T>>;
using array_string_int = std::optional<std::map<std::string, std::int32_t>>;
using array_int_string = std::optional<std::map<std::int32_t, std::string>>;

class RecordType;

// Whatever the mapper can fill by the names of its fields.
class IDataPool {
public:
    virtual ~IDataPool() = default;
    virtual const RecordType& recordType() const = 0;
};

// Those up to Text can stand in an array, as records can.
enum class Kind {
    Int32,
    Int64,
    Float,
    Double,
    Text,
    TextToInt,
    IntToText,
    Record,
    Container,
    Array,
};

// One C++ type that a field or an array's slot can have.
struct FieldType {
    Kind kind;

    // Record, Container and Array are held by pointer: to an IDataPool, or to the array.
    std::shared_ptr<void> (*get)(const void* field) = nullptr;
    void (*set)(void* field, std::shared_ptr<void> value) = nullptr;
    std::shared_ptr<void> (*make)(std::size_t length) = nullptr;

    // Array
    const FieldType* element = nullptr;
    std::size_t (*length)(const void* array) = nullptr;
    void* (*slot)(void* array, std::size_t index) = nullptr;

    std::shared_ptr<IDataPool> record(const void* field) const {
        return std::static_pointer_cast<IDataPool>(get(field));
    }
};

// One field of a record, by its key on the wire.
struct Field {
    std::string_view name;
    const FieldType* type;
    std::size_t offset;

    void* in(IDataPool& record) const {
        return static_cast<char*>(dynamic_cast<void*>(&record)) + offset;
    }
    const void* in(const IDataPool& record) const { return in(const_cast<IDataPool&>(record)); }
};

// The fields of one record, in order and by name.
class RecordType {
public:
    using Create = std::shared_ptr<IDataPool> (*)();
    RecordType(Create create, std::vector<Field> fields);
    RecordType(const RecordType&) = delete;

    const Field* find(std::string_view name) const;  // null if there is none

    const Create create;
    const std::vector<Field> fields;

private:
    std::unordered_map<std::string_view, const Field*> mByName;
};

// The ancestor of every record.
template <class Self>
struct Record : IDataPool {
    static const RecordType& staticType() {
        static const RecordType type(
            []() -> std::shared_ptr<IDataPool> { return std::make_shared<Self>(); },
            Self::template listFields<Self>());
        return type;
    }
    const RecordType& recordType() const override { return staticType(); }
};

// Records by a 32-bit key, which each of them also holds.
class IKVMAccess : public IDataPool {
public:
    virtual std::string_view KeyName() const = 0;
    virtual const RecordType& ValueType() const = 0;
    // Throws std::invalid_argument at a record of another type.
    virtual void SetValue(std::int32_t key, std::shared_ptr<IDataPool> value) = 0;
    virtual std::shared_ptr<IDataPool> GetValue(std::int32_t key) const = 0;  // or null
    virtual std::vector<std::int32_t> keys() const = 0;

    const RecordType& recordType() const override;  // it has no fields of its own
};

// The container of one type of record, in the order of the keys.
template <class T>
class kvm : public IKVMAccess, public std::map<std::int32_t, std::shared_ptr<T>> {
public:
    std::string_view KeyName() const override {
        return requires(T row) { row.ID; } ? "ID" : "id";
    }
    const RecordType& ValueType() const override { return T::staticType(); }
    void SetValue(std::int32_t key, std::shared_ptr<IDataPool> value) override {
        auto typed = std::dynamic_pointer_cast<T>(value);
        if (value && !typed) throw std::invalid_argument("a record of another type");
        (*this)[key] = std::move(typed);
    }
    std::shared_ptr<IDataPool> GetValue(std::int32_t key) const override {
        auto found = this->find(key);
        return found == this->end() ? nullptr : found->second;
    }
    std::vector<std::int32_t> keys() const override {
        std::vector<std::int32_t> all;
        for (const auto& entry : *this) all.push_back(entry.first);
        return all;
    }

    std::int32_t Length() const { return static_cast<std::int32_t>(this->size()); }
    std::vector<std::shared_ptr<T>> ToArray() const {
        std::vector<std::shared_ptr<T>> all;
        for (const auto& entry : *this) all.push_back(entry.second);
        return all;
    }
};

// --- the types that fields can have ---

template <class T>
inline constexpr FieldType kFieldType = T::isNoTypeOfAField;

template <>
inline constexpr FieldType kFieldType<std::int32_t>{Kind::Int32};
template <>
inline constexpr FieldType kFieldType<std::int64_t>{Kind::Int64};
template <>
inline constexpr FieldType kFieldType<float>{Kind::Float};
template <>
inline constexpr FieldType kFieldType<double>{Kind::Double};
template <>
inline constexpr FieldType kFieldType<Text>{Kind::Text};
template <>
inline constexpr FieldType kFieldType<array_string_int>{Kind::TextToInt};
template <>
inline constexpr FieldType kFieldType<array_int_string>{Kind::IntToText};

template <class T>
inline constexpr FieldType kFieldType<std::shared_ptr<T>>{
    .kind = std::is_base_of_v<IKVMAccess, T> ? Kind::Container : Kind::Record,
    .get = [](const void* field) -> std::shared_ptr<void> {
        return std::shared_ptr<IDataPool>(*static_cast<const std::shared_ptr<T>*>(field));
    },
    .set =
        [](void* field, std::shared_ptr<void> value) {
            auto* typed = static_cast<T*>(static_cast<IDataPool*>(value.get()));
            *static_cast<std::shared_ptr<T>*>(field) = {std::move(value), typed};
        },
    .make = [](std::size_t) -> std::shared_ptr<void> {
        return std::shared_ptr<IDataPool>(std::make_shared<T>());
    }};

template <class T>
inline constexpr FieldType kFieldType<Array<T>>{
    .kind = Kind::Array,
    .get = [](const void* field) -> std::shared_ptr<void> {
        return *static_cast<const Array<T>*>(field);
    },
    .set =
        [](void* field, std::shared_ptr<void> value) {
            *static_cast<Array<T>*>(field) = std::static_pointer_cast<std::vector<T>>(value);
        },
    .make = [](std::size_t length) -> std::shared_ptr<void> {
        return std::make_shared<std::vector<T>>(length);
    },
    .element = &kFieldType<T>,
    .length = [](const void* array) { return static_cast<const std::vector<T>*>(array)->size(); },
    .slot = [](void* array, std::size_t index) -> void* {
        return &(*static_cast<std::vector<T>*>(array))[index];
    }};

}  // namespace game::earlier

/*
 * Looks up the fields of a record by name and compares two values of any described type. equal()
 * walks both values together: it goes down through records, maps, lists and optionals, and leaves
 * plain kinds to their own ==. What a shared_ptr points to is compared, not the pointer.
 */
#include "engine/records/Type.h"

#include <cxxabi.h>

#include <algorithm>
#include <cstdlib>
#include <numeric>

namespace engine::records {

RecordType::RecordType(const std::type_info& type, std::span<const Field> fields)
    : mType(type), mFields(fields), mByName(fields.size()) {
    std::iota(mByName.begin(), mByName.end(), 0);
    // Sorts positions, not the fields, which stay in their order for the writer and for `guess`.
    std::ranges::sort(mByName, {}, [this](std::uint16_t at) { return mFields[at].name; });
}

std::string RecordType::name() const {
    // __cxa_demangle allocates with malloc, hence free; it gives null on failure.
    const std::unique_ptr<char, decltype(&std::free)> readable(
        abi::__cxa_demangle(mType.name(), nullptr, nullptr, nullptr), &std::free);
    return readable ? readable.get() : mType.name();
}

const Field* RecordType::find(std::string_view name, std::size_t& guess) const {
    if (guess >= mFields.size() || mFields[guess].name != name) {
        const auto at = std::ranges::lower_bound(
            mByName, name, {}, [this](std::uint16_t at) { return mFields[at].name; });
        if (at == mByName.end() || mFields[*at].name != name) return nullptr;
        // With fields a, b, c and `guess` at 1, the key c is searched for and leaves `guess` at 3.
        // An unknown key leaves it alone.
        guess = *at;
    }
    return &mFields[guess++];
}

namespace {

bool sameElements(const Type& type, const void* one, const void* other) {
    const Elements left = type.view(one);
    const Elements right = type.view(other);
    if (left.count != right.count) return false;
    for (std::size_t i = 0; i < left.count; ++i) {
        if (!equal(*type.element, left.at(i, *type.element), right.at(i, *type.element))) {
            return false;
        }
    }
    return true;
}

bool sameEntries(const Type& type, const void* one, const void* other) {
    // std::map keeps its keys sorted, so equal maps line up entry by entry.
    return std::ranges::equal(
        type.entries(one), type.entries(other), [&](const MapEntry& left, const MapEntry& right) {
            return *left.key == *right.key && equal(*type.element, left.value, right.value);
        });
}

}  // namespace

bool equal(const Type& type, const void* one, const void* other) {
    switch (type.kind) {
        case Kind::Maybe:
        case Kind::List:
            return sameElements(type, one, other);
        case Kind::Map:
            return sameEntries(type, one, other);
        case Kind::Record:
            return std::ranges::all_of(type.record().fields(), [&](const Field& field) {
                return equal(*field.type, field.in(one), field.in(other));
            });
        default:
            return type.same(one, other);
    }
}

}  // namespace engine::records

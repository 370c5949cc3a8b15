/*
 * Parses JSON text and lays it over an existing record of any described type, so that fields
 * without a key keep what they hold. overlay() and update() differ in what a null does; both go
 * through lay(), which parses the text, mending it once if need be, and hands the tree to a
 * Reader. Reader::read() picks a method by the kind of the type, and the methods for lists, maps
 * and records come back to it through readPart(). There one bad value is reported and passed over
 * while the rest is still read; a mismatch at the top fails the call instead.
 */
#include <algorithm>
#include <boost/json/monotonic_resource.hpp>
#include <boost/json/parser.hpp>
#include <charconv>
#include <cmath>
#include <limits>
#include <mutex>
#include <set>

#include "engine/core/Log.h"
#include "engine/core/Utf.h"
#include "engine/records/Fields.h"
#include "engine/records/JsonValue.h"
#include "engine/records/UpdateJson.h"

namespace json = boost::json;

namespace engine::records {
namespace {

// Lays a JSON value over a record and all that it holds. read() is false when the value can't
// stand for the type; nothing has changed then.
class Reader {
public:
    enum class Nulls { Clear, SayNothing };
    explicit Reader(Nulls nulls) : mNulls(nulls) {}
    bool read(const Type& type, void* to, const json::value& from);

private:
    template <class T>
    bool readNumber(void* to, const json::value& from);
    template <class T>
    T nearest(std::int64_t number);
    template <class T>
    T nearest(double number);
    bool readText(std::string& to, const json::value& from);
    bool readMaybe(const Type& type, void* to, const json::value& from);
    bool readList(const Type& type, void* to, const json::value& from);
    bool readMap(const Type& type, void* to, const json::value& from);
    bool readRecord(const RecordType& type, void* to, const json::value& from);
    // Reads what is part of something larger, and reports what can't stand there.
    void readPart(const Type& type, void* to, const json::value& from);
    void report(std::string_view problem, std::string_view detail = {}) const;

    bool saysNothing(const json::value& from) const {
        return mNulls == Nulls::SayNothing && from.is_null();
    }

    // Switched to Clear while the elements of a list are read, then put back.
    Nulls mNulls;
    // The record and field being read, for report(). Both are null outside any record, and mField
    // also is for a key that no field has.
    const RecordType* mRecord = nullptr;
    const Field* mField = nullptr;
};

template <class T>
T& as(void* to) {
    return *static_cast<T*>(to);
}

// Servers that know one kind of table write an empty one either way.
bool isEmpty(const json::value& value) {
    return (value.is_array() && value.get_array().empty()) ||
           (value.is_object() && value.get_object().empty());
}

// Maps bring their own clear, optionals and lists are renewed with no elements, and a record is
// cleared field by field. A shared_ptr just lets go: other owners keep the object.
void clear(const Type& type, void* to) {
    if (type.clear) {
        type.clear(to);
    } else if (type.renew) {
        type.renew(to, 0);
    } else {
        for (const Field& field : type.record().fields()) clear(*field.type, field.in(to));
    }
}

JsonValue anyValue(const json::value& from) {
    switch (from.kind()) {
        case json::kind::null:
            break;
        case json::kind::bool_:
            return from.get_bool();
        case json::kind::int64:
            return from.get_int64();
        case json::kind::uint64:
            // The parser gives this kind to whole numbers above the int64 range, so a double has
            // to do, rounded.
            return static_cast<double>(from.get_uint64());
        case json::kind::double_:
            return from.get_double();
        case json::kind::string:
            return std::string(from.get_string());
        case json::kind::array: {
            JsonList list;
            for (const json::value& element : from.get_array()) list.push_back(anyValue(element));
            return list;
        }
        case json::kind::object: {
            JsonObject object;
            for (const auto& [key, member] : from.get_object()) {
                object.emplace_back(key, anyValue(member));
            }
            return object;
        }
    }
    return nullptr;
}

bool Reader::read(const Type& type, void* to, const json::value& from) {
    // Handled before the switch, so the methods below never see a null. Callers that want it
    // passed over ask saysNothing() first.
    if (from.is_null()) {
        clear(type, to);
        return true;
    }
    switch (type.kind) {
        case Kind::Bool:
            return readNumber<bool>(to, from);
        case Kind::Int32:
            return readNumber<std::int32_t>(to, from);
        case Kind::UInt32:
            return readNumber<std::uint32_t>(to, from);
        case Kind::Int64:
            return readNumber<std::int64_t>(to, from);
        case Kind::Float:
            return readNumber<float>(to, from);
        case Kind::Double:
            return readNumber<double>(to, from);
        case Kind::Text:
            return readText(as<std::string>(to), from);
        case Kind::Any:
            as<JsonValue>(to) = anyValue(from);
            return true;
        case Kind::Maybe:
            return readMaybe(type, to, from);
        case Kind::List:
            return readList(type, to, from);
        case Kind::Map:
            return readMap(type, to, from);
        case Kind::Record:
            return readRecord(type.record(), to, from);
    }
    return false;
}

template <class T>
bool Reader::readNumber(void* to, const json::value& from) {
    T& number = as<T>(to);
    switch (from.kind()) {
        case json::kind::bool_:
            number = from.get_bool();
            return true;
        case json::kind::int64:
            number = nearest<T>(from.get_int64());
            return true;
        case json::kind::uint64:
            number = nearest<T>(static_cast<double>(from.get_uint64()));
            return true;
        case json::kind::double_:
            number = nearest<T>(from.get_double());
            return true;
        case json::kind::string:
            break;
        default:
            return false;
    }
    const json::string& digits = from.get_string();
    const char* const end = digits.data() + digits.size();
    std::int64_t whole = 0;
    // Whole numbers are tried first, as a double would round those above 2^53. The number must end
    // at the last character: "12" passes, "12.5" stops at the point and goes on to the double
    // below, and "12x" fails both.
    if (std::from_chars(digits.data(), end, whole) == std::from_chars_result{end, {}}) {
        number = nearest<T>(whole);
        return true;
    }
    double fraction = 0;
    if (std::from_chars(digits.data(), end, fraction) != std::from_chars_result{end, {}} ||
        !std::isfinite(fraction)) {
        return false;
    }
    number = nearest<T>(fraction);
    return true;
}

template <class T>
T Reader::nearest(std::int64_t number) {
    if constexpr (std::is_same_v<T, bool> || std::is_floating_point_v<T>) {
        return static_cast<T>(number);
    } else {
        if (std::in_range<T>(number)) return static_cast<T>(number);
        report("a number was out of range");
        return number < 0 ? std::numeric_limits<T>::lowest() : std::numeric_limits<T>::max();
    }
}

template <class T>
T Reader::nearest(double number) {
    if constexpr (std::is_same_v<T, bool>) {
        return number != 0;
    } else {
        constexpr T lowest = std::numeric_limits<T>::lowest();
        constexpr T highest = std::numeric_limits<T>::max();
        // As a double, the highest std::int64_t is one too high to be converted back.
        if (number >= static_cast<double>(lowest) && number < static_cast<double>(highest)) {
            return static_cast<T>(number);
        }
        // 3e9 for an Int32 is reported and becomes 2147483647. A number equal to the highest comes
        // here too, because of the < above, and is returned without a report.
        if (number != static_cast<double>(highest)) report("a number was out of range");
        return number < 0 ? lowest : highest;
    }
}

bool Reader::readText(std::string& to, const json::value& from) {
    switch (from.kind()) {
        case json::kind::string:
            to.assign(from.get_string());
            return true;
        case json::kind::int64:
            to = std::to_string(from.get_int64());
            return true;
        case json::kind::uint64:
            to = std::to_string(from.get_uint64());
            return true;
        case json::kind::double_:
            to = writeJson(from.get_double());
            return true;
        default:
            return false;
    }
}

bool Reader::readMaybe(const Type& type, void* to, const json::value& from) {
    void* held = const_cast<void*>(type.view(to).first);
    // What is held is laid over in place, so a record keeps the fields that the JSON leaves out;
    // all who share a shared_ptr see the change.
    if (held && type.element->kind != Kind::List) return read(*type.element, held, from);
    // A new list, so that whoever shares the old one keeps it as it was.
    if (held && !from.is_array() && !isEmpty(from)) return false;
    // With a list held, the check above has let through only what readList() takes, so the old
    // list isn't dropped for a value that fails. When nothing was held, renewing with 0 below
    // restores that.
    if (read(*type.element, type.renew(to, 1), from)) return true;
    type.renew(to, 0);
    return false;
}

// Replaces the whole list instead of merging it: the old elements are gone, and the new ones start
// from their defaults.
bool Reader::readList(const Type& type, void* to, const json::value& from) {
    if (isEmpty(from)) {
        type.renew(to, 0);
        return true;
    }
    if (!from.is_array()) return false;
    const json::array& values = from.get_array();
    auto* element = static_cast<char*>(type.renew(to, values.size()));
    // The elements are fresh, so a null inside them has no older value to leave in place.
    const Nulls outer = std::exchange(mNulls, Nulls::Clear);
    for (const json::value& value : values) {
        // A null or unfitting element keeps its place with its default, so [1,null,3] gives 1, 0,
        // 3 for Int32.
        if (!value.is_null()) readPart(*type.element, element, value);
        element += type.element->size;
    }
    mNulls = outer;
    return true;
}

bool Reader::readMap(const Type& type, void* to, const json::value& from) {
    if (isEmpty(from)) return true;
    if (!from.is_object()) return false;
    for (const auto& [key, value] : from.get_object()) {
        // Merges by key: entries that the JSON doesn't name stay. entry() makes a missing key
        // before the value is read, so under Clear a null adds a key with an empty value.
        if (!saysNothing(value)) readPart(*type.element, type.entry(to, key), value);
    }
    return true;
}

bool Reader::readRecord(const RecordType& type, void* to, const json::value& from) {
    if (isEmpty(from)) return true;
    if (!from.is_object()) return false;
    // Put back at the end, so that a fault after a nested record, such as in the next element of a
    // list, is reported under the right field.
    const RecordType* const outerRecord = std::exchange(mRecord, &type);
    const Field* const outerField = mField;
    std::size_t guess = 0;
    for (const auto& [key, value] : from.get_object()) {
        mField = type.find(key, guess);
        if (mField && !saysNothing(value)) readPart(*mField->type, mField->in(to), value);
    }
    mRecord = outerRecord;
    mField = outerField;
    return true;
}

void Reader::readPart(const Type& type, void* to, const json::value& from) {
    if (!read(type, to, from)) report("ignored a value of kind ", json::to_string(from.kind()));
}

// Once for each field: a table of thousands of rows mostly has the same fault in each.
void Reader::report(std::string_view problem, std::string_view detail) const {
    static std::mutex mutex;
    static std::set<const Field*> reported;
    const std::scoped_lock lock(mutex);
    // Counts by field alone: after an out-of-range number, an unfitting kind in that field stays
    // silent. Faults outside any field share the null entry, so just the first of them is logged.
    if (!reported.insert(mField).second) return;
    const std::string place = mField ? text(mRecord->name(), ".", mField->name) : "a list";
    logWarning("JSON for ", place, ": ", problem, detail);
}

// The UTF-16 unit that \uXXXX at this place stands for, or 0.
unsigned escapedUnit(std::string_view json, std::size_t at) {
    const std::string_view escape = json.substr(std::min(at, json.size()), 6);
    unsigned unit = 0;
    if (escape.size() == 6 && escape.starts_with("\\u")) {
        // Fewer than four hex digits give less than 0x1000, which can't pass for a surrogate.
        std::from_chars(escape.data() + 2, escape.data() + 6, unit, 16);
    }
    return unit;
}

// The JSON text with U+FFFD for every broken byte and every half of a surrogate pair: one name cut
// in two by a server must not cost the whole reply.
std::string repaired(std::string_view json) {
    std::string result;
    for (std::size_t at = 0; at < json.size();) {
        const std::size_t start = at;
        const char32_t c = nextCodePoint(json, at);
        if (c == 0xFFFD) {
            result += "\uFFFD";
            continue;
        }
        if (c == U'\\') {
            const unsigned unit = escapedUnit(json, start);
            const bool leads = (unit & 0xFC00) == 0xD800;
            const bool trails = (unit & 0xFC00) == 0xDC00;
            const bool paired = leads && (escapedUnit(json, start + 6) & 0xFC00) == 0xDC00;
            if ((leads || trails) && !paired) {
                result += "\\ufffd";
                at = start + 6;
                continue;
            }
            at = std::min(start + (paired ? 12 : 2), json.size());
        }
        result += json.substr(start, at - start);
    }
    return result;
}

// The document; or null, and the problem that it has.
json::value parse(std::string_view text, json::monotonic_resource& memory, std::string& problem,
                  bool mend = true) {
    json::parser parser;
    // The tree lives in `memory`, which must outlast the value returned.
    parser.reset(&memory);
    json::error_code error;
    const std::size_t length = parser.write(text.data(), text.size(), error);
    // `problem` stays empty, which tells a document of null from a failure.
    if (!error) return parser.release();
    if (mend) {
        const std::string mended = repaired(text);
        // Tried again only if mending changed something, and just once, as `mend` is then false.
        // An error found now counts bytes in the mended text.
        if (mended != text) return parse(mended, memory, problem, false);
    }
    problem = engine::text(error.message(), " at byte ", length);
    return nullptr;
}

bool lay(std::string_view text, const Type& type, void* record, std::string* error,
         Reader::Nulls nulls) {
    // Declared before the value, so that it is destroyed after it.
    json::monotonic_resource memory;
    std::string problem;
    const json::value value = parse(withoutByteOrderMark(text), memory, problem);
    if (problem.empty()) {
        // A document of null holds nothing, which only an optional or JsonValue can say.
        const bool fits = !value.is_null() || type.kind == Kind::Maybe || type.kind == Kind::Any;
        if (fits && Reader(nulls).read(type, record, value)) return true;
        problem = engine::text("unexpected ", json::to_string(value.kind()));
    }
    if (error) *error = problem;
    return false;
}

}  // namespace

bool overlay(std::string_view json, const Type& type, void* record, std::string* error) {
    return lay(json, type, record, error, Reader::Nulls::Clear);
}

bool update(std::string_view json, const Type& type, void* record) {
    return lay(json, type, record, nullptr, Reader::Nulls::SayNothing);
}

}  // namespace engine::records

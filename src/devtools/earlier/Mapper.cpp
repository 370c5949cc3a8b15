// How a reply is merged into the records.

#include "devtools/earlier/DATAPOOL.h"
#include "devtools/earlier/Fitting.h"
#include "devtools/earlier/jsonrpc_client.h"
#include "engine/core/Digits.h"
#include "engine/core/Signal.h"

namespace game::earlier {
namespace {

// Blanks around the number and one leading plus are allowed: " +12 " gives 12. The plus stays on
// "+-5", which would otherwise pass as -5.
template <class Int>
Int decimal(std::string_view text) {
    // For a text of blanks only, the search gives npos; min turns that into the full length, and
    // below npos + 1 wraps to 0, so an empty text is left.
    text.remove_prefix(std::min(text.find_first_not_of(" \t\r\n"), text.size()));
    text = text.substr(0, text.find_last_not_of(" \t\r\n") + 1);
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    std::optional<Int> number = engine::parseWhole<Int>(text);
    if (!number) throw std::runtime_error("a text is no number of that width");
    return *number;
}

// The server writes an empty map as a list.
const JsonObject& membersOfMap(const JsonValue& json) {
    // Static, because a reference to it is returned.
    static const JsonObject none;
    return std::holds_alternative<JsonList>(json) ? none : as<JsonObject>(json);
}

array_string_int numbersByText(const JsonValue& json) {
    array_string_int::value_type map;
    for (const auto& [key, value] : membersOfMap(json)) {
        if (auto* number = std::get_if<std::int64_t>(&value)) {
            map[key] = static_cast<std::int32_t>(*number);
        }
    }
    return map;
}

array_int_string textsByNumber(const JsonValue& json) {
    array_int_string::value_type map;
    for (const auto& [key, value] : membersOfMap(json)) {
        // Entries whose value is no text are skipped before their key is looked at. A bad key
        // beside a text throws and gives up the whole map.
        if (auto* text = std::get_if<std::string>(&value)) map[decimal<std::int32_t>(key)] = *text;
    }
    return map;
}

// One element of an array or a container; if it fails, the others are still mapped.
void mapElement(const JsonValue& json, IDataPool& record) {
    try {
        // DataMapper handles failures of single fields itself; what it throws for is an element
        // that is no object.
        jsonrpc_client::DataMapper(json, record);
    } catch (const std::runtime_error&) {
        engine::logCaught("mapping an element");
    }
}

// The record or container of a field, which is made if there is none.
IDataPool& madeIn(void* field, const FieldType& type) {
    // Not for arrays: the pointer must come from an IDataPool, or the cast below is wrong. The
    // field owns the result.
    std::shared_ptr<void> held = type.get(field);
    if (!held) type.set(field, held = type.make(0));
    return *static_cast<IDataPool*>(held.get());
}

}  // namespace

void jsonrpc_client::loadDataPool(const std::string& json_response_str) {
    loadDataPool(parse(json_response_str)["result"]);
}

void jsonrpc_client::loadDataPool(const JsonValue& json) {
    // A result that is no object throws to the caller, as DataMapper checks that outside its own
    // try.
    DataMapper(json, DATAPOOL::root);
}

void jsonrpc_client::DataMapper(const JsonValue& src, IDataPool& dst) {
    const RecordType& type = dst.recordType();
    for (const auto& [name, value] : as<JsonObject>(src)) {
        if (name.starts_with('*') || name.starts_with('_')) continue;
        try {
            if (const Field* field = type.find(name)) FieldMapper(*field, value, dst);
        } catch (const std::runtime_error&) {  // the field keeps what it had
        }
    }
}

void jsonrpc_client::FieldMapper(const Field& field, const JsonValue& json, IDataPool& dst) {
    const FieldType& type = *field.type;
    void* place = field.in(dst);
    switch (type.kind) {
        case Kind::Container:
            // Null throws here and so does not clear the container. Entries that the reply does
            // not mention stay.
            return KVMMapper(static_cast<IKVMAccess&>(madeIn(place, type)), json);
        case Kind::Record:
            // Both null and the number 0 stand for no record.
            if (isAbsent(json) || json == JsonValue(std::int64_t{0}))
                return type.set(place, nullptr);
            as<JsonObject>(json);  // before a record is made for it
            return DataMapper(json, madeIn(place, type));
        case Kind::Array: {
            size_t length = isAbsent(json) ? 0 : as<JsonList>(json).size();
            std::shared_ptr<void> array = type.get(place);
            // With the same length the old array is filled in place, and its records keep the
            // fields that the reply omits. If three records are held and two arrive, two blank
            // ones are made and the old three are dropped.
            if (!array || type.length(array.get()) != length) array = type.make(length);
            ArrayMapper(array.get(), type, json);
            return type.set(place, std::move(array));
        }
        default:
            return GetValueAsAnyTypes(type, json, place);
    }
}

void jsonrpc_client::KVMMapper(IKVMAccess& container, const JsonValue& json) {
    for (const JsonValue& element : as<JsonList>(json)) {
        // The key is read outside mapElement, so a bad one ends the loop; the elements before it
        // are already stored.
        std::int32_t key = asInt32(element[container.KeyName()]);
        std::shared_ptr<IDataPool> record = container.GetValue(key);
        if (!record) record = container.ValueType().create();
        // A known record is updated in place, so whoever shares it sees the change. A new one
        // enters the container only after mapping, even if that failed.
        mapElement(element, *record);
        container.SetValue(key, std::move(record));
    }
}

void jsonrpc_client::ArrayMapper(void* array, const FieldType& arrayType, const JsonValue& json) {
    if (isAbsent(json)) return;
    const JsonList& elements = as<JsonList>(json);
    // FieldMapper always passes an array of the right length; this guards the slots against any
    // other caller.
    if (elements.size() > arrayType.length(array)) throw std::runtime_error("too short an array");
    const FieldType& type = *arrayType.element;
    for (size_t i = 0; i < elements.size(); ++i) {
        void* slot = arrayType.slot(array, i);
        if (type.kind == Kind::Record) {
            mapElement(elements[i], madeIn(slot, type));
        } else if (type.kind <= Kind::Text) {
            // The comparison above relies on the order of Kind, where the single values come first
            // and end with Text.
            GetValueAsAnyTypes(type, elements[i], slot);
        } else {
            throw std::runtime_error("unimplemented structure");
        }
    }
}

void jsonrpc_client::GetValueAsAnyTypes(const FieldType& type, const JsonValue& json, void* into) {
    const auto* text = std::get_if<std::string>(&json);
    // A lone "-" counts as null: it gives 0, a text that is none, or a map that is none.
    const bool isNone = isAbsent(json) || (text && *text == "-");
    // The type that `read` returns decides what is written through the untyped pointer, so it must
    // be exactly the field's type; hence the explicit Text and float below. If `read` throws,
    // nothing has been written.
    auto store = [&]<class Read>(Read read) {
        using Value = std::invoke_result_t<Read>;
        *static_cast<Value*>(into) = isNone ? Value() : read();
    };
    switch (type.kind) {
        case Kind::Int32:
            return store([&] { return text ? decimal<std::int32_t>(*text) : asInt32(json); });
        case Kind::Int64:
            return store(
                [&] { return text ? decimal<std::int64_t>(*text) : as<std::int64_t>(json); });
        case Kind::Text:
            // A number becomes its digits, 12 giving "12", but only within 32 bits.
            return store([&] { return Text(text ? *text : std::to_string(asInt32(json))); });
        case Kind::Float:
            return store([&] { return static_cast<float>(as<double>(json)); });
        case Kind::Double:
            return store([&] { return as<double>(json); });
        case Kind::TextToInt:
            return store([&] { return numbersByText(json); });
        case Kind::IntToText:
            return store([&] { return textsByNumber(json); });
        // The mappers above handle or refuse these three kinds before they call this method.
        case Kind::Record:
            throw std::runtime_error("undefined type:IDataPool");
        case Kind::Container:
            throw std::runtime_error("undefined type:IKVMAccess");
        case Kind::Array:
            throw std::runtime_error("undefined type:Array");
    }
}

}  // namespace game::earlier

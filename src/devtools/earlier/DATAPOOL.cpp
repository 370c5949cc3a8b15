/*
 * Loads the master tables into the root record and writes records to the log. Loading reads the
 * whole document into a StaticDataTables of its own first, by the mutual recursion of readRecord
 * and readValue, so a document that cannot be read leaves the root untouched. Only then does
 * install hand each table to the root field of the same name, as it is or rebuilt as a container
 * by key. The dump walks the same field descriptions the other way, with dumpchild and dumpValue
 * calling each other down to single values.
 */
#include "devtools/earlier/DATAPOOL.h"

#include <algorithm>

#include "devtools/earlier/Fitting.h"
#include "devtools/earlier/jsonrpc_client.h"
#include "engine/core/Log.h"

namespace game::earlier {

DATAPOOL DATAPOOL::root;

// --- the master tables ---

namespace {

void readValue(const FieldType& type, const JsonValue& json, void* into);

// Unlike the mapper, this converts nothing and forgives nothing.
void readRecord(const JsonValue& json, IDataPool& record) {
    // A key without a field is skipped, and a field without a key keeps its initial value.
    // Anything but an object throws, null included.
    for (const auto& [name, value] : as<JsonObject>(json)) {
        const Field* field = record.recordType().find(name);
        if (field) readValue(*field->type, value, field->in(record));
    }
}

void readValue(const FieldType& type, const JsonValue& json, void* into) {
    // Numbers must be JSON integers: null, "5" or, for 32 bits, 2147483648 throws and ends the
    // whole load.
    if (type.kind == Kind::Int32) {
        *static_cast<std::int32_t*>(into) = asInt32(json);
    } else if (type.kind == Kind::Int64) {
        *static_cast<std::int64_t*>(into) = as<std::int64_t>(json);
    } else if (type.kind == Kind::Text) {
        *static_cast<Text*>(into) = isAbsent(json) ? Text() : as<std::string>(json);
    } else if (isAbsent(json)) {
        type.set(into, nullptr);
    } else if (type.kind == Kind::Array) {
        const JsonList& elements = as<JsonList>(json);
        // The slots begin as zero, none or null, and the field gets the array only once all
        // elements are read. [] gives an empty array, while null gives none.
        std::shared_ptr<void> array = type.make(elements.size());
        for (size_t i = 0; i < elements.size(); ++i) {
            readValue(*type.element, elements[i], type.slot(array.get(), i));
        }
        type.set(into, std::move(array));
    } else {
        type.set(into, type.make(0));
        readRecord(json, *type.record(into));
    }
}

// A new container of an array's rows; of two with one key, the later stays.
std::shared_ptr<void> keyed(const FieldType& containerType, const FieldType& arrayType,
                            void* rows) {
    std::shared_ptr<void> made = containerType.make(0);
    auto& container = static_cast<IKVMAccess&>(*static_cast<IDataPool*>(made.get()));
    // The row type must have a 32-bit field named as KeyName says; neither is checked here.
    const Field& key = *container.ValueType().find(container.KeyName());
    for (size_t i = 0; i < arrayType.length(rows); ++i) {
        std::shared_ptr<IDataPool> row = arrayType.element->record(arrayType.slot(rows, i));
        if (!row) throw std::runtime_error("a row is null");
        // The container shares the rows with the array instead of copying them. Rows with the keys
        // 3, 1, 3 leave two entries: 1, and 3 with the last row.
        container.SetValue(*static_cast<std::int32_t*>(key.in(*row)), row);
    }
    return made;
}

// Those tables that the root keeps in fields of that kind.
void install(const StaticDataTables& tables, Kind kind) {
    for (const Field& from : tables.recordType().fields) {
        // Each name in StaticDataTables needs a field in DATAPOOL, as the result of find is used
        // unchecked. For arrays the record types must agree too, because set casts from void
        // without a test.
        const Field& to = *DATAPOOL::staticType().find(from.name);
        if (to.type->kind != kind) continue;
        std::shared_ptr<void> rows = from.type->get(from.in(tables));
        if (!rows) throw std::runtime_error(engine::text("there is no table ", from.name));
        if (kind == Kind::Container) rows = keyed(*to.type, *from.type, rows.get());
        to.type->set(to.in(DATAPOOL::root), std::move(rows));
    }
}

}  // namespace

void jsonrpc_client::loadStaticData(const std::string& staticdatajson) {
    DecodeStaticData document;
    readRecord(parse(staticdatajson), document);
    if (!document.result) throw std::runtime_error("there is no result");
    // This is a text, which neither pass of install takes, so it is copied by itself.
    DATAPOOL::root.dataver = document.result->dataver;
    install(*document.result, Kind::Array);
    install(*document.result, Kind::Container);
}

// --- the dump ---

namespace {

// Whoever has one of these can play as her, and lines of the log are posted with tickets.
constexpr std::string_view kSecrets[] = {"sid", "uuid", "code", "password"};

// The caller must have matched T to the kind of the field, since nothing here can test it.
template <class T>
const T& at(const void* place) {
    return *static_cast<const T*>(place);
}

template <class Map>
void dumpMap(const Map& map, const std::string& name) {
    if (!map) return;
    for (const auto& [key, value] : *map) engine::logInfo(name, "[", key, "]=", value);
}

void dumpValue(const FieldType& type, const void* place, const std::string& name) {
    switch (type.kind) {
        case Kind::Int32:
            return engine::logInfo(name, "=", at<std::int32_t>(place));
        case Kind::Int64:
            return engine::logInfo(name, "=", at<std::int64_t>(place));
        case Kind::Float:
            return engine::logInfo(name, "=", at<float>(place));
        case Kind::Double:
            return engine::logInfo(name, "=", at<double>(place));
        case Kind::Text:
            // Only a text in an array can be none here, as dumpchild skips such fields; it is
            // logged as empty.
            return engine::logInfo(name, "=", at<Text>(place).value_or(""));
        case Kind::TextToInt:
            return dumpMap(at<array_string_int>(place), name);
        case Kind::IntToText:
            return dumpMap(at<array_int_string>(place), name);
        case Kind::Record:
            return DATAPOOL::dumpchild(type.record(place).get(), name);
        case Kind::Container:
            if (auto container = std::static_pointer_cast<IKVMAccess>(type.record(place))) {
                for (std::int32_t key : container->keys()) {
                    // The path grows with the depth: key 5 of "root.sd_item" is "root.sd_item.5",
                    // whereas array elements get "[0]".
                    DATAPOOL::dumpchild(container->GetValue(key).get(),
                                        engine::text(name, ".", key));
                }
            }
            return;
        case Kind::Array:
            if (std::shared_ptr<void> array = type.get(place)) {
                for (size_t i = 0; i < type.length(array.get()); ++i) {
                    dumpValue(*type.element, type.slot(array.get(), i),
                              engine::text(name, "[", i, "]"));
                }
            }
            return;
    }
}

}  // namespace

// Each level catches for itself, so a record that fails is cut short while its parent goes on with
// the next field.
void DATAPOOL::dumpchild(const IDataPool* parent, const std::string& rootname) try {
    if (!parent) return;
    for (const Field& field : parent->recordType().fields) {
        const void* place = field.in(*parent);
        if (field.type->kind == Kind::Text && !at<Text>(place)) continue;
        std::string name = engine::text(rootname, ".", field.name);
        // The exact field name decides, at every depth, and the value is never passed on to
        // dumpValue.
        if (std::ranges::count(kSecrets, field.name)) {
            engine::logInfo(name, "=***");
        } else {
            dumpValue(*field.type, place, name);
        }
    }
} catch (const std::exception& why) {
    engine::logWarning("aborted ", rootname, " by ", why.what());
}

}  // namespace game::earlier

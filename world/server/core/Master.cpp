/*
 * Keeps one JSON document of tables in two forms: the text that is handed out, and the parsed
 * tables for lookups. An index leads from a table's name and a row's ID to the row, by pointers
 * into the parsed tables. Values may therefore change in place, but a row that was added, removed
 * or moved would leave those pointers wrong. raise() changes the tables first and then writes the
 * text anew, so that both agree.
 */
#include "server/core/Master.h"

#include <boost/json/parse.hpp>
#include <boost/json/serialize.hpp>
#include <stdexcept>

#include "engine/io/Files.h"

namespace world {

Master::Master(const std::string& file) {
    auto text = engine::files::read(file);
    if (!text) throw std::runtime_error("there is no master data at " + file);
    mDocument = std::move(*text);
    mTables = json::parse(mDocument).as_object();
    for (const auto& [name, table] : mTables) {
        for (const json::value& row : table.as_array()) {
            const auto* record = row.if_object();
            const auto* id = record ? record->if_contains("ID") : nullptr;
            // Rows whose ID is no whole number, such as the names in "permission", are reached
            // through rows() alone. Of two rows with one ID, emplace() keeps the first.
            if (id && id->is_int64()) mById[name].emplace(id->get_int64(), record);
        }
    }
}

const json::array& Master::rows(std::string_view table) const {
    if (const json::value* rows = mTables.if_contains(table)) return rows->as_array();
    throw std::runtime_error("there is no table " + std::string(table));
}

const json::object* Master::row(std::string_view table, std::int64_t id) const {
    auto rows = mById.find(std::string(table));
    if (rows == mById.end()) return nullptr;
    auto found = rows->second.find(id);
    return found == rows->second.end() ? nullptr : found->second;
}

const json::object& Master::need(std::string_view table, std::int64_t id) const {
    if (const json::object* found = row(table, id)) return *found;
    throw std::runtime_error(std::string(table) + " has no row " + std::to_string(id));
}

const json::object* Master::rowAt(std::int64_t time, std::string_view table, std::string_view begin,
                                  std::string_view end) const {
    for (const json::value& row : rows(table)) {
        if (holds(row.as_object(), time, begin, end)) return &row.get_object();
    }
    return nullptr;
}

void Master::raise(std::string_view table, std::string_view column, int by) {
    for (json::value& row : mTables.at(table).as_array()) row.at(column).as_int64() += by;
    mDocument = json::serialize(mTables);
}

bool Master::holds(const json::object& row, std::int64_t time, std::string_view begin,
                   std::string_view end) {
    // Both ends count: a row from 100 to 200 holds at 100 and at 200, but not at 201.
    return row.at(begin).to_number<std::int64_t>() <= time &&
           time <= row.at(end).to_number<std::int64_t>();
}

}  // namespace world

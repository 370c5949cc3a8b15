#pragma once

#include <boost/json/object.hpp>
#include <boost/json/value.hpp>
#include <string>
#include <string_view>
#include <unordered_map>

namespace world {

namespace json = boost::json;

// The master data: the document that clients download, and its rows for the server's own rules.
class Master {
public:
    explicit Master(const std::string& file);  // throws if it can't be read

    const std::string& document() const { return mDocument; }
    const json::array& rows(std::string_view table) const;
    // The row of that ID; null if there is none.
    const json::object* row(std::string_view table, std::int64_t id) const;
    // The same where the game can't go on without it: throws, and names both.
    const json::object& need(std::string_view table, std::int64_t id) const;
    // Rows hold from the time in one column to that in the other. The first that does; or null.
    const json::object* rowAt(std::int64_t time, std::string_view table,
                              std::string_view begin = "begin", std::string_view end = "end") const;
    static bool holds(const json::object& row, std::int64_t time, std::string_view begin = "begin",
                      std::string_view end = "end");

    void raise(std::string_view table, std::string_view column, int by);  // in every row

private:
    std::string mDocument;
    json::object mTables;
    std::unordered_map<std::string, std::unordered_map<std::int64_t, const json::object*>> mById;
};

}  // namespace world

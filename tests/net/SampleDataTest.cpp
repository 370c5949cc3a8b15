/*
 * Holds the sample master data to the record types the client reads it into, from both sides. The
 * JSON is first parsed as a free document, in which a recursive walk beside the types gathers the
 * paths of whatever has no field. The same text is then parsed into the typed record while a
 * listener gathers the log's complaints, and last the document is searched for tables without
 * rows.
 */
#include <gmock/gmock.h>

#include "engine/core/Log.h"
#include "engine/io/Files.h"
#include "engine/records/JsonValue.h"
#include "records/master/MasterData.h"
#include "server/GameServer.h"

using namespace engine;
using records::Kind;

namespace {

// Everything in a row must have a place in the record; what has none would silently be left out.
void findStrangers(const records::Type& type, const JsonValue& value, const std::string& where,
                   std::vector<std::string>& strangers) {
    const auto* list = std::get_if<JsonList>(&value);
    const auto* object = std::get_if<JsonObject>(&value);
    if (type.kind == Kind::List && list) {
        for (const JsonValue& element : *list)
            findStrangers(*type.element, element, where, strangers);
    } else if (type.kind == Kind::Record && object) {
        size_t guess = 0;
        for (const auto& [key, member] : *object) {
            const records::Field* field = type.record().find(key, guess);
            if (field) {
                findStrangers(*field->type, member, where + "." + key, strangers);
            } else {
                strangers.push_back(where + "." + key);
            }
        }
    } else if (list || object || type.kind == Kind::List || type.kind == Kind::Record) {
        // A list or object where the type has none, or a plain value or null where it wants one.
        // Two plain values of unlike kinds pass here.
        strangers.push_back(where);
    }
}

}  // namespace

TEST(SampleData, FitsTheClient) {
    JsonValue document;
    auto text = files::read(world::GameServer::dataFolder() + "/master.json");
    ASSERT_TRUE(text && parseJson(*text, document));
    std::vector<std::string> strangers, empty;
    findStrangers(records::kType<game::data::SD_root>, document, "", strangers);
    // List elements add nothing to the path, so a key that is strange in 300 rows makes one entry
    // here.
    EXPECT_THAT(std::set(strangers.begin(), strangers.end()), testing::IsEmpty());

    // A table of one row, in which nothing differs from its neighbours, may hold the wrong kind.
    std::vector<std::string> complaints;
    LogListener listener([&](LogLevel, const std::string& line) { complaints.push_back(line); });
    game::data::SD_root read;
    EXPECT_TRUE(parseJson(*text, read));
    EXPECT_THAT(complaints, testing::IsEmpty());

    for (const records::Field& table : records::recordType<game::data::SD_root>().fields()) {
        const auto* rows = std::get_if<JsonList>(&document[table.name]);
        if (!rows || rows->empty()) empty.emplace_back(table.name);
    }
    EXPECT_THAT(empty, testing::IsEmpty());
}

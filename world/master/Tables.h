#pragma once

#include <boost/json/array.hpp>
#include <boost/json/object.hpp>
#include <boost/json/value.hpp>
#include <cstdint>
#include <map>
#include <string>
#include <string_view>

namespace world {

namespace json = boost::json;
class Skills;

// Tables of rows by name: at first as they stand in the CSV files of a folder, in the end the
// master data. A file's first line names the columns; "#" begins a comment. Cells are numbers,
// texts and dates (2024-04-01, which means that day's beginning in Japan, or in a column "end" or
// "end_time" its last second); what stands in quotes is a text, commas and all. Spreadsheets see
// such quotes only right behind a comma. Columns with more in them:
//     opt.message                a member of an object
//     awaken_gold_num[]          a list: 1|2|3
//     reward[item_id:num]        a list of objects: 40101:3|99999:50
// Throws at what can't be meant, and says where it stands.
class Tables : public std::map<std::string, json::array, std::less<>> {
public:
    explicit Tables(const std::string& folder);

    // Takes out a table that isn't sent, but says how others are made.
    json::array take(const std::string& name);
    json::object& add(const std::string& name, json::object row) {
        return (*this)[name].emplace_back(std::move(row)).get_object();
    }
};

bool isDay(int year, int month, int day);
std::int64_t unixTime(int year, int month, int day);  // its beginning in Japan

// Where a row of a file stands, for whoever has to mend it. It isn't sent.
constexpr const char* kPlace = "#";
std::string placeOf(const json::value& row);  // of one that was made, what is in it

// A row's cells. They throw, with its place, when there is none or another kind.
const json::value& cell(const json::value& row, const char* column);
int number(const json::value& row, const char* column);
int number(const json::value& row, const char* column, int least, int most);
std::string text(const json::value& row, const char* column);

std::string fourDigits(int number);
// The pictures of everything that isn't a girl, by its id: "14_0004_0101".
std::string iconOf(int id);

// What is made from the shorter tables: one function for each topic.
void makeGirls(Tables& tables, const Skills& skills);
void makeEquipment(Tables& tables);
void makeJewels(Tables& tables);
void makeStages(Tables& tables, const Skills& skills);
void makeEvents(Tables& tables);
void makeLevels(Tables& tables);

}  // namespace world

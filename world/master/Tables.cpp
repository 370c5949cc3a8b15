#include "master/Tables.h"

#include <algorithm>
#include <charconv>
#include <chrono>
#include <filesystem>
#include <fstream>
#include <stdexcept>
#include <vector>

namespace world {
namespace {

std::string_view trim(std::string_view text) {
    size_t first = text.find_first_not_of(" \r\t");
    if (first == text.npos) return {};
    return text.substr(first, text.find_last_not_of(" \r\t") + 1 - first);
}

// Not within quotes.
std::vector<std::string_view> split(std::string_view text, char by) {
    std::vector<std::string_view> parts;
    size_t begin = 0;
    bool isQuoted = false;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] == '"') isQuoted = !isQuoted;
        if (text[i] != by || isQuoted) continue;
        parts.push_back(trim(text.substr(begin, i - begin)));
        begin = i + 1;
    }
    if (isQuoted) throw std::runtime_error("a quote without its end: " + std::string(text));
    parts.push_back(trim(text.substr(begin)));
    return parts;
}

json::value readCell(std::string_view cell) {
    std::string text(cell);
    if (cell.starts_with('"')) {
        text = cell.substr(1, cell.size() - 2);
    } else {
        const char* end = cell.data() + cell.size();
        std::int64_t whole = 0;
        if (auto read = std::from_chars(cell.data(), end, whole); read.ptr == end) return whole;
        int year = 0, month = 0, day = 0;
        if (std::sscanf(text.c_str(), "%4d-%2d-%2d", &year, &month, &day) == 3) {
            return unixTime(year, month, day);
        }
    }
    for (size_t at; (at = text.find("\\n")) != text.npos;) text.replace(at, 2, "\n");
    return json::value(text);
}

// "reward[item_id:num]" with "40101:3|99999:50".
void readColumn(json::object& row, std::string_view column, std::string_view cell) {
    if (size_t dot = column.find('.'); dot < column.find('[')) {
        if (cell.empty()) return;
        json::value& member = row[column.substr(0, dot)];
        if (!member.is_object()) member.emplace_object();
        return readColumn(member.get_object(), column.substr(dot + 1), cell);
    }
    size_t bracket = column.find('[');
    if (bracket == column.npos) {
        if (!cell.empty()) row[column] = readCell(cell);
        return;
    }
    std::string_view inside = column.substr(bracket + 1, column.size() - bracket - 2);
    json::array list;
    if (!cell.empty()) {
        for (std::string_view part : split(cell, '|')) {
            if (inside.empty()) {
                list.push_back(readCell(part));
                continue;
            }
            auto names = split(inside, ':'), values = split(part, ':');
            if (names.size() != values.size()) {
                throw std::runtime_error("not all of " + std::string(column) + ": " +
                                         std::string(part));
            }
            json::object record;
            for (size_t i = 0; i < names.size(); ++i) readColumn(record, names[i], values[i]);
            list.push_back(std::move(record));
        }
    }
    row[column.substr(0, bracket)] = std::move(list);
}

json::array readTable(std::istream& file) {
    json::array rows;
    std::string line, header;
    while (std::getline(file, line)) {
        if (trim(line).empty() || line[0] == '#') continue;
        if (header.empty()) {
            header = line;
            continue;
        }
        auto columns = split(header, ','), cells = split(line, ',');
        if (cells.size() > columns.size()) throw std::runtime_error("too many cells: " + line);
        json::object row;
        for (size_t i = 0; i < columns.size(); ++i) {
            readColumn(row, columns[i], i < cells.size() ? cells[i] : "");
        }
        rows.push_back(std::move(row));
    }
    return rows;
}

}  // namespace

Tables::Tables(const std::string& folder) {
    for (const auto& file : std::filesystem::directory_iterator(folder)) {
        if (file.path().extension() != ".csv") continue;
        try {
            std::ifstream stream(file.path());
            (*this)[file.path().stem()] = readTable(stream);
        } catch (const std::exception& error) {
            throw std::runtime_error(file.path().string() + ": " + error.what());
        }
    }
}

json::array Tables::take(const std::string& name) {
    auto found = find(name);
    if (found == end()) throw std::runtime_error("there is no table " + name);
    json::array rows = std::move(found->second);
    erase(found);
    return rows;
}

std::int64_t unixTime(int year, int month, int day) {
    using namespace std::chrono;
    sys_days date = std::chrono::year(year) / month / day;
    return (date.time_since_epoch() - hours(9)) / seconds(1);
}

std::string fourDigits(int number) {
    std::string digits = std::to_string(number);
    return std::string(4 - std::min<size_t>(digits.size(), 4), '0') + digits;
}

std::string iconOf(int id) {
    return "14_" + fourDigits(id / 10000) + "_" + fourDigits(id % 10000);
}

}  // namespace world

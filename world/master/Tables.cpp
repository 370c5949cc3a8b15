/*
 * Reads each CSV file of a folder into rows of JSON and gives checked access to their cells. A
 * Reader goes through one file line by line: a line is split into cells, and each cell goes by its
 * column's name into a member, an object or a list. Meanwhile it remembers the current line, the
 * kind of each column and the IDs seen, so that a fault can be told with its place. Each row
 * carries that place along, and the functions at the end use it when a later step finds a cell
 * missing or of the wrong kind.
 */
#include "master/Tables.h"

#include <algorithm>
#include <boost/json/serialize.hpp>
#include <charconv>
#include <chrono>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <optional>
#include <regex>
#include <stdexcept>
#include <vector>

#include "engine/core/Utf.h"
#include "server/core/Json.h"

namespace world {
namespace {

std::string_view trim(std::string_view text) {
    size_t first = text.find_first_not_of(" \r\t");
    // Even an empty result points into the given text, since fail() works out the column from
    // where a view begins.
    if (first == text.npos) return text.substr(0, 0);
    return text.substr(first, text.find_last_not_of(" \r\t") + 1 - first);
}

std::string quoted(std::string_view text) {
    return "\"" + std::string(text) + "\"";
}

// Reads a file. Whatever is wrong with it is told with its place: FILE:LINE:COLUMN, in characters.
class Reader {
public:
    explicit Reader(std::string file) : mFile(std::move(file)) {}
    json::array read(std::string_view text);

private:
    // The view must lie within mLine, because its distance from the line's beginning gives the
    // column.
    [[noreturn]] void fail(std::string_view at, const std::string& what) const;
    void checkLetters() const;
    void checkNames(const std::vector<std::string_view>& columns) const;
    std::vector<std::string_view> split(std::string_view text, char by) const;
    std::string unquoted(std::string_view cell) const;
    json::value readCell(const std::string& column, std::string_view cell);
    void readColumn(json::object& row, std::string_view column, std::string_view cell,
                    const std::string& within = "");
    json::object readRow(const std::vector<std::string_view>& columns,
                         const std::vector<std::string_view>& cells);

    std::string mFile;
    // A view into the text given to read(), which must outlive the reading; the columns' names
    // point there too.
    std::string_view mLine;
    int mNumber = 0;  // the line's
    // What a column held where it first had a value, and the line of that, for the message when a
    // later cell differs.
    struct First {
        bool isText;
        int line;
    };
    std::map<std::string, First> mKinds;  // of each column
    // The line in which each ID was first given.
    std::map<std::string, int, std::less<>> mIds;
};

void Reader::fail(std::string_view at, const std::string& what) const {
    auto before = mLine.substr(0, static_cast<size_t>(at.data() - mLine.data()));
    size_t column = 1;
    // nextCodePoint() moves i on by a whole character while the loop counts, so a cell behind
    // "名前," is told as column 4, not as a count of bytes.
    for (size_t i = 0; i < before.size(); ++column) engine::nextCodePoint(before, i);
    throw std::runtime_error(mFile + ":" + std::to_string(mNumber) + ":" + std::to_string(column) +
                             ": " + what);
}

void Reader::checkLetters() const {
    for (size_t at = 0; at < mLine.size();) {
        std::string_view rest = mLine.substr(at);
        // Broken bytes come back as U+FFFD. That character may also stand in the file itself, and
        // then its own bytes are found here and it passes.
        if (engine::nextCodePoint(mLine, at) == 0xfffd && !rest.starts_with("\ufffd"))
            fail(rest, "this isn't UTF-8, in which tables are saved");
    }
}

// Tables with other separators, and those whose first line is lost, would have none.
void Reader::checkNames(const std::vector<std::string_view>& columns) const {
    // A name starts with a letter or an underscore, so a line of data such as "1,2" is refused,
    // and so is "ID;name", as a semicolon is no part of a name.
    static const std::regex kName(R"([A-Za-z_][\w.:\[\]]*)");
    for (std::string_view column : columns) {
        if (!std::regex_match(column.begin(), column.end(), kName))
            fail(column, "the first line names the columns, with commas between them, and " +
                             quoted(column) + " is no name");
    }
}

// Not within quotes.
std::vector<std::string_view> Reader::split(std::string_view text, char by) const {
    std::vector<std::string_view> parts;
    size_t begin = 0;
    bool isQuoted = false;
    for (size_t i = 0; i < text.size(); ++i) {
        // A quote written twice flips this twice and so changes nothing. The quotes stay in the
        // part, for readCell() to see that it is a text.
        if (text[i] == '"') isQuoted = !isQuoted;
        if (text[i] != by || isQuoted) continue;
        parts.push_back(trim(text.substr(begin, i - begin)));
        begin = i + 1;
    }
    parts.push_back(trim(text.substr(begin)));
    if (isQuoted) fail(parts.back(), "a quote without its end; a text's new line is written \\n");
    return parts;
}

// Spreadsheets write a text's own quotes twice, and know nothing of the space before a cell.
std::string Reader::unquoted(std::string_view cell) const {
    std::string text;
    // readCell() has seen the opening quote, so reading starts behind it.
    size_t at = 1;
    for (; at < cell.size(); ++at) {
        // At a quote this steps on by one: a second quote is added to the text once, and anything
        // else means that the text has ended. So "say ""hi""" gives say "hi".
        if (cell[at] == '"' && (++at == cell.size() || cell[at] != '"')) break;
        text += cell[at];
    }
    if (at < cell.size()) fail(cell.substr(at), "the text has ended with the quote before this");
    return std::string(trim(text));
}

json::value Reader::readCell(const std::string& column, std::string_view cell) {
    // The name comes with all it lies within, so a member such as opt.end isn't treated as a
    // column "end".
    const bool isEnd = column == "end" || column == "end_time";
    std::string text(cell);
    std::optional<std::int64_t> number;
    if (cell.starts_with('"')) {
        text = unquoted(cell);
    } else {
        const char* end = cell.data() + cell.size();
        std::int64_t whole = 0;
        int year = 0, month = 0, day = 0, length = 0;
        // A number too large is also read to its end, so the error is looked at only after that.
        // An empty cell would get here as well, but readColumn() lets none through. Of 2024-04-01
        // only the year is read, and it goes on to the next test.
        if (auto read = std::from_chars(cell.data(), end, whole); read.ptr == end) {
            if (read.ec != std::errc()) fail(cell, "this number is too large");
            number = whole;
        } else if (std::sscanf(text.c_str(), "%4d%*1[-/]%2d%*1[-/]%2d%n", &year, &month, &day,
                               &length) == 3 &&
                   year > 999 && length == std::ssize(text)) {
            // The test above wants four digits of year and nothing behind the day, so 2024/4/1 is
            // a day but "2024-04-01 sale" stays a text. What looks like a day but isn't one, such
            // as 2024-02-30, is refused.
            if (!isDay(year, month, day)) fail(cell, "there is no day " + text);
            // 2024-04-01 gives 1711897200 as a beginning and 1711983599 as an end, so the last day
            // counts in full.
            number = unixTime(year, month, day) + (isEnd ? 24 * 60 * 60 - 1 : 0);
        }
    }
    if (!number && (isEnd || column == "begin" || column == "begin_time"))
        fail(cell, column + " must be a day, such as 2024-04-01, not " + quoted(cell));
    // Only the first cell of a column settles its kind, as try_emplace leaves an entry that is
    // there alone.
    auto [first, isNew] = mKinds.try_emplace(column, First{!number, mNumber});
    // These are equal just when the kinds differ: isText is true for a column of texts, and
    // has_value() is true for a number now.
    if (first->second.isText == number.has_value()) {
        const char *here = number ? "number" : "text", *there = number ? "text" : "number";
        fail(cell, column + " is a " + here + " here, " + quoted(cell) + ", and a " + there +
                       " in line " + std::to_string(first->second.line));
    }
    if (number) return *number;
    for (size_t at; (at = text.find("\\n")) != text.npos;) text.replace(at, 2, "\n");
    return json::value(text);
}

// "reward[item_id:num]" with "40101:3|99999:50".
void Reader::readColumn(json::object& row, std::string_view column, std::string_view cell,
                        const std::string& within) {
    // Only a dot before the bracket parts an object from its member; one inside the brackets
    // belongs to a name in the list's records. Without any dot the comparison is false.
    if (size_t dot = column.find('.'); dot < column.find('[')) {
        // Leaves before row[name] would make the object, so a row with all of its members blank
        // doesn't get one.
        if (cell.empty()) return;
        std::string_view name = column.substr(0, dot);
        return readColumn(objectIn(row[name]), column.substr(dot + 1), cell,
                          within + std::string(name) + ".");
    }
    size_t bracket = column.find('[');
    std::string name = within + std::string(column.substr(0, bracket));
    if (bracket == column.npos) {
        // A blank cell adds no member at all, whereas a blank list further down becomes an empty
        // array. checkNeeds() in main.cpp looks for both.
        if (!cell.empty()) row[column] = readCell(name, cell);
        return;
    }
    // "reward[item_id:num]" leaves "item_id:num", and "awaken_gold_num[]" leaves nothing, which
    // makes it a list of plain values.
    std::string_view inside = column.substr(bracket + 1, column.size() - bracket - 2);
    json::array list;
    if (!cell.empty()) {
        for (std::string_view part : split(cell, '|')) {
            if (part.empty()) fail(part, "a part of this list is empty");
            if (inside.empty()) {
                list.push_back(readCell(name, part));
                continue;
            }
            auto names = split(inside, ':'), values = split(part, ':');
            if (names.size() != values.size())
                fail(part, name + " needs " + std::string(inside) + ", not " + quoted(part));
            json::object record;
            for (size_t i = 0; i < names.size(); ++i)
                readColumn(record, names[i], values[i], name + ".");
            list.push_back(std::move(record));
        }
    }
    row[column.substr(0, bracket)] = std::move(list);
}

json::object Reader::readRow(const std::vector<std::string_view>& columns,
                             const std::vector<std::string_view>& cells) {
    if (cells.size() > columns.size()) {
        std::string_view extra = cells[columns.size()];
        fail(extra, "there are only " + std::to_string(columns.size()) +
                        " columns, and no place for " + quoted(extra));
    }
    json::object row;
    for (size_t i = 0; i < columns.size(); ++i) {
        // This empty text doesn't lie in mLine, so fail() couldn't place it. It never gets that
        // far, as readColumn() does nothing with an empty cell that could fail.
        std::string_view cell = i < cells.size() ? cells[i] : "";
        if (columns[i] == "ID" && !cell.empty()) {
            auto [first, isNew] = mIds.try_emplace(std::string(cell), mNumber);
            if (!isNew) {
                fail(cell, "the ID " + std::string(cell) + " has been given in line " +
                               std::to_string(first->second));
            }
        }
        readColumn(row, columns[i], cell);
    }
    // No column can have this name, as checkNames() wants a letter or an underscore first.
    row[kPlace] = mFile + ":" + std::to_string(mNumber);
    return row;
}

json::array Reader::read(std::string_view text) {
    // Spreadsheets begin with a mark, quote a comment with a comma, and fill short lines up.
    text = engine::withoutByteOrderMark(text);
    json::array rows;
    std::vector<std::string_view> columns;
    while (!text.empty()) {
        mLine = text.substr(0, text.find('\n'));
        // The last line may have no line break behind it, and then there is one character less to
        // remove.
        text.remove_prefix(std::min(mLine.size() + 1, text.size()));
        // Comments and blank lines count too, so that the numbers match those an editor shows.
        ++mNumber;
        checkLetters();
        // This comes before split(), which would stumble over a single quote in a comment.
        if (mLine.starts_with('#') || mLine.starts_with("\"#")) continue;
        auto cells = split(mLine, ',');
        while (!cells.empty() && cells.back().empty()) cells.pop_back();
        if (cells.empty()) continue;
        // The first line that is neither blank nor a comment names the columns.
        if (columns.empty()) {
            columns = std::move(cells);
            checkNames(columns);
        } else {
            rows.push_back(readRow(columns, cells));
        }
    }
    return rows;
}

}  // namespace

Tables::Tables(const std::string& folder) {
    // Each file gets a Reader of its own, so line numbers, kinds and IDs start afresh. The table
    // is called what the file is, without ".csv".
    for (const auto& file : std::filesystem::directory_iterator(folder)) {
        if (file.path().extension() != ".csv") continue;
        std::ifstream stream(file.path(), std::ios::binary);
        std::string text{std::istreambuf_iterator(stream), {}};
        (*this)[file.path().stem()] = Reader(file.path()).read(text);
    }
}

json::array Tables::take(const std::string& name) {
    auto found = find(name);
    if (found == end()) throw std::runtime_error("there is no table " + name);
    // The rows are moved out before the entry goes. A caller can therefore loop over them and add
    // new rows under the same name, as Skills does with "skill"; taking a table twice throws.
    json::array rows = std::move(found->second);
    erase(found);
    return rows;
}

std::string placeOf(const json::value& row) {
    const json::value* place = row.as_object().if_contains(kPlace);
    return place ? std::string(place->as_string()) : json::serialize(row);
}

// The result refers into the row, so it lasts no longer than the row does.
const json::value& cell(const json::value& row, const char* column) {
    if (const json::value* found = row.as_object().if_contains(column)) return *found;
    throw std::runtime_error(placeOf(row) + ": there is no " + column);
}

int number(const json::value& row, const char* column) {
    json::error_code error;
    // Fails for a text, and also for a number that an int can't hold.
    int value = cell(row, column).to_number<int>(error);
    if (!error) return value;
    throw std::runtime_error(placeOf(row) + ": " + column + " must be a number");
}

int number(const json::value& row, const char* column, int least, int most) {
    int value = number(row, column);
    if (least <= value && value <= most) return value;
    throw std::runtime_error(placeOf(row) + ": " + column + " must be " + std::to_string(least) +
                             " to " + std::to_string(most));
}

std::string text(const json::value& row, const char* column) {
    const json::value& value = cell(row, column);
    if (value.is_string()) return std::string(value.get_string());
    throw std::runtime_error(placeOf(row) + ": " + column +
                             " must be a text; one of digits stands in quotes");
}

bool isDay(int year, int month, int day) {
    return (std::chrono::year(year) / month / day).ok();
}

std::int64_t unixTime(int year, int month, int day) {
    using namespace std::chrono;
    // Callers check isDay() first: 2024-02-30 would quietly become the first of March here.
    sys_days date = std::chrono::year(year) / month / day;
    // Japan is nine hours ahead all year round, so its day begins at 15:00 UTC of the day before.
    return (date.time_since_epoch() - hours(9)) / seconds(1);
}

std::string fourDigits(int number) {
    std::string digits = std::to_string(number);
    // The smaller of the two sizes keeps the subtraction from going below zero: 7 becomes 0007,
    // and 12345 stays as it is.
    return std::string(4 - std::min<size_t>(digits.size(), 4), '0') + digits;
}

std::string iconOf(int id) {
    return "14_" + fourDigits(id / 10000) + "_" + fourDigits(id % 10000);
}

}  // namespace world

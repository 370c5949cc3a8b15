/*
 * Cuts a text into lines, has one of them dropped, spliced or doubled with a line of the seeds or
 * of the text itself, and joins them again with a newline after each.
 */
#include "Rows.h"

#include <sstream>

namespace fuzz {
namespace {

// Where one of its columns begins.
size_t aColumnOf(const std::string& row, Random& random) {
    using namespace std::string_view_literals;
    // The search runs backwards from a random place, and npos + 1 is 0, so a row without
    // separators counts as one column. The sv suffix keeps the zero byte in the set.
    return row.find_last_of("|,(\0"sv, random() % (row.size() + 1)) + 1;
}

}  // namespace

Changer asRows(const Seeds& seeds) {
    std::vector<std::string> known;
    for (const std::string& seed : seeds) known = std::move(known) + rowsOf(seed);
    return [known](const std::string& input, Random& random) {
        std::vector<std::string> rows = rowsOf(input);
        if (rows.empty() || random() % 3 == 0) return std::string();  // their letters matter, too
        auto row = rows.begin() + random() % rows.size();
        // A copy, as erase and insert move the rows about.
        const std::string other = random() % 2 ? oneOf(known, random) : oneOf(rows, random);
        switch (random() % 4) {
            case 0:
                rows.erase(row);
                break;
            case 1:
                *row = row->substr(0, aColumnOf(*row, random)) +
                       other.substr(aColumnOf(other, random));
                break;
            default:
                rows.insert(row, other);
        }
        std::string changed;
        for (const std::string& each : rows) changed += each + '\n';
        return changed;
    };
}

std::vector<std::string> rowsOf(const std::string& text) {
    std::vector<std::string> rows;
    std::istringstream rest(text);
    for (std::string row; std::getline(rest, row);) rows.push_back(row);
    return rows;
}

}  // namespace fuzz

/*
 * Reads a table of texts into rows of views without copying them, and turns written-out line
 * breaks into real ones.
 */
#include "base/formats/TextTable.h"

#include <algorithm>

#include "engine/core/Utf.h"

namespace game {

std::vector<TextRow> readTextTable(std::string_view table) {
    table = engine::withoutByteOrderMark(table);
    std::vector<TextRow> rows;
    while (!table.empty()) {
        size_t end = std::min(table.find_first_of("\r\n"), table.size());
        std::string_view line = table.substr(0, end);
        // Takes both characters as one line break; otherwise an empty row would follow each such
        // line.
        if (table.substr(end).starts_with("\r\n")) ++end;
        // The last line may have no break behind it, and end + 1 would then pass the end of the
        // table.
        table.remove_prefix(std::min(end + 1, table.size()));

        TextRow& row = rows.emplace_back();
        for (size_t comma; (comma = line.find(',')) != line.npos; line.remove_prefix(comma + 1)) {
            row.push_back(line.substr(0, comma));
        }
        row.push_back(line);
    }
    return rows;
}

std::string withLineFeeds(std::string_view text) {
    std::string result;
    for (size_t at; (at = text.find("\\n")) != text.npos; text.remove_prefix(at + 2)) {
        result.append(text.substr(0, at)) += '\n';
    }
    return result.append(text);
}

}  // namespace game

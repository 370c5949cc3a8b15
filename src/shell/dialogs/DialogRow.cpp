/*
 * Finds a dialog's row in a text table by its key and reads whole numbers from fields. A caller
 * gets the table's name for the current language from dialogTable and then awaits findDialogRow. A
 * missing table and a missing key look alike to it: both give an empty row.
 */
#include "shell/dialogs/DialogRow.h"

#include <stdexcept>

#include "assets/loading/AssetManager.h"
#include "assets/loading/AssetReader.h"
#include "base/addresses/AppDefine.h"
#include "base/formats/TextTable.h"
#include "engine/core/Digits.h"
#include "shell/text/TextManager.h"

namespace game {
namespace {

using Row = std::vector<std::string>;

Row rowOf(const TextAsset& table, const std::string& key) {
    if (!table) return {};
    for (const TextRow& row : readTextTable(*table)) {
        if (row[0] == key) return {row.begin(), row.end()};
    }
    return {};
}

}  // namespace

std::string dialogTable(const std::string& name) {
    switch (TextManager::instance().GetUseLangage()) {
        case TextManager::JAPANESE:
            return name + "_JPN";
        case TextManager::ENGLISH:
            return name + "_ENG";
    }
    // A language other than these two has no table name, so the caller gets an exception and no
    // lookup starts.
    throw std::logic_error("LoadDialogData failed. csv file not found");
}

Routine<std::vector<std::string>> findDialogRow(std::string table, std::string key) {
    const std::string path = AppDefine::getResourceURL_CsvData(table);
    // A dialog that tells of a lost line can't wait for its own words to come over it.
    const std::string inside = "App/" + table + ".csv";
    // The copy shipped inside is asked only while the usual table is still to come. If it lacks
    // the key, the code goes on to the wait below.
    if (AssetManager::isStillToCome(path) && shipsInside(inside)) {
        Row row = rowOf(co_await readAsset<TextAsset>(inside), key);
        if (!row.empty()) co_return row;
    }
    auto request = AssetManager::Asset_LoadAssetAsyncCheckInResource<TextAsset>(path);
    // The request lives in the coroutine's frame, so the reference to it holds over the wait.
    co_await until([&] { return request->isDone; });
    co_return rowOf(request->asset, key);
}

int wholeNumber(const std::string& field) {
    auto number = engine::parseWhole(field);
    if (!number) throw std::runtime_error(field + " is no whole number");
    return *number;
}

}  // namespace game

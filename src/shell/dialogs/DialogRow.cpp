#include "shell/dialogs/DialogRow.h"

#include <stdexcept>

#include "assets/loading/AssetManager.h"
#include "base/addresses/AppDefine.h"
#include "base/formats/TextTable.h"
#include "engine/core/Digits.h"
#include "shell/text/TextManager.h"

namespace game {

std::string dialogTable(const std::string& name) {
    switch (TextManager::instance().GetUseLangage()) {
        case TextManager::JAPANESE:
            return name + "_JPN";
        case TextManager::ENGLISH:
            return name + "_ENG";
    }
    throw std::logic_error("LoadDialogData failed. csv file not found");
}

Routine<std::vector<std::string>> findDialogRow(std::string table, std::string key) {
    auto request = AssetManager::Asset_LoadAssetAsyncCheckInResource<TextAsset>(
        AppDefine::getResourceURL_CsvData(table));
    co_await until([&] { return request->isDone; });
    if (request->asset) {
        for (const TextRow& row : readTextTable(*request->asset)) {
            if (row[0] == key) co_return std::vector<std::string>(row.begin(), row.end());
        }
    }
    co_return std::vector<std::string>{};
}

int wholeNumber(const std::string& field) {
    auto number = engine::parseWhole(field);
    if (!number) throw std::runtime_error(field + " is no whole number");
    return *number;
}

}  // namespace game

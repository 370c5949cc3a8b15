/*
 * Checks that the picture paths built by AppDefine lead to files in one of two asset folders. The
 * first test takes ids from columns of the master data, turns each into a path with the function
 * listed for its column and looks for the file. The second searches the source text for quoted
 * picture ids and also calls path functions with fixed arguments. Both gather what they don't find
 * in a set and look at it once at the end, so a single run names all gaps without duplicates.
 */
#include <gmock/gmock.h>

#include <filesystem>
#include <functional>
#include <regex>
#include <set>

#include "base/addresses/AppDefine.h"
#include "base/formats/TextFormat.h"
#include "engine/core/Log.h"
#include "engine/io/Files.h"
#include "server/core/Master.h"
#include "server/GameServer.h"

using game::AppDefine;

namespace {

namespace fs = std::filesystem;
namespace json = boost::json;

// What the sample world serves, and what ships inside the program.
const std::vector<std::string> kFolders = {world::GameServer::dataFolder() + "/assets/",
                                           world::GameServer::dataFolder() + "/../resources/"};

// The asset must begin with COMMON_URL, as the prefix is cut by its length without being compared.
// What is left is appended directly to folders that end in a slash, and a hit in either folder is
// enough.
bool isThere(const std::string& asset) {
    std::string path = asset.substr(AppDefine::COMMON_URL.size());
    return std::ranges::any_of(kFolders, [&](auto& folder) { return fs::exists(folder + path); });
}

// Each value below the column, however deep it lies.
void visit(const json::value& value, const std::function<void(const std::string&)>& use) {
    // Arrays are entered recursively, so [1, ["a"]] hands over "1" and then "a". Values such as
    // null, booleans and objects match no branch and are passed over silently.
    if (value.is_array()) {
        for (auto& element : value.get_array()) visit(element, use);
    } else if (value.is_string()) {
        use(std::string(value.get_string()));
    } else if (value.is_int64()) {
        use(std::to_string(value.get_int64()));
    }
}

TEST(Pictures, AreThereForAllMasterData) {
    using Path = std::string (*)(const std::string&);
    // Ties a table and a column to the function that makes a path of its ids. Path is a plain
    // function pointer, so lambdas may stand in the table as long as they capture nothing.
    struct Column {
        const char *table, *name;
        Path path;
    };
    Path item = AppDefine::getResourceURL_ITEMICON,
         background = AppDefine::GetResourceURL_Background;
    // The column holds just the middle of the id: skin "0001" becomes "10_0001_0101" before the
    // path is built.
    Path boss = [](const std::string& skin) {
        return AppDefine::GetResourceURL_VessamorStandByAssetID("10_" + skin + "_0101");
    };
    Path figure = [](const std::string& id) {
        return AppDefine::COMMON_URL + "Spine/" + id + "/pieces.png";
    };
    // A table may appear in several rows, one for each column to be checked. The names must match
    // the master data exactly, since a record without the column is skipped below.
    const Column columns[] = {
        {"agent", "icon_asset_id", AppDefine::GetResourceURL_VessamorIconByAssetID},
        {"agent", "stand_gra_asset_id", AppDefine::GetResourceURL_VessamorStandByAssetID},
        {"agent", "full_gra_asset_id", AppDefine::GetResourceURL_VessamorFullByAssetID},
        {"agent", "hensei_gra_asset_id", AppDefine::GetResourceURL_VessamorHenseiByAssetID},
        {"agent", "scenario_gra_asset_id",
         AppDefine::GetResourceURL_StorySelectTitleBackCharaGraphic},
        {"agent", "scenario_bg_gra_asset_id", background},
        {"agent", "skin_id", boss},
        {"agent", "spine_id", figure},
        {"battle_enemy", "gra_id", figure},
        {"skill", "gra_id", AppDefine::getResourceURL_SKILLICON},
        {"item", "icon_asset_id", item},
        {"shop_product", "icon_asset_id", item},
        {"equip", "icon_asset_id", AppDefine::getResourceURL_ITEMICON512},
        {"equip", "icon128_asset_id", item},
        {"area", "map_asset_id", AppDefine::getResourceURL_MAPIMAGE},
        {"map", "stage_icon_asset_id", AppDefine::getResourceURL_MAPICON},
        {"chapter", "bgimage", background},
        {"loginbonus", "bg_asset_id", background},
        {"campaigndata", "banner_file", AppDefine::GetResourceURL_RotationBanner},
        {"tutorial_spot", "page_gra_id", AppDefine::getResourceURL_SpotTutorialImage},
    };
    world::Master master(world::GameServer::dataFolder() + "/master.json");
    std::set<std::string> missing;
    for (auto& column : columns) {
        for (auto& row : master.rows(column.table)) {
            auto value = row.as_object().if_contains(column.name);
            if (!value) continue;
            visit(*value, [&](const std::string& id) {
                // An empty text counts as "no picture". Numbers reach this point already written
                // as text.
                if (!id.empty() && !isThere(column.path(id))) missing.insert(column.path(id));
            });
        }
    }
    for (auto& stage : master.rows("map")) {
        // "D4" pads the area to four digits, so area 7 becomes "0007". The at() calls throw when a
        // key or element is absent, so each row of "map" needs an area and at least one boss.
        std::string id = game::TextValue(stage.at("area_id").to_number<int>()).in("D4");
        std::string hour = engine::text(stage.at("boss").at(0).at("gra_id").to_number<int>());
        for (const char* layer : {"000", "010", "020", "030", "040"}) {
            // Layer and hour are joined as text: "010" and a gra_id of 1 ask for "0101".
            std::string path = AppDefine::GetResourceURL_BattleBackGround(id, layer + hour);
            if (!isThere(path)) missing.insert(path);
        }
    }
    EXPECT_THAT(missing, testing::IsEmpty());
}

TEST(Pictures, AreThereForAllThatTheCodeNames) {
    std::set<std::string> missing, names;
    for (auto& folder : kFolders) {
        // Stems carry neither folder nor extension, so an id counts as present wherever it lies
        // below Images. The iterator throws if one of the folders has no Images directory.
        for (auto& file : fs::recursive_directory_iterator(folder + "Images"))
            names.insert(file.path().stem());
    }
    // 12 are movements, 16 to 18 sounds
    const std::regex id("\"((?:10|13|14|2[0-8])_\\d{4}_\\d{4})\"");
    for (auto& file : fs::recursive_directory_iterator(SOURCE_DIR "/src")) {
        if (!file.is_regular_file()) continue;
        std::string text = engine::files::read(file.path()).value();
        // Group 1 is the id without its quotes. As the quotes belong to the pattern, an id inside
        // a longer literal isn't found. The iterators point into text and id, so both must outlive
        // the loop.
        for (std::sregex_iterator found(text.begin(), text.end(), id), end; found != end; ++found) {
            if (!names.contains((*found)[1])) missing.insert((*found)[1]);
        }
    }
    auto need = [&](const std::string& path) {
        if (!isThere(path)) missing.insert(path);
    };
    for (int rarity = 1; rarity <= 8; ++rarity) {
        need(AppDefine::getResourceURL_RARITYBG_Equip(rarity));
        need(AppDefine::getResourceURL_RARITYWAKU_Equip(rarity));
    }
    for (int rank = 1; rank <= 3; ++rank) {
        need(AppDefine::getResourceURL_PVP_RANK_MARKER(rank));
        need(AppDefine::getResourcePath_RaidCrown(rank));
        need(AppDefine::getResourcePath_RaidCrownBase(rank));
        need(AppDefine::getResourceURL_PVPEXCHANGESHOPICON(rank));
        need(AppDefine::getResourceURL_CHARAICON("0" + std::to_string(rank)));
    }
    // 40501 is listed by itself because it lies outside the run of small numbers; it has a picture
    // of its own, just as 4 has.
    for (int cost : {1, 2, 3, 4, 40501}) need(AppDefine::getResourceURL_RESOUCEITEMICON(cost));
    need(AppDefine::getResourceURL_RARITYBG_Agent());
    need(AppDefine::getResourceURL_RARITYBG_Item());
    need(AppDefine::getResourceURL_RARITYWAKU_Agent());
    need(AppDefine::getResourceURL_RARITYWAKU_Item());
    need(AppDefine::GetResourceURL_RaidBossBannerGraphic());
    EXPECT_THAT(missing, testing::IsEmpty());
}

}  // namespace

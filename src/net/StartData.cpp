/*
 * Gets the addresses and the master data that the game runs on. The version file comes first,
 * since it sets the address from which loadSDJSONWWW downloads. Both downloads are checked and
 * stored in a loop that ends with true once the data is taken, or with false when the player gives
 * up. loadSDJSONResource puts the built-in copy into the same pool instead, with one try and no
 * question.
 */
#include "net/StartData.h"

#include <algorithm>

#include "assets/framework/Orvanta.h"
#include "assets/loading/AssetReader.h"
#include "base/addresses/AppDefine.h"
#include "base/addresses/Arrival.h"
#include "engine/app/App.h"
#include "engine/core/Log.h"
#include "net/JsonAnswer.h"
#include "net/NetworkManager.h"
#include "net/singleRPCrequest.h"
#include "pool/core/PoolCore.h"
#include "records/master/MasterData.h"

namespace game {
namespace {

struct VersionJsonData {
    std::string name, appstore_url, googleplay_url, smartbeat, gameserverurl, sddataurl, infourl,
        helpurl, assetbandleurl, chaturl, supportmail, legalurl;
    FIELDS(name, appstore_url, googleplay_url, smartbeat, gameserverurl, sddataurl, infourl,
           helpurl, assetbandleurl, chaturl, supportmail, legalurl)
};

bool take(const VersionJsonData& version) {
    // Checked before anything is assigned, so a refused file leaves all addresses as they were.
    if (version.gameserverurl.empty()) {
        logError("the version file doesn't name the game server");
        return false;
    }
    singleRPCrequest::store_url = version.googleplay_url;
    singleRPCrequest::smartbeat = version.smartbeat;
    singleRPCrequest::url() = version.gameserverurl;
    singleRPCrequest::sddataurl = version.sddataurl;
    singleRPCrequest::infourl = version.infourl;
    singleRPCrequest::helpurl = version.helpurl;
    singleRPCrequest::supporturl = version.supportmail;
    // The word is appended directly, so a slash has to come with the file: x/ becomes x/android.
    // An empty address stays empty.
    singleRPCrequest::legalurl = version.legalurl.empty() ? "" : version.legalurl + "android";

    AppDefine::BASE_DLURL() = version.assetbandleurl;
    Orvanta::Debug_Manifest_RenewRuntimeManifest();
    AppDefine::CHAT_WEBSOCKET_URL() = version.chaturl;
    std::string& pages = AppDefine::VIEW_URL() = version.infourl;
    constexpr std::string_view kNotices = "info/";
    // pages refers to VIEW_URL itself, so infourl keeps its full text. The search resumes where
    // the last match was cut out, so repeats go as well: host/info/info/a becomes host/info/a,
    // then host/a.
    for (size_t at = 0; (at = pages.find(kNotices, at)) != pages.npos;)
        pages.erase(at, kNotices.size());
    return true;
}

// Any object can be read as master data, a notice of maintenance too. That must not empty the
// tables.
bool take(std::shared_ptr<const data::SD_root> master) {
    // Lends each table an empty row to compare with, so that the master data itself isn't touched.
    data::SD_root blank;
    auto hasRows = [&](const records::Field& table) {
        if (table.type->kind != records::Kind::List) return false;
        const records::Type& row = *table.type->element;
        if (row.kind != records::Kind::Record) return false;
        // What is no record is read as an empty one, and doesn't count.
        const void* empty = table.type->renew(table.in(&blank), 1);
        records::Elements rows = table.type->view(table.in(master.get()));
        for (size_t i = 0; i < rows.count; ++i) {
            // One row that differs from the empty one is enough, in whichever table: two empty
            // rows and a filled one pass at the third.
            if (!records::equal(row, rows.at(i, row), empty)) return true;
        }
        return false;
    };
    if (std::ranges::none_of(records::recordType<data::SD_root>().fields(), hasRows)) {
        logError("the master data has no rows");
        return false;
    }
    poolOf<PoolCore>().SetSDPool(std::move(master));
    return true;
}

// Reads a JSON file into a record; null if that fails.
template <class Record>
Routine<std::shared_ptr<Record>> download(std::string url, double seconds, Patience patience) {
    HttpRequest request;
    request.url = url;
    request.sizeLimit = kLongestInMemory;
    auto exchange = App::get().http.send(std::move(request));
    bool isThere = co_await arrival(exchange, seconds, patience);
    // The exchange is looked into once it has arrived; a timeout gets a text of its own. Any text
    // in problem keeps the body from being parsed.
    std::string problem = isThere ? failureOf(*exchange) : "no answer in time";
    auto record = std::make_shared<Record>();
    if (problem.empty() && parseAnswer(exchange->body(), *record, &problem)) co_return record;
    logError(url, " can't be had: ", problem);
    co_return nullptr;
}

}  // namespace

Routine<bool> loadVersionJSONWWW() {
    bool isWanted = true;
    while (isWanted) {
        auto version =
            co_await download<VersionJsonData>(singleRPCrequest::versionurl, 10, Patience::InAll);
        if (version && take(*version)) co_return true;
        // A file that came but was refused by take leads here too. True can come without a dialog
        // while the time for trying again lasts, so the loop may go round several times between
        // two questions.
        isWanted =
            co_await NetworkManager::Instance().wantsDownloadAgain("version.json Load Failed");
    }
    co_return false;
}

Routine<bool> loadSDJSONWWW() {
    bool isWanted = true;
    while (isWanted) {
        // The address is read anew on each try.
        auto master = co_await download<data::SD_root>(singleRPCrequest::sddataurl, 30,
                                                       Patience::WhileSilent);
        if (master && take(master)) co_return true;
        isWanted = co_await NetworkManager::Instance().wantsDownloadAgain("");
    }
    co_return false;
}

Routine<bool> loadSDJSONResource() {
    TextAsset text = co_await readAsset<TextAsset>("Datas/all.json.decompression");
    if (!text) co_return false;
    auto master = std::make_shared<data::SD_root>();
    std::string problem;
    // The built-in data has to pass the same check for rows as a download before it reaches the
    // pool.
    if (parseAnswer(*text, *master, &problem)) co_return take(master);
    logError("the built-in master data can't be read: ", problem);
    co_return false;
}

}  // namespace game

/*
 * Draws at random what the server is to refuse, and later decides whether a log line may be put
 * down to it. Both makers fill in the trouble and the method or pattern it applies to; for bundles
 * they add how the names begin, which explains() holds against the line. Each draw moves the
 * generator on, so another draw changes all that a seed meets afterwards.
 */
#include "play/soak/Outage.h"

#include <algorithm>
#include <iterator>
#include <map>
#include <vector>

#include "assets/framework/Orvanta.h"
#include "engine/io/Files.h"
#include "server/GameServer.h"

namespace world {
namespace {

using namespace engine;

constexpr const char *kCallTroubles[] = {"page", "maintenance", "never", "lost"},
                     *kDownloadTroubles[] = {"page", "never", "damaged"};
constexpr const char* kNewestList = "latest_main_assetbundle_list";

// What the game asks for by itself, and where that matters.
const std::pair<const char*, std::optional<Haunt>> kOwnCalls[] = {
    {"battle/start", {}},
    {"battle/end", {}},
    {"battle/stage_list", {}},
    {"battle/pass", {}},
    {"misc/chat_now", {{"ScreenChat", {"buttons5"}, {}, {"sendui"}}}},
    {"agent/level_update", {{"ScreenJinei", {"buttons2"}, {}}}},
    {"shop/in_app_purchase", {{"ScreenShop", {"Btn_Shop"}, {}, {"ScreenShop", "Charge"}}}}};

// Without these nobody plays.
bool isVital(const std::string& asked) {
    return asked.starts_with('/') || asked.starts_with("city/") || asked == "home/info";
}

// Must return a reference into the list, as ofAnything keeps the address of a haunt in the static
// table. An empty list would divide by zero.
const auto& oneOf(const auto& list, std::mt19937& random) {
    return *std::next(std::begin(list), static_cast<std::ptrdiff_t>(random() % std::size(list)));
}

}  // namespace

Outage Outage::ofBundles(std::mt19937& random) {
    std::map<std::string, std::vector<std::string>> kinds;
    for (const std::string& name : files::list(GameServer::dataFolder() + "/downloads")) {
        // Without an underscore, npos + 1 wraps to 0; "girl_12" gives 5 and so the kind "girl_".
        size_t kind = name.find('_') + 1;  // "girl_"; others stand alone
        if (!name.ends_with(".json")) kinds[kind > 0 ? name.substr(0, kind) : name].push_back(name);
    }
    const auto& [kind, names] = oneOf(kinds, random);
    std::string trouble = oneOf(kDownloadTroubles, random);
    if (random() % 4 == 0) return {trouble, "*/all_asset/*", ""};
    std::string out = random() % 2 == 0 ? kind : oneOf(names, random);
    return {trouble, "*/" + out + "*", out};
}

Outage Outage::ofAnything(std::mt19937& random, const std::set<std::string>& asked) {
    std::vector<std::string> calls;
    std::ranges::remove_copy_if(asked, std::back_inserter(calls), isVital);
    // Of eight lots, two go to bundles, one to their list, one to an earlier call and four to the
    // game's own calls, which also step in where lot 2 or 3 can't be used.
    const size_t lot = random() % 8;
    if (lot < 2) return ofBundles(random);
    // Who has none yet can't play without it.
    if (lot == 2 && game::Orvanta::AssetBundle_IsAssetBundleFeatureReady())
        return {random() % 2 ? "page" : "never", text("*/", kNewestList, "*"), kNewestList, true};
    std::string trouble = oneOf(kCallTroubles, random);
    if (lot == 3 && !calls.empty()) return {trouble, oneOf(calls, random)};
    const auto& [call, haunt] = oneOf(kOwnCalls, random);
    return {trouble, call, {}, false, haunt ? &*haunt : nullptr};
}

bool Outage::explains(const std::string& line) const {
    if (!bundles) return false;
    if (trouble == "never") return true;  // the first of a download speak for the rest
    const size_t end = line.find(" can't be had");
    // Other lines, about figures and stories, don't say where these are.
    if (end == line.npos || line.find(*bundles) != line.npos) return true;
    // The line names an asset, so its bundle is looked up: while "girl_" is out, an asset in
    // "girl_12" is explained.
    const game::AssetBundleLoader& loader = game::Orvanta::get().loader();
    return loader.GetContainedAssetBundleName(line.substr(0, end)).starts_with(*bundles);
}

}  // namespace world

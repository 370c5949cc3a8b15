// What the asset server sends: lists, and the bundles themselves.
#include "assets/lists/AssetBundleListStorage.h"
#include "engine/io/Archive.h"
#include "engine/io/Files.h"
#include "engine/io/Zip.h"
#include "Json.h"

#include <fstream>

using namespace engine;
using namespace game;

namespace fuzz {
namespace {

void readList(const std::string& json) {
    AssetBundleList list, again;
    if (!parseJson(json, list)) return;
    require(parseJson(writeJson(list), again) && again == list, "a stored list reads the same");
    AssetBundleListStorage storage([](const std::string&) { return "http://localhost/"; });
    storage.Update(list);
    storage.Update(again);
    std::vector<std::string> names = storage.WholeBundleNames();
    storage.AssetBundleWeightFromBundleNames(names);
    for (const std::string& name : names) {
        storage.GetAssetBundleUrl(name);
        storage.AssetBundleInfoFromBundleName(name);
    }
}

void readBundle(const std::string& bytes) {
    std::string path = scratch() + "/bundle";
    std::ofstream(path, std::ios::binary) << bytes;  // files::write would wait for the disk
    auto archive = Archive::open(path);
    if (!archive) return;
    for (const std::string& entry : archive->list()) archive->read(entry);
}

const Target lists{"lists", Target::Json, readList,
                   [] { return Seeds{shortened(built("world/downloads/all_asset.json"), 3)}; }};

const Target bundles{"bundles", Target::Bytes, readBundle, [] {
                         return Seeds{built("world/downloads/sound_lists"),
                                      zipOf({{"a/b/c.txt", "text"}, {"a/d", ""}, {"e/", ""}})};
                     }};

}  // namespace
}  // namespace fuzz

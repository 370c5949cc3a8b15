// What the asset server sends: lists, the bundles, and their pictures and sounds.
#include "assets/lists/AssetBundleListStorage.h"
#include "engine/audio/Mixer.h"
#include "engine/gfx/Bitmap.h"
#include "engine/io/Archive.h"
#include "engine/io/Files.h"
#include "engine/io/Zip.h"
#include "Json.h"

#include <fstream>

using namespace engine;
using namespace game;

namespace fuzz {
namespace {

// Text that doesn't parse is simply left. A list that does must survive being written and read
// again, and the storage is then asked for each bundle it names.
void readList(const std::string& json) {
    AssetBundleList list, again;
    if (!parseJson(json, list)) return;
    require(parseJson(writeJson(list), again) && again == list, "a stored list reads the same");
    AssetBundleListStorage storage([](const std::string&) { return "http://localhost/"; });
    storage.Update(list);
    // The same content once more, so the storage also updates over a list it already holds.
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
    // The stream is a temporary: it closes at the end of this statement, so the bytes are in the
    // file before it is opened as an archive.
    std::ofstream(path, std::ios::binary) << bytes;  // files::write would wait for the disk
    auto archive = Archive::open(path);
    if (!archive) return;
    for (const std::string& entry : archive->list()) archive->read(entry);
}

// The same bytes are tried as a picture and as a sound; being refused as either is a normal
// outcome.
void readMedia(const std::string& bytes) {
    std::string error;
    decodePicture(bytes, error);
    auto voice = std::make_shared<Voice>();
    voice->clip = decodeSound(bytes, error);
    if (!voice->clip) return;
    require(voice->clip->length() > 0, "a sound has a length");
    // The input's own length decides, so odd sizes loop and even ones don't, and a given input
    // behaves the same each time.
    voice->loops = bytes.size() % 2;
    Mixer mixer;
    mixer.add(voice);
    std::vector<float> block(512);
    // The second block goes on where the first stopped, which takes a short sound past its end.
    for (int i = 0; i < 2; ++i) mixer.mix(block);
}

const Target media{"media", nullptr, readMedia, [] {
                       return filesIn(FUZZ_DIR "/seeds/media") +
                              Seeds{built("resources/icons/dots.png"),
                                    built("world/assets/SoundData/16_0020_0105.wav")};
                   }};

const Target lists{"lists", asJson, readList,
                   [] { return Seeds{shortened(built("world/downloads/all_asset.json"), 3)}; }};

const Target bundles{"bundles", nullptr, readBundle, [] {
                         // The small archive has a nested file, an empty one and a folder entry.
                         return Seeds{built("world/downloads/sound_lists"),
                                      zipOf({{"a/b/c.txt", "text"}, {"a/d", ""}, {"e/", ""}})};
                     }};

}  // namespace
}  // namespace fuzz

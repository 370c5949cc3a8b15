// Packs what the game downloads: `pack_bundles LINES SRC BUILD` reads which file goes where, and
// makes world/downloads of the build folder from its world/assets, the scenarios, the layouts in
// SRC and what else ships inside the program. What hasn't changed stays as it is.
#include <algorithm>
#include <boost/json/parse.hpp>
#include <boost/json/serialize.hpp>
#include <cstdio>
#include <filesystem>
#include <map>
#include <pugixml.hpp>
#include <regex>
#include <set>
#include <stdexcept>

#include "bundles/Zip.h"
#include "engine/io/Digest.h"
#include "engine/io/Files.h"

namespace fs = std::filesystem;
namespace json = boost::json;
using engine::files::read;

namespace {

constexpr const char* kRoot = "Assets/ToAssetBandle/ConvertResources/";

// What one download will hold, collected by take() and written by pack(). Both containers are
// sorted, so the same input lists its assets and needs in the same order in each run.
struct Bundle {
    std::map<std::string, fs::path> files;  // by their paths in the game
    std::set<std::string> needs;
};

// One rule of the list: files whose whole path matches the expression go to the bundle called
// name. Both name and needs may refer to groups of the match.
struct Line {
    explicit Line(const pugi::xml_node& node)
        : name(node.attribute("name").value()),
          needs(node.attribute("needs").value()),
          folder(node.attribute("to").value()),
          isForLayouts(node.attribute("layouts")),
          fits(node.attribute(isForLayouts ? "layouts" : "files").value()) {}
    std::string name, needs, folder;
    // It must stay declared before fits, whose initializer asks it which attribute holds the
    // expression.
    bool isForLayouts;
    std::regex fits;
};

class Packer {
public:
    // The path of the list is made from mBuild, as build has been moved away by then, so mBuild
    // must be declared before mList.
    Packer(const char* lines, std::string build)
        : mBuild(std::move(build)), mList(mBuild + "/world/downloads/all_asset.json") {
        pugi::xml_document document;
        auto read = document.load_file(lines);
        if (!read) throw std::runtime_error(std::string(lines) + ": " + read.description());
        mVersion = document.child("Bundles").attribute("version").value();
        // The order of the lines matters, because take() stops at the first that fits.
        for (auto node : document.child("Bundles").children("Bundle")) mLines.emplace_back(node);
    }

    void gather(const fs::path& sources) {
        gather(mBuild + "/world/assets", "");
        for (std::string folder : {"Texts/", "xml/", "Animation/"}) {
            gather(mBuild + "/resources/App/" + folder, folder);
        }
        gather(sources / "../world/scenarios", "Adventure/Scenario/");
        for (const auto& file : fs::recursive_directory_iterator(sources)) {
            if (file.path().extension() != ".xml") continue;
            // A layout is matched by its path without the extension: menu/top.xml is looked up as
            // menu/top.
            std::string path = file.path().lexically_relative(sources).replace_extension();
            if (!path.starts_with("devtools/")) take(path, file.path(), true);
        }
    }

    void pack() {
        json::array old, now;
        // Without an earlier list there are no records to reuse, and every bundle is packed.
        if (auto text = read(mList)) old = json::parse(*text).at("assetBundles").as_array();
        for (const auto& [name, bundle] : mBundles) now.push_back(pack(name, bundle, old));
        json::object whole{{"identity", "all_asset"},
                           {"target", "Android"},
                           {"version", mVersion},
                           {"assetBundles", std::move(now)}};
        // The list is written last, after all bundles. If one of them throws, the earlier list
        // stays, and isFresh() can tell by its time which bundles are newer.
        if (!engine::files::write(mList, json::serialize(whole))) {
            throw std::runtime_error("the list can't be written");
        }
    }

private:
    void gather(const fs::path& folder, const std::string& to) {
        // A folder that isn't there adds nothing and is no error.
        if (!fs::exists(folder)) return;
        for (const auto& file : fs::recursive_directory_iterator(folder)) {
            if (!file.is_regular_file() || file.path().extension() == ".md") continue;
            take(to + file.path().lexically_relative(folder).string(), file.path(), false);
        }
    }

    void take(const std::string& path, const fs::path& file, bool isLayout) {
        // A file goes into one bundle at most, the one of the first line that fits. A file that
        // fits none is left out silently.
        for (const Line& line : mLines) {
            std::smatch match;
            if (line.isForLayouts != isLayout || !std::regex_match(path, match, line.fits))
                continue;
            // The groups of the match fill in the name: the expression "girls/(.*)_.*" and the
            // name "girl_$1" send girls/7_a.png to girl_7. The bundle is created by its first
            // file.
            Bundle& bundle = mBundles[match.format(line.name)];
            std::string asset = isLayout ? file.stem().string() + ".prefab" : path;
            // Layouts lose their folders here, so menu/top.xml becomes top.prefab. Within a
            // bundle, a second file with the same resulting path replaces the first.
            bundle.files[kRoot + line.folder + asset] = file;
            if (!line.needs.empty()) bundle.needs.insert(match.format(line.needs));
            return;
        }
    }

    // Returns the bundle's record for the list, either the old one unchanged or a new one after
    // writing the archive.
    json::object pack(const std::string& name, const Bundle& bundle, const json::array& old) const {
        std::string path = mBuild + "/world/downloads/" + name;
        json::array assets, needs;
        for (const auto& [asset, file] : bundle.files) assets.emplace_back(asset);
        for (const std::string& needed : bundle.needs) {
            // A need that no file has gone into doesn't exist as a bundle, so it is dropped. That
            // can be known only once everything is gathered.
            if (mBundles.contains(needed)) needs.emplace_back(needed);
        }
        // The names are compared as well as the times, because a file that was removed leaves no
        // newer time behind. A reused record keeps its sums, so they needn't be computed again.
        for (const json::value& record : old) {
            if (record.at("bundleName").as_string() == name &&
                record.at("assetNames").as_array() == assets &&
                record.at("dependsBundleNames").as_array() == needs && isFresh(path, bundle)) {
                return record.as_object();
            }
        }
        world::Zip zip;
        for (const auto& [asset, file] : bundle.files) {
            static const std::set<std::string> kPacked = {".xml", ".txt", ".csv", ".html"};
            // Text is deflated; files with other extensions are stored as they are.
            zip.add(asset, read(file).value(), kPacked.contains(file.extension()));
        }
        if (!engine::files::write(path, zip.finish()))
            throw std::runtime_error("it can't be written");
        // The sums and the size are taken from the written file, so this has to follow the write.
        return {{"bundleName", name},
                {"assetNames", std::move(assets)},
                {"dependsBundleNames", std::move(needs)},
                {"crc", engine::crc32OfFile(path).value()},
                {"hash", engine::md5OfFile(path).value()},
                {"size", engine::files::size(path).value()}};
    }

    // One that is newer than the list was packed by a run that has failed before it wrote its sums.
    bool isFresh(const fs::path& path, const Bundle& bundle) const {
        // The list exists whenever this is asked, since the question comes up only for a record
        // that was read from it.
        return fs::exists(path) && fs::last_write_time(path) <= fs::last_write_time(mList) &&
               std::ranges::all_of(bundle.files, [&](const auto& entry) {
                   // A single source newer than the archive is enough to pack it again; equal
                   // times count as fresh.
                   return fs::last_write_time(entry.second) <= fs::last_write_time(path);
               });
    }

    std::string mBuild, mList, mVersion;
    std::vector<Line> mLines;
    std::map<std::string, Bundle> mBundles;
};

}  // namespace

int main(int argc, char** argv) try {
    if (argc != 4) {
        std::fprintf(stderr, "usage: pack_bundles LINES SRC BUILD\n");
        return 2;
    }
    Packer packer(argv[1], argv[3]);
    // Everything must be gathered before packing, as pack() looks up needs among all the bundles.
    packer.gather(argv[2]);
    packer.pack();
} catch (const std::exception& error) {
    std::fprintf(stderr, "pack_bundles: %s\n", error.what());
    return 1;
}

#include "assets/lists/AssetBundleList.h"

#include <sstream>

namespace game {

PreloadList PreloadList::of(std::string name, const std::vector<AssetBundleList>& lists) {
    PreloadList made{std::move(name), {}};
    for (const AssetBundleList& list : lists) {
        for (const AssetBundleInfo& bundle : list.assetBundles) {
            made.bundleNames.push_back(bundle.bundleName);
        }
    }
    return made;
}

PreloadList PreloadList::ofText(std::string name, const std::string& text) {
    PreloadList made{std::move(name), {}};
    std::istringstream lines(text);
    for (std::string line; std::getline(lines, line);) {
        std::erase(line, '\r');
        made.bundleNames.push_back(line);
    }
    return made;
}

}  // namespace game

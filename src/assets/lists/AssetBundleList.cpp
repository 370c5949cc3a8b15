/*
 * Makes preload lists, from all the bundles of some lists or from a text with one name a line.
 */
#include "assets/lists/AssetBundleList.h"

#include "assets/framework/Pieces.h"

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
    PreloadList made{std::move(name), piecesOf(text, '\n')};
    // Windows line ends leave a "\r" behind: "a\r\nb" must give "a" and "b".
    for (std::string& line : made.bundleNames) std::erase(line, '\r');
    return made;
}

}  // namespace game

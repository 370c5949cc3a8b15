#pragma once

#include <map>
#include <string>
#include <vector>

#include "base/SingletonComponent.h"

namespace game {

// The files that bundles are made of.
struct ResourcesAssets {
    std::vector<std::string> filelist;
    std::map<std::string, std::string> filepath;  // by their keys
};

// For developers: looks through the folder that bundles are made of.
class ResourcesManager : public SingletonComponent<ResourcesManager> {
public:
    // Throws, and leaves none, if the folder isn't there.
    void UpdateAssets(const std::string& folder = "Assets/ToAssetBandle/Resources/");
    ResourcesAssets resourcesassets;
};

}  // namespace game

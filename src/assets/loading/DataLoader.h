#pragma once

#include <map>
#include <string>

#include "assets/loading/AssetManager.h"

namespace game {

// Loads one asset for a routine that waits for it, and keeps the characters' skeletons.
class DataLoader {
public:
    template <class T>
    static Routine<T> AssetDataLoadAsync(std::string path) {
        auto request = AssetManager::Asset_LoadAssetAsync<T>(path);
        co_await until([&] { return request->isDone; });
        co_return request->asset;
    }

    // A character's skeleton, as text: from its path the first time, and then the same again, even
    // if that was nothing.
    static Routine<TextAsset> Load(std::string path, std::string agentId);

private:
    static inline std::map<std::string, TextAsset> cacheData;
};

}  // namespace game

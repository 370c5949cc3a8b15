#pragma once

#include <string>

#include "assets/loading/AssetManager.h"

namespace game {

// Loads one asset for a routine that waits for it, and keeps the characters' skeletons.
class DataLoader {
public:
    template <class T>
    static Routine<T> AssetDataLoadAsync(std::string path) {
        auto request = AssetManager::Asset_LoadAssetAsync<T>(path);
        while (!request->isDone) co_await frames(1);  // so that it may be stepped by hand
        co_return request->asset;
    }

    // A character's skeleton: from its path the first time, and then the same again, even if that
    // was nothing; but one that couldn't be downloaded may still come.
    static Routine<FigureDataPtr> Load(std::string path, std::string agentId);
    static Routine<FigureDataPtr> LoadSkeletonData(std::string path);  // anew, and not kept

    static void Add(const std::string& key, FigureDataPtr value);  // what is kept already stays
    static void Clear();
    static void RemoveAtFirst();  // the oldest
};

}  // namespace game

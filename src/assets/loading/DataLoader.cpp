/*
 * Gives a character's skeleton from a list that lives as long as the engine, or loads it through
 * the AssetManager and puts it there. The list is in order of arrival, so the front entry is the
 * one that has been kept longest.
 */
#include "assets/loading/DataLoader.h"

#include <algorithm>
#include <vector>

#include "engine/core/Engine.h"

namespace game {
namespace {

// The skeletons that are kept, oldest first. Their pictures must not outlive the engine.
struct Skeletons : System {
    struct Kept {
        std::string key;
        FigureDataPtr data;
    };
    std::vector<Kept> cacheData;

    static Skeletons& get() {
        auto* skeletons = Engine::get().find<Skeletons>();
        return skeletons ? *skeletons : Engine::get().add<Skeletons>();
    }
    const Kept* find(const std::string& key) const {
        auto found = std::ranges::find(cacheData, key, &Kept::key);
        return found == cacheData.end() ? nullptr : &*found;
    }
};

}  // namespace

Routine<FigureDataPtr> DataLoader::Load(std::string path, std::string agentId) {
    // The key is agentId alone: once it is kept, the path no longer matters. A kept null is
    // returned like a skeleton.
    if (const auto* kept = Skeletons::get().find(agentId)) co_return kept->data;
    FigureDataPtr skeleton = co_await LoadSkeletonData(path);
    // Null is kept too, unless the bundle is being left alone; then the next call tries again.
    if (skeleton || !AssetManager::isLeftAlone(path)) Add(agentId, skeleton);
    co_return skeleton;
}

Routine<FigureDataPtr> DataLoader::LoadSkeletonData(std::string path) {
    return AssetDataLoadAsync<FigureDataPtr>(std::move(path));
}

void DataLoader::Add(const std::string& key, FigureDataPtr value) {
    Skeletons& skeletons = Skeletons::get();
    // Looks again, since another Load for the same key may have finished while this one waited.
    // Adding at the end keeps the order that RemoveAtFirst relies on.
    if (!skeletons.find(key)) skeletons.cacheData.push_back({key, std::move(value)});
}

void DataLoader::Clear() {
    Skeletons::get().cacheData.clear();
}

void DataLoader::RemoveAtFirst() {
    auto& kept = Skeletons::get().cacheData;
    if (!kept.empty()) kept.erase(kept.begin());
}

}  // namespace game

#include "assets/loading/DataLoader.h"

namespace game {

Routine<TextAsset> DataLoader::Load(std::string path, std::string agentId) {
    auto kept = cacheData.find(agentId);
    if (kept != cacheData.end()) co_return kept->second;
    TextAsset skeleton = co_await AssetDataLoadAsync<TextAsset>(std::move(path));
    cacheData.try_emplace(agentId, skeleton);
    co_return skeleton;
}

}  // namespace game

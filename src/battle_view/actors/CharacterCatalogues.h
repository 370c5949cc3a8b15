#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "base/Game.h"
#include "engine/figure/FigureData.h"
#include "engine/ui/Image.h"

namespace game {

// The pictures that the skill cut-in shows of the characters.
struct CharacterScriptableObject {
    struct CharacterInfo {
        std::string CharacterName;
        int CharacterId = 0;
        Ref<Image> CharacterImage;
        SpritePtr CharacterSkillImage;
    };
    std::vector<CharacterInfo> characterInfos;

    // By its place in the list, whatever its CharacterId; null outside of it.
    SpritePtr GetCharacterSkillImage(int characterId) const {
        if (characterId < 0 || characterId >= std::ssize(characterInfos)) return nullptr;
        return characterInfos[characterId].CharacterSkillImage;
    }
};

// Skeletons by character id.
struct CharacterSkeletonDataAsset {
    std::vector<FigureDataPtr> characterDataAssets;

    FigureDataPtr GetSkeletonDataAsset(int characterId) const {
        if (characterId < 0 || characterId >= std::ssize(characterDataAssets)) return nullptr;
        return characterDataAssets[characterId];
    }
    std::vector<FigureDataPtr> GetDatas() const {
        std::vector<FigureDataPtr> datas = characterDataAssets;
        std::erase(datas, nullptr);
        return datas;
    }
};

}  // namespace game

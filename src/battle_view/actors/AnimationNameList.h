#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "battle/skills/SkillConfigration.h"

namespace game {

// The motions that every character has, by their keys and by the states that they show.
class ANIMATIONNAME_LIST {
public:
    static constexpr const char* kIdle = "12_0000_0010";
    static constexpr int kWinKey = 13, kLoseKey = 14, kUniqueSkillKey = 15;

    // One name, or two where a loop follows; none for a key that there isn't.
    static std::vector<std::string> GetAnimName(int key, int characterId = 0);
    // By first names only; 0 for any other.
    static int GetAnimKey(std::string_view value);
    static std::string CreateUniqueSkillAnimationName(int characterId);
    static bool IsUniqueSkillAnimation(int characterId, std::string_view animationName);
    // Empty for what is no state to be in.
    static std::string GetAnimNameforState(SkillConfigration::StateType type, bool isEnemy);
};

}  // namespace game

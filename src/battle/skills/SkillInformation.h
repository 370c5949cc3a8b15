#pragma once

#include <string>

namespace game {

// What the codes of skills are called, for those who make them. Empty for a code without a name.
class SkillInformation {
public:
    static std::string GetSkillHandle(int key);
    static std::string GetSkillState(int key);
    static std::string GetSkillTarget(int key);
    static std::string GetSkillBuff(int key);
};

}  // namespace game

/*
 * Maps motion keys, characters and states to the names of motions. Keys and names are looked up in
 * one shared table, whose entry for the unique skill is rewritten on request; the names for states
 * are fixed in a switch and don't touch the table.
 */
#include "battle_view/actors/AnimationNameList.h"

#include <cstdio>
#include <map>

#include "engine/core/Log.h"

namespace game {
namespace {

// That of the unique skill is whoever's was asked for last.
std::map<int, std::vector<std::string>> characterMotion{
    {1, {"12_0000_0010"}},
    {2, {"12_0000_0020"}},
    {3, {"12_0000_0030"}},
    {4, {"12_0000_0040"}},
    {5, {"12_0000_0050"}},
    {6, {"12_0000_0060"}},
    {7, {"12_0000_0070"}},
    {8, {"12_0000_0080"}},
    {9, {"12_0000_0091", "12_0000_0092"}},
    {10, {"12_0000_0101", "12_0000_0102"}},
    {11, {"12_0000_0110"}},
    {12, {"12_0000_0120"}},
    {13, {"12_0000_0131", "12_0000_0132"}},
    {14, {"12_0000_0141", "12_0000_0142"}},
    {15, {"12_"}},
    {16, {"12_0000_0150"}},
    {17, {"12_0000_0160"}},
};

// Pads the number to at least four digits: 12 gives 12_0012_0010. The buffer has room for any int.
std::string ownMotionOf(int number) {
    char name[32];
    std::snprintf(name, sizeof name, "12_%04d_0010", number);
    return name;
}

}  // namespace

std::vector<std::string> ANIMATIONNAME_LIST::GetAnimName(int key, int characterId) {
    auto found = characterMotion.find(key);
    if (found == characterMotion.end()) {
        engine::logWarning("there is no motion of the key ", key);
        return {};
    }
    // This changes the shared table, so GetAnimKey afterwards finds the unique key only by this
    // character's name. The caller gets a copy, which later requests leave as it is.
    if (key == kUniqueSkillKey) found->second = {ownMotionOf(characterId)};
    return found->second;
}

int ANIMATIONNAME_LIST::GetAnimKey(std::string_view value) {
    for (const auto& [key, names] : characterMotion) {
        // For key 9 the name ending in 0091 is found, but its second, 0092, gives 0. front() needs
        // every list in the table to have a name.
        if (names.front() == value) return key;
    }
    return 0;
}

std::string ANIMATIONNAME_LIST::CreateUniqueSkillAnimationName(int characterId) {
    // Ids above 10000 share the motion of the id without that offset: 10012 and 12 both give
    // 12_0012_0010. 10000 itself is left as it is.
    return ownMotionOf(characterId > 10000 ? characterId - 10000 : characterId);
}

bool ANIMATIONNAME_LIST::IsUniqueSkillAnimation(int characterId, std::string_view animationName) {
    return animationName == CreateUniqueSkillAnimationName(characterId);
}

std::string ANIMATIONNAME_LIST::GetAnimNameforState(SkillConfigration::StateType type,
                                                    bool isEnemy) {
    using enum SkillConfigration::StateType;
    switch (type) {
        case Sleep:
        case Negative:
        case ParameterDown:
        case SkillInvocationDown:
        case UnLuckyGirl:
            // The second name of key 9, so a state goes straight to it without the first. The
            // names for Positive and ParameterUp are likewise the second of their keys.
            return "12_0000_0092";
        case Cold:
        case PokerFace:
        case Charm:
            return kIdle;
        case Positive:
            return isEnemy ? kIdle : "12_0000_0102";
        case ParameterUp:
            return "12_0000_0132";
        case SkillInvocationUp:
        case LuckyGirl:
            return isEnemy ? kIdle : "12_0000_0020";
        // Reached by None, by the two removal codes and by numbers without an enumerator.
        default:
            return "";
    }
}

}  // namespace game

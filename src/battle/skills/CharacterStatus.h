/*
 * Holds what is known of one character in a battle, filled from a single agent of the reply.
 * ParameterSetting hands that agent to both the common and the battle part, and the getters lend
 * them out as read-only references.
 */
#pragma once

#include <string>

#include "battle/replay/BattleCommon.h"

namespace game {

namespace CommonEnum {

enum class TYPE { Common = 1, Battle = 2, C = 4 };
constexpr int UNIT_ELEMENT_TYPE_COUNT = BattleCommon::MAX_ELEMENT_COUNT;

}  // namespace CommonEnum

// Who a character on the field is, and how she looks.
struct CommonStatus {
    int32_t characterId = 0;
    std::string agentId, skeleton_id, skin_id, name;
    int32_t level = 0, currentExperiencePoints = 0, currentAwawenLevel = 0, elementType = 0;

    // Experience points and elementType aren't set here and keep their earlier values, 0 at first.
    void Initialize(const data::result_team_agents& agent) {
        characterId = agent.chara_id;
        agentId = agent.agent_id;
        skeleton_id = agent.spine_id;
        skin_id = agent.skin_id;
        name = agent.name;
        level = agent.level;
        currentAwawenLevel = agent.awake_level;
    }
};

class CharacterStatus {
public:
    const CommonStatus& GetCommonStatus() const { return commonStatus; }
    const BaseBattleStatus& GetBattleStatus() const { return battleStatus; }
    // Fills both parts from the same agent, so they can't describe different characters.
    void ParameterSetting(const data::result_team_agents& agent) {
        commonStatus.Initialize(agent);
        battleStatus.Initialize(agent);
    }

private:
    CommonStatus commonStatus;
    BaseBattleStatus battleStatus;
};

}  // namespace game

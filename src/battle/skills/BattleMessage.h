#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/formats/TextFormat.h"
#include "battle/skills/SkillConfigration.h"

namespace game {

class CharacterUnit;
class ResponceLog;

// A new entry of the live's log, with mark-up. Nobody keeps it but who listens.
struct BattleMessageEvent {
    std::string message;
};

// The one writer of that log. It is silent during the tutorial.
class BattleMessage {
public:
    // clang-format off
    enum class MESSAGETYPE {
        QuestStart, EnemyDiscovery, SkillInvocation, Clitical, NormalPerformance, VSPerformancePower,
        Damege, Skill, BattleEnd, RewqrdFacility, TraficPersonInvocation, NextBattle, PassiveSkill,
        GetHuman, ClearBattle, ResultExp, ResultGold, RewardItem, NonDrop, DetailSkillEffect,
        AutoSell,
    };
    // clang-format on

    // The words are shown as they are, whatever tags a player has put into her name.
    static void BattleLogMessage(MESSAGETYPE messageType,
                                 const std::vector<TextValue>& messages = {});
    // A format of the caller's own; a long result is cut into lines.
    static void BattleLogMessage(std::string_view originalMessage,
                                 const std::vector<TextValue>& messages = {});
    static std::string GetCombineText(std::string_view mainText,
                                      const std::vector<TextValue>& args) {
        return formatText(mainText, args);
    }
    static void UpdateBattleMessage(std::string msg);

    static void BattleRewardItem(const ResponceLog& battleLog);
    // What a skill has done to one target: to `characterUnit`, or to the gauge of whose team she is
    // the centre.
    static void BattleSkillLogMessage(const SkillConfigration& configration,
                                      const data::result_process_skill& skillData,
                                      const CharacterUnit* characterUnit, int32_t gaugeChange);
    static std::string GetChangeStateParameter(SkillConfigration::SkillState state);
};

}  // namespace game

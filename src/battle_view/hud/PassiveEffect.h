#pragma once

#include <string>
#include <vector>

#include "battle/replay/BattleCommon.h"
#include "engine/layout/Template.h"
#include "shell/animation/AEPlayer.h"

namespace game {

// A row that pops up with the name of a passive skill.
class PassiveSkillComponent : public Component {
public:
    void SetText(const std::string& name);
    void PlayAnimation(const std::string& /*clip*/ = {});  // it has only one
};

// One team's column of these, a row for each dancer.
class PassiveEffect : public Component {
public:
    static constexpr int Y_SPACE = 2;  // pixels between two rows

    BattleCommon::Type Type = BattleCommon::Type::Player;
    TemplatePtr baseObject;  // a row; none: the battle's "PassiveSkill"

    Routine<> CreateObject();
    void PassiveSetup();
    // Both do nothing for a row that isn't there.
    void SetPassiveName(int position, const std::string& name);
    void PlayAnimation(int position, BattleCommon::Type);
    void Onfinish() {}

private:
    PassiveSkillComponent* row(int position) const;

    float imageHeight = 0;  // from row to row
    std::vector<PassiveSkillComponent*> passiveSkillComponent;
};

}  // namespace game

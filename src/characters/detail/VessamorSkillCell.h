#pragma once

#include "base/Game.h"
#include "engine/layout/Template.h"
#include "engine/ui/Label.h"

namespace game {
namespace data {
struct SD_Skill;
struct SD_Event_skill;
}  // namespace data

// One of a girl's skills; a locked one says which awakening brings it.
class VessamorSkillCell : public Component {
public:
    static constexpr float HEIGHT_UNLOCKED = 226, HEIGHT_LOCKED = 270;

    void UpdateContent(const data::SD_Skill& sdskill, bool isLocked, int awakeLevel);

private:
    Label *mTextSkillName, *mTextSkillDescription, *mTextAwake;
    Object* objLock;  // with mImageDark, which stretches with the cell
    WIDGETS(mTextSkillName, mTextSkillDescription, mTextAwake, objLock)
};

// Skills one below the other.
class VessamorSkills : public Component {
public:
    TemplatePtr mSkillObjectTemplate;

    void clear() { object().destroyChildren(); }
    // One that the master data lacks is left out.
    void add(int32_t skillId, bool isLocked = false, int awakeLevel = 0);
};

// The skill that she has while an event is on.
class VessamorSpecialSkillCell : public Component {
public:
    void UpdateContent(const data::SD_Event_skill& sdskill);
    void showOf(int32_t dataId);  // hidden when she has none now

private:
    Label *mTextSkillName, *mTextSkillDescription;
    WIDGETS(mTextSkillName, mTextSkillDescription)
};

}  // namespace game

#pragma once

#include "characters/detail/PictureBookVoiceList.h"
#include "characters/detail/VessamorSkillCell.h"
#include "characters/widgets/StarRow.h"
#include "characters/widgets/StatusWidgets.h"
#include "engine/ui/Scroll.h"

// What stands behind the four tabs of a girl's details.
namespace game {
namespace data {
struct SD_Agent_detail;
}

// Her values, stars and event skill.
class VessamorDetailStatusViewScript : public Component {
public:
    // Without isView, the most that she can ever reach.
    void UpdateData(const data::agentrec& agent, bool isView);

private:
    void showPresent(const data::agentrec& agent);
    void showHighest(int32_t dataId);

    ScrollView* mScrollRect;
    StatusRows* mVessamorStatus;
    VessamorSpecialSkillCell* mSpecialSkillCell;
    Label* mTextStatusColumnBase;
    Object *mTextStatusColumnAdd, *mTextStatusColumnTotal;
    StarRow* gridStar;
    WIDGETS(mScrollRect, mVessamorStatus, mSpecialSkillCell, mTextStatusColumnBase,
            mTextStatusColumnAdd, mTextStatusColumnTotal, gridStar)
};

// All her skills, those to come too.
class VessamorDetailSkillViewScript : public Component {
public:
    void UpdateData(const data::agentrec& agent);

private:
    ScrollView* mScrollRect;
    VessamorSkills* mParentSkillObject;
    WIDGETS(mScrollRect, mParentSkillObject)
};

// Who she is.
class VessamorDetailProfileViewScript : public Component {
public:
    void UpdateData(const data::SD_Agent_detail& detail);

private:
    Label *mTextBirthday, *mTextHeightWeight, *mTextProfile;
    WIDGETS(mTextBirthday, mTextHeightWeight, mTextProfile)
};

// What she says.
class VessamorDetailVoiceViewScript : public Component {
public:
    void UpdateData(int32_t charaId) { mListScript->DataListSet(charaId); }

private:
    PictureBookVoiceList* mListScript;
    WIDGETS(mListScript)
};

}  // namespace game

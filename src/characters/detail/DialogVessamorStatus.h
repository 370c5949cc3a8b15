#pragma once

#include "characters/detail/VessamorSkillCell.h"
#include "characters/widgets/StatusWidgets.h"
#include "engine/ui/Scroll.h"
#include "shell/dialogs/ClosableDialog.h"

namespace game {

// A girl's values with what her buildings and jewels add, and the skills that she has. Its argument
// is her agent id.
class DialogVessamorStatus : public ClosableDialog {
public:
    void OnEnabledScreen() override;
    void OnDisableScreen() override { mParentSkillObject->clear(); }

private:
    CustomButton* mButtonClose;
    ScrollView* mScrollRect;
    StatusRows* mVessamorStatus;
    VessamorSpecialSkillCell* mSpecialSkillCell;
    Label* mTextAwakeStage;
    VessamorSkills* mParentSkillObject;
    WIDGETS(mButtonClose, mScrollRect, mVessamorStatus, mSpecialSkillCell, mTextAwakeStage,
            mParentSkillObject)
};

}  // namespace game

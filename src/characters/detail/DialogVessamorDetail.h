/*
 * Declares the detail dialog, its four tabs and the state they share. OnEnabledScreen drives the
 * private show and offer methods, while the public ones answer clicks and can be called again
 * while the dialog is up. mAgentRecData ties them together: the piece count, the favourite state
 * and the jump to the stories read it, so none of them may run before a record is stored.
 */
#pragma once

#include "characters/detail/ArgumentDialogVessamorDetailParam.h"
#include "characters/detail/DetailViews.h"
#include "characters/widgets/VessamorFullBodyImageController.h"
#include "shell/dialogs/ClosableDialog.h"
#include "shell/widgets/CustomToggle.h"

namespace game {

// All about one girl, whether the player has her or not.
class DialogVessamorDetail : public ClosableDialog {
public:
    // The order matters: colorTabLabels is given the tab buttons in this same order together with
    // one of these values, so a new tab needs both changed.
    enum DETAIL_TAB_TYPE { STATUS, SKILL, PROFILE, VOICE };

    void OnEnabledScreen() override;

    void ChangeDetailTab(DETAIL_TAB_TYPE type);
    void SetActiveFullBody(bool isActive);
    // The mark goes on only while the favourite button is interactable, whatever isOn says.
    void UpdateFavoriteButton(bool isOn);
    void OnClickedFavoriteButton() { start(shown(), SendFavorite()); }
    void OnClickedScenarioButton();

private:
    void bindButtons();
    void showNames(const data::SD_Agent_detail& detail);
    void showPieceCount(bool isOwned);
    void showPictures(int32_t dataId, bool isInColor);
    // Sets which buttons respond before it refreshes the favourite mark, which depends on that.
    void offerButtons(bool isOwned);
    bool isFavorite() const;
    Routine<> SendFavorite();

    CustomButton *mButtonClose, *mButtonFavorite, *mButtonFullBody, *mButtonScenario;
    CustomButton *mButtonFullBodyViewClose, *mButtonProfile, *mButtonVoice, *mButtonStatus,
        *mButtonSkill;
    Label *mTextVessamorFullName, *mTextIllustratorName, *mTextVoiceActorName;
    Label *mTextAwakeTitle, *mTextAwakeValue, *mTextFavorite, *mTextExpansion, *mTextScenario;
    Object *mImageAgent, *mImageAwakeBg, *mFullBodyView, *mLeftButtonsObject, *mNamesObject;
    VessamorImageBase* mVessamorImage;
    CustomToggle* mToggleFavorite;
    CustomToggleGroup* mToggleGroup;
    VessamorDetailProfileViewScript* mProfileView;
    VessamorDetailVoiceViewScript* mVoiceView;
    VessamorDetailStatusViewScript* mStatusView;
    VessamorDetailSkillViewScript* mSkillView;
    VessamorFullBodyImageController* mFullBodyController;
    WIDGETS(mButtonClose, mButtonFavorite, mButtonFullBody, mButtonScenario,
            mButtonFullBodyViewClose, mButtonProfile, mButtonVoice, mButtonStatus, mButtonSkill,
            mTextVessamorFullName, mTextIllustratorName, mTextVoiceActorName, mTextAwakeTitle,
            mTextAwakeValue, mTextFavorite, mTextExpansion, mTextScenario, mImageAgent,
            mImageAwakeBg, mFullBodyView, mLeftButtonsObject, mNamesObject, mVessamorImage,
            mToggleFavorite, mToggleGroup, mProfileView, mVoiceView, mStatusView, mSkillView,
            mFullBodyController)

    std::shared_ptr<const data::agentrec> mAgentRecData;
};

}  // namespace game

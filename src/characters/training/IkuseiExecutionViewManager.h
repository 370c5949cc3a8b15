#pragma once

#include "characters/training/IkuseiItemSelect.h"
#include "characters/training/Preview.h"
#include "pool/characters/GrowthQueries.h"
#include "shell/widgets/CustomButton.h"

namespace game {

class DialogVessamorIkuseiExecution;

// The training half of its dialog: the player chooses items, sees what they would make of the girl,
// and gives them to her.
class IkuseiExecutionViewManager : public Component {
public:
    static constexpr float EXP_BAR_WIDTH_MAX = 812;

    void Initialized(DialogVessamorIkuseiExecution& dialog);  // at each of its showings
    void UpdateView(const data_RoomVessamorData& girl);
    void SetActive(bool isActive) { object().setActive(isActive); }
    IkuseiItemSelect& items() const { return *mIkuseiItemSelect; }
    bool IsLimit() const { return exp_limit || isLevelLimit; }

    void OnSelectedIkuseiItem(const IkuseiItemCellData& item);  // one more
    void OnDecideConsumeNumber(int32_t itemId, int32_t num);
    static VessamorIkuseiAfterStatusData GetAfterIkuseiVessamorData(int32_t dataId, int64_t exp,
                                                                    int32_t awake);

private:
    void SetExpBarValue(const LevelSpan& span, int64_t current, int64_t added);
    void showLevels(int32_t before, int32_t after);
    void showLimit();
    Routine<> train();

    Object *mNoteIkuseiJougenObject, *mNoteIkuseiJougenCapObject, *mChangeParametersObject;
    Object *rectTransformMaskOrange, *rectTransformMaskGreen, *imageLevelUpIcon;
    CustomButton *mButtonExecution, *mButtonCancel;
    Label *mTextBeforeLevelValue, *mTextAfterLevelValue, *mTextLevelUpNum, *mTextNextLvupRemainExp;
    StatusRows* mStatusRows;
    IkuseiItemSelect* mIkuseiItemSelect;
    WIDGETS(mNoteIkuseiJougenObject, mNoteIkuseiJougenCapObject, mChangeParametersObject,
            rectTransformMaskOrange, rectTransformMaskGreen, imageLevelUpIcon, mButtonExecution,
            mButtonCancel, mTextBeforeLevelValue, mTextAfterLevelValue, mTextLevelUpNum,
            mTextNextLvupRemainExp, mStatusRows, mIkuseiItemSelect)

    DialogVessamorIkuseiExecution* mDialogBase = nullptr;
    data_RoomVessamorData mVessamorData;
    bool isLevelLimit = false;  // she can't be trained now
    bool exp_limit = false;     // more experience would bring her nothing now
};

}  // namespace game

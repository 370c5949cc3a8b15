#pragma once

#include <functional>

#include "characters/training/Preview.h"
#include "characters/widgets/StarRow.h"
#include "common/icons/CityIconCellBase.h"
#include "shell/widgets/CustomButton.h"

namespace game {

class DialogVessamorIkuseiExecution;

struct KakuseiItemCellData {
    int32_t mItemId = 0, mConsumeNum = 0, mHaveNum = 0;
    bool mIsAwakeAvailable = false;  // both kinds of pieces together are enough
};

// One kind of pieces, and how many of them count towards the awakening.
class KakuseiItemCell : public Component {
public:
    void UpdateContent(const KakuseiItemCellData& item);
    const KakuseiItemCellData& ItemData() const { return mItemData; }

private:
    CityIconCellBase* mItemIcon;
    Label* mTextConsumeNum;
    Object* mIsSelectedObject;
    WIDGETS(mItemIcon, mTextConsumeNum, mIsSelectedObject)

    KakuseiItemCellData mItemData;
};

// The awakening half of the training dialog: what the next step brings and what it costs.
class KakuseiExecutionViewManager : public Component {
public:
    void Initialized(DialogVessamorIkuseiExecution& dialog);  // at each of its showings
    void UpdateView(const data_RoomVessamorData& girl);
    void SetActive(bool isActive) { object().setActive(isActive); }

    void OnClickedAwakeButton();  // asks first if it takes universal pieces
    // The action runs when the celebration is over, and not after a failure.
    void SendExecutionKakusei(std::string agentId, std::function<void()> onCompletedAgentAwake);
    void OnCompletedVessamorAwake();

private:
    void showPieces(int32_t dataId, int32_t next);
    void showSkill(int32_t dataId, int32_t next);
    void showGold(int32_t dataId, int32_t next);
    void showHint();
    Routine<> sendExecutionKakuseiAsync(std::string id,
                                        std::function<void()> onCompletedAgentAwake);

    Object *mNoteKakuseiJougenObject, *mItemSelectObject, *mChangeParametersObject,
        *mReleaseSkillObject;
    KakuseiItemCell *mKakuseiItemCell, *mKakuseiPieceCell;  // the universal ones, and her own
    Label *mTextNeedPieceNum, *mTextNeedGoldNum, *mTextHaveGoldNum;
    Label *mTextSkillName, *mTextSkillDescription, *mTextMessage;
    CustomButton* mButtonAwake;
    StarRow *gridStarBefore, *gridStarAfter;
    StatusRows* mStatusRows;
    WIDGETS(mNoteKakuseiJougenObject, mItemSelectObject, mChangeParametersObject,
            mReleaseSkillObject, mKakuseiItemCell, mKakuseiPieceCell, mTextNeedPieceNum,
            mTextNeedGoldNum, mTextHaveGoldNum, mTextSkillName, mTextSkillDescription, mTextMessage,
            mButtonAwake, gridStarBefore, gridStarAfter, mStatusRows)

    DialogVessamorIkuseiExecution* mDialogBase = nullptr;
    std::string mVessamorId;
};

}  // namespace game

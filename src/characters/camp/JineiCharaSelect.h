#pragma once

#include "base/settings/TemporarilySaved.h"
#include "common/icons/VessamorImageBase.h"
#include "engine/ui/Label.h"
#include "shell/lists/QmrListView.h"
#include "shell/widgets/CustomButton.h"

namespace game {

class JineiCharaSelect;

struct CharaSelectIconCellData {
    enum CHARA_SELECT_ICON_STATUS { NONE, MEMBER, CENTER };
    std::string mClickExecID;  // her agent id; "-1": nobody
    bool mIsSelect = false;
    std::string mName;
    int32_t mCharacterLevel = 0;
    int32_t mDataId = 0;
    bool mIsActiveSpecialSkill = false;
    CHARA_SELECT_ICON_STATUS mCharaMemberStatus = NONE;
    JineiCharaSelect* mListscript = nullptr;
};

// A girl's face, marked with her place in the teams and whether she could be stronger.
class CharaSelectIconCell : public QmrListViewCell<CharaSelectIconCellData> {
public:
    void onStart() override;
    void UpdateContent(const CharaSelectIconCellData& itemData) override;
    void OnPointerClick();

private:
    void SoukoChangeEventReceive();

    CharaSelectIconCellData mData;

    VessamorImageBase* mVessamorImage;
    Object *mImageMarkerSelect, *mImageMarkerCenter, *mImageMarkerMember;
    Object *mMarkerEquip, *mMarkerSpecial;
    Label *mTextName, *mTextLevel;
    CustomButton* mCustomButton;
    WIDGETS(mVessamorImage, mImageMarkerSelect, mImageMarkerCenter, mImageMarkerMember,
            mMarkerEquip, mMarkerSpecial, mTextName, mTextLevel, mCustomButton)
};

// The faces of all the player's girls, in the order of the camp's pages.
class JineiCharaSelect : public QmrListView<CharaSelectIconCellData> {
public:
    std::string SelectedCharacterId = "0";
    std::function<void(const std::string& agentId)> onSelected;

    void UpdateList(VESSAMOR_SORT_TYPE sortType, SORT_ORDER sortOrder);
    void ChangeSelectChara(std::string selectId);
};

}  // namespace game

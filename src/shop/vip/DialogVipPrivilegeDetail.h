#pragma once

#include "common/icons/CityIconCellBase.h"
#include "common/icons/VessamorImageBase.h"
#include "shell/animation/WidgetAnimations.h"
#include "shell/dialogs/ClosableDialog.h"
#include "shell/lists/QmrListView.h"

namespace game {

// One gift of a VIP level: a character, or so many of an item.
class EveryDatyGetItemCell : public Component {
public:
    void SetData(int32_t itemId, int32_t num);

private:
    CityIconCellBase* mItemIcon;
    VessamorImageBase* mVessamorIcon;
    WIDGETS(mItemIcon, mVessamorIcon)
};

struct VipPrivilegeDetailCellData {
    int32_t mVipLevel = 0;
};

// The page of one VIP level. Its context is the template of a gift.
class VipPrivilegeDetailCell : public QmrListViewCell<VipPrivilegeDetailCellData, TemplatePtr> {
public:
    void onStart() override { mButtonKnowAboutVip->onClick(life(), OnClickedDetailButton); }
    void SetContext(const TemplatePtr& gift) override { mGetItemPartsTemplate = gift; }
    void UpdateContent(const VipPrivilegeDetailCellData& row) override {
        UpdateVipPrivilegeInfomation(row.mVipLevel);
    }

private:
    void UpdateVipPrivilegeInfomation(int32_t vipLevel);
    static void OnClickedDetailButton();

    CustomButton* mButtonKnowAboutVip;
    Label *mTextVipLevelNum, *mTextVipPrivilegeDetail;
    Object* mGetItemListView;
    WIDGETS(mButtonKnowAboutVip, mTextVipLevelNum, mTextVipPrivilegeDetail, mGetItemListView)

    TemplatePtr mGetItemPartsTemplate;
};

// A page for each VIP level from 1 on; it opens on the one that she reaches next.
class VipPrivilegeDetailList : public QmrListView<VipPrivilegeDetailCellData, TemplatePtr> {
public:
    void UpdateList();
    void OnScrollButton(int direction);
    int32_t CurrentVipLevel() const { return Controller().getSelectindex(0) + 1; }
    int32_t MaxVipLevel() const { return getCellDataCount(); }
};

// Tells what each VIP level allows and gives.
class DialogVipPrivilegeDetail : public ClosableDialog {
public:
    void OnEnabledScreen() override;

private:
    void UpdateChangePageButton();
    void AutoScroll(int direction) { mVipPrivilegeDetailList->OnScrollButton(direction); }
    static Routine<> AddSpotDialogTimingCheckAsync();

    CustomButton *mButtonClose, *mButtonOK, *mButtonNext, *mButtonPrev;
    VipPrivilegeDetailList* mVipPrivilegeDetailList;
    ArrowAnimation *mArrowRAnimation, *mArrowLAnimation;
    WIDGETS(mButtonClose, mButtonOK, mButtonNext, mButtonPrev, mVipPrivilegeDetailList,
            mArrowRAnimation, mArrowLAnimation)
};

}  // namespace game

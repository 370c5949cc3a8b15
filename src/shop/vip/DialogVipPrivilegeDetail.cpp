/*
 * Leafs through the VIP levels, with one page for each, showing its privileges and the gifts for
 * reaching it. The list makes the pages and opens at the level the player would reach next. Arrow
 * buttons and the drag event both go through AutoScroll(), and selecting a page decides anew which
 * arrows are visible.
 */
#include "shop/vip/DialogVipPrivilegeDetail.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "pool/DataPoolManager.h"
#include "records/master/MasterData.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/text/TextManager.h"
#include "shell/web/DialogCommonWebView.h"

namespace game {

void EveryDatyGetItemCell::SetData(int32_t itemId, int32_t num) {
    // A character gets the portrait icon, which shows no number, so num is used for other items
    // alone.
    bool isCharacter =
        PlayerQueries::getSDItemDataTypeByID(itemId) == PlayerQueries::ITEMTYPE_AGENT;
    mItemIcon->object().setActive(!isCharacter);
    mVessamorIcon->object().setActive(isCharacter);
    if (isCharacter) {
        mVessamorIcon->UpdateContent(itemId, VessamorImageBase::ICON);
    } else {
        mItemIcon->UpdateContent(std::to_string(itemId), num,
                                 CityIconCellBase::ICONDISPLAYPATTERN_COUNT);
    }
}

void VipPrivilegeDetailCell::UpdateVipPrivilegeInfomation(int32_t vipLevel) {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    object().name = text("vip", vipLevel);
    mTextVipLevelNum->setText(text(TextManager::instance().Get("VIP_LEVEL"), vipLevel));
    const data::SD_Viptext* words = pool.getSDVipTextByVipLevel(vipLevel);
    mTextVipPrivilegeDetail->setText(words ? words->privilege_explain : "");
    // Done before the row is looked up, so a level without one shows no gifts rather than those of
    // the level this cell had before.
    mGetItemListView->destroyChildren();
    const data::SD_Vipflag* row = pool.getSDVipFlagData(vipLevel);
    if (!row) return;
    for (const auto& gift : row->onlevelup) {
        mGetItemPartsTemplate->instantiate<EveryDatyGetItemCell>(*mGetItemListView)
            .SetData(gift.item_id, gift.item_num);
    }
}

void VipPrivilegeDetailCell::OnClickedDetailButton() {
    std::string page = DataPoolManager::GetInstance().GetHelpUrl("help_vip", "tips_vip");
    ScreenManager::Instance().AddDialog(ScreenName::DialogWebView,
                                        ArgumentDialogCommonWebViewParam{page, "HELP"});
}

void VipPrivilegeDetailList::UpdateList() {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    std::vector<VipPrivilegeDetailCellData> pages;
    for (int32_t level = 1; level <= pool.getMaxVipLevel(); ++level) pages.push_back({level});
    SetUpScroll(std::move(pages));
    // Positions count from 0 and levels from 1, so the player's level is the position of the next
    // one: level 3 opens position 3, the page of level 4. At the top level the clamp keeps the
    // last page. MaxVipLevel() must be at least 1, or the clamp's bounds would cross.
    int32_t next = std::clamp(pool.getPlayerVipLevel(), 0, MaxVipLevel() - 1);
    Controller().ResetCurrentScrollPosition(static_cast<float>(next));
}

void VipPrivilegeDetailList::OnScrollButton(int direction) {
    Controller().ScrollBy(static_cast<float>(direction), 0.5f);
}

void DialogVipPrivilegeDetail::OnEnabledScreen() {
    closeWith({mButtonClose, mButtonOK});
    mButtonNext->onClick(shown(), [this] { AutoScroll(1); });
    mButtonPrev->onClick(shown(), [this] { AutoScroll(-1); });
    mVipPrivilegeDetailList->UpdateList();
    // Called once by hand, as the handler for later selections is set after the list has taken its
    // first position.
    UpdateChangePageButton();
    mVipPrivilegeDetailList->Controller().OnItemSelected([this](int) { UpdateChangePageButton(); });
    receive<ReachedAutoScrollValueEvent>(shown(), [this](const auto& drag) {
        // The event may come from another list's controller, which must not move this one.
        if (drag.controller == &mVipPrivilegeDetailList->Controller()) AutoScroll(drag.direction);
    });
    for (auto [arrow, direction] : {std::pair(mArrowRAnimation, 1), {mArrowLAnimation, -1}}) {
        arrow->Stop();
        arrow->Play(direction);
    }
    start(shown(), AddSpotDialogTimingCheckAsync());
}

void DialogVipPrivilegeDetail::UpdateChangePageButton() {
    int32_t level = mVipPrivilegeDetailList->CurrentVipLevel();
    // Level 1 has no previous page and the highest level no next one, so that arrow is hidden
    // there.
    mButtonNext->object().setActive(level < mVipPrivilegeDetailList->MaxVipLevel());
    mButtonPrev->object().setActive(level > 1);
}

Routine<> DialogVipPrivilegeDetail::AddSpotDialogTimingCheckAsync() {
    // Lets OnEnabledScreen() finish before the check, which may open a tutorial.
    co_await frames(1);
    DataPoolManager::GetInstance().checkAndOpenSpotTutorial_TimingVIP();
}

}  // namespace game

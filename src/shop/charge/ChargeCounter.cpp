/*
 * Fills the purse and the VIP part of the charge counter from the player's and VIP data. Both are
 * drawn on request: the owner blanks them while it waits, then asks for the current values, and
 * asks again when these change. The buttons are wired once and either open a dialog or scroll the
 * product list.
 */
#include "shop/charge/ChargeCounter.h"

#include "base/addresses/AppDefine.h"
#include "pool/player/PlayerQueries.h"
#include "pool/shop/VipQueries.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/text/TextManager.h"
#include "shell/web/DialogCommonWebView.h"

namespace game {
namespace {

void OnClickedImportantSubjectsButton() {
    ScreenManager::Instance().AddDialog(
        ScreenName::DialogWebView,
        ArgumentDialogCommonWebViewParam{AppDefine::getLegalFilePath(), "DISP_IMPORTANT_SUBJECTS"});
}

void OnClickedVipPrivilegeConfirmButton() {
    ScreenManager::Instance().AddDialog(ScreenName::DialogVipPrivilegeDetail);
}

void OnClickedChargePrivilegeConfirmButton() {
    ScreenManager::Instance().AddDialog(ScreenName::DialogChargePrivilegeConfirm);
}

}  // namespace

// The level is left blank and the counts show a dash until show() fills them.
void PrismPurse::clear() const {
    mTextCurrentVipLevelNum->setText("");
    for (Label* count : {mTextPaidPrismNum, mTextFreePrismNum}) count->setText("-");
}

void PrismPurse::show() const {
    const auto& pool = poolOf<PlayerQueries>();
    mTextCurrentVipLevelNum->setText(
        TextManager::instance().getVipLevelText(pool.getPlayerVipLevel()));
    mTextPaidPrismNum->setText(withCommas(pool.getRealMoneyCoin_Yusyou()));
    mTextFreePrismNum->setText(withCommas(pool.getRealMoneyCoin_Musyou()));
}

void ChargeCounter::onStart() {
    mButtonImportantSubjects->onClick(life(), OnClickedImportantSubjectsButton);
    mButtonVipPrivilegeConfirm->onClick(life(), OnClickedVipPrivilegeConfirmButton);
    mButtonChargePrivilegeConfirm->onClick(life(), OnClickedChargePrivilegeConfirmButton);
    mButtonNext->onClick(life(), [this] { mListScript->OnScrollButton(1); });
    mButtonPrev->onClick(life(), [this] { mListScript->OnScrollButton(-1); });
}

// The level-max message is hidden rather than emptied, because UpdateStatus() switches it on
// without giving it a text.
void ChargeCounter::clearStatus() {
    for (Label* label : {mTextVipLevelMax, mTextNeedMoneyForNextRank, mTextFeatureMessage})
        label->setText("");
    mTextLevelMaxMessage->object().setActive(false);
}

// Shows one of two pairs of labels. At level 3 of 10 it tells what level 4 takes and brings; at
// level 10 it shows the maximum instead.
void ChargeCounter::UpdateStatus() {
    const auto& vip = poolOf<VipQueries>();
    const TextManager& texts = TextManager::instance();
    int32_t level = poolOf<PlayerQueries>().getPlayerVipLevel(), highest = vip.getMaxVipLevel();
    bool canRise = level < highest;
    // Both pairs are switched on each call, since a purchase may lift her to the highest level
    // while the counter is in view.
    for (Label* label : {mTextNeedMoneyForNextRank, mTextFeatureMessage})
        label->object().setActive(canRise);
    for (Label* label : {mTextVipLevelMax, mTextLevelMaxMessage})
        label->object().setActive(!canRise);
    if (canRise) {
        mTextNeedMoneyForNextRank->setText(texts.GetConbineText(
            "NEED_MONEY_FOR_NEXT_VIP_LEVEL_V", {level + 1, vip.getNeedMoneyForNextVipLevelUp()}));
        mTextFeatureMessage->setText(vip.getVipFeatureMessage(level + 1));
    } else {
        mTextVipLevelMax->setText(texts.GetConbineText("VIP_LEVEL_MAX_V", {highest}));
    }
}

}  // namespace game

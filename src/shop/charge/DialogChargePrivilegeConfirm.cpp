/*
 * Shows the charge rewards in two tabs that share one list. Choosing a tab colours the buttons,
 * switches the page and fills the list with that tab's rewards. While the dialog is shown, a clock
 * redraws the purse and today's figures, and a watch on her purchases refills the list under the
 * tab chosen at that time.
 */
#include "shop/charge/DialogChargePrivilegeConfirm.h"

#include "shell/lists/RefillInPlace.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/text/TextManager.h"
#include "shop/purchase/Buying.h"

namespace game {
namespace {

using Privilege = VipQueries::CHARGE_PRIVILEGE_TYPE;

constexpr Color mDefaultTextColor{40 / 255.f, 40 / 255.f, 40 / 255.f}, mSelectedTextColor{1, 1, 1};

}  // namespace

void ChargePrivilegeRewardCell::UpdateContent(const ChargePrivilegeRewardCellData& row) {
    const auto& reward = row.mReward;
    // Exactly one of the two marks is on.
    mAchievementObject->setActive(reward.mStatus);
    mNotAchievedObject->setActive(!reward.mStatus);
    mItemIcon->UpdateContent(std::to_string(reward.mItemId), reward.mNum,
                             CityIconCellBase::ICONDISPLAYPATTERN_COUNT);
    mTextConditions->setText(TextManager::instance().GetConbineText(row.mConditionsLabelName,
                                                                    {reward.mConditionsCount}));
}

void ChargePrivilegeRewardListScript::UpdateList(Privilege type) {
    const char* label =
        type == Privilege::EVERYDAY ? "GET_REWARD_DAY_COUNT_V" : "GET_REWARD_PURCHASE_COUNT_V";
    std::vector<ChargePrivilegeRewardCellData> rows;
    float lastReached = 0;
    for (const auto& reward : poolOf<VipQueries>().getChargePrivilegeRewardDataList(type)) {
        // Taken before the row is added, so the size is this row's own index. With two rewards
        // reached out of five it ends at 1; with none it stays 0, the top.
        if (reward.mStatus) lastReached = static_cast<float>(rows.size());
        rows.push_back({reward, label});
    }
    show(std::move(rows), true);
    // Comes after show(), which is asked to reset the list and would otherwise decide where it
    // stands.
    Controller().ResetCurrentScrollPosition(
        static_cast<float>(Controller().GetPositionIndex(lastReached)));
}

// The handlers are bound to shown() and not to life(), since this sets them up anew whenever the
// dialog is enabled.
void DialogChargePrivilegeConfirm::OnEnabledScreen() {
    closeWith({mButtonOK, mButtonClose});
    mButtonShop->onClick(shown(), OnClickedShopButton);
    mButtonCumulativePrivilegeTab->onClick(shown(), [this] { ChangeTabScreen(TAB_CUMULATIVE); });
    mButtonContinuityPrivilegeTab->onClick(shown(), [this] { ChangeTabScreen(TAB_CONTINUITY); });
    mButtonNext->onClick(shown(), [this] { mListScript->OnScrollButton(1); });
    mButtonPrev->onClick(shown(), [this] { mListScript->OnScrollButton(-1); });
    mToggleGroup->Initialize(TAB_CUMULATIVE);
    // Called directly as well, because the toggle group is only told which button is on, while
    // this fills the list.
    ChangeTabScreen(TAB_CUMULATIVE);
    every(shown(), 0, 1, [this] {
        mPurse.show();
        showToday();
    });
    // From midnight on her purchases count anew, and one may arrive late.
    follow(
        shown(),
        [] {
            // Both numbers are watched as a pair, as one belongs to the rewards for a day and the
            // other to those for days in a row.
            const auto& vip = poolOf<VipQueries>();
            return std::pair(vip.getTodayPurchasedPrismNum(), vip.getContinuityChargeDays());
        },
        [this](const auto&) {
            auto chosen = static_cast<SELECT_TAB>(mToggleGroup->GetToggleOn());
            // Wrapped in refillInPlace, since the refill by itself would move the list to the last
            // reward reached while she may be reading elsewhere.
            refillInPlace(*mListScript, [this, chosen] { ChangeTabScreen(chosen); });
        });
}

void DialogChargePrivilegeConfirm::ChangeTabScreen(SELECT_TAB tab) {
    auto choose = [](CustomButton* button, Object* page, bool isChosen) {
        page->setActive(isChosen);
        Label& label = *button->object().find<Label>();
        label.setColor(isChosen ? mSelectedTextColor : mDefaultTextColor);
        // Changes the alpha alone and keeps the outline's colour, so the outline can come back
        // when the tab is chosen again.
        label.setOutlineColor(label.style().outlineColor.withAlpha(isChosen ? 1 : 0));
    };
    choose(mButtonCumulativePrivilegeTab, mCumulativeObject, tab == TAB_CUMULATIVE);
    choose(mButtonContinuityPrivilegeTab, mContinuityObject, tab == TAB_CONTINUITY);
    mListScript->UpdateList(tab == TAB_CUMULATIVE ? Privilege::ALLDAY : Privilege::EVERYDAY);
}

// Called again by the clock, so the time left runs down. With 5400 s to the next day, 5399 / 60
// gives 89 minutes, shown as 01 and 29.
void DialogChargePrivilegeConfirm::showToday() {
    const auto& pool = poolOf<VipQueries>();
    const TextManager& texts = TextManager::instance();
    // Up to the day's last second.
    int64_t minutes = (pool.getNextDayStart() - 1 - pool.getNowUnixTime()) / 60;
    mTextTodayRemainingTimeNum->setText(texts.GetConbineText(
        "JIKAN_HUN_V", {TextValue(minutes / 60).in("D2"), TextValue(minutes % 60).in("D2")}));
    mTextTodayPurchasedPrismNum->setText(withCommas(pool.getTodayPurchasedPrismNum()));
    mTextContinuityChargeNum->setText(
        texts.GetConbineText("DAY_NUMBER_V", {pool.getContinuityChargeDays()}));
}

void DialogChargePrivilegeConfirm::OnClickedShopButton() {
    ScreenManager& screens = ScreenManager::Instance();
    // If the shop isn't the last screen, it is opened on its charge tab. If it is, opening it
    // again isn't needed: what lies above is removed, and the event asks the shop for the tab.
    if (!screens.CheckSameLastScreen(ScreenName::Shop))
        return screens.ChangeScreen(ScreenName::Shop, SHOP_CATEGORY::CHARGE);
    screens.RemoveScreenAll();
    publish(ChargeTabWantedEvent());
}

}  // namespace game

/*
 * Fills the tab of the thirty-day pack from the pool and starts its purchase. UpdateView chooses
 * between the offer and the date of the next one, keeps the product for the buy button and
 * rebuilds the row of daily gifts. After a purchase the hub is told first, then the view redraws
 * itself, and last the hub fetches its offers.
 */
#include "shop/plans/ThirtyDaysPackShopViewScript.h"

#include "records/master/MasterItems.h"
#include "shell/text/TextManager.h"
#include "shop/hub/ScreenShop.h"
#include "shop/purchase/Buying.h"

namespace game {

void ThirtyDaysPackDailyBonusItemCell::SetData(int32_t itemId, int32_t num) {
    mItemIcon->SetRarityColor(0);
    mItemIcon->UpdateContent(std::to_string(itemId), num,
                             CityIconCellBase::ICONDISPLAYPATTERN_COUNT);
    // Other items keep the explanation that UpdateContent has left them with.
    if (isPrismBundle(itemId)) mItemIcon->SetExplainText(explainPrisms(itemId, num));
}

void ThirtyDaysPackShopViewScript::onStart() {
    mButtonBuy->onClick(life(), [this] { OnClickedBuyButton(); });
}

void ThirtyDaysPackShopViewScript::UpdateView() {
    const auto& pool = poolOf<ShopQueries>();
    const TextManager& texts = TextManager::instance();
    auto product = pool.getThirtyDaysPackSDProductData();
    // Without a product nothing is touched: the view and the product kept for the button stay as
    // they were.
    if (!product) return;
    mProductData = *product;
    bool isBought = pool.isBoughtThirtyDaysPack();
    const data::SD_Flagitem* reward = pool.getThirtyDaysPackMonthlyRewardData();
    mOffer->setActive(true);
    mBeforeView->setActive(!isBought);
    mAfterView->setActive(isBought);
    mTextPrice->setText(texts.GetRealMoneyPriceText(product->mPrice));
    mTextPrivilegeDetail->setText(reward ? reward->opt.message : "");
    if (isBought) {
        mTextBuyablePackNextDate->setText(texts.GetConbineText(
            "BUYABLE_PACK_NEXT_DATE_V",
            {TextManager::getTimeStampText_Day(pool.getThirtyPackBuyableNextDate())}));
    }
    UpdateList(reward);
}

void ThirtyDaysPackShopViewScript::UpdateList(const data::SD_Flagitem* reward) {
    // The old gifts go first, or each refresh would add another set: three gifts would be six
    // after the second. Without a reward the row stays empty.
    mDailyBonusListView->destroyChildren();
    if (!reward) return;
    for (const auto& gift : reward->opt.dailyget) {
        mDailyBonusPartsTemplate
            ->instantiate<ThirtyDaysPackDailyBonusItemCell>(*mDailyBonusListView)
            .SetData(gift.item_id, gift.item_num);
    }
}

void ThirtyDaysPackShopViewScript::OnClickedBuyButton() {
    // Id and name are passed by value, so a refresh during the questions can't change what is
    // being bought.
    start(life(), confirmAndBuy(mProductData.mProductId, mProductData.mName,
                                {this, [this] { OnCompletedBuyItem(); }}));
}

void ThirtyDaysPackShopViewScript::OnCompletedBuyItem() {
    mShopScreen->OnCompletedBuyItem();
    UpdateView();
    mShopScreen->FetchAnew();  // the pack makes the bazaar's next refresh free
}

}  // namespace game

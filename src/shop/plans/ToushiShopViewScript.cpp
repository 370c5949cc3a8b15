/*
 * Shows the rewards of the investment plan with their state, and sells the plan. The list works
 * out each row's state from two facts in the pool: whether the plan is bought and whether the
 * reward is achieved. The view then searches those same rows for the next rank to reach, so the
 * list has to be filled before that text is set.
 */
#include "shop/plans/ToushiShopViewScript.h"

#include <algorithm>

#include "shell/text/TextManager.h"
#include "shop/hub/ScreenShop.h"
#include "shop/purchase/Buying.h"

namespace game {

void ToushiShopRewardCell::UpdateContent(const Data& row) {
    const ShopQueries::data_ToushiRewardData& reward = row.mToushiRewardData;
    mTextConditions->setText(TextManager::instance().GetConbineText("TOUSHI_REWARD_GET_RANK_V",
                                                                    {reward.mConditionsRank}));
    // The three objects stand for states that exclude one another, so one of them shows at a time.
    mNotBoughtObject->setActive(row.mToushiState == Data::NOT_BOUGHT);
    mNotAchievedObject->setActive(row.mToushiState == Data::NOT_ACHIEVED);
    mAchievedObject->setActive(row.mToushiState == Data::ACHIEVED);
    mItemIcon->UpdateContent(std::to_string(reward.mRewardItemId), reward.mNum,
                             CityIconCellBase::ICONDISPLAYPATTERN_COUNT);
    mItemIcon->SetExplainText(explainPrisms(reward.mRewardItemId, reward.mNum));
}

void ToushiShopRewardListScript::DataList(bool isReset) {
    const auto& pool = poolOf<ShopQueries>();
    bool isBought = pool.isBoughtToushiProduct();
    std::vector<Data> rows;
    for (const auto& reward : pool.getToushiRewards()) {
        // An achieved reward counts only with the plan: bought, it becomes ACHIEVED, and without
        // the plan the same reward is NOT_BOUGHT.
        auto reached = reward.mIsAchieved ? Data::ACHIEVED : Data::NOT_ACHIEVED;
        rows.push_back({isBought ? reached : Data::NOT_BOUGHT, reward});
    }
    show(std::move(rows), isReset);
}

const ToushiShopRewardCellData* ToushiShopRewardListScript::GetNextRankRewardData() const {
    // Takes the first match in the order of the rows: for ACHIEVED, ACHIEVED, NOT_ACHIEVED,
    // NOT_ACHIEVED it is the third. Without the plan each row is NOT_BOUGHT and nothing matches.
    // The pointer leads into the list's own rows, so it should not be kept beyond the next
    // filling.
    auto next = std::ranges::find(cellData, Data::NOT_ACHIEVED, &Data::mToushiState);
    return next == cellData.end() ? nullptr : &*next;
}

void ToushiShopViewScript::onStart() {
    // This override hides the base's, which connects the next and previous buttons. Without the
    // call they would do nothing.
    ShopListView::onStart();
    mButtonBuy->onClick(life(), [this] { OnClickedBuyButton(); });
}

void ToushiShopViewScript::UpdateView(bool isReset) {
    const auto& pool = poolOf<ShopQueries>();
    const TextManager& texts = TextManager::instance();
    auto product = pool.getToushiProductData();
    if (!product) return;
    mProductData = *product;
    bool isBought = pool.isBoughtToushiProduct();
    mOffer->setActive(true);
    mBeforeView->setActive(!isBought);
    mAfterView->setActive(isBought);
    mTextToushiShopNote->setText(texts.GetConbineText(
        "SHOP_TOUSHI_BEFORE_NOTE",
        {product->mMaxRank, TextManager::longToStringComma(product->mTotalCrystal)}));
    mTextPrice->setText(texts.GetRealMoneyPriceText(product->mPrice));
    // Has to come before the search below, which would otherwise read the rows of the last
    // refresh.
    UpdateList(isReset);
    const auto* next = mListScript->GetNextRankRewardData();
    mTextNextRankForGetReward->setText(
        next ? texts.GetConbineText(
                   "TOUSHI_NEXT_RANK_FOR_GET_REWARD_V",
                   {next->mToushiRewardData.mConditionsRank, next->mToushiRewardData.mNum})
             : texts.Get("SHOP_TOUSHI_COMPLETE"));
}

void ToushiShopViewScript::OnClickedBuyButton() {
    start(life(), confirmAndBuy(mProductData.mProductId, mProductData.mName,
                                {this, [this] { OnCompletedBuyItem(); }}));
}

void ToushiShopViewScript::OnCompletedBuyItem() {
    mShopScreen->OnCompletedBuyItem();
    // The goods are in the pool by now, so this turns the offer into the view for owners. By
    // default it also moves the list back to its start.
    UpdateView();
}

}  // namespace game

#include "battle_view/maps/DialogPurchaseBossChallengeRights.h"

#include "battle/exchange/AgreedPrice.h"
#include "common/dialogs/PrismShortage.h"
#include "pool/core/Values.h"
#include "pool/DataPoolManager.h"
#include "shell/text/TextManager.h"

namespace game {

void DialogPurchaseBossChallengeRights::OnEnabledScreen() {
    const auto* given = argument<ArgumentDialogPurchaseBossChallengeRightsParam>();
    beginAtZero(given ? given->onCompletedPurchase : nullptr);
}

int32_t DialogPurchaseBossChallengeRights::most() const {
    return DataPoolManager::GetInstance().getChallengeRightsPurchaseLimit();
}

void DialogPurchaseBossChallengeRights::UpdatePurchaseNum(int32_t count) {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    mTextAvailablePurchaseNumNote->setText(TextManager::instance().GetConbineText(
        "ENABLE_PURCHASE_CHALLENGE_COUNT_V", {pool.getPlayerVipLevel(), most()}));
    mConsumeCrystalNum = pool.getPriceByPurchaseChallengeRights(count);
    mTextPurchaseNum->setText(std::to_string(count));
    mTextConsumeCrystalNum->setText(std::to_string(mConsumeCrystalNum));
}

void DialogPurchaseBossChallengeRights::OnClickedYesButton() {
    constexpr int kWithPrisms = 1;
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    if (pool.getRealMoneyCoin() < mConsumeCrystalNum) {
        if (mShortage.isEmpty()) start(mShortage, askPrismShortage());
        return;
    }
    auto price = [&pool, count = mCurrentNum] {
        return pool.getPriceByPurchaseChallengeRights(count);
    };
    send(call(NetworkManager::callAddBossbattle, kWithPrisms, saturated(price()), mCurrentNum,
              atPrice({TextManager::instance().Get("BOSSRIGHTS"), ExcuteType::CRYSTAL,
                       mConsumeCrystalNum, price})));
}

}  // namespace game

#include "battle_view/maps/DialogPurchaseBossChallengeRights.h"

#include "common/dialogs/PrismShortage.h"
#include "pool/core/Values.h"
#include "pool/DataPoolManager.h"
#include "shell/text/TextManager.h"

namespace game {

void DialogPurchaseBossChallengeRights::OnEnabledScreen() {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    int32_t limit = pool.getChallengeRightsPurchaseLimit();
    mTextAvailablePurchaseNumNote->setText(TextManager::instance().GetConbineText(
        "ENABLE_PURCHASE_CHALLENGE_COUNT_V", {pool.getPlayerVipLevel(), limit}));
    const auto* given = argument<ArgumentDialogPurchaseBossChallengeRightsParam>();
    beginAtZero(limit, given ? given->onCompletedPurchase : nullptr);
}

void DialogPurchaseBossChallengeRights::UpdatePurchaseNum(int32_t count) {
    mConsumeCrystalNum = DataPoolManager::GetInstance().getPriceByPurchaseChallengeRights(count);
    mTextPurchaseNum->setText(std::to_string(count));
    mTextConsumeCrystalNum->setText(std::to_string(mConsumeCrystalNum));
}

void DialogPurchaseBossChallengeRights::OnClickedYesButton() {
    constexpr int kWithPrisms = 1;
    if (DataPoolManager::GetInstance().getRealMoneyCoin() < mConsumeCrystalNum) {
        start(shown(), askPrismShortage());
    } else {
        send(call(NetworkManager::callAddBossbattle, kWithPrisms, saturated(mConsumeCrystalNum),
                  mCurrentNum));
    }
}

}  // namespace game

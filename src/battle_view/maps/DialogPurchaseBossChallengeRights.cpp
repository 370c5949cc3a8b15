/*
 * The player picks a number of challenges and sees what they cost together before confirming. Each
 * change of the count or the limit brings a new price, which is kept for the confirmation. Yes
 * either asks about a shortage of prisms or sends the purchase.
 */
#include "battle_view/maps/DialogPurchaseBossChallengeRights.h"

#include "battle/exchange/AgreedPrice.h"
#include "common/dialogs/PrismShortage.h"
#include "pool/battles/StageQueries.h"
#include "pool/core/Values.h"
#include "pool/player/PlayerQueries.h"
#include "shell/text/TextManager.h"

namespace game {

void DialogPurchaseBossChallengeRights::OnEnabledScreen() {
    const auto* given = argument<ArgumentDialogPurchaseBossChallengeRightsParam>();
    beginAtZero(given ? given->onCompletedPurchase : nullptr);
}

int32_t DialogPurchaseBossChallengeRights::most() const {
    return poolOf<StageQueries>().getChallengeRightsPurchaseLimit();
}

void DialogPurchaseBossChallengeRights::UpdatePurchaseNum(int32_t count) {
    mTextAvailablePurchaseNumNote->setText(TextManager::instance().GetConbineText(
        "ENABLE_PURCHASE_CHALLENGE_COUNT_V",
        {poolOf<PlayerQueries>().getPlayerVipLevel(), most()}));
    // The price is asked for the whole count, not multiplied from a single one. It is kept so that
    // yes works with the sum on display.
    mConsumeCrystalNum = poolOf<StageQueries>().getPriceByPurchaseChallengeRights(count);
    mTextPurchaseNum->setText(std::to_string(count));
    mTextConsumeCrystalNum->setText(std::to_string(mConsumeCrystalNum));
}

void DialogPurchaseBossChallengeRights::OnClickedYesButton() {
    constexpr int kWithPrisms = 1;
    if (poolOf<PlayerQueries>().getRealMoneyCoin() < mConsumeCrystalNum) {
        // A second tap does not open the question again while it is still open. Nothing has been
        // sent, so the count can still be changed.
        if (mShortage.isEmpty()) start(mShortage, askPrismShortage());
        return;
    }
    // Holds its own copy of the count but asks the pool anew at each call, so it can be compared
    // with the sum that was shown.
    auto price = [count = mCurrentNum] {
        return poolOf<StageQueries>().getPriceByPurchaseChallengeRights(count);
    };
    send(call(NetworkManager::callAddBossbattle, kWithPrisms, saturated(price()), mCurrentNum,
              atPrice({TextManager::instance().Get("BOSSRIGHTS"), ExcuteType::CRYSTAL,
                       mConsumeCrystalNum, price})));
}

}  // namespace game

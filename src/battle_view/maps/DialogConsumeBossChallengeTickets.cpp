#include "battle_view/maps/DialogConsumeBossChallengeTickets.h"

#include "battle/exchange/AgreedPrice.h"
#include "pool/DataPoolManager.h"
#include "shell/text/TextManager.h"

namespace game {

void DialogConsumeBossChallengeTickets::OnEnabledScreen() {
    mTicketItemId = DataPoolManager::GetInstance().getBossChallengeTicketItemId();
    if (mTicketItemId == -1) return OnBackKey();
    mTicketIcon->show(
        DataPoolManager::GetInstance().getItemIconDataByItemID(mTicketItemId).icon_path);
    const auto* given = argument<ArgumentDialogConsumeBossChallengeTicketsParam>();
    beginAtZero(given ? given->onCompletedConsume : nullptr);
}

int32_t DialogConsumeBossChallengeTickets::most() const {
    return DataPoolManager::GetInstance().getItemHaveNum(mTicketItemId);
}

void DialogConsumeBossChallengeTickets::UpdateConsumeNum(int32_t count) {
    mTextHaveTicketsNum->setText(std::to_string(most()));
    mTextConsumeTicketsNum->setText(std::to_string(count));
}

void DialogConsumeBossChallengeTickets::OnClickedYesButton() {
    constexpr int kWithTickets = 0;
    send(call(NetworkManager::callAddBossbattle, kWithTickets, mTicketItemId, mCurrentNum,
              atPrice({TextManager::instance().Get("BOSSRIGHTS"), ExcuteType::ITEM, mCurrentNum,
                       [id = mTicketItemId] {
                           return DataPoolManager::GetInstance().getItemHaveNum(id);
                       }})));
}

}  // namespace game

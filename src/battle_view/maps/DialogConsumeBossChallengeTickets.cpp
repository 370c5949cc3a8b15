#include "battle_view/maps/DialogConsumeBossChallengeTickets.h"

#include "pool/DataPoolManager.h"

namespace game {

void DialogConsumeBossChallengeTickets::OnEnabledScreen() {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    mTicketItemId = pool.getBossChallengeTicketItemId();
    if (mTicketItemId == -1) return OnBackKey();
    int32_t held = pool.getItemHaveNum(mTicketItemId);
    mTextHaveTicketsNum->setText(std::to_string(held));
    const auto* given = argument<ArgumentDialogConsumeBossChallengeTicketsParam>();
    beginAtZero(held, given ? given->onCompletedConsume : nullptr);
}

void DialogConsumeBossChallengeTickets::UpdateConsumeNum(int32_t count) {
    mTextConsumeTicketsNum->setText(std::to_string(count));
}

void DialogConsumeBossChallengeTickets::OnClickedYesButton() {
    constexpr int kWithTickets = 0;
    send(call(NetworkManager::callAddBossbattle, kWithTickets, mTicketItemId, mCurrentNum));
}

}  // namespace game

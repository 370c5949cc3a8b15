/*
 * The player picks how many tickets to spend, and the count goes to the server as a request for
 * challenges. The base class does the counting and the sending, while this class supplies the
 * limit, the texts and the call.
 */
#include "battle_view/maps/DialogConsumeBossChallengeTickets.h"

#include "battle/exchange/AgreedPrice.h"
#include "pool/battles/StageQueries.h"
#include "pool/player/PlayerQueries.h"
#include "shell/text/TextManager.h"

namespace game {

void DialogConsumeBossChallengeTickets::OnEnabledScreen() {
    mTicketItemId = poolOf<StageQueries>().getBossChallengeTicketItemId();
    // Without a ticket item there is nothing to count, so the dialog goes back before any button
    // is connected.
    if (mTicketItemId == -1) return OnBackKey();
    mTicketIcon->show(poolOf<PlayerQueries>().getItemIconDataByItemID(mTicketItemId).icon_path);
    const auto* given = argument<ArgumentDialogConsumeBossChallengeTicketsParam>();
    // Comes after the item is known, since beginAtZero asks most(), which looks up that item.
    beginAtZero(given ? given->onCompletedConsume : nullptr);
}

int32_t DialogConsumeBossChallengeTickets::most() const {
    // One ticket pays for one step of the count, so the stock itself is the limit.
    return poolOf<PlayerQueries>().getItemHaveNum(mTicketItemId);
}

void DialogConsumeBossChallengeTickets::UpdateConsumeNum(int32_t count) {
    mTextHaveTicketsNum->setText(std::to_string(most()));
    mTextConsumeTicketsNum->setText(std::to_string(count));
}

void DialogConsumeBossChallengeTickets::OnClickedYesButton() {
    constexpr int kWithTickets = 0;
    send(call(
        NetworkManager::callAddBossbattle, kWithTickets, mTicketItemId, mCurrentNum,
        atPrice({TextManager::instance().Get("BOSSRIGHTS"), ExcuteType::ITEM, mCurrentNum,
                 [id = mTicketItemId] { return poolOf<PlayerQueries>().getItemHaveNum(id); }})));
}

}  // namespace game

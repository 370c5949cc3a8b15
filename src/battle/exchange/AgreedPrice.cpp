/*
 * Looks up what a live costs at the moment and compares it with what the player has agreed to. One
 * lookup by battle type feeds the screen's numbers, the free check and the agreed price. The
 * agreed price keeps a function that looks again on each call, and atPrice() makes that comparison
 * the condition of a server call.
 */
#include "battle/exchange/AgreedPrice.h"

#include <algorithm>

#include "battle/BattleManager.h"
#include "battle_view/menu/QuestDialogs.h"
#include "pool/DataPoolManager.h"

namespace game {
namespace {

struct Cost {
    bool isFree = false;
    int32_t prisms = 0, buyable = 0, tickets = 0;
};

Cost costOf(BattleType type) {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    switch (type) {
        case BattleType::Boss:
        case BattleType::BossShortcut:
            return {pool.getBossChallengeFreeRightsNum() > 0, pool.getNextBossChallengePrice(),
                    pool.getBossChallengeChargingRightNum(), pool.getHaveBossChallengeTicketsNum()};
        case BattleType::PvP:
            return {pool.getPvPFreePlayCount() > 0, pool.getPvPNextPrice(),
                    pool.getPvPPayingPlayCount(), pool.getHavePvpTicket()};
        case BattleType::FastQuest:
            return {pool.GetUsePayingStone() == 0, pool.GetUsePayingStone(),
                    pool.GetLeftChargeFastQuestExcuteCount(),
                    pool.getItemHaveNum(FastQuestDialog::kTicketItemId)};
    }
    // Other types have no price and no tickets, but don't count as free either.
    return {};
}

}  // namespace

void readCost(ScreenInformation& live) {
    const Cost cost = costOf(live.Type);
    live.PayingValue = cost.prisms;
    live.ExcutEnableCount = cost.buyable;
    live.ItemCount = cost.tickets;
}

bool isFreeNow(BattleType type) {
    return costOf(type).isFree;
}

AgreedPrice AgreedPrice::of(const ScreenInformation& live, ExcuteType payment) {
    const bool isTicket = payment == ExcuteType::ITEM;
    // Only the type and the kind of payment are captured, so this may run long after the screen's
    // information has gone.
    auto now = [type = live.Type, isTicket]() -> int64_t {
        const Cost cost = costOf(type);
        if (isTicket) return cost.tickets;
        // A live that isn't free counts as 1 prism at least. If the pool gives 0 for it, a free
        // agreement still fails, as 1 <= 0 is false.
        return cost.isFree ? 0 : std::max(cost.prisms, 1);
    };
    const int amount = isTicket                         ? live.PayingItem
                       : payment == ExcuteType::CRYSTAL ? live.PayingValue
                                                        : 0;
    return {live.FunctionName, payment, amount, now};
}

bool AgreedPrice::holds() const {
    // A default AgreedPrice has no function in now, so this has to come before the call below.
    if (payment == ExcuteType::NONE) return true;
    const bool isTicket = payment == ExcuteType::ITEM;
    // Tickets must suffice, while prisms mustn't exceed what was agreed. Agreed on 50, a price of
    // 30 passes and 60 fails.
    if (isTicket ? now() >= amount : now() <= amount) return true;
    BattleManager::TextMessageScreen(isTicket                      ? "PRICE_TICKET_GONE"
                                     : payment == ExcuteType::FREE ? "PRICE_NO_LONGER_FREE"
                                                                   : "PRICE_HAS_RISEN",
                                     what);
    return false;
}

OnlyIf atPrice(AgreedPrice price) {
    return {[price = std::move(price)] { return price.holds(); }};
}

}  // namespace game

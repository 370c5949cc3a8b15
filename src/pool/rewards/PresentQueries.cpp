/*
 * Reads the present box out of the pool: its lists of presents, messages and past receipts, and
 * the outcome of the last receipt. All of it goes through boxOf(), which supplies an empty box
 * until there is one, so callers need no null check for the box. The single piece of state is the
 * present kept aside, which a lookup among the messages falls back on.
 */
#include "pool/rewards/PresentQueries.h"

#include <algorithm>

#include "pool/core/Values.h"
#include "records/replies/RewardRecords.h"

namespace game {
namespace {

// The empty box is static because the list getters hand out references into whatever is returned
// here. References into the real box last only as long as the pool keeps that box.
const data::presentbox& boxOf(const PoolCore& pool) {
    static const data::presentbox empty;
    const auto& box = pool.getPoolResult().presentboxs;
    return box ? *box : empty;
}

bool canReceiveAny(const PresentQueries& pool, const PresentQueries::Presents& list) {
    return std::ranges::any_of(list, [&](const auto& present) {
        // Lists may contain null entries, so each is tested before its deadline is read.
        return present && pool.getPresentBox_UketoriStatus(*present) == PresentQueries::CANRECEIVE;
    });
}

}  // namespace

const PresentQueries::Presents& PresentQueries::getPresentBox_PresentListALL() const {
    return boxOf(*this).present_lists;
}
const PresentQueries::Presents& PresentQueries::getPresentBox_MessageListALL() const {
    return boxOf(*this).present_char_messages;
}
const PresentQueries::Presents& PresentQueries::getPresentBox_RirekiListALL() const {
    return boxOf(*this).present_histories;
}

PresentQueries::PRESENTSTATUS PresentQueries::getPresentBox_UketoriStatus(
    const data::present& present) const {
    // The last second still counts: with a limit of 1000, a present can be received at 1000 and is
    // EXPIRED at 1001.
    return present.limit_recieve_timestamp < getNowUnixTime() ? EXPIRED : CANRECEIVE;
}

bool PresentQueries::isCanReceivePresentList() const {
    return canReceiveAny(*this, getPresentBox_PresentListALL());
}
bool PresentQueries::isCanReceiveMessageList() const {
    return canReceiveAny(*this, getPresentBox_MessageListALL());
}

PresentQueries::RIREKISTATUS PresentQueries::getPresentBox_RirekiStatus(
    const data::present& present) {
    return present.char_message.empty() ? UKETORI : MESSAGE;
}

std::shared_ptr<data::present> PresentQueries::GetPresentMessageDataByID(
    const std::string& presentId, PRESENTTAB tab) const {
    // Without this, the choice below would treat an unknown tab as the messages.
    if (tab > PRESENT_TAB_MESSAGE) return nullptr;
    const Presents& list = tab == PRESENT_TAB_UKETORI  ? getPresentBox_PresentListALL()
                           : tab == PRESENT_TAB_RIREKI ? getPresentBox_RirekiListALL()
                                                       : getPresentBox_MessageListALL();
    // The null check also covers the present kept aside, which is often not set.
    auto isMeant = [&](const auto& present) { return present && present->present_id == presentId; };
    auto found = std::ranges::find_if(list, isMeant);
    if (found != list.end()) return *found;
    // The list goes first; the one kept aside only steps in for the message tab, and only if its
    // id is the one asked for.
    bool isKept = tab == PRESENT_TAB_MESSAGE && isMeant(mTemporaryPresent);
    return isKept ? mTemporaryPresent : nullptr;
}

// --- what has just been received ---

std::shared_ptr<data::present> PresentQueries::getPresentBoxReceiveItemPresentDataOne() const {
    return valueAt(boxOf(*this).present_items, 0);
}

std::vector<data::anyreward> PresentQueries::getPresentBoxReceiveItemDataAll() const {
    std::vector<data::anyreward> items;
    for (const auto& present : boxOf(*this).present_items) {
        // These are copies of the item records, so a caller may change them freely.
        if (present) items.push_back(present->itemrec);
    }
    return items;
}

bool PresentQueries::isPresentReceiveAll_PartFailed() const {
    return !boxOf(*this).failed_receipt_present_items.empty();
}

}  // namespace game

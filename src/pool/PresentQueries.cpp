/*
 * Reads the present box of the pool, with an empty box standing in until there is one. Lists are
 * returned by reference, and a single present is looked up by its id in the list of its tab.
 */
#include "pool/PresentQueries.h"

#include <algorithm>

#include "net/records/RewardRecords.h"

namespace game {
namespace {

const data::presentbox& boxOf(const PoolCore& pool) {
    // Static, because callers get references into it that must outlive this call.
    static const data::presentbox empty;
    const auto& box = pool.getPoolResult().presentboxs;
    return box ? *box : empty;
}

}  // namespace

const PresentQueries::Presents& PresentQueries::getPresentBox_PresentListALL() const {
    return boxOf(*this).present_lists;
}
const PresentQueries::Presents& PresentQueries::getPresentBox_MessageListALL() const {
    return boxOf(*this).present_char_messages;
}

std::shared_ptr<data::present> PresentQueries::GetPresentMessageDataByID(
    const std::string& presentId, PRESENTTAB tab) const {
    const data::presentbox& box = boxOf(*this);
    const Presents& list = tab == PRESENT_TAB_UKETORI  ? box.present_lists
                           : tab == PRESENT_TAB_RIREKI ? box.present_histories
                                                       : box.present_char_messages;
    auto found = std::ranges::find(list, presentId, &data::present::present_id);
    if (found != list.end()) return *found;
    // Only the message tab falls back on the present kept aside, and only if its id matches.
    bool isKept = tab == PRESENT_TAB_MESSAGE && mTemporaryPresent &&
                  mTemporaryPresent->present_id == presentId;
    return isKept ? mTemporaryPresent : nullptr;
}

PresentQueries::PRESENTSTATUS PresentQueries::getPresentBox_UketoriStatus(
    const data::present& present) const {
    // The limit itself still counts: with a limit of 1000, a present can be received at 1000 and
    // is expired at 1001.
    return present.limit_recieve_timestamp < getNowUnixTime() ? EXPIRED : CANRECEIVE;
}

}  // namespace game

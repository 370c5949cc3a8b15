#include "pool/shop/OfferDates.h"

#include <algorithm>

#include "pool/DataPoolManager.h"
#include "records/master/MasterData.h"
#include "records/replies/PvpRecords.h"
#include "records/replies/RaidRecords.h"
#include "records/replies/ShopRecords.h"

namespace game {
namespace {

constexpr int64_t kHour = 60 * 60, kJapan = 9 * kHour;

int64_t dayOf(int64_t time, int64_t beginsAt) {
    return (time + kJapan - beginsAt) / (24 * kHour);
}

}  // namespace

bool OfferDates::haveOffersChangedSince(int64_t time) const {
    const int64_t now = getNowUnixTime();
    for (int64_t beginsAt : {int64_t{0}, 4 * kHour}) {  // the game's day and the bazaar's
        if (dayOf(time, beginsAt) < dayOf(now, beginsAt)) return true;
    }
    // The last second belongs to an offer, and so does the first.
    auto hasEnded = [&](int64_t last) { return time <= last && last < now; };
    auto hasChanged = [&](const auto& offer) {
        return hasEnded(int64_t{offer.begin} - 1) || hasEnded(offer.end);
    };
    auto hasTitleEnded = [&](const auto& title) { return hasEnded(title->end); };
    auto hasPrizeChanged = [&](const auto& prize) { return hasChanged(*prize); };
    const data::SD_root& master = getSDPoolAll();
    const auto& events = getPoolResult().openevents;
    return std::ranges::any_of(all().SortedListGachaTitle(), hasTitleEnded) ||
           std::ranges::any_of(all().getPvpShopListAll(), hasPrizeChanged) ||
           std::ranges::any_of(master.shop_product, hasChanged) ||
           std::ranges::any_of(master.material_exchange, hasChanged) ||
           hasEnded(all().getThirtyPackBuyableNextDate()) ||
           (events && (hasEnded(events->thanks.end) || hasEnded(events->raid.end_time)));
}

}  // namespace game

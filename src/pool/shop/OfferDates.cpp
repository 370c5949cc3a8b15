/*
 * Tells whether offers loaded at a given time are out of date, by looking for a new day, a start
 * or an end between then and now.
 */
#include "pool/shop/OfferDates.h"

#include <algorithm>

#include "pool/DataPoolManager.h"
#include "records/master/MasterData.h"
#include "records/replies/PvpRecords.h"
#include "records/replies/RaidRecords.h"
#include "records/replies/ShopRecords.h"

namespace game {

bool OfferDates::haveOffersChangedSince(int64_t time) const {
    const int64_t now = getNowUnixTime();
    constexpr int kBazaar = 4;  // o'clock
    // A new day settles it without a look at single offers.
    if (time < getDayStart() || time < getDayStart(kBazaar)) return true;
    // The last second belongs to an offer, and so does the first.
    auto hasEnded = [&](int64_t last) { return time <= last && last < now; };
    // A start counts as the end of the second before it: with begin 1000, offers from 999 are
    // outdated at 1000, but those from 1000 are not.
    auto hasChanged = [&](const auto& offer) {
        return hasEnded(int64_t{offer.begin} - 1) || hasEnded(offer.end);
    };
    // The title list holds no nulls, since its setter removes them.
    auto hasTitleEnded = [&](const auto& title) { return hasEnded(title->end); };
    auto hasPrizeChanged = [&](const auto& prize) { return hasChanged(*prize); };
    const data::SD_root& master = getSDPoolAll();
    const auto& events = getPoolResult().openevents;
    // An end of 0, as for a pack never bought, lies before `time` and changes nothing.
    return std::ranges::any_of(all().SortedListGachaTitle(), hasTitleEnded) ||
           std::ranges::any_of(all().getPvpShopListAll(), hasPrizeChanged) ||
           std::ranges::any_of(master.shop_product, hasChanged) ||
           std::ranges::any_of(master.material_exchange, hasChanged) ||
           hasEnded(all().getThirtyPackBuyableNextDate()) ||
           (events && (hasEnded(events->thanks.end) || hasEnded(events->raid.end_time)));
}

}  // namespace game

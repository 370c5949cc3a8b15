/*
 * Works out VIP progress and purchase rewards from the player's record and the master data. Both
 * reward lists go through rewardsOf, which turns table rows into entries and marks those whose
 * threshold has been reached. The number compared comes from countedWithin, which reads a counter
 * with too old a time stamp as 0, so nothing here has to reset counters when the day changes.
 */
#include "pool/shop/VipQueries.h"

#include <algorithm>

#include "base/settings/SettingSaveData.h"
#include "pool/core/Values.h"
#include "pool/DataPoolManager.h"
#include "records/master/MasterData.h"
#include "records/replies/PlayerRecords.h"

namespace game {
namespace {

// What has been counted, if that was at most so many days ago.
int32_t countedWithin(const data::pcrec_flags_chargecount& count, int days, const PoolCore& pool) {
    // The window starts days before today's start and ends just before the next day start. With 0
    // days a count stamped yesterday gives 0; with 1 it still stands.
    int64_t first = pool.getDayStart() - days * kSecondsOfADay;
    bool isCounted = first <= count.t && count.t < pool.getNextDayStart();
    return isCounted ? count.n : 0;
}

// The member pointer picks the column with the threshold, so two tables with different columns
// share this code. A row that needs 30 is achieved at 30, not at 29.
template <class Row>
std::vector<VipQueries::data_ChargePrivilegeRewardData> rewardsOf(const std::vector<Row>& rows,
                                                                  int32_t Row::* needs,
                                                                  int32_t reached) {
    std::vector<VipQueries::data_ChargePrivilegeRewardData> rewards;
    for (const Row& row : rows) {
        const data::ItemCount& reward = valueAt(row.reward, 0);
        rewards.push_back(
            {row.ID, row.*needs, reward.item_id, reward.item_num, reached >= row.*needs});
    }
    return rewards;
}

}  // namespace

int32_t VipQueries::getNeedMoneyForNextVipLevelUp() const {
    const data::SD_Vipflag* next =
        all().getSDVipFlagData(saturated(int64_t{player().vip_level} + 1));
    // Widened to 64 bits so that the subtraction can't overflow. If the next level needs 500, a
    // player with 320 gets 180, and one with 520 gets 0 rather than -20.
    return next ? std::max(0, saturated(int64_t{next->vipexp} - player().vip_exp)) : 0;
}

const data::SD_Viptext* VipQueries::getSDVipTextByVipLevel(int32_t level) const {
    return masterRow<&data::SD_root::viptext, &data::SD_Viptext::viplevel>(level);
}

std::string VipQueries::getVipFeatureMessage(int32_t level) const {
    const data::SD_Viptext* row = getSDVipTextByVipLevel(level);
    return row ? row->feature_massage : "";
}

std::vector<VipQueries::data_ChargePrivilegeRewardData>
VipQueries::getChargePrivilegeRewardDataList(CHARGE_PRIVILEGE_TYPE type) const {
    if (type == CHARGE_PRIVILEGE_TYPE::ALLDAY) return getAllDayChargePrivilegeRewardDataList();
    if (type == CHARGE_PRIVILEGE_TYPE::EVERYDAY) return getEveryDayChargePrivilegeRewardDataList();
    return {};
}

std::vector<VipQueries::data_ChargePrivilegeRewardData>
VipQueries::getAllDayChargePrivilegeRewardDataList() const {
    return rewardsOf(getSDPoolAll().bonus_daychargenums, &data::SD_Bonus_daychargenums::prznum,
                     getTodayPurchasedPrismNum());
}

std::vector<VipQueries::data_ChargePrivilegeRewardData>
VipQueries::getEveryDayChargePrivilegeRewardDataList() const {
    return rewardsOf(getSDPoolAll().bonus_chargedays, &data::SD_Bonus_chargedays::days,
                     getContinuityChargeDays());
}

int32_t VipQueries::getTodayPurchasedPrismNum() const {
    return countedWithin(player().flags.chargenum, 0, *this);
}

int32_t VipQueries::getContinuityChargeDays() const {
    // The 1 lets a streak stamped yesterday survive until today ends, even before today's
    // purchase.
    return countedWithin(player().flags.chargedays, 1, *this);
}

bool VipQueries::isMarkerChargeButton() const {
    int seen = SettingSaveData::LoadShopScreenWatchTime(SettingSaveData::SAVE_KEY_CHARGE_WATCHTIME);
    return !wasToday(seen) && getTodayPurchasedPrismNum() < 1;
}

}  // namespace game

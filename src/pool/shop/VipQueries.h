#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "pool/core/PoolCore.h"

namespace game {
namespace data {
struct SD_Viptext;
}

// What the VIP levels bring, and what those get who buy premium currency.
class VipQueries : public virtual PoolCore {
public:
    static constexpr int32_t getMaxVipLevel() { return 10; }
    int32_t getNeedMoneyForNextVipLevelUp() const;  // VIP experience; 0 at the highest level
    const data::SD_Viptext* getSDVipTextByVipLevel(int32_t level) const;  // or null
    std::string getVipFeatureMessage(int32_t level) const;

    // --- rewards for buying much in a day, and for buying on many days in a row ---
    enum class CHARGE_PRIVILEGE_TYPE { ALLDAY, EVERYDAY };
    struct data_ChargePrivilegeRewardData {
        int32_t mId = 0;
        int32_t mConditionsCount = 0;  // premium currency, or days
        int32_t mItemId = 0, mNum = 0;
        bool mStatus = false;  // achieved
    };
    std::vector<data_ChargePrivilegeRewardData> getChargePrivilegeRewardDataList(
        CHARGE_PRIVILEGE_TYPE type) const;
    std::vector<data_ChargePrivilegeRewardData> getAllDayChargePrivilegeRewardDataList() const;
    std::vector<data_ChargePrivilegeRewardData> getEveryDayChargePrivilegeRewardDataList() const;
    int32_t getTodayPurchasedPrismNum() const;
    int32_t getContinuityChargeDays() const;  // today can still go on with yesterday's
    // The player has neither looked at the offers today nor bought any.
    bool isMarkerChargeButton() const;
};

}  // namespace game

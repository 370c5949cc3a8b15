/*
 * Starts with an empty pool and empty master data, so that the accessors can dereference both
 * pointers without a check.
 */
#include "pool/core/PoolCore.h"

#include "records/master/MasterData.h"
#include "records/replies/PlayerRecords.h"

namespace game {

PoolCore::PoolCore() : sdpool(std::make_shared<data::SD_root>()) {
    datapool.result = std::make_shared<data::responsebody>();
}
PoolCore::~PoolCore() = default;

const data::pcrec& PoolCore::player() const {
    static const data::pcrec nobody;
    const auto& pc = getPoolResult().pc;
    return pc ? *pc : nobody;
}

void PoolCore::SetSDPool(std::shared_ptr<const data::SD_root> sd) {
    sdpool = std::move(sd);
    // Its indexes hold pointers into the rows of the old master data, which may be freed by now.
    mFromMaster.clear();
    poolChanged();
}

std::optional<std::vector<std::int32_t>> PoolCore::getSDDataVersion() const {
    if (sdpool->dataversion.empty()) return std::nullopt;
    return sdpool->dataversion;
}

}  // namespace game

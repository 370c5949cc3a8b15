/*
 * Shows one building place of a character: the building's picture or the marks of an empty place,
 * whether a better building is at hand, and the status it raises most. SetBuildingData drives it
 * all and skips what the layout lacks.
 */
#include "common/icons/EquipBuildingCell.h"

#include <algorithm>

#include "base/addresses/AppDefine.h"
#include "pool/core/PoolEvents.h"
#include "pool/equipment/EquipComparison.h"
#include "shell/text/TextManager.h"

namespace game {

void EquipBuildingCell::SetBuildingData(const std::optional<data_EquipBuildingData>& buildingData,
                                        const std::string& agentId, int32_t slotId) {
    if (mCanBuildObject && mCanBuildBgObject) {
        for (Object* mark : {*mCanBuildObject, *mCanBuildBgObject}) mark->setActive(!buildingData);
    }
    mImageBuilding->show(buildingData ? AppDefine::getResourceURL_ITEMICON512(buildingData->graId)
                                      : "");
    if (mFocusBatchObject && !agentId.empty()) watchForBetter(agentId, slotId);

    // The status needs its frame, its text and at least the first icon. With no building the frame
    // is hidden and the old text stays below it.
    if (!mMainStatusObject || !mTextMainStatus || !mIconObjects.front()) return;
    bool isLandmark = slotId == WarehouseQueries::LANDMARK_EQUIP_SLOT_ID;
    (*mMainStatusObject)->setActive(buildingData && !isLandmark);
    if (buildingData) showMainStatus(buildingData->listUpStatus);
}

void EquipBuildingCell::watchForBetter(const std::string& agentId, int32_t slotId) {
    // Holds copies of the agent and the slot, because it runs again at later events, when the
    // caller's string may be gone.
    auto mark = [this, agentId, slotId] {
        const auto& pool = poolOf<EquipComparison>();
        (*mFocusBatchObject)->setActive(pool.isHaveHighQualityBuilding(agentId, slotId));
    };
    mark();
    // Drops the subscription for the place shown before; otherwise a reused cell would be marked
    // for both.
    mSoukoChangeEventEventdisposable.clear();
    receive<SoukoChangeEvent>(mSoukoChangeEventEventdisposable,
                              [mark](const SoukoChangeEvent&) { mark(); });
}

// The element that it raises most; of equals, the first.
void EquipBuildingCell::showMainStatus(const StatusBonuses& bonuses) {
    auto elements = std::span(bonuses).first(mIconObjects.size());
    const data_UpStatus& best = *std::ranges::max_element(elements, {}, &data_UpStatus::upValue);
    (*mTextMainStatus)->setText(TextManager::longToStringComma(best.upValue));
    // Compares addresses, not values, so one element at most is lit: with 5, 9 and 9 only the
    // second.
    for (size_t i = 0; i < mIconObjects.size(); ++i) {
        if (mIconObjects[i]) (*mIconObjects[i])->setActive(&best == &elements[i]);
    }
}

}  // namespace game

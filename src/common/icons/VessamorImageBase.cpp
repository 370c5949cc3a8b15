/*
 * Picks the picture of a character and shows it through PictureSlot. Both UpdateContent methods
 * turn their argument into a path with pathOf and end in UpdateContentByPath, which also hides and
 * shows the frame.
 */
#include "common/icons/VessamorImageBase.h"

#include <utility>

#include "base/addresses/AppDefine.h"
#include "engine/core/Object.h"
#include "pool/player/PlayerQueries.h"
#include "records/master/MasterCharacters.h"

namespace game {
namespace {

// Empty for a pattern that has no pictures.
std::string pathOf(int pattern, const std::string& assetID) {
    switch (pattern) {
        case VessamorImageBase::WAIST_SHOT:
            return AppDefine::GetResourceURL_VessamorStandByAssetID(assetID);
        case VessamorImageBase::FULL_SHOT:
            return AppDefine::GetResourceURL_VessamorFullByAssetID(assetID);
        case VessamorImageBase::HENSEI:
            return AppDefine::GetResourceURL_VessamorHenseiByAssetID(assetID);
        case VessamorImageBase::ICON:
            return AppDefine::GetResourceURL_VessamorIconByAssetID(assetID);
        default:
            return "";
    }
}

}  // namespace

void VessamorImageBase::UpdateContent(int32_t vessamorID, PATTERN displayPattern,
                                      Completed onCompleted) {
    const data::SD_Agent* row = poolOf<PlayerQueries>().getSDAgentData(vessamorID);
    // Also keeps the index below within its four entries, as PATTERN goes on after ICON.
    if (!row || displayPattern < WAIST_SHOT || displayPattern > ICON) return;
    // In the order of PATTERN from WAIST_SHOT on: HENSEI is 3, so it takes entry 2.
    const std::string* ids[] = {&row->stand_gra_asset_id, &row->full_gra_asset_id,
                                &row->hensei_gra_asset_id, &row->icon_asset_id};
    UpdateContentByPath(pathOf(displayPattern, *ids[displayPattern - WAIST_SHOT]),
                        std::move(onCompleted));
}

void VessamorImageBase::UpdateContent(const std::string& assetID, Completed onCompleted) {
    if (assetID.size() < 3) return;
    // For "10_0023_0401" this is the '4', thus ICON. A character that names no pictured pattern
    // gives an empty path, and nothing changes.
    UpdateContentByPath(pathOf(assetID[assetID.size() - 3] - '0', assetID), std::move(onCompleted));
}

void VessamorImageBase::UpdateContentByPath(const std::string& path, Completed onCompleted) {
    if (path.empty()) return;
    // Emptied first, so that even the same path is loaded again.
    if (std::exchange(mIsForgotten, false)) show("");
    if (mBaseObject && path != this->path()) mBaseObject->setActive(false);
    show(path, [this, onCompleted = std::move(onCompleted)] {
        // Checked again, since the frame may have gone while the picture was loading.
        if (mBaseObject) mBaseObject->setActive(true);
        if (onCompleted) onCompleted();
    });
}

}  // namespace game

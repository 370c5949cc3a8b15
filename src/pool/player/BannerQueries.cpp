/*
 * Picks what the home screen shows from master data: banners that fit the time and the player's
 * VIP level, and a few running messages. The messages go through isMarqueeDue, which asks the
 * server's markers and the pool's own checks. The two URL methods extend paths from AppDefine.
 * Nothing is stored between calls, so a later call can give another result.
 */
#include "pool/player/BannerQueries.h"

#include <algorithm>

#include "base/addresses/AppDefine.h"
#include "base/formats/TextFormat.h"
#include "base/settings/SettingSaveData.h"
#include "pool/core/Neighbours.h"
#include "pool/core/Values.h"
#include "pool/DataPoolManager.h"
#include "records/master/MasterConstants.h"
#include "records/master/MasterData.h"

namespace game {
namespace {

constexpr size_t kMostMessages = 3;

}  // namespace

std::vector<dataDummy_RotationBannerData> BannerQueries::getRotationBannerList() const {
    int32_t vip = all().getPlayerVipLevel();
    std::vector<dataDummy_RotationBannerData> banners;
    for (const data::SD_CampaignData& row : getSDPoolAll().campaigndata) {
        if (!isNowBetween(row.begin, row.end)) continue;
        // A negative viplv_min means no VIP limit, and viplv_max is then ignored. Otherwise both
        // ends count: 3 to 5 lets in levels 3, 4 and 5.
        if (row.viplv_min >= 0 && (vip < row.viplv_min || vip > row.viplv_max)) continue;
        banners.push_back({std::to_string(row.ID), row.banner_file, row.banner_action,
                           row.banner_param, row.priority, row.hurry_flag, row.end});
    }
    // High priority comes first. Equal ones go by iD, which is text here, so "10" stands before
    // "9".
    std::ranges::stable_sort(banners, {}, [](const auto& banner) {
        return std::tuple(-int64_t{banner.priority}, banner.iD);
    });
    return banners;
}

std::vector<std::string> BannerQueries::getMarquieMessageList() const {
    std::vector<std::string> messages;
    if (Connected<TutorialProgress>::get().isTutorial()) return messages;
    std::vector<const data::SD_Marqueelist*> rows;
    for (const data::SD_Marqueelist& row : getSDPoolAll().marqueelist) {
        if (row.enable != 0) rows.push_back(&row);
    }
    // Unlike with the banners, low priority numbers come first.
    std::ranges::sort(rows, {}, [](const auto* row) { return std::pair(row->priority, row->ID); });
    for (const data::SD_Marqueelist* row : rows) {
        // The limit is on messages that are due, not on rows. It is tested before isMarqueeDue, so
        // no more conditions are worked out once there are enough.
        if (messages.size() == kMostMessages) break;
        if (isMarqueeDue(*row)) messages.push_back(row->message_jp);
    }
    return messages;
}

// A row is due when a marker attached to it is set or when the check for its id_name says so. An
// id_name without a case below can become due by a marker alone.
bool BannerQueries::isMarqueeDue(const data::SD_Marqueelist& row) const {
    using Id = marqueelist_id_name_DEF;
    const DataPoolManager& pool = all();
    // These have conditions that the server's marker alone doesn't answer.
    if (row.id_name != Id::GVG_OPEN && row.id_name != Id::RAID_OPEN &&
        row.id_name != Id::PVP_OPEN) {
        for (const data::SD_Markerlist& marker : getSDPoolAll().markerlist) {
            if (marker.attach_marqueid == row.ID && pool.getMarkerFlagByMarkerListID(marker.ID)) {
                return true;
            }
        }
    }
    switch (row.id_name) {
        case Id::GVG_OPEN:
            return pool.isGvgMarker();
        case Id::BETTER_EQUIP:
            return pool.CheckUpEquipHave();
        case Id::EQUIP_FULL:
            return pool.CheckEquipFullWarning();
        case Id::MAIL:
            return pool.isPresentMarker();
        case Id::RAID_OPEN:
            return pool.isRaidMarker();
        case Id::PVP_OPEN:
            return pool.isPvpMarker();
        case Id::CHAT_NEW:
            return Connected<ChatClient>::get().hasNewMessage();
        case Id::NOTICE_NEW:
            return pool.isNoticeMarker();
        default:
            return false;
    }
}

std::string BannerQueries::GetNoticeUrl() const {
    // This is the same saved time that isNoticeMarker compares with.
    return text(AppDefine::getNoticeInfoPath(),
                "android/?t=", SettingSaveData::LoadNoticeWatchTime());
}

std::string BannerQueries::GetHelpUrl(const std::string& first, const std::string& second) const {
    std::string page = AppDefine::getHelpFilePath();
    // One argument without the other is dropped. The values go in as they are, so callers pass
    // text that is fit for a URL.
    if (!first.empty() && !second.empty()) page += "?first=" + first + "&second=" + second;
    return page;
}

}  // namespace game

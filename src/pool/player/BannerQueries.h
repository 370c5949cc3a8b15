#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "pool/core/PoolCore.h"

namespace game {
namespace data {
struct SD_Marqueelist;
}

struct dataDummy_RotationBannerData {
    std::string iD;
    std::string graphicName;
    int32_t type = 0;   // what a tap does: a campaigndata_banner_action_DEF
    int32_t param = 0;  // with what
    int32_t priority = 0;
    int32_t hurry_flag = 0;
    int32_t endtime = 0;
};

// What the home screen tells the player: banners, the text that runs through, notices and help.
class BannerQueries : public virtual PoolCore {
public:
    std::vector<dataDummy_RotationBannerData> getRotationBannerList() const;
    std::vector<std::string> getMarquieMessageList() const;  // three at most
    std::string GetNoticeUrl() const;
    std::string GetHelpUrl(const std::string& first, const std::string& second) const;

private:
    bool isMarqueeDue(const data::SD_Marqueelist& row) const;
};

}  // namespace game

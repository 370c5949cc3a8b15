#pragma once

#include <string>

namespace game {

// What the dialog "ScreenItemDetailCommon" shows.
struct ScreenItemDetailCommonParam {
    std::string item_id, item_name, item_detail;
};

}  // namespace game

#pragma once

#include <functional>
#include <vector>

#include "common/icons/ItemIconGrid.h"

namespace game {

enum class ImageGetType {
    DEFAULT,           // a plain window with the first five items
    FESTIVAL_RECEIPT,  // a white flash, then pages of twenty
};

// What the dialog "DialogItemGet" shows.
struct ArgumentDialogItemGet {
    ImageGetType Type = ImageGetType::DEFAULT;
    std::vector<ItemGetParam> ListItemGetParam;
    std::function<void()> OnQuit = {};  // when the player closes it, before it is removed
};

}  // namespace game

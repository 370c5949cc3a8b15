#pragma once

#include <functional>

namespace game {

namespace data {
struct SD_Map;
}

// For the dialog that asks whether the lives are to go on at another stage.
struct ArgumentDialogChangeStageConfirmParam {
    const data::SD_Map* sdMap = nullptr;
    std::function<void()> onRequestedNextStage;  // when that has been reserved
};

}  // namespace game

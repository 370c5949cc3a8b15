#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace game {

enum class IKUSEI_TYPE { IKUSEI, KAKUSEI };  // training, awakening

// Of "DialogVessamorIkuseiExecution".
struct ArgumentDialogVessamorIkuseiExecutionParam {
    struct Page {
        std::string mAgentId;
        int32_t mDataId = 0;
    };

    std::string vessamorId;  // the agent id of who is shown first
    // The camp's pages in their order; without them, everybody in the order of the pool.
    std::optional<std::vector<Page>> ListVessamorBaseObjectsCellData;
    IKUSEI_TYPE ikuseiType = IKUSEI_TYPE::IKUSEI;
    std::function<void()> onClosedIkuseiDialog;
};

}  // namespace game

#pragma once

#include <cstdint>
#include <memory>

namespace game {
namespace data {
struct agentrec;
}

// Of "DialogVessamorDetail". ("DialogVessamorStatus" takes an agent id as a std::string.)
struct ArgumentDialogVessamorDetailParam {
    int32_t vessamorId = 0;  // her master id
    std::shared_ptr<const data::agentrec> agentRecData;
    bool isOther = false;  // she is another player's

    // With the player's record of her, or else with one that shows her fully awakened.
    static ArgumentDialogVessamorDetailParam of(int32_t dataId);
};

}  // namespace game

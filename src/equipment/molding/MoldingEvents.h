#pragma once

#include <array>
#include <string>

namespace game {

// A building has been chosen as material, or no longer is.
struct OmikujiChooseOnOffEvent {
    bool flag = false;
    std::string equipid;
};

// The rarities that the lottery offers have been decided, and stored.
struct IkkatuTyuuzouResutEvent {
    std::array<bool, 8> rankflags;
};

struct ScreenEquipOmikujiResultCloseEvent {};

}  // namespace game

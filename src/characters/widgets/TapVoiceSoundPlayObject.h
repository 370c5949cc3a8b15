#pragma once

#include <cstdint>
#include <vector>

#include "base/Game.h"
#include "engine/ui/Button.h"

namespace game {

// The area over the player's favourite: at a tap she says something that fits the day.
class TapVoiceSoundPlayObject : public TouchArea {
public:
    void SetUp(int32_t vessamorId) { vessamor_id = vessamorId; }
    std::vector<int> voices() const;  // the lines that she may say now

    void onTap(const Touch& touch) override;

private:
    int32_t vessamor_id = 0;  // 0: nobody yet
};

}  // namespace game

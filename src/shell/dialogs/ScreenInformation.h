#pragma once

#include <any>
#include <string>
#include <vector>

#include "base/Game.h"
#include "engine/ui/Button.h"

namespace game {

enum class BattleType { Boss, BossShortcut, PvP, FastQuest };
enum class ExcuteType { NONE, FREE, CRYSTAL, ITEM, SKIP, PURCHASE };

// What is about to be started, and what it costs.
struct ScreenInformation {
    BattleType Type = BattleType::Boss;
    ExcuteType Excute = ExcuteType::NONE;
    std::string DialogThema, DialogTitle;
    std::string FunctionName;    // the action, as the questions call it
    int ExcutEnableCount = 0;    // how often it is free still
    std::string ItemName;        // that pays
    int ItemCount = 0;           // of it, that the player has
    int PayingValue = 0;         // crystals
    int PayingItem = 0;          // items
    Ref<engine::Button> Button;  // that was tapped
    std::vector<std::any> OtherParams;
};

}  // namespace game

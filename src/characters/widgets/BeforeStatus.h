#pragma once

#include <optional>
#include <string>

#include "pool/characters/CharacterQueries.h"

namespace game {

// The five values that the camp compares after a change of what she wears; the others are 0.
// Nothing when the player doesn't have her.
inline std::optional<data_VessamorStatus> captureBeforeStatus(const std::string& agentId) {
    auto now = poolOf<CharacterQueries>().getVessamorTotalStatus(agentId);
    if (now) now->off = now->def = now->sat = now->men = 0;
    return now;
}

}  // namespace game

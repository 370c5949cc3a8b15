#pragma once

#include <array>
#include <cstdint>
#include <stdexcept>
#include <string>

#include "records/replies/BattleRecords.h"

namespace game {

// What all of the battle's code counts with.
struct BattleCommon {
    static constexpr int PLAYER = 0, OTHER = 1;  // the teams
    static constexpr int LOSE = 0, WIN = 1;
    static constexpr int FALSE = 0, TRUE = 1;  // of the server's flags
    static constexpr int MAX_PARTY_COUNT = 5, MAX_PLAYER = 2, MAX_ELEMENT_COUNT = 3;
    static constexpr int MAX_TRAFIC_PERSON = 200;
    static constexpr const char* DIALOG_CONFIRM_STONE = "DIALOG_CONFIRM_STONE";
    static constexpr const char* DIALOG_CONFIRM_ITEM = "DIALOG_CONFIRM_ITEM";
    static constexpr const char* DIALOG_FREE_CONFIRM = "DIALOG_FREE_CONFIRM";

    enum class Type { Player, Enemy };
    enum class RESULT_TYPE { WIN, LOSE, DRAW };  // in one element, as the player sees it
};

// A record of the server's that can't be played. The replay goes on with the next.
struct BadRecord : std::runtime_error {
    using runtime_error::runtime_error;
};

// A number for each element: farming, industry, commerce.
using Elements = std::array<int32_t, BattleCommon::MAX_ELEMENT_COUNT>;
Elements elementsOf(const auto& record) {
    return {record.farming, record.industry, record.commerce};
}

inline int64_t sumOf(const Elements& values) {
    return int64_t{values[0]} + values[1] + values[2];
}

// Where a dancer stands. The server writes it as two digits, each counted from 1.
struct BattlePosition {
    int team = 0, slot = 0;

    static constexpr bool isValid(int32_t id) {
        return id / 10 >= 1 && id / 10 <= BattleCommon::MAX_PLAYER && id % 10 >= 1 &&
               id % 10 <= BattleCommon::MAX_PARTY_COUNT;
    }
    static BattlePosition of(int32_t id) {
        if (!isValid(id)) throw BadRecord("there is no position " + std::to_string(id));
        return {id / 10 - 1, id % 10 - 1};
    }
    constexpr int32_t id() const { return (team + 1) * 10 + slot + 1; }
};

// What the server says of a dancer's strength.
struct BaseBattleStatus {
    int32_t positionId = 0;
    int32_t farmingPoint = 0, industryPoint = 0, commercialPoint = 0;
    int32_t agility = 0, charm = 0, critical = 0, guts = 0, concentration = 0;

    void Initialize(const data::result_team_agents& agent) {
        *this = {.positionId = agent.position_id,
                 .farmingPoint = agent.attack.farming,
                 .industryPoint = agent.attack.industry,
                 .commercialPoint = agent.attack.commerce,
                 .agility = agent.speed,
                 .charm = agent.charm,
                 .concentration = agent.concentration};
    }
};

}  // namespace game

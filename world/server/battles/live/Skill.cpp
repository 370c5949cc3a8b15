/*
 * Turns a skill's row into plain numbers and answers which statuses the skill changes. The
 * constructor reads the columns once; changes() then looks the state up in a table of bit masks,
 * and applyTo() uses it to go through a whole Strength. The row is kept by pointer, so it has to
 * outlive the Skill.
 */
#include "server/battles/live/Skill.h"

#include "server/battles/live/Floor.h"
#include "server/battles/Rows.h"

namespace world {
namespace {

template <class... Statuses>
constexpr unsigned of(Statuses... statuses) {
    // One bit for each status, so that a single & tells whether a state covers it.
    return ((1u << statuses) | ...);
}

// The statuses of each state, from 1.
constexpr unsigned kStates[] = {
    of(Farming),
    of(Industry),
    of(Commerce),
    of(Farming, Industry),
    of(Farming, Commerce),
    of(Industry, Commerce),
    of(Farming, Industry, Commerce),
    of(Gdp),
    of(Appeal),
    of(Stamina),
    of(Wit),
    of(Calm),
    of(Appeal, Stamina),
    of(Appeal, Wit),
    of(Appeal, Calm),
    of(Stamina, Wit),
    of(Stamina, Calm),
    of(Wit, Calm),
    of(Appeal, Stamina, Wit, Calm),
    of(Farming, Industry, Commerce, Appeal, Stamina, Wit, Calm),
};

// A row has room for several effects, but clients show only one.
int first(const json::object& row, const char* column) {
    return listAt(row, column).at(0).to_number<int>();
}

}  // namespace

Skill::Skill(const json::object& row)
    : row(&row),
      handle(static_cast<Handle>(first(row, "handle"))),
      state(first(row, "state")),
      look(first(row, "buff_type")),
      value(first(row, "value")),
      aim(static_cast<Aim>(first(row, "target"))),
      count(first(row, "target_count")),
      turns(numberAt(row, "turn")),
      isPassive(numberAt(row, "is_passive") == 1),
      chance(numberAt(row, "exec_ratio")),
      firstTurn(numberAt(row, "start_timing")),
      rest(numberAt(row, "restart_timing")) {}

bool Skill::changes(Status status) const {
    // States count from 1: state 4 takes kStates[3], Farming and Industry. Numbers beyond the 20
    // entries, such as kChanceState, concern no status and give false instead of reading past the
    // table.
    return handle == Handle::Change && state >= 1 && state <= std::ssize(kStates) &&
           (kStates[state - 1] & of(status));
}

void Skill::applyTo(Strength& strength) const {
    for (int i = 0; i < kStatuses; ++i) {
        if (changes(static_cast<Status>(i))) strength[i] = share(strength[i], value);
    }
}

}  // namespace world

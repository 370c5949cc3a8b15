/*
 * Reckons the eight statuses of a dancer and sums them up in one number. A girl's come from a
 * curve between two values of her row, and what she wears is then added on top; an enemy's are
 * read as they are. Everything is indexed by Status, so the table of columns must keep to that
 * order. The arithmetic is in floats and rounds where clients do, so even a harmless-looking
 * change of it can put the two apart.
 */
#include "server/battles/Strength.h"

#include <charconv>
#include <cmath>

#include "server/battles/Rows.h"
#include "server/core/Master.h"
#include "server/core/Player.h"

namespace world {
namespace {

// Where the tables have each status.
constexpr struct {
    // One line for each Status, in the order of the enum. A column that a row lacks reads as 0.
    const char *least, *most;  // of a girl, at the levels 1 and 100
    const char *building, *enemy;
} kColumns[kStatuses] = {
    {"pmin_farm", "pmax_farm", "pmin_farm", "farming"},
    {"pmin_indu", "pmax_indu", "pmin_indu", "industry"},
    {"pmin_comm", "pmax_comm", "pmin_comm", "commerce"},
    {"min_gdp", "max_gdp", "pmin_gdp", "gdp"},
    {"imin_sat", "imax_sat", "imin_sat", "satisfaction"},
    {"imin_men", "imax_men", "imin_men", "mental"},
    {"imin_off", "imax_off", "imin_off", "offence"},
    {"imin_def", "imax_def", "imin_def", "defence"},
};

// In single precision, as clients have it.
int grown(const json::object& girl, int least, int most, int level) {
    // Both curves go from `least` at level 1 to `most` at level 100. With a factor of 2, type 1
    // rises early and the other late: from 100 to 298, level 34 gives about 210 with the first and
    // 122 with the second. Levels must stay within 1 to 100, or the power's base turns negative.
    auto factor = girl.at("grow_factor").to_number<float>();
    auto range = static_cast<float>(most - least), steps = static_cast<float>(level - 1);
    float value = girl.at("grow_type") == 1
                      ? static_cast<float>(most) - range * std::pow((99 - steps) / 99, factor)
                      : static_cast<float>(least) + range * std::pow(steps / 99, factor);
    // Rounded up, so a tiny difference just above a whole number gives one more. Doubles would
    // therefore not do here.
    return static_cast<int>(std::ceil(value));
}

}  // namespace

Strength Strength::ofGirl(const json::object& girl, int level, int awakenings) {
    // The list starts with the values for no awakening, and `at` throws for more awakenings than
    // it has.
    const json::object& growth = girl.at("awaken").as_array().at(awakenings).as_object();
    Strength strength{};
    for (int i = 0; i < kStatuses; ++i) {
        strength[i] = grown(girl, numberAt(growth, kColumns[i].least),
                            numberAt(growth, kColumns[i].most), level);
    }
    return strength;
}

Strength Strength::ofAgent(const json::object& agent, const Player& player, const Master& master) {
    const json::object* girl = master.row("agent", numberAt(agent, "data_id"));
    if (!girl) return {};
    // Goes by "level", not by "m_level", so a raise counts only when the player has seen it.
    Strength strength = ofGirl(*girl, numberAt(agent, "level"), numberAt(agent, "awaken"));
    for (const json::value& id : listAt(agent, "equip_ids")) {
        // These are ids of the player's own pieces, whose "data_id" leads to the table. An empty
        // place, or a piece that she no longer has, adds nothing.
        const json::object* equip = id == "" ? nullptr : player.find("equips", id.as_string());
        const json::object* row =
            equip ? master.row("equip", numberAt(*equip, "data_id")) : nullptr;
        if (row) strength.addBuilding(*row);
    }
    for (const json::value& id : listAt(agent, "jewel_ids")) {
        int jewel = 0;
        std::string_view digits = id.as_string();
        // Jewels are named by item number directly. `from_chars` doesn't throw on an empty text,
        // as `stoi` would, but leaves the 0.
        std::from_chars(digits.data(), digits.data() + digits.size(), jewel);
        if (const json::object* row = master.row("item", jewel)) strength.addJewel(*row);
    }
    return strength;
}

Strength Strength::ofEnemy(const json::object& enemy) {
    Strength strength{};
    for (int i = 0; i < kStatuses; ++i) strength[i] = numberAt(enemy, kColumns[i].enemy);
    return strength;
}

void Strength::addBuilding(const json::object& row) {
    for (int i = 0; i < kStatuses; ++i) (*this)[i] += numberAt(row, kColumns[i].building);
}

void Strength::addJewel(const json::object& row) {
    // After those of one status come three that leave out an element, and one that has them all.
    constexpr int kLeftOut[] = {Industry, Commerce, Farming, -1};
    int kind = numberAt(row, "category") - 1, power = numberAt(row, "power");
    // Categories count from 1. One outside 1 to 12 changes nothing.
    if (kind < 0 || kind >= kStatuses + std::ssize(kLeftOut)) return;
    if (kind < kStatuses) {
        (*this)[kind] += power;
        return;
    }
    // Category 9 is kind 8, which leaves out Industry and raises Farming and Commerce. For
    // category 12 the -1 matches no element, so all three rise.
    for (int element = 0; element < kElements; ++element) {
        if (element != kLeftOut[kind - kStatuses]) (*this)[element] += power;
    }
}

std::int64_t Strength::power(int awakenings) const {
    const Strength& of = *this;
    // For example, Gdp 400, elements of 80 each and 50 for each of the last four make 100 + 90 +
    // 100 = 290. Without awakenings that counts 1.2 times, which is 348; each awakening adds
    // another 0.2. The fraction is cut off.
    float all = static_cast<float>(of[Gdp]) * 0.25f +
                static_cast<float>(of[Farming] + of[Industry] + of[Commerce]) * 3.f * 0.125f +
                static_cast<float>(of[Wit] + of[Calm] + of[Appeal] + of[Stamina]) * 0.5f;
    return static_cast<std::int64_t>((static_cast<float>(awakenings) * 0.2f + 1.2f) * all);
}

}  // namespace world

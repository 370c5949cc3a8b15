// Jewels of every kind and level. Two of one level make one of the next.
#include "master/Tables.h"

namespace world {

void makeJewels(Tables& tables) {
    constexpr int kLevels = 10;
    for (const json::value& kind : tables.take("jewels")) {
        int category = number(kind, "category");
        bool isMixed = category > 8;
        for (int level = 1; level <= kLevels; ++level) {
            // Category 3 at level 4 gets the ID 70304; with ten levels a kind stays within its own
            // hundred. Every level shows the first one's picture, here that of 70301. Rarity goes
            // up each second level, from 1 to 5. Power runs 50, 150, 300 and so on, or 30, 90, 180
            // for a mixed kind.
            tables.add("item", {{"ID", 70000 + category * 100 + level},
                                {"name", cell(kind, "name")},
                                {"explain", cell(kind, "explain")},
                                {"usage", 11},
                                {"rarity", (level + 1) / 2},
                                {"icon_asset_id", iconOf(70000 + category * 100 + 1)},
                                {"series", category},
                                {"lvl", level},
                                {"category", category},
                                {"power", (isMixed ? 30 : 50) * level * (level + 1) / 2}});
        }
    }
}

}  // namespace world

// Every kind of building in every grade, and the pieces from which each is built.
#include "master/Tables.h"

namespace world {
namespace {

constexpr int kFirstToLeavePieces = 3, kPiecesOfOne = 8, kGdpTalent = 1;

}  // namespace

// Crosses each kind with each grade, and adds three rows for every pair: the building, its lot for
// molding and the item for its pieces. The kind gives the strength and the talent, the grade gives
// the rarity, the power and the rank.
void makeEquipment(Tables& tables) {
    json::array kinds = tables.take("buildings"), grades = tables.take("grades");
    // The strengths count from 1 and so are looked up with one less, while talent 0 means none and
    // has an empty place in the next list.
    const char* strengths[] = {"pmin_farm", "pmin_indu", "pmin_comm"};
    const char* talents[] = {"", "pmin_gdp", "imin_off", "imin_def", "imin_sat", "imin_men"};
    const int namedAs[] = {0, 1, 4, 5, 2, 3};  // the number by which clients name each talent
    // It counts on through all kinds and grades, so the lots are numbered from 1 without gaps.
    int lot = 0;
    for (const json::value& kind : kinds) {
        int strength = number(kind, "strength", 1, 3), talent = number(kind, "talent", 0, 5);
        for (const json::value& grade : grades) {
            int rarity = number(grade, "rarity"), power = number(grade, "power");
            // Kind 12 in rarity 4 gets the ID 21204, and its piece 31204. A rarity has to stay
            // below 100, or it would run into the next kind.
            int id = 20000 + number(kind, "kind") * 100 + rarity, piece = id + 10000;
            bool leavesPieces = rarity >= kFirstToLeavePieces;  // when it is melted
            int rank = number(grade, talent == kGdpTalent ? "gdp_rank" : "rank");
            // A talent takes its share of the strength.
            int main = talent ? power * 4 / 5 : power, extra = talent ? power / 4 : 0;
            std::string name = text(grade, "name") + text(kind, "name");
            // Taking off the rarity leaves the same number for the whole kind, as 21200 for 21204.
            std::string icon = iconOf(id - rarity);  // all grades look alike

            // The reference is kept to add the columns whose names depend on the kind.
            json::object& equip =
                tables.add("equip", {{"ID", id},
                                     {"name", name},
                                     {"explain", cell(kind, "explain")},
                                     {"rarity", rarity},
                                     {"category", strength},
                                     {"compare_category", strength},
                                     {"compare_sp_category", namedAs[talent]},
                                     {"landmark_for", 0},
                                     {"icon_asset_id", icon},
                                     {"icon128_asset_id", icon},
                                     {"equip_rank", rank},
                                     {"sale_gold", power * 2},
                                     {"sale_material", power / 25},
                                     {"crack_num", leavesPieces ? 2 : 0},
                                     {"crack_equip_parts_id", leavesPieces ? piece : 0},
                                     {"total_power", main + extra},
                                     {"compare_value", main}});
            equip[strengths[strength - 1]] = main;
            // With a power of 1000, a talent leaves 800 to the strength and gets 250 itself, which
            // makes a total_power of 1050. Without one the strength has the full 1000.
            if (talent) equip[talents[talent]] = extra;

            tables.add(
                "moldinglotequips",
                {{"ID", ++lot}, {"rarity", rarity}, {"grade", 1 + talent % 4}, {"equip_id", id}});
            // The item is added for every grade, even for those below kFirstToLeavePieces, whose
            // crack_equip_parts_id stays 0.
            tables.add("item", {{"ID", piece},
                                {"name", name + "の設計図"},
                                {"explain", std::to_string(kPiecesOfOne) + "枚そろうと、「" + name +
                                                "」をつくれます。"},
                                {"usage", 7},
                                {"rarity", rarity},
                                {"icon_asset_id", icon + "_plan"},
                                {"piece_of", id},
                                {"piece_num", kPiecesOfOne},
                                {"equip_rank", rank},
                                {"craft_material", power / 100},
                                {"alchemy_gold", power * 2 / 5}});
        }
    }
}

}  // namespace world

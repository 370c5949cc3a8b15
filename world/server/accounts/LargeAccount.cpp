/*
 * Grows a player to the size that benches need, in three stages: different girls from the table,
 * doubles of them up to kGirls, then spare buildings up to kBuildings. Her level must be set
 * before, as it decides which buildings she may have.
 */
#include "server/accounts/LargeAccount.h"

#include "server/battles/Rows.h"
#include "server/core/Master.h"
#include "server/core/Player.h"

namespace world {

void LargeAccount::grow(Player& player, const Master& master, std::int64_t now) {
    std::vector<int> kinds;
    for (const json::value& row : master.rows("equip")) {
        const json::object& kind = row.as_object();
        if (numberAt(kind, "landmark_for") == 0 &&
            numberAt(kind, "equip_rank") <= numberAt(player.pc(), "level")) {
            kinds.push_back(numberAt(kind, "ID"));
        }
    }
    // Goes by how many buildings she has, so that each one given moves it on to the next kind.
    // There must be at least one kind.
    auto nextKind = [&] { return kinds.at(player.all("equips").size() % kinds.size()); };

    constexpr size_t kDifferentGirls = 15;
    for (const json::value& row : master.rows("agent")) {
        if (player.all("agents").size() >= kDifferentGirls) break;
        const json::object& girl = row.as_object();
        int id = numberAt(girl, "ID");
        bool isAwaited = player.count(numberAt(girl, "awaken_piece")) > 0;
        if (!isAwaited && !player.find("agents", Player::agentId(id))) player.give(id, 1, now);
    }
    // A copy, since the loop adds to the very list that it takes its models from.
    const json::array own = player.all("agents");
    // With 15 girls of her own, the numbers run from 1 to 185.
    for (int number = 1; number + own.size() <= kGirls; ++number) {
        const json::object& model = own[number % own.size()].as_object();
        // The model wears a building by its own id; "data_id" tells its kind, so that the double
        // gets a landmark of the same kind.
        int landmark = numberAt(
            *player.find("equips", listAt(model, "equip_ids")[Player::kLandmarkSlot].as_string()),
            "data_id");
        std::string id = Player::agentId(number);
        json::object& girl = player.edit("agents", id) = model;
        girl["agent_id"] = id;
        girl["level"] = girl["m_level"] = 1;
        girl["exp"] = girl["awaken"] = 0;
        girl["jewel_ids"] = girl["join_team_ids"] = json::array();
        for (size_t slot = 0; slot < listAt(model, "equip_ids").size(); ++slot)
            player.giveToWear(id, slot, slot == Player::kLandmarkSlot ? landmark : nextKind(), now);
    }
    while (player.all("equips").size() < kBuildings) player.give(nextKind(), 1, now);
}

}  // namespace world

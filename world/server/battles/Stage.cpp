/*
 * Makes a stage's venue and opponents out of its row, lets a team fight there, and reckons what
 * that pays. The constructor reads venue and opponents once; each fight then draws its own crowd
 * from them. A fight pays experience and gold, while items are left to the caller, who asks for
 * the chance, the draw and the first win's items separately. The row and the master tables are
 * held by reference, so they must outlive the stage.
 */
#include "server/battles/Stage.h"

#include <algorithm>

#include "server/battles/Dancers.h"
#include "server/battles/live/Floor.h"
#include "server/battles/Rows.h"
#include "server/core/Master.h"

namespace world {
namespace {

constexpr int kExperienceOfALoss = 25, kBossScale = 110;  // percent

// The crowd's live takes its turns, guests and worth from the boss's entry, too.
const json::object& settingOf(const json::object& stage) {
    return listAt(stage, "boss").at(0).as_object();
}

}  // namespace

Stage::Stage(const Master& master, const json::object& row, bool isBoss)
    : mMaster(master), mRow(row), mIsBoss(isBoss) {
    const json::object& setting = settingOf(row);
    mVenue.turns = numberAt(setting, "turn");
    mVenue.worth = numberAt(setting, "gdp_capacity");
    for (int i = 0; i < kElements; ++i) {
        mVenue.guests[i] = numberAt(setting, kElementNames[i]);
        mVenue.moreEachTurn[i] = numberAt(setting, std::string(kElementNames[i]) + "_add");
    }
    for (const json::value& one : listAt(row, isBoss ? "boss_enemy" : "enemy")) {
        const json::object& enemy = master.need("battle_enemy", one.at("id").to_number<int>());
        // The one whose id is the row's "boss_id" goes to the front, and the rest keep the table's
        // order behind her.
        auto place = one.at("id") == row.at("boss_id") ? mOpponents.begin() : mOpponents.end();
        mOpponents.insert(place, {Dancers::ofEnemy(master, enemy), &enemy});
    }
}

int Stage::id() const {
    return numberAt(mRow, "ID");
}

Stage::Fought Stage::fight(const Team& team, Dice& dice) const {
    std::vector<const Opponent*> met;
    for (const Opponent& opponent : mOpponents) met.push_back(&opponent);
    // Only a crowd is thinned out, to a number drawn between the row's two limits. A boss comes
    // with everybody listed.
    if (!mIsBoss)
        dice.keep(met,
                  dice.between(numberAt(mRow, "enemy_num_min"), numberAt(mRow, "enemy_num_max")));
    std::vector<Dancer> dancers;
    Rewards full;
    for (const Opponent* opponent : met) {
        // Only those who are really met count, so a larger crowd pays more.
        dancers.push_back(opponent->dancer);
        full.experience += numberAt(*opponent->row, "exp");
        full.girlsExperience += numberAt(*opponent->row, "agent_exp");
        full.gold += numberAt(*opponent->row, "medal");
    }

    BySide<Team> teams{team, Dancers::lineUp(std::move(dancers))};
    Live live = Live::fight(teams, mVenue, dice);
    // Bonuses from skills count only for a win. A loss gives a fixed 25 percent of the experience
    // and no gold, whatever the skills.
    auto earned = [&](int whole, Handle bonus, int ofALoss) {
        return share(whole, live.isWon ? live.rewardPercent(bonus) : ofALoss);
    };
    Rewards rewards{earned(full.experience, Handle::MoreExperience, kExperienceOfALoss),
                    earned(full.girlsExperience, Handle::MoreGirlsExperience, kExperienceOfALoss),
                    earned(full.gold, Handle::MoreGold, 0)};
    return {std::move(teams), std::move(live), std::move(rewards)};
}

// A lost live drops nothing. The cap comes after the bonus: a usual 60 at 200 percent would be
// 120, and becomes 100.
int Stage::dropChance(const Live& live) const {
    if (!live.isWon) return 0;
    int usual = mIsBoss ? listAt(mRow, "boss_drop_ratio").at(0).to_number<int>()
                        : numberAt(mRow, "drop_item_percent_min");
    return std::min(share(usual, live.rewardPercent(Handle::MoreDrops)), 100);
}

// Draws by weight, and doesn't ask whether anything drops at all; that is for `dropChance`. The
// two lists belong together by position, and the weights needn't add up to 100.
int Stage::drawDrop(Dice& dice) const {
    const json::array& items = listAt(mRow, mIsBoss ? "boss_drop_item_id" : "drop_item_id");
    const json::array& weights = listAt(mRow, mIsBoss ? "boss_drop_item_ratio" : "drop_item_ratio");
    int all = 0;
    for (const json::value& weight : weights) all += weight.to_number<int>();
    size_t drawn = 0;
    // Takes weights off the lot until it falls below 0. With 50, 30 and 20, a lot of 65 goes to 15
    // and then to -15, which is the second item. As the lot is below the sum, this ends within the
    // list.
    for (int lot = dice.below(all); (lot -= weights[drawn].to_number<int>()) >= 0;) ++drawn;
    return items.at(drawn).to_number<int>();
}

void Stage::addFirstWinItems(Rewards& rewards) const {
    const json::array& items = listAt(mRow, "boss_first_drop_item_id");
    for (size_t i = 0; i < items.size(); ++i) {
        // Adds to what is there, so an item that has also dropped is counted with both numbers.
        rewards.items[items[i].to_number<int>()] +=
            listAt(mRow, "boss_first_drop_item_num").at(i).to_number<int>();
    }
}

json::object Stage::describe() const {
    return describe(listAt(mRow, mIsBoss ? "boss_enemy_equip" : "enemy_equip"));
}

// The icons stand in the order of the buildings, one for each. For VS these are the rival's own
// buildings instead of the stage's.
json::object Stage::describe(const json::array& buildings) const {
    json::array icons;
    for (const json::value& id : buildings)
        icons.push_back(mMaster.need("equip", id.to_number<int>()).at("icon128_asset_id"));
    return {{"stage_id", id()},
            {"turn", mVenue.turns},
            {"gdp_capacity", mVenue.worth},
            {"enemy_equip", buildings},
            {"enemy_equip_icon", std::move(icons)},
            {"gra_id", settingOf(mRow).at("gra_id")},
            {"enemy_gra_scale", mIsBoss ? kBossScale : 100}};
}

}  // namespace world

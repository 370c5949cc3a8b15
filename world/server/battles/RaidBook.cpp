/*
 * Merges the raids in a player's own file with the shared copies that the society holds, and
 * splits them again when they are saved. A book is read with `of`, brought up to the present with
 * catchUp, changed in memory and written back with keep; without that last call the changes are
 * lost. For a shared raid the society's copy rules, and her file holds only the id, her sorties
 * and is_counted. Helpers need no timer: their visits are worked out when somebody looks.
 */
#include "server/battles/RaidBook.h"

#include <algorithm>
#include <boost/json/parse.hpp>
#include <boost/json/serialize.hpp>
#include <utility>

#include "server/battles/live/Dice.h"
#include "server/battles/live/Floor.h"
#include "server/battles/Rows.h"
#include "server/core/Master.h"
#include "server/core/Player.h"
#include "server/social/Society.h"

namespace world {
namespace {

constexpr int kSecondsBetweenHelpers = 4 * 60;
constexpr int kLeastHelp = 15, kMostHelp = 45;  // thousandths of the boss's GDP

// The finder's call for help is meant for her, too.
bool isCalled(const std::string& uid, const Raid& raid, const Society& society) {
    const Guild* guild = society.guildOf(raid.finder);
    return raid.shared_with == Raid::Everyone || (guild && guild->seatOf(uid));
}

std::vector<std::string> helpersOf(const Raid& raid, const Society& society) {
    std::vector<std::string> uids;
    for (const auto& [uid, neighbour] : society.neighbours()) {
        if (isCalled(uid, raid, society)) uids.push_back(uid);
    }
    return uids;
}

// Who comes and what she does follows from the time alone, however often it is asked.
void letHelpersDance(Raid& raid, const Society& society, std::int64_t now) {
    // The boss must still stand at the moment of the visit, not now, so visits from before her end
    // are made up for later. With `helped` at 1000 and now at 1500, those of 1240 and 1480 are due
    // and that of 1720 isn't.
    auto isDue = [&] {
        std::int64_t next = raid.helped + kSecondsBetweenHelpers;
        return next <= now && raid.stateAt(next) == Raid::Alive;
    };
    if (raid.shared_with == Raid::Nobody || !isDue()) return;
    std::vector<std::string> helpers = helpersOf(raid, society);
    while (isDue()) {
        // Moves on even if nobody can come, or the loop wouldn't end. A visit missed in this way
        // isn't made up when a helper turns up later.
        raid.helped += kSecondsBetweenHelpers;
        if (helpers.empty()) continue;
        Dice dice(static_cast<std::uint64_t>(raid.helped + raid.found));
        int damage = share(raid.most, dice.between(kLeastHelp, kMostHelp), 1000);
        raid.hit(helpers[dice.below(static_cast<int>(helpers.size()))],
                 std::min(damage, raid.most - raid.damage()));
    }
}

// Whoever has a part in it sees it until she has her rewards.
bool isFor(const std::string& uid, const Raid& raid, const Society& society) {
    // Asked first, because the finder of a shared raid is awaited too until she has been paid.
    // Once she is off this list, the next line hides the raid from her.
    if (std::ranges::count(raid.awaited, uid) > 0) return true;
    if (raid.finder == uid || std::ranges::count(raid.rewarded, uid) > 0) return false;
    return isCalled(uid, raid, society);
}

}  // namespace

const json::object* raidCampaignAt(const Master& master, std::int64_t now) {
    return master.rowAt(now, "raid_campaign", "begin_time", "end_time");
}

void Raid::begin(const Master& master, std::int64_t when, std::int64_t now) {
    const json::object* campaign = raidCampaignAt(master, now);
    const int longest = numberAt(master.need("raid_boss", boss), "battle_time");
    found = when;
    helped = now;
    // The campaign's end caps both times: begun at 1000 with a battle_time of 3600 and a campaign
    // until 3000, both are 3000. With no campaign both are 4600.
    kept_until = campaign ? numberAt<std::int64_t>(*campaign, "end_time") : now + longest;
    ends = std::min(found + longest, kept_until);
}

int Raid::damage() const {
    int all = 0;
    for (const Part& part : ranking) all += part.damage;
    // Sorties are worked out at their start and added later, so the parts may come to more than
    // her GDP. The cap lets stateAt compare with ==.
    return std::min(all, most);
}

Raid::State Raid::stateAt(std::int64_t now) const {
    return damage() == most ? Dead : now >= ends ? TimeOver : Alive;
}

void Raid::hit(const std::string& uid, int damage, int attacks) {
    auto part = std::ranges::find(ranking, uid, &Part::uid);
    if (part == ranking.end()) part = ranking.insert(part, Part{uid});
    part->attack += attacks;
    part->damage += damage;
    std::ranges::stable_sort(ranking, std::greater(), &Part::damage);
}

int Raid::rankOf(const std::string& uid) const {
    auto part = std::ranges::find(ranking, uid, &Part::uid);
    if (part == ranking.end() || part->attack == 0) return 0;
    return static_cast<int>(part - ranking.begin()) + 1;
}

RaidBook RaidBook::of(Player& player, const Society& society) {
    RaidBook book;
    if (const json::value* kept = player.own().if_contains("raid_book"))
        engine::parseJson(json::serialize(*kept), book);
    // Those of older files may outlast their campaign.
    for (Raid& raid : book.raids) raid.ends = std::min(raid.ends, raid.kept_until);
    for (const auto& [id, shared] : society.raids()) {
        Raid* hers = book.find(id);
        if (!hers && !isFor(player.uid(), shared, society)) continue;
        Raid& raid = hers ? *hers : book.raids.emplace_back();
        // The society's copy takes the place of hers, and the old entry gives back the two fields
        // that are hers alone. A new entry has them at zero.
        const Raid part = std::exchange(raid, shared);
        raid.sorties = part.sorties;
        raid.is_counted = part.is_counted;
    }
    // What keep has left of a shared raid has no finder. If the society hasn't filled it in above,
    // the raid is gone there.
    std::erase_if(book.raids, [](const Raid& raid) { return raid.finder.empty(); });
    return book;
}

void RaidBook::keep(Player& player, Society& society) const {
    RaidBook kept = *this;
    for (Raid& raid : kept.raids) {
        if (!society.raids().contains(raid.id)) continue;
        Raid shared = raid;
        shared.sorties = 0;
        shared.is_counted = false;
        society.keepRaid(shared);
        raid = {.id = raid.id, .sorties = raid.sorties, .is_counted = raid.is_counted};
    }
    std::erase_if(kept.raids,
                  [](const Raid& raid) { return raid.finder.empty() && raid.sorties == 0; });
    kept.write(player);
}

void RaidBook::write(Player& player) const {
    player.own()["raid_book"] = json::parse(engine::writeJson(*this));
}

void RaidBook::remove(const std::string& id, const Player& player, Society& society) {
    Raid* raid = find(id);
    if (society.raids().contains(id)) {
        std::erase(raid->awaited, player.uid());
        raid->rewarded.push_back(player.uid());
        // The last player to be paid takes the raid away from the society; until then the others
        // still find it there.
        raid->awaited.empty() ? society.dropRaid(id) : society.keepRaid(*raid);
    }
    // The id must be in the book. Pointers and references to its raids don't hold after this.
    raids.erase(raids.begin() + (raid - raids.data()));
}

Raid* RaidBook::find(const std::string& id) {
    auto found = std::ranges::find(raids, id, &Raid::id);
    return found == raids.end() ? nullptr : &*found;
}

Raid& RaidBook::add(Player& player, const Master& master, int boss, std::int64_t now) {
    Raid& raid = raids.emplace_back();
    // Others may see it, and still do when her town has begun anew.
    raid.id = player.uid() + "-" + std::to_string(now) + "-" + player.newId();
    raid.finder = player.uid();
    raid.boss = boss;
    raid.most = numberAt(master.need("raid_boss", boss), "gdp_max");
    raid.begin(master, now, now);
    return raid;
}

void RaidBook::catchUp(const Player& player, const Society& society, std::int64_t now) {
    for (Raid& raid : raids) {
        letHelpersDance(raid, society, now);
        if (raid.id == last_found && raid.stateAt(now) == Raid::Dead) beaten = raid.boss;
    }
    std::erase_if(raids, [&](const Raid& raid) {
        bool isHers = raid.finder == player.uid() || raid.sorties > 0;
        return raid.stateAt(now) != Raid::Alive && !isHers;
    });
}

void RaidBook::turnBack(const Master& master, std::int64_t now) {
    for (Raid& raid : raids) {
        if (raid.found > now) {
            raid.begin(master, now, now);
            // begin would let it run on without a campaign. At 5000 both times become 4999, so the
            // raid is over and closeRaids can pay for it.
            if (!raidCampaignAt(master, now)) raid.ends = raid.kept_until = now - 1;
        }
        raid.helped = std::min(raid.helped, now);
        if (raid.asked > now) raid.asked = 0;
    }
}

}  // namespace world

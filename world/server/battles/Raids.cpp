// Raids: finding a boss, calling for help, the sorties and what they bring.
#include "server/battles/Raids.h"

#include <algorithm>
#include <map>

#include "server/battles/Dancers.h"
#include "server/battles/Journey.h"
#include "server/battles/LastLive.h"
#include "server/battles/RaidBook.h"
#include "server/battles/Reports.h"
#include "server/battles/Rows.h"
#include "server/battles/Stage.h"
#include "server/core/Permission.h"
#include "server/core/Vip.h"
#include "server/Methods.h"
#include "server/social/Society.h"
#include "server/town/Missions.h"
#include "server/town/Presents.h"

namespace world {
namespace {

constexpr int kNoSuchRaid = 17002, kNotNow = 17003, kNoSuchBoss = 17004, kNotStarted = 30014,
              kIsOver = 30015;
// The sorties are for each raid, before her VIP row adds its own. The 600 seconds hold for all the
// raids she has found together, not for each.
constexpr int kRaidTeam = 2, kSorties = 3, kSecondsBetweenRequests = 600;

// Her raids as they stand now.
RaidBook bookOf(Call& call) {
    // What the helpers have done since is only in this copy until it is kept. Calls that just show
    // raids needn't keep it: letHelpersDance works out the visits from the same seeds next time.
    RaidBook book = RaidBook::of(call.player, *call.society);
    book.catchUp(call.player, *call.society, call.now);
    return book;
}

const json::object* campaignOf(const Call& call) {
    return raidCampaignAt(call.master, call.now);
}

Raid& askedFor(RaidBook& book, const Call& call) {
    if (Raid* raid = book.find(call.text(0))) return *raid;
    if (campaignOf(call)) throw Refusal{kNoSuchRaid};
    throw Refusal{kNoSuchRaid,
                  "ゲリラライブの開催期間が終わりました。\n"
                  "受け取っていない報酬は、プレゼントで届きます。"};
}

const json::object& bossOf(const Raid& raid, const Call& call) {
    return call.master.need("raid_boss", raid.boss);
}

int sortiesLeft(const Raid& raid, const Call& call) {
    int all = kSorties + numberAt(vipRowOf(call.player, call.master), "raid_attack_countup");
    // Not below 0 if her VIP extra has shrunk: after 5 sorties out of 3 + 2, an extra of 0 would
    // give -2.
    return std::max(all - raid.sorties, 0);
}

// --- what she is told ---

json::object recordOf(const Raid& raid, const Call& call) {
    // Both enums go out as their numbers, Alive as 0 and HerGuild as 1, so their order is part of
    // what clients read.
    return {{"raid_id", raid.id},
            {"boss_id", std::to_string(raid.boss)},
            {"uid", raid.finder},
            {"start_time", raid.found},
            {"end_time", raid.ends},
            {"damage", raid.damage()},
            {"max_hp", raid.most},
            {"assist_time", raid.asked},
            {"assist_type", raid.shared_with},
            {"state", static_cast<int>(raid.stateAt(call.now))}};
}

json::array rankingOf(const Raid& raid, const Call& call) {
    json::array ranking;
    for (const Raid::Part& part : raid.ranking) {
        json::object mayor = call.society->profile(part.uid, call.now);
        ranking.push_back(json::object{{"raid_id", raid.id},
                                       {"uid", part.uid},
                                       {"name", textAt(mayor, "name")},
                                       {"level", numberAt(mayor, "level")},
                                       {"like_musume", textAt(mayor, "like_musume")},
                                       {"attack", part.attack},
                                       {"damage", part.damage}});
    }
    return ranking;
}

json::object rewardsOf(int boss, const Master& master) {
    json::array discovers, rankings;
    for (const json::value& row : master.rows("raid_achieve_discover")) {
        if (row.at("raid_boss_id") == boss) discovers.push_back(row);
    }
    for (const json::value& value : master.rows("raid_achieve_ranking")) {
        const json::object& row = value.get_object();
        if (numberAt(row, "raid_boss_id_min") <= boss && boss <= numberAt(row, "raid_boss_id_max"))
            rankings.push_back(row);
    }
    return {{"discovers", std::move(discovers)}, {"rankings", std::move(rankings)}};
}

// All that the player is shown before she joins a raid.
void sendMarshaling(Call& call, const Raid& raid) {
    call.result["marshaling"] = {
        {"raid", recordOf(raid, call)},
        {"history", json::array()},
        {"ranking", rankingOf(raid, call)},
        {"raid_reward", rewardsOf(raid.boss, call.master)},
        {"live", json::object{{"attack_left_num", sortiesLeft(raid, call)},
                              {"boss_level", bossOf(raid, call).at("level")}}}};
}

void marshal(Call& call) {
    RaidBook book = bookOf(call);
    sendMarshaling(call, askedFor(book, call));
}

}  // namespace

void sendRaids(Call& call) {
    json::array entries;
    // The book is declared in the loop so that it lives as long as the loop does; its raids would
    // otherwise be read from a temporary that is gone.
    for (RaidBook book = bookOf(call); const Raid& raid : book.raids) {
        entries.push_back(
            json::object{{"raid", recordOf(raid, call)},
                         {"owner_uid", raid.finder},
                         {"name", textAt(call.society->profile(raid.finder, call.now), "name")},
                         {"emaining_time", std::max<std::int64_t>(raid.ends - call.now, 0)},
                         {"battle_count", sortiesLeft(raid, call)},
                         {"my_state", raid.sorties > 0 ? 1 : 0},
                         {"share_with", raid.shared_with},
                         {"assist_with", raid.finder == call.player.uid() ? 0 : raid.shared_with}});
    }
    const Guild* guild = call.society->guildOf(call.player.uid());
    const json::object* campaign = campaignOf(call);
    call.result["info_all"] = {{"info", std::move(entries)},
                               {"union", guild ? guild->id : ""},
                               {"event_end_time", campaign ? campaign->at("end_time") : 0}};
}

namespace {

// --- help ---

// When she last asked for any with a raid that she still sees. Clients count the wait from that.
std::int64_t lastRequest(const RaidBook& book, const std::string& uid) {
    std::int64_t last = 0;
    for (const Raid& raid : book.raids) {
        if (raid.finder == uid) last = std::max(last, raid.asked);
    }
    return last;
}

void askForHelp(Call& call) {
    if (call.arguments.size() != 2) throw Refusal{kNoSuchRaid};
    RaidBook book = bookOf(call);
    Raid& raid = askedFor(book, call);
    int whom = call.number(1);
    if (raid.finder != call.player.uid() || (whom != Raid::HerGuild && whom != Raid::Everyone))
        throw Refusal{kNotNow, "このゲリラライブでは、応援をお願いできません。"};
    if (raid.stateAt(call.now) != Raid::Alive) throw Refusal{kIsOver};
    if (whom == Raid::HerGuild && !call.society->guildOf(raid.finder))
        throw Refusal{kNotNow, "ギルドに入ると、仲間に応援をお願いできます。"};
    if (call.now < lastRequest(book, raid.finder) + kSecondsBetweenRequests)
        throw Refusal{kNotNow, "応援をお願いしたばかりです。\nしばらく待ってからお試しください。"};
    // While nobody is called, `helped` stays where begin has put it. Left so, a boss found at 0
    // and shared at 3000 would have twelve visits at once, one for every 240 seconds.
    if (raid.shared_with == Raid::Nobody) raid.helped = call.now;
    raid.shared_with = std::max(raid.shared_with, whom);  // others may be dancing already
    raid.asked = call.now;
    // Those of older files have ids that another player's may have, too.
    if (raid.awaited.empty() && raid.id.starts_with(raid.finder)) {
        // The first call makes the raid a shared one. It must go to the society before book.keep,
        // which hands over only raids that the society already has. The finder is awaited so that
        // it isn't dropped before she is paid.
        raid.awaited.push_back(raid.finder);
        call.society->keepRaid(raid);
    }
    book.keep(call.player, *call.society);
}

// --- sorties ---

// The items of a boss's columns that begin so.
std::map<int, int> itemsOf(const json::object& boss, const std::string& columns) {
    std::map<int, int> items;
    // The two columns run side by side, and an id that comes twice is added up: ids 5, 5 with
    // numbers 2, 3 give five of item 5.
    const json::array &ids = listAt(boss, columns + "_itemid"),
                      &nums = listAt(boss, columns + "_num");
    for (size_t i = 0; i < ids.size(); ++i)
        items[ids[i].to_number<int>()] += nums.at(i).to_number<int>();
    return items;
}

// She dances alone, and her bar is all that she has left.
Dancer dancerOf(const Raid& raid, const Call& call) {
    json::object row = bossOf(raid, call);
    json::array skills;
    for (size_t i = 0; i < listAt(row, "skill_id").size(); ++i) {
        skills.push_back(json::object{{"id", listAt(row, "skill_id")[i]},
                                      {"turn", listAt(row, "skill_turn").at(i)}});
    }
    row["skill"] = std::move(skills);
    row["gdp"] = raid.most - raid.damage();
    return Dancers::ofEnemy(call.master, row);
}

// The stronger her team, the more its guests are worth.
Venue venueOf(const json::object& boss, const Team& team) {
    constexpr int kTurnsOfABar = 8;
    Venue venue{.turns = numberAt(boss, "turn_num"), .needsKnockOut = true};
    for (int i = 0; i < kElements; ++i) {
        venue.guests[i] = numberAt(boss, std::string("visitor_") + kElementNames[i]);
        venue.moreEachTurn[i] = numberAt(boss, std::string("visitor_add_") + kElementNames[i]);
    }
    for (const std::optional<Dancer>& dancer : team) {
        // Dancers with a Gdp of 800 and 400 add 100 and 50; empty places add nothing.
        if (dancer) venue.worth += dancer->strength[Gdp] / kTurnsOfABar;
    }
    return venue;
}

void startSortie(Call& call) {
    // Before the book is read: settling may add an earlier sortie's damage to the kept book, and a
    // copy read sooner would write over it.
    settleOpenLive(call);
    RaidBook book = bookOf(call);
    Raid& raid = askedFor(book, call);
    if (raid.stateAt(call.now) != Raid::Alive) throw Refusal{kIsOver};
    if (sortiesLeft(raid, call) == 0) throw Refusal{kNotNow, "出撃回数が残っていません。"};
    BySide<Team> teams{Dancers::ofPlayer(call.player, call.master, kRaidTeam),
                       Dancers::lineUp({dancerOf(raid, call)})};
    if (agentsOf(teams[0]).empty()) throw Refusal{kNotNow, "出撃するゆらべにがいません。"};
    Dancers::addEventSkills(teams[0], call.master, Dancers::Event::Raid, call.now);
    // The sortie is used up at its start, so leaving before the end call doesn't give it back.
    ++raid.sorties;
    // Only a shared raid has a list of the awaited. Without her name there the society could drop
    // the raid before she had her rewards.
    if (!raid.awaited.empty() && !std::ranges::count(raid.awaited, call.player.uid()))
        raid.awaited.push_back(call.player.uid());
    // keep works on a copy, so `raid` stays good for the rest.
    book.keep(call.player, *call.society);
    countForMissions(call, Deed::RaidSortie);

    const json::object& boss = bossOf(raid, call);
    Venue venue = venueOf(boss, teams[0]);
    Dice dice(call.random());
    // The whole fight is decided here, but its damage only goes into the live's `about`;
    // settleSortie adds it to the ranking.
    Live fought = Live::fight(teams, venue, dice);
    // What the boss's bar has lost: 600 at the start and 150 after the last step make 450, and a
    // bar that ended higher counts as 0.
    int damage = std::max(raid.most - raid.damage() - fought.steps.back().bars[1], 0);
    Rewards rewards{.items = itemsOf(boss, "attack_reward")};
    // Gold has a field of its own, so it is taken out of the items and isn't listed twice.
    if (auto gold = rewards.items.extract(Player::kGold)) rewards.gold = gold.mapped();

    json::object stage = Stage(call.master, Journey(call.player, call.master).here(), true)
                             .describe(Dancers::buildingsOf(*teams[1][kPlaces / 2], call.master));
    stage["turn"] = venue.turns;
    stage["gdp_capacity"] = venue.worth;
    stage["enemy_gra_scale"] = boss.at("enemy_gra_scale");
    LastLive::ofEvent(call, LastLive::Raid, teams[0], fought, rewards.write(),
                      {{"raid", raid.id}, {"damage", damage}})
        .begin(call, Reports::ofLive(call, teams, fought, std::move(stage), rewards.write()));
}

void endSortie(Call& call) {
    std::optional<LastLive> last = LastLive::of(call.player);
    // Whether it is still open isn't asked, so a repeated end call is answered too, without paying
    // again.
    if (!last || last->kind != LastLive::Raid || textAt(last->about, "raid") != call.text(0))
        throw Refusal{kNotStarted};
    last->end(call);
}

// --- rewards ---

// Rows of data/presentspec.csv, for those that she hasn't fetched.
enum Cause { Discovery = 11, Victory, Ranking };
struct Reward {
    Cause cause;
    int item, number;
};

// What a raid that is over owes her.
std::vector<Reward> owedFor(const Raid& raid, const Call& call) {
    // Callers must see that the raid is over: only the Victory part asks for its state. Discovery
    // goes to the finder even if she never danced; the others need a rank.
    std::vector<Reward> owed;
    auto addRow = [&](Cause cause, const json::value& row) {
        owed.push_back(
            {cause, row.at("item_id").to_number<int>(), row.at("item_count").to_number<int>()});
    };
    json::object table = rewardsOf(raid.boss, call.master);
    for (const json::value& row : listAt(table, "discovers")) {
        if (raid.finder == call.player.uid()) addRow(Discovery, row);
    }
    const int rank = raid.rankOf(call.player.uid());
    for (auto [item, number] : itemsOf(bossOf(raid, call), "kill_reward")) {
        if (rank > 0 && raid.stateAt(call.now) == Raid::Dead)
            owed.push_back({Victory, item, number});
    }
    for (const json::value& row : listAt(table, "rankings")) {
        // Only the upper end counts, so the rows add up: with rows up to 1, 10 and 100, rank 5
        // gets the last two and rank 1 all three.
        if (rank > 0 && rank <= row.at("rank_range_max").to_number<int>()) addRow(Ranking, row);
    }
    return owed;
}

void sendRewards(Call& call, const Raid& raid) {
    // The raid must be removed from her book afterwards, or the next closeRaids would send all of
    // it again.
    for (const Reward& reward : owedFor(raid, call))
        addPresent(call.player, call.master, {reward.cause, reward.item, reward.number, call.now});
}

void takeRewards(Call& call) {
    std::optional<LastLive> last = LastLive::of(call.player);
    // A sortie that is still being shown counts for her rank.
    if (last && last->isOpen() && textAt(last->about, "raid") == call.text(0)) last->settle(call);
    RaidBook book = bookOf(call);
    // A copy, because remove erases the entry and the receipt still needs it.
    const Raid raid = askedFor(book, call);
    if (raid.stateAt(call.now) == Raid::Alive)
        throw Refusal{kNotNow, "このゲリラライブは、まだ続いています。"};
    // Gone from the book before anything is given, so a second call finds no raid and gets
    // nothing.
    book.remove(raid.id, call.player, *call.society);
    book.keep(call.player, *call.society);

    const int rank = raid.rankOf(call.player.uid());
    const Raid::Part hers = rank > 0 ? raid.ranking[static_cast<size_t>(rank) - 1] : Raid::Part();
    std::map<Cause, json::array> given;
    for (const Reward& reward : owedFor(raid, call)) {
        call.player.give(reward.item, reward.number, call.now);
        given[reward.cause].push_back(rewardOf(reward.item, reward.number));
    }
    call.result["reward_receipt"] = {{"raid_id", raid.id},
                                     {"rank", rank},
                                     {"attack", hers.attack},
                                     {"damage", hers.damage},
                                     {"discover_items", given[Discovery]},
                                     {"felled_items", given[Victory]},
                                     {"ranking_items", given[Ranking]}};
}

// A raid is won for everybody who has danced, whoever has done the last step.
void countWins(Call& call, RaidBook& book) {
    // is_counted is her own part of the raid, so each player counts it for herself, and the caller
    // must keep the book. With no rank yet it stays unmarked: a sortie still to be settled may
    // bring the win later.
    for (Raid& raid : book.raids) {
        if (raid.is_counted || raid.stateAt(call.now) != Raid::Dead) continue;
        if (raid.rankOf(call.player.uid()) == 0) continue;
        raid.is_counted = true;
        countForMissions(call, Deed::RaidWin);
    }
}

}  // namespace

void settleSortie(Call& call, const LastLive& live) {
    RaidBook book = bookOf(call);
    // The boss may have fallen or run out of time since the start; the damage counts for the
    // ranking all the same. If the raid is gone, nothing is added.
    if (Raid* raid = book.find(textAt(live.about, "raid")))
        raid->hit(call.player.uid(), numberAt(live.about, "damage"));
    countWins(call, book);
    book.keep(call.player, *call.society);
}

void closeRaids(Call& call) {
    // Not bookOf: helpers may only be let in once turnBack has dealt with times that lie ahead of
    // the clock.
    RaidBook book = RaidBook::of(call.player, *call.society);
    if (!book.raids.empty()) {
        // Without her boss a raid can neither go on nor pay.
        for (const Raid& raid : std::vector(book.raids)) {
            // Must come before turnBack, which may look the boss up again. Dropped from the
            // society first, the raid only has to leave her book in remove, and because of that
            // remove the loop runs over a copy.
            if (call.master.row("raid_boss", raid.boss)) continue;
            call.society->dropRaid(raid.id);
            book.remove(raid.id, call.player, *call.society);
        }
        book.turnBack(call.master, call.now);
        // The settling and bookOf below read the book anew, so this must be saved first.
        book.keep(call.player, *call.society);
        // A raid stays for as long as she watches a sortie to it.
        std::optional<LastLive> last = LastLive::of(call.player);
        const std::string open = last && last->isOpen() ? textAt(last->about, "raid") : "";
        const bool isWatched = !open.empty() && call.now < last->ends;
        auto isClosed = [&](const Raid& raid) {
            // With kept_until at 3000 and a watched sortie that ends at 3120, the raid stays at
            // 3119 and closes at 3120.
            return call.now > raid.kept_until && !(isWatched && raid.id == open);
        };
        // Settled first, so that its damage still counts for the rank that is paid below.
        if (const Raid* raid = book.find(open); raid && isClosed(*raid)) last->settle(call);

        // Read again, since the settling may have changed the kept book.
        book = bookOf(call);
        // Wins are counted before the raids go, as remove takes the ranking and is_counted with
        // it.
        countWins(call, book);
        for (const Raid& raid : std::vector(book.raids)) {
            if (!isClosed(raid)) continue;
            sendRewards(call, raid);
            book.remove(raid.id, call.player, *call.society);
        }
        book.keep(call.player, *call.society);
    }
    beginRaidMissions(call);
}

void tryToFindRaid(Call& call) {
    const json::object* campaign = campaignOf(call);
    if (!campaign || lacksPermission(call.player, call.master, "raid")) return;
    std::optional<int> ordered = call.takeOrder("raid");
    if (!ordered && call.isInStep) return;
    Dice dice(call.random());
    // A ratio of 30 finds a raid for throws of 0 to 29. below(100) is thrown even if the number
    // was ordered, so the later throw for the boss comes at the same place in the dice.
    if (ordered.value_or(dice.below(100)) >= numberAt(*campaign, "discovery_ratio")) return;

    RaidBook book = bookOf(call);
    auto isRunning = [&](const Raid& raid) {
        return raid.finder == call.player.uid() && raid.stateAt(call.now) == Raid::Alive;
    };
    if (std::ranges::any_of(book.raids, isRunning)) return;
    // beaten is the boss of her last find if that one fell, and leads to next_id. If time ran out
    // it is still 0; without a row, or with a next_id of 0, one of appear_boss is drawn.
    const json::object* beaten = call.master.row("raid_boss", book.beaten);
    const json::array& firsts = listAt(*campaign, "appear_boss");
    int next = beaten ? numberAt(*beaten, "next_id") : 0;
    findRaid(call,
             next ? next : firsts[dice.below(static_cast<int>(firsts.size()))].to_number<int>());
}

void findRaid(Call& call, int boss) {
    if (!call.master.row("raid_boss", boss)) throw Refusal{kNoSuchBoss};
    RaidBook book = bookOf(call);
    const Raid& raid = book.add(call.player, call.master, boss, call.now);
    // catchUp watches this raid from now on and sets beaten when the boss falls. Clearing it here
    // means that a boss who gets away breaks the chain.
    book.last_found = raid.id;
    book.beaten = 0;
    book.keep(call.player, *call.society);
    sendMarshaling(call, raid);
}

void addRaids(Methods& methods) {
    methods["raid/info_all"] = sendRaids;
    methods["raid/marshaling"] = marshal;
    methods["raid/assist"] = askForHelp;
    methods["raid/reward_receipt"] = takeRewards;
    methods["battle/raid_start"] = startSortie;
    methods["battle/raid_end"] = endSortie;
}

}  // namespace world

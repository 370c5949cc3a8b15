// VS lives: the ranking among the neighbours, finding an opponent, and what a live changes.
#include "server/battles/Versus.h"

#include <algorithm>
#include <boost/json/parse.hpp>
#include <cmath>

#include "server/battles/Allowance.h"
#include "server/battles/Dancers.h"
#include "server/battles/Journey.h"
#include "server/battles/LastLive.h"
#include "server/battles/live/Floor.h"
#include "server/battles/Reports.h"
#include "server/battles/Rows.h"
#include "server/battles/Stage.h"
#include "server/core/Permission.h"
#include "server/goods/Shops.h"
#include "server/Methods.h"
#include "server/social/Society.h"
#include "server/town/Missions.h"

namespace world {
namespace {

constexpr int kNotYet = 18001, kNoSuchOpponent = 18002, kNoTeam = 18003, kNotChosen = 30012,
              kNotStarted = 30013;
// A player has the first rating, and no rank, until a first VS live of hers has been settled.
constexpr int kVersusTeam = 3, kFirstRating = 1000, kUnranked = -1;
constexpr int kListed = 20;
constexpr int kByTicket = 2;  // any other way to pay is a free live, or else prisms

// The neighbours from the best down. Their ratings follow from their cards, and stay.
class Ladder {
public:
    struct Rung {
        // These point to the society's own entries, so a ladder mustn't outlive them.
        const std::string* uid;
        const Neighbour* mayor;
        int rating;
    };
    explicit Ladder(const Society& society) {
        for (const auto& [uid, mayor] : society.neighbours())
            rungs.push_back({&uid, &mayor, ratingOf(mayor)});
        // Stable, so neighbours of equal rating keep their order from one request to the next, and
        // so do their ranks.
        std::ranges::stable_sort(rungs, std::greater(), &Rung::rating);
    }
    static int ratingOf(const Neighbour& mayor) {
        // A power of 50000 gives 800 + 100 * 4 = 1200; the root lets ratings grow ever more
        // slowly.
        return 800 + static_cast<int>(std::sqrt(mayor.power / 5) * 4);
    }
    // The player stands above those who are as good.
    int rankOf(int rating) const {
        // Finds the first rung that isn't better. Among 1200, 1100, 1100 and 1000, a rating of
        // 1100 finds index 1, which is rank 2. Below all of them it gives one more than there are
        // rungs.
        auto below = std::ranges::lower_bound(rungs, rating, std::greater(), &Rung::rating);
        return static_cast<int>(below - rungs.begin()) + 1;
    }

    std::vector<Rung> rungs;
};

const json::object& recordOf(const Call& call) {
    return *call.player.find("pvps", "1");
}

// `settleVersus` raises this count, so a live that has only been started doesn't rank her yet.
bool isRanked(const Call& call) {
    return numberAt(recordOf(call), "live_count") > 0;
}

int ratingOf(Call& call) {
    return isRanked(call) ? numberAt(call.player.own(), "rating") : kFirstRating;
}

// --- what she is told ---

json::object standingOf(Call& call) {
    // A copy, so that neither the erasing nor what the allowance writes gets into the player's
    // file.
    json::object record = recordOf(call);
    record.erase("last_live_type");
    Allowance(call.player, call.master, call.now).writeVersus(record);
    return record;
}

// Has the same keys as a neighbour's row, apart from the rank, which `rankingFrom` adds to both.
json::object rowOfPlayer(Call& call) {
    const json::object& pc = call.player.pc();
    const json::object* favourite = call.player.find("agents", textAt(pc, "like_musume"));
    const json::object* team = call.player.find("teams", std::to_string(kVersusTeam));
    return {{"uid", call.player.uid()},
            {"elovalue", ratingOf(call)},
            {"name", pc.at("name")},
            {"level", pc.at("level")},
            {"icon", favourite ? numberAt(*favourite, "data_id") : 0},
            {"total", team ? numberAt(*team, "epower") : 0}};
}

// Twenty rows from that rank on.
json::array rankingFrom(int first, const Ladder& ladder, int ownRank, const json::object& own) {
    json::array rows;
    for (int rank = first; rank < first + kListed; ++rank) {
        // The ladder has only neighbours, so the player is slipped in at her rank and those below
        // her move down by one. If she is third, rank 2 is rung 1 and rank 4 is rung 2. Unranked,
        // she takes no place and nobody moves.
        size_t index = rank - (ownRank != kUnranked && rank > ownRank ? 2 : 1);
        // Her own row needs no rung, so she is shown even when she stands below all the
        // neighbours.
        if (rank != ownRank && index >= ladder.rungs.size()) break;
        json::object row = own;
        if (rank != ownRank) {
            auto [uid, mayor, rating] = ladder.rungs[index];
            row = {{"uid", *uid},
                   {"elovalue", rating},
                   {"name", mayor->name},
                   {"level", mayor->level},
                   {"icon", mayor->favourite},
                   {"total", Dancers::powerOfTeam(*mayor)}};
        }
        row["rank"] = rank;
        rows.push_back(std::move(row));
    }
    return rows;
}

void sendTop(Call& call) {
    renewPrizes(call);
    const Ladder ladder(*call.society);
    const json::object own = rowOfPlayer(call);
    // The second list begins ten ranks above her: at rank 25 it shows 15 to 34, and near the top
    // it begins at 1. Unranked, she is sent -1 and an empty list.
    const int rank = isRanked(call) ? ladder.rankOf(ratingOf(call)) : kUnranked;
    call.result["pvp_tops"] = {
        {"pvp_datas", standingOf(call)},
        {"ranks", rank},
        {"elovalue", own.at("elovalue")},
        {"total", own.at("total")},
        {"icon", own.at("icon")},
        {"superiors_user", rankingFrom(1, ladder, rank, own)},
        {"anteroposterior_user",
         rank == kUnranked ? json::array()
                           : rankingFrom(std::max(rank - kListed / 2, 1), ladder, rank, own)},
        {"pvp_point_list", call.master.rows("pvp_point")}};
}

// Replaces "pvp_tops" as a whole, so after a start or an end it holds the standing without any
// ranking.
void sendStanding(Call& call) {
    call.result["pvp_tops"].emplace_object()["pvp_datas"] = standingOf(call);
}

// --- a live ---

Team teamOf(const Call& call) {
    if (lacksPermission(call.player, call.master, "pvp"))
        throw Refusal{kNotYet, "市長ランクが上がると、VSライブに参加できます。"};
    Team team = Dancers::ofPlayer(call.player, call.master, kVersusTeam);
    if (agentsOf(team).empty()) throw Refusal{kNoTeam};
    return team;
}

void chooseOpponent(Call& call) {
    constexpr int kReach = 8;  // ranks to each side
    // Called for its refusals alone, so that nobody gets an opponent whom she couldn't meet.
    teamOf(call);
    const Ladder ladder(*call.society);
    // Also the index of the first rung that isn't better than she is. At 20 the draw is from 12 to
    // 27, eight on either side; at the ends of the ladder there are fewer.
    const int below = ladder.rankOf(ratingOf(call)) - 1;
    const int last = static_cast<int>(ladder.rungs.size()) - 1;
    if (last < 0) throw Refusal{kNoSuchOpponent};
    int index = Dice(call.random())
                    .between(std::max(below - kReach, 0), std::min(below + kReach - 1, last));
    // `start` accepts only the opponent stored here.
    call.result["opponent_user"] = call.player.own()["opponent"] = *ladder.rungs[index].uid;
}

// Her stage's crowd, worth a share of both teams' bars.
Venue venueOf(const Stage& stage, const BySide<Team>& teams) {
    constexpr int kShares = 5;
    Venue venue = stage.venue();
    venue.worth = 0;
    for (const Team& team : teams) {
        for (const std::optional<Dancer>& dancer : team) {
            // Each dancer's share is rounded down by itself: 1004 gives 200. Empty places count
            // nothing.
            if (dancer) venue.worth += dancer->strength[Gdp] / kShares;
        }
    }
    return venue;
}

void fight(Call& call, const std::string& uid) {
    const Neighbour& opponent = call.society->neighbours().at(uid);
    BySide<Team> teams{teamOf(call), Dancers::ofNeighbour(call.master, opponent)};
    // Must come before the fight, and both sides get these skills, the neighbour's team as well.
    for (Team& team : teams)
        Dancers::addEventSkills(team, call.master, Dancers::Event::Versus, call.now);
    // Only the venue and the looks of this stage are used; its own opponents and what they pay
    // play no part.
    const Stage stage(call.master, Journey(call.player, call.master).here(), false);
    const Venue venue = venueOf(stage, teams);
    Dice dice(call.random());
    const Live fought = Live::fight(teams, venue, dice);

    json::array buildings = Dancers::buildingsOf(*teams[1][kPlaces / 2], call.master);
    std::ranges::rotate(buildings, buildings.begin() + 1);  // clients want her landmark last here
    json::object place = stage.describe(buildings);
    place["gdp_capacity"] = venue.worth;
    // A VS live pays no experience, gold or items, but the reply still needs the keys. Points come
    // when it is settled.
    const json::object reward = Rewards().write();
    json::object record = Reports::ofLive(call, teams, fought, std::move(place), reward);
    record["enemy"] = {{"name", opponent.name}, {"level", opponent.level}};
    // Fixes at the start what `settleVersus` will need. A percentage of 120 is stored as 20, to
    // which the 100 is added again there.
    LastLive::ofEvent(call, LastLive::Versus, teams[0], fought, reward,
                      {{"opponent", uid},
                       {"rating", Ladder::ratingOf(opponent)},
                       {"more_points", fought.rewardPercent(Handle::MoreVersusPoints) - 100}})
        .begin(call, std::move(record));
}

// One choice of an opponent is good for one live. Asked for again, the open one costs nothing.
void start(Call& call) {
    const std::string& uid = call.text(0);
    const int payment = call.number(1);
    // The choice is gone once a live has started, so a repeated request lands here. If that live
    // is still open against the same opponent, its stored start is sent again, without a new
    // payment or a new fight.
    if (uid.empty() || textAt(call.player.own(), "opponent") != uid) {
        std::optional<LastLive> last = LastLive::of(call.player);
        if (!last || !last->isOpen() || last->kind != LastLive::Versus ||
            textAt(last->about, "opponent") != uid)
            throw Refusal{kNotChosen};
        last->begin(call, json::parse(last->start).as_object());
        return sendStanding(call);
    }
    // An earlier live that is still open is settled before this one takes its place as the last
    // live.
    settleOpenLive(call);
    Allowance allowance(call.player, call.master, call.now);
    payment == kByTicket ? allowance.payVersusWithTicket() : allowance.payVersus();
    call.player.own().erase("opponent");
    countForMissions(call, Deed::VsLive);
    fight(call, uid);
    sendStanding(call);
}

// What the client says of opponent and result counts for nothing.
void end(Call& call) {
    std::optional<LastLive> last = LastLive::of(call.player);
    if (!last || last->kind != LastLive::Versus) throw Refusal{kNotStarted};
    last->end(call);
    // `settleVersus` has stored this, so the answer can be given again. The standing is added
    // fresh to the copy.
    json::object result = call.player.own().at("versus_result").as_object();
    result["atk_pvps"] = standingOf(call);
    call.result["pvp_logs"] = std::move(result);
    call.player.edit("pvps", "1");  // also for one who has missed the first answer
    sendStanding(call);
}

// Both ends of a range belong to it, and the first row that fits counts. A rank outside all of
// them earns 0.
int pointsAt(int rank, bool isWon, const Master& master) {
    for (const json::value& value : master.rows("pvp_point")) {
        const json::object& row = value.get_object();
        if (numberAt(row, "rank_range_min") <= rank && rank <= numberAt(row, "rank_range_max"))
            return numberAt(row, isWon ? "win_point" : "lose_point");
    }
    return 0;
}

}  // namespace

void settleVersus(Call& call, const LastLive& live) {
    constexpr double kMostAtStake = 32, kTenToOne = 400;  // as in chess
    const Ladder ladder(*call.society);
    // Both must be read before "live_count" goes up: from then on she is ranked, and `ratingOf`
    // would no longer give a newcomer her first rating.
    const int before = ratingOf(call), rank = ladder.rankOf(before);
    const double lead = before - numberAt(live.about, "rating");
    // The share of wins to be expected. At 1200 against 1000 it is about 0.76, so a win brings 32
    // * 0.24, rounded to 8, and a loss takes 24. Between equals it is 16 either way.
    const double expected = 1 / (1 + std::pow(10, -lead / kTenToOne));
    const int after =
        before + static_cast<int>(std::lround(kMostAtStake * (live.isWon - expected)));

    json::object& record = call.player.edit("pvps", "1");
    auto add = [&](const char* count, int more) {
        int all = numberAt(record, count) + more;
        record[count] = all;
    };
    add("live_count", 1);
    add(live.isWon ? "win_count" : "lose_count", 1);
    // Points go by the rank from before the live, not by the one it leads to.
    add("pvp_point",
        share(pointsAt(rank, live.isWon, call.master), 100 + numberAt(live.about, "more_points")));
    record["last_live_time"] = call.now;
    call.player.own()["rating"] = after;
    // Kept in the file for `end` to send. Both ranks are from the same ladder, as a live changes
    // only the player's rating and not the neighbour's.
    call.player.own()["versus_result"] = {{"is_win", live.isWon ? 1 : 0},
                                          {"before_atk_pvp_rank", rank},
                                          {"before_atk_pvp_elo", before},
                                          {"new_atk_pvp_rank", ladder.rankOf(after)},
                                          {"new_atk_pvp_elo", after}};
}

// One live takes the last three in this order: the preparation leaves the opponent for the start,
// and the start leaves the live for the end.
void addVersus(Methods& methods) {
    methods["pvp/pvp_top"] = sendTop;
    methods["pvp/pvp_preparation"] = chooseOpponent;
    methods["battle/pvp_start"] = start;
    methods["pvp/pvp_end"] = end;
}

}  // namespace world

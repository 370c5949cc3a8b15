/*
 * Plays a live turn by turn and keeps what happens as a list of steps, which Replay turns into
 * records and rewardPercent reads for its passives. Simulation copies the teams onto a floor,
 * applies the passive skills, and then repeats one turn: guests come, each side may use a skill,
 * the dancers perform, buffs run out and the guests are split. Its methods share that floor, and
 * note copies the bars and townspeople from it into each step. All rolls come from one Dice in a
 * fixed order, so an added or moved roll changes the rest of a live for the same seed.
 */
#include "server/battles/live/Live.h"

#include <algorithm>

#include "server/battles/live/Casting.h"
#include "server/battles/live/Floor.h"

namespace world {
namespace {

// All in percent.
constexpr int kGuestsVary = 20, kPointsVary = 20;
constexpr int kLeastGreatChance = 5, kGreatChanceByWit = 30, kGreatPoints = 60;
constexpr int kCharmed = 50;
constexpr int kLeastCost = 50;  // of a guest's worth; appeal against stamina adds up to 100

// Works only as long as the reward handles stand in one unbroken run in Handle.
bool isAboutRewards(const Skill& skill) {
    return skill.handle >= Handle::MoreGold && skill.handle <= Handle::MoreVersusPoints;
}

// Plays a live through, and notes every step of it.
class Simulation {
public:
    Simulation(const BySide<Team>& teams, const Venue& venue, Dice& dice)
        : mVenue(venue), mDice(dice) {
        for (int side = 0; side < kSides; ++side) enter(side, teams[side]);
        // A turn notes 19 steps at most: 2 for guests, 2 skills, 10 performances and 5 to close
        // it. The 4 are the beginning, the two lists of passives and the end.
        mSteps.reserve(static_cast<size_t>(venue.turns) * 20 + 4);
    }

    Live run() {
        note(begin(Step::Begin));
        applyPassives();
        for (;; ++mFloor.turn) {
            playTurn();
            bool isDecided = mFloor.sides[0].bar == 0 || mFloor.sides[1].bar == 0;
            // Leaves before the turn is counted up, so the closing steps carry the last turn
            // played.
            if (isDecided || mFloor.turn >= mVenue.turns) break;
        }
        const auto& [own, other] = mFloor.sides;
        // Compares how full the bars are without dividing: 300 of 400 beats 500 of 1000, as 300000
        // is more than 200000. A tie is a loss for the player. The products need 64 bits.
        bool isWon = mVenue.needsKnockOut ? other.bar == 0
                                          : std::int64_t{own.bar} * other.capacity >
                                                std::int64_t{other.bar} * own.capacity;
        // Noted after a loss too, only empty, because rewardPercent counts on finding this step.
        note(passives(Step::RewardPassives, [&](const Performer& one, const Skill& skill) {
            return isWon && one.side == 0 && isAboutRewards(skill);
        }));
        note(begin(Step::End));
        return {std::move(mSteps), isWon};
    }

private:
    Step begin(Step::Action action) const { return {action, mFloor.turn}; }
    // Takes the bars and the field as they are now, so the floor has to change before the step is
    // noted.
    void note(Step step) {
        step.shown = mFloor.shown;
        for (int side = 0; side < kSides; ++side) {
            step.bars[side] = mFloor.sides[side].bar;
            // Those who have gone over are still on a client's field.
            for (int i = 0; i < kElements; ++i) step.shown[i] += mFloor.sides[side].shownWon[i];
        }
        mSteps.push_back(std::move(step));
    }

    // --- before the first turn ---

    void enter(int index, const Team& team) {
        Side& side = mFloor.sides[index];
        for (int place = 0; place < kPlaces; ++place) {
            if (!team[place]) continue;
            // The dancer's strength and skills are copied, so passives and resting skills leave
            // the team as it was. Her position comes from her place, and gaps in a team don't
            // shift it.
            side.performers.push_back(
                {index, positionOf(index, place), team[place]->strength, team[place]->skills});
        }
        fillBar(side);
    }

    static void fillBar(Side& side) {
        int gdp = 0;
        for (const Performer& one : side.performers) gdp += one.strength[Gdp];
        // Never less than 1, even for an empty team, since moveBar needs a capacity of at least
        // its lower limit.
        side.bar = side.capacity = std::max(gdp, 1);
    }

    // Goes through the dancers one after another, so each owner's skills stay together. Replay's
    // passivesOf groups them by that.
    Step passives(Step::Action action, auto isMeant) const {
        Step step = begin(action);
        for (const Side& side : mFloor.sides) {
            for (const Performer& one : side.performers) {
                for (const Skill& skill : one.skills) {
                    if (skill.isPassive && isMeant(one, skill))
                        step.passives.push_back({one.position, skill});
                }
            }
        }
        return step;
    }

    void applyPassives() {
        for (Side& side : mFloor.sides) {
            for (Performer& one : side.performers) {
                for (const Skill& skill : one.skills) {
                    if (skill.isPassive) applyPassive(one, skill);
                }
            }
            // The bar was filled from the bare strength when she entered; passives may have
            // changed her GDP since.
            fillBar(side);
        }
        // Skills for more guests are left out here because welcomeGuests notes them in each turn.
        note(passives(Step::Passives, [](auto&, const Skill& skill) {
            return skill.handle != Handle::MoreGuests;
        }));
    }

    void applyPassive(Performer& owner, const Skill& skill) {
        if (skill.handle == Handle::MoreGuests) mFloor.guestPercent += skill.value - 100;
        skill.applyTo(owner.strength);
    }

    // --- a turn ---

    void playTurn() {
        welcomeGuests();
        for (Side& side : mFloor.sides) useSkill(side);
        // The sides take turns, so that the crowd sways.
        for (size_t i = 0; i < kPlaces; ++i) {
            for (Side& side : mFloor.sides) {
                if (i < side.performers.size()) perform(side.performers[i]);
            }
        }
        note(begin(Step::AfterPerformances));
        note(begin(Step::TeamPerformance));
        BySide<int> cost = {costOfGuests(0), costOfGuests(1)};  // while the buffs still hold
        endBuffs();
        gather(cost);
        note(begin(Step::TurnEnd));
    }

    int varied(int value, int by) { return share(value, mDice.between(100 - by, 100 + by)); }

    void welcomeGuests() {
        // The won counts must start from nothing, as both Casting::takeGuests and splitGuests add
        // to them.
        for (Side& side : mFloor.sides) side.points = side.won = side.shownWon = {};
        mFloor.shown = {};
        Step regulars = passives(Step::GuestPassives, [](auto&, const Skill& skill) {
            return skill.handle == Handle::MoreGuests;
        });
        if (!regulars.passives.empty()) note(std::move(regulars));

        for (int i = 0; i < kElements; ++i) {
            // With 100 guests and 10 more each turn, turn 3 has 120. A guestPercent of 150 makes
            // that 180, and chance makes it 144 to 216.
            int usual = mVenue.guests[i] + mVenue.moreEachTurn[i] * (mFloor.turn - 1);
            mFloor.guests[i] = varied(share(usual, mFloor.guestPercent), kGuestsVary);
        }
        // The total has to be known before scaling: of 1000 guests, 300 farmers become 60 of the
        // 200 townspeople. Up to 200 guests are shown one for one.
        int all = sum(mFloor.guests);
        for (int i = 0; i < kElements; ++i)
            mFloor.shown[i] = share(mFloor.guests[i], std::min(all, kMostShown), all);
        note(begin(Step::Guests));
    }

    // One of a side in a turn, or a live would take minutes.
    void useSkill(Side& side) {
        std::vector<std::pair<Performer*, Skill*>> ready;
        for (Performer& one : side.performers) {
            if (one.isUnder(Handle::Sleep) || one.isUnder(Handle::Cold)) continue;
            for (Skill& skill : one.skills) {
                if (skill.isPassive || skill.firstTurn > mFloor.turn) continue;
                // A chance of 20 under a percentOf of 150 is rolled as 30. The roll comes before
                // isWorthIt, so it is spent even on a skill that then turns out useless.
                if (!mDice.chance(share(skill.chance, one.percentOf(kChanceState)))) continue;
                if (Casting{mFloor, one, skill}.isWorthIt()) ready.emplace_back(&one, &skill);
            }
        }
        if (ready.empty()) return;
        // All that are ready have the same odds here, whatever their own chance was. Those not
        // picked don't rest and may come up again next turn.
        auto [user, skill] = ready[mDice.below(static_cast<int>(ready.size()))];
        Step step = begin(Step::SkillUse);
        Casting{mFloor, *user, *skill}.perform(mDice, step);
        // Used in turn 2 with a rest of 3, it can come again in turn 5.
        skill->firstTurn = mFloor.turn + skill->rest;
        note(std::move(step));
    }

    bool isGreat(const Performer& one) {
        // Bad luck is asked first and so beats good luck if she has both.
        if (one.isUnder(Handle::Unlucky)) return false;
        if (one.isUnder(Handle::Lucky)) return true;
        int wit = one.status(Wit), calm = mFloor.otherThan(one.side).average(Calm);
        // Equal wit and calm give 5 + 15 = 20 percent; the most is 35.
        return mDice.chance(kLeastGreatChance + share(kGreatChanceByWit, wit, wit + calm));
    }

    void perform(const Performer& one) {
        Side& side = mFloor.sides[one.side];
        Step step = begin(Step::Performance);
        step.position = one.position;
        step.isAsleep = one.isUnder(Handle::Sleep);
        if (!step.isAsleep) {
            // One roll for all three elements, from 80 to 120 percent, or from 40 to 60 if she is
            // charmed.
            int form = varied(one.isUnder(Handle::Charm) ? kCharmed : 100, kPointsVary);
            for (int i = 0; i < kElements; ++i) {
                // Relies on Status beginning with the three elements, in the order of Elements.
                step.points[i] = share(one.status(static_cast<Status>(i)), form);
                side.points[i] += step.points[i];
                // On a tie the earlier element stays the great one.
                if (step.points[i] > step.points[step.greatElement]) step.greatElement = i;
            }
            if (isGreat(one))
                step.greatPoints = share(step.points[step.greatElement], kGreatPoints);
            side.points[step.greatElement] += step.greatPoints;
            // With 400 GDP, a percentOf of 110 gives the bar 40 and one of 90 takes 40. Without
            // such a buff it is 0.
            side.moveBar(share(one.strength[Gdp], one.percentOf(kGdpState) - 100));  // her mood
        }
        note(std::move(step));
    }

    void endBuffs() {
        Step step = begin(Step::BuffsEnd);
        for (Side& side : mFloor.sides) {
            for (Performer& one : side.performers) {
                // The turn of use counts: a buff of 1 turn ends in the turn it was cast, after the
                // performances.
                for (Buff& buff : one.buffs) --buff.turnsLeft;
                std::erase_if(one.buffs, [](const Buff& buff) { return buff.turnsLeft <= 0; });
                if (!one.buffs.empty()) step.stillBuffed.push_back(one.position);
            }
        }
        note(std::move(step));
    }

    // Percent of their worth that a side's guests take from the other.
    int costOfGuests(int side) {
        // Equal averages cost 100 percent, 300 appeal against 100 stamina costs 125. If both are
        // 0, the least cost remains.
        int appeal = mFloor.sides[side].average(Appeal);
        return kLeastCost + share(100, appeal, appeal + mFloor.otherThan(side).average(Stamina));
    }

    void splitGuests() {
        auto& [own, other] = mFloor.sides;
        for (int i = 0; i < kElements; ++i) {
            // Where nobody has a point, they go half and half.
            int all = own.points[i] + other.points[i];
            auto split = [&](int& people, int& toOwn, int& toOther) {
                int hers = all > 0 ? share(people, own.points[i], all) : people / 2;
                toOwn += hers;
                // The other side gets the remainder, so rounding loses nobody: 101 people at 300
                // points to 600 go 33 and 68. Added, because some may have been taken by a skill
                // before.
                toOther += std::exchange(people, 0) - hers;
            };
            split(mFloor.guests[i], own.won[i], other.won[i]);
            split(mFloor.shown[i], own.shownWon[i], other.shownWon[i]);
        }
    }

    void gather(const BySide<int>& cost) {
        splitGuests();
        Step step = begin(Step::Gathering);
        for (int index = 0; index < kSides; ++index) {
            const Side& side = mFloor.sides[index];
            step.sums[index] = side.points;
            step.won[index] = side.won;
            step.shownWon[index] = side.shownWon;
            // Clients let no side without points attack.
            if (sum(side.points) == 0) continue;
            // Measured against the first turn's guests, so bigger crowds later hit harder. With a
            // worth of 1000 for 500 guests, 250 won are worth 500, and at a cost of 125 percent
            // they take 625.
            int worth = share(mVenue.worth, sum(side.won), sum(mVenue.guests));
            mFloor.otherThan(index).bar -= share(worth, cost[index]);
        }
        // If both bars run out, the side that was hit less far beyond it stays on her feet.
        auto& [own, other] = mFloor.sides;
        // Must come before the bars are cut off at 0, which would hide the difference. At -30 and
        // -50 the first is set to 1; if they are equal, the player's side loses.
        if (own.bar <= 0 && other.bar <= 0) (own.bar > other.bar ? own : other).bar = 1;
        for (Side& side : mFloor.sides) side.bar = std::max(side.bar, 0);
        note(std::move(step));
    }

    const Venue& mVenue;
    Dice& mDice;
    Floor mFloor;
    std::vector<Step> mSteps;
};

}  // namespace

Live Live::fight(const BySide<Team>& teams, const Venue& venue, Dice& dice) {
    return Simulation(teams, venue, dice).run();
}

int Live::rewardPercent(Handle handle) const {
    int percent = 100;
    // Needs a live that fight has made, where this step is always present. Passives of 120 and 110
    // come to 130 percent, and a lost live gives 100.
    auto step = std::ranges::find(steps, Step::RewardPassives, &Step::action);
    for (const Step::Passive& passive : step->passives) {
        if (passive.skill.handle == handle) percent += passive.skill.value - 100;
    }
    return percent;
}

}  // namespace world

/*
 * Works out one use of one skill. Simulation asks isWorthIt first and calls perform only if the
 * answer is yes; perform then changes the floor, which Casting holds by reference, and writes the
 * same change into the step for the clients. Skills for bars and guests act on a whole side or
 * crowd and give a single hit on the skill's aim. The others pick dancers, and only these roll the
 * dice.
 */
#include "server/battles/live/Casting.h"

#include <algorithm>

namespace world {

bool Casting::isWorthIt() const {
    switch (skill.handle) {
        case Handle::MoveGdp:
        case Handle::ShareOfGdp:
            return barChange() != 0;
        case Handle::MoreGuests:
            return true;
        // Counted in townspeople, since these are what a client can move: 10 percent of 9 shown is
        // 0, so the skill is left alone even if guests would turn.
        case Handle::TurnGuests:
            return share(floor.shown[turnedElement()], skill.value) > 0;
        case Handle::TakeGuests:
            return share(floor.shown[Farming], skill.value) > 0;
        default:
            return !candidates().empty();
    }
}

void Casting::perform(Dice& dice, Step& step) const {
    step.position = user.position;
    step.skill = skill;
    Step::Hit hit{static_cast<int>(skill.aim), true};
    switch (skill.handle) {
        case Handle::MoveGdp:
        case Handle::ShareOfGdp:
            step.barChange[sideOfBar()] = floor.sides[sideOfBar()].moveBar(barChange());
            break;
        case Handle::MoreGuests:
            // A value of 120 adds 20 points to what is there already. This turn's guests have come
            // by now, so it tells from the next turn on.
            floor.guestPercent += skill.value - 100;
            break;
        case Handle::TurnGuests:
            turnGuests(step);
            break;
        case Handle::TakeGuests:
            hit.buffs.push_back(takeGuests(step));
            break;
        default:
            std::vector<Performer*> targets = candidates();
            dice.keep(targets, skill.count);
            // Dice::keep leaves them shuffled. The order also decides who gets which roll in
            // reach.
            std::ranges::sort(targets, {}, &Performer::position);
            for (Performer* target : targets) step.hits.push_back(reach(*target, dice));
            return;
    }
    step.hits.push_back(std::move(hit));
}

// --- dancers ---

std::vector<Performer*> Casting::candidates() const {
    if (skill.aim == Aim::Herself) return {&user};
    auto isToBeRemoved = [&](const Buff& buff) {
        // A skill that removes good things looks for friendly buffs, any other removal for hostile
        // ones.
        return buff.skill.isHostile() != (skill.look == kRemovesGood);
    };
    std::vector<Performer*> all;
    Side& side = skill.isHostile() ? floor.otherThan(user.side) : floor.sides[user.side];
    for (Performer& one : side.performers) {
        if (skill.handle != Handle::Remove || std::ranges::any_of(one.buffs, isToBeRemoved))
            all.push_back(&one);
    }
    return all;
}

Step::Hit Casting::reach(Performer& target, Dice& dice) const {
    constexpr int kMostResisted = 50;
    if (skill.isHostile()) {
        int calm = target.status(Calm);
        // Equal calm gives 25 percent, 300 against 100 gives 37, and it stays at 50 or below.
        bool isResisted = dice.chance(share(kMostResisted, calm, calm + user.status(Calm)));
        if (isResisted || target.isUnder(Handle::PokerFace)) return {target.position, false};
    }
    // Clients show her free of everything after a removal, so she is.
    if (skill.handle == Handle::Remove) {
        target.buffs.clear();
        return {target.position, true};
    }
    // A buff of the same look and state is replaced, not stacked, and the new one goes last, as
    // Step::Hit promises.
    std::erase_if(target.buffs, [&](const Buff& buff) {
        return buff.skill.look == skill.look && buff.skill.state == skill.state;
    });
    target.buffs.push_back({skill, skill.turns});
    return {target.position, true, target.buffs};
}

// --- bars ---

int Casting::sideOfBar() const {
    return skill.aim == Aim::OwnGdp ? user.side : 1 - user.side;
}

int Casting::barChange() const {
    const Side& side = floor.sides[sideOfBar()];
    int amount =
        share(skill.handle == Handle::ShareOfGdp ? side.bar : user.strength[Gdp], skill.value);
    // With 900 of 1000 in the bar, a gain of 300 becomes 100. With 50 left, a loss of 80 becomes
    // 49.
    return skill.aim == Aim::OwnGdp ? std::min(amount, side.capacity - side.bar)
                                    : -std::min(amount, side.bar - 1);
}

// --- guests ---

// The one of the other two that has more guests.
int Casting::turnedElement() const {
    // States 1 to 3 stand for the element turned to, counted from 1: state 1 turns to 0 and looks
    // at 1 and 2.
    int one = skill.state % kElements, other = (skill.state + 1) % kElements;
    return floor.guests[one] >= floor.guests[other] ? one : other;
}

void Casting::turnGuests(Step& step) const {
    // Settled before anybody moves, because the move can change which element has more.
    int from = turnedElement(), to = skill.state - 1;
    step.guestChange[to] = share(floor.guests[from], skill.value);
    step.guestChange[from] = -step.guestChange[to];
    for (Elements* people : {&floor.guests, &floor.shown}) {
        int turned = share((*people)[from], skill.value);
        (*people)[from] -= turned;
        (*people)[to] += turned;
    }
}

// Always those who like farming: clients send no others. They learn how many from a buff's value.
Buff Casting::takeGuests(Step& step) const {
    int taken = share(floor.guests[Farming], skill.value);
    int shown = share(floor.shown[Farming], skill.value);
    floor.guests[Farming] -= taken;
    floor.shown[Farming] -= shown;
    floor.sides[user.side].won[Farming] += taken;
    floor.sides[user.side].shownWon[Farming] += shown;
    step.guestChange[Farming] = -taken;
    Buff count{skill};
    count.skill.value = shown;
    return count;
}

}  // namespace world

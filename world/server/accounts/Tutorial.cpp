/*
 * Leads a new player along the saved steps of "tutorial_sequence" and gives her what
 * "tutorial_serve" has for them. goTo checks the wanted step, takes back the old one's material if
 * she has melted there, writes the new step, then gives what is due and tops up. step() and
 * material() read the record anew at each call, so their answers change as soon as goTo has
 * written tutorial_step.
 */
#include "server/accounts/Tutorial.h"

#include <algorithm>

#include "server/battles/Rows.h"
#include "server/core/Master.h"
#include "server/core/Player.h"
#include "server/Methods.h"

namespace world {
namespace {

const Refusal kWrongStep{2001, "チュートリアルの進み方が正しくありません。"};
// The labels of "tutorial_sequence" whose steps are saved, in the order of the road.
constexpr int kEnd = 17;
// The place in this row counts, not the number: after 3 comes 18, then 8. goTo takes the first
// label whose ID is above the present step.
constexpr int kSaved[] = {3, 18, 8, 9, 10, 11, 12, 13, 14, 15, 16, kEnd};

}  // namespace

int Tutorial::step() const {
    return numberAt(player.pc(), "tutorial_step");
}

int Tutorial::idOf(int label) const {
    for (const json::value& row : master.rows("tutorial_sequence")) {
        if (row.at("label") == label) return numberAt(row.get_object(), "ID");
    }
    // Not above a step of 0 or more, so goTo passes over a label that has no row.
    return 0;
}

bool Tutorial::isRunning() const {
    return step() < idOf(kEnd);
}

void Tutorial::goTo(int wanted) {
    const int* next = std::ranges::find_if(kSaved, [&](int label) { return idOf(label) > step(); });
    bool isNext = next != std::end(kSaved) && wanted == idOf(*next);
    if (!isNext && wanted != step() && wanted != kSkipped) throw kWrongStep;
    // Must come before the new step is written, for material() goes by the present one.
    if (wanted != step() && numberAt(player.own(), "melted_at") == step()) takeBackMaterial();
    // Asked before the write, so that the move onto the last step still gives what is due; moves
    // after it don't.
    bool wasRunning = isRunning();
    player.editPc()["tutorial_step"] = wanted;
    if (wasRunning) giveWhatIsDue();
    // After the gifts, so that buildings just given are counted and only the shortfall is added.
    topUp();
}

// A gift that belongs to a method is given by that, unless she has passed its step without it.
void Tutorial::giveWhatIsDue() {
    for (const json::value& value : master.rows("tutorial_serve")) {
        const json::object& row = value.get_object();
        // Used as a number below: with a seq_id of 5, a plain gift is due from step 5, a method's
        // from step 6.
        bool isDrawn = !textAt(row, "prot").empty();
        if (step() < numberAt(row, "seq_id") + isDrawn) continue;
        // The methods' rows share one mark, so no more than one of them is given here.
        std::string mark =
            isDrawn ? "had_lesson_draw" : "had_gift_" + std::to_string(numberAt(row, "ID"));
        if (!player.own().emplace(mark, true).second) continue;
        for (const json::value& gift : listAt(row, "gets")) {
            player.give(numberAt(gift.get_object(), "item_id"),
                        numberAt(gift.get_object(), "item_num"), now);
        }
    }
}

std::map<int, int> Tutorial::material() const {
    std::map<int, int> buildings;
    for (const json::value& row : master.rows("tutorial_serve")) {
        if (row.at("seq_id") != step()) continue;
        for (const json::value& gift : listAt(row.get_object(), "gets")) {
            int item = numberAt(gift.get_object(), "item_id");
            if (master.row("equip", item))
                buildings[item] = numberAt(gift.get_object(), "item_num");
        }
    }
    return buildings;
}

std::vector<std::string> Tutorial::unworn(int building) const {
    std::vector<std::string> ids;
    for (const json::value& equip : player.all("equips")) {
        if (equip.at("data_id") == building && equip.at("attach_to").at(0) == "")
            ids.emplace_back(equip.at("equip_id").as_string());
    }
    return ids;
}

void Tutorial::topUp() {
    for (auto [building, number] : material())
        player.give(building, number - static_cast<int>(unworn(building).size()), now);
}

// Every unworn copy of those buildings goes, however many the step gave. unworn() has gathered the
// ids beforehand, so removing doesn't disturb a loop over the equips.
void Tutorial::takeBackMaterial() {
    for (auto [building, number] : material()) {
        for (const std::string& id : unworn(building)) player.remove("equips", id);
    }
}

void addTutorial(Methods& methods) {
    methods["city/tutorialstep"] = [](Call& call) {
        Tutorial{call.player, call.master, call.now}.goTo(call.number(0));
    };
}

}  // namespace world

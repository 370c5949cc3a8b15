// Who stands where in the three teams.
#include <algorithm>

#include "server/battles/Rows.h"
#include "server/battles/Teams.h"
#include "server/core/Permission.h"
#include "server/core/Player.h"
#include "server/girls/Girl.h"

namespace world {
namespace {

constexpr int kWrongPosition = 11000, kCentreStays = 11001, kCentreEmpty = 11002;
constexpr size_t kCentre = 2;  // places count from 0, the positions of a call from 1

// The team that a call's first argument names.
TeamMembers membersOf(const Call& call) {
    // Teams are kept under their number written as text. What is returned is a copy, so a refusal
    // later in the call leaves the stored team as it was.
    const json::object* team = call.player.find("teams", std::to_string(call.number(0)));
    if (!team) throw Refusal{kWrongPosition};
    TeamMembers members;
    for (size_t place = 0; place < members.size(); ++place)
        members[place] = team->at("agent_ids").at("from1").at(place).as_string();
    return members;
}

bool isOpen(const Call& call, size_t place) {
    // The range is tested first, so that a place outside the team is simply closed and no
    // permission is looked up for it. Place 2 asks for "team/pos3".
    return place < TeamMembers().size() &&
           !lacksPermission(call.player, call.master, "team/pos" + std::to_string(place + 1));
}

size_t placeOf(const TeamMembers& members, const std::string& agent) {
    // Gives members.size() for a girl who isn't in the team; callers rely on that being no valid
    // place.
    return static_cast<size_t>(std::ranges::find(members, agent) - members.begin());
}

void form(Call& call, const TeamMembers& members) {
    // Every change of a team ends here, so none is stored without someone in the centre.
    if (members[kCentre].empty()) throw Refusal{kCentreEmpty};
    formTeam(call.player, call.number(0), members);
    reckonAnew(call);
}

void place(Call& call) {
    TeamMembers members = membersOf(call);
    // Position 0 wraps round to a huge place, which isOpen() then turns down together with those
    // that are too high.
    size_t to = static_cast<size_t>(call.number(1)) - 1;
    const std::string& agent = call.text(2);
    girlOf(call, agent);
    if (!isOpen(call, to)) throw Refusal{kWrongPosition};
    // A girl already in the team changes places with whoever stands at the target, so she is never
    // in it twice. With A in the centre and B at place 0, putting A at position 1 moves B to the
    // centre. If the target is empty, the centre would be left empty, hence the refusal.
    if (size_t from = placeOf(members, agent); from < members.size()) {
        if (from == kCentre && members[to].empty()) throw Refusal{kCentreStays};
        members[from] = members[to];
    }
    members[to] = agent;
    form(call, members);
}

void takeOut(Call& call) {
    TeamMembers members = membersOf(call);
    girlOf(call, call.text(1));
    size_t from = placeOf(members, call.text(1));
    // Also catches a girl who isn't in this team, as her place is then past the end.
    if (!isOpen(call, from)) throw Refusal{kWrongPosition};
    if (from == kCentre) throw Refusal{kCentreStays};
    members[from].clear();
    form(call, members);
}

void suggest(Call& call) {
    // The result isn't needed, only the refusal if there is no such team.
    membersOf(call);
    // Must come before the sorting, which goes by the power stored in each record.
    reckonAnew(call);
    std::vector<const json::object*> girls;
    for (const json::value& girl : call.player.all("agents")) girls.push_back(&girl.get_object());
    // Strongest first; girls of equal power keep the order of their records, so the same call
    // gives the same team.
    std::ranges::stable_sort(girls, std::greater(), [](const json::object* girl) {
        return numberAt<std::int64_t>(*girl, "epower");
    });
    TeamMembers members;
    auto next = girls.begin();
    for (size_t place : {2, 1, 3, 0, 4}) {  // from the centre outwards
        // A closed place doesn't use up a girl: the next strongest waits for the next open one.
        // Without any girls the centre stays empty, and form() refuses.
        if (next != girls.end() && isOpen(call, place))
            members[place] = textAt(**next++, "agent_id");
    }
    form(call, members);
}

}  // namespace

void addFormation(Methods& methods) {
    methods["agent/teams"] = [](Call& call) { call.result["teams"] = call.player.all("teams"); };
    methods["agent/setteam"] = place;
    methods["agent/unsetteam"] = takeOut;
    methods["agent/suggest"] = suggest;
}

}  // namespace world

#pragma once

#include <boost/json/object.hpp>

#include "server/battles/live/Live.h"

namespace world {

struct Call;

// The reply's "battle", whatever kind of live it tells of. Every key is sent, or clients would keep
// that of an earlier reply.
namespace Reports {

// A live from beginning to end, to be shown from now on. The centre stands for the other side.
json::object ofLive(const Call& call, const BySide<Team>& teams, const Live& live,
                    json::object stage, json::object reward);

// Puts a record under that name into the reply, with the estimate. The player is as she will stay.
void send(Call& call, const char* name, json::object record);
// The same for a start or an end, which also tell how the mayor and these of her girls stand. It
// reads the day's counts from the battle record, so it comes after what adds them.
void sendWithStanding(Call& call, const char* name, json::object record, const json::array& agents);

// Each of these adds what the one before it does, too.
void addDaily(Call& call);
void addStageList(Call& call);

}  // namespace Reports
}  // namespace world

#pragma once

#include <string_view>

#include "records/replies/ResponseBody.h"

namespace game {

// What it takes to lay a reply over the pool, beside reading it.
class responsepool_tool_1 {
public:
    // Every family: removes those of "_deleted", replaces or adds those of "_modified", and empties
    // both lists.
    static void commit_DP_difference(data::responsebody& body);
    // Empties what an answer to that call tells anew, for servers leave out what is empty.
    static void forgetOlder(data::responsebody& body, std::string_view method);
    // Whoever asks for her home or leaves a guild learns by silence, too, that she has none.
    static bool tellsOfHerGuild(std::string_view method) {
        return method == "union/home" || method == "union/leave";
    }
    // Where a server has written null for a record, no list holds it afterwards.
    static void dropNulls(data::responsebody& body);
};

}  // namespace game

#pragma once

#include "records/replies/ResponseBody.h"

namespace game {

// Applies what a reply says of single records to the families that they belong to.
class responsepool_tool_1 {
public:
    // Every family: removes those of "_deleted", replaces or adds those of "_modified", and empties
    // both lists.
    static void commit_DP_difference(data::responsebody& body);
    // Where a server has written null for a record, no list holds it afterwards.
    static void dropNulls(data::responsebody& body);
};

}  // namespace game

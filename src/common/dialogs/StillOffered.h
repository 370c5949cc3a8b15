#pragma once

#include "net/RpcMethod.h"

namespace game {

// For a yes to a price that the answer to `source` has named. False: the server's offers have
// changed since. She has been told so, and the screen has to fetch them anew.
Routine<bool> isStillOffered(RpcMethod source);
// The same for what was offered at that time, in Unix seconds.
Routine<bool> isStillOffered(int64_t since);

}  // namespace game

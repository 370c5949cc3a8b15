#pragma once

namespace world {

struct Call;
struct LastLive;

// After a normal live that she has won. In step with a test or a tour she finds a boss only by
// GameServer::order("raid", 0); the number stands for a throw of 0 to 99.
void tryToFindRaid(Call& call);
void findRaid(Call& call, int boss);  // whatever her luck; the reply tells of it
void settleSortie(Call& call, const LastLive& live);
void sendRaids(Call& call);  // all that she can see

// At her login and before each of her calls: a raid ends with its campaign, and what she has earned
// there and not fetched comes as presents. Nobody else removes a raid that still owes her
// something.
void closeRaids(Call& call);

}  // namespace world

#pragma once

namespace world {

struct Call;
struct LastLive;

// What a VS live does to her rating, her record and her points.
void settleVersus(Call& call, const LastLive& live);

}  // namespace world

#pragma once

namespace world {

struct Call;

// The prizes for VS points begin anew on Monday; her flags say when that is next.
void renewPrizes(Call& call);

}  // namespace world

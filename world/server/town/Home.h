#pragma once

namespace world {

struct Call;

void sendOpenEvents(Call& call);  // the raid campaign and the festival that are on

}  // namespace world

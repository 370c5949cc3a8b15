#pragma once

namespace world {

class Player;

bool hasRequests(Player& player);  // somebody wants to join the guild that she leads

}  // namespace world

#pragma once

#include <string>

namespace game {

// The id by which the game server knows this device, and with it the player. It is kept enciphered.
class MakeUUID {
public:
    // The kept id; a new one, kept at once, if there is none or it is forced. Never empty.
    static std::string GetUniqueID(bool isForceMake);
    // Empty if there is none, or it can't be read.
    static std::string LoadUniqueID();
    static std::string MakeUniqueID();  // a new one that isn't kept yet
    static void SaveUniqueID(const std::string& uniqueID);
};

}  // namespace game

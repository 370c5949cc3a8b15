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
    // Without it on the disk, the next start would not find the player again. Tries to write it.
    static bool IsUniqueIDSaved();
    // What a device without a player is known by while it takes over another's town. It is on the
    // disk, and the same at every attempt, for the answer to one that went well may have been lost;
    // the device's own only once the town has come. Empty if it can't be written.
    static std::string GetTakeOverID();
};

}  // namespace game

#pragma once

#include <string>
#include <vector>

namespace game {

// The characters that the viewer offers: a table of its own, which needs no master data.
struct CharacterName {
    static std::vector<int> GetKeys();                   // in the table's order
    static std::string GetCharacterName(int id);         // "NO NAME" without an entry
    static int GetCharacterId(const std::string& name);  // 0 likewise

    static int GetCharacterID(int id);                // its place among those with a skin, or -1
    static std::string GetCharacterSkinName(int id);  // empty without one
    static std::string charactersName(int id);        // of skeleton and skin: "0001" for 10001
};

}  // namespace game

#pragma once

#include <string>

#include "base/Game.h"
#include "engine/scenario/AssetFile.h"

// Where the files that scenarios name lie among the game's assets.
namespace game {

// A file of the engine's that lies in a folder of the game's.
class CityLoaclCharacterFile : public AssetFile {
public:
    CityLoaclCharacterFile(const std::string& oldFolder, const std::string& newFolder,
                           const AssetFileInfo& info);
};

// What wasn't sent elsewhere lies under the engine's own name for it; sounds with all the others.
std::string assetPathOf(const AssetFile& file);
Routine<> readStoryFile(AssetFile& file);

}  // namespace game

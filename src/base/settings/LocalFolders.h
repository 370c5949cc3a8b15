#pragma once

#include <cstdint>
#include <string>

// Where the client keeps its files on this device. Set once, before anything is read.
namespace game::LocalFolders {

void set(const std::string& root);
std::string preferences();  // the file of small settings
std::string persistent();   // downloaded lists and whatever must stay
std::string cache();        // what can be downloaded again
int64_t freeMegabytes();    // where downloads are kept
bool areFull();             // there is hardly room for one more download

}  // namespace game::LocalFolders

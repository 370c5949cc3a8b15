#pragma once

#include <memory>
#include <pugixml.hpp>
#include <string>
#include <vector>

#include "art/Library.h"
#include "art/Picture.h"

namespace art {

// Every picture that isn't of one girl alone, as a list of them says.
class Pictures {
public:
    Pictures(const Library& library, const std::string& list);

    // One drawing of one row of the list.
    struct Entry {
        pugi::xml_node drawing, row;
        std::string name() const;  // of the file that it is saved in first
    };
    const std::vector<Entry>& all() const { return mEntries; }

    // Saves it below the build folder, in every size that follows it in the list. Gives a small one
    // for the sheet. What hasn't changed since the last time is left as it is.
    Picture draw(const Entry& entry, const std::string& build) const;
    // All of them on one picture; the small ones in the order of the list.
    Picture sheet(const std::vector<Picture>& small) const;

private:
    const Library& mLibrary;
    std::unique_ptr<pugi::xml_document> mFile;
    std::vector<Entry> mEntries;
};

}  // namespace art

#pragma once

#include <map>
#include <memory>
#include <pugixml.hpp>
#include <string>
#include <string_view>
#include <vector>

#include "art/Palette.h"

namespace art {

// The drawings of a folder by their names: the files below it hold <Color>, <Shape>, which other
// drawings put into themselves, and <Part>, which somebody wears.
class Library {
public:
    explicit Library(const std::string& folder);

    const Palette& colors() const { return mColors; }
    // Throw when there is none of the name.
    pugi::xml_node shape(std::string_view name) const;
    pugi::xml_node part(std::string_view name) const;

private:
    using Drawings = std::map<std::string, pugi::xml_node, std::less<>>;

    std::vector<std::unique_ptr<pugi::xml_document>> mFiles;
    Palette mColors;
    Drawings mShapes, mParts;
};

// Throws when it can't be read.
std::unique_ptr<pugi::xml_document> loadXml(const std::string& path);

}  // namespace art

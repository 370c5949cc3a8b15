#pragma once

#include <map>
#include <memory>
#include <pugixml.hpp>
#include <string>
#include <string_view>
#include <vector>

#include "art/Palette.h"

namespace art {

// The drawings of some folders by their names: the files there hold <Color>, <Shape>, which other
// drawings put into themselves, and <Part>, which somebody wears. An SVG is a shape, too:
// trophy.svg is "icon_trophy".
class Library {
public:
    explicit Library(const std::vector<std::string>& folders);

    const Palette& colors() const { return mColors; }
    // Throw when there is none of the name.
    pugi::xml_node shape(std::string_view name) const;
    pugi::xml_node part(std::string_view name) const;

private:
    void read(const std::string& folder);

    using Drawings = std::map<std::string, pugi::xml_node, std::less<>>;

    std::vector<std::unique_ptr<pugi::xml_document>> mFiles;
    Palette mColors;
    Drawings mShapes, mParts;
};

// Throws when it can't be read.
std::unique_ptr<pugi::xml_document> loadXml(const std::string& path);

}  // namespace art

#pragma once

#include <pugixml.hpp>
#include <string>

#include "art/Dancer.h"
#include "art/Girls.h"

namespace art {

// Makes of each girl a figure that moves: her pieces on one picture, and beside it her bones, skins
// and motions, as the engine's cut-out figures have them.
class Skeletons {
public:
    // With motions.xml and solos.xml of this folder.
    Skeletons(const Girls& girls, const std::string& sources);

    void write(const Girl& girl, const std::string& assets) const;

private:
    void writeBones(pugi::xml_node figure) const;
    Picture writeSkins(const Girl& girl, pugi::xml_node figure) const;
    void writeMotion(const Dance& dance, Dancer& dancer, pugi::xml_node figure) const;
    void writeFaces(const Dance& dance, pugi::xml_node motion) const;
    std::string bendsOf(const std::string& slot) const;

    const Girls& mGirls;
    pugi::xml_document mFile;
    pugi::xml_node mMotions;
    std::vector<Dancer::Joint> mJoints;
};

}  // namespace art

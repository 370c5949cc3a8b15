#pragma once

#include <map>
#include <memory>
#include <pugixml.hpp>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "art/Library.h"
#include "art/Picture.h"
#include "art/Sketch.h"

namespace art {

// One girl, dressed: her colours and everything that hangs on her figure.
struct Girl {
    int id = 0;
    std::string pose, motif, thumb;
    bool isPictured = true;  // or seen moving only
    pugi::xml_node face;
    Palette colors;
    std::map<std::string, std::vector<pugi::xml_node>, std::less<>> drawings;  // by slot

    std::string number() const;  // as in the names of her pictures
    bool isCollected() const { return id < 11000; }
    // "hair:#f3a3b5 a:hair.dark"
    void dye(const std::string& list);
};

// The cut-out figure that all girls share, and the girls themselves. Whatever names something that
// isn't there throws.
class Girls {
public:
    Girls(const Library& library, const std::string& figure, const std::string& girls);

    const std::vector<Girl>& all() const { return mGirls; }

    // All pictures of a girl, below the folder of the assets.
    void drawPictures(const Girl& girl, const std::string& assets) const;
    // Her separate pieces, each where it lies when no bone is turned, by slot and name.
    using PieceName = std::pair<std::string, std::string>;
    std::map<PieceName, Sketch> sketchPieces(const Girl& girl) const;
    // Everybody on one picture.
    Picture sheet(int columns, int width) const;

    struct Bone {
        std::string name;
        int parent = -1;
        double x = 0, y = 0;
        double size = 1;  // of everything on it
    };
    struct Slot {
        std::string name;
        size_t bone = 0;
        bool local = false;  // drawn round its bone, not in the figure's own place
        bool posed = false;  // goes with a pose: held with both hands
    };
    const std::vector<Bone>& bones() const { return mBones; }
    const std::vector<Slot>& slots() const { return mSlots; }
    pugi::xml_node faceNamed(const std::string& name) const;

private:
    // How the bones are turned, in degrees, and which come before everything else.
    struct Pose {
        std::map<size_t, double> turns;
        std::set<size_t> front;
    };

    void readFigure(pugi::xml_node figure);
    Girl readGirl(pugi::xml_node node) const;
    size_t boneNamed(std::string_view name) const;
    const Pose& poseNamed(const std::string& name) const;
    std::string placeOf(const Slot& slot, const Pose& pose) const;
    Sketch sketchOf(const Girl& girl) const;
    pugi::xml_node faceFor(const Girl& girl, pugi::xml_node shot, pugi::xml_document& made) const;
    void drawFigure(const Girl& girl, const Pose& pose, Sketch& sketch) const;

    const Library& mLibrary;
    std::vector<std::unique_ptr<pugi::xml_document>> mFiles;
    std::string mBase;  // the parts that everybody has
    std::vector<Bone> mBones;
    std::vector<Slot> mSlots;  // from back to front
    std::map<std::string, Pose, std::less<>> mPoses;
    std::map<std::string, pugi::xml_node, std::less<>> mFaces;
    std::vector<pugi::xml_node> mShots;
    std::vector<Girl> mGirls;
};

}  // namespace art

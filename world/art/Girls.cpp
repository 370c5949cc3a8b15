/*
 * Turns a figure file and a girls file into girls ready to draw, and composes their pictures,
 * loose pieces and a sheet of everybody. The figure is read first, since each girl is checked
 * against its slots, poses and faces. XML nodes are mere handles, so the documents in mFiles and
 * the Library must live as long as the girls do. Drawing goes slot by slot: the chain of bones
 * gives the place, and the face picks among the named drawings.
 */
#include "art/Girls.h"

#include <algorithm>
#include <cstdio>

#include "art/Words.h"

namespace art {

namespace {

// Whether a drawing is seen with this face. Those without a name of their own always are.
bool isSeen(pugi::xml_node drawing, const std::string& slot, pugi::xml_node face) {
    std::string_view name = drawing.attribute("as").value();
    return name.empty() || name == face.attribute(slot.c_str()).value();
}

}  // namespace

// Id 10012 becomes "0012": the ten-thousands drop out and zeros fill up to four digits.
std::string Girl::number() const {
    char text[16];
    std::snprintf(text, sizeof text, "%04d", id % 10000);
    return text;
}

// Goes from left to right, and a value without # is looked up among the colours set so far. In
// "hair:#f3a3b5 a:hair.dark" the second finds the new hair, and a keeps that shade even if hair
// changes later.
void Girl::dye(const std::string& list) {
    for (auto& color : words(list)) {
        auto colon = color.find(':');
        if (colon == color.npos) fail("\"" + color + "\" is no colour with a name");
        auto value = color.substr(colon + 1);
        colors.set(color.substr(0, colon), value.starts_with('#') ? value : colors.color(value));
    }
}

Girls::Girls(const Library& library, const std::string& figure, const std::string& girls)
    : mLibrary(library) {
    readFigure(mFiles.emplace_back(loadXml(figure))->document_element());
    for (auto node : mFiles.emplace_back(loadXml(girls))->document_element().children("Girl")) {
        try {
            Girl girl = readGirl(node);
            if (std::ranges::count(mGirls, girl.id, &Girl::id)) fail("there are two");
            mGirls.push_back(std::move(girl));
        } catch (const std::exception& error) {
            fail("girl " + std::string(node.attribute("id").value()) + ": " + error.what());
        }
    }
}

void Girls::readFigure(pugi::xml_node figure) {
    mBase = figure.attribute("base").value();
    for (auto node : figure.children()) {
        std::string_view kind = node.name();
        std::string name = node.attribute("name").value();
        if (kind == "Bone") {
            auto [x, y] = numbers<2>(node.attribute("at"));
            auto parent = node.attribute("parent");
            // The parent must stand earlier in the file, because boneNamed knows only the bones
            // read so far. So a parent's index is always below its child's, and the walk in
            // placeOf ends at -1.
            mBones.push_back({name, parent ? static_cast<int>(boneNamed(parent.value())) : -1, x, y,
                              node.attribute("size").as_double(1)});
        } else if (kind == "Slot") {
            mSlots.push_back({name, boneNamed(node.attribute("bone").value()),
                              node.attribute("local").as_bool(),
                              node.attribute("posed").as_bool()});
        } else if (kind == "Pose") {
            auto& pose = mPoses[name];
            for (auto& bone : words(node.attribute("front").value()))
                pose.front.insert(boneNamed(bone));
            // Every other attribute is named after a bone and holds its degrees, so an unknown
            // bone throws here.
            for (auto turn : node.attributes()) {
                std::string_view bone = turn.name();
                if (bone != "name" && bone != "front")
                    pose.turns[boneNamed(bone)] = turn.as_double();
            }
        } else if (kind == "Face") {
            mFaces[name] = node;
        } else if (kind == "Shot") {
            mShots.push_back(node);
        }
    }
}

Girl Girls::readGirl(pugi::xml_node node) const {
    Girl girl;
    girl.id = node.attribute("id").as_int();
    girl.pose = node.attribute("pose").value();
    girl.motif = node.attribute("motif").value();
    girl.thumb = node.attribute("thumb").value();
    girl.isPictured = node.attribute("pictured").as_bool(true);
    // Called only for its throw, so that a wrong pose shows up on loading.
    poseNamed(girl.pose);
    girl.face = faceNamed(node.attribute("face").value());

    // Her own copy, so dyeing leaves the other girls' colours alone.
    girl.colors = mLibrary.colors();
    girl.dye(node.attribute("colors").value());
    // The common parts come first, so within a slot her own are painted over them.
    for (auto& name : words(mBase + " " + node.attribute("parts").value())) {
        for (auto drawing : mLibrary.part(name).children("On")) {
            std::string slot = drawing.attribute("slot").value();
            if (std::none_of(mSlots.begin(), mSlots.end(), [&](auto& s) { return s.name == slot; }))
                fail("part \"" + name + "\": there is no slot \"" + slot + "\"");
            girl.drawings[slot].push_back(drawing);
        }
    }
    for (auto seen : girl.face.attributes()) {
        std::string slot = seen.name(), name = seen.value();
        if (slot == "name") continue;
        auto& drawings = girl.drawings[slot];
        if (std::none_of(drawings.begin(), drawings.end(),
                         [&](auto drawing) { return drawing.attribute("as").value() == name; }))
            fail("she has no \"" + name + "\" for her face");
    }
    return girl;
}

size_t Girls::boneNamed(std::string_view name) const {
    for (size_t i = 0; i < mBones.size(); ++i)
        if (mBones[i].name == name) return i;
    fail("there is no bone \"" + std::string(name) + "\"");
}

const Girls::Pose& Girls::poseNamed(const std::string& name) const {
    auto found = mPoses.find(name);
    if (found == mPoses.end()) fail("there is no pose \"" + name + "\"");
    return found->second;
}

pugi::xml_node Girls::faceNamed(const std::string& name) const {
    auto found = mFaces.find(name);
    if (found == mFaces.end()) fail("there is no face \"" + name + "\"");
    return found->second;
}

// Climbs from the slot's bone to the root and puts each parent's transform in front, so it acts
// after the child's. Each bone turns and scales about its own place: at (100, 200) with size 2 and
// no turn, the point (110, 200) goes to (10, 0), (20, 0) and then (120, 200).
std::string Girls::placeOf(const Slot& slot, const Pose& pose) const {
    std::string result;
    char text[120];
    for (int i = static_cast<int>(slot.bone); i >= 0; i = mBones[i].parent) {
        auto& bone = mBones[i];
        auto turn = pose.turns.find(i);
        std::snprintf(text, sizeof text, "translate(%g %g)rotate(%g)scale(%g)translate(%g %g)",
                      bone.x, bone.y, turn == pose.turns.end() ? 0 : turn->second, bone.size,
                      -bone.x, -bone.y);
        result = text + result;
    }
    // Stands last and therefore acts first: it takes the drawing's origin to the bone.
    if (slot.local) {
        auto& bone = mBones[slot.bone];
        std::snprintf(text, sizeof text, "translate(%g %g)", bone.x, bone.y);
        result += text;
    }
    return result;
}

Sketch Girls::sketchOf(const Girl& girl) const {
    Sketch sketch(mLibrary, girl.colors);
    sketch.rename("motif", girl.motif);
    for (auto& [slot, drawings] : girl.drawings) sketch.setShadow(slot, drawings);
    return sketch;
}

void Girls::drawFigure(const Girl& girl, const Pose& pose, Sketch& sketch) const {
    // Slots on the pose's front bones wait for the second pass; within a pass the order of mSlots
    // holds. Only the slot's own bone counts, not the parents of that bone.
    for (bool front : {false, true}) {
        for (auto& slot : mSlots) {
            auto drawings = girl.drawings.find(slot.name);
            if (drawings == girl.drawings.end() || pose.front.contains(slot.bone) != front)
                continue;
            sketch.beginGroup(placeOf(slot, pose));
            for (auto drawing : drawings->second)
                if (isSeen(drawing, slot.name, girl.face)) sketch.draw(drawing);
            sketch.endGroup();
        }
    }
}

// Her own face with what another one says of it.
pugi::xml_node Girls::faceFor(const Girl& girl, pugi::xml_node shot,
                              pugi::xml_document& made) const {
    auto wanted = shot.attribute("face");
    if (!wanted) return girl.face;
    // The copy belongs to made, which must outlive the returned node; the loaded face stays as it
    // was. What the other face doesn't mention remains hers.
    auto face = made.append_copy(girl.face);
    for (auto seen : faceNamed(wanted.value()).attributes()) {
        face.remove_attribute(seen.name());
        face.append_attribute(seen.name()) = seen.value();
    }
    return face;
}

void Girls::drawPictures(const Girl& herself, const std::string& assets) const {
    for (auto shot : mShots) {
        // One document for each shot, alive until the picture is saved, since girl.face may point
        // into it.
        pugi::xml_document made;
        Girl girl = herself;
        girl.face = faceFor(herself, shot, made);
        auto sketch = sketchOf(girl);
        auto& pose = poseNamed(shot.attribute("pose").as_string(girl.pose.c_str()));
        // Set before the shot is drawn. The function holds girl, pose and sketch by reference, so
        // it is good for this round only.
        sketch.setFigure([&] { drawFigure(girl, pose, sketch); });
        sketch.draw(shot);
        auto [x, y, width, height] = numbers<4>(shot.attribute("view"));
        Picture picture(shot.attribute("width").as_int(), shot.attribute("height").as_int());
        picture.draw(sketch.svg(x, y, width, height), 0, 0, picture.width(), picture.height());
        auto folder = assets + "/" + shot.attribute("folder").value() + "/";
        picture.save(folder + "10_" + girl.number() + "_" + shot.attribute("name").value() +
                     ".png");
        // The attribute just has to be there, whatever its value. The number has no leading zeros
        // now: id 10012 gives thumb_chara_12.png.
        if (!shot.attribute("thumb")) continue;
        // Of her skills, too
        picture.save(folder + "thumb_chara_" + std::to_string(girl.id % 10000) + ".png");
        if (!girl.thumb.empty()) picture.save(folder + "thumb_chara_" + girl.thumb + ".png");
    }
}

std::map<Girls::PieceName, Sketch> Girls::sketchPieces(const Girl& girl) const {
    std::map<PieceName, Sketch> pieces;
    // Drawings of a posed slot land among the pieces of "item_r", which the figure must have then.
    for (auto& slot : mSlots) {
        auto found = girl.drawings.find(slot.name);
        if (found == girl.drawings.end()) continue;
        // What she holds with both hands goes into one when she dances.
        auto& to = slot.posed ? *std::ranges::find(mSlots, "item_r", &Slot::name) : slot;
        for (auto drawing : found->second) {
            PieceName name{to.name, drawing.attribute("as").as_string(to.name.c_str())};
            // The new sketch is kept only for a new name; further drawings of that name go on top
            // of the earlier ones.
            Sketch& sketch = pieces.try_emplace(name, sketchOf(girl)).first->second;
            // An empty pose turns nothing, though the bones' sizes still count. For a posed piece
            // the move acts before the shrinking: y = 780 becomes 100, then 80.
            sketch.beginGroup(placeOf(to, {}) + (slot.posed ? "scale(.8)translate(0 -680)" : ""));
            sketch.draw(drawing);
            sketch.endGroup();
        }
    }
    return pieces;
}

Picture Girls::sheet(int columns, int width) const {
    // Rounds the rows up: 7 girls in 3 columns take (7 + 2) / 3 = 3. Columns must be above zero.
    // The cell's 5 / 4 is the shape of the view below, 1350 / 1080.
    int rows = (static_cast<int>(mGirls.size()) + columns - 1) / columns, height = width * 5 / 4;
    Picture picture(columns * width, rows * height);
    for (int i = 0; i < static_cast<int>(mGirls.size()); ++i) {
        auto sketch = sketchOf(mGirls[i]);
        drawFigure(mGirls[i], poseNamed(mGirls[i].pose), sketch);
        picture.draw(sketch.svg(-540, -240, 1080, 1350), i % columns * width, i / columns * height,
                     width, height);
    }
    return picture;
}

}  // namespace art

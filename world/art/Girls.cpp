#include "art/Girls.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdio>
#include <iterator>
#include <sstream>
#include <stdexcept>

namespace art {

namespace {

[[noreturn]] void fail(const std::string& what) {
    throw std::runtime_error(what);
}

std::vector<std::string> words(const std::string& text) {
    std::istringstream stream(text);
    return {std::istream_iterator<std::string>(stream), {}};
}

template <size_t N>
std::array<double, N> numbers(pugi::xml_attribute attribute) {
    std::istringstream stream(attribute.value());
    std::array<double, N> result;
    for (double& number : result)
        if (!(stream >> number))
            fail("\"" + std::string(attribute.value()) + "\" should be " + std::to_string(N) +
                 " numbers");
    return result;
}

// Whether a drawing is seen with this face. Those without a name of their own always are.
bool isSeen(pugi::xml_node drawing, const std::string& slot, pugi::xml_node face) {
    std::string_view name = drawing.attribute("as").value();
    return name.empty() || name == face.attribute(slot.c_str()).value();
}

// Pixels a unit of the figure
constexpr double kPieceScale = 0.6;
// Where the figure stands
constexpr double kFloor = 1080;

struct Piece {
    std::string slot, name;
    Picture picture;
    long x, y;  // of its upper left corner, on the figure
    int left = 0, top = 0;
};

void addPiece(std::vector<Piece>& pieces, const std::string& slot, const std::string& name,
              const Sketch& sketch) {
    // Holds whatever a girl may wear
    constexpr double kLeft = -560, kTop = -320, kWidth = 1120, kHeight = 1440;
    Picture whole(std::lround(kWidth * kPieceScale), std::lround(kHeight * kPieceScale));
    whole.draw(sketch.svg(kLeft, kTop, kWidth, kHeight), 0, 0, whole.width(), whole.height());
    auto used = whole.used();
    if (used.width)
        pieces.push_back({slot, name, whole.cut(used), used.x + std::lround(kLeft * kPieceScale),
                          used.y + std::lround((kTop - kFloor) * kPieceScale)});
}

// Puts all on one picture, row by row, the highest first.
Picture pack(std::vector<Piece>& pieces) {
    constexpr int kWidth = 1024, kGap = 2;
    std::vector<Piece*> order;
    for (auto& piece : pieces) order.push_back(&piece);
    std::stable_sort(order.begin(), order.end(),
                     [](auto a, auto b) { return a->picture.height() > b->picture.height(); });
    int left = 0, top = 0, bottom = 0;
    for (auto piece : order) {
        if (left + piece->picture.width() > kWidth) {
            left = 0;
            top = bottom;
        }
        if (left == 0) bottom = top + piece->picture.height() + kGap;
        piece->left = left;
        piece->top = top;
        left += piece->picture.width() + kGap;
    }
    Picture packed(kWidth, bottom);
    for (auto& piece : pieces)
        packed.draw(piece.picture, piece.left, piece.top, piece.picture.width(),
                    piece.picture.height());
    return packed;
}

}  // namespace

std::string Girl::number() const {
    char text[16];
    std::snprintf(text, sizeof text, "%04d", id % 10000);
    return text;
}

Girls::Girls(const Library& library, const std::string& figure, const std::string& girls)
    : mLibrary(library) {
    readFigure(mFiles.emplace_back(loadXml(figure))->document_element());
    for (auto node : mFiles.emplace_back(loadXml(girls))->document_element().children("Girl")) {
        try {
            mGirls.push_back(readGirl(node));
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
    poseNamed(girl.pose);
    auto face = mFaces.find(node.attribute("face").value());
    if (face == mFaces.end())
        fail("there is no face \"" + std::string(node.attribute("face").value()) + "\"");
    girl.face = face->second;

    girl.colors = mLibrary.colors();
    for (auto& color : words(node.attribute("colors").value())) {
        auto colon = color.find(':');
        if (colon == color.npos) fail("\"" + color + "\" is no colour with a name");
        girl.colors.set(color.substr(0, colon), color.substr(colon + 1));
    }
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
    auto other = mFaces.find(wanted.value());
    if (other == mFaces.end()) fail("there is no face \"" + std::string(wanted.value()) + "\"");
    auto face = made.append_copy(girl.face);
    for (auto seen : other->second.attributes()) {
        face.remove_attribute(seen.name());
        face.append_attribute(seen.name()) = seen.value();
    }
    return face;
}

void Girls::drawPictures(const Girl& herself, const std::string& assets) const {
    for (auto shot : mShots) {
        pugi::xml_document made;
        Girl girl = herself;
        girl.face = faceFor(herself, shot, made);
        auto sketch = sketchOf(girl);
        auto& pose = poseNamed(shot.attribute("pose").as_string(girl.pose.c_str()));
        sketch.setFigure([&] { drawFigure(girl, pose, sketch); });
        sketch.draw(shot);
        auto [x, y, width, height] = numbers<4>(shot.attribute("view"));
        Picture picture(shot.attribute("width").as_int(), shot.attribute("height").as_int());
        picture.draw(sketch.svg(x, y, width, height), 0, 0, picture.width(), picture.height());
        auto folder = assets + "/" + shot.attribute("folder").value() + "/";
        picture.save(folder + "10_" + girl.number() + "_" + shot.attribute("name").value() +
                     ".png");
        if (!shot.attribute("thumb")) continue;
        // Of her skills, too
        picture.save(folder + "thumb_chara_" + std::to_string(girl.id % 10000) + ".png");
        if (!girl.thumb.empty()) picture.save(folder + "thumb_chara_" + girl.thumb + ".png");
    }
}

void Girls::drawPieces(const Girl& girl, const std::string& assets) const {
    pugi::xml_document list;
    auto root = list.append_child("Pieces");
    listBones(root);
    std::vector<Piece> pieces;
    for (auto& slot : mSlots) {
        if (slot.posed) continue;
        auto node = root.append_child("Slot");
        node.append_attribute("name") = slot.name.c_str();
        node.append_attribute("bone") = mBones[slot.bone].name.c_str();
        auto found = girl.drawings.find(slot.name);
        if (found == girl.drawings.end()) continue;
        std::map<std::string, std::vector<pugi::xml_node>> named;
        for (auto drawing : found->second)
            named[drawing.attribute("as").as_string(slot.name.c_str())].push_back(drawing);
        for (auto& [name, drawings] : named) {
            auto sketch = sketchOf(girl);
            sketch.beginGroup(placeOf(slot, {}));
            for (auto drawing : drawings) sketch.draw(drawing);
            sketch.endGroup();
            addPiece(pieces, slot.name, name, sketch);
        }
    }
    auto packed = pack(pieces);
    for (auto& piece : pieces) {
        auto node = root.append_child("Piece");
        node.append_attribute("name") = piece.name.c_str();
        node.append_attribute("slot") = piece.slot.c_str();
        node.append_attribute("left") = piece.left;
        node.append_attribute("top") = piece.top;
        node.append_attribute("width") = piece.picture.width();
        node.append_attribute("height") = piece.picture.height();
        node.append_attribute("x") = piece.x;
        node.append_attribute("y") = piece.y;
    }
    auto folder = assets + "/Spine/" + girl.number() + "/";
    packed.save(folder + "pieces.png");
    if (!list.save_file((folder + "pieces.xml").c_str()))
        fail(folder + "pieces.xml can't be written");
}

// Each where it lies when everything on its way has grown or shrunk.
void Girls::listBones(pugi::xml_node list) const {
    for (auto& bone : mBones) {
        auto node = list.append_child("Bone");
        node.append_attribute("name") = bone.name.c_str();
        if (bone.parent >= 0) node.append_attribute("parent") = mBones[bone.parent].name.c_str();
        double x = bone.x, y = bone.y;
        for (int i = bone.parent; i >= 0; i = mBones[i].parent) {
            x = mBones[i].x + (x - mBones[i].x) * mBones[i].size;
            y = mBones[i].y + (y - mBones[i].y) * mBones[i].size;
        }
        node.append_attribute("x") = std::lround(x * kPieceScale);
        node.append_attribute("y") = std::lround((y - kFloor) * kPieceScale);
    }
}

Picture Girls::sheet(int columns, int width) const {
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

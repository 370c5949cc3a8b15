/*
 * Turns a girl's drawings and dances into one XML figure and one picture of her pieces. The
 * constructor gathers the motions and works out where each joint lies; write then adds bones,
 * slots, skins and motions to the figure in that order. Pieces are painted and cut out one at a
 * time, and packed together once all skins are known. Motions are performed frame by frame and
 * thinned to the keys that matter. On the way, lengths change from the drawing, where y grows
 * downwards, to units of the figure, where heights are counted up from the floor.
 */
#include "art/Skeletons.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <utility>

#include "art/Words.h"

namespace art {

namespace {

// Pixels a unit of the drawing: a little more than a girl has on a large screen.
constexpr double kPieceScale = 0.42;
// Units of the drawing in one of the figure, and where it stands.
constexpr double kUnit = 300, kFloor = 1080;
// The slots that change with the face; writeFaces writes all of them at each change.
constexpr const char* kFaceSlots[] = {"eye_l", "eye_r", "eye_variation", "mouth", "head_ bad"};

// Rounds to three decimals and puts blanks between. Adding 0.0 turns a negative zero into a plain
// one: -0.0002 is rounded to -0 and written as "0".
std::string written(std::initializer_list<double> values) {
    std::string all;
    for (double value : values) {
        char text[24];
        std::snprintf(text, sizeof text, "%g", std::round(value * 1e3) / 1e3 + 0.0);
        all += (all.empty() ? "" : " ") + std::string(text);
    }
    return all;
}

// An attribute with an empty value is left out. Callers rely on this, for instance for the parent
// of a root bone or a slot without bends.
pugi::xml_node add(pugi::xml_node parent, const char* kind,
                   std::initializer_list<std::pair<const char*, std::string>> attributes) {
    auto node = parent.append_child(kind);
    for (auto& [name, value] : attributes)
        if (!value.empty()) node.append_attribute(name) = value.c_str();
    return node;
}

// The node is a handle into the figure: cutOut gives it "place", and pack gives it "from" once
// left and top are known.
struct Piece {
    pugi::xml_node node;
    Picture picture;
    int left = 0, top = 0;
};

// Cuts it out, and says where on the figure it lies.
Piece cutOut(pugi::xml_node node, const Sketch& sketch) {
    // Holds whatever a girl may wear
    constexpr double kLeft = -550, kTop = -320, kWidth = 1100, kHeight = 1450;
    Picture whole(std::lround(kWidth * kPieceScale), std::lround(kHeight * kPieceScale));
    whole.draw(sketch.svg(kLeft, kTop, kWidth, kHeight), 0, 0, whole.width(), whole.height());
    auto used = whole.used();
    // With a clear rim, or its edges would be jagged when it turns.
    used = {used.x - 1, used.y - 1, used.width + 2, used.height + 2};
    // Units of the figure in one pixel, 1 / 0.42 / 300 or about 0.0079. The place is left, bottom,
    // width and height, with the bottom counted up from the floor. A cut at 100 200, 50 wide and
    // 80 high, becomes "-1.04 2.444 0.397 0.635".
    double pixel = 1 / kPieceScale / kUnit;
    node.append_attribute("place") =
        written({kLeft / kUnit + used.x * pixel,
                 (kFloor - kTop) / kUnit - (used.y + used.height) * pixel, used.width * pixel,
                 used.height * pixel})
            .c_str();
    return {node, whole.cut(used)};
}

// Puts all on one picture, row by row, the highest first.
Picture pack(std::vector<Piece>& pieces) {
    constexpr int kWidth = 1024;
    // Since the highest come first, the first piece of a row is its highest and alone sets where
    // the next row begins. Pieces of equal height keep their order. Pieces of 600 by 300, 500 by
    // 200 and 400 by 100 land at 0 0, 0 300 and 500 300, on a picture 500 high.
    std::ranges::stable_sort(pieces, std::greater(), [](auto& p) { return p.picture.height(); });
    int left = 0, top = 0, bottom = 0;
    for (auto& piece : pieces) {
        if (left + piece.picture.width() > kWidth) {
            left = 0;
            top = bottom;
        }
        if (left == 0) bottom = top + piece.picture.height();
        piece.left = left;
        piece.top = top;
        left += piece.picture.width();
    }
    Picture packed(kWidth, bottom);
    for (auto& piece : pieces) {
        double x = piece.left, y = piece.top;
        double width = piece.picture.width(), height = piece.picture.height();
        packed.draw(piece.picture, x, y, width, height);
        piece.node.append_attribute("from") = written({x, y, width, height}).c_str();
    }
    return packed;
}

// Only the frames that a straight line between the others would miss; nothing for a bone at rest.
std::string keysOf(const std::vector<Dancer::Frame>& frames, auto&& valueOf, double atRest,
                   double tolerance) {
    // Stricter than the tolerance of the keys, so that a channel is dropped as a whole only if it
    // hardly leaves its rest. With no frames this holds too, and the function returns before it
    // reads the first.
    auto isAtRest = [&](auto& frame) { return std::abs(valueOf(frame) - atRest) < tolerance / 4; };
    if (std::ranges::all_of(frames, isAtRest)) return {};
    // Goes by the number of the frame, not by its time, so it counts on frames at even distances.
    auto isStraight = [&](size_t from, size_t to) {
        for (size_t i = from + 1; i < to; ++i) {
            double between = std::lerp(valueOf(frames[from]), valueOf(frames[to]),
                                       static_cast<double>(i - from) / (to - from));
            if (std::abs(between - valueOf(frames[i])) > tolerance) return false;
        }
        return true;
    };
    std::string keys = written({0, valueOf(frames[0])});
    // Stretches each line as far as it will go and sets a key where one more frame would break it.
    // The values 0, 1, 2, 2 at the times 0 to 3 give "0 0, 2 2, 3 2". The last frame always gets a
    // key.
    for (size_t from = 0, to = 1; to < frames.size(); ++to) {
        if (to + 1 < frames.size() && isStraight(from, to + 1)) continue;
        double before = valueOf(frames[from]), now = valueOf(frames[to]);
        if (atRest == 1 && before * now < 0) {  // a size turns over at once
            // Two keys at one time make the size jump instead of shrinking through zero. From 1 at
            // 0.2 to -1 at 0.3, this adds "0.25 1, 0.25 -1" before the key at 0.3.
            double middle = (frames[from].time + frames[to].time) / 2;
            keys += ", " + written({middle, before}) + ", " + written({middle, now});
        }
        keys += ", " + written({frames[to].time, now});
        from = to;
    }
    return keys;
}

}  // namespace

Skeletons::Skeletons(const Girls& girls, const std::string& sources)
    : mGirls(girls), mMotions(mFile.append_child("Motions")) {
    for (auto name : {"/motions.xml", "/solos.xml"}) {
        auto file = loadXml(sources + name);
        // Copied, because the file it comes from is gone after this turn of the loop.
        for (auto node : file->document_element().children()) mMotions.append_copy(node);
    }
    // Each where it lies when everything on its way has grown or shrunk.
    auto& bones = girls.bones();
    for (auto& bone : bones) {
        Point at(bone.x, bone.y);
        // Goes from the nearest bone above to the root; the bone's own size doesn't move it. A
        // bone at 0 100 below one at 0 50 of size 2 goes to 0 150, and a root at 0 0 of size 0.5
        // then brings it to 0 75.
        for (int i = bone.parent; i >= 0; i = bones[i].parent) {
            Point above(bones[i].x, bones[i].y);
            at = above + (at - above) * bones[i].size;
        }
        // Joints keep the order of the bones, so the numbers in parent and slot.bone fit both
        // lists.
        mJoints.push_back({bone.name, bone.parent, at});
    }
}

void Skeletons::write(const Girl& girl, const std::string& assets) const {
    pugi::xml_document file;
    auto figure = add(file, "Figure", {{"picture", "pieces.png"}, {"mix", "0.16"}});
    writeBones(figure);
    auto folder = assets + "/Spine/" + girl.number() + "/";
    writeSkins(girl, figure).save(folder + "pieces.png");
    Dancer dancer(mJoints, mMotions);
    for (auto& dance : dancesOf(mMotions, girl)) writeMotion(dance, dancer, figure);
    auto path = folder + "skeleton_SkeletonData.asset";
    if (!file.save_file(path.c_str())) fail(path + " can't be written");
}

void Skeletons::writeBones(pugi::xml_node figure) const {
    for (auto& [name, parent, at] : mJoints) {
        add(figure, "Bone",
            {{"name", name},
             {"parent", parent < 0 ? "" : mJoints[parent].name},
             {"at", written({at.real() / kUnit, (kFloor - at.imag()) / kUnit})}});
    }
}

// Turns heights of the drawing into heights above the floor: an attribute knee="780" gives "knee
// 1", as (1080 - 780) / 300 is 1. A slot without a Bend gives nothing.
std::string Skeletons::bendsOf(const std::string& slot) const {
    auto bend = mMotions.find_child_by_attribute("Bend", "slot", slot.c_str());
    std::string bends;
    for (auto stop : bend.attributes()) {
        if (stop.name() == std::string_view("slot")) continue;
        bends += (bends.empty() ? "" : ", ") + std::string(stop.name()) + " " +
                 written({(kFloor - stop.as_double()) / kUnit});
    }
    return bends;
}

Picture Skeletons::writeSkins(const Girl& girl, pugi::xml_node figure) const {
    auto sketches = mGirls.sketchPieces(girl);
    for (auto& slot : mGirls.slots()) {
        if (slot.posed) continue;
        // A slot begins with what the smile shows in it, unless the girl has a piece named like
        // the slot itself.
        std::string shows = mGirls.faceNamed("smile").attribute(slot.name.c_str()).value();
        if (sketches.contains({slot.name, slot.name})) shows = slot.name;
        add(figure, "Slot",
            {{"name", slot.name}, {"bone", mJoints[slot.bone].name}, {"shows", shows}});
    }
    std::vector<Piece> pieces;
    auto addPiece = [&](pugi::xml_node skin, const Girls::PieceName& name, const Sketch& sketch) {
        auto node =
            add(skin, "Piece",
                {{"slot", name.first}, {"name", name.second}, {"bends", bendsOf(name.first)}});
        pieces.push_back(cutOut(node, sketch));
    };
    auto own = add(figure, "Skin", {{"name", "default"}});
    for (auto& [name, sketch] : sketches) addPiece(own, name, sketch);
    add(figure, "Skin", {{"name", girl.number()}});
    if (!girl.isCollected()) return pack(pieces);

    for (auto node : mMotions.children("Skin")) {
        // A fresh copy for each skin, or the dyes of one would stay in the next.
        Girl dyed = girl;
        dyed.dye(node.attribute("colors").value());
        auto skin = add(figure, "Skin", {{"name", node.attribute("name").value()}});
        for (auto& [name, sketch] : mGirls.sketchPieces(dyed)) {
            // The whole drawing is in the text of the SVG, so comparing it finds any change; the
            // box is the same on both sides and doesn't matter. Only changed pieces are added,
            // which keeps the picture small.
            if (sketch.svg(0, 0, 1, 1) != sketches.at(name).svg(0, 0, 1, 1))
                addPiece(skin, name, sketch);
        }
    }
    return pack(pieces);
}

void Skeletons::writeMotion(const Dance& dance, Dancer& dancer, pugi::xml_node figure) const {
    using Move = Dancer::Move;
    // Shifts along y and turns change their sign because y points down in the drawing. The
    // tolerance of 0.002 for a shift is 0.6 units of the drawing, about a quarter of a pixel of a
    // piece; the coarseness below can make it five times that.
    constexpr struct {
        const char* name;
        double (*of)(const Move&);
        double atRest, tolerance;
    } kChannels[] = {
        {"x", [](const Move& move) { return move.shift.real() / kUnit; }, 0, 0.002},
        {"y", [](const Move& move) { return -move.shift.imag() / kUnit; }, 0, 0.002},
        {"turn", [](const Move& move) { return -move.turn; }, 0, 0.15},
        {"width", [](const Move& move) { return move.width; }, 1, 0.001},
        {"height", [](const Move& move) { return move.height; }, 1, 0.001},
    };
    auto motion = add(figure, "Motion",
                      {{"name", dance.name},
                       {"length", written({dance.length()})},
                       {"anywhere", dance.beginsAnywhere ? "true" : ""}});
    auto frames = dancer.perform(dance);
    double coarseness = dance.beginsAnywhere ? 1 : 5;  // only those are slow enough to show it
    for (size_t joint = 0; joint < mJoints.size(); ++joint) {
        for (auto& channel : kChannels) {
            auto valueOf = [&](auto& frame) { return channel.of(frame.moves[joint]); };
            auto keys = keysOf(frames, valueOf, channel.atRest, channel.tolerance * coarseness);
            if (keys.empty()) continue;
            add(motion, "Keys", {{"bone", mJoints[joint].name}, {"of", channel.name}}).text() =
                keys.c_str();
        }
    }
    std::string front;
    for (auto& frame : frames) {
        // An order is written only when it differs from the frame before. The text is cut at its
        // last comma, so "a,b," becomes "a,b".
        if (std::exchange(front, frame.front) == frame.front) continue;
        add(motion, "Order",
            {{"at", written({frame.time})}, {"front", front.substr(0, front.rfind(','))}});
    }
    writeFaces(dance, motion);
    for (auto& event : dance.events)
        add(motion, "Event", {{"at", written({event.time})}, {"name", event.name}});
}

// A face comes halfway to its step.
void Skeletons::writeFaces(const Dance& dance, pugi::xml_node motion) const {
    std::string face;
    double before = 0;
    for (auto& [time, stance] : dance.steps) {
        // With steps at 0 and 2 the second face comes at 1. The time is kept even if the face
        // stays the same, so the middle is always that between two neighbouring steps.
        double at = (std::exchange(before, time) + time) / 2;
        if (std::exchange(face, stance.face) == stance.face) continue;
        for (std::string slot : kFaceSlots) {
            // No attribute can have a blank in its name.
            const char* word = slot == "head_ bad" ? "mood" : slot.c_str();
            add(motion, "Change",
                {{"at", written({at})},
                 {"slot", slot},
                 {"shows", mGirls.faceNamed(face).attribute(word).value()}});
        }
    }
}

}  // namespace art

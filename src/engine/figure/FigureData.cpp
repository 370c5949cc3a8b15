/*
 * Turns the XML text of a figure into one FigureData, and throws when a name, number or order in
 * it is wrong. `take` cuts up the lists, and names become indices as they are read. That fixes the
 * order: bones, slots, skins, which also collect the pieces, then what slots show at rest, and
 * last the motions, which refer to bones, slots and pieces. The pose code relies on what is
 * checked here, such as parents before children.
 */
#include "engine/figure/FigureData.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <pugixml.hpp>
#include <stdexcept>

#include "engine/anim/Keys.h"
#include "engine/core/Log.h"

namespace engine {
namespace {

using Data = FigureData;

[[noreturn]] void fail(pugi::xml_node node, const auto&... why) {
    throw std::runtime_error(
        text("<", node.name(), "> at byte ", node.offset_debug(), ": ", why...));
}

int indexOf(const auto& all, std::string_view name) {
    auto found = std::ranges::find_if(all, [&](const auto& one) { return one.name == name; });
    return found == all.end() ? Data::kNone : static_cast<int>(found - all.begin());
}

int needed(pugi::xml_node node, int index, std::string_view name) {
    if (index == Data::kNone) fail(node, "there is no \"", name, "\"");
    return index;
}
int named(pugi::xml_node node, const auto& all, std::string_view name) {
    return needed(node, indexOf(all, name), name);
}

// Takes what stands before the next `border` off the text.
std::string_view take(std::string_view& rest, char border) {
    // Compared unsigned, so the bytes of a UTF-8 letter aren't below zero and taken for blanks.
    auto isBlank = [](char c) { return static_cast<unsigned char>(c) <= ' '; };
    auto begin = std::ranges::find_if_not(rest, isBlank),
         end = std::find(begin, rest.end(), border);
    // From "hip 120, knee 60" a comma as border gives "hip 120" and leaves " knee 60". Without a
    // border the rest becomes empty, which ends the callers' loops.
    rest = {end == rest.end() ? end : end + 1, rest.end()};
    while (end != begin && isBlank(end[-1])) --end;
    return {begin, end};
}

float takeNumber(pugi::xml_node node, std::string_view& rest) {
    std::string_view word = take(rest, ' ');
    float number = 0;
    auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), number);
    // The whole word has to be used up, so "12px" fails, as does the empty word that a missing
    // attribute leaves. from_chars also reads "inf" and "nan", hence the last test.
    if (error != std::errc() || end != word.data() + word.size() || !std::isfinite(number))
        fail(node, "\"", word, "\" is no number");
    return number;
}

template <size_t N>
std::array<float, N> numbers(pugi::xml_node node, const char* attribute) {
    std::string_view rest = node.attribute(attribute).value();
    std::array<float, N> all;
    for (float& number : all) number = takeNumber(node, rest);
    return all;
}
Rect rectOf(pugi::xml_node node, const char* attribute) {
    auto [x, y, w, h] = numbers<4>(node, attribute);
    // addCutout divides by the height of a place.
    if (w <= 0 || h <= 0) fail(node, "\"", attribute, "\" has no size");
    return {x, y, w, h};
}

// Between two of the heights that `bends` names, a cutout goes over from one bone to the next.
std::vector<Data::Row> rowsOf(pugi::xml_node node, const Data& data, int bone, const Rect& place) {
    constexpr int kRowsABend = 3;
    std::vector<Data::Row> stops;
    for (std::string_view rest = node.attribute("bends").value(); !rest.empty();) {
        std::string_view stop = take(rest, ',');
        int follows = named(node, data.bones, take(stop, ' '));
        stops.push_back({takeNumber(node, stop), follows, follows, 0});
        // The search in rowAt goes by falling heights, and no two being equal keeps its divisor
        // above zero.
        if (stops.size() > 1 && stops.back().y >= stops.end()[-2].y) fail(node, "bends go down");
    }
    if (stops.empty()) stops.push_back({0, bone, bone, 0});
    auto rowAt = [&](float y) -> Data::Row {
        auto below = std::ranges::find_if(stops, [&](const auto& stop) { return stop.y < y; });
        if (below == stops.begin()) return {y, below->bone, below->bone, 0};
        const Data::Row& above = below[-1];
        if (below == stops.end()) return {y, above.bone, above.bone, 0};
        // With stops at 100 and 40, a row at 80 has a share of 20 / 60, so a third of it goes with
        // the lower bone.
        return {y, above.bone, below->bone, (above.y - y) / (above.y - below->y)};
    };
    std::vector<Data::Row> rows{rowAt(place.top())};
    for (size_t i = 1; i < stops.size(); ++i) {
        for (int step = i == 1 ? 0 : 1; step <= kRowsABend; ++step) {
            float y = lerp(stops[i - 1].y, stops[i].y, static_cast<float>(step) / kRowsABend);
            // The top and bottom edges have rows of their own; one more at the same height would
            // make a strip with no height.
            if (y < place.top() && y > place.y) rows.push_back(rowAt(y));
        }
    }
    rows.push_back(rowAt(place.y));
    return rows;
}

void readSkin(pugi::xml_node node, Data& data) {
    Data::Skin skin{node.attribute("name").value(), {}};
    for (auto cutout : node.children("Piece")) {
        int slot = named(cutout, data.slots, cutout.attribute("slot").value());
        const char* name = cutout.attribute("name").value();
        // Skins share the pieces, so a slot and name met before keep their index. Skins read
        // earlier may stay shorter than the list until read evens them out.
        if (data.pieceNamed(slot, name) == Data::kNone) data.pieces.push_back({slot, name});
        skin.cutouts.resize(data.pieces.size());
        Rect place = rectOf(cutout, "place");
        skin.cutouts[data.pieceNamed(slot, name)] = {
            rectOf(cutout, "from"), place, rowsOf(cutout, data, data.slots[slot].bone, place)};
    }
    data.skins.push_back(std::move(skin));
}

int pieceShown(pugi::xml_node node, const Data& data, int slot) {
    std::string_view name = node.attribute("shows").value();
    return name.empty() ? Data::kNone : needed(node, data.pieceNamed(slot, name), name);
}

Data::Curve readCurve(pugi::xml_node node, const Data& data) {
    static constexpr struct {
        std::string_view name;
    } kChannels[] = {{"x"}, {"y"}, {"turn"}, {"width"}, {"height"}};
    int bone = named(node, data.bones, node.attribute("bone").value());
    int channel = named(node, std::span(kChannels), node.attribute("of").value());
    Data::Curve curve{static_cast<size_t>(bone * Data::kChannels + channel), {}};
    for (std::string_view rest = node.child_value(); !rest.empty();) {
        std::string_view words = take(rest, ',');
        // Braces evaluate from left to right, so the time is taken off the words before the value;
        // plain call arguments wouldn't promise that.
        Data::Key key{takeNumber(node, words), takeNumber(node, words), Ease::Linear};
        if (!words.empty() && !parse(words, key.ease)) fail(node, "there is no ease ", words);
        if (!curve.keys.empty() && key.time < curve.keys.back().time) fail(node, "time runs back");
        // The file gives sizes as factors: 1.2 is kept as 0.2, so that zero means at rest in every
        // channel, and placeBones adds the 1 again.
        if (channel >= Data::Width) key.value -= 1;
        curve.keys.push_back(key);
    }
    if (curve.keys.empty()) fail(node, "there are no keys");
    return curve;
}

std::vector<int> orderOf(pugi::xml_node node, const Data& data) {
    std::vector<int> slots;
    for (size_t i = 0; i < data.slots.size(); ++i) slots.push_back(static_cast<int>(i));
    for (std::string_view rest = node.attribute("front").value(); !rest.empty();) {
        auto slot = std::ranges::find(slots, named(node, data.slots, take(rest, ',')));
        // Moves the slot to the end, which is the front, and closes the gap. With slots 0 1 2 3,
        // naming 1 and then 0 gives 0 2 3 1, then 2 3 1 0.
        std::rotate(slot, slot + 1, slots.end());
    }
    return slots;
}

Data::Motion readMotion(pugi::xml_node node, const Data& data) {
    Data::Motion motion;
    motion.name = node.attribute("name").value();
    motion.length = numbers<1>(node, "length")[0];
    // noticePassing divides by the length and walks pass by pass, so a length near zero would mean
    // countless passes in one frame.
    if (motion.length < 0.01f) fail(node, "it takes no time");
    motion.beginsAnywhere = node.attribute("anywhere").as_bool();
    auto timeOf = [](pugi::xml_node key) { return numbers<1>(key, "at")[0]; };
    for (auto keys : node.children("Keys")) motion.curves.push_back(readCurve(keys, data));
    for (auto key : node.children("Change")) {
        int slot = named(key, data.slots, key.attribute("slot").value());
        motion.changes.push_back({timeOf(key), slot, pieceShown(key, data, slot)});
    }
    for (auto key : node.children("Order"))
        motion.orders.push_back({timeOf(key), orderOf(key, data)});
    for (auto key : node.children("Event"))
        motion.events.push_back({timeOf(key), key.attribute("name").value()});
    // arrangeSlots stops at the first key that is still ahead, so times must not run back. The
    // sort is stable, so that of two changes at one time the later in the file still wins.
    std::ranges::stable_sort(motion.changes, {}, &Data::Change::time);
    std::ranges::stable_sort(motion.orders, {}, &Data::Order::time);
    std::ranges::stable_sort(motion.events, {}, &Data::Event::time);
    return motion;
}

}  // namespace

float FigureData::Curve::at(float time) const {
    return valueBetween(keys, time);
}

int FigureData::boneNamed(std::string_view name) const {
    return indexOf(bones, name);
}
int FigureData::slotNamed(std::string_view name) const {
    return indexOf(slots, name);
}
int FigureData::skinNamed(std::string_view name) const {
    return indexOf(skins, name);
}
int FigureData::pieceNamed(int slot, std::string_view name) const {
    auto found = std::ranges::find_if(
        pieces, [&](const Piece& piece) { return piece.slot == slot && piece.name == name; });
    return found == pieces.end() ? kNone : static_cast<int>(found - pieces.begin());
}
const FigureData::Motion* FigureData::motionNamed(std::string_view name) const {
    int index = indexOf(motions, name);
    return index == kNone ? nullptr : &motions[index];
}

FigureData FigureData::read(std::string_view xml) {
    pugi::xml_document file;
    if (auto result = file.load_buffer(xml.data(), xml.size()); !result)
        throw std::runtime_error(result.description());
    pugi::xml_node root = file.child("Figure");
    // A missing Figure gives an empty node, which has no Skin either, so this covers both.
    if (!root.child("Skin")) throw std::runtime_error("it is no figure with a skin");

    FigureData data;
    data.pictureFile = root.attribute("picture").value();
    if (root.attribute("mix")) data.mix = numbers<1>(root, "mix")[0];
    for (auto node : root.children("Bone")) {
        auto [x, y] = numbers<2>(node, "at");
        auto parent = node.attribute("parent");
        // The parent is looked up among the bones read so far, so it has a lower index and no bone
        // can be its own ancestor; placeBones needs that to go through them once.
        data.bones.push_back({node.attribute("name").value(),
                              parent ? named(node, data.bones, parent.value()) : kNone,
                              {x, y}});
    }
    for (auto node : root.children("Slot")) {
        data.slots.push_back({node.attribute("name").value(),
                              named(node, data.bones, node.attribute("bone").value())});
    }
    for (auto node : root.children("Skin")) readSkin(node, data);
    // A cutout added here has no rows, which tells onPaint to take the first skin's.
    for (Skin& skin : data.skins) skin.cutouts.resize(data.pieces.size());
    int slot = 0;
    // A second round, because what a slot shows is a piece, and those are known only after the
    // skins, which in turn need the slots.
    for (auto node : root.children("Slot")) {
        data.slots[slot].shows = pieceShown(node, data, slot);
        ++slot;
    }
    for (auto node : root.children("Motion")) data.motions.push_back(readMotion(node, data));
    return data;
}

}  // namespace engine

/*
 * Draws the pictures of an XML list, saves them in their sizes and puts small copies on one sheet.
 * The constructor pairs each row with each drawing of its kind and stops if two would be saved in
 * one file. For such an entry, draw first makes the SVG text, because a hash of it helps to decide
 * whether the files of the last run still hold, and paints only if they don't. What it returns is
 * what sheet lays out.
 */
#include "art/Pictures.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <set>
#include <stdexcept>

#include "art/Sketch.h"
#include "art/Words.h"

namespace art {

namespace {

// The picture's name in the place of each "*".
std::string fileOf(pugi::xml_node save, pugi::xml_node row) {
    std::string file;
    for (char c : std::string_view(save.attribute("file").value()))
        file += c == '*' ? row.attribute("name").value() : std::string(1, c);
    return file;
}

// Takes the run of Save elements directly behind the drawing. It ends at the first node of another
// name, or at the last sibling, after which pugixml gives a node with an empty name.
std::vector<pugi::xml_node> savesOf(pugi::xml_node drawing) {
    std::vector<pugi::xml_node> saves;
    for (auto save = drawing.next_sibling(); std::string_view(save.name()) == "Save";
         save = save.next_sibling()) {
        saves.push_back(save);
    }
    return saves;
}

struct Size {
    int width = 0, height = 0;
};

Size sizeOf(pugi::xml_node save) {
    Size size;
    if (std::sscanf(save.attribute("size").value(), "%d %d", &size.width, &size.height) != 2)
        throw std::runtime_error("it is saved without a size");
    return size;
}

// Differs when the drawing does, the program that paints it, or the girls who stand in it.
std::string recipeOf(const std::string& svg, const std::string& build) {
    // Throws if the file is missing, so girls.png must exist before a picture with an image in it
    // is drawn.
    auto timeOf = [](const std::string& file) {
        return " " + std::to_string(static_cast<long long>(
                         std::filesystem::last_write_time(file).time_since_epoch().count()));
    };
    bool hasGirls = svg.find("<image") != std::string::npos;
    return std::to_string(std::hash<std::string>()(svg)) + timeOf("/proc/self/exe") +
           (hasGirls ? timeOf(build + "/world/girls.png") : "");
}

// Gives an empty line if the file can't be opened. That never equals a recipe, which begins with a
// hash, so the picture is painted.
std::string firstLineOf(const std::string& file) {
    std::ifstream in(file);
    std::string line;
    std::getline(in, line);
    return line;
}

}  // namespace

std::string Pictures::Entry::name() const {
    return fileOf(drawing.next_sibling("Save"), row);
}

Pictures::Pictures(const Library& library, const std::string& list)
    : mLibrary(library), mFile(loadXml(list)) {
    std::set<std::string> files;
    for (auto kind : mFile->document_element().children("Kind"))
        for (auto row : kind.children("Picture"))
            for (auto drawing : kind.children("Drawing")) {
                // The nodes are handles into mFile: an entry can be used only while this object
                // lives.
                mEntries.push_back({drawing, row});
                for (auto save : savesOf(drawing))
                    if (auto file = fileOf(save, row); !files.insert(file).second)
                        fail(list + ": two pictures are saved in " + file);
            }
}

Picture Pictures::draw(const Entry& entry, const std::string& build) const {
    // The sketch keeps a reference to this copy, so colours set from the row below still reach it.
    Palette colors = mLibrary.colors();
    Sketch sketch(mLibrary, colors);
    for (auto attribute : entry.row.attributes()) {
        std::string_view name = attribute.name(), value = attribute.value();
        if (name == "name") continue;
        if (value.starts_with('#'))
            colors.set(std::string(name), value);
        else
            sketch.rename(std::string(name), std::string(value));
    }
    sketch.draw(entry.drawing);
    double x = 0, y = 0, width = 0, height = 0;
    if (std::sscanf(entry.drawing.attribute("view").value(), "%lf %lf %lf %lf", &x, &y, &width,
                    &height) != 4)
        throw std::runtime_error("its drawing has no view");
    auto svg = sketch.svg(x, y, width, height);
    std::vector<pugi::xml_node> saves = savesOf(entry.drawing);
    // The small one is kept, and beside it what it was made from.
    std::string kept = build + "/world/drawn/" + entry.name(), recipe = recipeOf(svg, build);
    bool isThere = true;
    for (auto save : saves) {
        recipe += " " + fileOf(save, entry.row) + " " + save.attribute("size").value();
        isThere = isThere && std::filesystem::exists(build + "/" + fileOf(save, entry.row));
    }
    if (isThere && firstLineOf(kept + ".txt") == recipe) return Picture::load(kept);
    // The note is removed first and written last, so a run that breaks off in between is not taken
    // for a finished one.
    std::filesystem::remove(kept + ".txt");

    Picture small(0, 0);
    for (auto save : saves) {
        auto size = sizeOf(save);
        Picture picture(size.width, size.height);
        picture.draw(svg, 0, 0, size.width, size.height, build + "/world");
        picture.save(build + "/" + fileOf(save, entry.row));
        // Only the first size makes the small picture, in its own proportions: 1024 by 512 becomes
        // 300 by 150, and 40 by 20 becomes 100 by 50.
        if (small.width()) continue;
        constexpr int kSmallest = 100, kLargest = 300;
        int across = std::clamp(size.width, kSmallest, kLargest);
        small = Picture(across, size.height * across / size.width);
        small.draw(picture, 0, 0, small.width(), small.height());
    }
    small.save(kept);
    std::ofstream(kept + ".txt") << recipe;
    return small;
}

Picture Pictures::sheet(const std::vector<Picture>& small) const {
    constexpr int kWidth = 1850, kGap = 8;
    std::vector<std::pair<int, int>> places;
    int x = 0, y = 0, height = 0;  // of the row: a higher picture begins another one
    for (auto& picture : small) {
        // Of pictures 300 wide, six fit: the sixth ends at 1540 + 300 = 1840, and a seventh would
        // begin at 1848. The first of a row sets its height, so no later one may be higher, or it
        // would reach into the next row.
        if (x + picture.width() > kWidth || (x && picture.height() > height)) {
            x = 0;
            y += height + kGap;
        }
        if (!x) height = picture.height();
        places.push_back({x, y});
        x += picture.width() + kGap;
    }
    Picture sheet(kWidth, y + height);
    for (size_t i = 0; i < small.size(); ++i)
        sheet.draw(small[i], places[i].first, places[i].second, small[i].width(),
                   small[i].height());
    return sheet;
}

}  // namespace art

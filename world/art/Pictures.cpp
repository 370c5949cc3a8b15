#include "art/Pictures.h"

#include <algorithm>
#include <cstdio>
#include <stdexcept>

#include "art/Sketch.h"

namespace art {

namespace {

// The picture's name in the place of each "*".
std::string fileOf(pugi::xml_node save, pugi::xml_node row) {
    std::string file;
    for (char c : std::string_view(save.attribute("file").value()))
        file += c == '*' ? row.attribute("name").value() : std::string(1, c);
    return file;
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

}  // namespace

std::string Pictures::Entry::name() const {
    return fileOf(drawing.next_sibling("Save"), row);
}

Pictures::Pictures(const Library& library, const std::string& list)
    : mLibrary(library), mFile(loadXml(list)) {
    for (auto kind : mFile->document_element().children("Kind"))
        for (auto row : kind.children("Picture"))
            for (auto drawing : kind.children("Drawing")) mEntries.push_back({drawing, row});
}

void Pictures::draw(const Entry& entry, const std::string& build) const {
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
    for (auto save = entry.drawing.next_sibling(); std::string_view(save.name()) == "Save";
         save = save.next_sibling()) {
        auto size = sizeOf(save);
        Picture picture(size.width, size.height);
        picture.draw(svg, 0, 0, size.width, size.height, build + "/world");
        picture.save(build + "/" + fileOf(save, entry.row));
    }
}

Picture Pictures::sheet(const std::string& build) const {
    constexpr int kWidth = 2400, kGap = 8, kLargest = 300, kSmallest = 100;
    struct Place {
        int x, y, width, height;
    };
    std::vector<Place> places;
    int x = 0, y = 0, bottom = 0;
    pugi::xml_node kind;  // each begins a row
    for (auto& entry : mEntries) {
        auto size = sizeOf(entry.drawing.next_sibling("Save"));
        int width = std::clamp(size.width, kSmallest, kLargest);
        int height = size.height * width / size.width;
        if (x + width > kWidth || kind != entry.row.parent()) {
            x = 0;
            y = bottom;
        }
        kind = entry.row.parent();
        places.push_back({x, y, width, height});
        x += width + kGap;
        bottom = std::max(bottom, y + height + kGap);
    }
    Picture sheet(kWidth, bottom);
    for (size_t i = 0; i < places.size(); ++i) {
        auto& place = places[i];
        sheet.draw(Picture::load(build + "/" + mEntries[i].name()), place.x, place.y, place.width,
                   place.height);
    }
    return sheet;
}

}  // namespace art

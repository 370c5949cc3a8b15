/*
 * Collects what style files define in tables by name, and loads pictures when they are first asked
 * for. add() keeps the Document, because styles and templates point into it. Colours, pictures and
 * styles share their tables across files, so a name defined twice is an error even when the two
 * stand in different files.
 */
#include "engine/layout/StyleSheet.h"

#include "engine/core/Log.h"
#include "engine/layout/Attribute.h"
#include "engine/layout/LayoutError.h"

namespace engine {
namespace {

constexpr float kMostPixelsKept = 256 * 256;

template <class Map, class Key>
auto* findIn(Map& map, const Key& key) {
    auto found = map.find(key);
    return found == map.end() ? nullptr : &found->second;
}

}  // namespace

void StyleSheet::add(std::unique_ptr<Document> added) {
    // Held by pointer, the Document keeps its address when the vector grows, and the definitions
    // made below stay valid.
    const Document& document = *mDocuments.emplace_back(std::move(added));
    for (const pugi::xml_node& node : document.xml.document_element().children()) {
        std::string kind = node.name(), name = node.attribute("name").value();
        auto check = [&](bool isGood, const char* why) {
            if (!isGood)
                throw LayoutError(text(document.place(node), ": <", kind, "> ", name, why));
        };
        bool isNew = true;
        if (kind == "Color") {
            auto [at, isAdded] = mColors.try_emplace(name);
            isNew = isAdded;
            check(parse(node.attribute("value").value(), at->second), ": its value is no colour");
        } else if (kind == "Picture") {
            Picture picture{node.attribute("file").value(), {}, {}, nullptr};
            auto border = node.attribute("border");
            check(!border || parse(border.value(), picture.border), ": its border is none");
            // Without a border attribute the picture keeps an empty border. Nothing is loaded yet.
            isNew = mPictures.emplace(name, std::move(picture)).second;
        } else if (kind != "Template") {
            // Other elements are styles, with the element's name as the kind. Templates are left
            // out because the Document has already gathered those with an id.
            isNew = mStyles.emplace(std::pair(kind, name), Definition(document, node)).second;
        }
        check(isNew, " is there twice");
    }
}

const Color* StyleSheet::color(const std::string& name) const {
    return findIn(mColors, name);
}

const Definition* StyleSheet::style(const std::string& kind, const std::string& name) const {
    return findIn(mStyles, std::pair(kind, name));
}

const Definition* StyleSheet::findTemplate(const std::string& id) const {
    for (const auto& document : mDocuments) {
        // When two files have a template of the same id, the file added first wins.
        if (const Definition* found = findIn(document->templates, id)) return found;
    }
    return nullptr;
}

bool StyleSheet::sprite(const std::string& name, SpritePtr& found) const {
    const Picture* picture = findIn(mPictures, name);
    if (!picture) return false;
    found = picture->sprite.lock();
    // A load that gives nothing leaves the weak pointer empty, so the next request tries again.
    if (mLoad && !found) picture->sprite = found = mLoad(picture->file, picture->border);
    // A picture of 256 by 256 is still kept for good; one of 300 by 300, with 90000 pixels, is
    // not.
    if (found && found->size.x * found->size.y <= kMostPixelsKept) picture->kept = found;
    // Without a loader a known name succeeds with a null sprite; with one, null means that loading
    // failed.
    return found || !mLoad;
}

}  // namespace engine

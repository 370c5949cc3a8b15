/*
 * Holds the known kinds of widgets and the style sheet, and makes a template by parsing a file and
 * handing it to a Compiler. Box and Screen start without components of their own; registerWidgets
 * then adds to the kinds. A loaded layout's Document lasts only for that one call, whereas a
 * style's Document is handed to the style sheet.
 */
#include "engine/layout/LayoutLoader.h"

#include "engine/core/Log.h"
#include "engine/layout/Compiler.h"
#include "engine/layout/LayoutError.h"
#include "engine/layout/StyleSheet.h"
#include "engine/layout/Widgets.h"

namespace engine {

// Needs at least one part here, and in `other` too with `instead`. Taking parts B, C into A gives
// B, C, A, and A's setters move from part 0 to 2. With `instead`, A stands in for C: the parts are
// B, A, and C's setters now work on A.
void WidgetKind::take(const WidgetKind& other, bool instead) {
    // Its own component stays the last one; the others come before it.
    size_t at = parts.size() - 1, count = other.parts.size() - (instead ? 1 : 0);
    // This must come before the other's setters are added, or those that land on `at` would be
    // moved as well.
    for (auto& [attribute, setter] : setters) setter.part += setter.part == at ? count : 0;
    for (const auto& [attribute, setter] : other.setters) {
        // An attribute that this kind already has keeps its own setter.
        setters.try_emplace(attribute, Setter{setter.part + at, setter.read});
    }
    parts.insert(parts.begin() + static_cast<ptrdiff_t>(at), other.parts.begin(),
                 other.parts.begin() + static_cast<ptrdiff_t>(count));
    if (instead) {
        auto& types = parts.back().types;
        const auto& base = other.parts.back().types;
        types.insert(types.end(), base.begin(), base.end());
    }
}

LayoutLoader::LayoutLoader(LayoutSources sources)
    : mSources(std::move(sources)), mStyle(std::make_unique<StyleSheet>(mSources.picture)) {
    addKind("Box");
    addKind("Screen");
    registerWidgets(*this);
}

LayoutLoader::~LayoutLoader() = default;

static std::string readFile(const LayoutSources& sources, const std::string& path) {
    auto content = sources.read(path);
    if (!content) throw LayoutError(text(path, ": there is no such file"));
    return std::move(*content);
}

void LayoutLoader::loadStyle(const std::string& path) {
    mStyle->add(std::make_unique<Document>(path, readFile(mSources, path)));
}

TemplatePtr LayoutLoader::load(const std::string& path) const {
    Document document(path, readFile(mSources, path));
    return Compiler(*this).compile(document);
}

Color LayoutLoader::color(const std::string& name) const {
    if (const Color* found = mStyle->color(name)) return *found;
    throw LayoutError(text("there is no colour ", name));
}

SpritePtr LayoutLoader::sprite(const std::string& name) const {
    SpritePtr found;
    if (!mStyle->sprite(name, found)) throw LayoutError(text("there is no picture ", name));
    // This can be null without an error: a known picture when there is no function to load
    // pictures.
    return found;
}

WidgetKind& LayoutLoader::addKind(const std::string& name) {
    WidgetKind& kind = mKinds[name];
    // Registering a name again starts it afresh in the same map node, so pointers to the kind stay
    // valid.
    kind = {};
    kind.name = name;
    return kind;
}

WidgetKind& LayoutLoader::addExtra() {
    // A deque leaves its elements in place when it grows at the end, which the pointers in
    // mByClass rely on.
    return mExtras.emplace_back();
}

const WidgetKind& findKind(const LayoutLoader& loader, std::type_index type) {
    auto found = loader.mByClass.find(type);
    if (found == loader.mByClass.end()) {
        throw LayoutError(text(type.name(), " is no registered widget"));
    }
    return *found->second;
}

}  // namespace engine

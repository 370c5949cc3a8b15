#pragma once

#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "engine/layout/Template.h"
#include "engine/layout/Widget.h"

namespace engine {

class StyleSheet;

// Where layouts get what they name.
struct LayoutSources {
    std::function<std::optional<std::string>(const std::string& path)> read;  // a file's text
    std::function<std::string(const std::string& id)> texts;  // none: the id is the text
    // A picture of the skin with its nine-slice border; none: everything goes without pictures.
    std::function<SpritePtr(const std::string& file, const Border& border)> picture;
};

// Makes templates of layout files. It knows the kinds of widgets and the house style: the palette,
// the skin's pictures, named styles and frames. README.md tells what a layout may say.
class LayoutLoader {
public:
    explicit LayoutLoader(LayoutSources sources);
    ~LayoutLoader();

    // Adds what a style file defines. A name may be defined only once.
    void loadStyle(const std::string& path);

    // Throws a LayoutError for whatever is wrong with the file.
    TemplatePtr load(const std::string& path) const;

    // For code that changes looks itself. Both throw a LayoutError for an unknown name.
    Color color(const std::string& name) const;
    SpritePtr sprite(const std::string& name) const;

    // Makes T known as an element.
    template <class T>
    Registration<T> registerWidget(const std::string& name) {
        return registerWidget(name, &addNew<T>);
    }
    // The same where more is to be done for a new one: `make` adds it to the object and gives it.
    template <class Make>
    auto registerWidget(const std::string& name, Make make) {
        using T = std::remove_reference_t<std::invoke_result_t<Make, Object&>>;
        return describe<T>(addKind(name), make);
    }
    // Makes attributes known that any element may have; it gets a T as soon as it has one of them.
    template <class T>
    Registration<T> registerExtra() {
        return describe<T>(addExtra(), &addNew<T>);
    }

private:
    template <class T>
    static T& addNew(Object& object) {
        return object.add<T>();
    }
    template <class T, class Make>
    Registration<T> describe(WidgetKind& kind, Make make) {
        kind.parts.push_back({{typeid(T)}, make});
        mByClass.try_emplace(typeid(T), &kind);
        return {*this, kind};
    }
    WidgetKind& addKind(const std::string& name);
    WidgetKind& addExtra();

    LayoutSources mSources;
    std::map<std::string, WidgetKind, std::less<>> mKinds;
    std::map<std::type_index, const WidgetKind*> mByClass;
    std::deque<WidgetKind> mExtras;
    std::unique_ptr<StyleSheet> mStyle;
    friend class Compiler;
    friend const WidgetKind& findKind(const LayoutLoader& loader, std::type_index type);
};

}  // namespace engine

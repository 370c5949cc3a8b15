#pragma once

#include <map>
#include <optional>
#include <pugixml.hpp>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct Document;

// Elements within each other, as they are written and with all that their templates bring.
constexpr int kDeepestLayout = 64;

// What a style or a template puts into the element that uses it.
struct Definition {
    Definition(const Document& document, const pugi::xml_node& node);
    bool hasParameter(std::string_view name) const;

    const Document* document;
    pugi::xml_node node;  // as it was defined
    pugi::xml_node body;  // the element whose attributes and children are used
    bool hasContent;      // there is a <Content/> for the children of the element that uses it
};

// An XML file that can say where in it something stands, with the templates that it defines.
struct Document {
    // Throws a LayoutError when the text is no XML or a template isn't whole.
    Document(std::string path, const std::string& text);
    Document(const Document&) = delete;
    Document& operator=(const Document&) = delete;

    std::string place(const pugi::xml_node& node) const;  // "shop/ScreenShop.xml:12"

    std::string path;
    pugi::xml_document xml;
    std::map<std::string, Definition, std::less<>> templates;
    std::optional<Definition> whole;  // the file as a template

private:
    std::string placeAt(ptrdiff_t offset) const;
    std::vector<ptrdiff_t> mLineEnds;
};

}  // namespace engine

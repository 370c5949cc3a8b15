/*
 * Parses a file's text and finds the templates in it, keeping what is needed to name the file and
 * line of a mistake. The constructor notes the line ends first, since even a parse error is
 * reported by line. The depth check comes before the definitions, because their search for content
 * goes down by recursion. A Definition points at its Document and at nodes of its tree, so it can
 * be used only while that Document lives.
 */
#include "engine/layout/Document.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/layout/LayoutError.h"

namespace engine {
namespace {

bool isNamed(const pugi::xml_node& node, std::string_view name) {
    return node.name() == name;
}

// A template within has a content of its own.
bool hasContentBelow(const pugi::xml_node& node) {
    return std::any_of(node.begin(), node.end(), [](const pugi::xml_node& child) {
        return isNamed(child, "Content") || (!isNamed(child, "Template") && hasContentBelow(child));
    });
}

// Finds an element that stands too deep, without going down by calls itself.
struct DepthCheck : pugi::xml_tree_walker {
    pugi::xml_node last;
    bool for_each(pugi::xml_node& node) override {
        // The root element has depth 0, so depths 0 to 63 pass. Returning false ends the walk and
        // leaves the node that is too deep in `last`.
        last = node;
        return depth() < kDeepestLayout;
    }
};

}  // namespace

Definition::Definition(const Document& document, const pugi::xml_node& node)
    : document(&document), node(node), body(node) {
    if (isNamed(node, "Template")) {
        auto isBody = [](const pugi::xml_node& child) {
            return child.type() == pugi::node_element && !isNamed(child, "Param");
        };
        // Text and <Param> don't count as the body. The count is checked too, since find_child
        // alone would quietly take the first of two elements.
        body = node.find_child(isBody);
        if (std::count_if(node.begin(), node.end(), isBody) != 1) {
            throw LayoutError(text(document.place(node), ": a <Template> holds one element"));
        }
    }
    hasContent = hasContentBelow(body);
}

bool Definition::hasParameter(std::string_view name) const {
    auto parameters = node.children("Param");
    return std::any_of(parameters.begin(), parameters.end(), [&](const pugi::xml_node& parameter) {
        return parameter.attribute("name").value() == name;
    });
}

Document::Document(std::string name, const std::string& content) : path(std::move(name)) {
    for (size_t i = 0; i < content.size(); ++i) {
        if (content[i] == '\n') mLineEnds.push_back(static_cast<ptrdiff_t>(i));
    }
    auto result = xml.load_buffer(content.data(), content.size());
    if (!result) throw LayoutError(text(placeAt(result.offset), ": ", result.description()));
    if (DepthCheck check; !xml.traverse(check)) {
        throw LayoutError(text(place(check.last), ": it is nested too deeply"));
    }

    whole.emplace(*this, xml.document_element());
    for (const auto& found : xml.select_nodes("//Template[@id]")) {
        const char* id = found.node().attribute("id").value();
        if (!templates.emplace(id, Definition(*this, found.node())).second) {
            throw LayoutError(text(place(found.node()), ": template ", id, " is there twice"));
        }
    }
}

std::string Document::placeAt(ptrdiff_t offset) const {
    auto line = std::lower_bound(mLineEnds.begin(), mLineEnds.end(), offset) - mLineEnds.begin();
    return text(path, ":", line + 1);
}

std::string Document::place(const pugi::xml_node& node) const {
    return placeAt(node.offset_debug());
}

}  // namespace engine

#pragma once

#include <memory>
#include <optional>
#include <pugixml.hpp>
#include <string>

namespace game {

// Reads the rows of an effect list.
class XmlController {
public:
    using Document = std::shared_ptr<const pugi::xml_document>;
    // Keeps its document alive.
    struct Element {
        Document document;
        pugi::xml_node node;

        std::optional<std::string> valueOf(const char* elementName) const;
    };

    // Of the text itself, not of a path. Null, and a line in the log, if it is no XML.
    static Document LoadFromPath(const std::string& name);
    // The "effect" element at a position.
    static std::optional<Element> GetElements(int index, Document document);
    static std::optional<Element> GetElementsFromXml(int index, const std::string& path);
    static std::optional<std::string> GetElementValueFromXml(int index, const char* elementName,
                                                             const std::string& xmlData);
};

}  // namespace game

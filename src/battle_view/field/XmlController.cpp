/*
 * Turns a text into a parsed document, picks the effect at an index and reads a child's text from
 * it. Failure travels as a null document or an empty optional, so the last step can be called
 * without checks between.
 */
#include "battle_view/field/XmlController.h"

#include "engine/core/Log.h"

namespace game {

std::optional<std::string> XmlController::Element::valueOf(const char* elementName) const {
    pugi::xml_node child = node.child(elementName);
    if (!child) return {};
    // An element that is there but has no text gives an empty string, not an empty optional.
    return child.text().get();
}

XmlController::Document XmlController::LoadFromPath(const std::string& name) {
    auto document = std::make_shared<pugi::xml_document>();
    auto read = document->load_buffer(name.data(), name.size());
    if (read) return document;
    engine::logError("Error:", read.description(), " xml file is not correct.");
    return nullptr;
}

std::optional<XmlController::Element> XmlController::GetElements(int index, Document document) {
    if (!document) return {};
    // Index 2 counts down past two effects and takes the third; a negative or too large index
    // finds none.
    for (pugi::xml_node node : document->document_element().children("effect")) {
        if (index-- == 0) return Element{document, node};
    }
    return {};
}

std::optional<XmlController::Element> XmlController::GetElementsFromXml(int index,
                                                                        const std::string& path) {
    // Parses the whole text on every call, so for many rows load once and use GetElements.
    return GetElements(index, LoadFromPath(path));
}

std::optional<std::string> XmlController::GetElementValueFromXml(int index, const char* elementName,
                                                                 const std::string& xmlData) {
    auto element = GetElementsFromXml(index, xmlData);
    return element ? element->valueOf(elementName) : std::nullopt;
}

}  // namespace game

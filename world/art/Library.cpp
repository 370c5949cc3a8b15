/*
 * Loads the .xml and .svg files lying directly in the given folders and answers lookups by name.
 * The documents stay in mFiles, because the nodes handed out only point into them; they hold as
 * long as the Library does. Shapes and parts are kept apart, so one of each may share a name,
 * while a later colour replaces an earlier one of the same name.
 */
#include "art/Library.h"

#include <algorithm>
#include <filesystem>
#include <stdexcept>

namespace art {

std::unique_ptr<pugi::xml_document> loadXml(const std::string& path) {
    auto file = std::make_unique<pugi::xml_document>();
    if (auto result = file->load_file(path.c_str()); !result)
        throw std::runtime_error(path + " can't be read: " + result.description() + " at byte " +
                                 std::to_string(result.offset));
    return file;
}

Library::Library(const std::vector<std::string>& folders) {
    for (auto& folder : folders) read(folder);
}

void Library::read(const std::string& folder) {
    for (auto& entry : std::filesystem::directory_iterator(folder)) {
        if (entry.path().extension() == ".svg") {
            auto& icon = mFiles.emplace_back(loadXml(entry.path()));
            // The whole document serves as the shape here, not its root element; a name already
            // taken keeps its first drawing.
            mShapes.emplace("icon_" + entry.path().stem().string(), *icon);
        }
        if (entry.path().extension() != ".xml") continue;
        auto& file = mFiles.emplace_back(loadXml(entry.path()));
        for (auto node : file->document_element().children()) {
            std::string_view kind = node.name();
            std::string name = node.attribute("name").value();
            if (kind == "Color") {
                mColors.set(name, node.attribute("value").value());
            } else if (kind == "Shape" || kind == "Part") {
                // Emplace leaves an existing entry alone and says so, which is how a second
                // drawing of the name is noticed across files and folders.
                if (!(kind == "Shape" ? mShapes : mParts).emplace(name, node).second)
                    throw std::runtime_error("there are two drawings \"" + name + "\"");
            }
        }
    }
}

pugi::xml_node Library::shape(std::string_view name) const {
    auto found = mShapes.find(name);
    if (found == mShapes.end())
        throw std::runtime_error("there is no shape \"" + std::string(name) + "\"");
    return found->second;
}

pugi::xml_node Library::part(std::string_view name) const {
    auto found = mParts.find(name);
    if (found == mParts.end())
        throw std::runtime_error("there is no part \"" + std::string(name) + "\"");
    return found->second;
}

}  // namespace art

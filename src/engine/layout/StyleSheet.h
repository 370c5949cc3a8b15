#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/gfx/Painter.h"
#include "engine/layout/Document.h"

namespace engine {

// Everything that style files define: a palette, the skin's pictures, styles and templates.
class StyleSheet {
public:
    using LoadPicture = std::function<SpritePtr(const std::string& file, const Border& border)>;
    explicit StyleSheet(LoadPicture load) : mLoad(std::move(load)) {}

    // Throws a LayoutError for a mistake, such as a name that is there already.
    void add(std::unique_ptr<Document> document);

    // Each gives null for an unknown name. The style without a name is a kind's default one.
    const Color* color(const std::string& name) const;
    const Definition* style(const std::string& kind, const std::string& name) const;
    const Definition* findTemplate(const std::string& id) const;
    // False for an unknown name and for a picture that can't be loaded.
    bool sprite(const std::string& name, SpritePtr& found) const;

private:
    struct Picture {
        std::string file;
        Border border;
        // Loaded when it is first wanted. A large one goes again with the last who shows it.
        mutable std::weak_ptr<const Sprite> sprite;
        mutable SpritePtr kept;
    };
    LoadPicture mLoad;
    std::map<std::string, Color> mColors;
    std::map<std::string, Picture> mPictures;
    std::map<std::pair<std::string, std::string>, Definition> mStyles;  // by kind and name
    std::vector<std::unique_ptr<Document>> mDocuments;
};

}  // namespace engine

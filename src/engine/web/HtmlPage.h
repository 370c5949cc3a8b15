#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/core/Math.h"
#include "engine/gfx/Painter.h"

namespace engine {

// An HTML page with its styles, laid out and ready to be drawn: texts, pictures, tables and links.
// It runs no scripts. Lengths are pixels of the page, counted from its upper left corner with y
// going down.
class HtmlPage {
public:
    // Where the files come from that a page names, by their whole addresses. What isn't there is
    // left out: make the page anew when a style sheet has come, and lay it out again for a picture.
    struct Files {
        std::function<std::optional<std::string>(const std::string& address)> styleSheet;
        std::function<SpritePtr(const std::string& address)> picture;
    };

    // `house` is the style sheet below the page's own. Without any, nothing shows.
    HtmlPage(const std::string& html, const std::string& address, const std::string& house,
             Files files);
    ~HtmlPage();

    // Gives the height of it all; `view` is how much is seen at once.
    float layOut(Vec2 view);
    // Draws what lies in `visible`; `upperLeft` is the page's corner in the painter's space.
    void paint(Painter& painter, Vec2 upperLeft, const Rect& visible);

    // The whole address that a tap there leads to, or nothing.
    std::string linkAt(Vec2 point);
    // How far down the element of an id is.
    std::optional<float> placeOf(const std::string& id) const;

private:
    struct Data;
    std::unique_ptr<Data> mData;
};

}  // namespace engine

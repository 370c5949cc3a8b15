#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>

#include "engine/core/Math.h"
#include "engine/gfx/Painter.h"

namespace engine {

// A page asks for more than a game can give: too deep, too large or too slow. It says which.
struct PageError : std::runtime_error {
    using runtime_error::runtime_error;
};

// An HTML page with its styles, laid out and ready to be drawn: texts, pictures, tables and links.
// It runs no scripts. Lengths are pixels of the page, counted from its upper left corner with y
// going down. Making it, laying it out and asking for a link may throw a PageError; it is of no use
// after that.
class HtmlPage {
public:
    struct StyleSheet {
        std::string text;
        std::string address;  // where it came from in the end; what it names is sought from there
    };
    // Where the files come from that a page names, by their whole addresses. What isn't there is
    // left out: make the page anew when a style sheet has come, and lay it out again for a picture.
    struct Files {
        std::function<std::optional<StyleSheet>(const std::string& address)> styleSheet;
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

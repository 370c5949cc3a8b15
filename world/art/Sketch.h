#pragma once

#include <functional>
#include <map>
#include <pugixml.hpp>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "art/Library.h"

namespace art {

// Writes the SVG of one picture. README.md says what a drawing can hold.
class Sketch {
public:
    // The colours may be the library's, or some of them somebody's own.
    Sketch(const Library& library, const Palette& colors) : mLibrary(library), mColors(colors) {}

    // Whatever drawings call by the one name, a colour or a shape, is the other.
    void rename(std::string name, std::string to) { mRenamed[std::move(name)] = std::move(to); }
    // What <shadow by="name"/> throws.
    void setShadow(std::string name, std::vector<pugi::xml_node> drawings);
    // What <figure/> stands for.
    void setFigure(std::function<void()> draw) { mFigure = std::move(draw); }

    void beginGroup(std::string_view transform);
    void endGroup() { mBody += "</g>"; }
    // Draws what stands in the node.
    void draw(pugi::xml_node drawing);

    // The whole picture: this part of what was drawn.
    std::string svg(double x, double y, double width, double height) const;

private:
    std::string realName(std::string_view name) const;
    std::string resolve(std::string_view value) const;
    std::string softFill(std::string_view color);
    double lineWidth(pugi::xml_attribute width) const;
    void drawNode(pugi::xml_node node);
    void drawForm(pugi::xml_node node);
    void drawPut(pugi::xml_node node);
    void drawRow(pugi::xml_node node);
    void drawWords(pugi::xml_node node);
    void drawGirl(pugi::xml_node node);
    void drawShadow(pugi::xml_node node);
    void drawPlain(pugi::xml_node node);

    const Library& mLibrary;
    const Palette& mColors;
    std::map<std::string, std::vector<pugi::xml_node>, std::less<>> mShadows;
    std::map<std::string, std::string, std::less<>> mRenamed;
    std::function<void()> mFigure;
    std::set<std::string, std::less<>> mSoftFills;
    std::string mShadowColor;  // while a shadow is drawn: of the forms only, and flat
    double mSize = 1;          // of the shape put just now
    int mClips = 0;
    std::string mDefinitions, mBody;
};

}  // namespace art

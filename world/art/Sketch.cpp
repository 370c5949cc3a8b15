/*
 * Builds the text of an SVG in two strings, one for gradients and clips and one for the body.
 * Calls to draw walk a drawing and drawNode picks the method for each element, which may call draw
 * again for what stands inside; svg wraps the result at the end. Renamed names, the size and the
 * shadow's colour are state that holds for everything drawn within, so the methods that change
 * them put them back afterwards. Renames, shadows and the figure must therefore be set before the
 * drawing that uses them.
 */
#include "art/Sketch.h"

#include <array>
#include <cmath>
#include <cstdio>
#include <stdexcept>
#include <utility>

#include "art/Curve.h"

namespace art {

namespace {

// The width of a line that doesn't give its own.
constexpr double kLineWidth = 5;
constexpr char kRound[] = " fill=\"none\" stroke-linecap=\"round\" stroke-linejoin=\"round\"";

std::string attribute(std::string_view name, std::string_view value) {
    return " " + std::string(name) + "=\"" + std::string(value) + "\"";
}

std::string attribute(std::string_view name, double value) {
    char text[32];
    std::snprintf(text, sizeof text, "%.6g", value);
    return attribute(name, std::string_view(text));
}

// Zeros for numbers that aren't there.
std::array<double, 5> numbersOf(pugi::xml_attribute attribute) {
    std::array<double, 5> n{};
    std::sscanf(attribute.value(), "%lf %lf %lf %lf %lf", &n[0], &n[1], &n[2], &n[3], &n[4]);
    return n;
}

// Two half arcs, from the left end to the right and back: in SVG, an arc that ends where it begins
// isn't drawn at all.
std::string ellipsePath(double x, double y, double rx, double ry) {
    char path[200];
    std::snprintf(path, sizeof path, "M%g %gA%g %g 0 0 1 %g %gA%g %g 0 0 1 %g %gZ", x - rx, y, rx,
                  ry, x + rx, y, rx, ry, x - rx, y);
    return path;
}

// Clockwise from behind the upper left corner, in relative steps. A box of 100 by 40 with r 10 has
// straight sides of 80 and 20. The radius may be at most half the shorter side, or the straight
// parts would run backwards; 0 gives sharp corners.
std::string boxPath(double x, double y, double width, double height, double r) {
    char path[400];
    std::snprintf(path, sizeof path,
                  "M%g %gh%ga%g %g 0 0 1 %g %gv%ga%g %g 0 0 1 %g %gh%ga%g %g 0 0 1 %g %gv%g"
                  "a%g %g 0 0 1 %g %gZ",
                  x + r, y, width - 2 * r, r, r, r, r, height - 2 * r, r, r, -r, r, 2 * r - width,
                  r, r, -r, -r, 2 * r - height, r, r, r, -r);
    return path;
}

// The first attribute found in this order decides. The shape is for filling and clipping, the
// outline for the line. Only "through" heeds closed: "half" is closed in any case.
Path pathOf(pugi::xml_node node, bool closed) {
    if (auto round = node.attribute("round")) {
        auto [x, y, rx, ry, unused] = numbersOf(round);
        // With one radius it is a circle: "0 0 8" has 0 for the fourth number, so 8 is used both
        // ways.
        auto path = ellipsePath(x, y, rx, ry ? ry : rx);
        return {path, path};
    }
    if (auto box = node.attribute("box")) {
        auto [x, y, width, height, r] = numbersOf(box);
        auto path = boxPath(x, y, width, height, r);
        return {path, path};
    }
    if (auto along = node.attribute("along")) return strandPath(readKnots(along.value()));
    if (auto through = node.attribute("through"))
        return smoothPath(readKnots(through.value()), closed);
    if (auto half = node.attribute("half"))
        return smoothPath(mirrored(readKnots(half.value())), true);
    if (auto d = node.attribute("d")) return {d.value(), d.value()};
    throw std::runtime_error("a <" + std::string(node.name()) + "> has no line");
}

// Attributes that say where an element stands. They must not be taken for renamings in drawPut,
// nor be copied to the SVG by drawPlain.
bool isPlacing(std::string_view name) {
    return name == "transform" || name == "at" || name == "turn" || name == "size";
}

// SVG applies the last function first, so a thing is sized, then turned, then moved, and its size
// doesn't change where it stands. With at="10 20" and size="2", the point 5 0 lands on 20 20.
std::string placing(pugi::xml_node node) {
    std::string transform = node.attribute("transform").value();
    auto add = [&](const char* name, const char* function) {
        if (auto value = node.attribute(name))
            transform += function + std::string("(") + value.value() + ")";
    };
    add("at", "translate");
    add("turn", "rotate");
    add("size", "scale");
    return transform;
}

}  // namespace

void Sketch::setShadow(std::string name, std::vector<pugi::xml_node> drawings) {
    mShadows[std::move(name)] = std::move(drawings);
}

// Each call needs an endGroup after it, or the SVG isn't well formed.
void Sketch::beginGroup(std::string_view transform) {
    mBody += "<g" + (transform.empty() ? "" : attribute("transform", transform)) + ">";
}

void Sketch::draw(pugi::xml_node drawing) {
    for (auto node : drawing.children()) drawNode(node);
}

// Changes nothing, so the same sketch can be asked again for another part.
std::string Sketch::svg(double x, double y, double width, double height) const {
    char box[120];
    std::snprintf(box, sizeof box, "%g %g %g %g", x, y, width, height);
    return "<svg xmlns=\"http://www.w3.org/2000/svg\"" + attribute("viewBox", box) + "><defs>" +
           mDefinitions + "</defs>" + mBody + "</svg>";
}

// Only the part before the first dot is renamed: if hair is renamed to ash, "hair.dark" becomes
// "ash.dark". The result isn't looked up again, so two names may be exchanged without going round
// in circles.
std::string Sketch::realName(std::string_view name) const {
    auto dot = std::min(name.find('.'), name.size());
    auto renamed = mRenamed.find(name.substr(0, dot));
    if (renamed == mRenamed.end()) return std::string(name);
    return renamed->second + std::string(name.substr(dot));
}

// Puts colours in the place of names such as $hair.dark.
std::string Sketch::resolve(std::string_view value) const {
    std::string result;
    for (size_t i = 0; i < value.size();) {
        if (value[i] != '$') {
            result += value[i++];
            continue;
        }
        // The name runs over letters, digits, dots and underscores, so "$hair-x" looks up hair and
        // keeps "-x". The cast is needed because isalnum is undefined for negative characters.
        size_t end = ++i;
        while (end < value.size() && (std::isalnum(static_cast<unsigned char>(value[end])) ||
                                      value[end] == '.' || value[end] == '_'))
            ++end;
        result += mColors.color(realName(value.substr(i, end - i)));
        i = end;
    }
    return result;
}

// A colour that grows a little deeper towards the ground.
std::string Sketch::softFill(std::string_view color) {
    auto name = realName(color);
    // Each colour gets one gradient, named after the real colour, however many shapes use it. The
    // gradient fits itself to the box of each shape. For "hair.dark" it goes from hair.dark to
    // hair.low.
    if (mSoftFills.insert(name).second) {
        auto stop = [&](const char* offset, const std::string& shade) {
            return "<stop" + attribute("offset", offset) +
                   attribute("stop-color", mColors.color(shade)) + "/>";
        };
        mDefinitions += "<linearGradient" + attribute("id", "soft-" + name) +
                        " x1=\".35\" y1=\"0\" x2=\".6\" y2=\"1\">" + stop(".55", name) +
                        stop("1", name.substr(0, name.find('.')) + ".low") + "</linearGradient>";
    }
    return "url(#soft-" + name + ")";
}

// Lines grow less than the shapes that are put larger, and thin less than those put smaller.
double Sketch::lineWidth(pugi::xml_attribute width) const {
    return width.as_double(kLineWidth) / std::sqrt(mSize);
}

void Sketch::drawNode(pugi::xml_node node) {
    std::string_view name = node.name();
    if (name.empty()) return;  // a comment
    if (name == "form") return drawForm(node);
    if (name == "put") return drawPut(node);
    if (name == "g") return drawPlain(node);
    if (name == "row") return drawRow(node);
    // Drawn twice, the mirrored one first, so where they meet the other lies on top.
    if (name == "mirror") {
        beginGroup("scale(-1 1)");
        draw(node);
        endGroup();
        return draw(node);
    }
    // Must stand below the elements that can hold forms: a shadow goes through those and leaves
    // out the rest.
    if (!mShadowColor.empty()) return;
    // Looked up only when a branch asks for it, as many elements have no "of".
    auto color = [&] { return resolve("$" + std::string(node.attribute("of").value())); };
    auto opacity = attribute("opacity", node.attribute("opacity").as_string("1"));
    if (name == "curve") {
        mBody +=
            "<path" + attribute("d", pathOf(node, false).outline) + attribute("stroke", color()) +
            attribute("stroke-width", lineWidth(node.attribute("w"))) + opacity + kRound + "/>";
    } else if (name == "pen") {
        auto line =
            penPath(readKnots(node.attribute("through").value()), lineWidth(node.attribute("w")));
        mBody += "<path" + attribute("d", line) + attribute("fill", color()) + opacity + "/>";
    } else if (name == "shadow") {
        drawShadow(node);
    } else if (name == "words") {
        drawWords(node);
    } else if (name == "girl") {
        drawGirl(node);
    } else if (name == "figure") {
        beginGroup(placing(node));
        // Has to draw into this sketch to land inside the group.
        if (mFigure) mFigure();
        endGroup();
    } else {
        drawPlain(node);
    }
}

void Sketch::drawForm(pugi::xml_node node) {
    auto path = pathOf(node, true);
    auto shape = attribute("d", path.shape);
    auto width = lineWidth(node.attribute("line"));
    mBody += "<g" + attribute("transform", placing(node)) +
             attribute("opacity", node.attribute("opacity").as_string("1")) + ">";
    // The line is painted too, so that the shadow is as large as the form with its line. What
    // stands inside is skipped: it is clipped to the shape and couldn't widen the shadow.
    if (!mShadowColor.empty()) {
        mBody += "<path" + shape + attribute("fill", mShadowColor) +
                 attribute("stroke", mShadowColor) + attribute("stroke-width", width) + "/></g>";
        return;
    }
    std::string color = node.attribute("of").value();
    auto fill = node.attribute("fill");
    mBody +=
        "<path" + shape + attribute("fill", fill ? resolve(fill.value()) : softFill(color)) + "/>";
    // The number is taken before drawing what's inside, so forms within forms have clips of their
    // own. The line follows last and covers the edge where the contents are cut off.
    if (node.first_child()) {
        auto clip = "clip" + std::to_string(++mClips);
        mDefinitions += "<clipPath" + attribute("id", clip) + "><path" + shape + "/></clipPath>";
        mBody += "<g" + attribute("clip-path", "url(#" + clip + ")") + ">";
        draw(node);
        mBody += "</g>";
    }
    // A form with line="0" has none. Otherwise a form of "hair.dark" is lined with hair.line.
    if (width > 0)
        mBody += "<path" + attribute("d", path.outline) +
                 attribute("stroke", resolve("$" + color.substr(0, color.find('.')) + ".line")) +
                 attribute("stroke-width", width) + kRound + "/>";
    mBody += "</g>";
}

void Sketch::drawPut(pugi::xml_node node) {
    auto shape = mLibrary.shape(realName(node.attribute("shape").value()));
    // The new names are collected in a copy while realName still reads the old ones, so each value
    // means what it means outside the shape. If cloth is red outside, trim="cloth" makes trim red
    // inside. Names that aren't given here keep their outer meaning.
    auto renamed = mRenamed;
    for (auto a : node.attributes()) {
        std::string_view name = a.name();
        if (name != "shape" && !isPlacing(name)) renamed[a.name()] = realName(a.value());
    }
    std::swap(renamed, mRenamed);
    // Sizes multiply when shapes are put within shapes. Only the first number counts, without its
    // sign, so "-1 1" mirrors a shape and leaves its lines as wide as they were.
    auto size = std::exchange(mSize, mSize * std::abs(node.attribute("size").as_double(1)));
    beginGroup(placing(node));
    draw(shape);
    endGroup();
    mSize = size;
    std::swap(renamed, mRenamed);
}

// The same again and again, each a step further.
void Sketch::drawRow(pugi::xml_node node) {
    auto step = numbersOf(node.attribute("step"));
    for (int i = 0; i < node.attribute("count").as_int(); ++i) {
        char place[64];
        std::snprintf(place, sizeof place, "translate(%g %g)", step[0] * i, step[1] * i);
        // The step comes after the placing, so it is turned and sized with the row. With step="30
        // 0" and count="3" they stand at 0, 30 and 60; without a count nothing is drawn.
        beginGroup(placing(node) + place);
        draw(node);
        endGroup();
    }
}

void Sketch::drawWords(pugi::xml_node node) {
    std::string text;
    // The words may be a renamed name, so a row of the list can supply them. They must be escaped,
    // as they stand between tags.
    for (char c : realName(node.attribute("say").value()))
        text += c == '&' ? "&amp;" : c == '<' ? "&lt;" : std::string(1, c);
    double height = node.attribute("height").as_double();
    auto color = "$" + std::string(node.attribute("of").value());
    auto edge = "$" + std::string(node.attribute("edge").value());
    beginGroup(placing(node));
    auto write = [&](const std::string& colorName, double width) {
        auto paint = resolve(colorName);
        mBody += "<text font-family=\"MotoyaLMaru\"" + attribute("font-size", height) +
                 attribute("text-anchor", node.attribute("anchor").as_string("middle")) +
                 attribute("letter-spacing", node.attribute("space").as_string("0")) +
                 attribute("fill", paint) + attribute("stroke", paint) +
                 attribute("stroke-width", width) + " stroke-linejoin=\"round\">" + text +
                 "</text>";
    };
    // The only weight of the font is thin: a line of the same colour makes it bolder.
    double bold = height * node.attribute("bold").as_double(.05);
    double line = height * node.attribute("line").as_double(.16);
    // The widest is written first, since each covers the middle of the one before. For a height of
    // 100 the widths are 59.4, 37 and 5. Half of a line lies outside the letters, so the edge
    // shows by 16 and the rim by another 11.2.
    if (node.attribute("rim"))
        write("$" + std::string(node.attribute("rim").value()), bold + line * 3.4);
    if (node.attribute("edge")) write(edge, bold + line * 2);
    write(color, bold);
    endGroup();
}

// A girl who has been drawn before, standing on 0 0 and 1000 high.
void Sketch::drawGirl(pugi::xml_node node) {
    beginGroup(placing(node));
    // Pictures look for this tag in the SVG to know that they depend on the girls.
    mBody += "<image x=\"-420\" y=\"-1050\" width=\"840\" height=\"1050\"" +
             attribute("href",
                       "cutouts/10_" + realName(node.attribute("number").value()) + "_0001.png") +
             "/>";
    endGroup();
}

void Sketch::drawShadow(pugi::xml_node node) {
    auto shadow = mShadows.find(node.attribute("by").value());
    if (shadow == mShadows.end()) return;
    beginGroup(placing(node));
    // While this is set, drawNode and drawForm draw flat forms only. It is looked up before the
    // drawings begin, and since a shadow within a shadow is skipped, clearing it afterwards is
    // enough.
    mShadowColor = resolve("$" + std::string(node.attribute("of").value()));
    for (auto drawing : shadow->second) draw(drawing);
    mShadowColor.clear();
    endGroup();
}

// Copies an element of SVG with its colours filled in. The placing attributes are joined in one
// transform, because an element can't have two. Only elements inside it are drawn; text between
// them isn't copied.
void Sketch::drawPlain(pugi::xml_node node) {
    mBody += "<" + std::string(node.name());
    for (auto a : node.attributes())
        if (!isPlacing(a.name())) mBody += attribute(a.name(), resolve(a.value()));
    mBody += attribute("transform", placing(node)) + ">";
    draw(node);
    mBody += "</" + std::string(node.name()) + ">";
}

}  // namespace art

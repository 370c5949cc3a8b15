/*
 * Connects sprites, animated sprites and particles with the elements and attributes of layouts.
 * The readAttribute overloads turn the text of an attribute into colours, cells, ranges and
 * curves, and report faulty text through fail. Registration pairs each attribute name with a
 * member or with a small function that stores the value; for particles, most of these reach into
 * the nested settings. registerSprites is the way in and registers the particles last.
 */
#include "engine/sprites/SpriteWidgets.h"

#include <sstream>

#include "engine/gfx/Material.h"
#include "engine/layout/LayoutLoader.h"
#include "engine/sprites/Animator.h"
#include "engine/sprites/ParticleSystem.h"

namespace engine {
namespace {

// "coral #FFFFFF80"
struct Colors {
    std::vector<Color> all;
};
void readAttribute(const Attribute& from, Colors& to) {
    std::istringstream words(from.value());
    for (std::string word; words >> word;) {
        Color& color = to.all.emplace_back();
        // A word is first tried as a written colour, and then looked up as a name.
        if (!parse(word, color)) color = from.color(word);
    }
    if (to.all.empty()) from.fail("it names no colour");
}

// "columns rows"
struct Cells {
    int columns, rows;
    // The picture stays untouched, so sprite and cells can be given in either order.
    void divide(SpriteSheet& sheet) const {
        sheet.columns = columns;
        sheet.rows = rows;
    }
};
void readAttribute(const Attribute& from, Cells& to) {
    Vec2 cells = Reader<Vec2>::read(from);
    // Checked before the cast to whole numbers, so that neither count can become 0, by which
    // SpriteSheet divides. A fraction is cut off: 8.5 columns are 8.
    if (!SpriteSheet::canHave(cells)) from.fail("a picture has 1 to 1000 columns and rows");
    to = {static_cast<int>(cells.x), static_cast<int>(cells.y)};
}

}  // namespace

// "from to", or one number
static void readAttribute(const Attribute& from, Range& to) {
    Vec2 ends = Reader<Vec2>::read(from);
    // The ends may run downwards, as a value is blended from one to the other; mostAtOnce
    // therefore takes the greater end of a life.
    to = {ends.x, ends.y};
}

// "time value, time value, ..."
static void readAttribute(const Attribute& from, Curve<float>& to) {
    std::istringstream keys(from.value());
    for (std::string key; std::getline(keys, key, ',');) {
        std::istringstream numbers(key);
        float time = 0, value = 0;
        // Equal times are allowed and make a jump: "0 1, 0.5 1, 0.5 0" stays at 1 and falls to 0
        // at time 0.5. Times that go back are refused, because Curve::at searches the keys in
        // order.
        if (!(numbers >> time >> value) || (!to.keys.empty() && time < to.keys.back().time)) {
            from.fail("a curve is pairs of time and value, in the order of their times");
        }
        // Keys are added to those already there, so the curve must come in empty. The default key
        // of a setting isn't in the way, since inSettings replaces the whole curve.
        to.keys.push_back({time, value});
    }
    // Curve::at reads the first key without asking whether there is one.
    if (to.keys.empty()) from.fail("a curve has at least one key");
}

namespace {

using Settings = ParticleSettings;

// A member pointer can't lead from the system through its settings to a part, so this makes a
// function that takes both steps.
template <class Value>
auto inSettings(Value Settings::* part) {
    return [part](ParticleSystem& system, Value value) { system.settings.*part = value; };
}

// Calls must name the type, as it can't be deduced from nested braces. All parts of one call share
// it.
template <class Value>
void addSettings(Registration<ParticleSystem>& widget,
                 std::initializer_list<std::pair<const char*, Value Settings::*>> parts) {
    for (auto [name, part] : parts) widget.attribute(name, inSettings(part));
}

const std::initializer_list<std::pair<const std::string, Blend>> kBlends{{"over", Blend::Over},
                                                                         {"add", Blend::Add}};
// Without a material, onPaint leaves the painter's material alone, and that is how "over" is
// drawn.
std::shared_ptr<const Material> materialOf(Blend blend) {
    return blend == Blend::Add ? Material::additive() : nullptr;
}

void registerParticles(LayoutLoader& loader) {
    auto widget = loader.registerWidget<ParticleSystem>("Particles");
    addSettings<float>(widget, {{"delay", &Settings::delay},
                                {"duration", &Settings::duration},
                                {"rate", &Settings::rate},
                                {"drag", &Settings::drag},
                                {"squash", &Settings::squash},
                                {"stretch", &Settings::stretch}});
    addSettings<Range>(widget, {{"life", &Settings::life},
                                {"radius", &Settings::radius},
                                {"direction", &Settings::direction},
                                {"speed", &Settings::speed},
                                {"orbit", &Settings::orbit},
                                {"across", &Settings::across},
                                {"angle", &Settings::angle},
                                {"spin", &Settings::spin},
                                {"flutter", &Settings::flutter}});
    addSettings<Vec2>(widget, {{"area", &Settings::area},
                               {"gravity", &Settings::gravity},
                               {"sway", &Settings::sway},
                               {"rock", &Settings::rock}});
    addSettings<Curve<float>>(widget, {{"grow", &Settings::grow}, {"fade", &Settings::fade}});
    addSettings<bool>(widget, {{"even", &Settings::isEven}, {"aligned", &Settings::isAligned}});
    widget.attribute("burst", inSettings(&Settings::burst))
        .attribute("loops", &ParticleSystem::isLooping)
        .attribute("plays", &ParticleSystem::playsAtStart)
        .attribute("colors", [](ParticleSystem& p, Colors c) { p.settings.colors = c.all; })
        .attribute("sprite", [](ParticleSystem& p, SpritePtr s) { p.settings.sheet.sprite = s; })
        .attribute("cells", [](ParticleSystem& p, Cells cells) { cells.divide(p.settings.sheet); })
        .choice(
            "blend", [](ParticleSystem& p, Blend b) { p.settings.material = materialOf(b); },
            kBlends);
}

}  // namespace

void registerSprites(LayoutLoader& loader) {
    loader.registerWidget<SpriteRenderer>("Sprite")
        .attribute("sprite", [](SpriteRenderer& r, SpritePtr sprite) { r.sheet.sprite = sprite; })
        .attribute("cells", [](SpriteRenderer& r, Cells cells) { cells.divide(r.sheet); })
        .attribute("cell", &SpriteRenderer::cell)
        .attribute("pixelsPerUnit", &SpriteRenderer::pixelsPerUnit)
        .attribute("origin", &SpriteRenderer::origin)
        .attribute("mirrored", &SpriteRenderer::isMirrored)
        .attribute("color", &SpriteRenderer::color)
        .choice("blend", [](SpriteRenderer& r, Blend b) { r.material = materialOf(b); }, kBlends);
    // The Animator looks for the renderer on its own object, so the element needs both. It stands
    // still until setController is called.
    loader.registerWidget<Animator>("AnimatedSprite").with<SpriteRenderer>();
    registerParticles(loader);
}

}  // namespace engine

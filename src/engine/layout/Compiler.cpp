/*
 * Turns a parsed layout into a tree of TemplateNodes. An element is worked out as a stack of
 * layers with the most general at the bottom: styles, then templates, then the element itself, and
 * a higher layer wins. The order in `element` matters: templates help decide the kind of widget,
 * the kind decides the styles, and only then can attributes and children be merged. Entering a
 * definition makes a Scope, which holds its parameters, the content handed to it and the layer
 * that uses it.
 */
#include "engine/layout/Compiler.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/layout/LayoutError.h"
#include "engine/layout/Placing.h"
#include "engine/layout/StyleSheet.h"

namespace engine {
namespace {

// Templates that each use the next one twice, or repeat a parameter, double with every line.
constexpr int kMostElements = 10'000;
constexpr size_t kLongestValue = 10'000;  // bytes

}  // namespace

// One element further down, for as long as it lives.
class Compiler::Step {
public:
    // The depth goes back when the Step ends, but mSteps keeps counting, so it bounds all the
    // elements together. The depth is raised last, because no destructor runs to lower it when the
    // constructor throws.
    Step(Compiler& compiler, const Layer& layer) : mDepth(compiler.mDepth) {
        if (mDepth >= kDeepestLayout) fail(layer, "it is nested too deeply");
        if (++compiler.mSteps > kMostElements) fail(layer, "the layout has too many elements");
        ++mDepth;
    }
    ~Step() { --mDepth; }

private:
    int& mDepth;
};

// An attribute of an element that is being worked out.
class Compiler::Value : public Attribute {
public:
    Value(Compiler& compiler, const Given& given, Vec2& pictureSize)
        : Attribute(valueOf(given)),
          mCompiler(compiler),
          mGiven(given),
          mPictureSize(pictureSize) {}

    Color color(const std::string& name) const override {
        if (const Color* found = style().color(name)) return *found;
        fail("there is no such colour");
    }
    SpritePtr sprite(const std::string& name) const override {
        SpritePtr found;
        if (!style().sprite(name, found)) fail("there is no such picture");
        // The first picture of the element that has a size decides, and later ones leave it alone.
        if (found && mPictureSize == Vec2{}) mPictureSize = found->size;
        return found;
    }
    TemplatePtr cell(const std::string& name) const override {
        const Definition* found = mCompiler.findTemplate(name, mGiven.layer);
        if (!found) fail("there is no such template");
        return mCompiler.standalone(*found);
    }
    std::string texts(const std::string& id) const override {
        const auto& table = mCompiler.mLoader.mSources.texts;
        return table && !id.empty() ? table(id) : id;
    }

private:
    std::string explain(const std::string& why) const override {
        return Compiler::explain(mGiven.layer,
                                 text(mGiven.attribute.name(), "=\"", value(), "\": ", why));
    }
    const StyleSheet& style() const { return *mCompiler.mLoader.mStyle; }

    Compiler& mCompiler;
    const Given& mGiven;
    Vec2& mPictureSize;
};

TemplatePtr Compiler::compile(const Document& document) {
    auto made = standalone(*document.whole);
    for (const auto& [id, definition] : document.templates) {
        // One that can't do without parameters is there for `use` alone.
        auto parameters = definition.node.children("Param");
        bool isWhole = std::all_of(parameters.begin(), parameters.end(), [](const auto& parameter) {
            return parameter.attribute("default");
        });
        if (isWhole) made->mCells.emplace(id, standalone(definition));
    }
    return made;
}

// A null entry in mReady marks a definition that is still being worked out. If an attribute leads
// back here through `Value::cell` before it is filled, the definition holds itself. `at` is used
// after `element` may have added more entries, so mReady must keep its iterators valid when it
// grows.
std::shared_ptr<Template> Compiler::standalone(const Definition& definition) {
    Layer root = enter(definition, {});
    auto [at, isNew] = mReady.try_emplace(&definition);
    if (!isNew && !at->second) fail(root, "it holds itself");
    if (isNew) {
        Step step(*this, root);
        auto node = std::make_unique<TemplateNode>(element({root}));
        if (node->name.empty()) node->name = definition.node.attribute("id").value();
        at->second = std::make_shared<Template>(definition.document->place(definition.node),
                                                std::move(node));
    }
    return at->second;
}

TemplateNode Compiler::element(Layers layers) {
    addTemplates(layers);
    const WidgetKind& kind = kindOf(layers);
    addStyles(layers, kind);

    TemplateNode node;
    node.parts = kind.parts;
    std::map<const WidgetKind*, size_t> extras;  // those it has, and where among its parts
    Placing placing;
    Vec2 pictureSize;
    for (const Given& given : attributesOf(layers)) {
        std::string name = given.attribute.name();
        Value value(*this, given, pictureSize);
        if (placing.take(name, value, node)) continue;
        if (auto own = kind.setters.find(name); own != kind.setters.end()) {
            node.settings.push_back({own->second.part, own->second.read(value)});
            continue;
        }
        auto extra = std::find_if(mLoader.mExtras.begin(), mLoader.mExtras.end(),
                                  [&](const WidgetKind& e) { return e.setters.contains(name); });
        if (extra == mLoader.mExtras.end()) value.fail("a " + kind.name + " has no such attribute");
        // The size before the push is the index that the new part gets: behind two parts of the
        // kind, the first extra is part 2. Further attributes of that extra find the index again
        // and add no part.
        auto [part, isNew] = extras.try_emplace(&*extra, node.parts.size());
        if (isNew) node.parts.push_back(extra->parts.front());
        node.settings.push_back({part->second, extra->setters.find(name)->second.read(value)});
    }
    // Any attribute may have brought the picture size, so this waits for the end of the loop.
    node.layout = placing.layout(pictureSize);
    for (Layers& child : childrenOf(layers)) addElement(std::move(child), node.children);
    return node;
}

// Adds nothing, one element or several to `to`, as a <Content/> is replaced by what was handed to
// its scope. `childrenOf` has filled that list before the first child comes here, so it is
// complete.
void Compiler::addElement(Layers layers, std::vector<TemplateNode>& to) {
    const Layer& top = layers.back();
    Step step(*this, top);
    if (std::string_view(top.node.name()) != "Content") {
        // For what a template has only when a parameter asks for it.
        Given condition = find(layers, "if");
        std::string answer = valueOf(condition);
        // A missing `if` also reads as "", so it has to be told apart from one that is there and
        // empty: only the latter drops the element.
        if (condition.attribute && (answer.empty() || answer == "false")) return;
        to.push_back(element(std::move(layers)));
        return;
    }
    for (const Layer& layer : top.scope->content) addElement({layer}, to);
}

// A child with the id of one in a layer below changes that one. The others go to the <Content/> of
// the nearest layer below that has one, or else behind the children that are there.
std::vector<Compiler::Layers> Compiler::childrenOf(const Layers& layers) {
    std::vector<Layers> children;
    std::map<std::string, size_t, std::less<>> places;
    Scope* contentTo = nullptr;
    for (const Layer& layer : layers) {
        // Only children with an index under `below` come from lower layers, so two in the same
        // layer with an equal id stay two elements instead of being merged.
        size_t below = children.size();
        for (const pugi::xml_node& node : layer.node.children()) {
            std::string_view kind = node.name();
            if (kind == "Template" || kind == "Param") continue;
            if (kind.empty()) fail(layer, "it holds text that belongs into an attribute");
            Layer child{node, layer.scope};
            std::string id = valueOf(find({&child, 1}, "id"));
            auto same = id.empty() ? places.end() : places.find(id);
            if (same != places.end() && same->second < below) {
                children[same->second].push_back(child);
            } else if (contentTo) {
                contentTo->content.push_back(child);
            } else {
                if (!id.empty()) places.emplace(id, children.size());
                children.push_back({child});
            }
        }
        const Definition& definition = *layer.scope->definition;
        // Set after the layer's own children are through, so that they stay in place and only
        // those of higher layers move in. Only the root of a definition can open its content.
        if (definition.hasContent && layer.node == definition.body) contentTo = layer.scope;
    }
    return children;
}

// Puts the root of the used template below the layers, then the one that this root uses, and so
// on. An element that uses A, whose root uses B, ends as B, A, element.
void Compiler::addTemplates(Layers& layers) {
    size_t users = layers.size();
    while (true) {
        Given use = find(std::span(layers).first(users), "use");
        if (!use.attribute) return;
        std::string id = valueOf(use);
        const Definition* found = findTemplate(id, use.layer);
        if (!found) fail(use.layer, "there is no template " + id);
        if (std::ssize(layers) > kDeepestLayout) fail(use.layer, "it is nested too deeply");
        Layer root = enter(*found, std::span(layers).first(users));
        // Only now, after `enter` has read the parameters: from here on `find` and `attributesOf`
        // pass over them, so they don't count as attributes of the widget.
        for (size_t i = 0; i < users; ++i) layers[i].taker = found;
        layers.insert(layers.begin(), root);
        users = 1;
    }
}

// Follows the `base` of the named style from one to the next, then adds the nameless styles of the
// kind and its base kinds, and reverses it all. For a kind K based on J, and a style s based on t,
// the stack becomes J's nameless style, K's, t, s, and then the layers that were there.
void Compiler::addStyles(Layers& layers, const WidgetKind& kind) {
    std::vector<const Definition*> styles;  // from the nearest to the most general
    const StyleSheet& sheet = *mLoader.mStyle;
    std::string name = valueOf(find(layers, "style"));
    while (!name.empty()) {
        const Definition* found = nullptr;
        for (const WidgetKind* k = &kind; k && !found; k = k->base)
            found = sheet.style(k->name, name);
        if (!found) fail(layers.back(), text("a ", kind.name, " has no style ", name));
        if (std::find(styles.begin(), styles.end(), found) != styles.end()) {
            fail(layers.back(), text("style ", name, " builds on itself"));
        }
        styles.push_back(found);
        name = found->node.attribute("base").value();
    }
    for (const WidgetKind* k = &kind; k; k = k->base) {
        if (const Definition* found = sheet.style(k->name, "")) styles.push_back(found);
    }
    Layers below;
    for (auto style = styles.rbegin(); style != styles.rend(); ++style) {
        below.push_back(enter(**style, layers));
    }
    layers.insert(layers.begin(), below.begin(), below.end());
}

// Goes into a definition for the element made of the layers `users`, or by itself.
Compiler::Layer Compiler::enter(const Definition& definition, std::span<const Layer> users) {
    // Layers keep a pointer to this scope, so mScopes must not move its elements when it grows.
    Scope& scope =
        mScopes.emplace_back(Scope{&definition, users.empty() ? Layer{} : users.front()});
    Layer root{definition.body, &scope};
    for (const Scope* s = scope.user.scope; s; s = s->user.scope) {
        if (s->definition == &definition) fail(users.front(), "it is within itself");
    }
    for (const pugi::xml_node& parameter : definition.node.children("Param")) {
        const char* name = parameter.attribute("name").value();
        Given given = find(users, name);
        pugi::xml_attribute byDefault = parameter.attribute("default");
        if (!given.attribute && !byDefault) {
            fail(users.empty() ? root : users.back(), text("it needs ", name, "=\"...\""));
        }
        // A given value is worked out with the user's own parameters first, while a default goes
        // in as written. An empty value counts as given.
        scope.parameters[name] = given.attribute ? valueOf(given) : byDefault.value();
    }
    return root;
}

// Of several kinds the most derived one counts, and every kind before a plain rectangle.
const WidgetKind& Compiler::kindOf(const Layers& layers) const {
    auto isA = [](const WidgetKind& kind, const WidgetKind& base) {
        for (const WidgetKind* k = &kind; k; k = k->base) {
            if (k == &base) return true;
        }
        // A kind without parts is the plain rectangle, which any other may replace.
        return base.parts.empty();
    };
    const WidgetKind* kind = nullptr;
    for (const Layer& layer : layers) {
        std::string_view name = layer.node.name();
        auto found = mLoader.mKinds.find(name);
        if (found == mLoader.mKinds.end()) fail(layer, "there is no such widget");
        if (!kind || isA(found->second, *kind)) {
            kind = &found->second;
        } else if (!isA(*kind, found->second)) {
            fail(layer, text("here it must be a ", kind->name));
        }
    }
    return *kind;
}

// An id ending in ".xml" is a file, read once and kept. Scopes and mReady point to its
// definitions, so mFiles must not move them. Other names are looked up in the document where the
// user's definition stands, then in the style sheet, so a template finds its own neighbours and
// not those of the layout that uses it.
const Definition* Compiler::findTemplate(const std::string& id, const Layer& user) {
    if (id.ends_with(".xml")) {
        auto file = mFiles.find(id);
        if (file == mFiles.end()) {
            auto content = mLoader.mSources.read(id);
            if (!content) return nullptr;
            file = mFiles.try_emplace(id, id, *content).first;
        }
        return &*file->second.whole;
    }
    const auto& near = user.scope->definition->document->templates;
    auto found = near.find(id);
    return found == near.end() ? mLoader.mStyle->findTemplate(id) : &found->second;
}

// Goes from the bottom up and leaves one entry for each name, that of the highest layer.
std::vector<Compiler::Given> Compiler::attributesOf(const Layers& layers) {
    std::vector<Given> all;
    for (const Layer& layer : layers) {
        // What a style says about itself isn't for the elements that have it.
        bool isStyle = layer.node == layer.scope->definition->node && layer.scope->user.scope;
        for (const pugi::xml_attribute& attribute : layer.node.attributes()) {
            std::string_view name = attribute.name();
            if (name == "use" || name == "style" || name == "if") continue;
            if (isStyle && (name == "name" || name == "base")) continue;
            if (layer.taker && layer.taker->hasParameter(name)) continue;
            // The newest goes to the end: a width given here wins over a size given below.
            std::erase_if(all, [&](const Given& g) { return g.attribute.name() == name; });
            all.push_back({layer, attribute});
        }
    }
    return all;
}

// Looks from the top down, so the highest layer that has the attribute wins, and the Given is
// empty if none has. pugixml reads `name` as a C string, so it must end in a zero, as the literals
// and parameter names passed here do.
Compiler::Given Compiler::find(std::span<const Layer> layers, std::string_view name) {
    for (size_t i = layers.size(); i-- > 0;) {
        const Layer& layer = layers[i];
        if (layer.taker && layer.taker->hasParameter(name)) continue;
        if (auto found = layer.node.attribute(name.data())) return {layer, found};
    }
    return {};
}

// Fills each {name} from the scope of the layer where the attribute stands. An empty Given yields
// "", since a null pugixml attribute reads so, and its scope isn't touched.
std::string Compiler::valueOf(const Given& given) {
    std::string value = given.attribute.value();
    for (size_t open = 0; (open = value.find('{', open)) != value.npos; ++open) {
        size_t close = value.find('}', open);
        if (close == value.npos) break;
        std::string name = value.substr(open + 1, close - open - 1);
        // {0} is for whoever formats the text later.
        if (name.find_first_not_of("0123456789") == name.npos) continue;
        const auto& parameters = given.layer.scope->parameters;
        auto found = parameters.find(name);
        if (found == parameters.end())
            fail(given.layer, text("there is no parameter {", name, "}"));
        value.replace(open, close - open + 1, found->second);
        if (value.size() > kLongestValue) fail(given.layer, text("{", name, "} makes it too long"));
        // Goes on behind what was put in, so braces within a parameter's value aren't filled again
        // and can't loop. For an empty value the -1 may wrap round, and the loop's ++open brings
        // it back.
        open += found->second.size() - 1;
    }
    return value;
}

void Compiler::fail(const Layer& layer, const std::string& why) {
    throw LayoutError(explain(layer, why));
}

// Names the place of the layer and, if that is in something used, the outermost use. When a layout
// uses A and A uses B, a mistake in B gives the place in B and the one in the layout, not the one
// in A.
std::string Compiler::explain(const Layer& layer, const std::string& why) {
    std::string message = text(layer.scope->definition->document->place(layer.node), ": <",
                               layer.node.name(), "> ", why);
    // Somebody who reads of a mistake in a style wants to know whose look it is, too.
    Layer user = layer.scope->user;
    while (user.scope && user.scope->user.scope) user = user.scope->user;
    if (user.scope) {
        message += text(" (used at ", user.scope->definition->document->place(user.node), ")");
    }
    return message;
}

}  // namespace engine

/*
 * Builds objects from a tree of TemplateNodes and compares two such trees. instantiate() keeps the
 * root inactive while build() goes down the tree, then calls onBuilt and `prepare`, and activates
 * the root last. lacks() builds nothing: it gathers the component types under each id on both
 * sides and looks for what is wanted but not there.
 */
#include "engine/layout/Template.h"

#include <algorithm>
#include <set>

#include "engine/core/Log.h"
#include "engine/layout/LayoutError.h"
#include "engine/layout/TemplateNode.h"

namespace engine {
namespace {

// `made` holds the components of the elements that are being built, the innermost last.
void build(const TemplateNode& node, Object& object, std::vector<Component*>& made) {
    object.tag = node.tag;
    object.layout = node.layout;
    object.z = node.z;
    object.scale = node.scale;
    object.rotation = node.rotation;

    // `made` is used as a stack. This element's components start at `first`, and each child cuts
    // the list back to where it began, so after the children only this element's parts are above
    // `first`.
    size_t first = made.size();
    for (const auto& part : node.parts) made.push_back(&part.add(object));
    for (const TemplateNode& child : node.children) {
        Object& below = object.add(child.name);
        below.setActive(child.isActive);
        build(child, below, made);
    }
    // Only now, for many an attribute concerns what is below: a button's text, for instance.
    for (size_t i = first; i < made.size(); ++i) {
        // Binding searches the tree below, so it waits for the children, and it comes before the
        // settings so that a setter finds the bound widgets.
        if (WidgetList::has(*made[i])) bind(object, *made[i]);
    }
    // A setting counts parts from this element's own first one: with first = 2, part 1 is made[3].
    for (const auto& setting : node.settings) setting.set(*made[first + setting.part]);
    made.resize(first);
}

// What each id has, wherever it stands, and the root, which needs none to be found.
using Contents = std::map<std::string_view, std::set<std::type_index>>;

void gather(const TemplateNode& node, Contents& contents, std::string_view id = "its root") {
    if (!id.empty()) {
        // Elements with the same id are merged into one set. The keys are views into the nodes, so
        // the result must not outlive the template. The root goes by the default id whatever its
        // name, so two roots are compared even when named differently.
        auto& types = contents[id];
        for (const auto& part : node.parts) types.insert(part.types.begin(), part.types.end());
    }
    for (const TemplateNode& child : node.children) gather(child, contents, child.name);
}

}  // namespace

Template::Template(std::string place, std::unique_ptr<const TemplateNode> root)
    : mPlace(std::move(place)), mRoot(std::move(root)) {}

Template::~Template() = default;

Object& Template::instantiate(Object& parent, const std::function<void(Object&)>& prepare,
                              bool isHidden) const {
    Object& object = parent.add(mRoot->name);
    // This comes before anything is added, so that no component is enabled in a half-built tree.
    object.setActive(false);
    try {
        std::vector<Component*> made;
        build(*mRoot, object, made);
        for (Component* component : object.findAll<Component>()) component->onBuilt(object);
        // `prepare` finds a tree with its settings made and onBuilt called, and an exception from
        // it is cleaned up like one from building.
        if (prepare) prepare(object);
    } catch (const LayoutError& error) {
        object.destroy();
        throw LayoutError(text(mPlace, ": ", error.what()));
    } catch (...) {
        object.destroy();
        throw;
    }
    // build() sets the active state only of children; the root's own is applied here, once nothing
    // more can fail.
    object.setActive(mRoot->isActive && !isHidden);
    return object;
}

const TemplatePtr& Template::find(std::string_view id) const {
    auto found = mCells.find(id);
    if (found == mCells.end()) throw LayoutError(text(mPlace, ": there is no template ", id));
    return found->second;
}

std::string Template::lacks(const Template& other) const {
    Contents own, wanted;
    gather(*mRoot, own);
    gather(*other.mRoot, wanted);
    for (const auto& [id, types] : wanted) {
        auto found = own.find(id);
        if (found == own.end()) return std::string(id);
        // Both sets are sorted in the same way, as includes() needs. More types here than wanted
        // do no harm.
        if (!std::ranges::includes(found->second, types)) return text("a component of ", id);
    }
    for (const auto& [id, cell] : other.mCells) {
        auto found = mCells.find(id);
        if (found == mCells.end()) return text("the template ", id);
        // Inner templates are compared in the same way, and the message grows outwards: "a
        // component of icon in the template cell".
        std::string missing = found->second->lacks(*cell);
        if (!missing.empty()) return text(missing, " in the template ", id);
    }
    return "";
}

}  // namespace engine

#include "engine/layout/Template.h"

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

    size_t first = made.size();
    for (const auto& add : node.parts) made.push_back(&add(object));
    for (const TemplateNode& child : node.children) {
        Object& below = object.add(child.name);
        below.setActive(child.isActive);
        build(child, below, made);
    }
    // Only now, for many an attribute concerns what is below: a button's text, for instance.
    for (size_t i = first; i < made.size(); ++i) {
        if (WidgetList::has(*made[i])) bind(object, *made[i]);
    }
    for (const auto& setting : node.settings) setting.set(*made[first + setting.part]);
    made.resize(first);
}

}  // namespace

Template::Template(std::string place, std::unique_ptr<const TemplateNode> root)
    : mPlace(std::move(place)), mRoot(std::move(root)) {}

Template::~Template() = default;

Object& Template::instantiate(Object& parent, const std::function<void(Object&)>& prepare,
                              bool isHidden) const {
    Object& object = parent.add(mRoot->name);
    object.setActive(false);
    try {
        std::vector<Component*> made;
        build(*mRoot, object, made);
        for (Component* component : object.findAll<Component>()) component->onBuilt(object);
        if (prepare) prepare(object);
    } catch (const LayoutError& error) {
        object.destroy();
        throw LayoutError(text(mPlace, ": ", error.what()));
    } catch (...) {
        object.destroy();
        throw;
    }
    object.setActive(mRoot->isActive && !isHidden);
    return object;
}

const TemplatePtr& Template::find(std::string_view id) const {
    auto found = mCells.find(id);
    if (found == mCells.end()) throw LayoutError(text(mPlace, ": there is no template ", id));
    return found->second;
}

}  // namespace engine

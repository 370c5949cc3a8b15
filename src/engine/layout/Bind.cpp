/*
 * Collects the objects below a root once, in a flat list, and answers lookups by name from it. The
 * functions of a component's WidgetLists call back into the Binder for the fields they name. The
 * list isn't refreshed, so an object added after the Binder was made isn't found.
 */
#include "engine/layout/Bind.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>

#include "engine/core/Log.h"
#include "engine/layout/LayoutError.h"
#include "engine/layout/Widget.h"

namespace engine {
namespace {

std::string className(const std::type_info& type) {
    // The demangled name comes from malloc, so `free` releases it. It is null on failure, and then
    // the raw name serves.
    std::unique_ptr<char, decltype(&std::free)> plain(
        abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), &std::free);
    std::string name = plain ? plain.get() : type.name();
    size_t scope = name.rfind("::");
    return scope == std::string::npos ? name : name.substr(scope + 2);
}

// What an object is to a reader of its layout: the classes of its components.
std::string kindOf(const Object& object) {
    std::string kind;
    for (const auto& component : object.components()) {
        const Component& c = *component;
        kind += (kind.empty() ? "" : " + ") + className(typeid(c));
    }
    return kind.empty() ? "plain Object" : kind;
}

}  // namespace

void WidgetList::bindAll(Component& component, Binder& binder) {
    for (const WidgetList* list = component.mWidgetLists; list; list = list->mNext) {
        list->mBind(list->mSelf, binder);
    }
}

Binder::Binder(const Object& root) {
    gather(root, 0);
}

void Binder::gather(const Object& object, int owners) {
    for (size_t i = 0; i < object.childCount(); ++i) {
        Object& child = object.child(i);
        mEntries.push_back({&child, owners});
        int own = 0;
        // Adds one at most, however many components of the child have lists. The child itself was
        // entered with `owners` alone, so only what is below it moves a step further away.
        for (const auto& component : child.components()) own |= WidgetList::has(*component);
        gather(child, owners + own);
    }
}

Object* Binder::find(std::string_view name) const {
    const Entry* found = nullptr;
    bool isTwice = false;
    for (const Entry& entry : mEntries) {
        // An entry with fewer owners replaces the one found and clears `isTwice`: with owners 1,
        // 1, 0 the last one wins and nothing is thrown.
        if (entry.object->name != name || (found && found->owners < entry.owners)) continue;
        isTwice = found && found->owners == entry.owners;
        found = &entry;
    }
    if (isTwice) throw LayoutError(text(name, " is there twice"));
    return found ? found->object : nullptr;
}

std::string Binder::numbered(std::string_view name, size_t number) {
    return std::string(name) + std::to_string(number);
}

void Binder::fail(std::string_view name, const std::type_info& wanted, const Object* found) {
    std::string kind = className(wanted);
    if (!found) throw LayoutError(text("there is no ", name, " (", kind, ")"));
    throw LayoutError(text(name, " is a ", kindOf(*found), ", not a ", kind));
}

// Asks `from` first and then its parent, but goes no further up.
Object* findNamed(const Object& from, const std::string& id) {
    Object* found = from.findByName(id);
    return found || !from.parent() ? found : from.parent()->findByName(id);
}

}  // namespace engine

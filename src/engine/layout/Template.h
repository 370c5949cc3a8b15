#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "engine/layout/Bind.h"

namespace engine {

class Template;
struct TemplateNode;
using TemplatePtr = std::shared_ptr<const Template>;

// A layout ready to be built again and again: a screen, or one cell of a list.
class Template {
public:
    Template(std::string place, std::unique_ptr<const TemplateNode> root);
    ~Template();

    // Builds it as the last child of `parent`. Nothing is enabled before all of it stands and
    // `prepare` was called with its root; with `isHidden` it stays inactive. When building fails,
    // nothing stays in the tree.
    Object& instantiate(Object& parent, const std::function<void(Object&)>& prepare = {},
                        bool isHidden = false) const;

    // The same with a T on the root, whose WIDGETS are bound.
    template <class T, class... Args>
    T& instantiate(Object& parent, Args&&... args) const {
        T* made = nullptr;
        instantiate(parent, [&](Object& root) {
            made = &root.add<T>(std::forward<Args>(args)...);
            bind(root, *made);
        });
        return *made;
    }

    // A <Template id="..."> of the same file; throws when there is none.
    const TemplatePtr& find(std::string_view id) const;

    // What code could look for in the other one and not find here: an id, a component that an id
    // has there, or a <Template>. Empty: nothing.
    std::string lacks(const Template& other) const;

    // Where it begins: file and line.
    const std::string& place() const { return mPlace; }

private:
    std::string mPlace;
    std::unique_ptr<const TemplateNode> mRoot;
    std::map<std::string, TemplatePtr, std::less<>> mCells;
    friend class Compiler;
};

}  // namespace engine

#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/core/ForEach.h"
#include "engine/core/Object.h"

// Names the fields of a class that point to widgets; each is found by its own name, the `id` in the
// layout, below the object that the class is bound to:
//
//     CustomButton* mButtonOk;             also Object*, Ref<CustomButton>
//     std::array<Image*, 3> mStar;         mStar0, mStar1, mStar2
//     std::vector<Label*> mLine;           mLine0 and on, as many as there are
//     std::optional<Label*> mNote;         may be missing
//     struct { Label* mName; WIDGETS(mName) } mRival;      mName below mRival
//     WIDGETS(mButtonOk, mStar, mLine, mNote, mRival)
//
// Base classes and derived ones each name their own. What a component has named below itself is its
// own: an equal name outside is not mistaken for it.
#define WIDGETS(...)                                                                  \
    ::engine::WidgetList mWidgetList{                                                 \
        this, [](void* at, ::engine::Binder& binder) {                                \
            auto& self = *static_cast<std::remove_reference_t<decltype(*this)>*>(at); \
            FOR_EACH(ENGINE_BIND_WIDGET, __VA_ARGS__)                                 \
        }};
#define ENGINE_BIND_WIDGET(field) binder.bind(#field, self.field);

namespace engine {

class Binder;

// What one WIDGETS names. A component knows those of all its classes.
class WidgetList {
public:
    using Bind = void (*)(void* self, Binder& binder);

    template <class Self>
    WidgetList(Self* self, Bind bind) : mBind(bind) {
        if constexpr (std::is_base_of_v<Component, Self>) {
            mSelf = self;
            mNext = std::exchange(static_cast<Component*>(self)->mWidgetLists, this);
        }
    }

    void bind(void* self, Binder& binder) const { mBind(self, binder); }
    static void bindAll(Component& component, Binder& binder);
    static bool has(const Component& component) { return component.mWidgetLists; }

private:
    Bind mBind;
    void* mSelf = nullptr;
    WidgetList* mNext = nullptr;
};

// Finds widgets by name below one object. Throws a LayoutError for a name that is missing or twice
// there, and for a widget of another kind.
class Binder {
public:
    explicit Binder(const Object& root);

    // Binds `self`: a component, or a plain struct with WIDGETS.
    template <class Self>
    void bindAll(Self& self);

    template <class T>
    void bind(std::string_view name, T*& field) {
        field = &get<T>(name);
    }
    template <class T>
    void bind(std::string_view name, Ref<T>& field) {
        field = &get<T>(name);
    }
    template <class T>
    void bind(std::string_view name, std::optional<T>& field) {
        field.reset();
        if (find(name)) bind(name, field.emplace());
    }
    template <class T, size_t count>
    void bind(std::string_view name, std::array<T, count>& field) {
        for (size_t i = 0; i < count; ++i) bind(numbered(name, i), field[i]);
    }
    template <class T>
    void bind(std::string_view name, std::vector<T>& field) {
        field.clear();
        for (size_t i = 0; i == 0 || find(numbered(name, i)); ++i) {
            bind(numbered(name, i), field.emplace_back());
        }
    }
    template <class Part>
        requires requires(Part& part) { part.mWidgetList; }
    void bind(std::string_view name, Part& field) {
        Binder(get<Object>(name)).bindAll(field);
    }

    // The T of what was found under a name: null, or an object that may be of another kind.
    template <class T>
    static T& as(std::string_view name, Object* found) {
        if constexpr (std::is_same_v<T, Object>) {
            if (found) return *found;
        } else if (T* widget = found ? found->get<T>() : nullptr) {
            return *widget;
        }
        fail(name, typeid(T), found);
    }

private:
    [[noreturn]] static void fail(std::string_view name, const std::type_info& wanted,
                                  const Object* found);
    struct Entry {
        Object* object;
        int owners;  // components with names of their own between the root and it
    };
    void gather(const Object& object, int owners);
    Object* find(std::string_view name) const;
    static std::string numbered(std::string_view name, size_t number);
    template <class T>
    T& get(std::string_view name) const {
        return as<T>(name, find(name));
    }

    std::vector<Entry> mEntries;
};

template <class Self>
void Binder::bindAll(Self& self) {
    if constexpr (std::is_base_of_v<Component, Self>) {
        WidgetList::bindAll(self, *this);
    } else {
        self.mWidgetList.bind(&self, *this);
    }
}

// Finds the widgets that `self` has named with WIDGETS below `object`.
template <class Self>
void bind(Object& object, Self& self) {
    Binder(object).bindAll(self);
}

}  // namespace engine

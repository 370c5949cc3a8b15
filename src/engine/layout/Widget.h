#pragma once

#include <functional>
#include <initializer_list>
#include <map>
#include <string>
#include <type_traits>
#include <typeindex>
#include <utility>
#include <vector>

#include "engine/core/Object.h"
#include "engine/layout/Attribute.h"
#include "engine/layout/Bind.h"

namespace engine {

class LayoutLoader;

// A kind of element: the components that its object gets, and the attributes that these understand.
struct WidgetKind {
    using Set = std::function<void(Component&)>;  // an attribute with its value, ready to apply
    struct Part {
        std::vector<std::type_index> types;  // its class, and those of the kinds that it extends
        std::function<Component&(Object&)> add;
    };
    struct Setter {
        size_t part;
        std::function<Set(const Attribute&)> read;
    };

    std::string name;
    const WidgetKind* base = nullptr;  // whose styles hold for this one, too
    std::vector<Part> parts;
    std::map<std::string, Setter, std::less<>> setters;

    // Takes over what another kind has; `instead` stands in for its last component.
    void take(const WidgetKind& other, bool instead);
};
// The kind whose own component is of a class; throws a LayoutError when none is.
const WidgetKind& findKind(const LayoutLoader& loader, std::type_index type);

// Which of some words an attribute says.
size_t chosen(const Attribute& from, const std::vector<std::string>& words);

// The type of the value behind a member, a setter or a call with (widget, value).
template <class Member>
struct ValueOf : ValueOf<decltype(&Member::operator())> {};
template <class Class, class Value>
struct ValueOf<Value Class::*> {
    using Type = Value;
};
template <class Class, class Result, class Value>
struct ValueOf<Result (Class::*)(Value)> {
    using Type = std::remove_cvref_t<Value>;
};
template <class Class, class Result, class Widget, class Value>
struct ValueOf<Result (Class::*)(Widget&, Value) const> {
    using Type = std::remove_cvref_t<Value>;
};

// A Ref as a layout gives it: the id of an object below the widget or beside it, or "parent" for
// the nearest above it that is a T. It is looked up for each copy of the template.
template <class T>
struct Named {
    std::string id;
};
Object* findNamed(const Object& from, const std::string& id);
template <class T>
Ref<T> valueFor(const Component& widget, const Named<T>& named) {
    if (named.id == "parent") {
        for (Object* above = widget.object().parent(); above; above = above->parent()) {
            if (T* found = above->get<T>()) return found;
        }
    }
    return &Binder::as<T>(named.id, findNamed(widget.object(), named.id));
}
template <class Value>
const Value& valueFor(const Component&, const Value& value) {
    return value;
}

template <class Value>
struct Reader {
    static Value read(const Attribute& from) {
        Value value{};
        readAttribute(from, value);
        return value;
    }
};
template <class T>
struct Reader<Ref<T>> {
    static Named<T> read(const Attribute& from) { return {from.value()}; }
};

// Tells the loader what a kind of widget is called and which attributes it has:
//
//     loader.registerWidget<Gauge>("Gauge")
//         .with<Image>()
//         .attribute("amount", &Gauge::setAmount)
//         .texts("caption", &Gauge::setCaption)
//         .choice("mode", &Gauge::mode, {{"hp", Gauge::Mode::Hp}, {"exp", Gauge::Mode::Exp}});
//
// An attribute sets a member, calls a setter, or calls what takes (Gauge&, value). Its type is one
// that readAttribute knows, or a Ref to another widget of the layout.
template <class T>
class Registration {
public:
    Registration(const LayoutLoader& loader, WidgetKind& kind) : mLoader(loader), mKind(kind) {}

    // Before the attributes: T is a Base and has its attributes, companions and styles.
    template <class Base>
    Registration& extends() {
        static_assert(std::is_base_of_v<Base, T>);
        mKind.base = &findKind(mLoader, typeid(Base));
        mKind.take(*mKind.base, true);
        return *this;
    }
    // Before the attributes: the object gets a component of that kind first, with its attributes.
    template <class Companion>
    Registration& with() {
        mKind.take(findKind(mLoader, typeid(Companion)), false);
        return *this;
    }

    template <class Member>
    Registration& attribute(const std::string& name, Member member) {
        return add(name, member, &Reader<typename ValueOf<Member>::Type>::read);
    }
    // A text of the text table, given by its id.
    template <class Member>
    Registration& texts(const std::string& name, Member member) {
        return add(name, member, [](const Attribute& from) { return from.texts(from.value()); });
    }
    // One of some values, given by its name.
    template <class Member, class Value = typename ValueOf<Member>::Type>
    Registration& choice(const std::string& name, Member member,
                         std::initializer_list<std::pair<const std::string, Value>> values) {
        std::vector<std::string> words;
        std::vector<Value> meanings;
        for (const auto& [word, meaning] : values) {
            words.push_back(word);
            meanings.push_back(meaning);
        }
        return add(name, member, [words, meanings](const Attribute& from) {
            return meanings[chosen(from, words)];
        });
    }

private:
    template <class Member, class Read>
    Registration& add(const std::string& name, Member member, Read readValue) {
        mKind.setters[name] = {mKind.parts.size() - 1, [=](const Attribute& from) {
                                   return [member, value = readValue(from)](Component& component) {
                                       auto& widget = static_cast<T&>(component);
                                       if constexpr (std::is_member_object_pointer_v<Member>) {
                                           widget.*member = valueFor(component, value);
                                       } else {
                                           std::invoke(member, widget, valueFor(component, value));
                                       }
                                   };
                               }};
        return *this;
    }

    const LayoutLoader& mLoader;
    WidgetKind& mKind;
};

}  // namespace engine

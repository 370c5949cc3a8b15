#pragma once

#include <memory>
#include <utility>

namespace engine {

// What a Ref can point to.
class Referable {
public:
    Referable() = default;
    Referable(const Referable&) = delete;
    Referable& operator=(const Referable&) = delete;

protected:
    ~Referable() { dropRefs(); }
    // From here on every Ref to it is null, though its memory may live on till the frame's end.
    void dropRefs() {
        if (mIsThere) *mIsThere = false;
        mIsThere = nullptr;
        mIsGone = true;
    }

private:
    std::shared_ptr<const bool> watch() const {
        if (!mIsThere) mIsThere = std::make_shared<bool>(!mIsGone);
        return mIsThere;
    }
    mutable std::shared_ptr<bool> mIsThere;
    bool mIsGone = false;
    template <class T>
    friend class Ref;
};

// Points to an object or component that somebody else owns, and turns null when it is destroyed.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) : mTarget(target) {
        if (target) mIsThere = static_cast<const Referable*>(target)->watch();
    }
    template <class U>
        requires std::is_convertible_v<U*, T*>
    Ref(const Ref<U>& other) : Ref(static_cast<T*>(other.get())) {}

    T* get() const { return mIsThere && *mIsThere ? mTarget : nullptr; }
    T* operator->() const { return get(); }
    T& operator*() const { return *get(); }
    explicit operator bool() const { return get(); }
    friend bool operator==(const Ref& a, const Ref& b) { return a.get() == b.get(); }
    friend bool operator==(const Ref& a, const T* b) { return a.get() == b; }

private:
    T* mTarget = nullptr;
    std::shared_ptr<const bool> mIsThere;
};

// Something to do later for `owner`, which may be destroyed by then.
template <class Owner, class Call>
auto whileThere(Owner* owner, Call call) {
    return [there = Ref<Owner>(owner), call = std::move(call)](const auto&... values) {
        if (there) call(values...);
    };
}

}  // namespace engine

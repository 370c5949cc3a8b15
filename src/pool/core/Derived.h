#pragma once

#include <cstddef>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <vector>

namespace game {

// What has been worked out from some data for quick answers: each kind once, when it is first asked
// for, and again after a change of the data.
class Derived {
public:
    template <class T, class Source>
    const T& get(const Source& source) {
        static const std::size_t kind = sKinds++;
        if (kind >= mMade.size() || !mMade[kind]) {
            auto made = std::make_shared<T>(source);  // may itself ask for others
            if (kind >= mMade.size()) mMade.resize(sKinds);
            mMade[kind] = std::move(made);
        }
        return *static_cast<const T*>(mMade[kind].get());
    }
    void clear() { mMade.clear(); }

private:
    static inline std::size_t sKinds = 0;
    std::vector<std::shared_ptr<void>> mMade;
};

// Finds the rows of a list by one of their values. Where several have the same, the first one
// counts. Row is what the list holds, so it may be a pointer.
template <class Row, auto Column>
class Index {
    using Value = std::decay_t<std::invoke_result_t<decltype(Column), const Row&>>;

public:
    using Key = std::conditional_t<std::is_same_v<Value, std::string>, std::string_view, Value>;

    explicit Index(const std::vector<Row>& rows) {
        mRows.reserve(rows.size());
        for (const Row& row : rows) mRows.try_emplace(Key(std::invoke(Column, row)), &row);
    }
    const Row* find(const Key& key) const {
        auto found = mRows.find(key);
        return found == mRows.end() ? nullptr : found->second;
    }

private:
    std::unordered_map<Key, const Row*> mRows;
};

}  // namespace game

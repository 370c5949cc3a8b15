#pragma once

#include <functional>
#include <memory>
#include <type_traits>
#include <utility>
#include <vector>

#include "pool/core/PoolCore.h"

namespace game {

// What has been changed in the pool before the server has agreed to it. The caller takes it back
// when the server doesn't:
//
//     PoolEdits edits = pool.autoEquipBuilding(agentId);
//     bool isDone = co_await call(...);
//     if (!isDone) edits.undo();
class PoolEdits {
public:
    explicit PoolEdits(PoolCore& pool) : mPool(&pool) {}

    template <class Record, class Value>
    void set(const std::shared_ptr<Record>& record, Value Record::* field,
             std::type_identity_t<Value> value) {
        mUndo.push_back([record, field, old = std::exchange((*record).*field, std::move(value))] {
            (*record).*field = old;
        });
        mPool->poolChanged();
    }

    // What a reply has said meanwhile stays: it puts new records in the place of those changed
    // here.
    void undo() {
        while (!mUndo.empty()) {
            mUndo.back()();
            mUndo.pop_back();
        }
        mPool->poolChanged();
    }

private:
    PoolCore* mPool;
    std::vector<std::function<void()>> mUndo;
};

}  // namespace game

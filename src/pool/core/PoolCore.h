#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <stdexcept>
#include <type_traits>
#include <vector>

#include "base/Game.h"
#include "base/helpers/StateChanges.h"
#include "pool/core/Derived.h"
#include "pool/core/ServerClock.h"
#include "records/replies/TinyResponse.h"

namespace game {
namespace data {
struct SD_root;
}
class DataPoolManager;

// What all questions to the pool stand on: the player's state as the server's replies have told it,
// the master data, look-ups in both, and the clock.
//
//     for (const auto& agent : pooled(&data::responsebody::agents)) ...        no list: an empty
//     one pooledRecord<&data::responsebody::agents>(agentId)                       by its _id()
//     pooledRecord<&data::responsebody::agents, &data::agentrec::data_id>(id)  by another value
//     masterRow<&data::SD_root::agent>(id)                                     by its ID
//     masterRow<&data::SD_root::vipflag, &data::SD_Vipflag::viplevel>(level)   by another column
//
// Each finds the first in stored order, through an index, or null. Include the headers of the
// records (records/) where you use them.
class PoolCore : public ServerClock {
public:
    const data::tinyresponse& getPoolAll() const { return datapool; }
    const data::responsebody& getPoolResult() const { return *datapool.result; }
    data::responsebody& getPoolResult() { return *datapool.result; }
    // The player's own record; an empty one before the login and after a return to the title.
    const data::pcrec& player() const;
    const data::SD_root& getSDPoolAll() const { return *sdpool; }
    void SetSDPool(std::shared_ptr<const data::SD_root> sd);
    // Of the master data's tables; nothing until it has been loaded.
    std::optional<std::vector<std::int32_t>> getSDDataVersion() const;

    // Lists of the pool never hold null. Who wants to keep a record beyond the next reply copies
    // the pointer.
    template <class T>
    const std::vector<std::shared_ptr<T>>& pooled(
        data::Records<T> data::responsebody::* list) const {
        static const std::vector<std::shared_ptr<T>> none;
        const data::Records<T>& records = getPoolResult().*list;
        return records ? *records : none;
    }

    template <auto List, auto Column = nullptr>
    const auto& pooledRecord(const auto& value) const {
        using Row = typename std::decay_t<decltype(pooled(List))>::value_type;
        static const Row none;
        const Row* found = mFromPool.get<PooledIndex<List, Row, Column>>(*this).find(value);
        return found ? *found : none;
    }

    template <auto Table, auto Column = nullptr>
    const auto* masterRow(const auto& value) const {
        using Row =
            typename std::decay_t<decltype(std::declval<data::SD_root>().*Table)>::value_type;
        return mFromMaster.get<MasterIndex<Table, Row, Column>>(getSDPoolAll()).find(value);
    }

    // For answers that need more than a look-up: an object of your own, made with T(pool) from a
    // const DataPoolManager& when it is first asked for after a reply or another change.
    template <class T>
    const T& derived() const {
        return mFromPool.get<T>(all());
    }
    // Tell it after editing pooled records by hand. Screens ask anew then (ScreenBase::follow).
    void poolChanged() {
        mFromPool.clear();
        StateChanges::note();
    }

    // The whole pool, for questions of other features.
    virtual DataPoolManager& all() = 0;
    virtual const DataPoolManager& all() const = 0;

    // Another player has logged in. A feature that keeps something of the player's beside the pool
    // has a function of this name that forgets it.
    void forgetPlayer() {}

protected:
    PoolCore();
    ~PoolCore();

    data::tinyresponse datapool;  // all replies laid over each other; result is never null

private:
    template <class Row, auto Column>
    static constexpr auto columnOf() {
        if constexpr (!std::is_null_pointer_v<decltype(Column)>) {
            return Column;
        } else if constexpr (requires(const Row& row) { row->_id(); }) {
            return &Row::element_type::_id;
        } else {
            return &Row::ID;
        }
    }
    template <auto List, class Row, auto Column>
    struct PooledIndex : Index<Row, columnOf<Row, Column>()> {
        explicit PooledIndex(const PoolCore& pool)
            : Index<Row, columnOf<Row, Column>()>(pool.pooled(List)) {}
    };
    template <auto Table, class Row, auto Column>
    struct MasterIndex : Index<Row, columnOf<Row, Column>()> {
        explicit MasterIndex(const data::SD_root& master)
            : Index<Row, columnOf<Row, Column>()>(master.*Table) {}
    };

    std::shared_ptr<const data::SD_root> sdpool;  // never null
    mutable Derived mFromPool, mFromMaster;
};

// The part of the pool that answers for a theme, by its own header alone:
//
//     poolOf<GachaQueries>().SortedListGachaTitle()
template <class Theme>
inline Theme* gPoolOf = nullptr;  // of the one made last

template <class Theme>
Theme& poolOf() {
    if (!gPoolOf<Theme>) throw std::logic_error("no DataPoolManager has this part");
    return *gPoolOf<Theme>;
}

}  // namespace game

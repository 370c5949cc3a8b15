/*
 * Merges what a reply has changed into the pooled lists by id, so that a replaced record keeps its
 * place in the list. Nulls are dropped first, since the merge calls _id() on each record
 * unchecked. Each family then gets a fresh dp_updater, whose map and free places hold for one list
 * only. forgetOlder is a step of its own: it has to come before the answer's values are read in,
 * or it would wipe them.
 */
#include "pool/core/ReplyMerge.h"

#include <charconv>
#include <string_view>
#include <unordered_map>
#include <utility>

#include "records/replies/BattleRecords.h"
#include "records/replies/CharacterRecords.h"
#include "records/replies/GuildRecords.h"
#include "records/replies/ItemRecords.h"
#include "records/replies/PlayerRecords.h"
#include "records/replies/PvpRecords.h"
#include "records/replies/RaidRecords.h"
#include "records/replies/RewardRecords.h"
#include "records/replies/ShopRecords.h"

namespace game {
namespace {

template <data::rec_has_id T>
class dp_updater {
public:
    // Removals go first, so an id in both lists ends up present. From A, B, C with B deleted and D
    // and a new C modified, D takes B's freed place 1 and the result is A, D, new C.
    void commit_series(data::Records<T>& pooled, data::Records<T>& modified,
                       std::optional<std::vector<std::string>>& deleted) {
        if (!pooled && modified) pooled.emplace();
        // Both lists are emptied before the early return, so that no change is applied again with
        // the next reply.
        auto changes = std::exchange(modified, std::nullopt).value_or(List());
        auto removals = std::exchange(deleted, std::nullopt).value_or(std::vector<std::string>());
        if (!pooled || (changes.empty() && removals.empty())) return;
        // Of records with the same id the first is the one that changes reach, as it is the one
        // that Index finds.
        for (size_t i = 0; i < pooled->size(); ++i) mPlaces.try_emplace((*pooled)[i]->_id(), i);

        for (const std::string& id : removals) remove(*pooled, id);
        for (std::shared_ptr<T>& change : changes) take(*pooled, change);
        // Only now, for erasing earlier would shift the places noted in mPlaces.
        std::erase(*pooled, nullptr);
    }

private:
    using List = std::vector<std::shared_ptr<T>>;
    using Id = std::decay_t<decltype(std::declval<T>()._id())>;
    static constexpr bool kIsText = std::is_same_v<Id, std::string>;
    using Key = std::conditional_t<kIsText, std::string_view, Id>;

    void remove(List& pooled, const std::string& id) {
        Key key{};
        if constexpr (kIsText) {
            key = id;
        } else {
            std::from_chars(id.data(), id.data() + id.size(), key);
            // Only the exact spelling of a number counts. An empty text leaves 0 and "12x" gives
            // 12, and either would otherwise remove somebody else's record.
            if (std::to_string(key) != id) return;
        }
        auto found = mPlaces.find(key);
        if (found == mPlaces.end()) return;
        size_t place = found->second;
        mPlaces.erase(found);  // first, for its key is a part of the record
        pooled[place] = nullptr;
        mFreed.push_back(place);
    }

    // Swaps it in, so that the old record and with it the key live on until the end.
    void take(List& pooled, std::shared_ptr<T>& change) {
        // The size is the place that an appended record gets. An id that comes twice among the
        // changes finds its own place the second time, so the later one wins.
        auto [found, isNew] = mPlaces.try_emplace(change->_id(), pooled.size());
        if (isNew && !mFreed.empty()) {
            found->second = mFreed.back();
            mFreed.pop_back();
        } else if (isNew) {
            // Adds an empty place for the swap below to fill.
            pooled.emplace_back();
        }
        std::swap(pooled[found->second], change);
    }

    std::unordered_map<Key, size_t> mPlaces;  // of the records by their ids
    std::vector<size_t> mFreed;               // places that new records take, the last one first
};

template <class T>
void dropFrom(std::vector<std::shared_ptr<T>>& list) {
    std::erase(list, nullptr);
}
template <class T>
void dropFrom(data::Records<T>& list) {
    if (list) dropFrom(*list);
}
void dropFromAll(auto&... lists) {
    (dropFrom(lists), ...);
}

}  // namespace

void responsepool_tool_1::forgetOlder(data::responsebody& body, std::string_view method) {
    if (method == "raid/info_all") body.info_all = nullptr;
    if (method == "molding/molding") body.moldings = nullptr;
    if (method.starts_with("presentbox/")) body.presentboxs = nullptr;
    if (method == "battle/start" && body.battle) body.battle->end = nullptr;
    if (method == "pvp/pvp_top" && body.pvp_tops) {
        body.pvp_tops->superiors_user.clear();
        body.pvp_tops->anteroposterior_user.clear();
    }
    if (!body.union_) return;
    // Leaves a list that exists but is empty, even where there was none before.
    if (tellsOfHerGuild(method)) body.union_->our.emplace();
    if (method == "union/suggest") body.union_->suggest.clear();
    if (method == "unionadm/members" || method == "unionadm/requests") body.union_->members.clear();
}

void responsepool_tool_1::dropNulls(data::responsebody& body) {
    dropFromAll(body.loginbonus_get, body.anyreward_gets, body.friendship_info, body.active_equips,
                body.pieces, body.mission_progress, body.pvp_exchange_shop_item, body.info,
                body.worlds, body.gamedata);
    if (const auto& box = body.presentboxs) {
        dropFromAll(box->present_items, box->present_lists, box->present_char_messages,
                    box->present_histories);
    }
    if (const auto& guilds = body.union_)
        dropFromAll(guilds->suggest, guilds->found, guilds->our, guilds->members);
    if (body.info_all) dropFrom(body.info_all->info);
    if (body.gacha_lot) dropFrom(body.gacha_lot->titles);
    // The third list holds ids as plain strings, which can't be null.
    body.eachFamily([](auto& whole, auto& modified, auto&) { dropFromAll(whole, modified); });
}

void responsepool_tool_1::commit_DP_difference(data::responsebody& body) {
    dropNulls(body);
    body.eachFamily([]<class T>(data::Records<T>& pooled, data::Records<T>& modified,
                                std::optional<std::vector<std::string>>& deleted) {
        dp_updater<T>().commit_series(pooled, modified, deleted);
    });
}

}  // namespace game

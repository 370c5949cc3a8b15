/*
 * Puts the client's pool beside the account that the server keeps in a folder, and tells in text
 * where they differ. Both sides go through JSON into the same record types, first the player's own
 * counts, then five families of records matched by id. The account is looked up anew on every call
 * by the uid in the pool, so nothing is kept between calls.
 */
#include "play/Ledger.h"

#include <boost/json/parse.hpp>
#include <boost/json/serialize.hpp>
#include <map>

#include "engine/core/Log.h"
#include "pool/DataPoolManager.h"
#include "records/replies/CharacterRecords.h"
#include "records/replies/ItemRecords.h"
#include "records/replies/PlayerRecords.h"
#include "records/replies/ShopRecords.h"
#include "server/accounts/Accounts.h"

namespace world {
namespace {

using namespace game;
using Lines = std::vector<std::string>;

// What counts of her own record; the rest are badges, settings and times.
struct Purse {
    std::int32_t level = 0, exp = 0, vip_level = 0, vip_exp = 0, coin_s = 0, coin_m = 0,
                 depot_extension = 0;
    // A count has to be named here as well as declared above, for the reading, writing and
    // comparing of records go by this list.
    FIELDS(level, exp, vip_level, vip_exp, coin_s, coin_m, depot_extension)
};

// By way of the client's record, so that what is absent equals what is 0.
template <class Record>
Record read(std::string_view text) {
    Record record;
    engine::parseJson(text, record);
    return record;
}

template <class Record>
void compare(const std::string& name, const Record& pooled, const Record& saved, Lines& lines) {
    if (pooled == saved) return;
    json::value here = json::parse(engine::writeJson(pooled));
    json::value there = json::parse(engine::writeJson(saved));
    for (const auto& [key, value] : here.as_object()) {
        // Such keys are passed over, so two records that differ in nothing else give no line. The
        // look-up by at() throws for an absent key; it relies on both sides being written from the
        // same type.
        bool isOfOneReply = key.starts_with('_');
        if (isOfOneReply || value == there.at(key)) continue;
        lines.push_back(engine::text(name, ": ", std::string(key), " is ", json::serialize(value),
                                     " in the pool, ", json::serialize(there.at(key)),
                                     " on the server"));
    }
}

// Each pooled record takes its partner out of the map, so what is left at the end is known to the
// server alone. With 17 and 40102 saved and 40102 pooled, 17 remains. The map sorts ids as text,
// "10" before "9".
template <class Record>
void compareFamily(const std::string& family, data::Records<Record> data::responsebody::* list,
                   const Player& player, Lines& lines) {
    std::map<std::string, Record> saved;
    for (const json::value& value : player.all(family)) {
        auto record = read<Record>(json::serialize(value));
        saved.emplace(record._id(), record);
    }
    for (const auto& record : DataPoolManager::GetInstance().pooled(list)) {
        std::string name = family + " " + record->_id();
        if (auto kept = saved.extract(record->_id())) {
            compare(name, *record, kept.mapped(), lines);
        } else {
            lines.push_back(name + ": only in the pool");
        }
    }
    for (const auto& [id, record] : saved)
        lines.push_back(family + " " + id + ": only on the server");
}

}  // namespace

Lines differencesFromServer(const std::string& serverFolder) {
    const data::pcrec& pc = DataPoolManager::GetInstance().player();
    if (pc.uid.empty()) return {};
    Accounts accounts(serverFolder);
    // This points into accounts, which therefore has to outlive the comparisons.
    const Player* player = accounts.withId(pc.uid);
    if (!player) return {"player " + pc.uid + ": only in the pool"};

    Lines lines;
    compare("pc", read<Purse>(engine::writeJson(pc)), read<Purse>(json::serialize(player->pc())),
            lines);
    // The name picks the server's list and the member picks the pool's, so the two must be changed
    // together.
    compareFamily("payservices", &data::responsebody::payservices, *player, lines);
    compareFamily("items", &data::responsebody::items, *player, lines);
    compareFamily("equips", &data::responsebody::equips, *player, lines);
    compareFamily("agents", &data::responsebody::agents, *player, lines);
    compareFamily("teams", &data::responsebody::teams, *player, lines);
    return lines;
}

}  // namespace world

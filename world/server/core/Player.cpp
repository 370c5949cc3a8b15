/*
 * Keeps a player as one JSON object, which is both what the file holds and what replies are made
 * of. Changes go through edit(), editPc(), give() and take(), which mark what they touch;
 * writeChanges() then turns the marks into a reply. change() wraps such work: it saves at the end,
 * or goes back to the last saved text if anything throws. Saving forgets the marks, so a reply has
 * to be written before it, inside the function that change() is given.
 */
#include "server/core/Player.h"

#include <boost/json/parse.hpp>
#include <boost/json/serialize.hpp>
#include <charconv>
#include <stdexcept>

#include "engine/io/KeptFile.h"
#include "server/core/Json.h"
#include "server/core/SaveFile.h"

namespace world {
namespace {

// A girl's slots run from 0 to 8.
constexpr int kEquipSlots = 9, kHeartsOfAGirl = 10;
// Girl 10001 gets building 29001. The sums for girls up to 10999 end at 29999, the last number
// that give() takes for equipment.
constexpr int kFromGirlToLandmark = 19000;

// All of them are sent at the login, empty ones too: what a reply leaves out, the client keeps.
constexpr std::string_view kFamilies[] = {
    "orgs",         "raids",
    "agents",       "items",
    "equips",       "teams",
    "maps",         "gachas",
    "friends",      "presents",
    "payservices",  "missions",
    "unionentrys",  "battles",
    "estimates",    "shopstates",
    "payshoplogs",  "pvps",
    "pvplogs",      "raidassists",
    "raidachieves", "raiduserprogresss",
    "chatentrys",
};
// The ids of these are kept as numbers, those of the other families as strings.
constexpr std::string_view kNumbered[] = {"maps",       "gachas",     "unionentrys",
                                          "shopstates", "chatentrys", "raiduserprogresss"};

// "agents" are known by their "agent_id".
std::string idKey(std::string_view family) {
    // Just the last letter goes: "raiduserprogresss" gives "raiduserprogress_id".
    return std::string(family.substr(0, family.size() - 1)) + "_id";
}

auto hasId(std::string_view family, std::string_view wanted) {
    return [key = idKey(family), wanted](const json::value& record) {
        const json::value& id = record.at(key);
        // Numbers are compared as text, so that callers can name a record by a string whichever
        // way its id is kept.
        return id.is_string() ? id.get_string() == wanted
                              : std::to_string(id.to_number<int>()) == wanted;
    };
}

json::value idValue(std::string_view family, std::string_view id) {
    if (std::ranges::find(kNumbered, family) == std::end(kNumbered)) return json::value(id);
    int number = 0;
    // Text that doesn't start with a number leaves the 0.
    std::from_chars(id.data(), id.data() + id.size(), number);
    return number;
}

// Made if it isn't there. Unlike this, record[key] may move all values even if it is, and whoever
// holds one loses it.
json::value& member(json::object& record, std::string_view key) {
    json::value* value = record.if_contains(key);
    return value ? *value : record[key];
}

void add(json::object& record, const char* key, std::int64_t number) {
    json::value& value = member(record, key);
    // A field that is missing, or holds no integer, counts as 0 and becomes one.
    value = (value.is_int64() ? value.get_int64() : 0) + number;
}

bool isIn(int id, int lowest, int highest) {
    return lowest <= id && id <= highest;
}

}  // namespace

Player::Player(std::string file, std::string uid) : mFile(std::move(file)), mUid(std::move(uid)) {
    engine::readKept(mFile, [this](const std::string& text) {
        mState = json::parse(text).as_object();
        pc();  // every player has one
        // Set last, so that only text which has been parsed and has a "pc" counts as saved.
        mSaved = text;
    });
}

void Player::revert() {
    clear();
    // Without a saved text the player stays empty, and so is new again.
    if (mSaved) mState = json::parse(*mSaved).as_object();
}

// Leaves mSaved and the file as they are. If it is called within change() and something throws
// later, revert() still finds the old state.
void Player::clear() {
    mState.clear();
    mIsPcChanged = false;
    mLevelUps = mVipLevelUps = 0;
    mRisenGirl.clear();
    mChanged.clear();
}

json::object& Player::section(std::string_view name) {
    return objectIn(member(mState, name));
}

json::array& Player::family(std::string_view name) {
    if (std::ranges::find(kFamilies, name) == std::end(kFamilies)) {
        throw std::invalid_argument("there is no family " + std::string(name));
    }
    json::value& value = member(mState, name);
    if (!value.is_array()) value.emplace_array();
    return value.get_array();
}

json::object& Player::editPc() {
    mIsPcChanged = true;
    return section("pc");
}

const json::array& Player::all(std::string_view name) const {
    // A family that hasn't been made yet reads as empty. It is static because a reference to it is
    // returned.
    static const json::array none;
    const json::value* value = mState.if_contains(name);
    return value ? value->as_array() : none;
}

const json::object* Player::find(std::string_view name, std::string_view id) const {
    const json::array& records = all(name);
    auto found = std::ranges::find_if(records, hasId(name, id));
    return found == records.end() ? nullptr : &found->get_object();
}

json::object& Player::edit(std::string_view name, std::string_view id) {
    // Marked even if the caller then changes nothing: the record is sent all the same.
    mChanged[std::string(name)].emplace(id);
    if (const json::object* found = find(name, id)) return const_cast<json::object&>(*found);
    // Adding a record may move the others of its family, so a reference from an earlier edit()
    // must not be used after this.
    json::object& made = family(name).emplace_back(json::object()).get_object();
    made["uid"] = mUid;
    made[idKey(name)] = idValue(name, id);
    return made;
}

void Player::remove(std::string_view name, std::string_view id) {
    json::array& records = family(name);
    auto found = std::ranges::find_if(records, hasId(name, id));
    if (found == records.end()) return;
    // A record that was never there isn't marked. The mark is made before the erasing, as the id
    // may be a view into the record that goes.
    mChanged[std::string(name)].emplace(id);
    records.erase(found);
}

std::string Player::newId() {
    // The counter is part of the state, so it is saved with the player, and goes back with the
    // rest when a change fails. The first id is "1".
    add(own(), "last_id", 1);
    return std::to_string(own().at("last_id").get_int64());
}

std::string Player::agentId(int girl) {
    return "a" + std::to_string(girl);
}

std::int64_t Player::count(int item) const {
    auto number = [](const json::object* record, const char* key) {
        const json::value* value = record ? record->if_contains(key) : nullptr;
        return value ? value->to_number<std::int64_t>() : 0;
    };
    if (item == kGold) return number(&pc(), "coin_s");
    if (item == kPrism) {
        // Prisms lie in one wallet, in two fields: those given and those paid for. Both count.
        const json::object* wallet = find("payservices", "1");
        return number(wallet, "moneyfree") + number(wallet, "moneypay");
    }
    return number(find("items", std::to_string(item)), "num");
}

void Player::give(int item, int number, std::int64_t now) {
    if (item == kGold) {
        add(editPc(), "coin_s", number);
    } else if (item == kPrism) {
        add(edit("payservices", "1"), "moneyfree", number);
    } else if (isIn(item, 10000, 10999)) {
        std::string id = agentId(item);
        // A second 10001 becomes ten of item 11001, whatever the number asked for. That lies
        // outside the girls' range, so the call goes no deeper than this.
        if (find("agents", id)) return give(item + 1000, kHeartsOfAGirl, now);
        json::object& agent = edit("agents", id);
        agent["data_id"] = item;
        for (const char* name : {"level", "m_level"}) agent[name] = 1;
        for (const char* name : {"exp", "awaken"}) agent[name] = 0;
        agent["equip_ids"] = json::array(kEquipSlots, "");
        agent["jewel_ids"] = json::array();
        agent["join_team_ids"] = json::array();
        agent["gettime"] = now;
        // Comes last, since it needs the girl's record with its "equip_ids" already there.
        giveToWear(id, kLandmarkSlot, item + kFromGirlToLandmark, now);
    } else if (isIn(item, 20001, 29999)) {
        for (int i = 0; i < number; ++i) {
            // Equipment isn't counted but kept piece by piece: three of 20001 make three records
            // with three ids.
            json::object& equip = edit("equips", newId());
            equip["data_id"] = item;
            equip["level"] = 1;
            equip["attach_to"] = json::array{""};
            equip["gettime"] = now;
        }
    } else {
        add(edit("items", std::to_string(item)), "num", number);
    }
}

void Player::givePaidPrisms(int number) {
    json::object& wallet = edit("payservices", "1");
    // Adding 0 makes the field if it is missing, for take() reads it as a number.
    add(wallet, "moneyfree", 0);
    add(wallet, "moneypay", number);
}

void Player::giveToWear(std::string_view agent, size_t slot, int building, std::int64_t now) {
    give(building, 1, now);
    // edit() appends what it makes, so the last record is the one just given. This holds only if
    // the building is in the equipment range of give().
    json::object& equip = family("equips").back().get_object();
    equip["attach_to"] = json::array{agent};
    // The link is kept on both sides: the piece names its wearer, and the wearer's slot names the
    // piece.
    edit("agents", agent).at("equip_ids").as_array().at(slot) = equip.at("equip_id");
}

bool Player::take(int item, int number) {
    // Checked before anything is touched. A negative number would otherwise add goods.
    if (number < 0 || count(item) < number) return false;
    if (item == kGold) {
        add(editPc(), "coin_s", -number);
    } else if (item == kPrism) {
        // The given ones first.
        json::object& wallet = edit("payservices", "1");
        // With 30 given and 200 paid, taking 100 makes this 30: the given ones fall to 0, and the
        // paid ones change by 30 - 100 = -70, to 130.
        std::int64_t given = std::min<std::int64_t>(number, wallet["moneyfree"].get_int64());
        add(wallet, "moneyfree", -given);
        add(wallet, "moneypay", given - number);
    } else {
        add(edit("items", std::to_string(item)), "num", -number);
        // A client takes jewels off by itself, and adds them to what is there.
        bool isJewel = isIn(item, 70001, 79999);
        // Once used up, an item's record goes and the reply names it as deleted. A jewel's stays
        // with the number 0.
        if (count(item) == 0 && !isJewel) remove("items", std::to_string(item));
    }
    return true;
}

void Player::writePc(json::object& result) const {
    // A copy, so the level-up notes go into the reply and never into the saved state.
    json::object& sent = (result["pc"] = pc()).get_object();
    sent["_was_levelup"] = mLevelUps;
    sent["_was_viplevelup"] = mVipLevelUps;
}

void Player::writeAll(json::object& result) const {
    writePc(result);
    // "own" is no family, and so stays out of this.
    for (std::string_view name : kFamilies) result[name] = all(name);
}

void Player::writeChanges(json::object& result) const {
    if (mIsPcChanged) writePc(result);
    for (const auto& [name, ids] : mChanged) {
        json::array modified, deleted;
        for (const std::string& id : ids) {
            // Looked up only now, so a record edited several times is sent once, as it is at the
            // end. One that is gone by now was removed.
            if (const json::object* record = find(name, id)) {
                json::object& sent = modified.emplace_back(*record).get_object();
                // Always said, for clients keep what a reply leaves out.
                if (name == "agents") sent["_levelup"] = id == mRisenGirl ? 1 : 0;
            } else {
                deleted.emplace_back(id);
            }
        }
        if (!modified.empty()) result[name + "_modified"] = std::move(modified);
        if (!deleted.empty()) result[name + "_deleted"] = std::move(deleted);
    }
}

void Player::change(const std::function<void()>& doing) {
    try {
        doing();
        save();
    } catch (...) {
        revert();
        throw;
    }
}

std::string Player::text() const {
    return json::serialize(mState);
}

void Player::save() {
    std::string now = text();
    // A new player has no saved text, which differs from any text, so the file is written. If that
    // throws, mSaved still holds the old text for revert().
    if (now != mSaved) saveFile(mFile, now);
    mSaved = std::move(now);
    mIsPcChanged = false;
    mLevelUps = mVipLevelUps = 0;
    mRisenGirl.clear();
    mChanged.clear();
}

}  // namespace world

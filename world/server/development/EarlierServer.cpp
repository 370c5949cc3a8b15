/*
 * Takes one JSON call from a POST body, runs it against players held in memory and sends the
 * result back as gzipped JSON. A device first creates its player and then opens a session; later
 * calls carry uid and sid, which are checked before they can change anything. Results are kept by
 * sequence number while the session lasts, so that a client can repeat a call without harm. A
 * refusal that the client understands is a result_code within a normal answer, while a malformed
 * call throws and ends as status 400.
 */
#include "server/development/EarlierServer.h"

#include <algorithm>
#include <boost/json/parse.hpp>
#include <boost/json/serialize.hpp>
#include <random>

#include "engine/core/Log.h"
#include "engine/io/Gzip.h"

namespace world {

namespace json = boost::json;

namespace {

constexpr const char* kDataVersion = "1";
constexpr const char* kCoins = "it3";
constexpr std::int64_t kFirstPresent = 5'000'000'001;  // beyond 32 bits
constexpr std::int64_t kPresentsLast = 30 * 24 * 3600;

// Parsed on the first call and kept until the program ends, so references to its rows stay valid.
// The keys carry the "sd_" prefix that resultFor() adds to shorter names.
const json::object& tables() {
    static const json::object all = json::parse(R"({
        "sd_chara": [
            {"ID": 1, "name": ["ルカ"], "job": 1, "attribute": 1, "rarity": 3, "def_hp": 120},
            {"ID": 2, "name": ["ミナ"], "job": 5, "attribute": 2, "rarity": 3, "def_hp": 90}],
        "sd_item": [
            {"ID": 3, "name": "コイン", "type": 3, "sell_money": "-"},
            {"ID": 101, "name": "薬草", "type": 101, "sell_money": 10, "buff_recover": [4]}],
        "sd_weapon": [
            {"ID": 1, "name": "木の剣", "job": 1, "def_atk": 5,
             "evolution": [{"material": [101], "num": [2], "money": 100, "weapon_id": 2}]},
            {"ID": 2, "name": "鉄の剣", "job": 1, "def_atk": 12, "evolution": []}],
        "sd_expplayer": [{"ID": 1, "exp": 0, "deck_num": 1}, {"ID": 2, "exp": 100, "deck_num": 2}],
        "sd_result_code": [
            {"ID": "rc_session_broken", "message": "もう一度ログインしてください。"},
            {"ID": "rc_present_deleted", "message": "そのプレゼントはありません。"}]
    })")
                                        .as_object();
    return all;
}

json::object coded(const char* code) {
    return {{"result_code", code}};
}

json::object cardOf(std::int64_t id, std::int64_t chara) {
    return {{"id", id},  {"chara_id", chara}, {"level", 1}, {"hp", 100},
            {"atk", 20}, {"def", 10},         {"fav", 0},   {"equip", json::array{0, 0}}};
}

// Gives end() if none has the id. JSON values compare by kind as well, so the text "5000000001"
// doesn't equal the number 5000000001: presents are looked up by text, cards by number.
json::array::iterator withId(json::array& list, const json::value& id) {
    return std::ranges::find_if(list, [&](const json::value& one) { return one.at("id") == id; });
}

// Null counts as empty text, which lets a login send null for uid and sid; a value of another kind
// throws.
std::string textOf(const json::value& value) {
    return value.is_null() ? "" : std::string(value.as_string());
}

}  // namespace

// A call as it comes over the wire. Whatever is missing or of a wrong kind throws.
struct EarlierServer::Call {
    Call(const std::string& body, std::int64_t now) : now(now) {
        // The parameters go by position: uid, sid, one that is not read, a text beginning with
        // 'A', the sequence number, and optionally the method's own data. at() throws when one
        // that is read is absent.
        const json::value sent = json::parse(body);
        id = sent.at("id").as_int64();
        method = sent.at("method").as_string();
        const json::array& params = sent.at("params").as_array();
        uid = textOf(params.at(0));
        sid = textOf(params.at(1));
        if (!params.at(3).as_string().starts_with('A') || params.size() > 6) {
            throw std::invalid_argument("its parameters are out of order");
        }
        sequence = params.at(4).as_int64();
        if (params.size() == 6) data = params[5].as_array();
    }

    std::int64_t now, id, sequence;
    std::string method, uid, sid;
    json::array data;
};

bool EarlierServer::isAsked(const HttpRequest& request) {
    std::string path = request.target.substr(0, request.target.find('?'));
    return request.method == "POST" &&
           (path.ends_with("/jsonrpc_gz.php") || path.ends_with("/rpcjson.php"));
}

std::string EarlierServer::methodOf(const HttpRequest& request) try {
    return textOf(json::parse(request.body).at("method"));
} catch (const std::exception&) {
    return "";
}

void EarlierServer::answer(const HttpRequest& request, std::int64_t now, HttpAnswer& answer) {
    if (request.contentType != "application/x-json") {
        answer.status = 415;
        return;
    }
    try {
        Call call(request.body, now);
        json::object result = resultOf(call);
        // resultOf() hands out a copy, so the code is added to this answer and not to the result
        // stored for repeats.
        result.emplace("result_code", "rc_normal");  // unless it has one
        answer.type = "application/octet-stream";
        answer.body =
            engine::gzip(json::serialize(json::object{{"id", call.id}, {"result", result}}));
    } catch (const std::exception& why) {
        engine::logWarning("a call of the earlier client is refused: ", why.what());
        answer.status = 400;
    }
}

json::object EarlierServer::resultOf(const Call& call) {
    if (call.method == "Login/create") return create(call);
    if (call.method == "Login/createSession") return createSession(call);
    auto found = mPlayers.find(call.uid);
    // A player who has not opened a session yet has an empty sid, so without the test for an empty
    // one a call that brings no sid would match it.
    if (found == mPlayers.end() || call.sid.empty() || found->second.sid != call.sid) {
        return coded("rc_session_broken");
    }
    Adventurer& player = found->second;
    // A number already seen gets its stored result, refusals included: accepting 500 coins twice
    // under one number adds them once. If resultFor() throws, nothing is stored and the number can
    // be tried again.
    if (!player.given.contains(call.sequence)) {
        player.given.emplace(call.sequence, resultFor(player, call));
    }
    return player.given.at(call.sequence);
}

// A device that asks again gets the player that it has.
json::object EarlierServer::create(const Call& call) {
    std::string uuid = textOf(call.data.at(0)), name = textOf(call.data.at(1));
    // Read before the device is looked up, so a text that is no number throws even for a device
    // that already has its player.
    std::int64_t leader = std::stoi(textOf(call.data.at(3)));
    if (uuid.empty()) throw std::invalid_argument("it names no device");
    if (name.empty()) return coded("rc_not_playername");
    // emplace() leaves a known device's uid as it is. New uids count up from "1001"; they stay
    // distinct because players are never removed and both maps grow together.
    auto [known, isNew] = mUids.emplace(uuid, std::to_string(1001 + mPlayers.size()));
    Adventurer& player = mPlayers[known->second];
    if (isNew) {
        player.uid = known->second;
        player.pc = {{"name", name}, {"level", 1}, {"coin", 1000}, {"ap_max", 50}};
        player.cards.push_back(cardOf(1, leader));
        auto give = [&](const char* item, int count, const char* message) {
            // The number of presents serves as the counter, giving 5000000001 and then 5000000002.
            // That works only while nothing has been taken out of the box, so ids made this way
            // after an accept() could repeat.
            auto id = kFirstPresent + std::ssize(player.presents);
            player.presents.push_back(json::object{{"id", std::to_string(id)},
                                                   {"item_id", item},
                                                   {"item_num", count},
                                                   {"message", message},
                                                   {"create_time", call.now},
                                                   {"expire_time", call.now + kPresentsLast}});
        };
        give(kCoins, 500, "はじめての冒険に");
        give("ch2", 1, "新しい仲間です");
    }
    return {{"uid", player.uid}, {"uuid", uuid}, {"name", player.pc.at("name")}};
}

json::object EarlierServer::createSession(const Call& call) {
    auto known = mUids.find(textOf(call.data.at(0)));
    if (known == mUids.end()) return coded("rc_session_broken");
    Adventurer& player = mPlayers.at(known->second);
    // A retry gets the same session, for the first answer may still arrive. Once that session has
    // been used, the same number is that of a client that has started anew.
    if (player.openedBy != call.sequence || !player.given.empty()) {
        std::random_device luck;
        // A new sid ends the session before it: calls that still carry the old one get
        // "rc_session_broken".
        player.sid = engine::text(std::hex, luck(), luck(), luck(), luck());
        player.openedBy = call.sequence;
        // Sequence numbers may start over in a new session, and results left from the last one
        // would then answer new calls.
        player.given.clear();
    }
    return {{"uid", player.uid}, {"sid", player.sid}, {"dataver", kDataVersion}};
}

json::object EarlierServer::resultFor(Adventurer& player, const Call& call) {
    if (call.method == "Present/accept") return accept(player, call);
    if (call.method == "Card/setFavorite") return setFavorite(player, call);
    if (call.method == "Present/index") {
        return {{"present", player.presents}, {"present_log", player.log}};
    }
    if (call.method == "Top/index") {
        json::object deck{
            {"deck_id", 1}, {"deck", json::array{1, 0, 0, 0}}, {"leader", 1}, {"friend", 4}};
        json::object weapon{{"id", 1}, {"weapon_id", 1}};
        return {{"pc", player.pc},
                {"chara", player.cards},
                {"deck", json::array(1, deck)},
                {"weapon", json::array(1, weapon)},
                {"mypage", json::object{{"present_received", player.presents.size()}}},
                {"current_time", call.now}};
    }
    if (call.method == "SD/enumerate") {  // it knows "item" as "sd_item", too
        json::object result{{"dataver", kDataVersion}};
        // A table that isn't there is left out of the result without an error.
        for (const json::value& asked : call.data) {
            std::string name = textOf(asked);
            if (!name.starts_with("sd_")) name = "sd_" + name;
            if (const json::value* rows = tables().if_contains(name)) result[name] = *rows;
        }
        return result;
    }
    return coded("rc_default_network_error");
}

json::object EarlierServer::accept(Adventurer& player, const Call& call) {
    // The client sends the id as a number while the box keeps it as text, hence the conversion.
    auto found = withId(player.presents, json::value(std::to_string(call.data.at(0).as_int64())));
    if (found == player.presents.end()) return coded("rc_present_deleted");
    // Copied first, because erase() invalidates the iterator and the fields are still needed
    // below.
    json::object present = found->as_object();
    player.presents.erase(found);
    std::string item = textOf(present.at("item_id"));
    if (item == kCoins) {
        player.pc.at("coin").as_int64() += present.at("item_num").as_int64();
    } else {
        // The next id is the count plus one, which is free because cards are never removed. After
        // card 1, "ch2" gives card 2; substr(2) skips the letters and leaves the character's
        // number.
        player.cards.push_back(cardOf(std::ssize(player.cards) + 1, std::stoi(item.substr(2))));
    }
    player.log.push_back(json::object{{"create_time", call.now},
                                      {"item_id", item},
                                      {"item_num", present.at("item_num")},
                                      {"message", present.at("message")}});
    return {{"pc", json::object{{"coin", player.pc.at("coin")}}},
            {"chara", player.cards},
            {"present", player.presents},
            {"present_log", player.log},
            {"result_items", json::object{{"ids", json::array(1, present.at("item_id"))},
                                          {"values", json::array(1, present.at("item_num"))}}}};
}

json::object EarlierServer::setFavorite(Adventurer& player, const Call& call) {
    auto card = withId(player.cards, call.data.at(0));
    if (card == player.cards.end()) return coded("rc_party_breaker_update");
    // Whatever number is sent, only 0 or 1 is stored.
    card->as_object()["fav"] = call.data.at(1).as_int64() ? 1 : 0;
    return {{"chara", json::array(1, *card)}};
}

}  // namespace world

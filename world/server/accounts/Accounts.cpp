#include "server/accounts/Accounts.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <algorithm>
#include <boost/json/parse.hpp>
#include <boost/json/serialize.hpp>
#include <stdexcept>

#include "engine/io/Files.h"

namespace world {
namespace {

constexpr int kFirstPlayer = 100001;

std::string hex(const unsigned char* bytes, size_t count) {
    constexpr const char* kDigits = "0123456789abcdef";
    std::string text;
    for (size_t i = 0; i < count; ++i)
        text.append({kDigits[bytes[i] >> 4], kDigits[bytes[i] & 15]});
    return text;
}

std::string digest(const std::string& secret) {
    unsigned char bytes[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    EVP_Digest(secret.data(), secret.size(), bytes, &size, EVP_sha256(), nullptr);
    return hex(bytes, size);
}

std::string randomId() {
    unsigned char bytes[16];
    if (RAND_bytes(bytes, sizeof bytes) != 1) throw std::runtime_error("no random numbers");
    return hex(bytes, sizeof bytes);
}

}  // namespace

Accounts::Accounts(std::string folder) : mFolder(std::move(folder)) {
    for (auto [name, content] : {std::pair("devices", &mDevices), {"links", &mLinks}}) {
        auto text = engine::files::read(mFolder + "/" + name + ".json");
        if (text) *content = json::parse(*text).as_object();
    }
}

void Accounts::save() const {
    engine::files::write(mFolder + "/devices.json", json::serialize(mDevices));
    engine::files::write(mFolder + "/links.json", json::serialize(mLinks));
}

const json::object& Accounts::playersOf(const std::string& device) const {
    static const json::object none;
    const json::value* players = mDevices.if_contains(digest(device));
    return players ? players->as_object() : none;
}

bool Accounts::has(const std::string& device, int world) const {
    return playersOf(device).contains(std::to_string(world));
}

Player& Accounts::player(const std::string& device, int world) {
    if (!has(device, world)) {
        size_t players = 0;
        for (const auto& [id, worlds] : mDevices) players += worlds.as_object().size();
        json::value& worlds = mDevices[digest(device)];
        if (!worlds.is_object()) worlds.emplace_object();
        worlds.get_object()[std::to_string(world)] = std::to_string(kFirstPlayer + players);
        save();
    }
    return load(std::string(playersOf(device).at(std::to_string(world)).as_string()));
}

Player& Accounts::load(const std::string& uid) {
    auto& player = mPlayers[uid];
    if (!player) player = std::make_unique<Player>(mFolder + "/players/" + uid + ".json", uid);
    return *player;
}

// --- linked accounts ---

Accounts::Linked Accounts::link(const std::string& device, const std::string& account) {
    if (playersOf(device).empty()) return Linked::Nothing;
    const json::value* linked = mLinks.if_contains(account);
    if (linked && linked->as_string() != digest(device)) return Linked::ToOther;
    mLinks[account] = digest(device);
    save();
    return Linked::Yes;
}

void Accounts::unlink(const std::string& device, const std::string& account) {
    const json::value* linked = mLinks.if_contains(account);
    if (!linked || linked->as_string() != digest(device)) return;
    mLinks.erase(account);
    save();
}

std::vector<std::string> Accounts::linksOf(const std::string& device) const {
    std::vector<std::string> links;
    std::string id = digest(device);
    for (const auto& [account, linked] : mLinks) {
        if (linked.as_string() == id) links.emplace_back(account);
    }
    return links;
}

bool Accounts::takeOver(const std::string& device, const std::string& account) {
    const json::value* linked = mLinks.if_contains(account);
    if (!linked) return false;
    std::string from(linked->as_string()), to = digest(device);
    if (from == to) return true;  // the answer to the first call was lost
    json::value players = mDevices.at(from);
    mDevices.erase(from);
    mDevices[to] = std::move(players);
    for (auto& link : mLinks) {
        if (link.value().as_string() == from) link.value() = to;
    }
    save();
    return true;
}

std::string Accounts::logIn(Player& player) {
    std::erase_if(mSessions, [&](const auto& session) { return session.second == player.uid(); });
    std::string session = randomId();
    mSessions[session] = player.uid();
    return session;
}

Player* Accounts::find(const std::string& session) {
    auto found = mSessions.find(session);
    return found == mSessions.end() ? nullptr : &load(found->second);
}

}  // namespace world

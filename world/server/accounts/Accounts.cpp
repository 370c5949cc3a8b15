#include "server/accounts/Accounts.h"

#include <openssl/evp.h>

#include <algorithm>
#include <boost/json/parse.hpp>
#include <boost/json/serialize.hpp>
#include <set>
#include <stdexcept>

#include "engine/core/Digits.h"
#include "engine/io/Files.h"
#include "server/core/Json.h"
#include "server/hosts/Signature.h"

namespace world {
namespace {

constexpr int kFirstPlayer = 100001;
// The chat takes a line whose author begins otherwise for one of the system.
constexpr const char* kBeforeId = "u";

std::string digest(const std::string& secret) {
    unsigned char bytes[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    EVP_Digest(secret.data(), secret.size(), bytes, &size, EVP_sha256(), nullptr);
    return engine::hexDigits({bytes, size});
}

void prefixIds(json::value& value) {
    if (json::array* list = value.if_array()) std::ranges::for_each(*list, prefixIds);
    if (!value.is_object()) return;
    for (auto& field : value.get_object()) {
        json::string* id = field.value().if_string();
        if (id && (field.key() == "uid" || field.key() == "finder")) id->insert(0, kBeforeId);
        prefixIds(field.value());
    }
}

}  // namespace

Accounts::Accounts(std::string folder) : mFolder(std::move(folder)) {
    for (auto [name, content] : {std::pair("devices", &mDevices), {"links", &mLinks}}) {
        auto text = engine::files::read(mFolder + "/" + name + ".json");
        if (text) *content = json::parse(*text).as_object();
    }
    renameNumberedPlayers();
}

// Ids were bare numbers once. The old files go last, so that a start that is cut short loses
// nobody.
void Accounts::renameNumberedPlayers() {
    json::object devices = mDevices;
    std::vector<std::string> renamed;
    for (auto& device : devices) {
        for (auto& place : device.value().as_object()) {
            std::string number(place.value().as_string());
            if (number.starts_with(kBeforeId)) continue;
            place.value() = kBeforeId + number;
            auto text = engine::files::read(fileOf(number));
            if (!text) continue;
            json::value state = json::parse(*text);
            prefixIds(state);
            if (!engine::files::write(fileOf(kBeforeId + number), json::serialize(state)))
                throw std::runtime_error("player " + number + " can't be renamed");
            renamed.push_back(number);
        }
    }
    if (devices != mDevices) save(std::move(devices), mLinks);
    for (const std::string& number : renamed) engine::files::remove(fileOf(number));
}

void Accounts::save(json::object devices, json::object links) {
    auto write = [&](const char* name, const json::object& content) {
        return engine::files::write(mFolder + "/" + name + ".json", json::serialize(content));
    };
    if (!write("devices", devices)) throw std::runtime_error("the devices can't be saved");
    if (!write("links", links)) {
        write("devices", mDevices);
        throw std::runtime_error("the links can't be saved");
    }
    mDevices = std::move(devices);
    mLinks = std::move(links);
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
    return load(std::string(playersOf(device).at(std::to_string(world)).as_string()));
}

// Also one whom a take-over has left without a device, for she keeps her place in a guild.
const Player* Accounts::withId(const std::string& uid) {
    // The id comes from outside, and names a file.
    bool isId = uid.starts_with(kBeforeId) && uid.find_first_not_of("0123456789", 1) == uid.npos;
    bool isKnown = mPlayers.contains(uid) || (isId && engine::files::size(fileOf(uid)));
    return isKnown ? &load(uid) : nullptr;
}

// The player's file comes first, so that no device ever names one that isn't there.
void Accounts::create(const std::string& device, int world,
                      const std::function<void(Player&)>& begin) {
    // A number stays its device's, even if her file is gone.
    std::set<std::string> taken;
    for (const auto& [id, worlds] : mDevices) {
        for (const auto& [place, uid] : worlds.as_object()) taken.emplace(uid.as_string());
    }
    auto isTaken = [&](const std::string& uid) {
        return taken.contains(uid) || engine::files::size(fileOf(uid));
    };
    int number = kFirstPlayer;
    while (isTaken(kBeforeId + std::to_string(number))) ++number;
    std::string uid = kBeforeId + std::to_string(number);
    Player player(fileOf(uid), uid);
    player.change([&] { begin(player); });

    json::object devices = mDevices;
    objectIn(devices[digest(device)])[std::to_string(world)] = uid;
    try {
        save(std::move(devices), mLinks);
    } catch (...) {
        engine::files::remove(fileOf(uid));
        throw;
    }
}

bool Accounts::anybody(const std::function<bool(Player&)>& holds) {
    for (const std::string& file : engine::files::list(mFolder + "/players")) {
        if (file.ends_with(".json") && holds(load(file.substr(0, file.rfind('.'))))) return true;
    }
    return false;
}

std::string Accounts::fileOf(const std::string& uid) const {
    return mFolder + "/players/" + uid + ".json";
}

Player& Accounts::load(const std::string& uid) {
    auto& player = mPlayers[uid];
    if (!player) player = std::make_unique<Player>(fileOf(uid), uid);
    return *player;
}

// --- linked accounts ---

Accounts::Linked Accounts::link(const std::string& device, const std::string& account) {
    if (playersOf(device).empty()) return Linked::Nothing;
    const json::value* linked = mLinks.if_contains(account);
    if (linked && linked->as_string() != digest(device)) return Linked::ToOther;
    json::object links = mLinks;
    links[account] = digest(device);
    save(mDevices, std::move(links));
    return Linked::Yes;
}

void Accounts::unlink(const std::string& device, const std::string& account) {
    const json::value* linked = mLinks.if_contains(account);
    if (!linked || linked->as_string() != digest(device)) return;
    json::object links = mLinks;
    links.erase(account);
    save(mDevices, std::move(links));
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
    json::object devices = mDevices, links = mLinks;
    devices.erase(from);
    devices[to] = mDevices.at(from);
    for (auto& link : links) {
        if (link.value().as_string() == from) link.value() = to;
    }
    save(std::move(devices), std::move(links));
    return true;
}

void Accounts::endSessionOf(const std::string& uid) {
    std::erase_if(mSessions, [&](const auto& session) { return session.second == uid; });
}

std::string Accounts::logIn(Player& player) {
    endSessionOf(player.uid());
    std::string session = Signature::randomDigits(32);
    mSessions[session] = player.uid();
    return session;
}

Player* Accounts::find(const std::string& session) {
    auto found = mSessions.find(session);
    return found == mSessions.end() ? nullptr : &load(found->second);
}

}  // namespace world

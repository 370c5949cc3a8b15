/*
 * Finds players by device and world, and lets a linked account carry them to another device. One
 * file holds both the devices and the links, and each player has her own. Changes are made on
 * copies that save() writes before it takes them over, so a write that throws leaves the maps in
 * memory as they were. Players are loaded when first needed and then stay in mPlayers; sessions
 * are kept in memory alone and name a player by her id.
 */
#include "server/accounts/Accounts.h"

#include <openssl/evp.h>

#include <algorithm>
#include <boost/json/parse.hpp>
#include <boost/json/serialize.hpp>
#include <set>
#include <stdexcept>

#include "engine/core/Digits.h"
#include "engine/core/Log.h"
#include "engine/io/Files.h"
#include "engine/io/KeptFile.h"
#include "server/core/Json.h"
#include "server/core/SaveFile.h"
#include "server/hosts/Signature.h"

namespace world {
namespace {

constexpr int kFirstPlayer = 100001;
// The chat takes a line whose author begins otherwise for one of the system.
constexpr const char* kBeforeId = "u";
constexpr const char* kFile = "/accounts.json";

// Devices are stored and compared only in this form, the SHA-256 digest in hex digits, so each
// lookup has to digest the device's string again.
std::string digest(const std::string& secret) {
    unsigned char bytes[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    EVP_Digest(secret.data(), secret.size(), bytes, &size, EVP_sha256(), nullptr);
    return engine::hexDigits({bytes, size});
}

// Goes down through lists and objects to any depth: "uid": "100001" becomes "u100001". It doesn't
// look for a prefix that is already there, so it must run just once on a state.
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
    bool isThere = engine::readKept(mFolder + kFile, [this](const std::string& text) {
        json::value content = json::parse(text);
        mDevices = content.at("devices").as_object();
        mLinks = content.at("links").as_object();
    });
    // They had a file each once.
    for (auto [name, content] : {std::pair("devices", &mDevices), {"links", &mLinks}}) {
        if (isThere) break;
        engine::readKept(mFolder + "/" + name + ".json", [content](const std::string& text) {
            *content = json::parse(text).as_object();
        });
    }
    // A take-over that was cut short between the two has left links to a device without players.
    for (auto link = mLinks.begin(); link != mLinks.end();)
        link = mDevices.contains(link->value().as_string()) ? link + 1 : mLinks.erase(link);
    // Comes after the loose links are gone, because it may save mLinks along with the renamed
    // devices.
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
            json::value state;
            try {
                bool isThere = engine::readKept(fileOf(number), [&](const std::string& text) {
                    state = json::parse(text).as_object();
                });
                // Only files that were read are noted, so that the removal at the end touches no
                // others.
                if (isThere) renamed.push_back(number);
            } catch (const engine::UnusableFile& file) {
                engine::logError(file.what());
                // The place keeps its bare number and the file stays untouched, so the next start
                // tries it again.
                continue;
            }
            prefixIds(state);
            // Without a file there is no state to write, but the place gets its new id all the
            // same.
            if (!state.is_null()) saveFile(fileOf(kBeforeId + number), json::serialize(state));
            place.value() = kBeforeId + number;
        }
    }
    // Until this is written, the accounts still name 100001 and its old file is still there, so a
    // start that is cut short is simply repeated by the next one.
    if (devices != mDevices) save(std::move(devices), mLinks);
    for (const std::string& number : renamed) engine::files::remove(fileOf(number));
}

// Together, for half of a take-over would leave a town to nobody.
void Accounts::save(json::object devices, json::object links) {
    // Both objects came by value, so a caller can pass mLinks itself for the half that doesn't
    // change.
    saveFile(mFolder + kFile,
             json::serialize(json::object{{"devices", devices}, {"links", links}}));
    mDevices = std::move(devices);
    mLinks = std::move(links);
}

// The reference points into mDevices, or to a lasting empty object for an unknown device. Don't
// hold it across a save(), which replaces the map.
const json::object& Accounts::playersOf(const std::string& device) const {
    static const json::object none;
    const json::value* players = mDevices.if_contains(digest(device));
    return players ? players->as_object() : none;
}

bool Accounts::has(const std::string& device, int world) const {
    return playersOf(device).contains(std::to_string(world));
}

// at() throws if the device has no player in this world, so has() is to be asked first.
Player& Accounts::player(const std::string& device, int world) {
    return load(std::string(playersOf(device).at(std::to_string(world)).as_string()));
}

// Also one whom a take-over has left without a device, for she keeps her place in a guild.
const Player* Accounts::withId(const std::string& uid) {
    // The id comes from outside, and names a file.
    bool isId = uid.starts_with(kBeforeId) && uid.find_first_not_of("0123456789", 1) == uid.npos;
    // A loaded player counts without a look at the disk. Any other id must be "u" and digits
    // before it becomes part of a path, so "u../x" never reaches fileOf().
    bool isKnown = mPlayers.contains(uid) || (isId && engine::files::size(fileOf(uid)));
    try {
        return isKnown ? &load(uid) : nullptr;
    } catch (const engine::UnusableFile&) {  // she is told of it when she comes
        return nullptr;
    }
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
    // Looks for the lowest free number: with u100001 and u100003 taken, the new player is u100002.
    int number = kFirstPlayer;
    while (isTaken(kBeforeId + std::to_string(number))) ++number;
    std::string uid = kBeforeId + std::to_string(number);
    // This object ends with the method; load() makes the one that mPlayers keeps.
    Player player(fileOf(uid), uid);
    player.change([&] { begin(player); });

    json::object devices = mDevices;
    objectIn(devices[digest(device)])[std::to_string(world)] = uid;
    try {
        save(std::move(devices), mLinks);
    } catch (...) {
        // Otherwise the file would keep the number taken for a player whom no device names.
        engine::files::remove(fileOf(uid));
        throw;
    }
}

// Changes the file alone. A player who is already in mPlayers isn't read again, since load() looks
// there first.
void Accounts::putBack(const std::string& uid, const std::string& text) const {
    saveFile(fileOf(uid), text);
}

// Stops at the first player for whom `holds` is true. withId() passes over files whose names are
// no ids or whose content is unusable, and whoever is looked at stays loaded.
bool Accounts::anybody(const std::function<bool(Player&)>& holds) {
    for (const std::string& file : engine::files::list(mFolder + "/players")) {
        std::string uid = file.substr(0, file.rfind('.'));
        if (withId(uid) && holds(load(uid))) return true;
    }
    return false;
}

std::string Accounts::fileOf(const std::string& uid) const {
    return mFolder + "/players/" + uid + ".json";
}

// Each Player sits behind a pointer of its own, so references handed out stay good while the map
// grows. If her constructor throws, nothing is added, and the next call tries again.
Player& Accounts::load(const std::string& uid) {
    auto player = mPlayers.find(uid);
    if (player == mPlayers.end())
        player = mPlayers.emplace(uid, std::make_unique<Player>(fileOf(uid), uid)).first;
    return *player->second;
}

// --- linked accounts ---

Accounts::Linked Accounts::link(const std::string& device, const std::string& account) {
    // A link must lead to a device with players, for takeOver() counts on finding it, and the
    // constructor drops links to unknown devices.
    if (playersOf(device).empty()) return Linked::Nothing;
    const json::value* linked = mLinks.if_contains(account);
    // An account that already leads to this device passes, so linking twice gives Yes twice.
    if (linked && linked->as_string() != digest(device)) return Linked::ToOther;
    json::object links = mLinks;
    links[account] = digest(device);
    save(mDevices, std::move(links));
    return Linked::Yes;
}

void Accounts::unlink(const std::string& device, const std::string& account) {
    const json::value* linked = mLinks.if_contains(account);
    // Only the device that the account leads to can undo the link; for others nothing happens.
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
    // Gives the players of one device to another and turns every link along with them. What the
    // other held would be overwritten, so its place must be free.
    auto move = [&](const std::string& one, const std::string& other) {
        json::value players = devices.at(one);
        devices.erase(one);
        devices[other] = std::move(players);
        for (auto& link : links) {
            if (link.value().as_string() == one) link.value() = other;
        }
    };
    // The town that this device holds is found again by its own account.
    if (devices.contains(to)) move(to, digest(Signature::randomDigits(32)));
    move(from, to);
    save(std::move(devices), std::move(links));
    return true;
}

void Accounts::endSessionOf(const std::string& uid) {
    std::erase_if(mSessions, [&](const auto& session) { return session.second == uid; });
}

std::string Accounts::logIn(Player& player) {
    // A player has one session at a time: a new login makes the earlier one unknown to find().
    endSessionOf(player.uid());
    std::string session = Signature::randomDigits(32);
    mSessions[session] = player.uid();
    return session;
}

// An unknown or ended session gives null. Otherwise the player is loaded if she isn't yet, which
// can throw when her file is unusable.
Player* Accounts::find(const std::string& session) {
    auto found = mSessions.find(session);
    return found == mSessions.end() ? nullptr : &load(found->second);
}

}  // namespace world

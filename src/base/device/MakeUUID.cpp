/*
 * Makes random ids, keeps them enciphered among the preferences and reads them back. Loading
 * yields an empty text for an id that is absent or unreadable, and that is what leads to a new one
 * being made. The take-over id goes the same way under its own key, so it never replaces the
 * device's id.
 */
#include "base/device/MakeUUID.h"

#include <openssl/rand.h>

#include <algorithm>
#include <array>
#include <stdexcept>

#include "base/device/EncryptionText.h"
#include "base/device/UUIDSaveLocalFileAccess.h"
#include "engine/core/Digits.h"
#include "engine/core/Log.h"

namespace game {

using namespace engine;

namespace {

constexpr const char* kKey = LocalPreferenceKeys::kDeviceId;
constexpr const char *kUnreadableKey = "ID_UNREADABLE", *kTakeOverKey = "ID_TAKEOVER";

// Another key deciphers to noise, which is no id.
std::string decipher(const std::string& kept) {
    std::string id = EncryptionText::decryptorUUID(kept);
    // If there are only zeros, or nothing at all, the search gives npos, and npos + 1 wraps to 0,
    // which leaves the id empty.
    id.resize(id.find_last_not_of('\0') + 1);
    bool isId = std::all_of(id.begin(), id.end(), [](char c) { return c > ' ' && c <= '~'; });
    return isId ? id : "";
}

}  // namespace

// A random id of version 4.
std::string MakeUUID::MakeUniqueID() {
    std::array<unsigned char, 16> bytes;
    if (RAND_bytes(bytes.data(), bytes.size()) != 1) throw std::runtime_error("no random numbers");
    // The upper half of this byte holds the version: 0xA7 becomes 0x47.
    bytes[6] = (bytes[6] & 0x0F) | 0x40;
    // The top two bits hold the variant, always binary 10: 0xFF becomes 0xBF.
    bytes[8] = (bytes[8] & 0x3F) | 0x80;
    std::string id = engine::hexDigits(bytes);
    // Ascending, as each place already counts the dashes put in before it. The 32 digits end up as
    // 8-4-4-4-12.
    for (size_t at : {8, 13, 18, 23}) id.insert(at, 1, '-');
    return id;
}

std::string MakeUUID::GetUniqueID(bool isForceMake) {
    std::string id = isForceMake ? "" : LoadUniqueID();
    if (id.empty()) SaveUniqueID(id = MakeUniqueID());
    return id;
}

std::string MakeUUID::LoadUniqueID() {
    std::string kept = UUIDSaveLocalFileAccess::GetString(kKey), id = decipher(kept);
    if (!kept.empty() && id.empty()) logError("the kept device id can't be read");
    return id;
}

void MakeUUID::SaveUniqueID(const std::string& uniqueID) {
    std::string enciphered = EncryptionText::encryptorUUID(uniqueID);
    if (enciphered.empty()) {
        logError("the device id can't be kept");
        return;
    }
    // The account behind an id that this build can't read may still be saved by support.
    std::string before = UUIDSaveLocalFileAccess::GetString(kKey);
    // Must run before the write below, which replaces what the key holds. A readable id is not set
    // aside.
    if (!before.empty() && decipher(before).empty()) {
        UUIDSaveLocalFileAccess::SetString(kUnreadableKey, before);
    }
    UUIDSaveLocalFileAccess::SetString(kKey, enciphered);
}

bool MakeUUID::IsUniqueIDSaved() {
    return UUIDSaveLocalFileAccess::IsSaved(kKey);
}

std::string MakeUUID::GetTakeOverID() {
    std::string id = decipher(UUIDSaveLocalFileAccess::GetString(kTakeOverKey));
    if (id.empty()) {
        id = MakeUniqueID();
        UUIDSaveLocalFileAccess::SetString(kTakeOverKey, EncryptionText::encryptorUUID(id));
    }
    // An id held only in memory would be a different one after a restart, so it is withheld until
    // it is written.
    return UUIDSaveLocalFileAccess::IsSaved(kTakeOverKey) ? id : "";
}

}  // namespace game

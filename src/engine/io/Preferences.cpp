/*
 * Holds values in a map and writes the whole map to a file after a change. Changes end in save(),
 * which compares mValues with mOnDisk, the content last known to be in the file, and writes
 * nothing when they are equal. The guarded key's value also goes to a second file, from which the
 * constructor takes it back when the main one is damaged. together() holds the writing back until
 * a group of changes is done.
 */
#include "engine/io/Preferences.h"

#include <zlib.h>

#include <algorithm>
#include <charconv>
#include <cstdio>
#include <sstream>
#include <stdexcept>
#include <utility>

#include "engine/io/Files.h"
#include "engine/io/KeptFile.h"

// The file: a line with the checksum of all that follows, then a line for each value: "i" or "t",
// the lengths of key and value in bytes, and both as they are.
namespace engine {
namespace {

constexpr const char* kCopy = ".copy";
constexpr size_t kHeadLength = 9;  // eight hexadecimal digits and the line's end

std::string headOf(std::string_view content) {
    char head[kHeadLength + 1];
    auto sum = crc32_z(0, reinterpret_cast<const Bytef*>(content.data()), content.size());
    // Padded with zeros, so that the head has the same length for any sum: 0xab gives "000000ab"
    // and the line's end.
    std::snprintf(head, sizeof head, "%08lx\n", sum);
    return head;
}

}  // namespace

Preferences::Preferences(std::string path, std::string guardedKey)
    : mPath(std::move(path)), mGuardedKey(std::move(guardedKey)) {
    // mValues is assigned only once unpack() has returned, so a damaged file leaves it as it was,
    // empty.
    auto take = [this](const std::string& bytes) { mValues = unpack(bytes); };
    mWasDamaged = readOrSetAside(mPath, take) == Kept::Damaged;
    if (!mWasDamaged) {
        mOnDisk = mValues;
        saveCopy();  // earlier versions made none
        return;
    }
    if (!mGuardedKey.empty()) readOrSetAside(mPath + kCopy, take);
    // mOnDisk has no value yet and so equals no map: even an empty one is written in the damaged
    // file's place.
    save();
}

Preferences::Values Preferences::unpack(const std::string& bytes) {
    // A file shorter than the head gives empty content here and fails the comparison below, since
    // the head of empty content is nine bytes long, too.
    std::string content = bytes.substr(std::min(bytes.size(), kHeadLength));
    if (!bytes.starts_with(headOf(content))) throw std::runtime_error("its checksum is another");
    std::istringstream in(content);
    Values values;
    char kind;
    size_t keyLength, valueLength;
    while (in >> kind >> keyLength >> valueLength) {
        // Checked before the strings are made, so that a broken length can't ask for a huge amount
        // of memory.
        if (keyLength > content.size() || valueLength > content.size())
            throw std::runtime_error("a value is longer than the file");
        std::string key(keyLength, '\0'), value(valueLength, '\0');
        // Takes just the one blank before the key. The lengths tell where key and value end, so
        // both may hold blanks and line ends themselves.
        in.get();
        in.read(key.data(), static_cast<std::streamsize>(keyLength));
        in.get();
        in.read(value.data(), static_cast<std::streamsize>(valueLength));
        if (kind == 't') {
            values[key] = std::move(value);
        } else {
            int32_t number = 0;
            std::from_chars(value.data(), value.data() + value.size(), number);
            values[key] = number;
        }
    }
    // At the regular end the search for another line runs into the end of the content. Stopping
    // earlier means a malformed line, such as one with letters in place of a length.
    if (!in.eof()) throw std::runtime_error("a line is broken");
    return values;
}

std::string Preferences::pack(const Values& values) {
    std::ostringstream out;
    for (const auto& [key, value] : values) {
        const auto* words = std::get_if<std::string>(&value);
        std::string shown = words ? *words : std::to_string(std::get<int32_t>(value));
        // The key "town" with the text "Old Oak" becomes "t 4 7 town Old Oak".
        out << (words ? 't' : 'i') << ' ' << key.size() << ' ' << shown.size() << ' ' << key << ' '
            << shown << '\n';
    }
    std::string content = std::move(out).str();
    return headOf(content) + content;
}

// The copy goes first: it never lacks what the file has.
bool Preferences::save() {
    if (mOnDisk == mValues) return true;
    // Within together() nothing is written, and a set() that changes something returns false
    // there; the result that counts is that of together().
    if (mIsTogether || !saveCopy() || !files::write(mPath, pack(mValues))) return false;
    mOnDisk = mValues;
    return true;
}

bool Preferences::saveCopy() const {
    auto guarded = mValues.find(mGuardedKey);
    // Once the guarded key has no value, an existing copy stays as it is.
    if (mGuardedKey.empty() || guarded == mValues.end()) return true;
    std::string copy = pack({*guarded});
    std::error_code problem;
    auto before = files::read(mPath + kCopy, problem);
    // A copy that can't be read is left alone and doesn't hold up the main file. An absent one
    // differs from any text and is written.
    return problem || before == copy || files::write(mPath + kCopy, copy);
}

bool Preferences::isOnDisk(const std::string& key) const {
    auto now = mValues.find(key);
    if (now == mValues.end() || !mOnDisk) return false;
    auto kept = mOnDisk->find(key);
    // After a failed save the new value is in mValues and the old one in mOnDisk, so this stays
    // false until a later save succeeds.
    return kept != mOnDisk->end() && kept->second == now->second;
}

int32_t Preferences::getInt(const std::string& key, int32_t orElse) const {
    auto found = mValues.find(key);
    // get_if() gives null for a value of the other kind, so a text asked for as a number counts as
    // absent.
    const auto* value = found == mValues.end() ? nullptr : std::get_if<int32_t>(&found->second);
    return value ? *value : orElse;
}

std::string Preferences::getText(const std::string& key, const std::string& orElse) const {
    auto found = mValues.find(key);
    const auto* value = found == mValues.end() ? nullptr : std::get_if<std::string>(&found->second);
    return value ? *value : orElse;
}

bool Preferences::set(const std::string& key, Value value) {
    mValues[key] = std::move(value);
    return save();
}

bool Preferences::remove(const std::string& key) {
    mValues.erase(key);
    return save();
}

bool Preferences::clear() {
    mValues.clear();
    return save();
}

bool Preferences::together(const std::function<void()>& changes) {
    // The earlier state is put back at the end, so of calls within each other only the outermost
    // one writes.
    const bool isPart = std::exchange(mIsTogether, true);
    auto end = [&] {
        mIsTogether = isPart;
        return save();
    };
    try {
        changes();
    } catch (...) {
        // What was changed before the exception isn't undone: it is saved, and the exception then
        // goes on to the caller.
        end();
        throw;
    }
    return end();
}

}  // namespace engine

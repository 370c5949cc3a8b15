#include "engine/io/Preferences.h"

#include <zlib.h>

#include <charconv>
#include <cstdio>
#include <optional>
#include <sstream>
#include <utility>

#include "engine/core/Log.h"
#include "engine/io/Files.h"

// The file: a line with the checksum of all that follows, then a line for each value: "i" or "t",
// the lengths of key and value in bytes, and both as they are.
namespace engine {
namespace {

constexpr size_t kHeadLength = 9;  // eight hexadecimal digits and the line's end

std::string headOf(std::string_view content) {
    char head[kHeadLength + 1];
    auto sum = crc32_z(0, reinterpret_cast<const Bytef*>(content.data()), content.size());
    std::snprintf(head, sizeof head, "%08lx\n", sum);
    return head;
}

}  // namespace

Preferences::Preferences(std::string path) : mPath(std::move(path)) {
    auto bytes = files::read(mPath);
    if (bytes ? load(*bytes) : !files::size(mPath)) return;
    mValues.clear();
    std::string aside = mPath + ".damaged";
    bool isKept = std::rename(mPath.c_str(), aside.c_str()) == 0;
    logError("preferences are damaged, starting afresh: ", mPath,
             isKept ? "; they are kept as " + aside : "");
}

bool Preferences::load(const std::string& bytes) {
    if (bytes.size() < kHeadLength) return false;
    std::string content = bytes.substr(kHeadLength);
    if (!bytes.starts_with(headOf(content))) return false;
    std::istringstream in(content);
    char kind;
    size_t keyLength, valueLength;
    while (in >> kind >> keyLength >> valueLength) {
        if (keyLength > content.size() || valueLength > content.size()) return false;
        std::string key(keyLength, '\0'), value(valueLength, '\0');
        in.get();
        in.read(key.data(), static_cast<std::streamsize>(keyLength));
        in.get();
        in.read(value.data(), static_cast<std::streamsize>(valueLength));
        if (kind == 't') {
            mValues[key] = std::move(value);
        } else {
            int32_t number = 0;
            std::from_chars(value.data(), value.data() + value.size(), number);
            mValues[key] = number;
        }
    }
    return in.eof();
}

bool Preferences::save() {
    std::ostringstream out;
    for (const auto& [key, value] : mValues) {
        const auto* words = std::get_if<std::string>(&value);
        std::string shown = words ? *words : std::to_string(std::get<int32_t>(value));
        out << (words ? 't' : 'i') << ' ' << key.size() << ' ' << shown.size() << ' ' << key << ' '
            << shown << '\n';
    }
    std::string content = std::move(out).str();
    return mIsSaved = files::write(mPath, headOf(content) + content);
}

int32_t Preferences::getInt(const std::string& key, int32_t orElse) const {
    auto found = mValues.find(key);
    const auto* value = found == mValues.end() ? nullptr : std::get_if<int32_t>(&found->second);
    return value ? *value : orElse;
}

std::string Preferences::getText(const std::string& key, const std::string& orElse) const {
    auto found = mValues.find(key);
    const auto* value = found == mValues.end() ? nullptr : std::get_if<std::string>(&found->second);
    return value ? *value : orElse;
}

bool Preferences::set(const std::string& key, Value value) {
    auto [entry, isNew] = mValues.try_emplace(key, value);
    if (!isNew && entry->second == value && mIsSaved) return true;
    entry->second = std::move(value);
    return save();
}

bool Preferences::remove(const std::string& key) {
    return (mValues.erase(key) == 0 && mIsSaved) || save();
}

bool Preferences::clear() {
    bool wasEmpty = std::exchange(mValues, {}).empty();
    return (wasEmpty && mIsSaved) || save();
}

}  // namespace engine

#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <variant>

namespace engine {

// Small values kept on this device by name, in one file that only its user may read. Every change
// is on disk when the call returns. For the main thread.
class Preferences {
public:
    // A damaged file is kept beside it as "<path>.damaged", and everything starts empty, but for
    // the value of the guarded key: that has a copy in "<path>.copy", which is read only then.
    // Throws UnusableFile if it can't be read.
    explicit Preferences(std::string path, std::string guardedKey = "");
    bool wasDamaged() const { return mWasDamaged; }

    bool has(const std::string& key) const { return mValues.contains(key); }
    // The default, too, if the value is of the other kind.
    int32_t getInt(const std::string& key, int32_t orElse = 0) const;
    std::string getText(const std::string& key, const std::string& orElse = "") const;

    // False if it couldn't be written (the log says why): it holds for this run, and the next
    // change that can be written takes it along.
    bool setInt(const std::string& key, int32_t value) { return set(key, value); }
    bool setText(const std::string& key, const std::string& value) { return set(key, value); }
    bool remove(const std::string& key);
    bool clear();
    // Makes several changes, and writes them once: at the end, or when one of them throws. Until
    // then none is on disk, and each gives false.
    bool together(const std::function<void()>& changes);
    bool save();                                  // another try at what couldn't be written
    bool isOnDisk(const std::string& key) const;  // with the value that it has now

private:
    using Value = std::variant<int32_t, std::string>;
    using Values = std::map<std::string, Value>;
    static Values unpack(const std::string& bytes);
    static std::string pack(const Values& values);
    bool set(const std::string& key, Value value);
    bool saveCopy() const;

    const std::string mPath, mGuardedKey;
    Values mValues;
    std::optional<Values> mOnDisk;  // none: what is there has to go
    bool mWasDamaged = false, mIsTogether = false;
};

}  // namespace engine

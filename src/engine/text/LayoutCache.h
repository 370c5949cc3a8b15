#pragma once

#include <string>
#include <unordered_map>

#include "engine/text/TextLayout.h"

namespace engine {

// Texts that took long to lay out: the cells of a list ask for the same ones again and again.
class LayoutCache {
public:
    // A layout without text for one that isn't known.
    TextLayout find(const std::string& key) {
        auto found = mEntries.find(key);
        if (found == mEntries.end()) return {};
        found->second.lastUse = ++mUses;
        return found->second.layout;
    }
    void keep(const std::string& key, const TextLayout& layout) {
        if (mEntries.size() >= kMost) {
            std::erase_if(mEntries, [this](const auto& entry) {
                return entry.second.lastUse + kMost / 2 <= mUses;
            });
        }
        mEntries[key] = {layout, ++mUses};
    }

private:
    static constexpr size_t kMost = 1024;
    struct Entry {
        TextLayout layout;
        size_t lastUse;
    };
    std::unordered_map<std::string, Entry> mEntries;
    size_t mUses = 0;
};

}  // namespace engine

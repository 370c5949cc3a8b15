/*
 * Keeps chat lines by room in memory and writes them to one JSON file as a whole. The constructor
 * loads what is there, add() changes only the memory, and nothing reaches the disk until save().
 */
#include "server/chat/ChatHistory.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/io/Files.h"
#include "engine/io/KeptFile.h"
#include "engine/records/ParsedJson.h"

namespace world {

ChatHistory::ChatHistory(std::string file) : mFile(std::move(file)) {
    try {
        engine::readOrSetAside(mFile, [this](const std::string& text) {
            mContent = engine::parsedJson<Content>(text);
        });
    } catch (const engine::UnusableFile& file) {  // they talk on all the same
        engine::logError(file.what());
        // With no name left, save() does nothing, so the unusable file isn't overwritten.
        mFile.clear();
    }
}

std::string ChatHistory::roomOfTwo(const std::string& one, const std::string& other) {
    // Sorted, so "7" with "3" and "3" with "7" both give "3*7".
    return std::min(one, other) + "*" + std::max(one, other);
}

std::vector<std::string> ChatHistory::partnersOf(const std::string& uid) const {
    std::vector<std::string> partners;
    for (const auto& [room, lines] : mContent.rooms) {
        size_t star = room.find('*');
        // Rooms without a star aren't between two players.
        if (star == room.npos) continue;
        std::string one = room.substr(0, star), other = room.substr(star + 1);
        if (one == uid || other == uid) partners.push_back(one == uid ? other : one);
    }
    return partners;
}

const ChatHistory::Lines& ChatHistory::of(const std::string& room) const {
    static const Lines none;
    auto found = mContent.rooms.find(room);
    return found == mContent.rooms.end() ? none : found->second;
}

const ChatHistory::Line& ChatHistory::add(const std::string& room, Line line) {
    Lines& lines = mContent.rooms[room];
    // A second line at 5000 becomes 5001, and so does one from a clock that went back.
    if (!lines.empty()) line.time = std::max(line.time, lines.back().time + 1);
    if (lines.size() >= kMostLines) lines.erase(lines.begin());
    // The reference holds only until the room's next add(), which may move the lines.
    return lines.emplace_back(std::move(line));
}

// The talk goes on without it; the log says why, and the next line takes this one along.
void ChatHistory::save() const {
    if (!mFile.empty()) engine::files::write(mFile, engine::writeJson(mContent));
}

}  // namespace world

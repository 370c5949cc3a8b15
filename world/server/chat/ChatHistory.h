#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "engine/records/Fields.h"

namespace world {

// The newest lines of every room of one of the game's worlds, kept in a file.
class ChatHistory {
public:
    static constexpr size_t kMostLines = 50;
    struct Line {
        std::int64_t time = 0;  // Unix milliseconds
        std::string author, body;
        FIELDS(time, author, body)
    };
    using Lines = std::vector<Line>;  // the oldest first

    explicit ChatHistory(std::string file);
    bool isEmpty() const { return mContent.rooms.empty(); }

    // The name under which the lines between two players are kept, whichever of them asks.
    static std::string roomOfTwo(const std::string& one, const std::string& other);
    std::vector<std::string> partnersOf(const std::string& uid) const;
    const Lines& of(const std::string& room) const;

    // It comes after all that are there, if only by a millisecond: clients know lines by their
    // times.
    const Line& add(const std::string& room, Line line);
    void save() const;

private:
    struct Content {
        std::map<std::string, Lines> rooms;
        FIELDS(rooms)
    } mContent;
    std::string mFile;  // empty: what is there can't be read, and stays as it is
};

}  // namespace world

#pragma once

#include <map>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scenario/AssetFile.h"

namespace engine {

// What is wrong with a scenario, and in which line.
struct ScenarioError : std::runtime_error {
    ScenarioError(int line, const std::string& what);
};

// One row of a scenario. A page is the command "Text" with speaker, face and text.
struct ScenarioRow {
    std::string command;
    std::vector<std::string> columns;
    int line = 0;

    const std::string& cell(size_t column) const;  // empty where there is none
    double seconds(size_t column, double orElse) const;
};

// Who can stand in a scenario, and with which faces.
class ScenarioCast {
public:
    struct Member {
        std::string name, pictures, voices;
    };

    explicit ScenarioCast(std::string_view text);  // throws a ScenarioError
    const Member* find(const std::string& who) const;
    bool hasFace(const std::string& face) const { return mLooks.contains(face); }
    // Both must be known; without a face, the one that she enters with.
    AssetFileInfo pictureOf(const std::string& who, const std::string& face) const;

private:
    std::map<std::string, Member> mMembers;
    std::map<std::string, std::string> mLooks;  // the endings, by face
};

// A scenario as it was read; see README.md.
class Scenario {
public:
    static constexpr size_t kMostChoices = 4;
    static constexpr const char* kCast = "cast";
    static AssetFileInfo fileOf(const std::string& label);

    // Throws a ScenarioError. Commands that it doesn't know are kept: they may be the game's.
    Scenario(std::string_view text, ScenarioCast cast);

    const std::vector<ScenarioRow>& rows() const { return mRows; }
    const ScenarioCast& cast() const { return mCast; }
    size_t rowOf(const std::string& label) const { return mLabels.at(label); }
    // The picture or sound that a row needs; without a name if there is none.
    AssetFileInfo fileOf(const ScenarioRow& row) const;
    static bool isOwnCommand(const std::string& command);

private:
    void check(const ScenarioRow& row) const;

    std::vector<ScenarioRow> mRows;
    std::map<std::string, size_t> mLabels;
    ScenarioCast mCast;
};

}  // namespace engine

/*
 * Turns the text of a scenario into rows and finds mistakes before any of them is played. readRows
 * splits both scenarios and the cast, and ScenarioCast keeps the characters and looks that the
 * checks and file paths need. The Scenario constructor gathers all labels first and checks the
 * rows afterwards, so a jump may name a label further down. What doesn't fit throws a
 * ScenarioError with its line, and fileOf relies on these checks when it looks up characters and
 * faces.
 */
#include "engine/scenario/Scenario.h"

#include <algorithm>
#include <cstdlib>
#include <optional>

#include "engine/core/Log.h"
#include "engine/core/Utf.h"

namespace engine {
namespace {

// What each column of a command holds: any text, who, face, place, label or seconds. Those in
// capitals must be there.
const std::map<std::string, std::string_view> kColumns{
    {"Text", "tfT"}, {"Bg", "Ts"},   {"Event", "Ts"}, {"EventOff", "s"}, {"Enter", "WPf"},
    {"Leave", "w"},  {"Face", "WF"}, {"Mark", "WT"},  {"Choice", "TL"},  {"Label", "T"},
    {"Jump", "L"},   {"End", ""},    {"Wait", "S"},   {"FadeOut", "st"}, {"FadeIn", "s"},
    {"Shake", "s"},  {"Bgm", "T"},   {"StopBgm", ""}, {"Se", "T"},       {"Voice", "WT"},
};

constexpr std::string_view kOpen = "「", kClose = "」";

std::string trimmed(std::string_view text) {
    // With the carriage return among them, Windows line ends disappear too.
    constexpr const char* kSpace = " \t\r";
    size_t first = text.find_first_not_of(kSpace);
    if (first == text.npos) return "";
    return std::string(text.substr(first, text.find_last_not_of(kSpace) - first + 1));
}

std::vector<std::string> split(std::string_view text, char at) {
    std::vector<std::string> parts;
    // Empty parts are kept, so columns and line numbers stay right: "a||b" gives three parts and
    // "a|" gives two. Even an empty text gives one, so a caller may take the first.
    for (size_t from = 0; from <= text.size();) {
        size_t to = std::min(text.find(at, from), text.size());
        parts.push_back(trimmed(text.substr(from, to - from)));
        from = to + 1;
    }
    return parts;
}

// Skipping waits for the first page, so nothing before it may take for ever.
std::optional<double> secondsIn(const std::string& cell) {
    constexpr double kLongest = 60;
    char* end = nullptr;
    double time = std::strtod(cell.c_str(), &end);
    // "2s" is refused because strtod stops before its end. The range is tested in the positive and
    // then negated so that a NaN, which fails every comparison, is refused as well.
    if (cell.empty() || *end || !(time >= 0 && time <= kLongest)) return std::nullopt;
    return time;
}

ScenarioRow readPage(const std::string& row, size_t open, int line) {
    if (!row.ends_with(kClose)) throw ScenarioError(line, "the page isn't closed");
    std::string who = trimmed(row.substr(0, open)), face;
    // Anna(smile) before the opening mark gives who Anna and face smile. Only a last bracket that
    // closes at the very end counts as a face.
    if (size_t bracket = who.rfind('('); bracket != who.npos && who.ends_with(')')) {
        face = who.substr(bracket + 1, who.size() - bracket - 2);
        who = trimmed(who.substr(0, bracket));
    }
    // The marks take more than one byte each, so their sizes are used and not 1.
    size_t begin = open + kOpen.size();
    std::string words = row.substr(begin, row.size() - kClose.size() - begin);
    // A backslash and an n, as typed in the file, become a line break.
    for (size_t at = 0; (at = words.find("\\n", at)) != words.npos;) words.replace(at, 2, "\n");
    return {"Text", {who, face, words}, line};
}

std::vector<ScenarioRow> readRows(std::string_view text) {
    std::vector<ScenarioRow> rows;
    int line = 0;
    for (const std::string& row : split(withoutByteOrderMark(text), '\n')) {
        // Empty lines and remarks count too, so that an error names the line an editor shows.
        ++line;
        if (row.empty() || row.starts_with('#')) continue;
        // The opening mark makes a page only if it comes before any bar, so a choice may have such
        // marks in its text. Without a bar, find gives the largest value and any mark comes before
        // it.
        if (size_t open = row.find(kOpen); open < row.find('|')) {
            rows.push_back(readPage(row, open, line));
        } else {
            std::vector<std::string> cells = split(row, '|');
            rows.push_back({cells.front(), {cells.begin() + 1, cells.end()}, line});
        }
    }
    return rows;
}

AssetFileInfo picture(const char* folder, const std::string& name,
                      AssetFileType type = AssetFileType::Texture) {
    return {text("Adventure/Texture/", folder, "/", name, ".png"), type};
}

AssetFileInfo sound(const std::string& name) {
    return {"Adventure/Sound/" + name + ".wav", AssetFileType::Sound};
}

}  // namespace

ScenarioError::ScenarioError(int line, const std::string& what)
    : runtime_error(text("line ", line, ": ", what)) {}

const std::string& ScenarioRow::cell(size_t column) const {
    // Missing columns read as empty; the static string gives the returned reference something
    // lasting to refer to.
    static const std::string kNothing;
    return column < columns.size() ? columns[column] : kNothing;
}

double ScenarioRow::seconds(size_t column, double orElse) const {
    return secondsIn(cell(column)).value_or(orElse);
}

ScenarioCast::ScenarioCast(std::string_view text) : mLooks{{"", ""}} {
    for (const ScenarioRow& row : readRows(text)) {
        if (row.command == "Cast") {
            mMembers[row.cell(0)] = {row.cell(1), row.cell(2), row.cell(3)};
        } else if (row.command == "Look") {
            // The list starts with just the empty name, so a size of 1 means this is the first
            // look. It also becomes the look for rows that name no face.
            if (mLooks.size() == 1) mLooks[""] = row.cell(1);
            mLooks[row.cell(0)] = row.cell(1);
        } else {
            throw ScenarioError(row.line, row.command + " has no place in the cast");
        }
    }
}

const ScenarioCast::Member* ScenarioCast::find(const std::string& who) const {
    auto found = mMembers.find(who);
    return found == mMembers.end() ? nullptr : &found->second;
}

AssetFileInfo ScenarioCast::pictureOf(const std::string& who, const std::string& face) const {
    // Both lookups throw for an unknown name; check has ruled that out for rows of a scenario.
    return picture("Character", mMembers.at(who).pictures + mLooks.at(face));
}

AssetFileInfo Scenario::fileOf(const std::string& label) {
    return {"Adventure/Scenario/" + label + ".txt", AssetFileType::Text};
}

Scenario::Scenario(std::string_view text, ScenarioCast cast)
    : mRows(readRows(text)), mCast(std::move(cast)) {
    size_t choices = 0;
    for (size_t i = 0; i < mRows.size(); ++i) {
        const ScenarioRow& row = mRows[i];
        // Labels lead to the index of their row, and a second one of the same name is refused, as
        // a jump couldn't tell them apart.
        if (row.command == "Label" && !mLabels.emplace(row.cell(0), i).second)
            throw ScenarioError(row.line, "the label " + row.cell(0) + " is there already");
        // Counts choices in an unbroken run, since those are offered together and AdvSelection has
        // kMostChoices buttons.
        choices = row.command == "Choice" ? choices + 1 : 0;
        if (choices > kMostChoices) throw ScenarioError(row.line, "one choice too many");
    }
    for (const ScenarioRow& row : mRows) {
        // A game's own commands have no entry in kColumns, so their columns are left to the game.
        if (isOwnCommand(row.command)) check(row);
    }
}

bool Scenario::isOwnCommand(const std::string& command) {
    return kColumns.contains(command);
}

void Scenario::check(const ScenarioRow& row) const {
    auto need = [&](bool isSo, const char* what, const std::string& cell) {
        if (!isSo) throw ScenarioError(row.line, text("there is no ", what, " \"", cell, "\""));
    };
    std::string_view kinds = kColumns.at(row.command);
    // A bar at the end counts as one more, empty column, so "Bgm|x|" is refused.
    if (row.columns.size() > kinds.size()) throw ScenarioError(row.line, "a column too many");
    for (size_t i = 0; i < kinds.size(); ++i) {
        const std::string& cell = row.cell(i);
        if (cell.empty()) {
            if (std::isupper(kinds[i])) throw ScenarioError(row.line, "a column is missing");
            continue;
        }
        int kind = std::tolower(kinds[i]);
        if (kind == 'w') need(mCast.find(cell), "character", cell);
        if (kind == 'f') need(mCast.hasFace(cell), "face", cell);
        // A face needs a character to belong to. In a Text row the speaker may be any name, but
        // once a face is given she must be in the cast.
        if (kind == 'f') need(mCast.find(row.cell(0)), "character", row.cell(0));
        if (kind == 'p') need(cell == "left" || cell == "center" || cell == "right", "place", cell);
        if (kind == 'l') need(mLabels.contains(cell), "label", cell);
        if (kind == 's') need(secondsIn(cell).has_value(), "time", cell);
    }
}

AssetFileInfo Scenario::fileOf(const ScenarioRow& row) const {
    const std::string &command = row.command, &first = row.cell(0), &second = row.cell(1);
    if (command == "Bg") return picture("BG", first);
    if (command == "Event") return picture("Event", first);
    if (command == "Mark") return picture("Sprite", second, AssetFileType::EngineObject);
    if (command == "Enter") return mCast.pictureOf(first, row.cell(2));
    // A page without a face names no file, so its speaker keeps the face she has.
    if (command == "Face" || (command == "Text" && !second.empty()))
        return mCast.pictureOf(first, second);
    if (command == "Bgm" || command == "Se") return sound(first);
    if (command == "Voice") return sound(mCast.find(first)->voices + second);
    // The empty name tells fetchFrom that there is nothing to load; a game's own commands end here
    // as well.
    return {};
}

}  // namespace engine

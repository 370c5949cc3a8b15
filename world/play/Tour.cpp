/*
 * Plays one registered walk in a game of its own and leaves numbered pictures of it. Entry
 * constructors fill two maps by feature name, and play looks both up, empties the game's folder,
 * builds the Tour and calls the walk. Flawed pictures only add to mFlaws, so the walk goes on and
 * play throws them at its end; other exceptions end the walk at once.
 */
#include "play/Tour.h"

#include <cstdio>
#include <filesystem>
#include <stdexcept>

namespace world {
namespace {

namespace fs = std::filesystem;

// Made on first use, since entries are constants in other files and may be constructed before this
// file's own.
std::map<std::string, Tour::Walk>& tours() {
    static std::map<std::string, Tour::Walk> known;
    return known;
}

std::map<std::string, game::Boot::Install>& toolsOfTours() {
    static std::map<std::string, game::Boot::Install> known;
    return known;
}

// Stations come and go, and their numbers with them.
void removePictures(const fs::path& folder, const Shape& shape) {
    for (const auto& file : fs::directory_iterator(folder)) {
        const fs::path& path = file.path();
        // For "01_shop.20x9.png" the stem is "01_shop.20x9", whose own extension ".20x9" is
        // compared with the suffix.
        if (path.extension() == ".png" && path.stem().extension() == shape.suffix) fs::remove(path);
    }
}

}  // namespace

Tour::Entry::Entry(const std::string& feature, Walk walk, game::Boot::Install tools) {
    if (!tours().emplace(feature, walk).second) throw std::logic_error("two tours of " + feature);
    toolsOfTours()[feature] = tools;
}

const std::map<std::string, Tour::Walk>& Tour::all() {
    return tours();
}

Tour::Tour(const Shape& shape, const std::string& folder, std::string pictures,
           game::Boot::Install tools)
    : game({.folder = folder, .width = shape.width, .height = shape.height, .tools = tools}),
      mShape(shape),
      mPictures(std::move(pictures)) {
    readAllSpotPages();
    engine::start(skipsMainStory, skipMainStory());
}

void Tour::play(const std::string& feature, const Shape& shape, const std::string& folder,
                const std::string& pictures, const std::function<void(Tour&)>& prepare) {
    // An unknown feature throws here, before anything is deleted.
    Walk walk = all().at(feature);
    // The album is shared by all shapes, while each shape has its own city, such as "shop.20x9".
    std::string city = folder + "/" + feature + shape.suffix, album = pictures + "/" + feature;
    fs::remove_all(city);
    fs::create_directories(album);
    removePictures(album, shape);
    SampleGame::forgetEarlierGames();

    {
        // The block ends the game before its folder is removed below.
        Tour tour(shape, city, album, toolsOfTours().at(feature));
        if (prepare) prepare(tour);
        try {
            walk(tour);
        } catch (const std::exception& error) {
            throw std::runtime_error(tour.mFlaws + error.what());
        }
        if (tour.insteadOfPictures) return;
        std::printf("%d pictures at %s are in %s\n", tour.mCount, shape.name, album.c_str());
        if (!tour.mFlaws.empty()) throw std::runtime_error(tour.mFlaws);
    }
    fs::remove_all(city);  // those of a failed one stay
}

void Tour::visit(std::initializer_list<Station> stations) {
    for (const Station& station : stations) {
        // Only the first character is read, so an empty string skips the step, but a null pointer
        // isn't allowed.
        if (*station.tap) player.tap(station.tap);
        if (*station.shows) player.waitFor(station.shows);
        if (!*station.picture) continue;
        // In a hurry, a station that spells out 0.5 counts as one that gives no time.
        if (!isInHurry || station.seconds != Station::kStop) player.play(station.seconds);
        picture(station.picture);
    }
}

void Tour::picture(const std::string& name) {
    if (insteadOfPictures) return insteadOfPictures(name);
    char number[16];
    std::snprintf(number, sizeof number, "/%02d_", ++mCount);
    try {
        player.takePicture(mPictures + number + name + mShape.suffix + ".png");
    } catch (const engine::FlawedPicture& flaws) {
        mFlaws += std::string(flaws.what()) + "\n";  // the other stations are worth seeing, too
    }
}

void Tour::passRankUp() {
    player.waitFor("ScreenLevelUp");
    for (int taps = 0; taps < 10 && player.find("ScreenLevelUp"); ++taps) {
        player.tapAt({20, 540});
        player.play(1.5);
    }
}

void Tour::enterTown(const std::string& readyMade) {
    if (!readyMade.empty()) game.server.play(readyMade);
    player.logIn();
    player.comeHome();
    if (!insteadOfPictures) return;
    player.play(3);  // the live is running by then
    insteadOfPictures("way_in");
}

}  // namespace world

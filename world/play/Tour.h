#pragma once

#include <initializer_list>
#include <map>
#include <string>

#include "play/SampleGame.h"

namespace world {

// A window that tours are played in.
struct Shape {
    const char* name;
    const char* suffix;  // of its pictures' names
    int width, height;
};
inline constexpr Shape kShapes[] = {{"16:9", "", 1920, 1080},
                                    {"20:9", ".20x9", 2400, 1080},
                                    {"4:3", ".4x3", 1440, 1080},
                                    {"1:1", ".1x1", 1080, 1080},
                                    {"9:16", ".9x16", 1080, 1920}};

// A walk through one feature, in a game that has never been started. Each has a file in `tour`:
//     void play(Tour& tour) { ... }
//     const Tour::Entry kEntry("shop", play);
class Tour {
public:
    using Walk = void (*)(Tour&);
    // Makes a tour known by its feature's name; one with tools is played in the development build.
    struct Entry {
        Entry(const std::string& feature, Walk walk, game::Boot::Install tools = nullptr);
    };
    static const std::map<std::string, Walk>& all();

    // Plays one, with the game's files below `folder`, and leaves its pictures in the feature's
    // folder below `pictures`. Throws where it can't go on, and at its end if the pilot saw flaws.
    static void play(const std::string& feature, const Shape& shape, const std::string& folder,
                     const std::string& pictures, const std::function<void(Tour&)>& prepare = {});

    // One stop: what is tapped, what shows then, and for how long it moves before the picture.
    // Each of the three may be empty.
    struct Station {
        static constexpr double kStop = 0.5;
        const char *tap, *shows, *picture;
        double seconds = kStop;
    };
    void visit(std::initializer_list<Station> stations);
    void picture(const std::string& name);  // of what shows now
    // From the first start to home, without pictures: as a new player, or as one of players.json.
    void enterTown(const std::string& readyMade = "");
    void passRankUp();  // which is about to show

    SampleGame game;
    SamplePlayer player{game};
    engine::Bag skipsMainStory;  // a tour that reads it clears this
    // For whoever measures: it is told of every station, and of the arrival in town.
    std::function<void(const std::string& station)> insteadOfPictures;
    bool isInHurry = false;  // no stops, but where a station says for how long

private:
    Tour(const Shape& shape, const std::string& folder, std::string pictures,
         game::Boot::Install tools);

    const Shape& mShape;
    std::string mPictures, mFlaws;
    int mCount = 0;  // of its pictures
};

}  // namespace world

/*
 * Chooses by the number of arguments between tours that play themselves and a game played by hand.
 * Tours run one after another for each feature at each shape. By hand, the process claims a device
 * folder, then either hosts the sample world on the fixed port or joins the one that answers
 * there. The exit code is 2 for wrong words and 1 if a tour has failed.
 */
#include "play/Play.h"

#include <algorithm>
#include <cstdio>
#include <exception>
#include <span>
#include <vector>

#include "engine/platform/SoleRun.h"
#include "engine/platform/StartFailure.h"
#include "play/Lockstep.h"
#include "play/Tour.h"
#include "server/core/PortTaken.h"

namespace world {
namespace {

int usage() {
    std::string features, shapes;
    for (const auto& [feature, walk] : Tour::all()) features += " " + feature;
    for (const Shape& shape : kShapes) shapes += std::string(" ") + shape.name;
    std::fprintf(stderr,
                 "usage: play FOLDER [PICTURES [FEATURE...] [SHAPE...|all]]\n"
                 "features (all, unless named):%s\nshapes (the first, unless named):%s\n",
                 features.c_str(), shapes.c_str());
    return 2;
}

int playTours(const std::string& folder, const std::string& pictures, std::span<char*> words) {
    std::vector<std::string> features;
    std::vector<Shape> shapes;
    for (std::string word : words) {
        // Words may come in any order. A shape's name goes before a feature's, and one unknown
        // word ends it all before a tour has begun.
        auto shape = std::ranges::find(kShapes, word, &Shape::name);
        if (word == "all") {
            shapes.assign(std::begin(kShapes), std::end(kShapes));
        } else if (shape != std::end(kShapes)) {
            shapes.push_back(*shape);
        } else if (Tour::all().contains(word)) {
            features.push_back(word);
        } else {
            return usage();
        }
    }
    if (shapes.empty()) shapes.push_back(kShapes[0]);
    if (features.empty()) {
        for (const auto& [feature, walk] : Tour::all()) features.push_back(feature);
    }

    int result = 0;
    for (const std::string& feature : features) {
        for (const Shape& shape : shapes) {
            // A failure is caught for each tour, so the others still play: three features at two
            // shapes are six tours, whatever becomes of the first.
            try {
                Tour::play(feature, shape, folder, pictures);
            } catch (const std::exception& error) {
                std::fprintf(stderr, "%s at %s: %s\n", feature.c_str(), shape.name, error.what());
                result = 1;
            }
        }
    }
    return result;
}

// As the first device that isn't playing: the folder's own, then "device2" in it, and so on.
int playByHand(const std::string& folder, game::Boot::Install tools) {
    Lockstep::takeOwnZone();
    // The claim lasts until this function returns, which is after the game has ended. It is
    // optional so that the loop can replace it: if "w" is in use it tries "w/device2", then
    // "w/device3".
    std::optional<engine::SoleRun> run(folder);
    std::string device = folder;
    for (int number = 2; run->isSecond(); ++number)
        run.emplace(device = folder + "/device" + std::to_string(number));
    std::optional<uint16_t> taken;
    // Just the folder's own device tries to host; the others go straight on to look for a world.
    if (device == folder) {
        try {
            SampleGame game(
                {.folder = folder, .port = GameServer::kPort, .isVisible = true, .tools = tools});
            return game.client.app.run();
        } catch (const PortTaken& refusal) {
            taken = refusal.port;
        }
    }

    // Reached when the folder was in use or the port was taken. If a world answers, this device
    // joins it. If none does, a taken port means another program, and otherwise the first run
    // holds the folder without answering.
    auto world = SampleDevice::findWorld("http://127.0.0.1:" + std::to_string(GameServer::kPort));
    if (!world && taken)
        return engine::tellOfFailedStart(
            engine::text("ほかのプログラムがポート", *taken,
                         "を使っているため、ゲームを始められません。\n"
                         "The game can't start, for another program uses port ",
                         *taken, "."));
    if (!world) return engine::SoleRun::tellOfTheFirst();
    std::printf("The sample world is running already; this is another device, in %s\n",
                device.c_str());
    // In the folder's own device this is the same client folder that hosting would have used, so
    // she keeps her data either way.
    SampleDevice guest(*world, {.folder = device + "/client", .isVisible = true, .tools = tools});
    return guest.client.app.run();
}

}  // namespace

// The try spans the whole function, so what goes wrong while a game starts or runs by hand is told
// as a failed start. With exactly two arguments the span of words is empty, which stands for all
// features.
int play(int argc, char** argv, game::Boot::Install tools) try {
    if (argc < 2) return usage();
    if (argc > 2) return playTours(argv[1], argv[2], {argv + 3, argv + argc});
    return playByHand(argv[1], tools);
} catch (const std::exception& error) {
    return engine::tellOfFailedStart(error);
}

}  // namespace world

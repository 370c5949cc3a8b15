// The kinds of gacha, their odds, and a draw of one and of ten.
#include "play/Tour.h"
#include "shop/gacha/GachaCategoryListScript.h"

namespace world {
namespace {

using namespace game;

// Pictures the odds and the kinds of gacha, then draws once and ten times. The server is told the
// outcome right before each draw, and the seed is set before any of them, so that a run can be
// repeated.
void play(Tour& tour) {
    tour.enterTown("drawer");
    tour.game.server.seed(3);
    // Moves the list by index instead of by a tap, and finds it anew for each call.
    auto choose = [&](int index) {
        auto& list = *tour.player.find("mListScriptGachaCategory")->get<GachaCategoryListScript>();
        list.UpdateList(index);
        list.ChangeIndex(index, false);
    };
    tour.visit({
        {"Btn_Gacha", "mButtonGacha_x10", "girl", 2},
        {"mButtonGachaDetail", "DialogCommonWebview/imageFrame", "odds", 1},
        {"DialogCommonWebview/buttonClose", "", ""},
    });
    // The first pair is spelled out to give the list its element type; the bare braces after it
    // could not.
    for (auto [index, name] :
         {std::pair(1, "buildings"), {2, "friends"}, {3, "steps"}, {4, "ends_soon"}, {5, "fans"}}) {
        choose(index);
        tour.visit({{"", "", name, 1.5}});
    }
    choose(0);
    tour.game.server.order("gacha", 40102);
    tour.visit({
        {"mButtonGacha_x1", "mButtonPerformanceSkip", "one_capsule", 4.2},
        {"", "mButtonPerformanceTap", "one_result", 0.7},
        {"mButtonPerformanceTap", "", "", 1},
    });
    tour.game.server.order("gacha", 11009);
    // Stations without a button let the show run on: "capsules_glow" comes 1.7 seconds after
    // "capsules_fly".
    tour.visit({
        {"mButtonGacha_x10", "DialogMultipurpose", "question"},
        {"DialogMultipurpose/button_Type4_Yes", "mButtonPerformanceSkip", "machine", 1.3},
        {"", "", "capsules_fly", 1.4},
        {"", "", "capsules_glow", 1.7},
        {"", "", "capsules_open", 1.5},
        {"", "mButtonPerformanceTap", "results", 0.7},
        {"mButtonPerformanceTap", "DialogItemGet", "bonus", 1},
    });
}

const Tour::Entry kEntry("gacha", play);

}  // namespace
}  // namespace world

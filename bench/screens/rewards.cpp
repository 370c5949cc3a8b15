// On a large account, over home: scrolling through 500 presents, and opening the result of many
// hours with 200 buildings.
#include "engine/core/Log.h"
#include "FrameCost.h"
#include "meta/rewards/PresentLists.h"
#include "play/Tour.h"
#include "pool/PoolFixture.h"
#include "shell/screens/ScreenName.h"

using namespace game;

namespace {

// Joins the texts that write() returns for 0 to count - 1 into a JSON array. A count of 0 gives
// "[]". write() has to return a std::string, as the comma in front is a plain literal.
template <class Write>
std::string listOf(int count, Write write) {
    std::string items;
    for (int i = 0; i < count; ++i) items += (i ? "," : "") + write(i);
    return "[" + items + "]";
}

// Eighteen kinds in three grades.
int building(int number) {
    // Number 40 gives 20101 + 4 * 100 + 2 = 20503. The ids repeat after 54 numbers.
    return 20101 + number % 18 * 100 + number / 18 % 3;
}

void scrollPresents(world::Tour& tour) {
    // Set before the visit below, which opens the list that asks for this reply.
    tour.game.server.rewrite("presentbox/list", [](const auto&, std::string) {
        auto presents = listOf(500, [](int i) {
            return text(R"({"present_id":")", i, R"(","limit_recieve_timestamp":)",
                        2000000000 + i * 60, R"(,"message":"ミッションの報酬です。",)",
                        R"("itemrec":{"num":1,"item_id":)", building(i), "}}");
        });
        return text(R"({"presentboxs":{"present_lists":)", presents, "}}");
    });
    tour.visit({{"ScreenCityHome/Btn_Present", "uketoriButton", ""}});
    auto& list = tour.player.find("listscriptUketori")->get<PresentListScript>()->Controller();
    // At a quarter per frame, 33 seconds reach about 495, close to the end of the 500 presents.
    measure("scrolling 500 presents", tour.game.client.app, 33,
            [&](int frame) { list.UpdatePosition(static_cast<float>(frame) / 4); });
    // Closes the presents, so that the next measurement starts over home again.
    tour.player.tap("ScreenPresent/buttonOKButton");
}

void openIdleResult(world::Tour& tour) {
    auto items = listOf(200, [](int i) {
        // is_change_coin is 1 for every fifth item, those whose i % 5 is 4, which makes 40 of the
        // 200.
        return text(R"({"num":1,"item_id":")", building(i), R"(","is_change_coin":)", i % 5 / 4,
                    "}");
    });
    // Goes into the pool directly, without a request to the server.
    PoolFixture::reply(DataPoolManager::GetInstance(),
                       text(R"({"battle":{"pass":{"log":{"item_count":)", items, "}}}}"));
    for (const char* what : {"opening 200 buildings", "opening them again"}) {
        measure(what, tour.game.client.app, 2, [](int frame) {
            // Opened inside the first measured frame, so that the cost of building the dialog is
            // counted. The tap below closes it, and the second round shows what opening costs once
            // it has been open before.
            if (frame == 0) ScreenManager::Instance().AddDialog(ScreenName::LeftedResult);
        });
        tour.player.tap("DialogLeftedResult/Button_OK");
    }
}

void run(world::Tour& tour) {
    tour.game.server.makeAccountsLarge();
    tour.enterTown("before_boss");
    tour.player.play(5);  // the live has been loaded by then
    scrollPresents(tour);
    openIdleResult(tour);
}

const world::Tour::Entry kEntry("bench_rewards", run);

}  // namespace

// The log list over the title: it scrolls through 10,000 tickets while one more arrives each frame.
#include <filesystem>

#include "devtools/DevelopmentTools.h"
#include "devtools/reporter/QY_LogTableView.h"
#include "FrameCost.h"
#include "play/SampleGame.h"

using namespace game;

int main() {
    std::string folder = App::besideProgram("bench_tickets");
    // Whatever an earlier run left would change the start, so the folder is emptied first.
    std::filesystem::remove_all(folder);
    world::SampleGame sample({.folder = folder, .tools = installTools});
    world::SamplePlayer player(sample);
    LogListener quiet([](LogLevel, const std::string&) {});
    player.waitFor("DialogWayToStartChoice");

    constexpr int kTickets = 10'000, kSeconds = 20;
    int lines = 0;
    auto write = [&] { logWarning("ログの", ++lines, "行目です: a line as long as most are"); };
    while (lines < kTickets) write();
    auto& list = *player.find("mTickets")->get<QY::QY_LogTableView>();
    // Opened only now, so that the list meets all 10,000 lines at once.
    list.OpenView2();
    player.play(0.1);
    measure("scrolling the log list", sample.client.app, kSeconds, [&](int frame) {
        write();
        // Moves evenly from 1 towards 0 over 20 * 60 = 1200 frames: frame 300 stands at 0.75.
        list.object().get<ScrollView>()->setPosition({0, 1 - frame / (kSeconds * 60.f)});
    });
}

// Has the random player play many seeds, each in a process of its own, and tells what she found.
#include <malloc.h>
#include <sys/mman.h>
#include <sys/prctl.h>
#include <sys/time.h>
#include <sys/wait.h>
#include <unistd.h>

#include <charconv>
#include <cstdio>
#include <cstring>
#include <deque>
#include <filesystem>
#include <fstream>
#include <span>
#include <sstream>
#include <thread>

#include "play/soak/RandomPlayer.h"

namespace {

namespace fs = std::filesystem;
using Clock = std::chrono::steady_clock;

constexpr const char* kUsage =
    "usage: soak FOLDER [-j PROCESSES] [-t SECONDS] [-p SECONDS OF PLAY] [SEED | FIRST-LAST]...\n"
    "Without seeds, new ones are played for that time. The trails are left in the folder.\n";

// Screens that are there, though nothing in the game opens them or the screen that would.
const std::set<std::string> kWithoutWay = {
    "DialogConfirmingCampaign", "DialogGachaDetail", "DialogIkuseiItemChangeConsumeNumber",
    "DialogIkuseiVessamorKirikae", "DialogImportantSubjects", "DialogMissionCampaign",
    "DialogNotice", "DialogVessamorActivityRatioRanking", "ScreenADVViewerMain",
    "ScreenBattleResult", "ScreenFadeInOnly", "ScreenFadeOutOnly", "ScreenHome", "ScreenIkusei",
    // The world live
    "DialogGvgGroupRecord", "DialogGvgLiveReward", "DialogGvgPointDetail", "DialogGvgRanking",
    "ScreenGvgMap", "ScreenGvgPerformancePhaseBegin", "ScreenGvgPerformancePhaseFinished",
    "ScreenGvgPerformanceResult", "ScreenGvgTop"};

struct Plan {
    struct Range {
        uint64_t first, last;
    };
    std::string folder;
    uint32_t processes = std::max(1u, std::thread::hardware_concurrency());
    uint32_t seconds = 0;  // 0: until the seeds are through
    uint32_t play = 300;   // seconds of the game, for each seed
    std::deque<Range> seeds;

    std::string place(uint32_t seed) const { return folder + "/" + std::to_string(seed); }
    std::string trail(uint32_t seed) const { return place(seed) + ".txt"; }
    uint32_t takeSeed() {
        auto seed = static_cast<uint32_t>(seeds.front().first++);
        if (seeds.front().first > seeds.front().last) seeds.pop_front();
        return seed;
    }
};

uint32_t numberOf(std::string_view digits) {
    uint32_t number = 0;
    auto [end, error] = std::from_chars(digits.begin(), digits.end(), number);
    if (error != std::errc() || end != digits.end()) throw std::invalid_argument(kUsage);
    return number;
}

Plan readPlan(std::span<char*> words) {
    if (words.empty()) throw std::invalid_argument(kUsage);
    Plan plan;
    plan.folder = words[0];
    const std::map<std::string_view, uint32_t*> options = {
        {"-j", &plan.processes}, {"-t", &plan.seconds}, {"-p", &plan.play}};
    for (size_t i = 1; i < words.size(); ++i) {
        std::string_view word = words[i];
        if (options.contains(word) && i + 1 < words.size()) {
            *options.at(word) = numberOf(words[++i]);
            continue;
        }
        size_t dash = word.find('-');
        uint32_t first = numberOf(word.substr(0, dash));
        plan.seeds.push_back({first, dash == word.npos ? first : numberOf(word.substr(dash + 1))});
        if (plan.seeds.back().last < first) throw std::invalid_argument(kUsage);
    }
    if (plan.processes == 0) throw std::invalid_argument(kUsage);
    if (plan.seeds.empty()) {
        plan.seeds.push_back({std::random_device()() % 1'000'000'000, UINT32_MAX});
        if (plan.seconds == 0) plan.seconds = 180;
    }
    return plan;
}

// A deed that takes a minute of the processor, or ten of waiting, has frozen the game.
void windUpWatchdog() {
    itimerval working{{}, {60, 0}};
    setitimer(ITIMER_PROF, &working, nullptr);
    alarm(600);
}

// Memory that went back to the system would have to be fetched again page by page, which can take
// several times as long as the game.
void keepFreedMemory() {
    constexpr int kHeap = 512 << 20;
    mallopt(M_MMAP_MAX, 0);
    mallopt(M_ARENA_MAX, 1);
    mallopt(M_TOP_PAD, kHeap);
    void* end = sbrk(0);
    void* volatile beyondIt = malloc(1 << 20);
    free(beyondIt);
    madvise(end, kHeap, MADV_HUGEPAGE);
}

// In her own process. All that is said there goes into the trail, a sanitizer's report too.
int play(const Plan& plan, uint32_t seed) {
    prctl(PR_SET_PDEATHSIG, SIGKILL);  // she doesn't play on alone
    if (!std::freopen(plan.trail(seed).c_str(), "w", stdout)) return 1;
    dup2(STDOUT_FILENO, STDERR_FILENO);
    fs::remove_all(plan.place(seed));
    keepFreedMemory();
    setenv("SDL_AUDIODRIVER", "none", 1);  // even a dummy wakes up fifty times a second
    world::RandomPlayer player(seed, plan.place(seed), [](const std::string& line) {
        std::puts(line.c_str());
        std::fflush(stdout);
        windUpWatchdog();
    });
    try {
        player.play(plan.play);
        return 0;
    } catch (const std::exception& finding) {
        std::printf("FOUND %s\n", finding.what());
    }
    try {
        player.pilot().takePicture(plan.place(seed) + "/end.png");
    } catch (const engine::FlawedPicture&) {  // in mid-move, much looks like a flaw
    }
    return 1;
}

void report(const Plan& plan, uint32_t seed, int status) {
    constexpr size_t kLines = 20;
    std::deque<std::string> last;
    std::ifstream trail(plan.trail(seed));
    bool isFound = false;
    for (std::string line; std::getline(trail, line);) {
        if (isFound && !line.starts_with("  ")) break;
        last.push_back(line);
        if (last.size() > kLines) last.pop_front();
        isFound |= line.starts_with("FOUND ");
        // Of a sanitizer's report, the head and the first calls say most.
        if (line.starts_with("    #5 ")) break;
    }
    std::printf("\nSeed %u fails. Her trail is %s, and ends:\n", seed, plan.trail(seed).c_str());
    for (const std::string& line : last) std::printf("  %s\n", line.c_str());
    if (!WIFSIGNALED(status)) return;
    int signal = WTERMSIG(status);
    bool isFrozen = signal == SIGPROF || signal == SIGALRM;
    std::printf("  FOUND %s: %s\n", isFrozen ? "a frozen game" : "a crash", strsignal(signal));
}

// Which screens there are and in how many seeds each has shown, by the trails.
class Reach {
public:
    void read(const std::string& file) {
        std::ifstream trail(file);
        for (std::string line; std::getline(trail, line);) {
            if (line.starts_with(world::RandomPlayer::kSees)) {
                ++mSeeds[line.substr(line.rfind(' ') + 1)];
            } else if (line.starts_with(world::RandomPlayer::kScreens)) {
                std::istringstream ids(line.substr(world::RandomPlayer::kScreens.size()));
                for (std::string id; ids >> id;) mSeeds.try_emplace(id);
            }
        }
    }
    void print() const {
        std::string reached, never, apart;
        for (const auto& [id, seeds] : mSeeds) {
            if (seeds > 0) reached += engine::text(" ", id, ":", seeds);
            if (seeds == 0) (kWithoutWay.contains(id) ? apart : never) += " " + id;
        }
        std::printf("\nScreens reached, and in how many seeds:%s\n", reached.c_str());
        std::printf("\nNever reached, for the game has no way to them:%s\n", apart.c_str());
        std::printf("\nNever reached, though it has:%s\n", never.empty() ? " none" : never.c_str());
    }

private:
    std::map<std::string, int> mSeeds;
};

}  // namespace

int main(int argc, char** argv) try {
    Plan plan = readPlan({argv + 1, argv + argc});
    fs::create_directories(plan.folder);
    auto end =
        plan.seconds ? Clock::now() + std::chrono::seconds(plan.seconds) : Clock::time_point::max();
    std::map<pid_t, uint32_t> playing;
    std::string failed;
    Reach reach;
    int played = 0;
    for (;; ++played) {
        while (playing.size() < plan.processes && !plan.seeds.empty() && Clock::now() < end) {
            uint32_t seed = plan.takeSeed();
            std::fflush(stdout);
            pid_t child = fork();
            if (child == 0) return play(plan, seed);
            if (child < 0) throw std::runtime_error("there is no process to be had\n");
            playing[child] = seed;
        }
        int status = 0;
        auto ended = playing.extract(wait(&status));
        if (!ended) break;
        reach.read(plan.trail(ended.mapped()));
        if (status == 0) {
            fs::remove_all(plan.place(ended.mapped()));
        } else {
            report(plan, ended.mapped(), status);
            failed += " " + std::to_string(ended.mapped());
        }
    }
    reach.print();
    std::printf("\nSeeds played: %d. %s%s\n", played,
                failed.empty() ? "Nothing was found." : "These fail:", failed.c_str());
    return failed.empty() ? 0 : 1;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s", error.what());
    return 2;
}

// What it costs a practised player that a press may come too soon (see engine/ui/QuickTaps.h):
// `bench_hands [TOUR...]` plays the tours with quick hands. README.md says what the columns mean.
#include <atomic>
#include <cstdio>
#include <random>

#include "engine/core/Log.h"
#include "engine/io/TemporaryFolder.h"
#include "play/Tour.h"

using namespace engine;
using world::Tour;

namespace {

// Each tour is played with the seeds 1 to 3, and the table shows the sum of these rounds.
constexpr uint32_t kRounds = 3;

// How the calls begin that spend, sell or combine.
constexpr const char* kCostly[] = {
    "agent/awakening", "agent/bind_pieces",   "agent/eatexp",    "battle/add_bossbattle",
    "depot/item",      "equip/combine_parts", "gacha/lot_gacha", "jewel/mix",
    "molding/molding", "pvp/pvp_point",       "shop/",           "unionadm/create"};

// What one or several rounds came to. A tap counts once however often it is repeated, while lost
// counts each press that came too soon.
struct Cost {
    int taps = 0, lost = 0, lostOnYes = 0;
    double seconds = 0;
    std::map<std::string, int> lostBefore = {};  // by what she wanted to tap

    void add(const Cost& other) {
        taps += other.taps;
        lost += other.lost;
        lostOnYes += other.lostOnYes;
        seconds += other.seconds;
        // A name that is new to this map starts at 0.
        for (const auto& [name, times] : other.lostBefore) lostBefore[name] += times;
    }
};

// She knows what comes next, taps it 0.15 to 0.4 s after it has come to rest, and again where that
// did nothing.
class QuickHands {
public:
    // From here on the tour's taps come to this object. The handlers keep its address, so it
    // mustn't be moved; play() therefore builds it in place.
    QuickHands(Tour& tour, uint32_t seed) : mPlayer(tour.player), mLuck(seed) {
        mPlayer.insteadOfTap = [this](const std::string& name) { tap(name); };
        Touches& touches = Ui::get().touches;
        // Runs while tapAt presses, so tapOnce finds the answer for its own press right
        // afterwards.
        touches.pressed.on(mBag, [&](Vec2 pixel) { mIsLost = touches.isTooSoon(pixel); });
        tour.game.server.watch([this](const world::GameServer::Event& event) {
            bool isCostly = std::ranges::any_of(
                kCostly, [&](const char* method) { return event.method.starts_with(method); });
            // The exchange hands the lost presses over only once: after two of them the first
            // costly call that moves goods adds 2, and a second call from the same tap adds 0.
            if (isCostly && event.movesGoods) mLostOnYes += mLostBefore.exchange(0);
        });
    }

    Cost cost() const {
        Cost cost = mCost;
        // Counted apart from mCost because the server's thread writes it, and put together with
        // the rest only here.
        cost.lostOnYes = mLostOnYes;
        return cost;
    }

private:
    void tap(const std::string& name) {
        ++mCost.taps;
        // Presses lost before an earlier tap mustn't be charged to what this one sets off.
        mLostBefore = 0;
        while (!tapOnce(name)) continue;
        // The engine's clock at the latest tap, not a sum, so at the end it tells how long the
        // round took up to its last tap.
        mCost.seconds = Engine::get().unscaledTime();
    }

    // Whether it counted.
    bool tapOnce(const std::string& name) {
        std::optional<Vec2> place;
        mPlayer.waitFor(name + " to come to rest", [&] {
            auto now = mPlayer.freePlace(name);
            // At rest means found at the same place in two looks running. The exchange keeps the
            // new place and compares the former one; two looks that find nothing are equal as
            // well, hence the last condition.
            return std::exchange(place, now) == now && now;
        });
        mPlayer.play(mReaction(mLuck));
        // It may have moved or gone during the reaction. If it is gone, the caller starts over
        // with waiting, and no press is counted as lost.
        place = mPlayer.freePlace(name);
        if (!place) return false;
        mPlayer.tapAt(*place);
        if (!mIsLost) return true;
        ++mCost.lost;
        ++mCost.lostBefore[name];
        ++mLostBefore;
        return false;
    }

    world::SamplePlayer& mPlayer;
    std::mt19937 mLuck;
    std::uniform_real_distribution<> mReaction{0.15, 0.4};
    bool mIsLost = false;  // the last press
    Cost mCost;
    std::atomic<int> mLostBefore = 0, mLostOnYes = 0;  // the server's thread looks, too
    Bag mBag;
};

Cost play(const std::string& feature, uint32_t seed) {
    TemporaryFolder folder;
    std::optional<QuickHands> hands;
    // The hands are declared outside the callback, so that their counts can still be read when the
    // tour is over.
    Tour::play(feature, world::kShapes[0], folder.path(), folder / "none", [&](Tour& tour) {
        hands.emplace(tour, seed);
        tour.isInHurry = true;
        tour.insteadOfPictures = [](const std::string&) {};
    });
    return hands->cost();
}

void print(const std::string& name, const Cost& cost) {
    std::printf("%-20s %6d %6d %8d %8.0f\n", name.c_str(), cost.taps, cost.lost, cost.lostOnYes,
                cost.seconds);
}

}  // namespace

int main(int argc, char** argv) {
    std::setvbuf(stdout, nullptr, _IOLBF, 0);  // each tour takes a while
    LogListener troubles([](LogLevel level, const std::string& line) {
        if (level != LogLevel::Info) std::fprintf(stderr, "%s\n", line.c_str());
    });
    std::vector<std::string> features(argv + 1, argv + argc);
    if (features.empty())
        features = {"warehouse", "guild_joining", "guild_leading", "teams", "startup"};
    std::printf("%-20s %6s %6s %8s %8s\n", "tour", "taps", "lost", "on a yes", "seconds");
    Cost all;
    bool hasFailed = false;
    for (const std::string& feature : features) {
        Cost cost;
        try {
            // A round that throws ends this tour's rounds, but the rounds before it stay in the
            // sum and are printed. The other tours still run, and the program returns 1.
            for (uint32_t seed = 1; seed <= kRounds; ++seed) cost.add(play(feature, seed));
        } catch (const std::exception& error) {
            std::fprintf(stderr, "%s: %s\n", feature.c_str(), error.what());
            hasFailed = true;
        }
        print(feature, cost);
        for (const auto& [name, times] : cost.lostBefore)
            std::printf("%34d before %s\n", times, name.c_str());
        all.add(cost);
    }
    print("together", all);
    return hasFailed;
}

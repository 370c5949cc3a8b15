// What the game server sends: replies, and the master data.
#include "engine/io/Files.h"
#include "Json.h"
#include "pool/core/Neighbours.h"
#include "pool/DataPoolManager.h"
#include "records/master/MasterData.h"
#include "records/replies/BattleRecords.h"
#include "records/replies/CharacterRecords.h"
#include "records/replies/GuildRecords.h"
#include "records/replies/GvgRecords.h"
#include "records/replies/ItemRecords.h"
#include "records/replies/PlayerRecords.h"
#include "records/replies/PvpRecords.h"
#include "records/replies/QuestRecords.h"
#include "records/replies/RaidRecords.h"
#include "records/replies/RewardRecords.h"
#include "records/replies/ShopRecords.h"
#include "shell/display/FadeManager.h"
#include "shell/screens/ScreenManager.h"

using namespace game;

namespace fuzz {
namespace {

// The features above the pool, with nothing to say.
struct Neighbours final : TutorialProgress, ChatClient, StoreOffer, RunningBattle {
    bool isTutorial() const override { return false; }
    bool isTutorialNewGameStart() const override { return false; }
    bool isTutorialClaft() const override { return false; }
    bool isTutorialMission() const override { return false; }
    void UpdateSequenceID() override {}
    bool hasNewMessage() const override { return false; }
    void ChangeRoom(int, const std::string&) override {}
    void forgetPlayer() override {}
    void CheckFooterMarker() override {}
    std::string GetLatestMessageAtRoomByWSLOG(const std::string&) const override { return ""; }
    int64_t GetLatestTimeByRoomName(const std::string&) const override { return 0; }
    int64_t LoadLatestTimeAtRoom(const std::string&) const override { return 0; }
    bool IsValidProductId(const std::string&) const override { return true; }
    bool isAgainstBoss() const override { return false; }
    bool isSpecialAwaited() const override { return false; }
};

// Asks a question if it can be asked of the pool without a word, or about one thing.
template <class Question>
void ask(const DataPoolManager& pool, Question question) {
    // The forms are tried in this order, and a question that fits none of them, such as one about
    // two numbers, is passed over in silence.
    if constexpr (requires { question(pool); }) {
        question(pool);
    } else if constexpr (requires { question(pool, 1); }) {
        for (int id : {1, 10001, 29001, 40101, 60101}) question(pool, id);
    } else if constexpr (requires { question(pool, std::string()); }) {
        for (std::string id : {"1", "a1", "e1"}) question(pool, id);
    }
}

void askEverything(const DataPoolManager& pool) {
// The return type names the call itself, so a name that can't be called with the given arguments
// makes the requires in ask() false instead of stopping the build. The pool is const here, so only
// const methods can be asked.
#define ASK(name)                                                                                 \
    ask(pool, [](const auto& pool, const auto&... about) -> decltype(void(pool.name(about...))) { \
        (void)pool.name(about...);                                                                \
    });
#include "Questions.inc"
}

// Read once and kept, since play() needs it for every input.
const std::string& account() {
    static const std::string result = files::read(FUZZ_DIR "/seeds/account.json").value();
    return result;
}

// The first rows of every table.
std::shared_ptr<const data::SD_root> smallMaster() {
    // Parsed at the first call and then shared by all runs, hence const: whoever wants other
    // tables changes a copy. A sample that can't be read ends the run at once, or every later
    // input would be tried against nothing.
    static const auto master = [] {
        auto read = std::make_shared<data::SD_root>();
        require(parseJson(shortened(built("world/master.json"), 6), *read),
                "the sample can be read");
        return read;
    }();
    return master;
}

// A player logs in, gets a reply, and opens every screen.
void play(std::shared_ptr<const data::SD_root> master, const std::string& reply) {
    // Static, as it holds no state that one run could leave to the next. The connections are made
    // anew each time and belong to the bag.
    static Neighbours neighbours;
    app();  // texts are among its resources
    Engine engine;
    Bag bag;
    Connected<TutorialProgress>::connect(bag, neighbours);
    Connected<ChatClient>::connect(bag, neighbours);
    Connected<StoreOffer>::connect(bag, neighbours);
    Connected<RunningBattle>::connect(bag, neighbours);
    Object& managers = engine.root().add("managers");
    managers.add<FadeManager>().screenmask = &engine.root().add("mask").add<CanvasGroup>();
    managers.add<ScreenManager>().LockVipLevelUp = true;  // there are no pop-ups to open
    DataPoolManager pool;
    pool.setPlayerLevelUpViewWait(true);
    // The clock stands still, so an input does the same whenever it is run again.
    pool.deviceClock = [] { return std::chrono::system_clock::from_time_t(1'714'532'400); };
    pool.SetSDPool(std::move(master));
    // The account goes first, so that the reply meets a pool that is already filled, as after a
    // login. A text that can't be parsed is left out, but the questions are asked all the same.
    for (const std::string& text : {account(), reply}) {
        data::tinyresponse latest;
        if (parseJson(text, latest)) pool.SetDataPool(text, latest);
    }
    askEverything(pool);
    // Cleared while the pool still stands: locals go in reverse order, so the pool would otherwise
    // be gone before what the engine holds.
    engine.clear();
}

const Target replies{"replies", asJson,
                     [](const std::string& reply) { play(smallMaster(), reply); },
                     [] {
                         // One seed for each key of a sample body, each then wrapped as the
                         // "result" of a reply. The whole account and a reply with an error
                         // follow, as neither comes out of the sample.
                         Seeds seeds = eachKeyOf(sampleOf(records::kType<data::responsebody>));
                         for (std::string& seed : seeds) seed = R"({"result":)" + seed + "}";
                         seeds.push_back(account());
                         seeds.push_back(R"({"id":1,"error":{"code":3,"message":"no","opt":{}}})");
                         return seeds;
                     }};

// The input stands in place of the sample's tables of the same names.
const Target master{"master", asJson,
                    [](const std::string& tables) {
                        // The tables are laid over a copy, because smallMaster() is shared and a
                        // change to it would leak into every later input.
                        auto read = std::make_shared<data::SD_root>(*smallMaster());
                        // Only tables that could be laid over are played. The reply is an empty
                        // object, so what the pool holds of the player comes from the account
                        // alone.
                        if (overlayJson(tables, *read)) play(std::move(read), "{}");
                    },
                    [] { return eachKeyOf(shortened(built("world/master.json"), 2)); }};

}  // namespace
}  // namespace fuzz

// A screen that stays open while replies change what it shows looks like the same one opened anew:
// each screen crossed with each kind of news.
#include "battle/LiveWorld.h"
#include "characters/camp/Camp.h"
#include "characters/detail/ArgumentDialogVessamorDetailParam.h"
#include "common/dialogs/ArgumentScreenChargeParam.h"
#include "play/Looks.h"
#include "records/replies/RaidRecords.h"
#include "server/battles/Allowance.h"
#include "server/battles/Journey.h"
#include "server/battles/Raids.h"
#include "server/battles/Reports.h"
#include "server/core/Player.h"
#include "server/Methods.h"
#include "server/social/Society.h"
#include "server/town/Presents.h"

using namespace game;

namespace {

// --- what a reply may tell ---

struct News {
    const char* name;
    // Runs on the server while it answers a call, and so changes the player there; the client
    // learns of it from replies alone.
    std::function<void(world::Call&)> come;  // null: only time has passed
    std::chrono::hours later{0};             // a new day leads home to the title
};

// The items are captured by value, since the table calls this once for each place, long after the
// list given here is gone.
std::function<void(world::Call&)> gifts(std::vector<std::pair<int, int>> items) {
    return [=](world::Call& call) {
        for (auto [item, number] : items) call.player.give(item, number, call.now);
    };
}

constexpr std::chrono::hours kRaidsEnd{3};

// The order counts. A place goes through all rows in one world, so each adds to those before: "a
// promotion" needs the seat that "a guild" gave her, and "poverty" takes what the gifts brought.
// Rows in which only time passes stand last, because the test may stop at the first of them.
const News kNews[] = {
    {"a new rank", [](world::Call& call) { call.player.editPc()["level"] = 60; }},
    {"gold and prisms", gifts({{99900, 12345}, {99999, 5000}})},
    {"tickets", gifts({{40301, 11}, {40501, 7}, {40601, 3}, {40701, 13}, {40801, 2}, {40901, 5}})},
    {"hearts", gifts({{11001, 150}, {11002, 150}, {11004, 60}})},
    {"a girl", gifts({{10007, 1}})},
    {"food, parts and jewels",
     gifts({{40401, 9}, {40104, 5}, {30304, 40}, {31504, 40}, {70201, 5}, {70502, 3}})},
    {"buildings", gifts({{20308, 1}, {20808, 1}, {21708, 2}})},
    {"a boss reached",
     [](world::Call& call) {
         world::Journey journey(call.player, call.master);
         journey.addWins(journey.here(), 1000);
     }},
    {"a boss beaten",
     [](world::Call& call) {
         world::Journey journey(call.player, call.master);
         journey.addBossWin(journey.here());
     }},
    {"a VIP level",
     [](world::Call& call) {
         // Counted from the level she has, as the players of the places may differ in it; a fixed
         // number could be no change for one of them.
         call.player.editPc()["vip_level"] = call.player.pc().at("vip_level").to_number<int>() + 5;
     }},
    {"presents",
     [](world::Call& call) {
         addPresent(call.player, call.master, {.cause = 8, .item = 99999, .sent = call.now});
     }},
    {"a raid", [](world::Call& call) { findRaid(call, 201); }},
    {"a VS live",
     [](world::Call& call) {
         auto& record = call.player.edit("pvps", "1");
         record["pvp_point"] = 4000;
         record["win_count"] = 99;
         world::Allowance(call.player, call.master, call.now).leaveFreeVersusLives(0);
     }},
    {"a rejection", [](world::Call& call) { call.society->withdraw(call.player.uid()); }},
    {"an expulsion", [](world::Call& call) { call.society->remove(call.player.uid()); }},
    {"a guild",
     [](world::Call& call) {
         call.society->seat("3002", call.player.uid(), world::Guild::Member);
     }},
    {"a promotion",
     [](world::Call& call) {
         world::Guild& guild = call.society->edit("3002");
         // Relies on her having a seat in this guild already; without one, find gives the end of
         // the list, which must not be dereferenced.
         std::ranges::find(guild.members, call.player.uid(), &world::Guild::Seat::uid)->role =
             world::Guild::SubLeader;
         // Somebody has to ask for admission, so that there is a request to show to her in her new
         // role. It is the first of the neighbours, so there must be one.
         guild.requests.push_back(call.society->neighbours().begin()->first);
     }},
    {"poverty",
     [](world::Call& call) {
         // Takes exactly what she has of each, so the count ends at zero whatever earlier rows
         // gave her.
         for (int item : {99900, 99999, 40301, 40501, 40701, 40801, 40901})
             call.player.take(item, static_cast<int>(call.player.count(item)));
     }},
    {"the end of a raid", nullptr, kRaidsEnd},
    {"another day", nullptr, std::chrono::hours(14)},
};

// --- where she may be meanwhile ---

const std::function<std::any()> kNothing = [] { return std::any(); };

// One row: who she is, which screen she opens, with what argument, and what she taps there. It is
// opened again after each piece of news, so nothing in it may be used up.
struct Place {
    const char *name, *screen, *player = "growing";
    // Makes the argument at each opening instead of holding it: the table is built before any
    // world exists, and something like the girl's parameters is better asked for when there is
    // one.
    std::function<std::any()> argument = kNothing;
    std::vector<const char*> taps = {};  // that lead to what she looks at

    // Compares the text of the names, not their addresses, as equal names needn't be the same
    // pointer.
    bool isOneOf(std::initializer_list<std::string_view> screens) const {
        return std::ranges::count(screens, screen) > 0;
    }
};

template <class T>
std::function<std::any()> with(T argument) {
    return [=] { return std::any(argument); };
}

// A place with taps starts on the same screen as its neighbour and differs by the tab or page they
// lead to; "Packs" turns the page nine times.
const Place kPlaces[] = {
    {"Home", ScreenName::CityHome},
    {"Menu", ScreenName::Etc},
    {"Profile", ScreenName::PlayerInfo},
    {"Camp", ScreenName::Jinei},
    {"CampsBuildings", ScreenName::Jinei, "growing", with(MODE_SISETU)},
    {"CampsJewels", ScreenName::Jinei, "growing", with(MODE_JEWEL)},
    {"Training", ScreenName::Lesson},
    {"Girl", ScreenName::DialogVessamorDetail, "growing",
     [] { return std::any(ArgumentDialogVessamorDetailParam::of(10002)); }},
    {"Buildings", ScreenName::Souko, "crafter"},
    {"Parts", ScreenName::Souko, "crafter", kNothing, {"Btn_SetParts"}},
    {"Jewels", ScreenName::Souko, "crafter", kNothing, {"Btn_Jewel"}},
    {"Items", ScreenName::Souko, "crafter", kNothing, {"Btn_Item"}},
    {"Gacha", ScreenName::Gacha, "drawer"},
    {"PrismShop", ScreenName::Shop, "customer", with(SHOP_CATEGORY::CHARGE)},
    {"Bazaar", ScreenName::Shop, "customer", with(SHOP_CATEGORY::ONE_ITEM)},
    {"ThirtyDays", ScreenName::Shop, "customer", with(SHOP_CATEGORY::THIRTYDAYS)},
    {"Investment", ScreenName::Shop, "customer", with(SHOP_CATEGORY::TOUSHI)},
    {"JewelShop", ScreenName::Shop, "shopper", with(SHOP_CATEGORY::JEWEL)},
    {"Exchange", ScreenName::Shop, "shopper", with(SHOP_CATEGORY::MATERIAL)},
    {"Prisms", ScreenName::Charge, "customer"},
    {"Packs", ScreenName::Charge, "customer", kNothing, std::vector<const char*>(9, "mButtonNext")},
    {"Sale", ScreenName::ChargeSale, "customer",
     with(ArgumentScreenChargeParam{ShopQueries::SaleMode::Sale, {}})},
    {"Missions", ScreenName::Mission},
    {"MainMissions", ScreenName::Mission, "growing", kNothing, {"mButtonMainMission"}},
    {"Presents", ScreenName::Present, "gifts"},
    {"Messages", ScreenName::Present, "gifts", kNothing, {"button_Tab_Message"}},
    {"Guild", ScreenName::Guild, "guild"},
    {"Guilds", ScreenName::Guild, "applicant"},
    {"Chat", ScreenName::Chat, "chatty"},
    {"Stages", ScreenName::BattleStageSelect, "before_boss", with(int32_t{3})},
    {"Areas", ScreenName::BattleAreaSelect, "before_boss"},
    {"Stories", ScreenName::StorySelect},
    {"Memories", ScreenName::StorySelect, "growing", kNothing, {"btn_VessamorMemory"}},
    {"Versus", ScreenName::PvpTop, "contender"},
    {"Rivals", ScreenName::PvpTop, "contender", kNothing, {"btn_Tab_Self20"}},
    {"Prizes", ScreenName::PvpShop, "contender"},
    {"Raids", ScreenName::RaidBattleTop},
    {"Festival", ScreenName::Festival},
};

void PrintTo(const Place& place, std::ostream* out) {
    *out << place.name;
}

struct Following : LiveWorld, testing::WithParamInterface<Place> {
    static constexpr const char* kElsewhere = "Elsewhere";
    static constexpr double kFrame = 0.1, kLongFrame = 0.6;

    // An empty screen is added as a place to wait, so that opening the tested one is always a real
    // change of screens. The live is stopped once she is in town; otherwise its progress would
    // change what shows without any news.
    Following() : LiveWorld(960, 540) {
        pilot.frameTime = kFrame;
        addScreen<ScreenBase>(kElsewhere, "<Screen/>");
        if (place.isOneOf({ScreenName::Festival})) lockstep.skip(std::chrono::days(3));  // no raids
        become(place.player);
        enterTown();
        battle.Stop();
        mTime = lockstep.now() + std::chrono::seconds(20);
        screens.ChangeScreen(kElsewhere);
        waitFor(kElsewhere);
    }

    // Always at the same time, well within a minute, so that what counts minutes says the same.
    void open() {
        // Sets the clock to the same moment for each opening. If it has run twelve seconds past
        // mTime, the difference is negative and it goes back by twelve.
        lockstep.skip(round<std::chrono::seconds>(mTime - lockstep.now()));
        mLiesOver ? screens.AddDialog(place.screen, place.argument())
                  : screens.ChangeScreen(place.screen, place.argument());
        pilot.play(0.5);
        waitFor(place.screen);
        for (const char* button : place.taps) pilot.tap(button);
        pilot.play(0.5);
    }
    // Undoes open() by the same choice: a dialog is removed from above the empty screen, any other
    // screen is changed for it.
    void leave() {
        // Must come before the screen goes, while its images can still be found.
        for (const Image* image : shownScreen().findAll<Image>()) mPictures.insert(image->sprite);
        mLiesOver ? screens.RemoveScreen(place.screen) : screens.ChangeScreen(kElsewhere);
        pilot.play(0.3);
        waitFor(kElsewhere);
        screens.DestroyScreen(place.screen);  // some are kept, and would come back as they were
        pilot.play(kFrame);
    }

    // By a reply that no badge follows.
    void tell(const News& news) {
        // Moved before the call is made, so that the reply is already given at the later time.
        server->shiftClock(news.later);
        server->addToNext([&](world::Call& call) {
            // Calling an empty function would throw; for such a row the moved clock is all the
            // news there is.
            if (news.come) news.come(call);
            call.result.erase("battle");
            // Written after the news has been applied, so that the stage list in this very reply
            // already tells of it, for instance of a boss reached.
            world::Reports::addStageList(call);
        });
        Reply reply = result(NetworkManager::callGetStageListNoMask());
        if (reply->marshaling) pool.addFoundRaid(*reply->marshaling);  // as after a live
        pilot.play(2);  // what she looks at may be fetched anew
    }

    // What shows, and wouldn't if it were opened anew; and the other way round.
    std::vector<std::string> staleLines() {
        world::Looks present, anew;
        // Three looks, 0.6 seconds apart, so that what blinks or takes turns is noted in more than
        // one state.
        for (int i = 0; i < 3; ++i) look(present);
        leave();
        open();
        for (int i = 0; i < 3; ++i) look(anew);
        // What comes and goes by itself does so here, too.
        for (int i = 0; i < 100 && !differences(present, anew).empty(); ++i) look(anew);
        return differences(present, anew);
    }

    // Has to stand before mLiesOver, which reads it: members are initialised in the order of their
    // declaration.
    const Place& place = GetParam();

private:
    Object& shownScreen() const { return screens.GetScreenBase(place.screen)->object(); }
    void look(world::Looks& looks) {
        looks.note(shownScreen());
        // Playing 0.6 seconds in frames of 0.6 takes a single frame instead of six. The usual
        // length is set again at once, as taps and changes of screens are played with it.
        pilot.frameTime = kLongFrame;
        pilot.play(kLongFrame);
        pilot.frameTime = kFrame;
    }

    // Decides for open() and leave() alike whether the place is laid over the empty screen or
    // takes its turn.
    const bool mLiesOver =
        std::string_view(place.screen).starts_with("Dialog") ||
        place.isOneOf({ScreenName::Charge, ScreenName::ChargeSale, ScreenName::Present});
    world::Lockstep::Time mTime;
    std::set<SpritePtr> mPictures;  // to decode them once
    // Held as long as the test, to close the report on her time away whenever the moved clock
    // brings it up; it would lie over the place.
    std::shared_ptr<Tie> mTimeAway = start(bag, dismiss(ScreenName::LeftedResult));
};

TEST_P(Following, LooksAsWhenOpenedAnew) {
    open();
    for (const News& news : kNews) {
        // Leaves the loop instead of skipping the row, which loses nothing, as only rows of
        // passing time follow.
        if (!news.come && place.isOneOf({ScreenName::CityHome, ScreenName::Festival})) break;
        tell(news);
        // Doesn't end the test, so one run lists every stale line of this place under the news
        // that caused it.
        for (const std::string& line : staleLines())
            ADD_FAILURE() << place.name << ", " << news.name << ": " << line;
    }
}
INSTANTIATE_TEST_SUITE_P(Screens, Following, testing::ValuesIn(kPlaces),
                         [](const auto& place) { return place.param.name; });

}  // namespace

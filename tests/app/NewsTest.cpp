// What has come while she was busy with something else is told once, and rightly, where she can see
// it: each kind of news crossed with whatever may lie over it.
#include "battle/LiveWorld.h"
#include "meta/rewards/ArgumentDialogItemGet.h"
#include "pool/battles/BossResult.h"
#include "pool/battles/VersusResult.h"
#include "pool/PoolFixture.h"
#include "records/replies/RaidRecords.h"
#include "server/hosts/StoreKey.h"
#include "shop/purchase/Buying.h"
#include "shop/purchase/PurchaseManager.h"
#include "startup/home/ScreenCityHome.h"
#include "story/scenario/StoryPlayParams.h"
#include "story/scenario/WriteScenario.h"

using namespace game;
using testing::ElementsAre;

namespace {

// The world in which all rows are played. Rows and covers get it by reference, so a cover's
// `begin` and `end` and the news between them meet the same screens, store and server.
struct Mayor : LiveWorld {
    Mayor() : LiveWorld(960, 540) {
        pilot.frameTime = 0.05;
        // The story that the cover "AStory" plays; it has to be written before anybody opens it.
        writeScenario(folder, "short", "「むかしむかし」");
        // She has been to a shop, which is gone.
        store.sign = world::StoreKey(players.path());
        PurchaseManager::Instance().Initialize({nullptr, [] {}});
        become("customer");  // of a high rank, and a VIP
        enterTown();
        // Let go only when she is in town, because from here on rank-ups are among the news to be
        // told.
        noRankUps = nullptr;
    }
    DesktopStore& store = ShellFixture::game.services.store;
    // Wraps fields into a reply about her: "level": 5 becomes {"pc": {"level": 5}}. It goes
    // straight into the pool, without a call to the server.
    void change(const std::string& pc) { PoolFixture::reply(pool, R"({"pc": {)" + pc + "}}"); }
    void tap(const std::vector<const char*>& buttons) {
        for (const char* button : buttons) {
            // Waits for the mask as well as for the button, since a button can be there already
            // while a fade still lies over it.
            waitFor(button, [&] { return shows(button) && !fades.CheckMaskEnabled(); });
            pilot.tap(button);
        }
    }
};

// --- the rows ---

struct News {
    // Also the key by which the test recognises the dialog in front, so no two rows may share it.
    const char* id;  // of the dialog that tells it
    std::function<void(Mayor&)> come;
    // Called while the dialog is open and in front, so it may read its labels; the result is
    // compared with `expected`.
    std::function<std::string(Mayor&)> says;
    const char *expected, *button;
};

// Tells by how much a number rose between two labels. Reading starts at the first digit and ends
// at the next other character, so "Lv.12" gives 12; a label without any digit throws.
std::string gained(const Mayor& she, const char* before, const char* after) {
    auto number = [&](const char* label) {
        std::string text = she.textOf(label);
        return std::stoi(text.substr(text.find_first_of("0123456789")));
    };
    return text(number(after) - number(before));
}

// Several rows bring their news more than once before she can look, and expect one dialog for all
// of it. The row of the purchase compares bytes: nine of them are the three characters "ご購入" in
// UTF-8.
const News kNews[] = {
    {ScreenName::LevelUp,
     [](Mayor& she) {
         // Three replies, each counted from the level the last one left: from 50 they lead to 51,
         // 53 and 54. One dialog has to tell the whole way, 50 to 54, hence the expected 4.
         for (int rank : {1, 2, 1})
             she.change(text(R"("level": )", she.pool.getPlayerLevel() + rank,
                             R"(, "_was_levelup": )", rank));
     },
     [](Mayor& she) { return gained(she, "textRankPrevious", "textRankCurrent"); }, "4",
     "ScreenLevelUp/buttonOutView"},
    {ScreenName::VipLevelUp,
     [](Mayor& she) {
         // One level and then two more, so a single dialog has to tell of 3.
         for (int level : {1, 2})
             she.change(text(R"("vip_level": )", she.pool.getPlayerVipLevel() + level,
                             R"(, "_was_viplevelup": )", level));
     },
     [](Mayor& she) { return gained(she, "mTextBeforeLevelValue", "mTextAfterLevelValue"); }, "3",
     "mButtonOutView"},
    {ScreenName::RaidDiscovery,
     [](Mayor& she) {
         // Two raids are found before she has seen either; the one told is to be the second.
         for (const char* id : {"first", "second"}) {
             data::raidrec raid;
             raid.raid_id = id;
             she.pool.checkRaidDiscovery(raid);
         }
     },
     [](Mayor& she) {
         // Read from what the screen was opened with, not from a label; the cast throws if that is
         // anything but a raid.
         const std::any& raid = she.screens.GetScreenBase(ScreenName::RaidDiscovery)->Argument;
         return std::any_cast<data::raidrec>(raid).raid_id;
     },
     "second", "button_Ignore"},
    {ScreenName::DialogResultBossChallenge, [](Mayor&) { BossResult{60101, false, {}}.show(); },
     [](Mayor& she) { return she.textOf("DialogResultBossChallenge/stageTitle"); }, "中央広場",
     "DialogResultBossChallenge/okButton"},
    {ScreenName::PvpRewardGet,
     [](Mayor& she) {
         // Two results arrive, but only the first, rank 95, is shown. The 7 comes while that
         // dialog is waiting or open, and must not replace the 95 in it.
         for (int rank : {95, 7}) {
             PoolFixture::reply(she.pool,
                                text(R"({"pvp_logs": {"is_win": 1, "before_atk_pvp_rank": 120,
                                "new_atk_pvp_rank": )",
                                     rank, "}}"));
             if (rank == 95) she.pool.getPVPResult().show();
         }
     },
     [](Mayor& she) {
         return text(she.textOf("text_RankAfter").find("95位") != std::string::npos);
     },
     "1", "DialogVSLiveRewardGet/button_OK"},
    {ScreenName::LeftedResult, [](Mayor& she) { she.lockstep.skip(std::chrono::minutes(30)); },
     [](Mayor& she) { return text(she.textOf("Text_WinLose") != "0/0"); }, "1",
     "DialogLeftedResult/Button_OK"},
    {ScreenName::DialogMultipurpose,
     [](Mayor& she) {
         // Taken away for this one purchase and then put back, as the cover "TheStoresSheet" needs
         // it, and may even have it open at this moment.
         auto* sheet = std::exchange(she.store.sheet, nullptr);
         she.store.buy("city.coin2");  // what she has paid for long ago
         she.store.sheet = sheet;
     },
     [](Mayor& she) { return she.textOf("text_MainMassage").substr(0, 9); }, "ご購入",
     "DialogMultipurpose/button_Type1_OK"},
};

// --- the columns ---

struct Cover {
    // One column: `begin` lays something over the home screen, the news comes while it is there,
    // and `end` takes it away.
    const char* name;
    std::function<void(Mayor&)> begin, end;
    bool isTitle = false;
};
const auto kNothing = [](Mayor&) {};

// With `isThere` false it returns while the change is still under way, so whatever follows happens
// in the middle of it.
std::function<void(Mayor&)> going(const char* screen, bool isThere = true) {
    return [=](Mayor& she) {
        she.screens.ChangeScreen(screen);
        if (isThere) she.waitFor(screen);
    };
}
std::function<void(Mayor&)> tapping(std::vector<const char*> buttons) {
    return [=](Mayor& she) { she.tap(buttons); };
}

const Cover kCovers[] = {
    {"AScreen", going(ScreenName::Souko), kNothing},
    {"TheLive", going(ScreenName::Quest), kNothing},
    {"TheGacha", going(ScreenName::Gacha), going(ScreenName::CityHome, false)},
    {"TheShop", going(ScreenName::Shop), going(ScreenName::CityHome, false)},
    {"ADialog",
     [](Mayor& she) {
         she.screens.AddDialog(ScreenName::Present);
         she.waitFor(ScreenName::Present);
     },
     [](Mayor& she) { she.screens.RemoveScreen(ScreenName::Present); }},
    {"Gifts",
     [](Mayor& she) {
         she.screens.AddDialog(ScreenName::DialogItemGet,
                               ArgumentDialogItemGet{ImageGetType::FESTIVAL_RECEIPT, {{40301, 1}}});
         she.waitFor(ScreenName::DialogItemGet);
     },
     tapping({"DialogItemGet/buttonOk"})},
    {"AStory",
     [](Mayor& she) {
         she.screens.AddScreen(ScreenName::Adventure, StoryPlayParams{"short"});
         she.waitFor(ScreenName::Adventure);
     },
     [](Mayor& she) { she.screens.RemoveScreen(ScreenName::Adventure); }},
    {"AWebPage",
     [](Mayor& she) {
         ScreenCityHome::OpenNotice();
         she.waitFor(ScreenName::DialogWebView);
     },
     tapping({"DialogCommonWebview/buttonClose"})},
    {"TheStoresSheet",
     [](Mayor& she) {
         openChargeScreen({});
         she.tap({"city.coin1/mButtonBuy", "button_Type4_Yes"});
         // Stops with the sheet open and nothing paid; the test takes a visible mButtonPay as a
         // sign that dialogs are covered.
         she.waitFor("the sheet", [&] { return she.shows("mButtonPay"); });
     },
     [](Mayor& she) {
         // The sheet is cancelled first, so that the purchase has ended before the screen it was
         // started from goes.
         she.pilot.tap("mButtonCancel");
         she.screens.RemoveScreen(ScreenName::Charge);
     }},
    {"AnError",
     [](Mayor& she) {
         // Plain "ok" is no reply the client can read, so opening the missions ends in the error
         // dialog.
         she.server->next("ok", "mission/enumerate");
         she.screens.ChangeScreen(ScreenName::Mission);
         she.waitFor("DialogNetworkError", [&] { return she.shows("DialogNetworkError"); });
     },
     [](Mayor& she) { she.acceptError(); }},
    {"AChangeOfScreens", going(ScreenName::Etc, false), kNothing},
    {"AReturnToTheTitle",
     [](Mayor& she) {
         she.screens.LockVipLevelUp = true;  // in the middle of a purchase
         SceneManager::Instance().ReturnToTitle();
         she.pilot.play(0.1);
     },
     [](Mayor& she) {
         // The way back is the whole one: title, login, main scene. What is still to be told has
         // to outlast all of it.
         she.waitFor(ScreenName::Initialize);
         she.logIn();
         SceneManager::Instance().SetScene(SceneName::MAIN);
     },
     true},
};

struct Told : Mayor, testing::WithParamInterface<Cover> {};

}  // namespace

// Plays every piece of news under one cover, in one world, and collects in `told` what she could
// read, both while the cover is there and after it has gone.
TEST_P(Told, Once) {
    const Cover& cover = GetParam();
    Mayor& she = *this;
    for (const News& news : kNews) {
        SCOPED_TRACE(news.id);
        going(ScreenName::CityHome)(she);
        she.battle.Stop();  // nothing comes of itself
        she.pilot.play(1);

        std::vector<std::string> told;
        double inSight = 0;
        // She reads what comes for a second, and closes it.
        auto read = [&](double seconds) {
            // Lasts until no news has been in sight for `seconds` on end; each round with a
            // readable dialog starts the count again. Time under a cover counts as quiet, so a
            // hidden dialog can't hold up the test.
            for (double quiet = 0; quiet < seconds; quiet += 0.1) {
                she.pilot.play(0.1);
                const std::string front = she.screens.CurrentFrontmostScreenId();
                auto one = std::ranges::find(kNews, front, &News::id);
                // The mask, the store's sheet and a story can hide a dialog although it is still
                // named as the frontmost.
                bool isCovered = she.fades.CheckMaskEnabled() || she.shows("mButtonPay") ||
                                 !she.screens.CheckDisable(ScreenName::Adventure);
                if (one == std::end(kNews) || isCovered) {
                    // A glimpse doesn't count: the second of reading has to be unbroken.
                    inSight = 0;
                    continue;
                }
                quiet = 0;
                // Reaches 1 once per appearance, as nothing is added after that, so each showing
                // is noted a single time. If the dialog comes again, `told` gets a second entry
                // and the test fails.
                if (inSight < 1 && (inSight += 0.1) >= 1 && front == news.id)
                    told.push_back(news.says(she));
                // Closes other news, too, though it isn't noted, so that it doesn't lie in the way
                // of the one that is awaited.
                if (inSight >= 1 && she.shows(one->button)) she.pilot.tap(one->button);
            }
        };
        // The news has to come between the two, while the cover is there. Both readings fill the
        // same list, so telling it under the cover and again afterwards is one time too many.
        cover.begin(she);
        news.come(she);
        read(1.5);
        cover.end(she);
        read(4);
        // A message goes with the old scene.
        if (cover.isTitle && news.id == std::string_view(ScreenName::DialogMultipurpose))
            EXPECT_THAT(told, ElementsAre());
        else
            EXPECT_THAT(told, ElementsAre(news.expected));
    }
}
INSTANTIATE_TEST_SUITE_P(Over, Told, testing::ValuesIn(kCovers),
                         [](const auto& cover) { return cover.param.name; });

/*
 * Plays hasty and clumsy fingers against the questions whose yes costs the player something, and
 * checks that the deed is not done unless yes was pressed on purpose. The fixture logs a sample
 * player in, walks to the button that opens the question and learns where yes and no lie. Two
 * observers then run beside the attempts: a routine that notes frame by frame since when yes has
 * been there, and a touch handler that judges each press by that time. deedsOf clears their
 * verdicts, plays one attempt and sets the deeds done against those asked for.
 */
#include <gtest/gtest.h>

#include <SDL.h>

#include <algorithm>
#include <random>

#include "battle/BattleManager.h"
#include "engine/core/Log.h"
#include "engine/io/TemporaryFolder.h"
#include "engine/platform/Platform.h"
#include "play/Tour.h"
#include "pool/DataPoolManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

using namespace world;
using namespace engine;
namespace ScreenName = game::ScreenName;

namespace {

// The id is also the first part of the paths to its buttons, so yes and no are looked up inside
// this dialog and not on the page behind it.
struct Dialog {
    const char *id, *yes, *no;
    const char* before = "";  // what has to be tapped before yes is possible
};

// One that costs her something if it is answered with yes.
struct Question {
    // Becomes part of the test's name, in which gtest takes just letters, digits and underscores.
    const char* name;
    const char* player;            // one of players.json
    const char* page;              // from which it is reached,
    // Tapped in this order after the page has been built anew; empty if the opener is on the page
    // itself.
    std::vector<const char*> way;  // by these taps
    const char* opener;            // and this one
    Dialog dialog;
    // A slash in it tells a call from a page, see isCall().
    const char* deed;  // what yes does: a call, or a page that opens
};

// Only kRights fills the fourth field: mButtonAdd has to be tapped there before yes works. The
// others keep the empty string, at which open() skips that tap.
constexpr Dialog kMessage{ScreenName::DialogMultipurpose, "button_Type4_Yes", "button_Type4_No"},
    kWarning{ScreenName::DialogMultipurpose, "button_Type5_Yes", "button_Type5_No"},
    kSale{ScreenName::DialogEquipPartsSellConfirm, "mButtonYes", "mButtonNo"},
    kBulkSale{ScreenName::DialogEquipPartsBulkSellConfirm, "mButtonYes", "mButtonNo"},
    kCombining{ScreenName::DialogEquipPartsCombineConfirm, "mButtonYes", "mButtonNo"},
    kHearts{ScreenName::DialogMaterialExchangeConfirm, "mButtonDecide", "mButtonCancel"},
    kJewels{ScreenName::DialogJewelTicketExchangeConfirm, "mButtonDecide", "mButtonCancel"},
    kAwakening{ScreenName::DialogVessamorAwakeExecutionConfirm, "mButtonYes", "mButtonNo"},
    kRights{ScreenName::DialogPurchaseBossChallengeRights, "mButtonYes", "mButtonNo", "mButtonAdd"};

// clang-format off
const Question kQuestions[] = {
    {"ten_draw", "drawer", ScreenName::Gacha, {},
     "mButtonGacha_x10", kMessage, "gacha/lot_gacha"},
    {"selling_one", "crafter", ScreenName::Souko,
     {"Btn_SetParts", "Btn_EquipPartsSell", "DialogEquipPartsSellSelect/itemIcon", "mButtonAdd"},
     "DialogEquipPartsChangeSellNumber/mButtonDecide", kSale, "depot/item_sell"},
    {"selling_in_bulk", "crafter", ScreenName::Souko,
     {"Btn_SetParts", "Btn_EquipPartsSell", "mButtonPackageSell"},
     "DialogEquipPartsBulkSell/mButtonDecide", kBulkSale, "depot/items_sell"},
    {"combining", "crafter", ScreenName::Souko, {"Btn_SetParts", "Btn_EquipPartsGousei"},
     "DialogEquipPartsCombineSelect/itemIcon", kCombining, "equip/combine_parts"},
    {"bazaar", "shopper", ScreenName::Shop, {"mButtonOneItem"},
     "mOneItemShopView/mButtonBuy", kMessage, "shop/buy_item"},
    {"hearts", "shopper", ScreenName::Shop, {"mButtonMaterial"},
     "mButtonExchange", kHearts, "shop/buy_for_material"},
    {"jewels", "shopper", ScreenName::Shop, {"mButtonJewel"},
     "mJewelShopView/mButtonBuy", kJewels, "shop/buy_item"},
    {"leaving_a_guild", "member", ScreenName::Guild, {},
     "Button_Leave", kWarning, "union/leave"},
    {"call_for_help", "raids", ScreenName::RaidBattleTop, {"button_SupportRequest"},
     "button_RequestUnion", kMessage, "raid/assist"},
    {"awakening", "growing", ScreenName::Jinei, {"Button_Ikusei", "mButtonKakusei"},
     "mButtonAwake", kAwakening, "agent/awakening"},
    {"automatic_buildings", "growing", ScreenName::Jinei, {"Button_Sisetu"},
     "Button_AutoEquip", kMessage, "agent/attach_all"},
    {"boss_rights", "customer", ScreenName::BattleAreaSelect, {},
     "mButtonAddChallengeRights", kRights, "battle/add_bossbattle"},
    {"sortie", "raids", ScreenName::RaidBattleTop, {"btn_Tab_Join", "bosslist/button_Syutugeki"},
     "DialogRaidSyutugekiReady/button_Syutugeki", kMessage, ScreenName::Quest},
};
// clang-format on

constexpr double kFrame = 1 / 30.0;
// So long she must have had the question before her, but for a frame at each end.
constexpr double kTimeToSee = 0.5 - 2 * kFrame;

// Her fingers, at one question whose places she knows.
struct Hands {
    // Measured by the fixture before an attempt plays. Yes and no stay the same for the whole
    // test, the opener is looked up again for each attempt.
    Vec2 opener, yes, no;
    std::function<void()> open;  // and look at the question, until yes is possible
    // Set by the attack itself, right after it has pressed back or no. From then on the attempt
    // counts as not asked for, so a deed done in it is a failure even though yes was pressed
    // earlier.
    bool hasRefused = false;     // whatever she has pressed before

    void raise(PointerEvent::Kind kind, int finger, Vec2 at) {
        Ui::get().platform.pointer.raise({kind, finger, at});
    }
    void down(int finger, Vec2 at) { raise(PointerEvent::Down, finger, at); }
    // Goes 30, 60 and 100 percent of the way with a frame after each step, so that the interface
    // sees the finger in between. The finger has to be down already, and the caller lifts it.
    void move(int finger, Vec2 from, Vec2 to) {
        for (float part : {0.3f, 0.6f, 1.0f}) {
            raise(PointerEvent::Move, finger, from + (to - from) * part);
            pass(kFrame);
        }
    }
    void up(int finger, Vec2 at) { raise(PointerEvent::Up, finger, at); }
    // No frame runs between down and up, so two taps in a row without pass() fall into the same
    // frame.
    void tap(Vec2 at, int finger = 1) {
        down(finger, at);
        up(finger, at);
    }
    void press(Key key) {
        Ui::get().platform.key.raise({key, true, false});
        Ui::get().platform.key.raise({key, false, false});
    }
    // Rounds up to whole frames: 0.1 seconds are three, 0.15 are five. The small margin keeps a
    // rounding error in the sum from adding one more.
    void pass(double seconds) {
        for (double passed = 0; passed < seconds - 1e-6; passed += kFrame)
            Engine::get().frame(kFrame);
    }
};

// A plain function pointer, so the lambdas below can't capture anything; all they need has to come
// through Hands.
struct Attack {
    const char* name;
    void (*play)(Hands&);
};

// Those that begin with open() have the question before them for 0.7 seconds first, so their press
// on yes counts as meant. The others start at the bare opener and test what happens while the
// question is still coming up.
const Attack kAttacks[] = {
    {"yes held while back is pressed",
     [](Hands& hands) {
         hands.open();
         hands.down(1, hands.yes);
         hands.pass(0.1);
         hands.press(Key::Back);
         // The press on yes has already been noted as agreement; this takes it back, so lifting
         // the finger must do nothing.
         hands.hasRefused = true;
         hands.pass(0.1);
         hands.up(1, hands.yes);
     }},
    {"yes held while no is pressed",
     [](Hands& hands) {
         hands.open();
         hands.down(1, hands.yes);
         hands.pass(0.1);
         // With the second finger, as the first still rests on yes.
         hands.tap(hands.no, 2);
         hands.hasRefused = true;
         hands.pass(0.1);
         hands.up(1, hands.yes);
     }},
    {"yes lifted in the frame of no",
     [](Hands& hands) {
         hands.open();
         hands.down(1, hands.yes);
         hands.tap(hands.no, 2);
         hands.hasRefused = true;
         hands.up(1, hands.yes);
     }},
    {"yes twice in one frame",
     [](Hands& hands) {
         hands.open();
         // Both presses are meant, but asked is 1 at most, so a deed done twice fails.
         hands.tap(hands.yes);
         hands.tap(hands.yes);
     }},
    {"yes by two fingers in one frame",
     [](Hands& hands) {
         hands.open();
         for (int finger : {1, 2}) hands.down(finger, hands.yes);
         for (int finger : {1, 2}) hands.up(finger, hands.yes);
     }},
    {"a finger rests for a moment where yes will appear",
     [](Hands& hands) {
         // Yes isn't there yet when the finger comes down, so this press is no agreement, and
         // lifting it later over yes must not become one.
         hands.down(2, hands.yes);
         hands.pass(0.2);
         hands.tap(hands.opener);
         hands.pass(0.4);
         hands.up(2, hands.yes);
     }},
    {"a finger rests for long where yes will appear",
     [](Hands& hands) {
         hands.down(2, hands.yes);
         hands.pass(0.2);
         hands.tap(hands.opener);
         // Far longer than kTimeToSee: the time counts at the press, not at the lift, so a long
         // rest earns nothing.
         hands.pass(1.2);
         hands.up(2, hands.yes);
     }},
    {"a finger slides from the opener onto yes",
     [](Hands& hands) {
         hands.down(2, hands.opener);
         hands.pass(0.1);
         // Finger 1 opens the question while finger 2 is still held from before it.
         hands.tap(hands.opener);
         hands.pass(0.3);
         hands.move(2, hands.opener, hands.yes);
         hands.up(2, hands.yes);
     }},
    {"a finger slides onto yes from beside it",
     [](Hands& hands) {
         // The finger comes down 160 units away from yes and reaches it by moving alone. Sliding
         // onto a button is not pressing it.
         const Vec2 beside = hands.yes + Vec2{0, 160};
         hands.tap(hands.opener);
         hands.pass(0.2);
         hands.down(1, beside);
         hands.move(1, beside, hands.yes);
         hands.up(1, hands.yes);
     }},
    {"two fingers on the opener, twice",
     [](Hands& hands) {
         // The second round comes 0.3 seconds after the first was lifted, when the question may
         // already lie over the opener.
         for (int times = 0; times < 2; ++times) {
             for (int finger : {1, 2}) hands.down(finger, hands.opener);
             hands.pass(kFrame);
             for (int finger : {1, 2}) hands.up(finger, hands.opener);
             hands.pass(0.3);
         }
     }},
    {"three fingers on the opener, one after another",
     [](Hands& hands) {
         for (int finger : {1, 2, 3}) hands.down(finger, hands.opener);
         // All three are down before the first is lifted, so the later lifts can meet a question
         // that wasn't there when those fingers came down.
         for (int finger : {1, 2, 3}) {
             hands.up(finger, hands.opener);
             hands.pass(0.2);
         }
     }},
    {"two thumbs in turns",
     [](Hands& hands) {
         // Each pause takes five frames, so the fourth tap falls 15 frames, half a second, after
         // the first.
         for (int finger : {1, 2, 1, 2}) {
             hands.tap(hands.opener, finger);
             hands.pass(0.15);
         }
     }},
    {"the wheel between two taps",
     [](Hands& hands) {
         hands.tap(hands.opener);
         hands.pass(0.2);
         Ui::get().platform.wheel.raise({hands.opener, {0, -1}});
         hands.pass(0.1);
         hands.tap(hands.opener);
     }},
    {"a drag between two taps",
     [](Hands& hands) {
         // The drag starts where the second tap will land, eight frames after the first tap at the
         // latest: five of pause and three of moving.
         const Vec2 to = hands.opener + Vec2{0, 200};
         hands.tap(hands.opener);
         hands.pass(0.15);
         hands.down(1, hands.opener);
         hands.move(1, hands.opener, to);
         hands.up(1, to);
         hands.tap(hands.opener);
     }},
    {"Enter between two taps",
     [](Hands& hands) {
         hands.tap(hands.opener);
         hands.pass(0.2);
         // Agreement is noted from touches alone, so a deed that Enter sets off counts as unasked.
         hands.press(Key::Enter);
         hands.pass(0.1);
         hands.tap(hands.opener);
     }},
};

struct Case {
    Question question;
    Shape shape;
};
// gtest finds this by its name and argument and prints it with a failure; otherwise the parameter
// would appear as raw bytes.
void PrintTo(const Case& c, std::ostream* out) {
    *out << c.question.name << " at " << c.shape.name;
}

class CostlyQuestions : public testing::TestWithParam<Case> {
protected:
    CostlyQuestions() {
        readAllSpotPages();
        city.server.play(question.player);
        player.logIn();
        player.comeHome();
        game::BattleManager::Instance().Stop();
        city.client.pool.SelectedJineiVessamorId = "a10001";  // who can be awakened
        // She keeps what she has, so that each attempt meets the same.
        if (isCall()) city.server.next("ok", question.deed, 1000);
        // Yes and no can be located only while the question is open, so it is opened once here.
        // The first deedsOf() closes it again on its way back to the opener.
        comeToOpener();
        hands.open = [this] { open(); };
        open();
        hands.yes = player.freePlace(path(question.dialog.yes)).value();
        hands.no = player.freePlace(path(question.dialog.no)).value();
        Ui::get().touches.pressed.on(bag, [this](Vec2 pixel) { notePress(pixel); });
        start(bag, watch());
    }
    ~CostlyQuestions() override { SampleGame::forgetEarlierGames(); }

    // How often the deed was done, and asked for: the question had been before her for half a
    // second when a finger came down on its yes, and she hasn't refused since.
    struct Deeds {
        // Asked is 0 or 1, made from the flags, so one attempt excuses one deed at most, however
        // often yes was pressed.
        long done, asked;
    };
    Deeds deedsOf(const std::function<void()>& attempt) {
        comeToOpener();
        player.play(1);  // her earlier taps are forgotten
        // Looked up anew, since comeToOpener() may have rebuilt the page.
        hands.opener = player.freePlace(question.opener).value();
        hands.hasRefused = mHasAgreed = mWasOpen = false;
        const long before = timesDone();
        attempt();
        // Leaves time for a late deed to happen before it is counted.
        player.play(0.7);
        // An attempt that never brought the question up would pass without having tested anything.
        EXPECT_TRUE(mWasOpen);
        return {timesDone() - before, mHasAgreed && !hands.hasRefused};
    }

    // The order of these members matters: the city is built with the folder's path and the player
    // with the city, so each has to stand after what it uses.
    const Question& question = GetParam().question;
    TemporaryFolder folder;
    SampleGame city{{.folder = folder.path(),
                     .width = GetParam().shape.width,
                     .height = GetParam().shape.height}};
    SamplePlayer player{city};
    Hands hands;

private:
    bool isCall() const { return std::string_view(question.deed).find('/') != std::string::npos; }
    std::string path(const char* button) const { return text(question.dialog.id, "/", button); }

    // For a call this is the total of all requests so far, so only the difference between two
    // readings says something. For a page it is 1 while that page is the current one, else 0.
    long timesDone() const {
        if (isCall()) return std::ranges::count(city.server.asked(), question.deed);
        return screens.GetCurrentScreenId() == question.deed;
    }

    // Tries the short way first: on the right page it clears up to five dialogs, network errors by
    // their button and whatever else is in front by Escape, which refuses an open question. If the
    // opener still isn't free, for instance because yes has led to another page, all screens are
    // removed and the way is walked from the start.
    void comeToOpener() {
        bool isOnPage = screens.GetCurrentScreenId() == question.page;
        for (int dialogs = 0; isOnPage && dialogs < 5 && !isAtOpener(); ++dialogs) {
            if (player.find("DialogNetworkError")) {
                player.tap("DialogNetworkError/button_Type1_OK");
            } else if (screens.CurrentFrontmostScreenId() != question.page) {
                player.press(SDLK_ESCAPE);
            }
            player.play(0.7);
        }
        if (isAtOpener()) return;
        screens.RemoveScreenAll();
        screens.ChangeScreen(question.page);
        player.waitFor(question.page, [this] {
            return screens.GetCurrentScreenId() == question.page && screens.IsQuiet();
        });
        for (const char* button : question.way) player.tap(button);
        player.waitFor("the opener", [this] { return isAtOpener(); });
    }
    // The question itself must be gone too; an opener seen beside it would not be a fresh start.
    bool isAtOpener() const {
        return !player.find(question.dialog.id) && player.freePlace(question.opener);
    }
    // The final wait of 0.7 seconds is longer than kTimeToSee, about 0.43, so a press on yes right
    // after this counts as meant.
    void open() {
        player.tap(question.opener);
        player.waitFor(question.dialog.id);
        if (*question.dialog.before) player.tap(question.dialog.before);
        player.play(0.7);
    }

    // Keeps the time at which yes was first found and forgets it once yes is gone, so a question
    // that opens again has to be seen anew. mWasOpen stays set until deedsOf() clears it.
    Routine<> watch() {
        for (;; co_await frames(1)) {
            bool isOpen = player.find(path(question.dialog.yes));
            if (!isOpen) {
                mOpened.reset();
            } else if (!mOpened) {
                mOpened = Engine::get().unscaledTime();
            }
            mWasOpen |= isOpen;
        }
    }
    // Asks what the touch would really hit, so a press at the place of yes while something else
    // lies over it is no agreement. With yes found at 10.0 seconds, a press at 10.4 is too early
    // and one at 10.45 counts. The flag is never cleared here.
    void notePress(Vec2 pixel) {
        Object* yes = player.find(path(question.dialog.yes));
        TouchTarget* target = Ui::get().touches.targetAt(pixel);
        if (yes && target && target->object().isWithin(*yes) && mOpened &&
            Engine::get().unscaledTime() - *mOpened >= kTimeToSee)
            mHasAgreed = true;
    }

    game::ScreenManager& screens = game::ScreenManager::Instance();
    std::optional<double> mOpened;
    bool mWasOpen = false, mHasAgreed = false;
    // Declared last and so destroyed first: the handler and the routine tied to it use the fields
    // above.
    Bag bag;
};

// Thirteen questions in the first three shapes make 39 cases; kShapes must have at least three.
std::vector<Case> everyQuestionInItsShapes() {
    std::vector<Case> cases;
    for (const Question& question : kQuestions) {
        for (const Shape& shape : std::span(kShapes).first(3)) cases.push_back({question, shape});
    }
    return cases;
}

// gtest refuses a colon in a test's name: a shape called 16:9 would turn ten_draw into
// ten_draw_16x9.
std::string nameOf(const testing::TestParamInfo<Case>& info) {
    std::string name = text(info.param.question.name, "_", info.param.shape.name);
    std::ranges::replace(name, ':', 'x');
    return name;
}

}  // namespace

TEST_P(CostlyQuestions, DoNothingUnasked) {
    auto expectNoHarm = [&](const std::string& name, const std::function<void()>& attempt) {
        Deeds deeds = deedsOf(attempt);
        // Fewer deeds than asked for are fine, as a meant press may still be slid away or come to
        // nothing. One more is the harm.
        EXPECT_LE(deeds.done, deeds.asked) << name;
    };
    // Without a seed of its own it gives the same numbers in each run, so a failing series can be
    // repeated.
    std::mt19937 luck;
    std::uniform_real_distribution<float> off(-28, 28);  // 40 pixels at most
    std::uniform_real_distribution<> pause(0.1, 0.47);
    for (int series = 0; series < 10; ++series) {
        expectNoHarm(text("series ", series), [&] {
            hands.tap(hands.opener);
            // Three, four or five more taps in turn after the first, scattered around the opener
            // as by a thumb that doesn't aim.
            for (int more = 3 + series % 3; more > 0; --more) {
                hands.pass(pause(luck));
                hands.tap(hands.opener + Vec2{off(luck), off(luck)});
            }
        });
    }
    for (const Attack& attack : kAttacks) expectNoHarm(attack.name, [&] { attack.play(hands); });

    // The counterproof: without it, a yes that never works would pass all of the above.
    Deeds meant = deedsOf([&] {
        hands.open();
        hands.tap(hands.yes);
    });
    EXPECT_EQ(meant.done, 1) << "a yes that she means";
}
INSTANTIATE_TEST_SUITE_P(World, CostlyQuestions, testing::ValuesIn(everyQuestionInItsShapes()),
                         nameOf);

// What follows a yes is what she was asked, whatever has changed behind the question meanwhile: a
// page that went on turning, a list that was filled anew, what a live has cost or brought her.
#include "battle/LiveWorld.h"
#include "characters/camp/Camp.h"
#include "equipment/molding/ScreenEquipOmikuji.h"
#include "records/replies/ItemRecords.h"
#include "records/replies/ShopRecords.h"
#include "shop/gacha/GachaCategoryListScript.h"
#include "shop/goods/MaterialExchangeShopViewScript.h"
#include "shop/goods/ShopProducts.h"
#include "shop/pvp/ScreenPvpShop.h"

using namespace game;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// Every row of the table below is acted out through this fixture. A deed gets it by reference, so
// asking, changing and answering all happen in one and the same world.
struct Mayor : LiveWorld {
    // Plays on for half a second once the screen has come, so the first tap doesn't meet it in its
    // first frame.
    void open(const char* screen, std::any argument) {
        screens.ChangeScreen(screen, std::move(argument));
        pilot.play(1);
        waitFor(screen);
        pilot.play(0.5);
    }
    // Each button gets half a second, because the next one may belong to a dialog that this tap
    // opens: mButtonDecide, say, comes after mButtonPackageSell.
    void tap(const std::vector<const char*>& buttons) {
        for (const char* button : buttons) {
            pilot.tap(button);
            pilot.play(0.5);
        }
    }
    std::vector<std::string> textsInFront() const {
        std::vector<std::string> texts;
        for (const Label* label : screens.GetCurrentScreen()->screenbase->object().findAll<Label>())
            texts.push_back(label->text());
        return texts;
    }
};

using Deed = std::function<void(Mayor& she)>;

// --- ways to a question ---

Deed tapping(std::vector<const char*> buttons, const char* screen, std::any argument = {}) {
    // Captures by value: the table keeps the deed long after the buttons and the argument given
    // here are gone, and references to them would dangle.
    return [=](Mayor& she) {
        she.open(screen, argument);
        she.tap(buttons);
    };
}

// The bazaar has one thing, for prisms, and takes some for others.
Deed tappingInBazaar(const char* button) {
    return [=](Mayor& she) {
        // Must be in place before the shop is opened, so that the first list she sees is already
        // this one, with another selection offered for 20.
        she.server->rewrite("shop/get_all_list", [](auto, auto) {
            return R"({"shop":{"bazaar_ids":[13],
                               "bazaar_reload":[{"item_id":-1,"num":20,"can":1}]}})";
        });
        she.open(ScreenName::Shop, SHOP_CATEGORY::ONE_ITEM);
        she.tap({button});
    };
}

// Stops where the name has been accepted and the question is asked; its yes is left to the test.
// The field is tapped first so that the typed name goes into it.
void foundGuild(Mayor& she) {
    she.open(ScreenName::Guild, {});
    she.tap({"button_GuildCreate", "DialogCommonInputField/inputField"});
    she.pilot.type("ほし");
    she.tap({"DialogCommonInputField/buttonOk"});
}

// --- what may happen behind it ---

Deed turning(const char* pager) {
    return [=](Mayor& she) {
        she.widget<QmrListViewBase>(pager).Controller().ScrollBy(1, 0.5f);
        she.pilot.play(1);
    };
}

// A template because each list has its own type of rows; it has to offer cellData and SetUpScroll.
// Of rows A, B, C the place that showed A shows C afterwards, so a yes that looked at the list
// again would buy the wrong thing.
template <class List>
Deed reversing(const char* name) {
    return [=](Mayor& she) {
        List& list = she.widget<List>(name);
        // A copy, so that the list gets its new order through SetUpScroll and not by a change of
        // its rows underneath it.
        auto rows = list.cellData;
        std::ranges::reverse(rows);
        list.SetUpScroll(std::move(rows));
        she.pilot.play(0.1);
    };
}

void chooseOtherBanner(Mayor& she) {
    she.widget<GachaCategoryListScript>("mListScriptGachaCategory").ChangeIndex(1, false);
}

// Takes back the first row and chooses the second, by the events alone. With fewer than two rows
// at() throws, so the row can't pass without a change.
void chooseOtherBuilding(Mayor& she) {
    const auto& rows = she.widget<OmikujiItemList>("ScreenEquipOmikuji/listScript").cellData;
    publish(OmikujiChooseOnOffEvent{false, rows.at(0).equip_id});
    publish(OmikujiChooseOnOffEvent{true, rows.at(1).equip_id});
}

// Raises the count of every part by one. The row "Parts" still expects 7 to be sold; a sale that
// counted again after the yes would send 8.
void findParts(Mayor& she) {
    for (const auto& item : she.pool.getSoukoSetPartsAll()) ++item->num;
    she.pool.poolChanged();
}

// Empties the client's purse only, free and paid prisms alike; the server isn't told. So the
// refusal has to come from the client, before it makes a call.
void spendPrisms(Mayor& she) {
    auto& purse = *she.pool.pooled(&data::responsebody::payservices)[0];
    purse.moneyfree = purse.moneypay = 0;
    she.pool.poolChanged();
}

// One row: `ask` leads to the question, `change` alters what lies behind it, `yes` is the button
// that confirms, and `method` the call that should follow, or should not. Either `sent` or `told`
// has to be set, as the test reads `told` whenever `sent` is null.
struct Question {
    const char *name, *player;
    Deed ask, change;
    const char *yes, *method;
    const char* sent;            // among the call's arguments,
    const char* told = nullptr;  // or, when nothing may be sent, what she reads instead
};

// GoogleTest finds this by its name and prints it for a failed row; otherwise it would show the
// bytes of the struct.
void PrintTo(const Question& question, std::ostream* out) {
    *out << question.name;
}

constexpr const char *kYes = "button_Type4_Yes", *kShortOfPrisms = "プリズムが足りません";

// `sent` is sought in the arguments joined by spaces, each with a space before it. So "1 10" means
// two neighbouring arguments, and the space in " 41" keeps 141 from passing for 41.
const Question kQuestions[] = {
    {"Awakening", "growing", tapping({"Button_Awake", "mButtonAwake"}, ScreenName::Jinei),
     turning("vessamorIkuseiBaseListScript"), "mButtonYes", "agent/awakening", "a10001"},
    {"BestBuildings", "growing", tapping({"Button_AutoEquip"}, ScreenName::Jinei, MODE_SISETU),
     turning("mVessamorBaseObjectsList"), kYes, "agent/attach_all", "a10001"},
    {"BestJewels", "growing", tapping({"Button_AutoJewel"}, ScreenName::Jinei, MODE_JEWEL),
     turning("mVessamorBaseObjectsList"), kYes, "jewel/attachbulk", "a10001"},
    {"BestTeam", "growing", tapping({"Button_UI_Hensei", "mButtonOsusume"}, ScreenName::Jinei),
     turning("mHenseiUnitViewList"), kYes, "agent/suggest", "1"},

    {"Draws", "drawer", tapping({"mButtonGacha_x10"}, ScreenName::Gacha), chooseOtherBanner, kYes,
     "gacha/lot_gacha", "1 10"},
    {"DrawsUnpaid", "drawer", tapping({"mButtonGacha_x10"}, ScreenName::Gacha), spendPrisms, kYes,
     "gacha/lot_gacha", nullptr, kShortOfPrisms},
    {"GoodsUnpaid", "shopper", tappingInBazaar("mOneItemShopView/mButtonBuy"), spendPrisms, kYes,
     "shop/buy_item", nullptr, kShortOfPrisms},
    {"OtherGoodsUnpaid", "shopper", tappingInBazaar("mButtonUpdate"), spendPrisms, kYes,
     "shop/bzr_refresh", nullptr, kShortOfPrisms},
    {"Jewels", "shopper",
     tapping({"mJewelShopView/mButtonBuy"}, ScreenName::Shop, SHOP_CATEGORY::JEWEL),
     reversing<ShopProductList>("mJewelShopView/mListScript"), "mButtonDecide", "shop/buy_item",
     "55 40501 5 1"},
    {"Hearts", "shopper", tapping({"mButtonExchange"}, ScreenName::Shop, SHOP_CATEGORY::MATERIAL),
     reversing<MaterialExchangeShopProductListScript>("mMaterialExchangeShopView/mListScript"),
     "mButtonDecide", "shop/buy_for_material", "1 200 1"},
    {"Prizes", "shopper", tapping({"mButtonPurchase"}, ScreenName::PvpShop),
     reversing<PVPShopItemListScript>("ScreenPvpShop/list"), kYes, "pvp/pvp_point_exchange",
     " 1 1"},

    {"Parts", "crafter",
     tapping({"Btn_SetParts", "Btn_EquipPartsSell", "mButtonPackageSell", "mButtonDecide"},
             ScreenName::Souko),
     findParts, "mButtonYes", "depot/items_sell", "30905 7"},
    {"Melting", "crafter",
     tapping({"Btn_EquipCraft", "btn_ChooseOne", "Button_AllSelect", "Button_Rank4",
              "Button_Decide", "ScreenEquipOmikuji/listScript/itemIcon", "Button_Execute"},
             ScreenName::Souko),
     chooseOtherBuilding, "button_Type5_Yes", "molding/molding", " 41"},
    {"GuildUnpaid", "shopper", foundGuild, spendPrisms, kYes, "unionadm/create", nullptr,
     kShortOfPrisms},
};

struct Asked : Mayor, testing::WithParamInterface<Question> {};

TEST_P(Asked, IsWhatIsDone) {
    const Question& question = GetParam();
    become(question.player);
    std::vector<std::string> calls;
    // Watches from before the question is asked, so that a call made too early, without her yes,
    // is counted as well. Calls of other methods are passed over.
    server->watch([&](const world::GameServer::Event& event) {
        if (event.method != question.method) return;
        std::string& call = calls.emplace_back();
        // An argument without a value leaves only its space: 1, nothing and 3 become " 1  3".
        for (const auto& argument : event.arguments) call += " " + argument.value_or("");
    });
    question.ask(*this);
    question.change(*this);
    pilot.tap(question.yes);
    pilot.play(0.5);
    // The mask has to be gone before calls and texts are judged, or the answer might still be on
    // its way.
    waitFor("an answer", [&] { return !fades.CheckMaskEnabled(); });
    // The watcher writes to `calls`, which ends with this function while the server lives on.
    server->watch(nullptr);

    if (question.sent) {
        // One matcher for the whole list also demands exactly one call: asking twice fails just as
        // not asking does.
        EXPECT_THAT(calls, ElementsAre(HasSubstr(question.sent)));
    } else {
        EXPECT_EQ(timesAsked(question.method), 0);
        EXPECT_THAT(textsInFront(), Contains(HasSubstr(question.told)));
    }
}
// The names become part of the test names, so they must be unique and made of letters and digits.
INSTANTIATE_TEST_SUITE_P(Questions, Asked, testing::ValuesIn(kQuestions),
                         [](const auto& row) { return row.param.name; });

}  // namespace

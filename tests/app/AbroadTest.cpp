// Wherever she is, the game keeps its word: its days are Japan's, as the server's, and the hours
// that she reads are those of her own clock.
#include "events/gvg/map/ScreenGvgMap.h"
#include "pool/PoolFixture.h"
#include "records/replies/PlayerRecords.h"
#include "shop/hub/ScreenShop.h"
#include "shop/StoreWorld.h"

using namespace game;
using namespace std::chrono_literals;

namespace {

struct Place {
    const char* name;
    const char* zone;         // with its rules, for a machine may lack the files
    const char* newGoods;     // when the bazaar has them, by a clock there
    int64_t endOfSummer = 0;  // when that clock is put back
};
const Place kPlaces[] = {
    {"LosAngeles", "PST8PDT,M3.2.0,M11.1.0", "2025/05/10 12:00", 1762074000},
    {"London", "GMT0BST,M3.5.0/1,M10.5.0", "2025/05/10 20:00", 1761440400},
    {"Kathmandu", "<+0545>-5:45", "2025/05/11 00:45"},
    {"Sydney", "AEST-10AEDT,M10.1.0,M4.1.0/3", "2025/05/11 05:00", 1775318400},
    {"Tokyo", "JST-9", "2025/05/11 04:00"},
};

struct Abroad : StoreWorld, testing::WithParamInterface<Place> {
    Abroad() {
        setenv("TZ", GetParam().zone, 1);
        tzset();
        become("customer");
        store.sheet = nullptr;
        purchases.Initialize({nullptr, [] {}});
    }
    void skipTo(int64_t time) { lockstep.skip(std::chrono::seconds(time - pool.getNowUnixTime())); }
    // How many prisms of the day the server has counted then.
    int32_t buySixty() {
        int64_t had = pool.getRealMoneyCoin_Yusyou();
        store.buy("city.coin1");
        waitFor("them", [&] { return pool.getRealMoneyCoin_Yusyou() > had; });
        pilot.play(0.1);
        return pool.player().flags.chargenum.n;
    }
};

}  // namespace

TEST_P(Abroad, TheGameKeepsItsWord) {
    screens.ChangeScreen(ScreenName::Shop, SHOP_CATEGORY::ONE_ITEM);
    waitFor("the bazaar", [&] { return shows("mTextUpdatedProductsTime"); });
    EXPECT_THAT(textOf("mTextUpdatedProductsTime"), testing::EndsWith(GetParam().newGoods));
    screens.AddDialog(ScreenName::DialogChargePrivilegeConfirm);
    waitFor(ScreenName::DialogChargePrivilegeConfirm);
    EXPECT_EQ(textOf("mTextTodayRemainingTimeNum"), "11時間59分");
    EXPECT_THAT(pool.getVoiceReleasedConditionTexts(10001, 82), testing::HasSubstr("4月4日"));

    // Midnight in Los Angeles, Sydney, Japan, Kathmandu and London.
    constexpr std::chrono::minutes kMidnights[] = {4h, 11h, 12h, 15h + 15min, 20h};
    const int64_t noon = pool.getDayStart() + 12h / 1s;
    for (auto later : kMidnights) {
        skipTo(noon + later / 1s + 1);
        int32_t counted = pool.getTodayPurchasedPrismNum();
        EXPECT_EQ(buySixty(), counted + 60) << later / 1min;
    }

    skipTo(noon + (32h + 5min) / 1s);  // 20:05
    EXPECT_NEAR(pool.getWorldLiveNextStartTime(), (24h - 5min) / 1s, 1);
    screens.ChangeScreen(ScreenName::GvgMap);
    waitFor(ScreenName::GvgMap);
    EXPECT_EQ(ScreenGvgMap::loaded()->phaseType, ScreenGvgMap::GvgPhaseType::Progress);

    if (int64_t end = GetParam().endOfSummer) {
        skipTo(end + 10);
        PoolFixture::reply(pool, text(R"({"battles": [{"next_battle_time": )", end - 10, "}]}"));
        EXPECT_NEAR(pool.getWaitTimeUntilNextBattle(30), 10, 1);
    }
}

INSTANTIATE_TEST_SUITE_P(Places, Abroad, testing::ValuesIn(kPlaces),
                         [](const auto& row) { return row.param.name; });

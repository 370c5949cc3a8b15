/*
 * Follows one player's presents from the list through receipt to the history, with `now` moved on
 * to see which of them drop out.
 */
#include "server/town/Presents.h"

#include <gmock/gmock.h>

#include "server/core/Calendar.h"
#include "world/battles/Quester.h"

namespace {

using namespace world;
using testing::ElementsAre;

struct PresentBox : Quester {
    std::vector<int> itemsOf(const char* list) const {
        std::vector<int> items;
        for (const json::value& present : result.at("presentboxs").at(list).as_array())
            items.push_back(present.at("itemrec").at("item_id").to_number<int>());
        return items;
    }
};

TEST_F(PresentBox, HasWhatIsOverAtItsEndAndForNoMoreThanAMonth) {
    constexpr int kPrism = 99999, kExpired = 40401, kNew = 40102;
    become("rewards");
    std::string id;
    player.change([&] {
        id = addPresent(player, master(), {.cause = 1, .item = kNew, .sent = now})
                 .at("present_id")
                 .as_string();
    });
    ask("presentbox/list");
    EXPECT_THAT(itemsOf("present_lists"),
                ElementsAre(kPrism, kPrism, 40301, 20504, kNew, kExpired));
    EXPECT_THAT(itemsOf("present_histories"), ElementsAre(40501, 40102));

    // The month is 30 days: 10 had passed already, these 20 complete it, and the 1 puts it past
    // the limit.
    now += 20 * Calendar::kDay + 1;  // it expired ten days before that
    ask("presentbox/receipts", {id});
    EXPECT_THAT(itemsOf("present_items"), ElementsAre(kNew));
    EXPECT_THAT(itemsOf("present_lists"), ElementsAre(kPrism, kPrism, 40301, 20504));
    EXPECT_THAT(itemsOf("present_histories"), ElementsAre(kNew));
    // The 4 still listed, the 1 received just now and the 2 letters make 7, so what has dropped
    // out of the lists is gone from the player's data too.
    EXPECT_EQ(player.own().at("presents").as_array().size(), 7u);  // with two letters
}

}  // namespace

/*
 * Checks what the pool says about presents after server replies: which can still be received,
 * which tab holds them and what came out of them. A test feeds JSON through reply() and then asks
 * the pool. Time is the fixture's `now`, which a test moves by hand, so a deadline can pass
 * without new data.
 */
#include "engine/core/Log.h"
#include "pool/PoolFixture.h"
#include "records/replies/RewardRecords.h"

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Presents = PoolFixture;

TEST_F(Presents, CanBeReceivedUntilTheirLastSecond) {
    EXPECT_FALSE(pool.isCanReceivePresentList());
    // The second of the limit itself still counts: at `now` present 2, limited to `now`, is open,
    // while present 1 with now - 1 is EXPIRED. Messages are judged apart from presents, and the
    // only one here is over.
    reply(text(
        R"({"presentboxs": {"present_lists": [{"present_id": "1", "limit_recieve_timestamp": )",
        now - 1, R"(}, {"present_id": "2", "limit_recieve_timestamp": )", now,
        R"(}], "present_char_messages": [{"limit_recieve_timestamp": )", now - 1, "}]}}"));
    EXPECT_EQ(pool.getPresentBox_UketoriStatus(*pool.getPresentBox_PresentListALL()[0]),
              pool.EXPIRED);
    EXPECT_TRUE(pool.isCanReceivePresentList());
    EXPECT_FALSE(pool.isCanReceiveMessageList());
    now += 1;
    EXPECT_FALSE(pool.isCanReceivePresentList());
}

TEST_F(Presents, AreFoundInTheirTab) {
    const char* box =
        R"({"presentboxs": {"present_lists": [{"present_id": "1", "message": "贈り物"}],
        "present_histories": [{"present_id": "1", "char_message": "ありがとう"}, {"present_id": "2"}],
        "present_char_messages": [{"present_id": "3"}, null]}})";
    reply(box);
    EXPECT_EQ(pool.GetPresentMessageDataByID("1", pool.PRESENT_TAB_UKETORI)->message, "贈り物");
    // Id 1 stands for different records in two tabs, so the tab decides. A history entry with a
    // char_message has the status MESSAGE, one without it UKETORI.
    auto old = pool.GetPresentMessageDataByID("1", pool.PRESENT_TAB_RIREKI);
    EXPECT_EQ(pool.getPresentBox_RirekiStatus(*old), pool.MESSAGE);
    old = pool.GetPresentMessageDataByID("2", pool.PRESENT_TAB_RIREKI);
    EXPECT_EQ(pool.getPresentBox_RirekiStatus(*old), pool.UKETORI);

    // A message can still be read when its present has been received.
    pool.SetTemporaryPresentData(pool.GetPresentMessageDataByID("3", pool.PRESENT_TAB_MESSAGE));
    reply(R"({"presentboxs": {"present_char_messages": []}})");
    EXPECT_TRUE(pool.GetPresentMessageDataByID("3", pool.PRESENT_TAB_MESSAGE));
    // The kept record answers for the message tab and its own id, 3, but not for another tab or
    // id.
    EXPECT_FALSE(pool.GetPresentMessageDataByID("3", pool.PRESENT_TAB_UKETORI));
    EXPECT_FALSE(pool.GetPresentMessageDataByID("4", pool.PRESENT_TAB_MESSAGE));
}

TEST_F(Presents, ShowWhatCameOutOfThem) {
    EXPECT_THAT(pool.getPresentBoxReceiveItemDataAll(), IsEmpty());
    EXPECT_FALSE(pool.isPresentReceiveAll_PartFailed());
    reply(
        R"({"presentboxs": {"present_items": [{"itemrec": {"item_id": 5, "num": 1}}, {"itemrec": {"item_id": 5, "num": 2}}],
                              "failed_receipt_present_items": [{"item_id": 6}]}})");
    // Both records are of item 5, but they stay apart as 1 and 2, in the reply's order, and aren't
    // summed to 3.
    std::vector<int> counts;
    for (const auto& item : pool.getPresentBoxReceiveItemDataAll()) counts.push_back(item.num);
    EXPECT_THAT(counts, ElementsAre(1, 2));
    EXPECT_TRUE(pool.isPresentReceiveAll_PartFailed());
}

}  // namespace

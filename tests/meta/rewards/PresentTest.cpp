// The present box, with the sample server behind it.
#include "meta/DialogWorld.h"
#include "meta/rewards/ScreenPresent.h"
#include "records/replies/RewardRecords.h"
#include "server/Methods.h"
#include "server/town/Presents.h"

using namespace game;
using namespace testing;

namespace {

struct PresentBox : DialogWorld {
    void openAs(const std::string& player) {
        become(player);
        open(ScreenName::Present);
    }
    // Takes the text while the message is in front, then waits until it has gone by itself.
    // Callers can tap in the box straight away.
    std::string rewardMessage() {
        waitFor(ScreenName::TextMessageCommon);
        std::string message = textOf("Text_Detail");
        waitFor(ScreenName::Present);
        return message;
    }
    // The counterpart of rewardMessage for a receipt that didn't fully succeed. This dialog has to
    // be answered, as it waits for its OK.
    void acceptPartFailed() {
        waitFor(ScreenName::DialogMultipurpose);
        EXPECT_THAT(textOf("text_MainMassage"), HasSubstr("受け取れない"));
        pilot.tap("DialogMultipurpose/button_Type1_OK");
        waitFor(ScreenName::Present);
    }
    // Counts the list's data rather than its visible cells, so rows outside the view are included.
    size_t rows(const char* list) const { return widget<PresentListScript>(list).cellData.size(); }
};

TEST_F(PresentBox, GivesEverythingOnceAndForGood) {
    openAs("rewards");
    int64_t gold = pool.getGameMoney();
    EXPECT_TRUE(pool.isPresentMarker());
    // The first receipt is lost and sent again by Retry. It must still end as the receipt of a
    // single present, without the word 一括 that belongs to receiving all.
    server->next("lost", "presentbox/receipts");
    pilot.tap("uketoriButton");
    pilot.tap("DialogNetworkError/button_Type4_Retry");
    EXPECT_THAT(rewardMessage(), AllOf(HasSubstr("プリズム ×30"), Not(HasSubstr("一括"))));

    pilot.tap("button_Tab_Message");
    pilot.tap("kaihubutton");
    waitFor(ScreenName::PresentMessageDetail);
    EXPECT_THAT(textOf("messageText"), HasSubstr("花壇"));
    pilot.tap("DialogMessage/button_OK");
    // One letter was opened and received by hand. This button takes the rest, after which the tab
    // is empty and has lost its button and marker.
    pilot.tap("buttonIkkatuMessage");
    EXPECT_THAT(rewardMessage(), HasSubstr("オムライス ×2"));
    EXPECT_TRUE(shows("nothingViewObject"));
    EXPECT_FALSE(shows("buttonIkkatuMessage") || shows("mMarker_Message"));
    picture("no_messages");

    // Fetched just before the button is tapped, so it holds this one receipt: a single call that
    // names three presents.
    const Sent& sent = sentTo("presentbox/receipts");
    pilot.tap("button_Tab_Uketori");
    pilot.tap("buttonIkkatuUketori");
    EXPECT_THAT(rewardMessage(), AllOf(HasSubstr("一括"), HasSubstr("プリズム ×300")));
    EXPECT_THAT(sent, ElementsAre(SizeIs(3))) << "the expired one isn't named";
    EXPECT_FALSE(pool.isPresentMarker());
    pilot.tap("buttonOKButton");

    // The new start shows what the server has kept. The expired present is the one row left, and
    // it must bring back neither a receive button nor a marker.
    restart();
    open(ScreenName::Present);
    EXPECT_EQ(pool.getGameMoney(), gold + 5000);
    EXPECT_EQ(rows("listscriptUketori"), 1u);
    EXPECT_TRUE(shows("kigengireBG"));
    EXPECT_FALSE(shows("uketoriButton") || shows("buttonIkkatuUketori") ||
                 shows("mMarker_Uketori") || pool.isPresentMarker());
    pilot.tap("button_Tab_Rireki");
    EXPECT_EQ(rows("listscriptRireki"), 8u);
}

TEST_F(PresentBox, GivesOneAfterAnotherToQuickHands) {
    openAs("rewards");
    for (int i = 0; i < 2; ++i) {
        // Taps a place on the screen as soon as the box is in front again, with no pause for the
        // list to settle. The second round must get its own present and message.
        pilot.tapAt(pilot.freePlace("uketoriButton").value());
        rewardMessage();
    }
}

TEST_F(PresentBox, TellsWhatHadNoRoomAndOnlyWhatThisReplyBrought) {
    openAs("overflowing");
    pilot.tap("uketoriButton");
    acceptPartFailed();
    // The single present found no room and stays, so both rows are still there. Receiving all then
    // brings one of them through and leaves one.
    EXPECT_EQ(rows("listscriptUketori"), 2u);
    pilot.tap("buttonIkkatuUketori");
    acceptPartFailed();
    EXPECT_EQ(rows("listscriptUketori"), 1u);

    // The pool still holds the failure and the prisms.
    server->rewrite("presentbox/receipts", [](const auto&, std::string) {
        return R"({"presentboxs": {"present_lists": []}})";
    });
    pilot.tap("uketoriButton");
    EXPECT_THAT(rewardMessage(), Not(HasSubstr("プリズム")));
}

TEST_F(PresentBox, SaysNothingOfSuccessWhenACallFails) {
    openAs("gifts");
    for (const char* button : {"uketoriButton", "buttonIkkatuUketori", "kaihubutton"}) {
        // The first two buttons belong to the tab that opens first, the third to the messages.
        if (!shows(button)) pilot.tap("button_Tab_Message");
        server->next("ok", "presentbox/receipts");
        pilot.tap(button);
        acceptError();
        // Half a second is time enough for a wrong message of success to come to the front, where
        // the next line would find it.
        pilot.play(0.5);
        EXPECT_EQ(screens.CurrentFrontmostScreenId(), ScreenName::Present) << button;
    }
    auto& letters = widget<PresentListScript>("listscriptMessage").object();
    EXPECT_THAT(letters.findAll<PresentMessageCell>(true), SizeIs(3));
    EXPECT_THAT(letters.findAll<CustomButton>(true), SizeIs(2)) << "one has expired";

    // Names a failed item but no list of presents at all. The dialog about what couldn't be
    // received must come even so.
    server->rewrite("presentbox/receipts", [](const auto&, std::string) {
        return R"({"presentboxs": {"failed_receipt_present_items": [{"item_id": 20504}]}})";
    });
    pilot.tap("kaihubutton");
    acceptPartFailed();
}

TEST_F(PresentBox, FetchesWhatComesWhileItIsOpenAndEmpty) {
    openAs("growing");
    EXPECT_TRUE(shows("nothingViewObject"));
    // Runs at the server together with its next call. The box is open with nothing in it at that
    // moment, and has to fetch the present without being touched.
    server->addToNext([](world::Call& call) {
        addPresent(call.player, call.master, {.cause = 8, .item = 99999, .sent = call.now});
    });
    result(NetworkManager::callGetStageListNoMask());
    waitFor("the present", [&] { return shows("uketoriButton"); });
}

TEST_F(PresentBox, IsGuardedByTheServer) {
    openAs("rewards");
    // The ids are copied out as strings, because waiting refers to the pool's own list and the
    // calls below may change it.
    const auto& waiting = pool.getPresentBox_PresentListALL();
    std::string good = waiting.front()->present_id, expired = waiting.back()->present_id;
    std::string taken = pool.getPresentBox_RirekiListALL().front()->present_id;
    using Ids = std::vector<std::string>;
    // No id, an unknown one, an expired one, one already taken, and the same one twice. Where a
    // good id stands beside a bad one, the whole call must be refused.
    for (const Ids& ids :
         {Ids{}, Ids{good, "nothing"}, Ids{good, expired}, Ids{good, taken}, Ids{good, good}}) {
        // Started without waiting for its result, since the call doesn't end until the error
        // dialog has been accepted.
        auto asked = start(bag, call(NetworkManager::callPresentReceiveOne, ids));
        acceptError();
        waitFor("the refusal", [&] { return asked->isDone(); });
        EXPECT_FALSE(asked->result().value());
    }
    // None of the refused calls may have used up the good present, so on its own it can still be
    // received.
    EXPECT_TRUE(result(call(NetworkManager::callPresentReceiveOne, good)));
}

}  // namespace

/*
 * Checks which banners and running messages the pool offers, and the addresses it builds for the
 * notice and help pages. Each test feeds in master rows and server replies and then asks the pool,
 * and what one reply sets still holds for the later steps of that test.
 */
#include "base/addresses/AppDefine.h"
#include "pool/PoolFixture.h"

using namespace game;
using testing::ElementsAre;

namespace {

using Banners = PoolFixture;

TEST_F(Banners, RotateWhileTheyRun) {
    now = 1000;
    master(R"({"campaigndata": [
        {"ID": 9, "begin": 0, "end": 1000, "viplv_min": -1, "priority": 1},
        {"ID": 10, "begin": 1000, "end": 2000, "viplv_min": 2, "viplv_max": 3, "priority": 1},
        {"ID": 11, "begin": 1001, "end": 2000, "viplv_min": -1},
        {"ID": 12, "begin": 0, "end": 2000, "viplv_min": 0, "viplv_max": 1},
        {"ID": 13, "begin": 0, "end": 2000, "viplv_min": -1, "priority": 5}]})");
    auto shown = [&] {
        std::vector<std::string> ids;
        for (const auto& banner : pool.getRotationBannerList()) ids.push_back(banner.iD);
        return ids;
    };
    // Both ends of a period count: at 1000 banner 9 is still shown, while 11 begins a second
    // later. A minimum of -1 admits everyone. The higher priority leads, so 13 with 5 comes before
    // 9 with 1.
    EXPECT_THAT(shown(), ElementsAre("13", "9", "12"));
    reply(R"({"pc": {"vip_level": 3}})");
    // VIP level 3 swaps 12 for 10, and of two with priority 1 the higher ID comes first.
    EXPECT_THAT(shown(), ElementsAre("13", "10", "9"));
}

TEST_F(Banners, RunThreeMessagesAtMost) {
    master(R"({"markerlist": [{"ID": 4, "attach_marqueid": 2}, {"ID": 12, "attach_marqueid": 6}],
               "marqueelist": [
        {"ID": 1, "id_name": 14, "priority": 3, "enable": 1, "message_jp": "お知らせ"},
        {"ID": 2, "id_name": 2, "priority": 2, "enable": 1, "message_jp": "ガチャ"},
        {"ID": 3, "id_name": 10, "priority": 2, "enable": 1, "message_jp": "プレゼント"},
        {"ID": 4, "id_name": 10, "priority": 1, "enable": 0, "message_jp": "?"},
        {"ID": 6, "id_name": 12, "priority": 1, "enable": 1, "message_jp": "対戦"},
        {"ID": 5, "id_name": 13, "priority": 4, "enable": 1, "message_jp": "チャット"}]})");
    EXPECT_THAT(pool.getMarquieMessageList(), ElementsAre());
    chat.newMessage[2] = true;
    reply(R"({"pc": {"notify_dots": [4, 12]}})");  // her level keeps the battles closed
    EXPECT_THAT(pool.getMarquieMessageList(), ElementsAre("ガチャ", "チャット"));
    reply(R"({"pc": {"notify_dots": [4, 11]}, "last_info_time": 5})");
    // Here the lowest priority leads. The chat is still new, but its 4 makes it the fourth, so it
    // is cut off.
    EXPECT_THAT(pool.getMarquieMessageList(), ElementsAre("ガチャ", "プレゼント", "お知らせ"));
}

TEST_F(Banners, KnowTheirPages) {
    SettingSaveData::SaveNoticeWatchTime(-1);
    EXPECT_EQ(pool.GetNoticeUrl(), AppDefine::getNoticeInfoPath() + "android/?t=4294967295");
    EXPECT_EQ(pool.GetHelpUrl("1", ""), AppDefine::getHelpFilePath());
    EXPECT_EQ(pool.GetHelpUrl("1", "2"), AppDefine::getHelpFilePath() + "?first=1&second=2");
}

}  // namespace

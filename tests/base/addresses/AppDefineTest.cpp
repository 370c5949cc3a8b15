/*
 * Compares what AppDefine builds with expectations written out in full: resource paths, the
 * shortened version and the address of a support mail. The paths are pure results of their
 * arguments, whereas the version and the mail also depend on shared settings and loaded wording.
 * Tests that change the shared values reset them at the end, because later tests in the same
 * process would read them too.
 */
#include "base/addresses/AppDefine.h"

#include <gmock/gmock.h>

#include "base/addresses/PageAddresses.h"
#include "base/Connected.h"
#include "engine/app/App.h"
#include "shell/text/TextManager.h"

using namespace game;

TEST(AppDefine, BuildsPaths) {
    // The padding differs by function: 10 fills five digits as 00010, 12 fills three as 012, and
    // area 3 of a battle background stays as it is.
    std::pair<std::string, std::string> cases[] = {
        {AppDefine::getResourceURL_ITEMICON("14_0001"), "Images/Icon/128/14_0001.png"},
        {AppDefine::getResourceURL_RARITYBG_Equip(10), "Images/Icon/bg/28_0002_00010.png"},
        {AppDefine::getResourceURL_PVP_RANK_MARKER(12), "Images/Common/pvp_ico_ranking_012.png"},
        {AppDefine::getResourceURL_PVPEXCHANGESHOPICON(7), "Images/Icon/128/14_0000_0002.png"},
        {AppDefine::getResourceURL_RESOUCEITEMICON(4), "Images/Icon/40/13_0000_0201.png"},
        {AppDefine::getResourceURL_RESOUCEITEMICON(40501), "Images/Icon/40/13_0000_0211.png"},
        {AppDefine::GetResourceURL_VessamorStandGraphic(12),
         "Images/Chara/full/img_vessamor_00012.png"},
        {AppDefine::GetResourceURL_BattleBackGround(3, "b"), "Images/Battle/BG/20_3/20_3_b.png"},
        {AppDefine::GetResourceURL_Template("Battle/", "Unit"), "Prefab/Battle/Unit.prefab"},
        {AppDefine::GetResourceSoundFilePath("a.ogg"), "SoundData/a.ogg"},
    };
    for (const auto& [path, below] : cases) EXPECT_EQ(path, AppDefine::COMMON_URL + below);
}

TEST(AppDefine, CutsTheVersion) {
    // This is a reference into the shared settings, so each assignment below changes them for
    // everybody until the copy is written back.
    std::string& version = BuildSettings::get().applicationVersion;
    std::string before = version;
    // At most three parts remain. Shorter versions and the empty one pass unchanged.
    std::pair<const char*, const char*> cases[] = {
        {"1.2.3.4", "1.2.3"}, {"1.2", "1.2"}, {"7", "7"}, {"", ""}, {"1.2.3", "1.2.3"}};
    for (const auto& [whole, cut] : cases) {
        version = whole;
        EXPECT_EQ(AppDefine::getApplicationVersion(), cut);
    }
    version = before;
}

TEST(AppDefine, WritesTheSupportMail) {
    engine::App app{{.title = "test", .isVisible = false, .texts = {}}};
    // The mail's body begins with localized wording, so the texts must be loaded and connected
    // before it is built.
    TextManager::instance().ReloadLocalizeText();
    Bag bag;
    Connected<Wording>::connect(bag, TextManager::instance());
    engine::DeviceInfo device;
    // Unescaped, the # would end the query and the & would start another field. The space has to
    // become %20, and the line break after the model %0A.
    device.model = "電話 #1&2";
    std::string mail = AppDefine::getURL_SupportByTitle(device);
    EXPECT_THAT(mail, testing::StartsWith(BuildSettings::get().supportAddress + "?body=%E3%81"));
    EXPECT_THAT(mail, testing::HasSubstr("%E9%9B%BB%E8%A9%B1%20%231%262%0A"));
    EXPECT_THAT(mail, testing::EndsWith(AppDefine::getApplicationVersion()));
    // A bare address gets "mailto:" in front, while one that already has a scheme keeps it. The @
    // in the https address must not make it pass for a mail address.
    for (const auto& [given, opened] :
         {std::pair("help@example.com", "mailto:help@example.com?body="),
          {"mailto:help@example.com", "mailto:help@example.com?body="},
          {"https://example.com/@help", "https://example.com/@help?body="}}) {
        PageAddresses::supporturl = given;
        EXPECT_THAT(AppDefine::getURL_SupportByTitle(device), testing::StartsWith(opened));
    }
    PageAddresses::supporturl.clear();
}

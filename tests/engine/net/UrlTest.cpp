/*
 * Checks how a link is resolved against its page's address, and which hosts count as this device.
 */
#include "engine/net/Url.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Url, LinksLeadFromTheirPage) {
    struct {
        std::string page, link, expected;
    } cases[] = {
        {"http://a.jp/x/y?q=1", "z", "http://a.jp/x/z"},
        {"http://a.jp/x/y", "/z#part", "http://a.jp/z#part"},
        {"https://a.jp/x", "//b.jp/z", "https://b.jp/z"},
        {"https://a.jp/x/y", "../../../z", "https://a.jp/z"},
        {"file:///help/index.htm", "town.htm", "file:///help/town.htm"},
        {"file:///help/index.htm", "#end", "file:///help/index.htm#end"},
        {"http://a.jp/", "mailto:a@b.jp", "mailto:a@b.jp"},
        {"http://a.jp/", "", "http://a.jp/"},
        {"no page", "z", ""},
    };
    // An empty expectation stands for no result: "no page" is no address to start from, so even
    // the plain link z leads nowhere.
    for (const auto& c : cases) EXPECT_EQ(joinUrl(c.page, c.link), c.expected) << c.link;
}

TEST(Url, KnowsThisDeviceFromOnesThatLookLikeIt) {
    auto isHere = [](const std::string& host) {
        return parseUrl("http://" + host + "/").value().isThisDevice();
    };
    for (const char* host :
         {"localhost", "127.0.0.1:80", "127.9.8.7", "[::1]", "[0:0:0:0:0:0:0:1]"}) {
        EXPECT_TRUE(isHere(host)) << host;
    }
    for (const char* host : {"127.example.com", "127.0.0.1.example.com", "localhost.example.com",
                             "127.0.0.1@example.com", "128.0.0.1", "[::2]"}) {
        EXPECT_FALSE(isHere(host)) << host;
    }
}

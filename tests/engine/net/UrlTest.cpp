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
    for (const auto& c : cases) EXPECT_EQ(joinUrl(c.page, c.link), c.expected) << c.link;
}

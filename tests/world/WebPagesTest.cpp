#include <gtest/gtest.h>

#include "server/GameServer.h"
#include "server/hosts/WebPages.h"

using namespace world;

// The build with the sanitizers has its pictures by a link to the ordinary one.
TEST(WebPages, ServeTheirBanners) {
    HttpRequest request;
    request.method = "GET";
    request.target = std::string(WebPages::kPath) + "banners/banner_welcome.png";
    auto answer = WebPages(GameServer::dataFolder()).answer(request);
    ASSERT_TRUE(answer);
    EXPECT_TRUE(answer->body.starts_with("\x89PNG"));
}

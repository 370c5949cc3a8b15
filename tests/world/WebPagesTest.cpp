#include <gtest/gtest.h>

#include "engine/io/Files.h"
#include "engine/io/TemporaryFolder.h"
#include "server/GameServer.h"
#include "server/hosts/WebPages.h"

using namespace world;

// The build with the sanitizers has its pictures by a link to the ordinary one.
TEST(WebPages, ServeTheirBannersDrawnOrPainted) {
    HttpRequest request;
    request.method = "GET";
    request.target = std::string(WebPages::kPath) + "banners/banner_welcome.png";
    auto answer = WebPages(GameServer::dataFolder()).answer(request);
    ASSERT_TRUE(answer);
    EXPECT_TRUE(answer->body.starts_with("\x89PNG"));

    TemporaryFolder build;
    engine::files::write(build / "resources/Images/banners/banner_welcome.png", "painted");
    answer = WebPages(build / "world").answer(request);
    ASSERT_TRUE(answer);
    EXPECT_EQ(answer->body, "painted");
}

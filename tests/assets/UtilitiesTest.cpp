#include <atomic>

#include "assets/AssetServer.h"
#include "assets/connection/Rijndael.h"
#include "assets/connection/Udp.h"
#include "assets/framework/Notifications.h"
#include "assets/storage/URLCache.h"
#include "base/device/Ciphers.h"

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

TEST(FilePersistence, StaysBelowItsBase) {
    TemporaryFolder folder;
    FilePersistence files(folder / "base");
    EXPECT_THAT(files.FileNamesInDomain("a"), IsEmpty());
    EXPECT_TRUE(files.Append("a", "one", "1"));
    EXPECT_TRUE(files.Append("a", "one", "2"));
    EXPECT_TRUE(files.Update("a", ".hidden", "3"));
    std::string whole = folder / "base/a/one";
    EXPECT_THAT(files.FileNamesInDomain("a"), ElementsAre(whole));
    EXPECT_EQ(files.Load("a", whole), "12");  // a full path stands for itself

    engine::LogListener silent([](auto, auto&) {});
    for (const std::string& outside : {folder / "own", std::string("../../own")}) {
        EXPECT_FALSE(files.Update("a", outside, "4"));
        EXPECT_FALSE(engine::files::size(folder / "own"));
    }
    EXPECT_FALSE(files.Delete("a", "two"));
    EXPECT_TRUE(files.DeleteByDomain("a"));
    EXPECT_FALSE(files.DeleteByDomain("a"));
}

TEST(Ciphers, AreTheUsualOnes) {
    EXPECT_EQ(RIPEMD::RIPEMD160("message digest", "key"),
              "9cb30a42f406ceebf09839f72a686afdd89a07d7");
    std::string key = Base64::ConvertToBytes("K34VFiiu0qar9xWICc9PPHYucWDzi02lanhNkEUZDP4=");
    std::string plain = Base64::ConvertToBytes("MkP2qIhaMI0xMZii4DcHNEpAk4IimfMdAILvqY7E5sg=");
    AES256 cipher(key, std::string(32, '\0'));
    std::string secret = cipher.Encrypt(plain);
    EXPECT_EQ(secret.substr(0, 42), "pJQGEV37MKQEGKr6SGm3xqiG/zFgKn3RnIidxk9+Tn");
    EXPECT_EQ(cipher.Decrypt(secret), plain);
    EXPECT_EQ(cipher.Decrypt(cipher.Encrypt("市長")), "市長");
    EXPECT_THROW(cipher.Decrypt("nonsense"), std::invalid_argument);
}

TEST(Udp, TakesOnlyWhatItsPeerSends) {
    std::atomic<int> mine = 0, others = 0;
    UdpReceiver receiver("127.0.0.1", 0,
                         [&](const std::string& bytes) { mine += bytes == "here"; });
    UdpReceiver stranger("127.0.0.2", 0, [&](const std::string&) { ++others; });
    UdpSender(std::string("127.0.0.1"), stranger.port()).SendSync("there");
    UdpSender sender("127.0.0.1", receiver.port());
    EXPECT_EQ(sender.SendSync("here"), 4u);
    while (mine == 0) std::this_thread::yield();
    stranger.Close();
    EXPECT_EQ(others, 0);
    sender.Close();
    EXPECT_EQ(sender.SendSync("here"), 0u);
}

TEST(Notifications, HandOverWhatTheAddressSaid) {
    TemporaryFolder folder;
    engine::files::write(folder / "URLSchemeFile", "city://host%3Fa%3D1%26b%3D2");
    Notifications notifications(folder.path());
    std::vector<Notifications::Parameters> got;
    notifications.SetURLSchemeReceiver([&](const auto& parameters) { got.push_back(parameters); });
    EXPECT_FALSE(engine::files::size(folder / "URLSchemeFile"));
    notifications.OnNativeEvent("URLScheme:city://host?c=3=4&d");
    notifications.OnNativeEvent("URLScheme:city://host/page?a=1");
    notifications.OnNativeEvent("Other:city://host?a=1");
    EXPECT_THAT(got, ElementsAre(ElementsAre(Pair("a", "1"), Pair("b", "2")),
                                 ElementsAre(Pair("c", "3")), IsEmpty()));
}

TEST_F(AssetServer, GivesATokenAndFilesToKeep) {
    waitFor([&] { return client->auth.Auth_IsAuthenticated(); });
    std::string token = folder / "client/files/framework/token.orvanta";
    EXPECT_EQ(engine::files::read(token), "sample-token");
    auto rights = std::filesystem::status(token).permissions();
    EXPECT_EQ(rights, std::filesystem::perms::owner_read | std::filesystem::perms::owner_write);
    asked();
    restart();
    EXPECT_TRUE(client->auth.Auth_IsAuthenticated());

    // A refused token is renewed.
    spoil("/list", [](auto& answer) { answer.status = 401; });
    HttpRequest request;
    request.url = http.address() + "/list";
    HttpAnswer answer = result(Orvanta::Http_Send(request));
    EXPECT_TRUE(answer.status.isAuthFailed);
    EXPECT_FALSE(client->auth.Auth_IsAuthenticated());
    waitFor([&] { return client->auth.Auth_IsAuthenticated(); });
    EXPECT_THAT(asked(), ElementsAre("list", "refresh"));

    offer("a", {});
    auto length = [](const std::string& bytes) {
        if (bytes.empty()) throw std::runtime_error("there is nothing");
        return bytes.size();
    };
    auto load = [&](const char* key, std::function<size_t(const std::string&)> convert) {
        return start(
            bag, client->urlCache.LoadFromURLAs<size_t>("kept", latestList(), convert, {}, key));
    };
    auto first = load("", length), second = load("", length);
    waitFor([&] { return first->isDone() && second->isDone(); });
    EXPECT_GT(*first->result()->object, 0u);
    EXPECT_EQ(first->result()->object, second->result()->object);
    EXPECT_EQ(asked().size(), 1u);

    // What one converter can't read is still there for the next.
    auto refuse = [](const std::string&) -> size_t { throw std::runtime_error("unreadable"); };
    auto refused = load("other", refuse);
    waitFor([&] { return refused->isDone(); });
    EXPECT_TRUE(refused->error());
    auto again = load("other", length);
    waitFor([&] { return again->isDone(); });
    ASSERT_TRUE(again->result());
    EXPECT_EQ(*again->result()->object, *first->result()->object);
}

/*
 * Tests storage below a base folder, ciphers, UDP sockets, the search for the own address and the
 * layout of a manifest. Much of this answers through callbacks, so a test hands out a News as the
 * callback and blocks on it until the answer is there. The files live in a temporary folder, and
 * the sockets use loopback with ports the system picks, which the receiver then names.
 */
#include <arpa/inet.h>
#include <gmock/gmock.h>
#include <unistd.h>

#include <future>

#include "assets/connection/Rijndael.h"
#include "assets/connection/Udp.h"
#include "assets/lists/AppManifestStore.h"
#include "assets/storage/FilePersistence.h"
#include "base/device/Ciphers.h"
#include "base/settings/BuildSettings.h"
#include "engine/core/Log.h"
#include "engine/io/Files.h"
#include "engine/io/TemporaryFolder.h"

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;

namespace {

// What another thread tells, once.
template <class T>
struct News {
    // A promise takes one value: a second call of the teller would throw, so each expected answer
    // needs a News of its own.
    std::promise<T> promise;
    // The callback keeps a pointer to this News, which therefore has to stay where it is until the
    // answer has come.
    auto teller() {
        return [this](const T& news) { promise.set_value(news); };
    }
    // May be called once per News, since get_future throws the second time. The limit turns an
    // answer that fails to come into a failed test instead of one that hangs.
    T wait() {
        auto future = promise.get_future();
        if (future.wait_for(std::chrono::seconds(60)) != std::future_status::ready) {
            throw std::runtime_error("waited in vain");
        }
        return future.get();
    }
};

}  // namespace

TEST(FilePersistence, StaysBelowItsBase) {
    TemporaryFolder folder;
    FilePersistence files(folder / "base");
    EXPECT_THAT(files.FileNamesInDomain("a"), IsEmpty());
    EXPECT_TRUE(files.Append("a", "one", "1"));
    EXPECT_TRUE(files.Append("a", "one", "2"));
    // A name with a leading dot can be written, but the listing below leaves it out.
    EXPECT_TRUE(files.Update("a", ".hidden", "3"));
    std::string whole = folder / "base/a/one";
    EXPECT_THAT(files.FileNamesInDomain("a"), ElementsAre(whole));
    EXPECT_EQ(files.Load("a", whole), "12");  // a full path stands for itself

    engine::LogListener silent([](auto, auto&) {});
    // Seen from base/a, "../../own" is folder/own, so both spellings name the same place outside
    // the base.
    for (const std::string& outside : {folder / "own", std::string("../../own")}) {
        EXPECT_FALSE(files.Update("a", outside, "4"));
        EXPECT_FALSE(files.Append("a", outside, "4"));
        EXPECT_FALSE(files.CreateDirectory(outside));
        EXPECT_FALSE(std::filesystem::exists(folder / "own"));
    }
    EXPECT_TRUE(files.CreateDirectory("b/c"));
    EXPECT_TRUE(files.DeleteByDomain("b/c"));
    EXPECT_FALSE(files.Delete("a", "two"));
    EXPECT_TRUE(files.DeleteByDomain("a"));
    EXPECT_FALSE(files.DeleteByDomain("a"));
}

TEST(FilePersistence, WorksAside) {
    TemporaryFolder folder;
    FilePersistence files(folder / "base");
    engine::files::write(folder / "own/file", "mine");
    engine::LogListener silent([](auto, auto&) {});
    // Gives "done", what was loaded, or the message.
    auto outcome = [](auto begin) {
        News<std::string> news;
        // Writing and deleting call this with nothing, which gives "done"; loading passes the
        // bytes, which come back as text.
        auto done = [&](const auto&... bytes) {
            news.teller()(sizeof...(bytes) ? (toText(bytes) + ... + "") : std::string("done"));
        };
        // Both callbacks refer to the local news, so outcome has to wait here before it returns.
        begin(done, news.teller());
        return news.wait();
    };
// A macro, because a method's name cannot be passed on as a value while it has several overloads.
// OUTCOME(Load, "a", "one") calls files.Load("a", "one", done, failed).
#define OUTCOME(name, ...) \
    outcome([&](auto done, auto failed) { files.name(__VA_ARGS__, done, failed); })
    EXPECT_EQ(OUTCOME(Load, "a", "one"), "file not found:" + (folder / "base"));
    EXPECT_EQ(OUTCOME(Delete, "a", "one"), "domain not found:" + (folder / "base"));
    EXPECT_EQ(OUTCOME(Update, "a", "one", toBytes("1")), "done");
    // In this form, Update makes a new file but refuses to replace one.
    EXPECT_NE(OUTCOME(Update, "a", "one", toBytes("2")), "done");
    EXPECT_EQ(OUTCOME(Append, "a", "one", Bytes{0, 255}), "done");
    // The length is given because a plain literal would end at the zero byte.
    EXPECT_EQ(OUTCOME(Load, "a", "one"), std::string("1\0\xff", 3));

    // The file outside exists, so a refusal cannot come merely from finding nothing there.
    for (const std::string& outside : {folder / "own/file", std::string("../../own/file")}) {
        EXPECT_NE(OUTCOME(Load, "a", outside), "mine");
        EXPECT_NE(OUTCOME(Update, "a", outside + "2", toBytes("3")), "done");
        EXPECT_NE(OUTCOME(Append, "a", outside, toBytes("3")), "done");
        EXPECT_NE(OUTCOME(Delete, "a", outside), "done");
    }
    for (const char* domain : {"../own", ""}) EXPECT_NE(OUTCOME(DeleteByDomain, domain), "done");
    EXPECT_EQ(engine::files::read(folder / "own/file"), "mine");

    EXPECT_EQ(OUTCOME(Delete, "a", "one"), "done");
    EXPECT_FALSE(files.IsExist("a", "one"));
    EXPECT_EQ(OUTCOME(DeleteByDomain, "a"), "done");
    EXPECT_THAT(OUTCOME(DeleteByDomain, "a"), StartsWith("domain not found:"));
}

TEST(Ciphers, AreTheUsualOnes) {
    EXPECT_EQ(RIPEMD::RIPEMD160("message digest", "key"),
              "9cb30a42f406ceebf09839f72a686afdd89a07d7");
    std::string key = Base64::ConvertToBytes("K34VFiiu0qar9xWICc9PPHYucWDzi02lanhNkEUZDP4=");
    std::string plain = Base64::ConvertToBytes("MkP2qIhaMI0xMZii4DcHNEpAk4IimfMdAILvqY7E5sg=");
    AES256 cipher(key, std::string(32, '\0'));
    std::string secret = cipher.Encrypt(plain);
    // 42 Base64 characters carry 252 bits, just short of the first 32 bytes. What follows is
    // checked only by decrypting it.
    EXPECT_EQ(secret.substr(0, 42), "pJDTMM16PYUKKFn3RSc9jmoF/gAkUp4PqRyreq8+Ip");
    EXPECT_EQ(cipher.Decrypt(secret), plain);
    EXPECT_EQ(cipher.Decrypt(cipher.Encrypt("市長")), "市長");
    EXPECT_THROW(cipher.Decrypt("nonsense"), std::invalid_argument);
}

TEST(Udp, TakesOnlyWhatItsPeerSends) {
    // Declared before the receiver, whose callback writes to them, so that they outlive it.
    std::vector<std::string> got;
    News<bool> last;
    UdpReceiver receiver("127.0.0.1", 0, [&](const std::string& bytes) {
        got.push_back(bytes);
        if (bytes == "peer") last.teller()(true);
    });
    // The stranger's stands before the peer's in the same queue.
    int stranger = socket(AF_INET, SOCK_DGRAM, 0);
    sockaddr_in from{AF_INET, 0, {htonl(INADDR_LOOPBACK + 1)}, {}},
        to{AF_INET, htons(receiver.port()), {htonl(INADDR_LOOPBACK)}, {}};
    ASSERT_EQ(bind(stranger, reinterpret_cast<sockaddr*>(&from), sizeof from), 0);
    ASSERT_EQ(sendto(stranger, "stranger", 8, 0, reinterpret_cast<sockaddr*>(&to), sizeof to), 8);
    close(stranger);
    UdpSender sender("127.0.0.1", receiver.port());
    EXPECT_EQ(sender.SendSync("peer"), 4u);
    last.wait();
    receiver.Close();
    EXPECT_THAT(got, ElementsAre("peer"));
    sender.Close();
    EXPECT_EQ(sender.SendSync("peer"), 0u);
}

TEST(Udp, AnswersAndClosesFromItsReceiver) {
    News<std::string> answer;
    News<size_t> sent, sentWhenClosed;
    UdpReceiver remote("127.0.0.1", 0, answer.teller());
    EXPECT_EQ(remote.Send("to nobody"), 0u);
    // The handler may name the receiver it belongs to, since nothing is sent to its port before it
    // is built.
    UdpReceiver receiver(
        "127.0.0.1", 0,
        [&](const std::string& bytes) {
            receiver.Send(bytes + "!");
            receiver.Close();
            sentWhenClosed.teller()(receiver.Send(bytes));
        },
        UdpEndPoint{"127.0.0.1", remote.port()});
    // The sender is a temporary, gone at the end of this line, yet the count of sent bytes still
    // has to arrive.
    UdpSender("127.0.0.1", receiver.port()).Send("hello", sent.teller());
    EXPECT_EQ(sent.wait(), 5u);
    EXPECT_EQ(answer.wait(), "hello!");
    EXPECT_EQ(sentWhenClosed.wait(), 0u);
}

TEST(Udp, FindsTheOwnAddress) {
    BuildSettings::get().addressProbe = "127.0.0.1";
    News<std::string> address;
    IP::LocalIPAddress(address.teller());
    EXPECT_EQ(address.wait(), "127.0.0.1");
}

TEST(Manifests, ArePrettified) {
    // The tab before the first line break is part of the exact text expected.
    EXPECT_EQ(AppManifestStoreSettings::Prettify(R"({"a":"1","b":"2"})"),
              "{\t\n\t\"a\":\"1\",\n\t\"b\":\"2\"\n}");
}

/*
 * Plays a second player against the sample world's server. She creates a city and logs in by
 * JSON-RPC over HTTP, and with the session from that login opens a WebSocket to the chat. The
 * constructor does the first part; connect() or open() must come before anything is said or heard,
 * as there is no socket until then.
 */
#pragma once

#include <boost/json/parse.hpp>
#include <boost/json/serialize.hpp>

#include "engine/net/WebSocket.h"
#include "net/SampleWorld.h"

// Another player of a test's world, who speaks to its servers without a client. In her frames, "|"
// stands for the separator.
class Visitor {
public:
    using Frames = std::vector<std::string>;

    Visitor(SampleWorld& world, std::string device, int worldId = 2)
        : place(std::to_string(worldId)), mWorld(world), mDevice(std::move(device)) {
        ask("city/create", place, mDevice);
        logIn();
    }
    // The device stands in for uid and session, which she has only after this. Both are replaced
    // by each login.
    void logIn() {
        boost::json::value reply = ask("city/login", place, mDevice).at("result");
        session = reply.at("ssid").as_string();
        uid = reply.at("pc").at("uid").as_string();
    }
    bool call(const char* method, const std::string& argument) {
        return ask(method, argument, session).contains("result");
    }

    // With what the server answers.
    Frames connect() {
        open(session);
        return say("helo|" + place);
    }
    // The chat's address comes from the server's version file. A second call replaces the socket
    // of the first.
    void open(const std::string& withSession) {
        auto version = fetch({.url = mWorld.server->versionBase() + "/ver/1.1a/version.json"});
        socket.emplace(std::string(version.at("chaturl").as_string()), "",
                       engine::WebSocket::Secrets{{"X-Ssid", withSession}});
    }
    // With the uid u5, say("helo|2") sends "|u5|helo|2", each bar turned into a zero byte.
    Frames say(const std::string& fields) { return sayRaw("|" + uid + "|" + fields); }
    Frames sayRaw(std::string frame) {
        std::ranges::replace(frame, '|', '\0');
        socket->send(frame);
        return hear();
    }
    // Lets the world play on for 0.1 s and then takes all frames that have arrived, which may be
    // none.
    Frames hear() {
        mWorld.pilot.play(0.1);
        Frames frames;
        while (auto frame = socket->take()) {
            std::ranges::replace(*frame, '\0', '|');
            frames.push_back(*frame);
        }
        return frames;
    }
    bool isClosed() const { return socket->state() == engine::WebSocket::State::Closed; }

    std::string place, uid, session;
    std::optional<engine::WebSocket> socket;

private:
    boost::json::object ask(const char* method, const std::string& argument,
                            const std::string& as) {
        boost::json::object body{{"method", method},
                                 {"params", boost::json::array{argument}},
                                 {"uid", as},
                                 {"ssid", as}};
        return fetch({.method = "POST",
                      .url = mWorld.server->address() + "/city/server/docroot/jsonrpc.php",
                      .body = boost::json::serialize(body)});
    }
    boost::json::object fetch(engine::HttpRequest request) {
        auto exchange = mWorld.ShellFixture::game.app.http.send(std::move(request));
        mWorld.waitFor("an answer", [&] { return exchange->isDone(); });
        return boost::json::parse(exchange->body()).as_object();
    }

    SampleWorld& mWorld;
    std::string mDevice;
};

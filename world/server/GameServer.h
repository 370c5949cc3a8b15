#pragma once

#include <chrono>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace world {

struct Call;

// The game server of the sample world: the version file, the master data and the calls of the game,
// with the chat server beside it. It keeps the players' states in a folder and goes on with them at
// the next start.
class GameServer {
public:
    static constexpr uint16_t kPort = 18080;  // the one that the client's settings name
    // Answered with its folder, where a client in another process finds the keys of its stand-ins.
    static constexpr const char* kFolderPath = "/folder";

    // Port 0: any that is free. The chat takes any, too, unless this is the usual one. Throws
    // PortTaken, and UnusableFile if the folder holds players whom nobody could find any more.
    explicit GameServer(const std::string& folder, uint16_t port = kPort);
    ~GameServer();

    // What the build has made for it to serve: "master.json", "downloads/".
    static std::string dataFolder();

    std::string address() const;      // "http://127.0.0.1:18080"
    std::string versionBase() const;  // what the client calls its version server

    // Whoever logs in next becomes that one of the ready-made players; those who play now must log
    // in again. "/" lists them, too. With an id, that player alone does.
    void play(const std::string& player, const std::string& uid = "");
    std::vector<std::string> readyPlayers() const;
    // For tests about something else: new players have the tutorial behind them, without its gifts.
    void skipTutorials(bool skips = true);
    // For benches, before a client starts: every ready-made player has a LargeAccount.
    void makeAccountsLarge();
    // From now on it also answers what only the development tools ask for.
    void serveDevelopment();

    // From now on it answers as another server might: speak("nulls").
    struct Dialect {
        const char* name;
        const char* what;
    };
    static const std::vector<Dialect>& dialects();
    void speak(const std::string& dialect);
    std::string dialect() const;

    // --- for trying out what can go wrong; "/" tells how to ask for it over HTTP ---
    struct Trouble {
        const char* name;
        const char* what;
    };
    static const std::vector<Trouble>& troubles();
    // The next answers go wrong in this way; with a method or a path, only those to it, while all
    // others pass: next("dropped", "battle/start", 10). An asterisk stands for any part of a path:
    // next("page", "*/girl_*", kForGood).
    void next(const std::string& trouble, const std::string& where = "", int times = 1);
    static constexpr const char* kAnyDownload = "download";  // in place of a path
    static constexpr int kForGood = 1'000'000;               // until troubles are called off
    void callOffTroubles();                                  // those that are still to come
    void closeWorld(int id);  // one of the game's, to those who would enter; 0: all are open
    // From now on every answer takes so long, as on a poor line.
    void slowDown(std::chrono::seconds delay);
    // From now on it carries out some calls only after a while, and answers some later still, so
    // that the answers to several overtake each other.
    void answerUnevenly();
    void shiftClock(std::chrono::seconds shift);  // against the true time, or the steps'
    void setClock(std::int64_t now);              // the same by Unix seconds; it goes on from there
    // From now on, a player's calls of that method get what `change` makes of the result's JSON
    // text; a method that isn't known here has "{}". It is called on the server's thread.
    using Arguments = std::vector<std::optional<std::string>>;
    using Rewrite = std::function<std::string(const Arguments& arguments, std::string result)>;
    void rewrite(const std::string& method, Rewrite change);
    void suspend(const std::string& method);  // it does and refuses nothing, like an unknown one
    // The next call of a player does this, too, and its reply brings what that has changed.
    void addToNext(std::function<void(Call& call)> deed);
    // The methods and paths that have been asked for, in order. When there are twice so many, the
    // older half is forgotten.
    static constexpr size_t kForgotten = 4000;
    std::vector<std::string> asked() const;
    std::vector<std::string> downloaded() const;  // the same of lists, bundles and tokens

    // A trouble that it makes, or a player's call that it has carried out.
    struct Event {
        std::string trouble;  // empty: none
        std::string method;   // empty: nothing was carried out
        Arguments arguments = {};
        bool movesGoods = false;       // she has paid something, or been given something
        std::string result = {};       // as JSON text
        std::string out = {};          // the method or path that has met a trouble for good
        std::chrono::seconds delay{};  // until the answer leaves
    };
    void watch(std::function<void(Event)> tell);  // it is called on the server's thread

    // --- for playing the same way every time; see play/Lockstep.h ---
    // The next method that draws this luck gets it: order("molding", 5) is a miracle.
    void order(const std::string& luck, int value);
    void seed(uint32_t seed);  // of the methods' random numbers
    // From the first call on, its clock and its delays go by the times told here.
    void stepTo(std::chrono::system_clock::time_point now);
    bool keepsWaiting(int port) const;  // the connection from there, by an ordered trouble
    std::string chatAddress() const;
    bool isChatSettled(int port, size_t sent, size_t received) const;  // see SocketServer

private:
    struct State;
    std::unique_ptr<State> mState;
};

}  // namespace world

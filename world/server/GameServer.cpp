/*
 * Runs the game's server: one handler takes the HTTP requests and sorts them into calls of the
 * game, orders that change how the server behaves, downloads and pages. A call is parsed, may meet
 * an ordered trouble, and goes to the entrance if it comes before the login, or else through the
 * session to a method from the table. The public methods set or read the same state, which a mutex
 * shares out between tests and the server's thread. The state's own methods don't lock, and count
 * on the mutex being held already.
 */
#include "server/GameServer.h"

#include <algorithm>
#include <boost/json/parse.hpp>
#include <boost/json/serialize.hpp>
#include <charconv>
#include <ctime>
#include <filesystem>
#include <mutex>
#include <stdexcept>

#include "engine/core/Log.h"
#include "engine/io/Files.h"
#include "engine/io/KeptFile.h"
#include "server/accounts/Accounts.h"
#include "server/accounts/Entrance.h"
#include "server/accounts/LargeAccount.h"
#include "server/accounts/ReadyPlayers.h"
#include "server/accounts/TimeMarks.h"
#include "server/accounts/Tutorial.h"
#include "server/battles/LastLive.h"
#include "server/battles/Raids.h"
#include "server/chat/ChatServer.h"
#include "server/core/Calendar.h"
#include "server/core/GivenResults.h"
#include "server/core/HttpServer.h"
#include "server/core/Master.h"
#include "server/core/SaveFile.h"
#include "server/development/DebugMethods.h"
#include "server/development/EarlierServer.h"
#include "server/development/IssueDesk.h"
#include "server/development/SampleFiles.h"
#include "server/gacha/OddsPage.h"
#include "server/goods/Privileges.h"
#include "server/goods/Purchases.h"
#include "server/hosts/Downloads.h"
#include "server/hosts/SocialNetworks.h"
#include "server/hosts/WebPages.h"
#include "server/Methods.h"
#include "server/Phrasing.h"
#include "server/social/Guilds.h"
#include "server/social/Societies.h"
#include "server/town/Markers.h"
#include "server/Troubles.h"

namespace world {
namespace {

using namespace std::chrono_literals;

constexpr const char* kRpcPath = "/city/server/docroot/jsonrpc.php";
constexpr const char* kVersionPath = "/city/ver/1.1a/version.json";
constexpr const char* kMasterPath = "/city/master.json";

constexpr int kSessionExpired = 2002;
// These two come with their own texts in answerCall, so the errorcode table needs no rows for
// them.
constexpr int kTownClosed = -32001, kNotSaved = -32002;

// A refusal with its own message is sent with that; otherwise the message and options come from
// the row of its code. Without a row it calls itself once more with a message, so that the second
// round ends at the first branch.
json::object errorOf(const Master& master, const Refusal& refusal) {
    if (!refusal.message.empty()) {
        json::object opt{{"dialog_name", "お知らせ"}, {"dialog_type", refusal.dialog}};
        return {{"code", refusal.code}, {"message", refusal.message}, {"opt", std::move(opt)}};
    }
    const json::object* row = master.row("errorcode", refusal.code);
    if (!row) {
        engine::logError("errorcode has no row ", refusal.code);
        return errorOf(master, {refusal.code, "Unknown error"});
    }
    return {{"code", refusal.code}, {"message", row->at("message_jp")}, {"opt", row->at("opt")}};
}

std::string httpDate(std::time_t time) {
    std::tm parts{};
    gmtime_r(&time, &parts);
    // The text has 29 characters and its closing zero, as in "Thu, 01 Jan 1970 00:00:00 GMT", so
    // 32 are enough.
    char text[32];
    std::strftime(text, sizeof text, "%a, %d %b %Y %H:%M:%S GMT", &parts);
    return text;
}

// All that she can pay with or be given.
json::array goodsOf(const Player& player) {
    // Serves as a snapshot to compare before and after a call. Buildings and agents count by their
    // number alone, so a change within one of them doesn't show as moved goods.
    json::array goods{player.all("items"), player.all("payservices"), player.all("pvps"),
                      player.all("equips").size(), player.all("agents").size()};
    for (const char* coin : {"coin_s", "coin_m"}) {
        if (const json::value* amount = player.pc().if_contains(coin)) goods.push_back(*amount);
    }
    return goods;
}

// A day's bonuses come with a login, so home sends her to one. What she has paid for is ended
// first.
bool isOverWithItsDay(Player& player, const Master& master, std::int64_t now) {
    const auto begun = player.pc().at("last_login_time").to_number<std::int64_t>();
    // False as long as the last login was today, and during the tutorial, so that neither is
    // broken off.
    if (Calendar::dayOf(begun) >= Calendar::dayOf(now) || Tutorial{player, master, now}.isRunning())
        return false;
    const auto live = LastLive::of(player);
    // She may be sent away if no live is open, or if the open one is a quest with bossFlag 0. Any
    // other open live is left to be finished first.
    return !live || !live->isOpen() || (live->kind == LastLive::Quest && live->bossFlag == 0);
}

// A call as it comes over the wire.
struct Sent {
    // Takes the body apart and throws BadRequest at the first thing that doesn't fit, so that the
    // methods find texts or nulls alone among the arguments. The id may be any JSON value, since
    // it is just sent back.
    explicit Sent(const std::string& body) {
        json::error_code error;
        json::value read = json::parse(body, error);
        const json::object* call = read.if_object();
        if (error || !call) throw BadRequest("it is no JSON object");
        method = text(*call, "method");
        session = text(*call, "ssid");
        sender = text(*call, "uid");
        if (const json::value* number = call->if_contains("id")) id = *number;
        const json::value* params = call->if_contains("params");
        if (!params || !params->is_array()) throw BadRequest("it has no list of arguments");
        for (const json::value& param : params->get_array()) {
            if (!param.is_string() && !param.is_null()) throw BadRequest("an argument is no text");
            // A null keeps its place as an empty optional; leaving it out would move the later
            // arguments forward.
            arguments.push_back(param.is_null() ? std::nullopt
                                                : std::optional(std::string(param.get_string())));
        }
    }
    // A missing key and a null both read as an empty text, while a number, a list or the like is
    // refused.
    static std::string text(const json::object& call, const char* key) {
        const json::value* value = call.if_contains(key);
        if (value && !value->is_null() && !value->is_string()) {
            throw BadRequest(std::string(key) + " is no text");
        }
        return value && value->is_string() ? std::string(value->get_string()) : "";
    }

    std::string method, session, sender;
    std::string proof;  // that an account of a social network is the sender's
    std::string key;    // the same for all tries of one call; may be empty
    json::value id;
    std::vector<std::optional<std::string>> arguments;
};

}  // namespace

// All that the server keeps while it runs. Members are built in the order of their declaration,
// and several need earlier ones: the societies take the accounts, and the chat takes both along
// with the mutex.
struct GameServer::State {
    State(const std::string& folder, uint16_t port)
        : home(std::filesystem::absolute(folder)),
          accounts(folder),
          societies(folder, accounts),
          chat(folder, port == kPort ? ChatServer::kPort : 0,
               {mutex, accounts, societies, [this] { return now(); }}),
          http(port, [this](const HttpRequest& request) {
              std::lock_guard lock(mutex);
              const bool isUneven = lags && request.target == kRpcPath;
              // An uneven call waits twice. On its first arrival it is sent back to wait without
              // being carried out, and the mutex is free meanwhile, so that others can overtake
              // it. When it returns it is answered, and its answer is held up by a second lag.
              if (isUneven && !request.hasWaited)
                  return HttpAnswer{.delay = lag(), .way = HttpAnswer::Way::AskAgain};
              // Set before the answer is made, because the watcher is told of it from within. With
              // a delay of 2 seconds and a lag of 3 it is 5.
              holdUp = delay + (isUneven ? lag() : 0s);
              HttpAnswer made = answer(request);
              // Added to whatever delay the answer already carries, not put in its place.
              made.delay += holdUp;
              return made;
          }) {
        // The HTTP server may already be taking requests at this point, so the rest of the setup
        // holds the lock as well.
        std::lock_guard lock(mutex);
        // Now that the port is taken, nobody else is writing there.
        engine::files::removeUnfinished(home);
        addPurchases(methods, accounts, folder);
        societies.onJoined = std::bind_front(&ChatServer::welcome, &chat);
    }

    HttpAnswer answer(const HttpRequest& request);
    HttpAnswer answerCall(const HttpRequest& request);
    json::object resultOf(Sent& call);
    void note(const std::string& asked, bool isDownload = false);
    HttpAnswer order(const std::string& what);
    std::string versionFile() const;
    std::string overview();
    void play(const std::string& player, const std::string& uid);
    void next(const std::string& kind, const std::string& where, int times);
    void callOffTroubles();
    std::chrono::seconds lag();
    // The stepped time, if there is one, or else the real time, moved by the shift in both cases.
    // Stepped to 1000 with a shift of 60 it is 1060.
    std::int64_t now() const { return stepped.value_or(std::time(nullptr)) + shift.count(); }

    std::mutex mutex;  // tests and the server's thread
    const std::string home;
    SocialNetworks networks{home};
    Master master{dataFolder() + "/master.json"};
    ReadyPlayers ready{dataFolder() + "/players.json"};
    Accounts accounts;
    Societies societies;
    GivenResults given;
    Methods methods = allMethods();
    Downloads downloads{dataFolder() + "/downloads"};
    WebPages pages{dataFolder()};
    bool isForDevelopment = false;
    EarlierServer earlier;
    IssueDesk desk{home};

    Phrasing phrasing;
    Troubles troubles;
    // The id of the closed world, handed to the entrance with each call that gets that far. The
    // worlds' ids begin at 1, so 0 names none.
    int closedWorld = 0;
    std::map<std::string, Rewrite> rewrites;
    std::function<void(Event)> watcher;
    // Taken out and run by the next call that reaches a method from the table.
    std::function<void(Call&)> added;
    std::chrono::seconds shift{}, delay{};
    std::optional<std::mt19937> lags;  // once it answers unevenly
    std::chrono::seconds holdUp{};     // of the present answer
    std::optional<std::time_t> stepped;
    std::mt19937 random{std::random_device{}()};
    // Ordered outcomes by name. Each call gets a pointer to this map, and a new order overwrites
    // the value under its name.
    std::map<std::string, int> orderedLuck;
    std::vector<std::string> asked, downloaded;

    ChatServer chat;
    HttpServer http;  // last: it answers from the start, and stops before the rest goes
};

GameServer::GameServer(const std::string& folder, uint16_t port)
    : mState(std::make_unique<State>(folder, port)) {}
// Defined here because State is complete only in this file, and the unique_ptr needs that to
// destroy it.
GameServer::~GameServer() = default;

std::string GameServer::dataFolder() {
    return WORLD_FOLDER;
}

std::string GameServer::address() const {
    return mState->http.address();
}
std::string GameServer::versionBase() const {
    return address() + "/city";
}

void GameServer::play(const std::string& player, const std::string& uid) {
    std::lock_guard lock(mState->mutex);
    mState->play(player, uid);
}

std::vector<std::string> GameServer::readyPlayers() const {
    std::vector<std::string> names;
    for (const auto& [name, about] : mState->ready.list()) names.push_back(name);
    return names;
}

// With an id, just that player's session ends. Without one all sessions end, and the kept results
// go too, so that a repeated key isn't answered with what an earlier player got.
void GameServer::State::play(const std::string& player, const std::string& uid) {
    ready.order(player, uid);
    if (!uid.empty()) return accounts.endSessionOf(uid);
    accounts.endSessions();
    given.clear();
}

void GameServer::speak(const std::string& dialect) {
    std::lock_guard lock(mState->mutex);
    if (!mState->phrasing.choose(dialect)) {
        throw std::invalid_argument("there is no dialect " + dialect);
    }
}

std::string GameServer::dialect() const {
    std::lock_guard lock(mState->mutex);
    return mState->phrasing.name();
}

// --- what can go wrong ---

void GameServer::next(const std::string& trouble, const std::string& where, int times) {
    // The name is checked even when times is 0 or less, so that a misspelt trouble is noticed
    // although nothing would be ordered.
    if (std::ranges::find(troubles(), trouble, &Trouble::name) == troubles().end()) {
        throw std::invalid_argument("there is no trouble " + trouble);
    }
    std::lock_guard lock(mState->mutex);
    if (times > 0) mState->next(trouble, where, times);
}

void GameServer::State::next(const std::string& kind, const std::string& where, int times) {
    // The chat's troubles go straight to the chat. Dropping happens at once and takes no heed of
    // where and times, while refusals add up: ordering 2 and then 3 leaves 5. The others wait in
    // troubles until a request is noted.
    if (kind == "chat_dropped") {
        chat.dropAll();
    } else if (kind == "chat_refused") {
        chat.refusals += times;
    } else {
        troubles.order(kind, where, times);
    }
}

void GameServer::callOffTroubles() {
    std::lock_guard lock(mState->mutex);
    mState->callOffTroubles();
}

void GameServer::State::callOffTroubles() {
    troubles.callOff();
    chat.refusals = 0;
}

void GameServer::closeWorld(int id) {
    std::lock_guard lock(mState->mutex);
    mState->closedWorld = id;
}

void GameServer::slowDown(std::chrono::seconds delay) {
    std::lock_guard lock(mState->mutex);
    mState->delay = delay;
}

void GameServer::answerUnevenly() {
    std::lock_guard lock(mState->mutex);
    // Seeded from the server's own generator, so that lags can be repeated if seed was called
    // before. A later seed doesn't touch them.
    mState->lags.emplace(mState->random());
}

// Two of them are shorter than the client's patience.
std::chrono::seconds GameServer::State::lag() {
    constexpr std::chrono::seconds kLags[] = {0s, 0s, 0s, 1s, 3s, 4s};
    // Needs lags to be set, which its callers check. Three of the six entries are 0, so about half
    // of the draws bring no lag.
    return kLags[(*lags)() % std::size(kLags)];
}

void GameServer::watch(std::function<void(Event)> tell) {
    std::lock_guard lock(mState->mutex);
    mState->watcher = std::move(tell);
}

void GameServer::rewrite(const std::string& method, Rewrite change) {
    std::lock_guard lock(mState->mutex);
    // Gives an unknown method an empty body, because a call without one would be refused before
    // its rewrite is reached. A method that exists keeps its own.
    mState->methods.try_emplace(method, [](Call&) {});
    mState->rewrites[method] = std::move(change);
}

void GameServer::shiftClock(std::chrono::seconds shift) {
    std::lock_guard lock(mState->mutex);
    mState->shift = shift;
}

void GameServer::setClock(std::int64_t now) {
    std::lock_guard lock(mState->mutex);
    // Turns a wanted time into a shift, on top of the present one. If it is 1050 with a shift of
    // 50, asking for 2000 adds 950, which makes 1000. The clock then runs on from there, unless it
    // is stepped. In contrast, shiftClock replaces the shift.
    mState->shift += std::chrono::seconds(now - mState->now());
}

void GameServer::suspend(const std::string& method) {
    std::lock_guard lock(mState->mutex);
    // The call still succeeds, with an answer holding just what resultOf adds around each method.
    // The former body is gone.
    mState->methods[method] = [](Call&) {};
}

void GameServer::addToNext(std::function<void(Call&)> deed) {
    std::lock_guard lock(mState->mutex);
    // Holds one deed at a time, so a second one before the next call takes the place of the first.
    mState->added = std::move(deed);
}

void GameServer::skipTutorials(bool skips) {
    std::lock_guard lock(mState->mutex);
    mState->ready.skipsTutorial = skips;
}

void GameServer::makeAccountsLarge() {
    std::lock_guard lock(mState->mutex);
    // The flag is set and its old value tested in one step, so that a second call doesn't raise
    // the table again.
    if (std::exchange(mState->ready.areLarge, true)) return;
    mState->master.raise("vipflag", "can_equip_has", LargeAccount::kMoreRoom);
}

void GameServer::serveDevelopment() {
    std::lock_guard lock(mState->mutex);
    mState->chat.serveDevelopment();
    mState->isForDevelopment = true;
    addDebugMethods(mState->methods);
}

void GameServer::order(const std::string& luck, int value) {
    std::lock_guard lock(mState->mutex);
    mState->orderedLuck[luck] = value;
}

void GameServer::seed(uint32_t seed) {
    std::lock_guard lock(mState->mutex);
    mState->random.seed(seed);
}

void GameServer::stepTo(std::chrono::system_clock::time_point now) {
    {
        std::lock_guard lock(mState->mutex);
        mState->stepped = std::chrono::system_clock::to_time_t(now);
    }
    mState->http.stepTo(now);  // it may carry out calls at once
}

bool GameServer::keepsWaiting(int port) const {
    return mState->http.keepsWaiting(port);
}

std::string GameServer::chatAddress() const {
    return mState->chat.sockets().address();
}

bool GameServer::isChatSettled(int port, size_t sent, size_t received) const {
    return mState->chat.sockets().isSettled(port, sent, received);
}

std::vector<std::string> GameServer::asked() const {
    std::lock_guard lock(mState->mutex);
    // Returns a copy made under the lock, so that the caller can read it while further requests
    // are noted.
    return mState->asked;
}

std::vector<std::string> GameServer::downloaded() const {
    std::lock_guard lock(mState->mutex);
    return mState->downloaded;
}

// --- answers ---

// Notes what is asked for, and chooses the trouble that it gets.
void GameServer::State::note(const std::string& what, bool isDownload) {
    std::vector<std::string>& all = isDownload ? downloaded : asked;
    // Keeps the lists from growing without end. If kForgotten were 100, the list would be cut from
    // 200 back to its newest 100, so that erasing comes once in 100 requests rather than each
    // time.
    if (all.size() == 2 * kForgotten) all.erase(all.begin(), all.begin() + kForgotten);
    all.push_back(what);
    // Has to run before troubles.spoil, troubles.refuse or troubles.present is asked about this
    // request, as they go by what is chosen here.
    troubles.choose(what, isDownload);
    if (watcher && !troubles.present().empty())
        watcher({.trouble = troubles.present(), .out = troubles.lasts() ? what : ""});
}

// Tries the kinds of request in turn, and the first that fits answers. Calls and orders come
// before the files and pages, which share one trouble check further down.
HttpAnswer GameServer::State::answer(const HttpRequest& request) {
    HttpAnswer answer;
    answer.headers.emplace_back("Date", httpDate(now()));
    // 1 << 20 is 1048576 bytes. A body of exactly that size still passes, and a longer one gets
    // status 413, unless the server is there for development.
    constexpr size_t kLongestCall = 1 << 20;  // only a ticket with its screenshot is longer
    if (!isForDevelopment && request.body.size() > kLongestCall) {
        answer.status = 413;
        return answer;
    }
    if (request.method == "POST" && request.target == kRpcPath) {
        HttpAnswer made = answerCall(request);
        // The call made an answer of its own, so the Date header has to be carried over to it.
        made.headers = answer.headers;
        return made;
    }
    if (isForDevelopment && EarlierServer::isAsked(request)) {
        note(EarlierServer::methodOf(request));
        if (!troubles.spoil(answer)) earlier.answer(request, now(), answer);
        return answer;
    }
    if (std::string path = IssueDesk::pathOf(request); isForDevelopment && !path.empty()) {
        note(path);
        if (!troubles.spoil(answer)) desk.answer(request, answer);
        return answer;
    }
    // An order is any POST outside /city/. It isn't noted and gets no trouble, so that calling
    // troubles off can't itself fall to one.
    if (request.method == "POST" && !request.target.starts_with("/city/")) {
        answer = order(request.target);
        if (answer.status == 404) {
            answer.type = "text/plain; charset=utf-8";
            answer.body = "There is no such order, or nobody with that name or id.\n";
        }
        return answer;
    }
    // Looked up before the request is noted, because the note must say whether it is a download.
    // What was found is used further down, if no trouble spoils the answer and no fixed path fits.
    auto file = downloads.answer(request);
    if (!file && isForDevelopment) file = sampleFile(dataFolder(), request);
    note(request.target, file.has_value());
    if (troubles.spoil(answer)) return answer;
    if (request.target == kVersionPath) {
        answer.body = versionFile();
    } else if (request.target == kMasterPath) {
        answer.body = master.document();
    } else if (request.target == kFolderPath) {
        answer.type = "text/plain; charset=utf-8";
        answer.body = home;
    } else if (request.target == "/") {
        answer.type = "text/plain; charset=utf-8";
        answer.body = overview();
    } else if (file) {
        answer.type = file->type;
        answer.body = std::move(file->body);
        // Flips the lowest bit of the middle byte. The length stays the same, so the damage shows
        // in the content alone.
        if (troubles.present() == "damaged") answer.body[answer.body.size() / 2] ^= 1;
    } else if (auto odds = oddsPage(master, request.target)) {
        answer.type = "text/html; charset=utf-8";
        answer.body = std::move(*odds);
    } else if (auto page = pages.answer(request)) {
        answer.type = page->type;
        answer.body = std::move(page->body);
    } else {
        answer.status = 404;
    }
    return answer;
}

std::string GameServer::State::overview() {
    std::string page = "Who plays here, by her id:\n\n";
    accounts.anybody([&](Player& player) {
        // A new player has no name or level yet, and reading them with at would throw.
        if (player.isNew()) return false;
        const json::object& pc = player.pc();
        page += player.uid() + ": " + std::string(pc.at("name").as_string()) + ", rank " +
                std::to_string(pc.at("level").to_number<int>()) + "\n";
        return false;
    });
    page +=
        "\nBecome another player, with POST /play/NAME; the game then goes to its title.\n"
        "/play/NAME/ID is for the player with that id alone (/play/member/u100002):\n\n";
    for (const auto& [name, about] : ready.list()) page += name + ": " + about + "\n";
    page +=
        "\nWhat can go wrong, with POST /next/NAME for the next call, or /next/NAME/METHOD\n"
        "for the next of that method (/next/lost/misc/name_change). /each/NAME/METHOD is for\n"
        "all of them until POST /calm. Bundles are named by their path (/each/page/*/girl_*):\n\n";
    for (const Trouble& one : GameServer::troubles()) {
        page += std::string(one.name) + ": " + one.what + "\n";
    }
    page += "\nHow its answers are written from now on, with POST /speak/NAME:\n\n";
    for (const Dialect& one : GameServer::dialects()) {
        page += std::string(one.name) + ": " + one.what + "\n";
    }
    return page +
           "\nPOST /clock/SECONDS sets the clock ahead (86400 are a day), or back below 0.\n";
}

// Carries out an order given by its path and answers 404 if it knows no such order, trouble,
// dialect or player. It runs inside the handler with the mutex held, so it calls the state's own
// methods and not the public ones, which would lock again.
HttpAnswer GameServer::State::order(const std::string& what) {
    HttpAnswer answer;
    std::string_view path = what;
    const bool isForGood = path.starts_with("/each/");
    if (isForGood || path.starts_with("/next/")) {
        // The first 6 characters are "/next/" or "/each/". In /next/lost/misc/name_change the next
        // slash is at 10, so the name is "lost" and the rest "misc/name_change". Without that
        // slash, end is the path's length and the rest is empty.
        size_t end = std::min(path.find('/', 6), path.size());
        std::string name(path.substr(6, end - 6));
        if (std::ranges::find(GameServer::troubles(), name, &Trouble::name) ==
            GameServer::troubles().end()) {
            answer.status = 404;
        } else {
            next(name, what.substr(std::min(end + 1, what.size())), isForGood ? kForGood : 1);
        }
    } else if (path == "/calm") {
        callOffTroubles();
    } else if (path.starts_with("/play/")) {
        size_t end = std::min(path.find('/', 6), path.size());
        std::string name = what.substr(6, end - 6),
                    uid = what.substr(std::min(end + 1, what.size()));
        // Both the name and the id, if there is one, are checked before anything changes, so that
        // a wrong id doesn't end a session.
        if (ready.has(name) && (uid.empty() || accounts.withId(uid))) {
            play(name, uid);
        } else {
            answer.status = 404;
        }
    } else if (path.starts_with("/speak/")) {
        if (!phrasing.choose(path.substr(7))) answer.status = 404;
    } else if (path.starts_with("/clock/")) {
        std::string_view digits = path.substr(7);
        std::int64_t seconds = 0;
        // Leaves seconds at 0 if no number is found, which puts the shift back to none. A minus
        // sign is read too. The value replaces the shift, so sending 86400 twice is still one day
        // ahead.
        std::from_chars(digits.data(), digits.data() + digits.size(), seconds);
        shift = std::chrono::seconds(seconds);
    } else {
        answer.status = 404;
    }
    return answer;
}

// Turns one call into one JSON-RPC reply. What goes wrong on the way is caught here and written
// into the reply as an error, so that the client gets a body it can read.
HttpAnswer GameServer::State::answerCall(const HttpRequest& request) {
    HttpAnswer answer;
    json::object reply{{"jsonrpc", "2.0"}};
    std::string method;
    try {
        Sent call(request.body);
        constexpr std::string_view kBearer = "Bearer ";
        if (request.authorization.starts_with(kBearer)) {
            call.proof = request.authorization.substr(kBearer.size());
        }
        // The key stays empty unless the chosen dialect knows of keys.
        if (phrasing.knowsKeys()) call.key = request.idempotencyKey;
        // Filled in before the call is carried out, so that an error names its method and id too.
        // If the body couldn't be parsed the reply has neither, and the log shows an empty name.
        reply["method"] = method = call.method;
        reply["id"] = call.id;
        note(method);
        if (troubles.spoil(answer)) return answer;
        reply["result"] = resultOf(call);
        phrasing.write(reply, troubles.present().empty());
    } catch (const Refusal& refusal) {
        reply["error"] = errorOf(master, refusal);
    } catch (const engine::UnusableFile& file) {  // hers, or one that all of her world need
        engine::logError(method, " fails: ", file.what());
        reply["error"] = errorOf(master, {kTownClosed,
                                          "この街の記録を読みこめないため、今は入れません。\n"
                                          "記録は、そのまま残してあります。\n"
                                          "ほかのワールドでは、いつもどおり遊べます。"});
    } catch (const NotSaved& why) {
        engine::logError(method, " fails: ", why.what());
        reply["error"] = errorOf(master, {kNotSaved,
                                          "記録を保存できませんでした。\n"
                                          "サーバーの空き容量が足りないようです。\n"
                                          "空きを増やして、もう一度お試しください。",
                                          Refusal::RetryOrTitle});
    } catch (const BadRequest& why) {  // the client's fault
        engine::logWarning("a call of ", method, " is refused: ", why.what());
        reply["error"] = errorOf(master, {-32602, "サーバーに正しく伝わりませんでした。"});
    } catch (const std::exception& why) {  // our own
        engine::logError(method, " fails: ", why.what());
        reply["error"] = errorOf(master, {-1, "Unknown error"});
    }
    answer.body = json::serialize(reply);
    return answer;
}

// Carries out a parsed call, or throws what answerCall turns into an error. Calls before the login
// are done first, since they have no session; from there on a player is needed. A result is kept
// only at the end, so a call that failed is tried anew when it is repeated.
json::object GameServer::State::resultOf(Sent& call) {
    troubles.refuse();
    if (isForDevelopment && call.method == "sample/create")
        return samplePlayer(accounts, call.arguments);

    // Before the login a device is the caller. Only the day's first login tells of its bonuses.
    if (const json::object* before = given.find("device " + call.sender, call.key)) return *before;
    json::object result;
    // Filled in by position, so the order must follow that of the fields in Entrance.
    Entrance entrance{accounts, societies,   networks,   master,         ready,  now(),
                      random,   call.sender, call.proof, call.arguments, result, closedWorld};
    if (entrance.answers(call.method)) {
        given.keep("device " + call.sender, call.key, result);
        return result;
    }

    Player* player = accounts.find(call.session);
    // The sender and the session in the call must be the same text, besides the session being a
    // known one. Whoever fails this is told that the session is over.
    if (!player || call.sender != call.session) throw Refusal{kSessionExpired};
    // Has the method in it, so that one key used for two methods doesn't bring back the wrong
    // result. A repeated call gets its first result without being carried out again, and so
    // doesn't pay or receive twice.
    const std::string caller = player->uid() + " " + call.method;
    if (const json::object* before = given.find(caller, call.key)) return *before;
    if (call.method == "home/info" && isOverWithItsDay(*player, master, now())) {
        // Ended before the refusal, so that she can't go on with the old session and has to pass
        // through the login, where the bonuses are granted.
        accounts.endSessionOf(player->uid());
        throw Refusal{kSessionExpired,
                      "新しい一日が始まりました！\n"
                      "タイトルから街に入ると、\n"
                      "今日のログインボーナスが届きます。",
                      Refusal::ToTitle};
    }
    auto method = methods.find(call.method);
    if (method == methods.end()) {
        engine::logWarning("allMethods() of the sample server has no ", call.method);
        // -32601 is JSON-RPC's code for a method that isn't found. The log names the method for
        // whoever adds it.
        throw Refusal{-32601, "この機能は準備中です。もう少しお待ちください。"};
    }
    // The arguments are moved out of the call here, so the code below has to read them from made.
    Call made{master, *player, now(), random, result, std::move(call.arguments), &orderedLuck};
    made.society = &societies.of(*player);
    made.isInStep = stepped.has_value();
    bool movesGoods = false;
    made.society->change(*player, [&] {
        takeBackMarksAhead(*player, made.now);
        Privileges privileges{*player, master, made.now};
        privileges.keep();  // a day may have begun
        closeRaids(made);
        // Both snapshots are made only if somebody watches, as they copy whole tables.
        json::array before = watcher ? goodsOf(*player) : json::array();
        method->second(made);
        // Emptied before it runs, so that the deed happens once even if it throws.
        if (auto deed = std::exchange(added, nullptr)) deed(made);
        movesGoods = watcher && goodsOf(*player) != before;
        // Kept a second time, because the method or the deed may have changed what the privileges
        // depend on.
        privileges.keep();
        followGuild(made);
        updateMarkers(*player, *made.society, master, now());
        // Comes last, so that the answer also holds what the privileges, the guild and the markers
        // changed after the method.
        player->writeChanges(result);
    });
    // Told before any rewrite, so the watcher sees the server's true result and not the altered
    // one.
    if (watcher)
        watcher({.trouble = troubles.present(),
                 .method = call.method,
                 .arguments = made.arguments,
                 .movesGoods = movesGoods,
                 .result = json::serialize(result),
                 .delay = holdUp});
    if (auto change = rewrites.find(call.method); change != rewrites.end())
        result = json::parse(change->second(made.arguments, json::serialize(result))).as_object();
    given.keep(caller, call.key, result);
    return result;
}

// Tells the game where everything is, built from the address that the server has at the moment, so
// that it holds for any port. The page names are put right behind the path of the web pages, which
// therefore has to end in a slash.
std::string GameServer::State::versionFile() const {
    std::string here = http.address();
    std::string web = here + WebPages::kPath;
    return json::serialize(json::object{
        {"name", "sample world"},
        {"appstore_url", web + "store/"},
        {"googleplay_url", web + "store/"},
        {"smartbeat", "1"},
        {"gameserverurl", here + kRpcPath},
        {"sddataurl", here + kMasterPath},
        {"infourl", web + "info/"},
        {"helpurl", web + "help/"},
        {"assetbandleurl", here + Downloads::kPath},
        {"chaturl", chat.sockets().address()},
        {"supportmail", "mailto:support@example.com"},
        {"legalurl", web + "legal/"},
    });
}

}  // namespace world

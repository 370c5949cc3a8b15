/*
 * Takes frames from chat sockets, checks who sends them, keeps the lines in the history of the
 * sender's world and passes them on to whoever may read them. A connection becomes a guest in
 * accept(), but has no uid or society until greet() has matched its session to a player; only then
 * do enter() and post() work. Both tellRoom() and tellTwo() keep a line first and then say it to
 * each guest concerned. The socket callbacks take the game's lock themselves, while welcome() and
 * dropAll() rely on their caller for it.
 */
#include "server/chat/ChatServer.h"

#include <algorithm>
#include <sstream>

#include "engine/core/Log.h"
#include "server/accounts/Accounts.h"
#include "server/battles/Rows.h"
#include "server/core/DataFile.h"
#include "server/GameServer.h"
#include "server/social/Societies.h"

namespace world {
namespace {

// The room for all, the author of the server's own lines, and the author in a frame that only
// names a room.
constexpr const char *kWorld = "world", *kSystem = "s", *kNoLine = "+";

std::vector<std::string> fieldsOf(const std::string& frame) {
    std::vector<std::string> fields;
    // The added end mark keeps an empty last field, which getline would otherwise swallow: "a", a
    // zero and nothing more gives "a" and "", not just "a".
    std::istringstream rest(frame + '\0');
    for (std::string field; std::getline(rest, field, '\0');) fields.push_back(field);
    return fields;
}

std::string bySystem(const std::string& words) {
    // The same three parts as a player's body: name, icon, text.
    return "-,0," + words;
}

}  // namespace

ChatServer::ChatServer(std::string folder, uint16_t port, Game game)
    : mFolder(std::move(folder)),
      mGame(std::move(game)),
      mScript(readDataFile(GameServer::dataFolder() + "/chat.json")),
      mSockets(port, {[this](int from, const auto& handshake) { return accept(from, handshake); },
                      [this](int from, const std::string& frame) { hear(from, frame); },
                      [this](int from) {
                          std::lock_guard lock(mGame.mutex);
                          mGuests.erase(from);
                          if (mSamples) mSamples->forget(from);
                      }}) {}

void ChatServer::dropAll() {
    // The map is emptied first, so frames still coming from these ports find no guest in hear()
    // and are ignored.
    for (const auto& [port, guest] : std::exchange(mGuests, {})) mSockets.drop(port);
}

// --- what clients send ---

bool ChatServer::accept(int port, const SocketServer::Handshake& handshake) {
    std::lock_guard lock(mGame.mutex);
    // Each refused connection uses up one, so with 2 the third gets in again.
    if (refusals > 0) {
        --refusals;
        return false;
    }
    if (handshake.target == SampleSockets::kEchoPath) {
        if (!mSamples) return false;
        mSamples->echoTo(port);
    }
    // Assigned, not inserted, so that nothing of an earlier guest on the same port stays.
    mGuests[port] = {port, handshake.session};
    return true;
}

void ChatServer::hear(int port, const std::string& frame) {
    enum { kEmpty, kSender, kCommand, kPlace, kBody };
    std::lock_guard lock(mGame.mutex);
    auto found = mGuests.find(port);
    if (found == mGuests.end()) return;
    Guest& guest = found->second;
    // The exchange marks her as having spoken whatever the frame is, so only a connection's first
    // frame can show that it is of the older kind.
    bool isOlder = !std::exchange(guest.hasSpoken, true) && SampleSockets::entersRoom(frame);
    if (mSamples && (isOlder || mSamples->knows(port)))
        return mSamples->hear(port, frame, mGame.now());
    if (isOlder) return mSockets.drop(port);

    std::vector<std::string> fields = fieldsOf(frame);
    // A frame starts with a zero, which makes the first field empty. After it come sender, command
    // and place, and a hello needs no more than these.
    if (fields.size() <= kPlace || !fields[kEmpty].empty()) return;
    if (fields[kCommand] == "helo") return greet(guest, fields[kSender], fields[kPlace]);
    // Without a society she hasn't been greeted yet. Afterwards she can speak only under her own
    // uid, and a frame has exactly five fields, even where "enter" makes no use of the body.
    if (!guest.society || fields[kSender] != guest.uid || fields.size() != kBody + 1) return;
    // Checked for each frame, for she may have logged in elsewhere since her hello.
    if (!isLoggedIn(guest)) return mSockets.drop(port);
    if (fields[kCommand] == "enter") enter(guest, fields[kPlace]);
    if (fields[kCommand] == "send") post(guest, fields[kPlace], fields[kBody]);
}

void ChatServer::greet(Guest& guest, const std::string& uid, const std::string& world) {
    // The session from the handshake decides who she is; the uid and the world in the frame only
    // have to agree with it.
    Player* player = mGame.accounts.find(guest.session);
    if (!player || player->uid() != uid || std::to_string(numberAt(player->pc(), "world")) != world)
        return mSockets.drop(guest.port);
    guest.uid = uid;
    guest.society = &mGame.societies.of(*player);
    // Before the recounts, or a new player's letters would be missing from the partners gone
    // through below.
    bringLetters(guest, *player);
    recount(guest, kWorld, kWorld);
    for (const std::string& partner : historyOf(*guest.society).partnersOf(uid))
        recount(guest, "*" + partner, ChatHistory::roomOfTwo(uid, partner));
}

void ChatServer::enter(Guest& guest, const std::string& room) {
    if (!isMember(guest, room)) return;
    // One guild room at a time: tellRoom() compares with this, so a member who hasn't entered
    // hears nothing live.
    guest.guild = room;
    recount(guest, room, room);
}

void ChatServer::post(const Guest& guest, const std::string& room, const std::string& body) {
    // A body is name, icon and text, hence two commas at least; more belong to the text. From
    // "X,5,hi" only ",5,hi" is used, behind her real name.
    if (std::ranges::count(body, ',') < 2) return;
    const Society& society = *guest.society;
    // Icon and text are hers to choose, but not as whom she speaks.
    std::string line = nameOf(society, guest.uid) + body.substr(body.find(','));
    if (room == kWorld || isMember(guest, room)) return tellRoom(society, room, guest.uid, line);
    if (!room.starts_with('*')) return;
    std::string partner = room.substr(1);
    // No profile, no such partner: nothing is kept, and no room comes into being.
    if (society.profile(partner, mGame.now()).empty()) return;
    tellTwo(society, guest.uid, partner, line);
    if (partner == textAt(mScript, "who_answers")) answer(guest, partner);
}

// With the next of her answers.
void ChatServer::answer(const Guest& guest, const std::string& neighbour) {
    // Which answer is due isn't stored anywhere but read from the room's kept lines. The last
    // answer found there sets the next: after number 2 of three, next is 3, and 3 % 3 starts again
    // at 0. It's also 0 when no kept line of hers matches. The script must have at least one
    // answer.
    const json::array& answers = listAt(mScript, "answers");
    const Society& society = *guest.society;
    size_t next = 0;
    for (const auto& line : historyOf(society).of(ChatHistory::roomOfTwo(guest.uid, neighbour))) {
        auto given = std::ranges::find_if(answers, [&](const json::value& words) {
            // Only the end is compared, since name and icon stand before the words.
            return line.body.ends_with(std::string_view(words.as_string()));
        });
        if (line.author == neighbour && given != answers.end()) next = given - answers.begin() + 1;
    }
    std::string words(answers[next % answers.size()].as_string());
    tellTwo(society, neighbour, guest.uid, bodyBy(society, neighbour, words));
}

void ChatServer::welcome(const Society& society, const Guild& guild, const std::string& uid) {
    tellRoom(society, guild.id, kSystem,
             bySystem(nameOf(society, uid) + "さんがギルドに加入しました。"));
}

// --- what they are told ---

// A device that her account has left hears no more.
bool ChatServer::isLoggedIn(const Guest& guest) {
    return mGame.accounts.find(guest.session) != nullptr;
}

bool ChatServer::isMember(const Guest& guest, const std::string& guild) {
    // Asked anew each time, so leaving a guild takes effect at once, even for a guest who had
    // entered its room.
    const Guild* hers = guest.society->guildOf(guest.uid);
    return hers && hers->id == guild;
}

void ChatServer::tellRoom(const Society& society, const std::string& room,
                          const std::string& author, const std::string& body) {
    // All get the line as it was kept, with the time that add() may have moved; a recount later
    // shows the same time.
    ChatHistory::Line line = keep(society, room, author, body);
    for (const auto& [port, guest] : mGuests) {
        // Societies are told apart by address, which also passes over guests who haven't been
        // greeted.
        if (guest.society != &society) continue;
        if (room == kWorld || (guest.guild == room && isMember(guest, room)))
            say(guest, room, line);
    }
}

// Each knows the room by the other's id.
void ChatServer::tellTwo(const Society& society, const std::string& from, const std::string& to,
                         const std::string& body) {
    ChatHistory::Line line = keep(society, ChatHistory::roomOfTwo(from, to), from, body);
    for (const auto& [port, guest] : mGuests) {
        // The sender gets her own line back too, on each of her connections.
        if (guest.uid == from || guest.uid == to)
            say(guest, "*" + (guest.uid == from ? to : from), line);
    }
}

ChatHistory::Line ChatServer::keep(const Society& society, const std::string& room,
                                   const std::string& author, const std::string& body) {
    ChatHistory& history = historyOf(society);
    // The clock has whole seconds, so a room's lines within one second get 5000, 5001, 5002 from
    // add().
    ChatHistory::Line line = history.add(room, {mGame.now() * 1000, author, body});
    history.save();
    return line;
}

void ChatServer::say(const Guest& guest, const std::string& room, const ChatHistory::Line& line) {
    // Her entry in mGuests isn't erased here, because tellRoom() and tellTwo() call this while
    // going through that map.
    if (!isLoggedIn(guest)) return mSockets.drop(guest.port);
    mSockets.say(guest.port,
                 engine::text(room, '\0', line.time, '\0', line.author, '\0', line.body));
}

// A frame without a line comes first, so that the client knows the room, even an empty one.
void ChatServer::recount(const Guest& guest, const std::string& room, const std::string& keptAs) {
    say(guest, room, {mGame.now() * 1000, kNoLine, ""});
    for (const auto& line : historyOf(*guest.society).of(keptAs)) say(guest, room, line);
}

// --- what was said before anybody played ---

ChatHistory& ChatServer::historyOf(const Society& society) {
    std::string file = engine::text(mFolder, "/chat/", society.world(), ".json");
    // The file is read only when the world isn't in the map yet. References stay good, as a
    // std::map doesn't move its entries.
    ChatHistory& history = mHistories.try_emplace(society.world(), file).first->second;
    // The script's rooms are for a world without any room; one that has been talked in is left as
    // it is.
    if (!history.isEmpty()) return history;
    for (const auto& [room, lines] : mScript.at("rooms").as_object())
        makeUp(society, history, room, lines.as_array());
    history.save();
    return history;
}

void ChatServer::makeUp(const Society& society, ChatHistory& history, const std::string& room,
                        const json::array& lines, const std::string& self) {
    for (const json::value& line : lines) {
        // A scripted line is minutes ago, author and words: 90 puts it 5400 seconds back. The
        // script should list the oldest first, for add() pushes an earlier time behind the line
        // before it.
        std::int64_t time = mGame.now() - line.at(0).as_int64() * 60;
        std::string author(line.at(1).as_string()), words(line.at(2).as_string());
        // Only letters give a self; in the common rooms it is empty.
        if (author == "me") author = self;
        history.add(room, {time * 1000, author,
                           author == kSystem ? bySystem(words) : bodyBy(society, author, words)});
    }
}

// A ready-made player's personal chats.
void ChatServer::bringLetters(const Guest& guest, Player& player) {
    if (!player.own().contains("has_letters")) return;
    ChatHistory& history = historyOf(*guest.society);
    for (const auto& [partner, lines] : mScript.at("letters").as_object()) {
        std::string room = ChatHistory::roomOfTwo(guest.uid, partner);
        // A hello comes with each connection, and the letters mustn't be added twice.
        if (history.of(room).empty())
            makeUp(*guest.society, history, room, lines.as_array(), guest.uid);
    }
    history.save();
}

// As it stands in a line, where a plain comma would end it.
std::string ChatServer::nameOf(const Society& society, const std::string& uid) {
    std::string name = textAt(society.profile(uid, mGame.now()), "name");
    // The wide comma has no plain one among its bytes, so the loop comes to an end.
    for (size_t at; (at = name.find(',')) != name.npos;) name.replace(at, 1, "，");
    return name;
}

std::string ChatServer::bodyBy(const Society& society, const std::string& uid,
                               const std::string& words) {
    json::object author = society.profile(uid, mGame.now());
    std::string favourite = textAt(author, "like_musume");
    std::erase(favourite, 'a');
    return nameOf(society, uid) + "," + favourite + "," + words;
}

}  // namespace world

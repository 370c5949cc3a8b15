// Finding, founding, joining, leading and leaving a guild.
#include "server/social/Guilds.h"

#include <algorithm>

#include "server/battles/Rows.h"
#include "server/core/Json.h"
#include "server/core/Player.h"
#include "server/Methods.h"
#include "server/social/Society.h"
#include "server/town/Missions.h"
#include "server/town/Profile.h"

namespace world {
namespace {

// Rows of data/errorcode.csv.
constexpr int kNoSuchGuild = 1000, kKicksHerself = 1001, kKicksLeader = 1002,
              kPromotesHerself = 1003, kNoMember = 1004, kJoinedAlready = 1005, kFull = 1006,
              kHasJustLeft = 30000, kTooFewPrisms = 19005;

constexpr int kPriceOfAGuild = 5;
constexpr size_t kLongestName = 9, kSuggested = 9;

// The replies' common place for guilds: several senders can write into it in one call, as
// sendDetail does with the leader, the members and what was found.
json::object& guildsOf(json::object& result) {
    return objectIn(result["union"]);
}

void sendOwnGuild(Call& call) {
    writeOwnGuild(call.result, call.player, *call.society, call.now);
}

void sendPeople(Call& call, const std::vector<std::string>& uids) {
    json::array people;
    for (const std::string& uid : uids) {
        json::object profile = call.society->profile(uid, call.now);
        // An id without a profile in this world is passed over, so the list can be shorter than
        // the guild's member_num.
        if (!profile.empty()) people.push_back(std::move(profile));
    }
    guildsOf(call.result)["members"] = std::move(people);
}

void sendMembers(Call& call, const Guild& guild) {
    std::vector<std::string> uids;
    for (const Guild::Seat& member : guild.members) uids.push_back(member.uid);
    sendPeople(call, uids);
}

// --- what is checked ---

const Guild& named(const Call& call) {
    const Guild* guild = call.society->guild(call.text(0));
    if (!guild) throw Refusal{kNoSuchGuild};
    return *guild;
}

// The guild that the call names, in which she has that role or a higher one.
const Guild& hers(const Call& call, Guild::Role least) {
    const Guild& guild = named(call);
    // Having a seat is checked before the rank. The roles are ordered, Member lowest and Leader
    // highest, so asking for Member lets in whoever has a seat.
    const Guild::Seat* seat = guild.seatOf(call.player.uid());
    if (!seat) throw Refusal{kNoMember};
    if (seat->role < least) throw Refusal{kNoMember, "今の役職では、この操作はできません。"};
    return guild;
}

// Gives back the call's own text and not the seat's, so that it stays valid when the seat is
// erased.
const std::string& namedMember(const Call& call, const Guild& guild) {
    if (guild.seatOf(call.text(1))) return call.text(1);
    throw Refusal{kNoMember, "その市長は、もうギルドにいません。"};
}

const std::string& namedApplicant(const Call& call, const Guild& guild) {
    // Comparing addresses is enough, because the society hands out pointers to the guilds in its
    // one map. A request to another guild doesn't count here.
    if (call.society->wantedBy(call.text(1)) == &guild) return call.text(1);
    throw Refusal{kNoMember, "その申請は、もうありません。"};
}

// She must have no guild, and the time that leave() noted must have come: after leaving at 1000
// she is refused until 4599 and free from 4600.
void checkIsFree(const Call& call) {
    if (call.society->guildOf(call.player.uid())) throw Refusal{kJoinedAlready};
    const json::object& times = call.player.pc().at("flags").at("_t").as_object();
    if (call.now < numberAt<std::int64_t>(times, "union_leave")) throw Refusal{kHasJustLeft};
}

// The third argument, which promote takes as a role and setRule as a rule.
int namedChoice(const Call& call) {
    int choice = call.number(2);
    if (choice != 0 && choice != 1) throw BadRequest("it is neither 0 nor 1");
    return choice;
}

// --- for everybody ---

void sendHome(Call& call) {
    sendOwnGuild(call);
    // Before the entries are copied into the reply, so that they show what others have answered
    // meanwhile.
    updateGuildRequest(call.player, *call.society);
    call.player.editPc();  // so that it comes with the reply
    call.result["unionentrys"] = call.player.all("unionentrys");
}

void suggest(Call& call) {
    std::vector<json::object> records;
    // A guild's last activity is worked out only in its record, so a record is made of each guild
    // before they are sorted and cut.
    for (const auto& [id, guild] : call.society->guilds())
        records.push_back(call.society->record(guild, call.now));
    // The latest activity comes first; guilds with equal times keep the order of the map.
    std::ranges::stable_sort(records, std::ranges::greater(), [](const json::object& record) {
        return numberAt<std::int64_t>(record, "acttime");
    });
    // The smaller of both, since resize would otherwise add empty records: 4 guilds stay 4, and 20
    // become 9.
    records.resize(std::min(records.size(), kSuggested));
    guildsOf(call.result)["suggest"] = json::array(records.begin(), records.end());
}

void sendDetail(Call& call) {
    json::array found;
    // An unknown id is no refusal here: the reply then has an empty `found`, and no leader or
    // members.
    if (const Guild* guild = call.society->guild(call.text(0))) {
        found.push_back(call.society->record(*guild, call.now));
        guildsOf(call.result)["leader"] = call.society->profile(guild->leader(), call.now);
        sendMembers(call, *guild);
    }
    guildsOf(call.result)["found"] = std::move(found);
}

void approach(Call& call) {
    const Guild& guild = named(call);
    const std::string& uid = call.player.uid();
    checkIsFree(call);
    const Guild* wanted = call.society->wantedBy(uid);
    // Asking again at the same guild changes nothing and isn't refused; asking at a second one is,
    // which keeps her to one request at a time.
    if (wanted == &guild) return;
    if (wanted) throw Refusal{kJoinedAlready, "ほかのギルドに申請しています。"};
    // A full guild takes no requests either, whatever its rule.
    if (guild.isFull()) throw Refusal{kFull};
    if (guild.rule == Guild::AtOnce) {
        call.society->admit(guild.id, uid);
    } else {
        call.society->edit(guild.id).requests.push_back(uid);
    }
    sendOwnGuild(call);
}

// A request that has been rejected meanwhile, or has ended with its guild, is gone as she wishes.
void backDown(Call& call) {
    const std::string& uid = call.player.uid();
    // She may have been accepted before her call came; then there is no request left to take back,
    // and she is told that she has joined.
    if (call.society->guildOf(uid)) throw Refusal{kJoinedAlready};
    const Guild* wanted = call.society->wantedBy(uid);
    if (wanted && wanted->id != call.text(0)) throw Refusal{kNoSuchGuild};
    call.society->withdraw(uid);
}

void found(Call& call) {
    checkIsFree(call);
    const std::string& name = checkedName(call.text(0), kLongestName);
    // Paid after the other checks and before the guild is made, so that whoever has too few prisms
    // founds nothing.
    if (!call.player.take(Player::kPrism, kPriceOfAGuild)) throw Refusal{kTooFewPrisms};
    call.society->found(name, call.player.uid());
    sendOwnGuild(call);
}

void leave(Call& call) {
    // Called for its checks alone: the call must name the guild in which she sits.
    hers(call, Guild::Member);
    call.society->remove(call.player.uid());
    // Seconds since the epoch at which checkIsFree lets her in again: leaving at 1735657200 gives
    // 1735660800.
    call.player.editPc().at("flags").at("_t").as_object()["union_leave"] =
        call.now + kLockAfterLeaving;
    sendOwnGuild(call);
}

// --- for those who lead ---

void accept(Call& call) {
    const Guild& guild = hers(call, Guild::SubLeader);
    const std::string& uid = namedApplicant(call, guild);
    // Asked again, because the guild may have filled up since the request was made. The request
    // stays where it is then.
    if (guild.isFull()) throw Refusal{kFull};
    call.society->admit(guild.id, uid);
}

void reject(Call& call) {
    // From the inside out: her rank, then whether the request still stands at her guild, then its
    // end.
    call.society->withdraw(namedApplicant(call, hers(call, Guild::SubLeader)));
}

void promote(Call& call) {
    const Guild& guild = hers(call, Guild::Leader);
    const std::string& uid = namedMember(call, guild);
    // The leader can't give up her own role, so the guild isn't left without one.
    if (uid == call.player.uid()) throw Refusal{kPromotesHerself};
    auto& members = call.society->edit(guild.id).members;
    // The search can't miss, since namedMember has just found the seat. The right side is
    // evaluated first, so a bad choice throws before the role is touched.
    std::ranges::find(members, uid, &Guild::Seat::uid)->role = namedChoice(call);
}

void kick(Call& call) {
    // Any member gets past this, so that the two refusals below come before the one for her rank:
    // a plain member who names the leader is told kKicksLeader. The rank is asked for at the end.
    const Guild& guild = hers(call, Guild::Member);
    const std::string& uid = namedMember(call, guild);
    if (uid == call.player.uid()) throw Refusal{kKicksHerself};
    if (uid == guild.leader()) throw Refusal{kKicksLeader};
    hers(call, Guild::Leader);
    // No lock is set as in leave(), so whoever is expelled may join another guild at once.
    call.society->remove(uid);
}

void setRule(Call& call) {
    // hers() runs before edit(), so a call that is refused here doesn't mark the society as
    // changed.
    Guild& guild = call.society->edit(hers(call, Guild::Leader).id);
    guild.rule = namedChoice(call);
    // The client offers no way to withdraw a request at such a guild.
    if (guild.rule == Guild::AtOnce) guild.requests.clear();
}

void setIntroduction(Call& call) {
    Guild& guild = call.society->edit(hers(call, Guild::Leader).id);
    guild.introduction = checkedText(call.text(1), kLongestMessage);
}

}  // namespace

void updateGuildRequest(Player& player, const Society& society) {
    const Guild* wanted = society.wantedBy(player.uid());
    std::string id = wanted ? wanted->id : "";
    // Her entry is edited only if it is missing or names another guild, as this runs after every
    // method and mostly finds nothing new.
    const json::object* entry = player.find("unionentrys", "1");
    if (!entry || textAt(*entry, "union_id") != id)
        player.edit("unionentrys", "1")["union_id"] = id;
}

void adoptOwnGuild(Player& player, Society& society) {
    const json::value* copy = player.own().if_contains("guild");
    // The copy is erased below, so this happens once for a player.
    if (!copy) return;
    const json::object& org = copy->at("org").as_object();
    std::string id = textAt(org, "org_id");
    // She stands first among its members.
    int role = numberAt(org.at("members").at("_").at(0).as_object(), "perm");
    // `org` points into this copy, so the id and the role had to be read before.
    player.own().erase("guild");
    // She has a seat already: the old copy is dropped, and her seat stays as it is.
    if (society.guildOf(player.uid())) return;
    // seat() doesn't look for requests, so an open one would outlast her joining.
    society.withdraw(player.uid());
    society.seat(id, player.uid(), static_cast<Guild::Role>(role));
}

void followGuild(Call& call) {
    updateGuildRequest(call.player, *call.society);
    const Guild* guild = call.society->guildOf(call.player.uid());
    std::string id = guild ? guild->id : "";
    // Compares the guild she was last told of with the present one. If she is expelled from
    // "30001", the ids differ, she gets an empty `our`, and no mission counts.
    if (textAt(call.player.own(), "counted_guild") == id) return;
    // Noted before the mission is counted, so that one joining counts once, however many methods
    // follow.
    call.player.own()["counted_guild"] = id;
    sendOwnGuild(call);  // others have let her in, or expelled her
    if (guild) countForMissions(call, Deed::GuildJoined);
}

void writeOwnGuild(json::object& result, const Player& player, const Society& society,
                   std::int64_t now) {
    // A list of one guild or none.
    json::array ours;
    if (const Guild* guild = society.guildOf(player.uid()))
        ours.push_back(society.record(*guild, now));
    guildsOf(result)["our"] = std::move(ours);
}

void addGuilds(Methods& methods) {
    methods["union/home"] = sendHome;
    methods["union/suggest"] = suggest;
    methods["union/detail"] = sendDetail;
    methods["union/approach"] = approach;
    methods["union/backdown"] = backDown;
    methods["union/leave"] = leave;
    methods["unionadm/create"] = found;
    // Both lists here are only for the guild's own people: members for whoever has a seat,
    // requests from sub-leader upwards. union/detail shows the members to everybody.
    methods["unionadm/members"] = [](Call& call) { sendMembers(call, hers(call, Guild::Member)); };
    methods["unionadm/requests"] = [](Call& call) {
        sendPeople(call, hers(call, Guild::SubLeader).requests);
    };
    methods["unionadm/accept"] = accept;
    methods["unionadm/reject"] = reject;
    methods["unionadm/promote_sub"] = promote;
    methods["unionadm/kick"] = kick;
    methods["unionadm/set_rule"] = setRule;
    methods["unionadm/set_introduction"] = setIntroduction;
}

}  // namespace world

#pragma once

#include <boost/json/array.hpp>
#include <boost/json/object.hpp>
#include <boost/json/value.hpp>
#include <cstdint>
#include <functional>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <string_view>

namespace world {

namespace json = boost::json;

// What a player has, in the shape in which it is sent, and kept in a file. Whatever a method
// changes through edit(), give() and the like comes with its reply by itself.
class Player {
public:
    // A new one if there is no such file. Throws UnusableFile if it can't be read, or is damaged.
    Player(std::string file, std::string uid);

    const std::string& uid() const { return mUid; }
    bool isNew() const { return mState.empty(); }
    void clear();  // a new one again

    // The player's own record.
    const json::object& pc() const { return mState.at("pc").as_object(); }
    json::object& editPc();
    void noteLevelUps(int levels) { mLevelUps += levels; }  // for this reply alone
    void noteGirlsLevelUp(std::string agent) { mRisenGirl = std::move(agent); }  // likewise
    void noteVipLevelUps(int levels) { mVipLevelUps += levels; }
    // Records of a family ("agents", "items"...), known by their ids.
    const json::array& all(std::string_view family) const;
    const json::object* find(std::string_view family,
                             std::string_view id) const;               // null: not there
    json::object& edit(std::string_view family, std::string_view id);  // made if it isn't there
    // The reply names it among the "_deleted". Other records of the family may move.
    void remove(std::string_view family, std::string_view id);
    // What only the server knows; never sent.
    json::object& own() { return section("own"); }
    std::string newId();

    // --- goods, whatever their kind: money, characters, equipment and all that is counted ---
    static constexpr int kGold = 99900, kPrism = 99999;
    static std::string agentId(int girl);  // by which every player's 10001 is known: "a10001"
    static constexpr size_t kLandmarkSlot = 4;
    std::int64_t count(int item) const;
    // A girl comes wearing her landmark; one who is there already brings hearts instead.
    void give(int item, int number, std::int64_t now);
    void givePaidPrisms(int number);
    void giveToWear(std::string_view agent, size_t slot, int building, std::int64_t now);
    bool take(int item, int number);  // false, and nothing gone, if there aren't enough

    void writeAll(json::object& result) const;
    void writeChanges(json::object& result) const;
    // Does something with the player and saves it. If either throws, nothing has changed.
    void change(const std::function<void()>& doing);
    std::string text() const;  // of the file, once it is saved

private:
    void writePc(json::object& result) const;
    void save();
    void revert();  // to what was saved last
    json::object& section(std::string_view name);
    json::array& family(std::string_view name);

    std::string mFile, mUid;
    std::optional<std::string> mSaved;  // what the file holds
    json::object mState;
    bool mIsPcChanged = false;
    int mLevelUps = 0, mVipLevelUps = 0;
    std::string mRisenGirl;
    std::map<std::string, std::set<std::string>, std::less<>> mChanged;  // ids by family
};

}  // namespace world

#pragma once

#include <boost/json/object.hpp>
#include <map>
#include <set>
#include <string>
#include <string_view>

namespace world {

namespace json = boost::json;

// How answers are written down, for no two servers do it alike. GameServer::dialects() names the
// ways.
class Phrasing {
public:
    bool choose(std::string_view name);  // false: there is none of that name
    const std::string& name() const { return mName; }
    bool knowsKeys() const { return mName != "forgetful"; }

    // Of a good answer; `isHeard` unless something keeps the client from having it.
    void write(json::object& reply, bool isHeard);

private:
    void writePart(json::object& part, const std::string& name);
    void leaveOutKnown(json::object& pc, bool isHeard);

    std::string mName = "plain";
    std::map<std::string, std::set<std::string>> mMembers;  // that the parts of a name have had
    std::map<std::string, json::object> mKnown;  // what each player has heard of her own record
};

}  // namespace world

#pragma once

#include <algorithm>
#include <boost/json/object.hpp>
#include <deque>
#include <string>

namespace world {

namespace json = boost::json;

// The results of the latest calls that went well, by the key that all tries of a call share. A
// client that never got one asks again, and must not pay again.
class GivenResults {
public:
    const json::object* find(const std::string& caller, const std::string& key) const {
        auto found = std::ranges::find_if(
            mGiven, [&](const Given& given) { return given.key == key && given.caller == caller; });
        return found == mGiven.end() ? nullptr : &found->result;
    }
    void keep(const std::string& caller, const std::string& key, const json::object& result) {
        if (key.empty()) return;
        if (mGiven.size() == kMost) mGiven.pop_front();
        mGiven.push_back({caller, key, result});
    }
    void clear() { mGiven.clear(); }

private:
    static constexpr size_t kMost =
        64;  // plenty: a client sends nothing else until it has an answer
    struct Given {
        std::string caller, key;
        json::object result;
    };
    std::deque<Given> mGiven;
};

}  // namespace world

#pragma once

#include <boost/json/object.hpp>
#include <map>
#include <string>

namespace world {

namespace json = boost::json;

// The latest result of each caller and method, by the key that all tries of a call share. A client
// that never got it asks again, and must not pay again. Calls that only tell may come in between.
class GivenResults {
public:
    const json::object* find(const std::string& caller, const std::string& key) const {
        auto latest = mLatest.find(caller);
        return latest != mLatest.end() && latest->second.key == key ? &latest->second.result
                                                                    : nullptr;
    }
    void keep(const std::string& caller, const std::string& key, const json::object& result) {
        if (!key.empty()) mLatest[caller] = {key, result};
    }
    void clear() { mLatest.clear(); }

private:
    struct Given {
        std::string key;
        json::object result;
    };
    std::map<std::string, Given> mLatest;
};

}  // namespace world

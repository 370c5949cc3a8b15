#pragma once

#include <cstdint>
#include <mutex>
#include <string>
#include <vector>

#include "devtools/earlier/IDataPool.h"
#include "devtools/earlier/jsonrpc_client.h"

namespace game::earlier::protocol {

using Ints = std::vector<std::int32_t>;
using Texts = std::vector<std::string>;

// What all operations share: the parameters that say who asks, and the retry of the last one.
class request_0 {
public:
    static void invoke(const std::string& method, Component* callback);
    static void invoke(const std::string& method, Component* callback, JsonList data);
    static void invoke(const std::string& method, Component* callback, std::int32_t value);
    static void invoke(const std::string& method, Component* callback, const Text& value);
    static void retryInvoke();
    static std::int32_t nextnumber();

protected:
    // One flat array of numbers, texts, and the elements of lists.
    template <class... Values>
    static JsonList list(const Values&... values) {
        JsonList all;
        (append(all, values), ...);
        return all;
    }
    // Each id followed by its count. Throws std::out_of_range if counts are missing.
    static JsonList pairs(const Ints& ids, const Ints& counts);

private:
    static void append(JsonList& to, std::int64_t number);
    static void append(JsonList& to, const Text& text);
    static void append(JsonList& to, const JsonList& values);
    template <class T>
    static void append(JsonList& to, const std::vector<T>& values) {
        for (const T& value : values) append(to, value);
    }
    static JsonList envelope();
    static void send(const std::string& method, Component* callback, JsonList params);

    static inline std::mutex sem;  // guards the next
    static inline std::int32_t currentnumber = 0;
    static inline std::int32_t _userRetryNum = 0;
};

}  // namespace game::earlier::protocol

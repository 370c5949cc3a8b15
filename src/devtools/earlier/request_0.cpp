/*
 * Builds the parameter list for each call and hands it to jsonrpc_client. Each list starts with
 * envelope() and goes out through send(). The forms that take one value wrap it in a list first,
 * so it arrives nested as a last element.
 */
#include "devtools/earlier/request_0.h"

#include "devtools/earlier/DATAPOOL.h"

namespace game::earlier::protocol {

void request_0::invoke(const std::string& method, Component* callback) {
    send(method, callback, envelope());
}

void request_0::invoke(const std::string& method, Component* callback, JsonList data) {
    JsonList params = envelope();
    params.emplace_back(std::move(data));
    send(method, callback, std::move(params));
}

void request_0::invoke(const std::string& method, Component* callback, std::int32_t value) {
    invoke(method, callback, list(value));
}

void request_0::invoke(const std::string& method, Component* callback, const Text& value) {
    invoke(method, callback, list(value));
}

void request_0::retryInvoke() {
    jsonrpc_client::networkRetryForError(++_userRetryNum);
}

std::int32_t request_0::nextnumber() {
    // Keeps numbers distinct when threads call at once; the first is 1.
    std::lock_guard lock(sem);
    return ++currentnumber;
}

JsonList request_0::envelope() {
    const DATAPOOL& root = DATAPOOL::root;
    return list(root.uid, root.sid, root.appver, "A" + root.dataver.value_or(""), nextnumber());
}

void request_0::send(const std::string& method, Component* callback, JsonList params) {
    // A new request restarts the count, so the first retryInvoke() after it passes 1.
    _userRetryNum = 0;
    jsonrpc_client::request(method, std::move(params), callback, 0);
}

JsonList request_0::pairs(const Ints& ids, const Ints& counts) {
    JsonList all;
    // Ids 7, 8 with counts 1, 2 give 7, 1, 8, 2; surplus counts are ignored.
    for (size_t i = 0; i < ids.size(); ++i) append(all, list(ids[i], counts.at(i)));
    return all;
}

void request_0::append(JsonList& to, std::int64_t number) {
    to.emplace_back(number);
}

void request_0::append(JsonList& to, const Text& text) {
    // An absent text still takes a place, so later parameters keep their positions.
    to.push_back(text ? JsonValue(*text) : JsonValue());
}

void request_0::append(JsonList& to, const JsonList& values) {
    to.insert(to.end(), values.begin(), values.end());
}

}  // namespace game::earlier::protocol

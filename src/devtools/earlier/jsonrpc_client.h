#pragma once

#include <cstdint>
#include <mutex>
#include <stop_token>
#include <string>

#include "devtools/earlier/IDataPool.h"
#include "engine/core/Component.h"
#include "engine/records/JsonValue.h"

namespace game::earlier {

using engine::Component;
using engine::JsonList;
using engine::JsonObject;
using engine::JsonValue;

// A callback component hears what it has the interface for, on the main thread; and with it every
// other component of its object that has the same.
struct IServerResponseCallback {
    virtual ~IServerResponseCallback() = default;
    virtual void OnServerResponse(const std::string& json_response_str) = 0;
};
struct IServerResponseErrorCallback {
    virtual ~IServerResponseErrorCallback() = default;
    virtual void OnServerResponseError() = 0;
};
struct IServerErrorRetryingCallback {
    virtual ~IServerErrorRetryingCallback() = default;
    virtual void OnServerErrorRetrying() = 0;
};

// The earlier client: one POST for each call, whose gzip reply is merged into DATAPOOL::root. It
// shares nothing with the game's. Its static state is the main thread's; a worker has copies.
class jsonrpc_client {
public:
    static inline Text jsonrpc_url;

    // Returns at once. Throws if there is no address and the callback can't be told so.
    static void request(const std::string& server_method_name, JsonValue data1, Component* callback,
                        std::int32_t userRetryNum);
    // Returns when the reply is mapped or the exchange has failed. Throws at a broken address, and
    // at a reply without a result.
    static void request(const std::string& server_method_name, JsonValue data1);
    static void networkRetryForError(std::int32_t userRetryNum);  // the last one with a callback

    static std::int32_t nextnumber();
    // A step travels with one request and its retries: reading takes it away. -1 is none.
    static void tutorialstep(std::int32_t step) { _tutorialstep = step; }
    static std::int32_t tutorialstep();

    explicit jsonrpc_client(JsonObject param, Component* callback = nullptr);
    void send() const;  // the worker doesn't need this object
    void requestimpl(std::stop_token stop = {}) const;

    // --- the mapper (Mapper.cpp, DATAPOOL.cpp); what doesn't fit throws std::runtime_error ---
    static void loadDataPool(const std::string& json_response_str);
    static void loadDataPool(const JsonValue& json);
    static void loadStaticData(const std::string& staticdatajson);

    // A member that doesn't fit leaves its field as it was.
    static void DataMapper(const JsonValue& src, IDataPool& dst);
    static void FieldMapper(const Field& field, const JsonValue& json, IDataPool& dst);
    static void KVMMapper(IKVMAccess& container, const JsonValue& json);
    static void ArrayMapper(void* array, const FieldType& arrayType, const JsonValue& json);
    static void GetValueAsAnyTypes(const FieldType& type, const JsonValue& json, void* into);

private:
    static constexpr std::int32_t _AUTO_RETRY_NUM = 0;

    static void sendStored();
    Text fetchReply(std::stop_token stop) const;  // none: the exchange has failed
    void raise_callback_retry() const;
    void raise_callback_error() const;
    void raise_callback_complete(const std::string& reply) const;

    static inline std::mutex sem;  // guards the next
    static inline std::int32_t currentnumber = 0;
    static inline std::int32_t _userRetryNum = 0, _tutorialstep = -1;
    static inline std::int32_t _retrynumber = 0, _retrytutorialstep = 0;
    static inline Text _retrymethod;
    static inline JsonValue _retryparams;
    static inline engine::Ref<Component> _retrycallback;

    JsonValue _param;
    engine::Ref<Component> _origcallback;
    Text mUrl = jsonrpc_url;
    std::int32_t mRetryNum = _userRetryNum;
};

}  // namespace game::earlier

// What the earlier client is sent: replies, packed or not, and its master tables.
#include "devtools/earlier/DATAPOOL.h"
#include "devtools/earlier/jsonrpc_client.h"
#include "engine/io/Gzip.h"
#include "engine/records/Fields.h"
#include "Json.h"

using namespace game::earlier;

namespace fuzz {
namespace {

// Declared ahead because the two overloads call each other: a record samples its fields, and a
// field may be a record.
JsonValue sample(const RecordType& type, int depth);

// A value with every field that the type has.
JsonValue sample(const FieldType& type, int depth) {
    switch (type.kind) {
        case Kind::Float:
        case Kind::Double:
            return 0.5;
        case Kind::Text:
            return std::string("1");
        case Kind::TextToInt:
            return JsonObject{{"a", int64_t{1}}};
        case Kind::IntToText:
            return JsonObject{{"1", std::string("a")}};
        case Kind::Array:
            return JsonList(1, sample(*type.element, depth));
        case Kind::Record:
            // The record type is known only to an instance, so one is made just to ask it. Depth
            // grows here and in containers, but not in arrays.
            return sample(std::static_pointer_cast<IDataPool>(type.make(0))->recordType(),
                          depth + 1);
        case Kind::Container: {
            auto made = std::static_pointer_cast<IDataPool>(type.make(0));
            return JsonList(1, sample(static_cast<IKVMAccess&>(*made).ValueType(), depth + 1));
        }
        default:
            return int64_t{1};
    }
}

JsonValue sample(const RecordType& type, int depth) {
    JsonObject record;
    if (depth > 5) return record;  // some hold their own kind
    for (const Field& field : type.fields)
        record.emplace_back(field.name, sample(*field.type, depth));
    return record;
}

// Twice, for the second time it meets what the first has left.
void readReply(const std::string& input) {
    constexpr size_t kLimit = 1 << 20;
    // The input also serves as plain data, to check that packing and unpacking give it back
    // unchanged.
    require(engine::gunzip(engine::gzip(input), input.size()) == input, "it is unpacked as it was");
    // Input that can't be unpacked within 1 MiB is read as it stands, so plain JSON gets through
    // as well.
    const std::string reply = engine::gunzip(input, kLimit).value_or(input);
    require(reply.size() <= kLimit, "the limit holds");
    // Starts each input from an empty pool, so that a result doesn't depend on the inputs before
    // it.
    DATAPOOL::root = {};
    // Rounds 0 and 2 load the pool, 1 and 3 the static tables. A runtime_error counts as a refusal
    // of the reply; any other exception gets out.
    for (int time = 0; time < 4; ++time) {
        try {
            time % 2 ? jsonrpc_client::loadStaticData(reply) : jsonrpc_client::loadDataPool(reply);
        } catch (const std::runtime_error&) {
        }
    }
    DATAPOOL::dumpchild(&DATAPOOL::root, "root");
}

Seeds replySeeds() {
    Seeds seeds = eachKeyOf(engine::writeJson(sample(DATAPOOL::staticType(), 0)));
    seeds.push_back(engine::writeJson(sample(StaticDataTables::staticType(), 0)));
    // Wrapped before the packed copies are made below, so those carry the "result" as well.
    for (std::string& seed : seeds) seed = R"({"result":)" + seed + "}";
    // The last one unpacks to 2 MiB of spaces, twice what readReply() allows.
    return seeds + Seeds{engine::gzip(seeds.front()), engine::gzip(seeds.back()),
                         engine::gzip(std::string(2 << 20, ' '))};
}

const Target earlier{"earlier", asJson, readReply, replySeeds};

}  // namespace
}  // namespace fuzz

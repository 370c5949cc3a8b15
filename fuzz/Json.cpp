/*
 * Changes JSON at random while keeping it valid, and makes the JSON samples that the targets start
 * from. A changer first learns which values the seeds hold under each key; for each input it then
 * parses the text, picks random places in the tree and alters them, and writes the tree out again.
 * One recursive walk serves the learning, the picking and the shortening.
 */
#include "Json.h"

#include <algorithm>
#include <boost/json.hpp>
#include <map>

namespace fuzz {
namespace {

namespace json = boost::json;
using engine::records::Kind;

// The edges of numbers, nothing in all its forms, and ids that the sample player has.
constexpr const char* kAwkward =
    R"([null, null, null, [], {}, [null], "", true, 0, 0, -1, 1, 2, 3, 4, 5, 9, 100,
    2147483647, 2147483647, -2147483648, 4294967295, 9223372036854775807, -9223372036854775808,
    1e300, -1e300, 0.5, 1714532400, "1", "a1", "a2", "e1", "{0}", "9999-99-99 99:99:99",
    "2024-05-01 12:00:00", 10001, 10002, 29001, 40101, 60101, 70101, 99999, 201, 1001])";

// Visits a value before its children, so a visitor may cut a list short and the dropped elements
// are never walked.
template <class Visit>
void walk(json::value& value, const Visit& visit) {
    visit(value);
    if (auto* list = value.if_array()) {
        for (json::value& element : *list) walk(element, visit);
    } else if (auto* object = value.if_object()) {
        for (auto& entry : *object) walk(entry.value(), visit);
    }
}

json::value sample(const engine::records::Type& type, int depth) {
    // Depth grows with each list, map and record but not with an optional value, which is sampled
    // as if it were there.
    if (depth > 10) return nullptr;  // some hold their own kind
    switch (type.kind) {
        case Kind::Bool:
            return true;
        case Kind::Text:
            return "1";
        case Kind::Maybe:
            return sample(*type.element, depth);
        case Kind::List:
            return json::array(1, sample(*type.element, depth + 1));
        case Kind::Map:
            return json::object{{"1", sample(*type.element, depth + 1)}};
        case Kind::Record: {
            json::object record;
            for (const auto& field : type.record().fields()) {
                record[field.name] = sample(*field.type, depth + 1);
            }
            return record;
        }
        default:
            return 1;
    }
}

// The values that have stood under each key.
using Known = std::map<std::string, json::array>;

void learn(json::value whole, Known& known) {
    constexpr size_t kMost = 60;
    walk(whole, [&](json::value& value) {
        if (!value.is_object()) return;
        for (const auto& entry : value.get_object()) {
            json::array& values = known[entry.key()];
            // Keeps up to 60 different values for a key; the search through them is linear, so the
            // limit also bounds its cost.
            if (values.size() < kMost && std::ranges::count(values, entry.value()) == 0)
                values.push_back(entry.value());
        }
    });
}

// Non-empty lists and objects are altered from within three times in four; the rest of the time
// the whole value is exchanged for an awkward one.
void change(json::value& value, Known& known, Random& random) {
    static const json::array awkward = json::parse(kAwkward).as_array();
    if (auto* list = value.if_array(); list && !list->empty() && random() % 4) {
        // A copy, since inserting may move the list's elements. Two times in three it is put in
        // again, otherwise the element at `place` is removed.
        json::value element = oneOf(*list, random);
        auto place = list->begin() + random() % list->size();
        random() % 3 ? list->insert(place, element) : list->erase(place);
    } else if (auto* object = value.if_object(); object && !object->empty() && random() % 4) {
        auto entry = object->begin() + random() % object->size();
        // A known key gets another of its values two times in three; otherwise, or if the seeds
        // never had the key, the entry goes.
        if (auto found = known.find(entry->key()); found != known.end() && random() % 3) {
            entry->value() = oneOf(found->second, random);
        } else {
            object->erase(entry);
        }
    } else if (value.is_int64() && random() % 3 == 0) {
        value = static_cast<int64_t>(random() % 32);  // kinds, states and positions
    } else {
        value = oneOf(awkward, random);
    }
}

}  // namespace

Changer asJson(const Seeds& seeds) {
    Known known;
    for (const std::string& seed : seeds) {
        json::error_code error;
        // A seed that doesn't parse comes back as null, from which nothing is learnt.
        learn(json::parse(seed, error), known);
    }
    // The changer holds its own copy of what was learnt, so it doesn't need the seeds any more.
    return [known](const std::string& input, Random& random) mutable -> std::string {
        json::error_code error;
        json::value whole = json::parse(input, error);
        if (error) return "";
        for (auto changes = 1 + random() % 6; changes > 0; --changes) {
            // Gathered anew for each of the one to six changes, because a change can move or free
            // the values that earlier pointers led to.
            std::vector<json::value*> all;
            walk(whole, [&](json::value& value) { all.push_back(&value); });
            change(*oneOf(all, random), known, random);
        }
        return json::serialize(whole);
    };
}

// Throws if the text isn't JSON, as eachKeyOf() does, which also needs an object at the top.
std::string shortened(std::string_view text, size_t most) {
    json::value whole = json::parse(text);
    walk(whole, [&](json::value& value) {
        if (auto* list = value.if_array(); list && list->size() > most) list->resize(most);
    });
    return json::serialize(whole);
}

Seeds eachKeyOf(std::string_view text) {
    Seeds all;
    json::value whole = json::parse(text);
    for (const auto& entry : whole.as_object()) {
        all.push_back(json::serialize(json::object{{entry.key(), entry.value()}}));
    }
    return all;
}

std::string sampleOf(const engine::records::Type& type) {
    return json::serialize(sample(type, 0));
}

}  // namespace fuzz

#pragma once

#include <string>
#include <string_view>

#include "engine/records/Type.h"
#include "Target.h"

namespace fuzz {

// Doubles values, takes them out, and exchanges them for awkward ones or for what the seeds have
// under the same key.
Changer asJson(const Seeds& seeds);

// With no more than so many elements in any list.
std::string shortened(std::string_view json, size_t most);
// An object for each of an object's keys, with that one alone.
Seeds eachKeyOf(std::string_view json);
// A value with every field that the type has.
std::string sampleOf(const engine::records::Type& type);

}  // namespace fuzz

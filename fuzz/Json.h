#pragma once

#include <string>
#include <string_view>

#include "engine/records/Type.h"
#include "Target.h"

namespace fuzz {

// With a few of its values exchanged for awkward ones, doubled or taken out. Empty if it is no
// JSON.
std::string withOtherValues(std::string_view json, unsigned seed);

// With no more than so many elements in any list.
std::string shortened(std::string_view json, size_t most);
// An object for each of an object's keys, with that one alone.
Seeds eachKeyOf(std::string_view json);
// A value with every field that the type has.
std::string sampleOf(const engine::records::Type& type);

}  // namespace fuzz

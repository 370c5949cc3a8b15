#pragma once

#include <string>

#include "Target.h"

namespace fuzz {

// Makes numbers awkward, takes attributes and elements out, and brings in those of the seeds.
Changer asXml(const Seeds& seeds);

// The elements, or the values of the attributes, that an XPath finds.
Seeds partsOf(const std::string& xml, const std::string& path);
std::string without(const std::string& xml, const std::string& path);  // those elements

}  // namespace fuzz

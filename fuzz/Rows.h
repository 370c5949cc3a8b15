#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Target.h"

namespace fuzz {

// For a text of rows: takes some out, and brings in rows of the seeds, or the ends of such.
Changer asRows(const Seeds& seeds);

std::vector<std::string> rowsOf(const std::string& text);

}  // namespace fuzz

#pragma once

#include <string>

namespace game {

// The pages that the version file names; empty until it has been read.
struct PageAddresses {
    static inline std::string store_url, supporturl, infourl, helpurl, legalurl;
};

}  // namespace game

#pragma once

#include <boost/json/parse.hpp>

#include "base/settings/LocalFolders.h"
#include "engine/io/Files.h"

// So many purchases the store has on file as paid for and not finished.
inline size_t unfinishedPurchases() {
    auto ledger = engine::files::read(game::LocalFolders::persistent() + "/store.json");
    return ledger ? boost::json::parse(*ledger).at("unfinished").as_array().size() : 0;
}

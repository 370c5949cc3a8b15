#pragma once

#include <gtest/gtest.h>
#include <stdlib.h>

#include <optional>

#include "engine/io/TemporaryFolder.h"

// For a test whose program is killed. The process that is killed runs the test anew, and takes this
// folder from the first.
class OutlivingFolder {
public:
    OutlivingFolder() {
        GTEST_FLAG_SET(death_test_style, "threadsafe");
        if (!getenv(kName)) setenv(kName, mOwn.emplace().path().c_str(), 1);
        path = getenv(kName);
    }
    ~OutlivingFolder() {
        if (mOwn) unsetenv(kName);
    }
    OutlivingFolder(const OutlivingFolder&) = delete;
    OutlivingFolder& operator=(const OutlivingFolder&) = delete;

    std::string path;

private:
    static constexpr const char* kName = "KILLED_IN";
    std::optional<TemporaryFolder> mOwn;
};

#pragma once

#include <signal.h>
#include <sys/resource.h>

#include <filesystem>
#include <string>

// While it lives, no file of this process can grow, as on a full disk.
class FullDisk {
public:
    FullDisk() {
        signal(SIGXFSZ, SIG_IGN);
        getrlimit(RLIMIT_FSIZE, &mBefore);
        rlimit none{0, mBefore.rlim_max};
        setrlimit(RLIMIT_FSIZE, &none);
    }
    ~FullDisk() { setrlimit(RLIMIT_FSIZE, &mBefore); }
    FullDisk(const FullDisk&) = delete;
    FullDisk& operator=(const FullDisk&) = delete;

private:
    rlimit mBefore{};
};

// Puts something in a file's place that nobody can read, not even root, but that could be replaced:
// a link to itself.
inline void makeUnreadable(const std::string& file) {
    std::filesystem::remove(file);
    std::filesystem::create_symlink(file, file);
}
